import type { VisitAppointment } from '@/common/api/advice'
import type { CandidateSignupProject } from '@/common/api/wj'
import { collection } from '../../collection'
import { date, day } from '../../time'

/** Activities in which residents put themselves forward for the owners' committee. */
export const candidateProjects = collection<CandidateSignupProject & { code: string; communityId: number }>(() => [
  { code: 'CP1001', communityId: 3002, title: '桂语听澜轩（一期）第二届业主委员会候选人报名', signNum: 5 },
  { code: 'CP1002', communityId: 3003, title: '学府雅居东苑业主监督委员会委员自荐与推荐', signNum: 0 },
])

/** What the home card shows; the rest comes with the pages of the appointments. */
interface Appointment extends Partial<VisitAppointment> {
  subjectCode: string
}

const appointment = (code: string, subjectCode: string, days: number, time: string, appointPlace: string, typeMsg: string, activityTitle: string): Appointment => ({
  ...{ code, subjectCode },
  appointDate: date(days),
  appointTime: time,
  appointPlace,
  typeMsg,
  activityTitle,
  createUserName: '沈嘉宁',
  createDate: day(-2, '16:20').slice(0, 16),
})

/** Return visits that residents have asked for. */
export const appointments = collection(() => [
  appointment('AP1001', 'VS1001', 0, '19:00', '锦绣江南花园三期 3幢2单元1702室', '电话', '关于选聘物业服务企业并签订服务合同的表决'),
  appointment('AP1002', 'VS1001', 1, '14:30', '湖墅南路社区服务中心二楼议事厅（电梯出门右转）', '上门', '关于选聘物业服务企业的表决'),
  appointment('AP1003', 'VS1002', 8, '10:00', '学府雅居东苑物业服务中心', '上门', '第四届业主委员会换届选举'),
])
