import type { CandidateSignUp } from '@/common/api/candidates'
import { handOver } from '@/runtime'

/** Row whose details are opened. The row contains the state, the remark and the time, which the details lack. */
export const signUpRecordInfo = handOver<CandidateSignUp>('YwhSignUpRecordInfo')
