import { releaseVoteCode } from '@/common/api/vote'
import { getUserInfo } from '@/common/utils/auth'

/** Takes back a ballot that staff have entered, before a corrected one takes its place. Its code can be used again. */
export const releaseBallot = (subjectInsId: number | string, voteCode: string) =>
  releaseVoteCode({ opId: getUserInfo()?.opId ?? '', subjectInsId, voteCodeLst: JSON.stringify([voteCode]), voterStatus: '1' })
