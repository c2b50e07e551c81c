import { openPopup } from './popups'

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
