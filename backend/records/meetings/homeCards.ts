import type { CandidateSignupProject } from '@/common/api/candidates'
import { collection } from '../../collection'

/** Activities in which residents put themselves forward for the owners' committee. */
export const candidateProjects = collection<CandidateSignupProject & { code: string; communityId: number }>(() => [
  { code: 'CP1001', communityId: 3002, title: '桂语听澜轩（一期）第二届业主委员会候选人报名', signNum: 5 },
  { code: 'CP1002', communityId: 3003, title: '学府雅居东苑业主监督委员会委员自荐与推荐', signNum: 0 },
])
