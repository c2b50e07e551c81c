import { reactive, ref, shallowRef, watch } from 'vue'
import { tellCameraFailure } from '@/common/permission'
import { withWatermarkCameraPermission } from '@/common/permission/permissionServices'
import { compressImage } from '@/device/files'
import { hasOverlay, navigateBack, onBackPress, onHide, onShow, onUnload, previewImages, toast, useLatest } from '@/runtime'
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
  /** Returns the mark for the next photo. */
  watermark(): Mark
  /** Returns the texts of a mark, for screen readers. */
  textsOf(mark: Mark): string[]
  /**
   * Returns the page's own reason why no photo can be taken now, for instance that the phone's position isn't known yet; empty if
   * there is none.
   */
  refusal?(): string
  /** Returns the photos to the page that opened the camera. */
  handBack(paths: string[]): void
}

/** Runs a camera page, from the first live picture to the hand-back of the photos. Pages add their own watermark and hand-back. */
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
      // If the user taps early, the shot waits for the live picture. If the camera has failed, the tap opens the camera again.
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

  /** Starts the live picture, or restarts it after a change of lens or resolution. */
  function open() {
    const isLatest = beginOpening()
    // Each start waits for the previous start: a phone's camera can't be opened twice at the same time.
    opening = opening.then(() => startPicture(isLatest))
    return opening
  }

  async function startPicture(isLatest: () => boolean) {
    if (!view || !isActive() || !isLatest()) return
    state.value = 'opening'
    try {
      await Promise.all([device.open(view, { lens: lens.value, sizeLevel: sizeLevel.value, flash: flash.value }), refreshWatermark()])
      if (isLatest()) state.value = 'open'
    } catch (error) {
      console.warn('[watermark-camera] 相机未打开', error)
      if (!isLatest()) return
      state.value = 'failed'
      // If the user has just refused the camera, a dialog already says so. Then no second message is shown.
      const isRefused = error instanceof DOMException && error.name === 'NotAllowedError'
      if (isRefused && !hasOverlay()) tellCameraFailure(error, '相机不可用')
    }
  }

  function close() {
    beginOpening()
    state.value = 'closed'
    device.close()
  }

  /** Leaves the page. Until the navigation has ended, the user can't leave a second time, and no photo is taken. */
  async function leave(handBack?: () => void) {
    if (!isActive()) return
    isLeaving = true
    selfTimer.stop()
    capture.drop()
    handBack?.()
    try {
      await navigateBack()
    } finally {
      // If the navigation has failed, the page is still open and must react to taps again.
      isLeaving = false
    }
  }

  /** Resolves when the running shot has ended, with or without a photo. */
  const shotEnded = () =>
    new Promise<void>((resolve) => {
      if (capture.isBusy.value) watch(capture.isBusy, () => resolve(), { once: true, flush: 'sync' })
      else resolve()
    })

  let handedBack: Photo[] = []
  let isFirstShow = true

  onShow(async () => {
    isShown = true
    capture.resume()
    if (isFirstShow && rules.asksPermission) {
      isFirstShow = false
      // A refusal needs no further message here: the user has already been told, and the page shows that the camera isn't available.
      await withWatermarkCameraPermission().catch(() => undefined)
    }
    // The permission dialog may have hidden and shown the page: then the camera is open already.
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
    /** Sets the element into which the live picture is drawn. */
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
    async confirm() {
      const isShooting = capture.isBusy.value
      await shotEnded()
      // The user confirmed during the only shot, and this shot has failed. The page stays open for another photo.
      if (isShooting && !photos.value.length) return
      await leave(() => {
        if (!photos.value.length) return
        handedBack = photos.value
        if (rules.savesPhotos === 'onConfirm' && use.savesToAlbum) photos.value.forEach(savePhoto)
        use.handBack(photos.value.map(({ path }) => path))
      })
    },
  })
}

export type Camera = ReturnType<typeof useCamera>
