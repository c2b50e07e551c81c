import { getResultDetail, type WjItemAnswer, type WjRecording, type WjResultDetail } from '@/common/api/questionnaires'
import { alike } from '@/common/utils/copy'
import { resultsUnder } from '../../parts/resultsUnder'

/** Value of `partakerId` if the answers belong to no participant. */
export const nobody = -1

/** Finds recorded answers after a lost response: a result with the same code and the same answers. */
export async function findResult({ projectKey, partakerId, voteCode, originalData }: WjRecording): Promise<WjResultDetail | undefined> {
  const resultId = partakerId === nobody ? (await resultsUnder(projectKey, voteCode))[0]?.id : null
  if (resultId === undefined) return undefined
  const { data: results } = await getResultDetail({ resultId, partakerId: resultId ? null : partakerId })
  return results?.find((result) => alike(result.voteCode, voteCode) && valuesOf(result.formItemInfos) === valuesOf(originalData))
}

/** Returns the answers as a text for comparisons. The server may leave out items without an answer. */
const valuesOf = (answers: WjItemAnswer[]) =>
  JSON.stringify(
    answers
      .filter(({ formItemValue }) => !alike(formItemValue, ''))
      .map(({ formItemId, formItemValue }) => [String(formItemId), formItemValue]),
  )
