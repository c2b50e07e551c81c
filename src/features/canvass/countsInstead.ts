import { notSent } from '@/mixins/saving/attempts'
import { ask } from '@/runtime'

/** Whether a ballot counts in place of the one that the house has given before. A question that is merely closed ends what has asked it. */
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

/** By `joinStatus`. */
export const hasVoted = (joinStatus?: number) => joinStatus === 3 || joinStatus === 4
