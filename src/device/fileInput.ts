import { type PickedFile, toPickedFile } from './fileContent'
import { isTapFresh, tapOnceMore } from './freshTap'

interface InputChoice {
  count: number
  accept: string
  /** Opens the camera where there is one. */
  capture?: boolean
}

// Older web views don't report a cancelled choice. If there are no files 2 seconds after the user is back in the app, the choice
// counts as cancelled.
const chrome = /Chrome\/(\d+)/.exec(navigator.userAgent)
const tellsOfCancel = !chrome || Number(chrome[1]) >= 113

/**
 * Lets the user pick files with the web view's own chooser, which opens the phone's camera, album or files. Returns an empty list if
 * the user cancels. May return more than `count` files, because the chooser only distinguishes between one and many.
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
