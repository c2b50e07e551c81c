import { isPdaTerminal } from '@/device/system'
import { ask } from '@/runtime'

interface Visit {
  /** Reminder for this door, if there is one. */
  reminder?: string
  /** Opens the visit form; `openVideo` 1: the visit is filmed. */
  open: (openVideo: 0 | 1) => unknown
}

/**
 * Shows the reminder for this door and, on a terminal, asks whether to film; then opens the visit form. If the user cancels the
 * reminder, or closes the question without an answer, the form doesn't open.
 */
export async function startVisit({ reminder, open }: Visit): Promise<void> {
  if (reminder && (await ask({ title: '拜访提醒', content: reminder, confirmText: '立即拜访' })) !== 'confirm') return
  if (!isPdaTerminal()) return void open(0)
  const answer = await ask({ title: '注意', content: '是否开启录像？', confirmText: '开启', cancelText: '不开启' })
  if (answer === 'confirm') await open(1)
  if (answer === 'cancel') await open(0)
}
