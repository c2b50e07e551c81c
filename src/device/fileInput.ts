import { ask } from '@/runtime'
import { type PickedFile, toPickedFile } from './fileContent'

interface InputChoice {
  count: number
  accept: string
  /** Opens the camera where there is one. */
  capture?: boolean
}

// Older web views say nothing when a choice is cancelled: there no files soon after the return mean the same.
const chrome = /Chrome\/(\d+)/.exec(navigator.userAgent)
const tellsOfCancel = !chrome || Number(chrome[1]) >= 113

/** A web view opens its chooser for a few seconds after a tap. Whoever read the phone's questions for longer taps once more. */
async function isTapFresh(): Promise<boolean> {
  if (navigator.userActivation?.isActive ?? true) return true
  return (await ask({ title: '提示', content: '请点击“选择文件”继续', confirmText: '选择文件' })) === 'confirm'
}

/**
 * The web view's own chooser, which a phone answers with its camera, album or files. None: the user cancelled. It knows one
 * or many, but no other limit: more than `count` may come.
 */
export async function pickWithInput({ count, accept, capture }: InputChoice): Promise<PickedFile[]> {
  if (!(await isTapFresh())) return []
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
