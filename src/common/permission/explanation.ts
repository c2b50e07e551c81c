/*
 * Shows and removes a panel that explains a permission request. Both exported functions share
 * `shown`, the panel now on the page, so there is at most one, and hiding without a panel does
 * nothing.
 */
import type { PermissionEntry } from './permissionConfig'

let shown: HTMLElement | undefined

function box(parent: Element, style: string, text = ''): HTMLElement {
  const element = document.createElement('div')
  element.style.cssText = style
  element.textContent = text
  return parent.appendChild(element)
}

/** Explains at the top of the screen why the app needs a permission, while the system's own dialog is open. */
export function showExplanation({ title, content }: PermissionEntry): void {
  // Otherwise a second call would overwrite `shown`, and nothing could remove the older panel.
  hideExplanation()
  const root = document.querySelector('.app-window') ?? document.body
  shown = box(root, 'position:fixed;z-index:10000;top:0;left:0;right:0;height:178px;background:rgba(0,0,0,.2)')
  shown.id = 'per-modal'
  const card = box(
    shown,
    'position:absolute;top:36px;left:5%;width:90%;min-height:106px;box-sizing:border-box;padding:8px 12px;border-radius:5px;background:#fff;font-size:14px',
  )
  box(card, 'font-size:16px;line-height:24px;color:#000', title)
  box(card, 'margin-top:4px;line-height:20px;color:#656563', content)
}

export function hideExplanation(): void {
  shown?.remove()
  shown = undefined
}
