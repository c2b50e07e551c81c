import { getResultDetail, listResults, type WjItemAnswer, type WjRecording, type WjResultDetail } from '@/common/api/questionnaires'

/** In place of a partaker's id. */
export const nobody = -1

/** What came of an entry whose answer got lost: these answers under their code. */
export async function findResult({ projectKey, partakerId, voteCode, originalData }: WjRecording): Promise<WjResultDetail | undefined> {
  const resultId = partakerId === nobody ? await idOf(projectKey, voteCode) : null
  if (partakerId === nobody && !resultId) return undefined
  const { data: results } = await getResultDetail({ resultId, partakerId: resultId ? null : partakerId })
  return results?.find((result) => result.voteCode === voteCode && valuesOf(result.formItemInfos) === valuesOf(originalData))
}

async function idOf(projectKey: string, voteCode: string): Promise<number | null> {
  const { data: page } = await listResults({ projectKey, voteCode, pageNo: 1, pageSize: 20 })
  return page?.data?.find((result) => result.voteCode === voteCode)?.id ?? null
}

const valuesOf = (answers: WjItemAnswer[]) => JSON.stringify(answers.map(({ formItemId, formItemValue }) => [formItemId, formItemValue]))
