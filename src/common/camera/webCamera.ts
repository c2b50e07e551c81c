/*
 * Runs the camera inside a web page: a video element plays the media stream, a canvas above it
 * shows the watermark, and a detached canvas produces the photos. `open` has to deliver a stream
 * before `shoot` works. The paint function from `setWatermark` draws on both canvases, and the
 * live picture and the photo choose in the same way between the zoom of the lens and a digital
 * one, so that they match. The counter `opening` tells a pending `open` that a later `open` or
 * `close` has replaced it.
 */
import { writeTempFile } from '@/device/files'
import type { CameraDevice, Lens, PaintMark, Photo, PrepareMark } from './cameraDevice'
import { openLens } from './openLens'
import { cropToFrame, photoSize, wishedSize } from './pictureSize'

type ZoomCapabilities = MediaTrackCapabilities & { zoom?: { min: number; max: number }; torch?: boolean }

const digitalZoom = 8
const photoQuality = 0.85
const thumbnailSide = 168

/** Creates the camera of the web view: the live picture comes from a media stream, the photos from a canvas. */
export function createWebCamera<Mark>(prepare: PrepareMark<Mark>): CameraDevice<Mark> {
  const picture = document.createElement('video')
  // Phone browsers often let a video start without a tap only if it is muted and plays inline.
  picture.muted = true
  picture.playsInline = true
  picture.setAttribute('style', 'position:absolute;top:0;left:0;width:100%;height:100%;object-fit:cover')
  const overlay = document.createElement('canvas')
  overlay.setAttribute('style', 'position:absolute;top:0;left:0;width:100%;height:100%;pointer-events:none')
  // All photos use this canvas: a large canvas for each shot would fill the memory of an old phone.
  const canvas = document.createElement('canvas')

  let stream: MediaStream | null = null
  let view: HTMLElement | null = null
  let settings = { lens: 'back' as Lens, sizeLevel: 4, flash: false }
  let opening = 0
  let paint: PaintMark = () => {}
  let zoom = 1

  const track = () => stream?.getVideoTracks()[0]
  const capabilities = (): ZoomCapabilities => track()?.getCapabilities?.() ?? {}
  /**
   * Returns the lens's value for zoom 1, and its largest value; null if the lens can't zoom. Some lenses count from 1, some from
   * 100. Values below 1 would switch to a wider lens.
   */
  const lensZoom = () => {
    // A lens from 100 to 400 gives `one` 100 and `max` 400; a lens from 0.5 to 8 gives 1 and 8.
    const range = capabilities().zoom
    return range && range.max > range.min ? { one: Math.max(1, range.min), max: range.max } : null
  }
  const apply = (constraint: Record<string, unknown>) =>
    track()
      ?.applyConstraints({ advanced: [constraint] } as MediaTrackConstraints)
      .catch((error) => console.info('[watermark-camera] 设置未生效', constraint, error))

  function stop() {
    stream?.getTracks().forEach((each) => {
      // A track that is stopped on purpose must not report a lost camera.
      each.onended = null
      each.stop()
    })
    stream = null
    picture.srcObject = null
  }

  function showZoom() {
    // The transform changes only the display: `shoot` reads the unmirrored, unscaled frame, so it
    // has to crop for the digital zoom itself.
    const mirror = settings.lens === 'front' ? -1 : 1
    const enlarged = lensZoom() ? 1 : zoom
    picture.style.transform = `scale(${mirror * enlarged}, ${enlarged})`
  }

  function drawOverlay() {
    if (!view) return
    const sharpness = window.devicePixelRatio || 1
    // Setting the size also clears the old watermark. A view 360 wide with a ratio of 3 gets 1080
    // pixels.
    overlay.width = Math.round(view.clientWidth * sharpness)
    overlay.height = Math.round(view.clientHeight * sharpness)
    const context = overlay.getContext('2d')
    if (context && overlay.width && overlay.height) paint(context, overlay.width, overlay.height)
  }

  // Draws the watermark again when the phone is turned.
  const observer = new ResizeObserver(drawOverlay)

  const device: CameraDevice<Mark> = {
    async open(target, wanted) {
      const own = ++opening
      stop()
      settings = { ...wanted }
      view = target
      view.append(picture, overlay)
      observer.observe(view)
      if (!navigator.mediaDevices) throw new Error('no camera in this web view')
      const opened = await openLens(settings.lens, wishedSize(settings.sizeLevel), () => own === opening)
      // If `close` or another `open` ran during the wait, no variable holds this stream, and the
      // camera would stay on unless its tracks are stopped here.
      if (own !== opening) {
        opened.getTracks().forEach((each) => each.stop())
        return
      }
      stream = opened
      opened.getVideoTracks()[0].onended = () => {
        stop()
        device.onLost?.()
      }
      picture.srcObject = opened
      await picture.play()
      // `stream` already held this stream, so the call that raised the counter has stopped it.
      if (own !== opening) return
      // A new track starts without these settings; `zoom` is kept from the lens before.
      device.setFlash(settings.flash)
      device.setZoom(zoom)
    },
    close() {
      opening++
      stop()
      observer.disconnect()
      canvas.width = canvas.height = 0
    },
    async setWatermark(mark) {
      paint = await prepare(mark)
      drawOverlay()
    },
    async shoot(): Promise<Photo> {
      if (!stream || !view || !picture.videoWidth) throw new Error('no live picture')
      // A lens that zooms has already enlarged the frame, so only a digital zoom may narrow the
      // crop.
      const crop = cropToFrame(picture.videoWidth, picture.videoHeight, view.clientWidth / view.clientHeight, lensZoom() ? 1 : zoom)
      const { width, height } = photoSize(crop, settings.sizeLevel)
      canvas.width = width
      canvas.height = height
      const context = canvas.getContext('2d')!
      context.drawImage(picture, crop.x, crop.y, crop.width, crop.height, 0, 0, width, height)
      paint(context, width, height)
      const [file, thumbnail] = await Promise.all([toJpeg(canvas), toThumbnail(canvas)])
      return { path: await writeTempFile(file, `photo_${Date.now()}.jpg`), thumbnail, isFinal: true }
    },
    setFlash(on) {
      settings.flash = on
      if (capabilities().torch) void apply({ torch: on })
    },
    maxZoom() {
      const range = lensZoom()
      return range ? range.max / range.one : digitalZoom
    },
    setZoom(wanted) {
      // A zoom below 1 would switch to a wider lens, or add a black edge.
      zoom = Math.max(1, wanted)
      const range = lensZoom()
      // With a lens from 100 to 400, zoom 2 sets 200, and zoom 5 is limited to 400.
      if (range) void apply({ zoom: Math.min(range.max, range.one * zoom) })
      showZoom()
    },
    focus({ x, y }) {
      void apply({ pointsOfInterest: [{ x, y }] })
    },
  }
  return device
}

function toJpeg(canvas: HTMLCanvasElement): Promise<Blob> {
  return new Promise((resolve, reject) => {
    canvas.toBlob((file) => (file ? resolve(file) : reject(new Error('the photo could not be written'))), 'image/jpeg', photoQuality)
  })
}

function toThumbnail(photo: HTMLCanvasElement): string {
  const small = document.createElement('canvas')
  small.width = small.height = thumbnailSide
  // Cuts the largest square from the middle: a photo of 1200 × 1600 is read from (0, 200) with
  // side 1200.
  const side = Math.min(photo.width, photo.height)
  small
    .getContext('2d')!
    .drawImage(photo, (photo.width - side) / 2, (photo.height - side) / 2, side, side, 0, 0, thumbnailSide, thumbnailSide)
  return small.toDataURL('image/jpeg', 0.8)
}
