import { type Component, defineAsyncComponent, markRaw, shallowReactive } from 'vue'
import { removeOverlay } from './backKey'
import { type Overlay, pageInSetup, type Popup } from './page'
import { topPage } from './stack'

// Dialogs and sheets are loaded when first used and drawn inside the page that asks.

const lazily = (load: () => Promise<{ default: Component }>) => markRaw(defineAsyncComponent(load))
const questionDialog = lazily(() => import('./views/question-dialog.vue'))
const actionSheet = lazily(() => import('./views/action-sheet.vue'))
const imagePreview = lazily(() => import('./views/image-preview.vue'))

let lastPopup = 0

/** `closed` is the answer when the popup goes without one: by the back key or with its page. */
function openPopup<Answer>(component: Component, props: object, closed: Answer): { answer: Promise<Answer>; close(): void } {
  const page = pageInSetup() ?? topPage()
  if (!page || page.gone) return { answer: Promise.resolve(closed), close() {} }
  let popup!: Popup
  const close = () => popup.answer(closed)
  const overlay: Overlay = { close }
  const answer = new Promise<Answer>((resolve) => {
    popup = shallowReactive<Popup>({
      id: ++lastPopup,
      component,
      props,
      show: true,
      answer(value) {
        popup.show = false
        removeOverlay(page, overlay)
        resolve(value as Answer)
      },
      remove() {
        close()
        page.popups.splice(0, page.popups.length, ...page.popups.filter((other) => other.id !== popup.id))
      },
    })
  })
  page.overlays.push(overlay)
  page.popups.push(popup)
  return { answer, close }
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
  return openPopup<'confirm' | 'cancel' | 'closed'>(questionDialog, props, 'closed').answer
}

/** Answers with the position of the chosen action, -1 when none was chosen. */
export function chooseAction(actions: string[], options: { title?: string; cancelText?: string } = {}): Promise<number> {
  return openPopup(actionSheet, { actions, ...options }, -1).answer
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

let shownPreview: { answer: Promise<void>; close(): void } | undefined

/**
 * Operations that the launch may replace for the whole app, and the marks of what has been installed,
 * so that each installation happens once however often the launch handler runs.
 */
export const runtimeObject: { previewImage(options: PreviewOptions): Promise<void>; [mark: string]: unknown } = {
  previewImage(options) {
    shownPreview = openPopup<void>(imagePreview, options, undefined)
    return shownPreview.answer
  },
}

/** Resolves when the preview has closed. */
export const previewImages = (options: PreviewOptions): Promise<void> => runtimeObject.previewImage(options)

export async function closeImagePreview(): Promise<void> {
  shownPreview?.close()
  await shownPreview?.answer
}
