import { getResultDetail, type WjItemAnswer, type WjRecording, type WjResultDetail } from '@/common/api/questionnaires'
import { resultsUnder } from '../../parts/resultsUnder'

/** In place of a partaker's id. */
export const nobody = -1

/** What came of an entry whose answer got lost: these answers under their code. */
export async function findResult({ projectKey, partakerId, voteCode, originalData }: WjRecording): Promise<WjResultDetail | undefined> {
  const resultId = partakerId === nobody ? (await resultsUnder(projectKey, voteCode))[0]?.id : null
  if (resultId === undefined) return undefined
  const { data: results } = await getResultDetail({ resultId, partakerId: resultId ? null : partakerId })
  return results?.find((result) => result.voteCode === voteCode && valuesOf(result.formItemInfos) === valuesOf(originalData))
}

const valuesOf = (answers: WjItemAnswer[]) => JSON.stringify(answers.map(({ formItemId, formItemValue }) => [formItemId, formItemValue]))
