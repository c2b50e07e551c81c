/**
 * A file that the user picked, or a photo that the user took. `path` is an address that pictures can show and uploads can read.
 * This address is valid until the app ends.
 */
export interface PickedFile {
  path: string
  name: string
  size: number
  type: string
}

export const toPickedFile = (file: Blob, name: string): PickedFile => ({
  path: URL.createObjectURL(file),
  name,
  size: file.size,
  type: file.type,
})

/** Converts bare Base64, without the `data:TYPE;base64,` of a data URL, to a Blob. `toBase64` does the reverse. */
export function fromBase64(text: string, type = ''): Blob {
  const bytes = atob(text)
  const content = new Uint8Array(bytes.length)
  for (let position = 0; position < bytes.length; position++) content[position] = bytes.charCodeAt(position)
  return new Blob([content], { type })
}

export async function toBase64(blob: Blob): Promise<string> {
  const address = await toDataUrl(blob)
  return address.slice(address.indexOf(',') + 1)
}

export function toDataUrl(blob: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(blob)
  })
}
