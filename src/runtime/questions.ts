import { usePage } from './page'
import { openPopup } from './popups'

export interface Question {
  title?: string
  /** Names the record on a separate line, so that the user notices a tap on the wrong row: rows may have moved. */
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

/**
 * Returns an `ask` for the question whether to leave this page. While the question is open, a tap that is still loading data ends
 * without an effect (`useOnTop`): its dialog would cover the question, and take the tap that was meant for "直接退出".
 */
export function useLeaveQuestion(): typeof ask {
  const page = usePage()
  return async (question) => {
    page.isAskingToLeave = true
    const answer = await ask(question)
    page.isAskingToLeave = false
    return answer
  }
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
