/*
 * Builds the message lists of four users from the same texts. `messagesFor` takes the twelve
 * drafts, fills up with routine messages until the list is long enough, and then gives each row
 * its codes, its read state and its link. Nothing sorts the rows here, so the drafts have to stand
 * with the newest first.
 */
import dayjs from 'dayjs'
import type { MessageEvent, PushPayload } from '@/common/api/advice'
import { collection } from '../../collection'
import { day, earlierToday, minutesAgo } from '../../time'
import { mainCommunity } from '../communities/communities'

interface Message extends MessageEvent {
  eventCode: string
  opId: number
  groupCode: string
}

/**
 * These codes sort messages into groups; each draft and each routine message begins with one.
 */
const audit = 'A0021000'
const system = 'A0022000'
const notice = 'A0023000'

/**
 * `detail` stands for the message's own page. That link needs the event code, which exists only
 * once the row has its place.
 */
type Draft = [group: string, title: string, content: string, time: string, link?: 'detail' | PushPayload]

/** Returns a date counted from today, as "3 月 8 日". */
const monthAndDay = (days: number) => dayjs().add(days, 'day').format('M 月 D 日')

/**
 * `urlParams` holds pairs as `name:value`, separated by `|`. A value may contain a colon itself,
 * as in `time:14:30`.
 */
const page = (url: string, urlParams = '', urlType = 'navigateTo'): PushPayload => ({ url, urlType, urlParams })

/**
 * A function, so that each call works out the times anew and returns a fresh array, to which
 * `messagesFor` may add rows.
 */
const drafts = (): Draft[] => [
  [
    audit,
    '业主信息变更待审核',
    `${mainCommunity.communityName} 3幢2单元1702室 陈慕华申请变更手机号码，请及时处理。`,
    minutesAgo(3),
    page('/pages/workspace/manage/owner/applyCheck/index'),
  ],
  [
    notice,
    '业主大会即将截止',
    '“关于选聘物业服务企业并签订服务合同的表决”将于 18 小时后截止，当前投票率 58.32%。',
    earlierToday('09:12'),
    'detail',
  ],
  [
    audit,
    '短信批量推送待确认',
    '“投票截止提醒”将发送 1286 条短信，请核对小区后确认。',
    earlierToday('08:40'),
    page('/pages/message/sms/confirm/batch/index', 'adviceCode:SMSJOB1'),
  ],
  [
    audit,
    '服务订单已通过',
    `您报名的“桂语听澜轩上门收票”已通过审核，请于 ${monthAndDay(2)} 9:00 到物业服务中心签到。`,
    earlierToday('08:05'),
    page('/pages/user/order/order', 'orderIndex:1'),
  ],
  [
    notice,
    '预约回访提醒',
    '明天 14:30 湖墅南路社区服务中心二楼议事厅，回访对象 6 户。',
    day(-1, '23:59'),
    page('/pages/workspace/visitSchedule/index', 'type:1|time:14:30'),
  ],
  [
    audit,
    '短信签名审核未通过',
    '签名“学府雅居业委会”缺少授权书，请补充后重新提交。',
    day(-2, '15:26'),
    page('/pages/workspace/sms/smsSignPage'),
  ],
  [notice, '今日有 3 项工作待处理', '请到工作台查看。', day(-2, '08:00'), page('/pages/main/tabbar/workspace/index')],
  [system, '新版本已发布', '本次更新优化了上门投票的签名体验。', day(-3, '10:00'), page('/pages/user/about/about', '', 'redirectTo')],
  [
    audit,
    '短信批量推送待确认',
    '“电梯维修停运通知”将发送 212 条短信。',
    day(-3, '09:15'),
    page('/pages/message/sms/confirm/batch/index', 'adviceCode:SMSJOB2'),
  ],
  [
    notice,
    '短信批量推送已发送',
    '“业主大会公告”已发送 864 条短信。',
    day(-5, '17:30'),
    page('/pages/message/sms/confirm/batch/index', 'adviceCode:SMSJOB3'),
  ],
  [system, '系统升级通知', `${monthAndDay(-7)} 0:00 至 2:00 系统维护，期间无法提交投票与巡查记录。`, day(-8, '18:00'), 'detail'],
  [system, '账号在新设备登录', '如非本人操作，请及时修改密码。', day(-9, '21:14')],
]

/** Messages that keep arriving, for the older pages of the list. */
const routine: [string, string, string][] = [
  [audit, '业主信息变更已处理', '您提交的变更申请已由片区运营中心处理。'],
  [notice, '投票日报', '昨日新增表决票 46 张，其中上门 31 张、网络 15 张。'],
  [notice, '问卷回收提醒', '“物业服务满意度调查”已回收 62%，请安排回访。'],
  [system, '积分到账', '上月服务结算的积分已到账。'],
]

/**
 * `unread` holds places in the finished list, counted from 0, so a new draft shifts which messages
 * are unread.
 */
function messagesFor(opId: number, count: number, unread: number[]): Message[] {
  const rows = drafts()
  while (rows.length < count) {
    // 12 is the number of drafts and has to change with them. The first routine message gets index
    // 0 and is dated ten days back, just after the last draft; in a list of 45, the last has index
    // 32 and is 42 days old.
    const index = rows.length - 12
    const [group, title, content] = routine[index % routine.length]
    rows.push([group, title, content, day(-10 - index, '09:30')])
  }
  // Cuts the list for a user with fewer messages than drafts: with a count of 6, the first six
  // drafts remain.
  return rows.slice(0, count).map(([groupCode, title, content, executeTime, link], index) => {
    const eventCode = `MSG${opId}${String(index + 1).padStart(3, '0')}`
    const uniPushData = link === 'detail' ? page('/pages/main/tabbar/message/modules/msgDetail', `eventCode:${eventCode}`) : (link ?? null)
    const isRead = unread.includes(index) ? 0 : 1
    // Ids of different users can't collide as long as a user has at most 1000 messages: user 1001
    // begins at 1001000, user 1002 at 1002000.
    return { targetEventId: opId * 1000 + index, eventCode, opId, groupCode, title, content, executeTime, isRead, uniPushData }
  })
}

export const messages = collection<Message>(() => [
  ...messagesFor(1001, 45, [0, 1, 2, 4, 9, 13, 17, 20]),
  ...messagesFor(1003, 45, [0, 1]),
  ...messagesFor(1002, 6, [0]),
  ...messagesFor(1005, 12, []),
])
