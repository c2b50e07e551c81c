import type { CaptureRules } from './capture'
import type { PinchRules } from './gestures'
import type { ShotListRules } from './shotList'

/** Where the camera pages differ. */
export interface CameraRules extends CaptureRules {
  whenFull: ShotListRules['whenFull']
  /** `staysInRange`: bounded by the lens, and 1 again after a change of lens. Null: no zoom. */
  pinch: (PinchRules & { staysInRange: boolean }) | null
  focusesByTap: boolean
  /** A hidden page ends its self-timer and loses the photo under way. */
  dropsWhenHidden: boolean
  asksPermission: boolean
  /** When a photo goes to the album; the user's setting is asked by the page. */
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
