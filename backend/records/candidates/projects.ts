/*
 * Builds the list of sign-up activities from short rows, whose dates are offsets in days from
 * today. The sign-ups are generated from this list by position, so inserting or moving a row also
 * changes how many sign-ups the rows after it get.
 */
import type { CandidateActivity } from '@/common/api/candidates'
import { collection } from '../../collection'
import { date, day } from '../../time'
import { canvassedCommunity, mainCommunity, secondCommunity, thirdCommunity } from '../communities/communities'

/** An activity in which owners put themselves forward for their committee. */
export interface CandidateProject extends Omit<CandidateActivity, 'signNum' | 'statusMsg'> {
  status: 1 | 2 | 3 | 4
  communityId: number
}

/** Candidate projects, the newest first. The home tab shows the first two. */
export const candidateProjects = collection<CandidateProject>(() => [
  project(1001, secondCommunity, 2, '桂语听澜轩（一期）第二届业主委员会候选人报名', renewal, -18),
  project(1002, thirdCommunity, 3, '学府雅居东苑业主监督委员会委员自荐与推荐', supervision, -20),
  project(1003, { communityId: 3004 }, 1, '运河上院业主委员会委员增补报名', addition, -21),
  project(1004, mainCommunity, 4, '锦绣江南花园三期第四届业主委员会换届报名', renewal, -92),
  project(1005, mainCommunity, 4, '锦绣江南花园三期楼道长推选', '楼道长推选', -140),
  project(1006, canvassedCommunity, 4, '翠湖雅集首届业主委员会筹备组成员报名', '筹备组成员推选', -170),
  ...[1, 2, 3, 4, 5, 6].map((years) =>
    project(
      1006 + years,
      [mainCommunity, secondCommunity][years % 2],
      4,
      `${date(-365 * years).slice(0, 4)} 年度业主委员会委员增补报名`,
      addition,
      -365 * years,
    ),
  ),
])

/**
 * The list above uses these constants and `project` before their declarations, which works as long
 * as `collection` runs its callback after this module has loaded.
 */
const renewal = '业委会换届选举'
const supervision = '业主监督委员会选举'
const addition = '业委会委员增补'

/**
 * An activity runs from 2 to 32 days after its creation: -18 gives -16 to 14. The hour comes from
 * the number, and padding keeps two digits: 1008 gives 09:36:12, 1001 gives 10:36:12.
 */
const project = (
  number: number,
  { communityId }: { communityId: number },
  status: CandidateProject['status'],
  title: string,
  typeMsg: string,
  created: number,
): CandidateProject => ({
  projectCode: `CP${number}`,
  communityId,
  status,
  title,
  typeMsg,
  createDate: day(created, `${9 + (number % 8)}:36:12`.padStart(8, '0')),
  effDate: date(created + 2),
  expDate: date(created + 32),
})

/**
 * Indexed by `status`; the empty first entry is there because the states start at 1.
 */
export const candidateStates = ['', '待发布', '进行中', '已暂停', '已结束']
