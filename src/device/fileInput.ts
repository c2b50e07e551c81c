import { type PickedFile, toPickedFile } from './fileContent'

interface InputChoice {
  count: number
  accept: string
  /** Opens the camera where there is one. */
  capture?: boolean
}

/** The web view's own chooser, which a phone answers with its camera, album or files. None: the user cancelled. */
export function pickWithInput({ count, accept, capture }: InputChoice): Promise<PickedFile[]> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = accept
  input.multiple = count > 1 && !capture
  input.hidden = true
  if (capture) input.setAttribute('capture', 'environment')
  document.body.appendChild(input)
  return new Promise<PickedFile[]>((resolve) => {
    input.onchange = () => resolve(Array.from(input.files ?? []).slice(0, count).map((file) => toPickedFile(file, file.name)))
    input.oncancel = () => resolve([])
    if (!('oncancel' in HTMLElement.prototype)) whenBackFromChooser(() => input.files?.length || resolve([]))
    input.click()
  }).finally(() => input.remove())
}

/** Old web views don't tell of a cancelled choice; the chosen files arrive soon after the return. */
function whenBackFromChooser(act: () => void) {
  addEventListener('focus', () => setTimeout(act, 1000), { once: true })
}
