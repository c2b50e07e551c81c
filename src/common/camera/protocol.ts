import { pointInfoKey, takenPhotos, type CameraContext, type WatermarkPointInfo } from '@/common/photos/cameraSession'
import { parseJson } from '@/common/utils/parseJson'
import { events, getStorage, type PageQuery, removeStorage, setStorage, unescapeText } from '@/runtime'

/** What the camera was opened for, read from the page's address. */
export interface CameraRequest {
  /** Chooses the watermark: "eval" when the caller named no type. */
  type: string
  /** The caller's own words; both events carry them back. */
  caller: { type: string; sessionId: string }
  context: CameraContext
  watermarkEnabled: boolean
  /** Each new photo takes the place of the one before. */
  single: boolean
  /** How many photos the caller still takes; null: any number. */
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
  // As it came first: decoding a text that is plain already would change its percent signs.
  const value = parseJson(text) ?? parseJson(unescapeText(text))
  return isRecord(value) ? (value as CameraContext) : {}
}

/** The list of photos as the caller finds it in storage: with the context when there is one. */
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

/** The texts for this session's watermark. They count once: the next session must not find them. */
export function takePointInfo(): WatermarkPointInfo {
  const stored = getStorage<unknown>(pointInfoKey)
  removeStorage(pointInfoKey)
  const value = typeof stored === 'string' ? parseJson(stored) : stored
  return isRecord(value) ? (value as WatermarkPointInfo) : {}
}

export const resolutionLabels = ['流畅', '标清', '高清', '超清', '原画']
const usualResolution = 3

export function toResolutionIndex(stored: unknown): number {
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
