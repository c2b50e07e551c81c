import { parseJson } from '@/common/utils/parseJson'
import { handBack } from '@/runtime'
import type { PickedImages } from './pickPhotos'

// Data that a form and its camera page exchange through the store.

/** Identifies the record to which photos belong. The context goes to the camera page, and comes back with the photos. */
export type CameraContext = Record<string, string | number | null | undefined>

/** Texts for the lines of a watermark. */
export interface WatermarkPointInfo {
  pointName?: string
  itemName?: string
  place?: string
  liftName?: string
  deviceCode?: string
}

export const pointInfoKey = 'CAMERA_MWTERMARK_POINTINFO'
/** The photos of a camera page, as JSON text. */
export const takenPhotos = handBack<string>('CAMERA_IMAGE_LIST')

/**
 * Returns the photos that the camera page has left in the store. If they belong to another record than the one in `filter`, returns an
 * empty list.
 */
export function pickCameraImages(stored: unknown, filter?: CameraContext | null): string[] {
  const value = typeof stored === 'string' ? parseJson(stored) : stored
  if (Array.isArray(value)) return filter ? [] : value
  if (typeof value !== 'object' || value === null) return []
  const { images, context = {} } = value as { images?: unknown; context?: CameraContext | null }
  const paths: string[] = Array.isArray(images) ? images : []
  return !filter || belongsTo(context, filter) ? paths : []
}

function belongsTo(context: CameraContext | null, filter: CameraContext): boolean {
  const named = Object.keys(filter).filter((field) => filter[field] != null && filter[field] !== '')
  return (
    typeof context === 'object' &&
    context !== null &&
    named.length > 0 &&
    named.every((field) => String(context[field] ?? '') === String(filter[field]))
  )
}

/**
 * Calls `take` with photos that the camera page has left in the store, because no callback of the form took them. Call in a form's
 * setup. `context` identifies the form's record: photos of other forms stay in the store, as do photos for which `take` returns false.
 */
export function onCameraPhotos(take: (photos: PickedImages) => unknown, context?: () => CameraContext): void {
  takenPhotos.onAnswer((stored) => {
    // A form without `context` opens the camera without a context: photos with a context belong to another form.
    const paths = context ? pickCameraImages(stored, context()) : stored.startsWith('{') ? [] : pickCameraImages(stored)
    if (!paths.length) return false
    return take({ file: paths.map((url) => ({ url, type: 'image' })) })
  })
}
