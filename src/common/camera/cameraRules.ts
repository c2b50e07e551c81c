import type { CaptureRules } from './capture'
import type { PinchRules } from './gestures'
import type { ShotListRules } from './shotList'

/** Differences between the camera pages. */
export interface CameraRules extends CaptureRules {
  whenFull: ShotListRules['whenFull']
  /** Zoom by two fingers; null for no zoom. `staysInRange`: the lens limits the zoom, and a change of lens resets the zoom to 1. */
  pinch: (PinchRules & { staysInRange: boolean }) | null
  focusesByTap: boolean
  /** When the page is hidden, its self-timer stops and the running shot is dropped. */
  dropsWhenHidden: boolean
  asksPermission: boolean
  /** Moment at which photos are saved to the album, if the page saves them at all. */
  savesPhotos: 'eachShot' | 'onConfirm'
}

export const watermarkCameraRules: CameraRules = {
  busyText: '正在处理上一张照片，请稍候',
  answerWithin: 8000,
  saysReports: false,
  whenFull: 'refuse',
  pinch: { exponent: 1.55, every: 24, staysInRange: true },
  focusesByTap: false,
  dropsWhenHidden: false,
  asksPermission: true,
  savesPhotos: 'eachShot',
}

export const harmonyCameraRules: CameraRules = {
  busyText: '',
  answerWithin: null,
  saysReports: true,
  whenFull: 'refuse',
  pinch: { exponent: 1, every: 80, staysInRange: false },
  focusesByTap: true,
  dropsWhenHidden: true,
  asksPermission: false,
  savesPhotos: 'onConfirm',
}

export const signCameraRules: CameraRules = {
  busyText: '',
  answerWithin: 8000,
  saysReports: false,
  whenFull: 'replaceLast',
  pinch: null,
  focusesByTap: false,
  dropsWhenHidden: false,
  asksPermission: false,
  savesPhotos: 'eachShot',
}
