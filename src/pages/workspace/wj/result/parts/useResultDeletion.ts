import { getResultDetail, invalidateResult, type WjResult, type WjResultDetail } from '@/common/api/questionnaires'
import { type Change, useChange } from '@/mixins/saving/useChange'
import { resultsUnder } from '../../parts/resultsUnder'

interface Deletion extends Pick<Change<number, unknown>, 'reload' | 'reloadIn' | 'leave' | 'leaveIn'> {
  /** Whose results they are; null: anybody's. */
  partakerId?: string | null
}

/** Deletes what was filled in, once; what follows differs from page to page. */
export function useResultDeletion({ partakerId = null, ...follow }: Deletion) {
  const { change } = useChange()

  /** Of a result that is gone the server tells no more than of any fault: only a list without it proves that. */
  async function isGone({ resultId, projectKey, voteCode }: DeletedResult) {
    if (partakerId === null) return (await resultsUnder(projectKey, voteCode)).every(({ id }) => id !== resultId)
    const { data: results } = await getResultDetail({ resultId: null, partakerId })
    return !results?.some((other) => other.resultId === resultId)
  }

  return (result: DeletedResult) =>
    change({
      right: ['wj.writeRecord', 'delete'],
      send: result.resultId,
      ask: { title: '确认删除该记录？', about: [result.voteCode, result.createDate], danger: true },
      call: invalidateResult,
      findOutcome: () => isGone(result),
      recordKey: String(result.resultId),
      done: '删除成功',
      ...follow,
    })
}

type DeletedResult = Pick<WjResultDetail, 'resultId' | 'projectKey' | 'voteCode'> & Partial<Pick<WjResult, 'createDate'>>
