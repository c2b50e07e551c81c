import type { Question, SheetAction } from '@/runtime'
import { tell } from './line'

/** The user's answers to questions. `once`: agrees, but declines to send a change a second time. */
export type Agrees = 'always' | 'once' | 'never'
export const user = { agrees: 'always' as Agrees, sentAgain: 0 }

// The following functions replace the app's dialogs.

export async function ask(question: string | Question): Promise<'confirm' | 'cancel'> {
  const text = typeof question === 'string' ? question : (question.content ?? question.title ?? '')
  const isAgain = text.startsWith('上次')
  await new Promise((resolve) => setTimeout(resolve, 10))
  const answer = user.agrees === 'always' || (user.agrees === 'once' && !isAgain) ? 'confirm' : 'cancel'
  if (isAgain && answer === 'confirm') user.sentAgain++
  tell(`  ${text} ${answer}`)
  return answer
}

export const useLeaveQuestion = () => ask
export const chooseAction = async (_actions: (string | SheetAction)[]) => 0
export const prepareToAsk = () => undefined
