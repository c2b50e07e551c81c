import type { SupervisionItemOptions } from '@/common/api/supervision'
import type { Attachment, SupervisionFormField } from './formModel'
import type { FormProfile } from './formProfiles'
import { firstSet, flatten, isRecord, limitOf, listOf, settingOf, splitTexts, textOf } from './storedText'

/** Returns the stored photos or files of a field. */
export function readAttachments(stored: unknown, { fileAddressIn, readsFileTexts }: FormProfile): Attachment[] {
  const entries = typeof stored === 'string' && readsFileTexts ? splitTexts(stored) : listOf(stored)
  return flatten(
    entries.map((entry, index): Attachment[] => {
      const file = isRecord(entry) ? entry : { url: entry }
      const url = textOf(firstSet(file, fileAddressIn))
      if (!url) return []
      const { size, md5 } = file as Partial<Attachment>
      const name =
        textOf(firstSet(file, ['title', 'fileName', 'name', 'originName'])) ||
        (readsFileTexts && url.split('?')[0].split('/').pop()) ||
        `附件${index + 1}`
      const fileName = textOf(firstSet(file, ['fileName', 'title', 'name']))
      return [{ url, name, fileName, size, md5, status: 'success' }]
    }),
  )
}

/**
 * Converts files to the JSON text that the server stores; undefined if there are none. The order of the members is part of the format.
 */
export function writeAttachments(files: Attachment[]): string | undefined {
  const stored = files
    .filter(({ url }) => url)
    .map(({ size, fileName, name, originName, url, md5 }) => ({
      size,
      title: fileName || name || originName || '',
      url,
      md5: md5 || undefined,
    }))
  return stored.length ? JSON.stringify(stored) : undefined
}

export const fileLimitOf = ({ optionsConfig, rawType }: SupervisionFormField, profile: FormProfile) =>
  profile.fileLimit(limitOf(optionsConfig.maxCount), rawType === 'file')

/** Returns the file endings that may be chosen. An empty list allows all files. */
export const fileEndingsOf = ({ accept }: SupervisionItemOptions) =>
  listOf(accept)
    .map((ending) => textOf(ending).trim().toLowerCase().replace(/^\./, ''))
    .filter(Boolean)

/** Returns the maximum size of a file in bytes; undefined: any size. The server sends 0 or -1 for "no limit". */
export function fileSizeLimitOf({ maxSize }: SupervisionItemOptions, profile: FormProfile): number | undefined {
  const limit = settingOf(maxSize) ?? 0
  return profile.limitsFileSize && limit > 0 ? limit : undefined
}

/** Returns the photos to keep when new photos are added. If there are more than `max` in all, the oldest are dropped. */
export function trimUploadList<Old, New>(existing: Old[], added: New[], max?: number): { keepExisting: Old[]; keepNew: New[] } {
  const overflow = max && max > 0 ? Math.max(0, existing.length + added.length - max) : 0
  return { keepExisting: existing.slice(overflow), keepNew: added.slice(Math.max(0, overflow - existing.length)) }
}
