import { openPopup } from './popups'

export interface Question {
  title?: string
  /** What it is about, on a line of its own: rows may have moved under the finger that opened it. */
  about?: (string | null | undefined)[]
  content?: string
  confirmText?: string
  cancelText?: string
  showCancel?: boolean
  /** The answer destroys something. */
  danger?: boolean
  /** Of the button that confirms, where it has one of its own. */
  confirmColor?: string
  closeOnClickOutside?: boolean
}

/** "failed": it couldn't be asked. */
export type QuestionAnswer = 'confirm' | 'cancel' | 'closed' | 'failed'

const loadDialog = () => import('./views/question-dialog.vue')

/** Fetches what a question needs, so that the first one comes at once. */
export const prepareToAsk = () => void loadDialog().catch(() => undefined)

export function ask(question: string | Question): Promise<QuestionAnswer> {
  const props = typeof question === 'string' ? { content: question } : question
  return openPopup(loadDialog, props, 'closed' as QuestionAnswer, 'failed')
}

/** One of a sheet, with what tells it from the others. */
export interface SheetAction {
  name: string
  /** A class name: "i-ph-trash". */
  icon?: string
  /** The next step, or one that destroys something. */
  kind?: 'main' | 'danger'
}

/** Answers with the position of the chosen action, -1 when none was chosen. */
export function chooseAction(actions: (string | SheetAction)[], options: { title?: string; cancelText?: string } = {}): Promise<number> {
  return openPopup(() => import('./views/action-sheet.vue'), { actions, ...options }, -1)
}
