import { notSent } from '@/mixins/sendOnce'
import { ask } from '@/runtime'

/** Where somebody has voted before: whether the new ballot is the one that counts. Nothing is sent where the question is closed. */
export async function countsInstead(): Promise<boolean> {
  const answer = await ask({ title: '投票提醒', content: '检测到该业主已存在投票结果，是否以本次投票结果为准？', confirmText: '是', cancelText: '否' })
  if (answer !== 'confirm' && answer !== 'cancel') throw notSent
  return answer === 'confirm'
}
