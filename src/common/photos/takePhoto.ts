import { withCameraPermission } from '@/common/permission/permissionServices'
import { type ImageSizeType, nothingChosen } from '@/device/camera'
import { systemInfo } from '@/device/system'
import {
  buildAddress,
  events,
  navigateTo,
  noteTurningBack,
  type OpenedPage,
  removeStorage,
  setStorage,
  toast,
  uncheckedAddress,
} from '@/runtime'
import { pointInfoKey, takenPhotos, type CameraContext, type WatermarkPointInfo } from './cameraSession'
import { getCameraUsage, getWatermarkEnabled, resolveCameraUsage, type CameraUsage, type CameraUsageOptions } from './cameraUsage'
import {
  chooseFromAlbum,
  chooseImages,
  photosAtOnce,
  toPickedImages,
  type AlbumOptions,
  type ChosenImages,
  type PickedImage,
  type PickedImages,
} from './pickPhotos'

/** Event that the camera page sends when the user confirms the photos. */
export interface CameraHandBack {
  type: string
  sessionId: string
  file: PickedImage[]
}

export interface TakePhotoOptions extends CameraUsageOptions {
  /** Number of photos that the form still accepts. `maxCount` takes precedence over `count`. */
  maxCount?: number | string
  count?: number | string
  single?: boolean
  context?: CameraContext
  watermarkPointInfo?: WatermarkPointInfo
  sessionId?: string
  width?: number
  height?: number
  sizeType?: ImageSizeType[]
  /** Called with the photos of either camera. The promise of `takePhoto` resolves before the app's own camera has taken any photo. */
  onSuccess?(photos: PickedImages, answer: unknown): void
  onNativeSuccess?(photos: PickedImages, answer: unknown): void
  /** Called instead of `onSuccess` if there are no photos: the user took none, or no camera opened. */
  onCancel?(): void
}

type TakePhotoResult =
  | { cancelled: true; reason: 'maxCount'; usage: CameraUsage }
  | (PickedImages & { mode: 'native'; usage: CameraUsage })
  | (OpenedPage & { mode: 'custom'; sessionId: string; usage: CameraUsage })

const cameraPage = '/pages/workspace/camera/camera'

/** Takes photos with the system camera or the app's own camera, as the options or else the user's settings say. */
export async function takePhoto(options: TakePhotoOptions = {}): Promise<TakePhotoResult> {
  const free = options.maxCount ?? options.count
  if (free !== undefined && !(Number(free) > 0)) {
    void toast('已达到照片数量上限')
    options.onCancel?.()
    return { cancelled: true, reason: 'maxCount', usage: getCameraUsage(options) }
  }
  const hasTurnedBack = noteTurningBack()
  try {
    const usage = await resolveCameraUsage(options)
    if (hasTurnedBack()) throw { ...nothingChosen }
    const places = free === undefined ? undefined : Number(free)
    return usage.useCustomCamera ? await takeWithOwnCamera(options, usage, places) : await takeWithSystemCamera(options, usage, places)
  } catch (failure) {
    options.onCancel?.()
    throw failure
  }
}

async function takeWithSystemCamera(options: TakePhotoOptions, usage: CameraUsage, places = 1): Promise<TakePhotoResult> {
  const { sizeType, onSuccess, onNativeSuccess } = options
  const count = Math.min(photosAtOnce, places)
  const answer = await new Promise<ChosenImages>((resolve, reject) => {
    const shoot = () => void chooseImages({ count, sizeType, sourceType: ['camera'] }).then(resolve, reject)
    withCameraPermission(shoot).catch(reject)
  })
  const photos = toPickedImages(answer.tempFiles)
  const handOn = onSuccess ?? onNativeSuccess
  handOn?.(photos, answer)
  return { ...photos, mode: 'native', usage }
}

async function takeWithOwnCamera(options: TakePhotoOptions, usage: CameraUsage, places?: number): Promise<TakePhotoResult> {
  if (!usage.useWatermarkConfig) removeStorage(pointInfoKey)
  else if (options.watermarkPointInfo) setStorage(pointInfoKey, JSON.stringify(options.watermarkPointInfo))
  const sessionId = options.sessionId || `camera_${Date.now()}_${Math.random().toString(16).slice(2)}`
  const stopListening = listenToCamera(sessionId, options)
  try {
    const watermarkEnabled = usage.useWatermarkConfig
    const opened = await openCustomCamera({ ...options, type: usage.type, maxCount: places, sessionId, watermarkEnabled })
    return { ...opened, mode: 'custom', sessionId, usage }
  } catch (failure) {
    // Removes the texts for the watermark. Otherwise the next photo, perhaps of another place, would show them.
    removeStorage(pointInfoKey)
    stopListening()
    throw failure
  }
}

/**
 * Waits for the end of a camera session: its photos arrive, or the camera page closes without photos. Returns a function that
 * stops the wait.
 */
function listenToCamera(sessionId: string, { onSuccess, onCancel }: TakePhotoOptions): () => void {
  if (!onSuccess && !onCancel) return () => {}
  const stop = () => {
    events.off('camera:imageList', takeBack)
    events.off('camera:closed', close)
  }
  const takeBack = (answer: CameraHandBack) => {
    // Without `onSuccess` the photos stay in the store. The form takes them with `onCameraPhotos` when the user returns.
    if (answer?.sessionId !== sessionId) return
    stop()
    if (!onSuccess) return
    takenPhotos.clear()
    onSuccess({ file: answer.file ?? [] }, answer)
  }
  const close = (answer: { sessionId?: string }) => {
    if (answer?.sessionId !== sessionId) return
    stop()
    onCancel?.()
  }
  events.on('camera:imageList', takeBack)
  events.on('camera:closed', close)
  return stop
}

/** Opens the app's own camera. The photos go back to the page that is on top now. */
export function openCustomCamera(options: TakePhotoOptions): Promise<OpenedPage> {
  const { windowWidth, windowHeight } = systemInfo()
  const { width = windowWidth, height = windowHeight, watermarkEnabled = getWatermarkEnabled() } = options
  takenPhotos.ask()
  return navigateTo(uncheckedAddress(buildCameraPageUrl({ ...options, width, height, watermarkEnabled })))
}

export function buildCameraPageUrl({
  type,
  single,
  maxCount,
  width,
  height,
  context,
  sessionId,
  watermarkEnabled,
}: TakePhotoOptions = {}): string {
  return buildAddress(cameraPage, {
    type: type || undefined,
    single,
    maxCount,
    width: width || undefined,
    height: height || undefined,
    context: context === undefined ? undefined : contextText(context),
    sessionId: sessionId || undefined,
    watermarkEnabled: watermarkEnabled === undefined ? undefined : Number(!!watermarkEnabled),
  })
}

const contextText = (context: unknown) => (typeof context === 'object' && context && !Array.isArray(context) ? JSON.stringify(context) : '')

/** Returns photos from either camera or from the album; an empty list if the user takes none. */
export function photosFrom(source: 'camera' | 'album', options: TakePhotoOptions & AlbumOptions = {}): Promise<PickedImage[]> {
  if (source === 'album')
    return chooseFromAlbum(options).then(
      ({ file }) => file,
      () => [],
    )
  return new Promise((resolve) => {
    takePhoto({ ...options, onSuccess: ({ file }) => resolve(file), onCancel: () => resolve([]) }).catch(() => {})
  })
}
