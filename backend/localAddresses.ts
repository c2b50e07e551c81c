import { parseJson } from '@/common/utils/parseJson'

// Fields in which pages keep a local address beside the address of the uploaded file. Local addresses in them are allowed.
const localFields = new Set(['previewUrl', 'base64Url', 'path', 'tempFilePath'])

/**
 * Returns the first local address in a record, such as "blob:…": the form was sent before its upload had ended. Lists, and records
 * that are sent as JSON text, are searched too.
 */
export function localAddressIn(value: unknown): string | undefined {
  if (typeof value === 'string') {
    const text = value.trim()
    const found = /(^|,)(blob:|data:\w+\/|file:)/i.test(text)
    return found ? text.slice(0, 60) : /^[[{]/.test(text) ? localAddressIn(parseJson(text)) : undefined
  }
  if (typeof value !== 'object' || value === null || value instanceof Blob) return undefined
  for (const [field, part] of Object.entries(value)) {
    const found = localFields.has(field) ? undefined : localAddressIn(part)
    if (found) return found
  }
  return undefined
}
