import { releaseVoteCode } from '@/common/api/vote'
import { getUserInfo } from '@/common/utils/auth'

/** Withdraws a ballot that staff have entered, before a corrected ballot replaces it. The vote code can then be used again. */
export const releaseBallot = (subjectInsId: number | string, voteCode: string) =>
  releaseVoteCode({ opId: getUserInfo()?.opId ?? '', subjectInsId, voteCodeLst: JSON.stringify([voteCode]), voterStatus: '1' })
