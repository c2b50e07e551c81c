/*
 * Holds the surveys and finds them by code. The list joins surveys written out in full, rows of
 * `others` expanded through `times` and `covers`, and ordered activities; all pass through
 * `newSurvey`, which fills in what they leave out. Participants and settings are derived from this
 * list. `runningSurvey` is the stricter lookup, because it also checks the time.
 */
import { goodsTypes } from '@/common/api/serviceChannelKinds'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { fail } from '../../service'
import { day, hoursFromNow, now } from '../../time'
import { addressesIn } from '../communities/addresses'
import { canvassedCommunity, mainCommunity } from '../communities/communities'
import { orderedActivities } from '../market/orderedActivities'
import { isRunning } from '../meetings/meeting'
import { newSurvey, type Survey } from './survey'

/**
 * `others`, `times` and `covers` are declared further down, so this callback must not run while
 * the module loads. The rows get their codes by position: the first is WJ2005 and the 29th WJ2033,
 * so a row put in the middle renames those after it. `WJ2001` is also a key in the sheets,
 * settings and participants, and `WJ2002` in the sheets; change them together. `WJ1001` gives its
 * own `addrIds`, which replace the whole community that `newSurvey` would set.
 */
export const surveys = collection<Survey>(() => [
  newSurvey({
    code: 'WJ2001',
    title: '翠湖雅集物业服务满意度调查',
    communityId: canvassedCommunity.communityId,
    startDate: day(-9),
    endDate: day(45, '20:00'),
    type: 1,
    useParticipantFlag: true,
    image: demoFile('demo-community.svg'),
    description:
      '为了解小区物业服务情况，请您抽出约三分钟填写本问卷。答卷仅用于统计，不会公开个人信息；汇总结果在调查结束后十五日内于东门公告栏和小程序公示。',
    contactUserList: [
      { name: '沈嘉宁', phone: '13800000001' },
      { name: '方志平', phone: '13800000006' },
    ],
    channels: [1, 2, 3, 5],
    schedule: '线上填写：即日起至调查结束\n上门走访：每周六、周日 9:00–18:00\n结果公示：结束后十五日内',
  }),
  newSurvey({
    code: 'WJ2002',
    title: '小区停车需求调查',
    communityId: mainCommunity.communityId,
    type: 3,
    startDate: day(-5),
    endDate: hoursFromNow(18.9),
    image: demoFile('demo-paper-2.svg'),
  }),
  newSurvey({
    code: 'WJ2003',
    title: '电动自行车充电设施选址意见',
    communityId: canvassedCommunity.communityId,
    startDate: day(-70),
    endDate: day(-49, '20:00'),
    useParticipantFlag: true,
    image: demoFile('demo-paper-1.svg'),
  }),
  newSurvey({
    code: 'WJ2004',
    title: '老年助餐点需求摸底（60 岁以上业主及其家属填写，每户一份）',
    communityId: canvassedCommunity.communityId,
    startDate: day(5),
    endDate: day(26, '20:00'),
    type: 3,
    useParticipantFlag: true,
    image: demoFile('demo-paper-3.svg'),
  }),
  newSurvey({
    code: 'WJ1001',
    title: '物业服务满意度调查',
    communityId: mainCommunity.communityId,
    addrIds: addressesIn('7幢', '3#楼'),
    startDate: day(-6),
    endDate: day(12, '18:00'),
    type: 1,
    useParticipantFlag: true,
    scopeDescription: '7幢和3#楼的业主',
  }),
  ...others.map(([title, communityId, type, time, participants], index) =>
    newSurvey({
      code: `WJ${2005 + index}`,
      title,
      communityId,
      type,
      ...times[time](index),
      useParticipantFlag: participants === 'participants',
      image: demoFile(covers[index % covers.length]),
    }),
  ),
  ...orderedActivities(goodsTypes.survey, ['物业服务满意度调查', '加装电梯意见征询']).map((activity, index) =>
    newSurvey({ ...activity, type: 1 + (index % 2), useParticipantFlag: true }),
  ),
])

/**
 * The comparison is strict, so a missing code or a number fails like an unknown code.
 */
export const surveyByCode = (code: unknown) => surveys.find((survey) => survey.code === code) ?? fail('问卷不存在')

