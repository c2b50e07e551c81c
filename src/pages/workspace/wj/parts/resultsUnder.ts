import { listResults, type WjResult } from '@/common/api/questionnaires'

/** For a look-up: what was filled in under a code, where anybody may answer. */
export async function resultsUnder(projectKey: string, voteCode: string): Promise<WjResult[]> {
  const { data: page } = await listResults({ projectKey, voteCode, pageNo: 1, pageSize: 20 })
  return (page?.data ?? []).filter((result) => result.voteCode === voteCode)
}
