import { reactive, ref, shallowRef } from 'vue'
import { withWatermarkCameraPermission } from '@/common/permission/permissionServices'
import { compressImage } from '@/device/files'
import { navigateBack, onBackPress, onHide, onShow, onUnload, previewImages, toast, useLatest } from '@/runtime'
import type { CameraDevice, Lens, Photo } from './cameraDevice'
import type { CameraRules } from './cameraRules'
import { createCapture, finishPhoto } from './capture'
import { createLensControls } from './lensControls'
import { discardPhoto, savePhoto } from './photoFiles'
import { createSelfTimer } from './selfTimer'
import { addShot, refusal, type ShotListRules } from './shotList'

interface CameraUse<Mark> {
  device: CameraDevice<Mark>
  rules: CameraRules
  single: boolean
  limit: number | null
  sizeLevel: number
  savesToAlbum: boolean
  /** What the next photo will carry. */
  watermark(): Mark
  /** Its texts, for those who can't see the picture. */
  textsOf(mark: Mark): string[]
  /** Further reasons against a shot. */
  refusal?(): string
  /** Gives the photos to the page that asked for them. */
  handBack(paths: string[]): void
}

/** A camera page from its first picture to the hand-back; pages add what their photos are for. */
export function useCamera<Mark>(use: CameraUse<Mark>) {
  const { device, rules } = use
  const listRules: ShotListRules = { single: use.single, limit: use.limit, whenFull: rules.whenFull }
  let view: HTMLElement | undefined
  const photos = shallowRef<Photo[]>([])
  const texts = shallowRef<string[]>([])
  const lens = ref<Lens>('back')
  const sizeLevel = ref(use.sizeLevel)
  const flash = ref(false)
  const state = ref<'closed' | 'opening' | 'open' | 'failed'>('closed')
  let isShown = false
  let isLeaving = false
  const isActive = () => isShown && !isLeaving
  const beginOpening = useLatest()
  let opening = Promise.resolve()

  const capture = createCapture(rules, {
    isActive,
    refusal: () => use.refusal?.() || refusal(photos.value, listRules),
    async prepare() {
      // A tap that comes before the picture counts all the same, and one on a failed camera tries it again.
      await (state.value === 'failed' ? open() : opening)
      await refreshWatermark()
    },
    isOpen: () => state.value === 'open',
    shoot: () => device.shoot(),
    finish: (photo) => finishPhoto(photo, compressImage),
    keep(photo) {
      const before = photos.value
      photos.value = addShot(before, photo, listRules)
      if (rules.savesPhotos === 'eachShot' && use.savesToAlbum) savePhoto(photo)
      before
        .concat(photo)
        .filter((each) => !photos.value.includes(each))
        .forEach(discardPhoto)
    },
    discard: discardPhoto,
    say: toast,
  })
  const selfTimer = createSelfTimer(() => capture.shoot())
  const { zoom, focusRing, gestures, lensChanged } = createLensControls(device, rules, () => view?.getBoundingClientRect())

  device.onFailure = (reason) => {
    console.warn('[watermark-camera] 相机报告故障', reason)
    capture.fail(reason)
  }
  device.onLost = () => {
    console.warn('[watermark-camera] 相机已断开')
    state.value = 'failed'
  }

  async function refreshWatermark() {
    const mark = use.watermark()
    texts.value = use.textsOf(mark)
    await device.setWatermark(mark)
  }

  /** Starts the picture, or starts it anew after a change of lens or resolution. */
  function open() {
    const isLatest = beginOpening()
    // One after the other: a phone lends its camera only once.
    opening = opening.then(() => startPicture(isLatest))
    return opening
  }

  async function startPicture(stands: () => boolean) {
    if (!view || !isActive() || !stands()) return
    state.value = 'opening'
    try {
      await Promise.all([device.open(view, { lens: lens.value, sizeLevel: sizeLevel.value, flash: flash.value }), refreshWatermark()])
      if (stands()) state.value = 'open'
    } catch (error) {
      console.warn('[watermark-camera] 相机未打开', error)
      if (stands()) state.value = 'failed'
    }
  }

  function close() {
    beginOpening()
    state.value = 'closed'
    device.close()
  }

  /** Once per showing of the page, however often it is tapped. */
  async function leave(handBack?: () => void) {
    if (!isActive()) return
    isLeaving = true
    selfTimer.stop()
    capture.drop()
    handBack?.()
    try {
      await navigateBack()
    } finally {
      // Still here: the navigation failed.
      isLeaving = false
    }
  }

  let handedBack: Photo[] = []
  let isFirstShow = true

  onShow(async () => {
    isShown = true
    capture.resume()
    if (isFirstShow && rules.asksPermission) {
      isFirstShow = false
      // A refusal was told; the page stays, and its camera says what it lacks.
      await withWatermarkCameraPermission().catch(() => undefined)
    }
    // Unless the permission question hid and showed the page: then the picture is there.
    if (state.value === 'closed') await open()
  })
  onHide(() => {
    isShown = false
    close()
    if (rules.dropsWhenHidden) {
      selfTimer.stop()
      capture.drop()
    } else {
      capture.pause()
    }
  })
  onBackPress(() => isLeaving)
  onUnload(() => {
    isShown = false
    selfTimer.stop()
    capture.drop()
    close()
    photos.value.filter((photo) => !handedBack.includes(photo)).forEach(discardPhoto)
  })

  return reactive({
    /** The element that the picture is drawn into. */
    attach(element: HTMLElement) {
      view = element
    },
    photos,
    texts,
    lens,
    sizeLevel,
    flash,
    state,
    zoom,
    focusRing,
    gestures,
    isBusy: capture.isBusy,
    secondsLeft: selfTimer.secondsLeft,
    open,
    refreshWatermark,
    shoot: () => capture.shoot(),
    startSelfTimer() {
      if (isActive()) selfTimer.start()
    },
    switchFlash() {
      if (!isActive()) return
      flash.value = !flash.value
      device.setFlash(flash.value)
    },
    async switchLens() {
      if (!isActive()) return
      lens.value = lens.value === 'back' ? 'front' : 'back'
      await open()
      lensChanged()
    },
    async setSizeLevel(level: number) {
      sizeLevel.value = level
      await open()
    },
    preview(index: number) {
      void previewImages({ urls: photos.value.map(({ path }) => path), current: index })
    },
    remove(photo: Photo) {
      photos.value = photos.value.filter((other) => other !== photo)
      void discardPhoto(photo)
    },
    leave: () => leave(),
    confirm: () =>
      leave(() => {
        if (!photos.value.length) return
        handedBack = photos.value
        if (rules.savesPhotos === 'onConfirm' && use.savesToAlbum) photos.value.forEach(savePhoto)
        use.handBack(photos.value.map(({ path }) => path))
      }),
  })
}

export type Camera = ReturnType<typeof useCamera>
