import { getResultDetail, invalidateResult } from '@/common/api/questionnaires'
import { ifThere } from '@/features/tickets/ifThere'
import { type Change, useChange } from '@/mixins/useChange'

/** Deletes what was filled in, once; what follows differs from page to page. */
export function useResultDeletion(follow: Pick<Change<number, unknown>, 'reload' | 'reloadIn' | 'leave' | 'leaveIn'>) {
  const { change } = useChange()
  return (resultId: number) =>
    change({
      right: ['wj.writeRecord', 'delete'],
      send: resultId,
      ask: { title: '确认删除该记录？', danger: true },
      call: invalidateResult,
      creates: async () => !(await ifThere(getResultDetail({ resultId, partakerId: null })))?.data?.length,
      about: String(resultId),
      done: '删除成功',
      ...follow,
    })
}
