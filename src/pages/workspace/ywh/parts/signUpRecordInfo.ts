import type { CandidateSignUp } from '@/common/api/candidates'
import { handOver } from '@/runtime'

/** The row whose detail is opened: it knows state, remark and time, which the detail doesn't. */
export const signUpRecordInfo = handOver<CandidateSignUp>('YwhSignUpRecordInfo')
