const endings: [RegExp, string][] = [
  [/\.pdf$/i, 'pdf'],
  [/\.docx?$/i, 'word'],
  [/\.xlsx?$/i, 'excel'],
  [/\.(zip|rar)$/i, 'zip'],
]
const kinds: Record<string, string> = { 2: 'pdf', 3: 'word', 4: 'excel', 7: 'excel', 10: 'zip' }

/** Returns the picture of a document: by its kind if the server names the kind, otherwise by the file name. */
export function filePicture(name = '', kind?: number | string | null): string {
  const picture = kind ? kinds[kind] : endings.find(([ending]) => ending.test(name))?.[1]
  return `/static/images/file/${picture ?? 'other'}.png`
}
