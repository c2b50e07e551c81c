import { type PickedFile, toPickedFile } from './fileContent'
import { isTapFresh, tapOnceMore } from './freshTap'

interface InputChoice {
  count: number
  accept: string
  /** Opens the camera where there is one. */
  capture?: boolean
}

// Older web views say nothing when a choice is cancelled: there no files soon after the return mean the same.
const chrome = /Chrome\/(\d+)/.exec(navigator.userAgent)
const tellsOfCancel = !chrome || Number(chrome[1]) >= 113

/**
 * The web view's own chooser, which a phone answers with its camera, album or files. None: the user cancelled. It knows one
 * or many, but no other limit: more than `count` may come.
 */
export async function pickWithInput({ count, accept, capture }: InputChoice): Promise<PickedFile[]> {
  if (!isTapFresh() && !(await tapOnceMore('选择文件'))) return []
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = accept
  input.multiple = count > 1 && !capture
  input.hidden = true
  if (capture) input.setAttribute('capture', 'environment')
  document.body.appendChild(input)
  return new Promise<PickedFile[]>((resolve) => {
    input.onchange = () => resolve(Array.from(input.files ?? []).map((file) => toPickedFile(file, file.name)))
    input.oncancel = () => resolve([])
    if (!tellsOfCancel) addEventListener('focus', () => setTimeout(() => input.files?.length || resolve([]), 2000), { once: true })
    input.click()
  }).finally(() => input.remove())
}
