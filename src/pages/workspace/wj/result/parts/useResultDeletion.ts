import { getResultDetail, invalidateResult, type WjResult, type WjResultDetail } from '@/common/api/questionnaires'
import { alike } from '@/common/utils/copy'
import { type Change, useChange } from '@/mixins/saving/useChange'
import { resultsUnder } from '../../parts/resultsUnder'

interface Deletion extends Pick<Change<number, unknown>, 'reload' | 'reloadIn' | 'leave' | 'leaveIn'> {
  /** Participant whose results the page shows. null: the questionnaire has no list of participants. */
  partakerId?: string | null
}

/** Deletes a result. The options say what the page does afterwards. */
export function useResultDeletion({ partakerId = null, ...follow }: Deletion) {
  const { change } = useChange()

  /**
   * Tells whether a result has been deleted. Only a list without the result proves this: the server reports a missing result like any
   * other failure.
   */
  async function isGone({ resultId, projectKey, voteCode }: DeletedResult) {
    if (partakerId === null) return (await resultsUnder(projectKey, voteCode)).every(({ id }) => !alike(id, resultId))
    const { data: results } = await getResultDetail({ resultId: null, partakerId })
    return !results?.some((other) => alike(other.resultId, resultId))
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
