import { pointInfoKey, takenPhotos, type CameraContext, type WatermarkPointInfo } from '@/common/photos/cameraSession'
import { parseJson } from '@/common/utils/parseJson'
import { events, getStorage, type PageQuery, removeStorage, setStorage, unescapeText } from '@/runtime'

/** Request of the page that opened the camera, read from the address of the camera page. */
interface CameraRequest {
  /** Type of the watermark; "eval" if the caller gave none. */
  type: string
  /** Type and session as the caller gave them. The events `camera:imageList` and `camera:closed` return these values. */
  caller: { type: string; sessionId: string }
  context: CameraContext
  watermarkEnabled: boolean
  /** Each new photo replaces the previous photo. */
  single: boolean
  /** Number of photos that the caller still accepts; null for any number. */
  limit: number | null
  width: number
}

export function readCameraRequest(query: PageQuery, screen: { windowWidth?: number }): CameraRequest {
  const { type = '', sessionId = '', single, maxCount } = query
  return {
    type: type || 'eval',
    caller: { type, sessionId },
    context: parseCameraContext(query.context),
    watermarkEnabled: !['0', 'false'].includes(query.watermarkEnabled ?? ''),
    single: !!single && single !== 'false',
    limit: maxCount ? Math.max(0, Number(maxCount) || 0) : null,
    width: Number(query.width) || screen.windowWidth || 0,
  }
}

export function parseCameraContext(text: unknown): CameraContext {
  if (typeof text !== 'string' || !text) return {}
  // Parse the text as it is first: decoding a text that isn't encoded would change its percent signs.
  const value = parseJson(text) ?? parseJson(unescapeText(text))
  return isRecord(value) ? (value as CameraContext) : {}
}

/** Returns the photos as the store keeps them: a list of paths or, if there is a context, `{ context, images }`. */
export function buildCameraImageList(paths: string[], context: CameraContext) {
  const hasContext = Object.values(context).some((value) => value != null && value !== '')
  return hasContext ? { context, images: paths } : paths
}

export function storeImageList(paths: string[], context: CameraContext = {}) {
  takenPhotos.put(JSON.stringify(buildCameraImageList(paths, context)))
}

export function handBackPhotos({ caller, context }: CameraRequest, paths: string[]) {
  storeImageList(paths, context)
  events.emit('camera:imageList', { ...caller, file: paths.map((url) => ({ url, type: 'image' })) })
}

export function announceClosed({ caller }: CameraRequest) {
  events.emit('camera:closed', { ...caller })
}

/** Returns the texts for this session's watermark, and removes them: the next session must not find them. */
export function takePointInfo(): WatermarkPointInfo {
  const stored = getStorage<unknown>(pointInfoKey)
  removeStorage(pointInfoKey)
  const value = typeof stored === 'string' ? parseJson(stored) : stored
  return isRecord(value) ? (value as WatermarkPointInfo) : {}
}

export const resolutionLabels = ['流畅', '标清', '高清', '超清', '原画']
const usualResolution = 3

function toResolutionIndex(stored: unknown): number {
  const index = stored == null || stored === '' ? usualResolution : Number(stored)
  return Number.isInteger(index) && index >= 0 && index < resolutionLabels.length ? index : usualResolution
}

export function readResolution(): number {
  const stored = getStorage<unknown>('cameraResolution')
  const index = toResolutionIndex(stored)
  if (stored !== index) storeResolution(index)
  return index
}

export function storeResolution(index: number) {
  setStorage('cameraResolution', index)
}

export function readSaveToAlbum(): boolean {
  const stored = getStorage<unknown>('cameraSaveToAlbum')
  if (stored == null || stored === '') {
    setStorage('cameraSaveToAlbum', 1)
    return true
  }
  return [true, 'true', 1, '1'].includes(stored as string)
}

export function storeSaveToAlbum(saves: boolean) {
  setStorage('cameraSaveToAlbum', saves ? 1 : 0)
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}
