import type { CameraDevice, FocusPoint, Photo } from './cameraDevice'
import type { WatermarkText } from './watermark'

/** Settings and commands for the HarmonyOS camera view. The view gets all of them after every change. */
export interface HarmonyCameraOptions {
  /** JSON text of the watermark; empty for none. */
  watermark: string
  sizeLevel: number
  flash: 0 | 1
  pageActive: boolean
  cameraPosition: 0 | 1
  /** Last command. The view recognises a new command by a new `actionId`. */
  action: '' | 'takePhoto' | 'focus' | 'zoom' | 'pause'
  actionId: number
  density: number
  frameWidth: number
  frameHeight: number
  /** Path to which the view writes the photo. */
  outputPath: string
  focusX: number
  focusY: number
  focusId: number
  focusNormalized: true
  zoomRatio: number
  zoomId: number
}

/** Native view that follows the options and writes photos to files. */
export interface HarmonyCameraView {
  attach(element: HTMLElement): void
  apply(options: HarmonyCameraOptions): void
  /** Returns the photo at a path; null until the photo is complete. */
  readPhoto(path: string): Promise<Photo | null>
  /** Called with each report of the view. A code other than 200 is a failure. */
  receiveInfo?: (event: { detail: { code?: number; msg?: string } }) => void
}

const photoFolder = '/data/storage/el2/base/haps/entry/files'
const firesAfter = 80
const readEvery = 200
const mostReads = 20

/** Turns the calls of the camera page into options for the view, and waits for the file of each shot. */
export function createHarmonyCamera(view: HarmonyCameraView, density: number): CameraDevice<WatermarkText> {
  let harmonyOptions: HarmonyCameraOptions = {
    watermark: '',
    sizeLevel: 4,
    flash: 0,
    pageActive: false,
    cameraPosition: 0,
    action: '',
    actionId: 0,
    density: density || 1,
    frameWidth: 0,
    frameHeight: 0,
    outputPath: '',
    focusX: 0,
    focusY: 0,
    focusId: 0,
    focusNormalized: true,
    zoomRatio: 1,
    zoomId: 0,
  }
  const pending = new Map<ReturnType<typeof setTimeout>, () => void>()

  function syncHarmonyOptions(fields: Partial<HarmonyCameraOptions>) {
    harmonyOptions = { ...harmonyOptions, ...fields }
    view.apply(harmonyOptions)
  }

  function triggerHarmonyAction(action: HarmonyCameraOptions['action'], fields: Partial<HarmonyCameraOptions> = {}) {
    if (!harmonyOptions.pageActive && action !== 'pause') return
    syncHarmonyOptions({ ...fields, action, actionId: harmonyOptions.actionId + 1 })
  }

  /** Resolves with true after `ms`. If the camera is closed before, resolves with false. */
  function wait(ms: number): Promise<boolean> {
    return new Promise((resolve) => {
      const timer = setTimeout(() => {
        pending.delete(timer)
        resolve(true)
      }, ms)
      pending.set(timer, () => resolve(false))
    })
  }

  async function waitHarmonyCapture(path: string): Promise<Photo | null> {
    for (let reads = 0; await wait(readEvery); reads++) {
      if (reads === mostReads) return null
      const photo = await view.readPhoto(path).catch(() => null)
      if (photo) return photo
    }
    return null
  }

  const device: CameraDevice<WatermarkText> = {
    async open(element, { lens, sizeLevel, flash }) {
      view.receiveInfo = ({ detail: { code, msg = '' } }) => {
        if (code != null && code !== 200) device.onFailure?.(msg)
      }
      view.attach(element)
      syncHarmonyOptions({
        pageActive: true,
        cameraPosition: lens === 'front' ? 1 : 0,
        sizeLevel,
        flash: flash ? 1 : 0,
        frameWidth: Math.round(element.clientWidth),
        frameHeight: Math.round(element.clientHeight),
      })
    },
    close() {
      pending.forEach((giveUp, timer) => {
        clearTimeout(timer)
        giveUp()
      })
      pending.clear()
      if (harmonyOptions.pageActive) triggerHarmonyAction('pause', { pageActive: false })
    },
    async setWatermark(watermark) {
      syncHarmonyOptions({ watermark: buildHarmonyWatermark(watermark) })
    },
    async shoot() {
      const outputPath = `${photoFolder}/watermark_${Date.now()}.jpg`
      syncHarmonyOptions({ outputPath })
      void wait(firesAfter).then((isShown) => isShown && triggerHarmonyAction('takePhoto', { outputPath }))
      return waitHarmonyCapture(outputPath)
    },
    setFlash: (on) => syncHarmonyOptions({ flash: on ? 1 : 0 }),
    maxZoom: () => Infinity,
    setZoom: (zoomRatio) => triggerHarmonyAction('zoom', { zoomRatio, zoomId: harmonyOptions.zoomId + 1 }),
    focus: ({ x, y }: FocusPoint) => triggerHarmonyAction('focus', { focusX: x, focusY: y, focusId: harmonyOptions.focusId + 1 }),
  }
  return device
}

/** Returns the watermark as JSON text; empty if there is nothing to draw. */
function buildHarmonyWatermark(watermark: WatermarkText): string {
  try {
    return watermark.content.length || watermark.icon || watermark.title ? JSON.stringify(watermark) : ''
  } catch (error) {
    console.warn('[watermark-camera-harmony] buildWatermark failed', error)
    return ''
  }
}
