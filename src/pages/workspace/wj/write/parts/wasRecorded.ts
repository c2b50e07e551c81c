/*
 * Compares stored results with the sent answers, by vote code and by a JSON text of the answers.
 * Under `nobody` the list must first yield a result id; otherwise the participant's id is enough
 * to request the details.
 */
import { getResultDetail, listResults, type WjItemAnswer, type WjRecording } from '@/common/api/questionnaires'

/** In place of a partaker's id. */
export const nobody = -1

/** For an entry whose answer got lost: tells whether these answers are there, under their code. */
export async function wasRecorded({ projectKey, partakerId, voteCode, originalData }: Pick<WjRecording, 'projectKey' | 'partakerId' | 'voteCode' | 'originalData'>): Promise<boolean> {
  const resultId = partakerId === nobody ? await idOf(projectKey, voteCode) : null
  // Without this return, the request below would carry -1 as its participant.
  if (partakerId === nobody && !resultId) return false
  const { data: results } = await getResultDetail({ resultId, partakerId: resultId ? null : partakerId })
  return (results ?? []).some((result) => result.voteCode === voteCode && valuesOf(result.formItemInfos) === valuesOf(originalData))
}

async function idOf(projectKey: string, voteCode: string): Promise<number | null> {
  const { data: page } = await listResults({ projectKey, voteCode, pageNo: 1, pageSize: 20 })
  return page?.data?.find((result) => result.voteCode === voteCode)?.id ?? null
}

/**
 * JSON keeps the order of the pairs, so both sides must list their items in the same order.
 */
const valuesOf = (answers: WjItemAnswer[]) => JSON.stringify(answers.map(({ formItemId, formItemValue }) => [formItemId, formItemValue]))
