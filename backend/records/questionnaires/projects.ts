/*
 * Defines the questionnaires, with times relative to the current day. `project` fills each one
 * from three layers: the greeting, the usual times for its status, and finally whatever the entry
 * gives itself. The results and the partakers are both derived from this list. Keys must be two
 * characters followed by a number, since `demoResults` calculates with that number. The callback
 * uses constants declared below it, so it must run only after the module has loaded.
 */
import type { WjProject } from '@/common/api/questionnaires'
import { collection } from '../../collection'
import { fail } from '../../service'
import { day } from '../../time'
import { canvassedCommunity, mainCommunity, secondCommunity } from '../communities/communities'

/** A project of the older questionnaires. */
export interface Questionnaire extends Pick<WjProject, 'projectKey' | 'name'> {
  /** 1 not published, 2 running, 3 paused, 4 ended. */
  status: 1 | 2 | 3 | 4
  /** Description as HTML. */
  desc: string
  /**
   * Start and end are empty for WQ2004, which isn't published yet, so check before reading them as
   * dates.
   */
  effTime: string
  expTime: string
  /** Communities whose households are asked. If empty, there is no list of households, and anyone may answer. */
  communityIds: number[]
}

/** Questionnaires. After a vote, voters may be led to questionnaires that haven't ended. */
export const questionnaires = collection<Questionnaire>(() => [
  project('WQ2001', '物业服务满意度调查', 2, [canvassedCommunity], {
    desc: '<p>尊敬的业主：请您抽出约 5 分钟，说说过去半年的物业服务。答卷仅用于统计，<b>不会公开个人信息</b>。</p><p>纸质问卷请交到东门岗亭。</p>',
  }),
  project('WQ2002', '小区停车需求调查', 2, []),
  project('WQ2003', '电动自行车充电设施选址意见', 3, [canvassedCommunity]),
  project('WQ2004', '老年助餐点需求摸底（60 岁以上业主及其家属填写，每户一份）', 1, [secondCommunity], { effTime: '', expTime: '' }),
  project('WQ2005', '垃圾分类投放点调整意见', 2, [mainCommunity, secondCommunity]),
  project('WQ2006', '上一届业主委员会工作评议', 4, [canvassedCommunity]),
  project('WQ2007', '地下车库照明&通风改造征询', 2, [], { desc: '' }),
  ...ended.map((name, index) =>
    project(`WQ${1900 - index}`, name, 4, index % 3 ? [] : [secondCommunity], {
      effTime: day(-90 - index * 24),
      expTime: day(-69 - index * 24, '20:00'),
    }),
  ),
])

/**
 * Finds by exact key; an unknown or missing key goes to `fail`.
 */
export const questionnaireByKey = (key: unknown) => questionnaires.find(({ projectKey }) => projectKey === key) ?? fail('问卷不存在')

/**
 * Indexed by status. The empty first entry fills place 0, as statuses start at 1.
 */
export const statusTexts = ['', '待发布', '进行中', '已暂停', '已结束']

const greeting = '<p>尊敬的业主：您的意见会汇总成报告，<b>不会公开个人信息</b>。</p>'

/**
 * Usual times by status, as functions so that they are computed when a questionnaire is made.
 */
const times: Record<Questionnaire['status'], () => Pick<Questionnaire, 'effTime' | 'expTime'>> = {
  1: () => ({ effTime: day(7), expTime: day(28, '20:00') }),
  // Started and not yet over, which gives `demoResults` 12 days to spread results over.
  2: () => ({ effTime: day(-12), expTime: day(30, '20:00') }),
  3: () => ({ effTime: day(-20), expTime: day(15, '20:00') }),
  4: () => ({ effTime: day(-60), expTime: day(-39, '20:00') }),
}

/**
 * `given` is spread last, so even an empty string replaces a default: WQ2007 ends up without a
 * description. Only the ids of the communities are kept.
 */
const project = (
  projectKey: string,
  name: string,
  status: Questionnaire['status'],
  communities: { communityId: number }[],
  given: Partial<Questionnaire> = {},
): Questionnaire => ({
  projectKey,
  name,
  status,
  desc: greeting,
  communityIds: communities.map(({ communityId }) => communityId),
  ...times[status](),
  ...given,
})

/**
 * Names of ended questionnaires, from WQ1900 downwards, each older than the one before. Each ran
 * for 21 days, and a new one started every 24: the first from day -90 to -69, the second from -114
 * to -93. Every third, beginning with the first, has a list of households.
 */
const ended = [
  '春季绿化补种品种征询',
  '门禁系统更换意见征询',
  '快递柜增设点位征询',
  '儿童活动场地器材更新意见',
  '物业服务半年度满意度调查',
  '楼道堆物整治意见',
  '二次供水设施改造意见',
  '外墙渗漏情况登记',
  '小区出入口人车分流意见征询（含早晚高峰接送学生车辆临时停靠安排）',
  '健身房开放时间意见',
  '宠物饲养公约征求意见',
  '加装电梯意向摸底',
  '便民服务日项目需求',
  '消防通道占用情况登记',
  '暑期少儿托管需求摸底',
  '公共收益使用方向意见征询',
]
