import { listResults, type WjResult } from '@/common/api/questionnaires'
import { alike } from '@/common/utils/copy'

/** Finds results by their code after a lost response, in a questionnaire without a list of participants. */
export async function resultsUnder(projectKey: string, voteCode: string): Promise<WjResult[]> {
  const { data: page } = await listResults({ projectKey, voteCode, pageNo: 1, pageSize: 20 })
  return (page?.data ?? []).filter((result) => alike(result.voteCode, voteCode))
}