/** Returns a survey for which canvassers can enter answers and visits. Fails if the survey isn't running. */
export function runningSurvey(code: unknown): Survey {
  // An unknown code fails here, before the dates are looked at. After that the start date alone
  // picks the message: a survey that isn't running is reported as ended unless its start is still
  // ahead.
  const survey = surveyByCode(code)
  if (!isRunning(survey)) fail(now() < survey.startDate ? '问卷未开始，不能提交' : '问卷已结束，不能提交')
  return survey
}

const covers = ['demo-paper-2.svg', 'demo-community.svg', 'demo-paper-1.svg', 'demo-lift-door.svg', 'demo-paper-3.svg']

/**
 * `index` is the place in the whole of `others`, not among the rows of the same state, so moving a
 * row shifts its dates. The first ended row has index 13: it starts on day -40 - 117 = -157 and
 * ends on day -143. The first soon row, index 6, runs from day 8 to day 22. Drafts also set
 * `published` to false, which `statusOf` tests first.
 */
const times = {
  running: (index: number) => ({ startDate: day(-3 - index), endDate: day(4 + index * 2, '20:00') }),
  soon: (index: number) => ({ startDate: day(2 + index), endDate: day(16 + index, '20:00') }),
  draft: (index: number) => ({ startDate: day(10 + index), endDate: day(24 + index, '20:00'), published: false }),
  ended: (index: number) => ({ startDate: day(-40 - index * 9), endDate: day(-26 - index * 9, '20:00') }),
}

/**
 * Leave the last place out for a survey that anyone may answer. A row with community null
 * shouldn't have participants, because `newSurvey` would then have no community to put into
 * `addrIds`.
 */
type Plan = [title: string, communityId: number | null, type: number, time: keyof typeof times, participants?: 'participants']

/** Further surveys. The running surveys have no participants, so that the app doesn't warn of them when an owner is changed. */
const others: Plan[] = [
  ['垃圾分类投放点调整意见', 3004, 2, 'running'],
  ['物业服务热线使用情况回访', null, 1, 'running'],
  ['地下车库照明改造意见征询', 3005, 2, 'running'],
  ['儿童活动场地器材更新意见', 3008, 2, 'running'],
  ['家庭志愿者报名登记', 3012, 4, 'running'],
  ['宠物饲养公约征求意见', 3003, 2, 'running'],
  ['暑期少儿托管需求摸底', 3014, 3, 'soon'],
  ['加装电梯意向摸底（1 至 6 幢）', 3004, 3, 'soon', 'participants'],
  ['健身房开放时间意见', 3013, 2, 'soon'],
  ['快递柜增设点位征询', 3002, 2, 'draft', 'participants'],
  ['装修管理办法修订意见', 3005, 2, 'draft'],
  ['秩序维护岗位满意度评价', 3003, 1, 'draft'],
  ['访客车辆停放登记', 3008, 4, 'draft'],
  ['上一届业主委员会工作评议', 3002, 1, 'ended', 'participants'],
  ['外墙渗漏情况登记', 3012, 4, 'ended'],
  ['小区出入口人车分流意见征询', 3014, 2, 'ended', 'participants'],
  ['楼道堆物整治意见', 3005, 2, 'ended'],
  ['公共收益使用方向意见征询', 3013, 2, 'ended', 'participants'],
  ['保洁服务满意度回访', 3014, 1, 'ended'],
  ['春季绿化补种品种征询', 3008, 2, 'ended'],
  ['二次供水设施改造意见', 3012, 2, 'ended', 'participants'],
  ['便民服务日项目需求', 3003, 3, 'ended'],
  ['门禁系统更换意见征询', 3005, 2, 'ended', 'participants'],
  ['物业服务半年度满意度调查', 3004, 1, 'ended', 'participants'],
  ['非机动车棚改造意见', 3013, 2, 'ended'],
  ['小区名称标识设计评选', 3014, 2, 'ended'],
  ['消防通道占用情况登记', 3008, 4, 'ended'],
  ['业主兴趣社团意向调查', null, 3, 'ended'],
  ['年度物业服务满意度调查', 3012, 1, 'ended', 'participants'],
]
