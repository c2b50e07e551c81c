import { notSent } from '@/mixins/saving/attempts'
import { ask } from '@/runtime'

/**
 * Asks the user whether this ballot counts instead of the house's earlier ballot. If the user closes the question without an answer,
 * nothing is opened or sent.
 */
export async function countsInstead(): Promise<boolean> {
  const answer = await ask({
    title: '投票提醒',
    content: '检测到该业主已存在投票结果，是否以本次投票结果为准？',
    confirmText: '是',
    cancelText: '否',
    closeOnClickOutside: true,
  })
  if (answer !== 'confirm' && answer !== 'cancel') throw notSent
  return answer === 'confirm'
}

export const hasVoted = (joinStatus?: number) => joinStatus === 3 || joinStatus === 4
