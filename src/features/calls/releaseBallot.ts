import { releaseVoteCode } from '@/common/api/vote'
import { getUserInfo } from '@/common/utils/auth'

/** Withdraws a ballot that staff have entered. The vote code can then be used again, for instance for the corrected ballot. */
export const releaseBallot = (subjectInsId: number | string, voteCode: string) =>
  releaseVoteCode({ opId: getUserInfo()?.opId ?? '', subjectInsId, voteCodeLst: JSON.stringify([voteCode]), voterStatus: '1' })
