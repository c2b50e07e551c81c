import { type Component, shallowReactive } from 'vue'
import { pageInSetup, type Popup } from './page'
import { topPage } from './stack'

// Dialogs and sheets are loaded when first used and drawn inside the page that asks. The back key closes them like
// every popup of the kit.

/** What a popup needs to slide or fade out of sight. */
const WAY_OUT_MS = 400

let lastPopup = 0

/** `closed` is the answer when the popup goes without one: by the back key, a tap beside it, or with its page. */
async function openPopup<Answer>(load: () => Promise<{ default: Component }>, props: object, closed: Answer): Promise<Answer> {
  const page = pageInSetup() ?? topPage()
  const component = await load().then((module) => module.default, console.error)
  if (!component || !page || page.gone) return closed
  return new Promise((resolve) => {
    const popup = shallowReactive<Popup>({
      id: ++lastPopup,
      component,
      props,
      show: true,
      answer(value) {
        if (!popup.show) return
        popup.show = false
        resolve(value as Answer)
        setTimeout(() => page.popups.splice(page.popups.indexOf(popup), 1), WAY_OUT_MS)
      },
      leave: () => popup.answer(closed),
    })
    page.popups.push(popup)
  })
}

export interface Question {
  title?: string
  content?: string
  confirmText?: string
  cancelText?: string
  showCancel?: boolean
  /** The answer destroys something. */
  danger?: boolean
  closeOnClickOutside?: boolean
}

export function ask(question: string | Question): Promise<'confirm' | 'cancel' | 'closed'> {
  const props = typeof question === 'string' ? { content: question } : question
  return openPopup<'confirm' | 'cancel' | 'closed'>(() => import('./views/question-dialog.vue'), props, 'closed')
}

/** Answers with the position of the chosen action, -1 when none was chosen. */
export function chooseAction(actions: string[], options: { title?: string; cancelText?: string } = {}): Promise<number> {
  return openPopup(() => import('./views/action-sheet.vue'), { actions, ...options }, -1)
}

export interface PreviewOptions {
  urls: string[]
  /** Position or address of the picture shown first. */
  current?: number | string
  longPressActions?: {
    itemList: string[]
    success(choice: { tapIndex: number; index: number }): void
  }
}

let shownPreview: PreviewOptions | undefined

/**
 * Operations that the launch may replace for the whole app, and the marks of what has been installed,
 * so that each installation happens once however often the launch handler runs.
 */
export const runtimeObject: { previewImage(options: PreviewOptions): Promise<void>; [mark: string]: unknown } = {
  previewImage(options) {
    shownPreview = options
    return openPopup<void>(() => import('./views/image-preview.vue'), options, undefined)
  },
}

/** Resolves when the preview has closed. */
export const previewImages = (options: PreviewOptions): Promise<void> => runtimeObject.previewImage(options)

export function closeImagePreview(): void {
  topPage()?.popups.find((popup) => popup.props === shownPreview)?.leave()
}
