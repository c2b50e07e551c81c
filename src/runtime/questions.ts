import { openPopup } from './popups'

export interface Question {
  title?: string
  /** Names the record in question on a separate line: rows may have moved under the user's finger. */
  about?: (string | null | undefined)[]
  content?: string
  confirmText?: string
  cancelText?: string
  showCancel?: boolean
  /** Marks a question whose confirmation destroys something. */
  danger?: boolean
  /** Colour of the button that confirms, if it differs from the usual one. */
  confirmColor?: string
  closeOnClickOutside?: boolean
}

/** "failed": the dialog couldn't be loaded. */
type QuestionAnswer = 'confirm' | 'cancel' | 'closed' | 'failed'

const loadDialog = () => import('./views/question-dialog.vue')

/** Fetches the script of the dialog, so that the first question shows at once. */
export const prepareToAsk = () => void loadDialog().catch(() => undefined)

export function ask(question: string | Question): Promise<QuestionAnswer> {
  const props = typeof question === 'string' ? { content: question } : question
  return openPopup(loadDialog, props, 'closed' as QuestionAnswer, 'failed')
}

/** Entry of an action sheet. */
export interface SheetAction {
  name: string
  /** Class name, such as "i-ph-trash". */
  icon?: string
  /** "main": the usual next step; "danger": an action that destroys something. */
  kind?: 'main' | 'danger'
}

/** Opens a sheet of actions. Returns the position of the chosen action, or -1 if the user chose none. */
export function chooseAction(actions: (string | SheetAction)[], options: { title?: string; cancelText?: string } = {}): Promise<number> {
  return openPopup(() => import('./views/action-sheet.vue'), { actions, ...options }, -1)
}
