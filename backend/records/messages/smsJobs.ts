/*
 * Holds three SMS jobs, to which messages in `messages.ts` link by `adviceCode`. The states agree
 * with those messages: the two jobs with status 6 are announced as waiting for confirmation, the
 * one with status 3 as sent.
 */
import type { BatchSms } from '@/common/api/advice'
import { collection } from '../../collection'
import { day, earlierToday, hoursFromNow } from '../../time'
import { mainCommunity, secondCommunity, thirdCommunity } from '../communities/communities'

/** An SMS to many residents. A colleague has to confirm the SMS before it goes out. */
interface SmsJob extends Required<BatchSms> {
  /**
   * Has to match the parameter `adviceCode` in the links of the messages, such as
   * `adviceCode:SMSJOB1`.
   */
  adviceCode: string
}

/**
 * Each job is created a few minutes before its message, 08:38 against 08:40 for the first. With
 * `delayType` 0, `delaySendTime` stays empty, because `Required` doesn't let a field be left out.
 */
export const smsJobs = collection<SmsJob>(() => [
  {
    adviceCode: 'SMSJOB1',
    adviceTitle: '投票截止提醒',
    status: 6,
    sendCommunityName: mainCommunity.communityName,
    realCommunityName: secondCommunity.communityName,
    smsNum: 2,
    syncTypeName: '按投票状态发送',
    createTime: earlierToday('08:38'),
    delayType: 1,
    delaySendTime: hoursFromNow(6),
    smsContent:
      '【和润物业】尊敬的业主，“关于选聘物业服务企业并签订服务合同的表决”即将截止，您的表决票尚未提交。如需上门收票，请致电物业服务中心 0571-88000268。',
  },
  {
    adviceCode: 'SMSJOB2',
    adviceTitle: '电梯维修停运通知',
    status: 6,
    sendCommunityName: mainCommunity.communityName,
    realCommunityName: mainCommunity.communityName,
    smsNum: 1,
    syncTypeName: '按楼幢发送',
    createTime: day(-3, '09:12'),
    delayType: 0,
    delaySendTime: '',
    smsContent: '【和润物业】3幢2单元电梯将于明日 9:00 至 12:00 停运检修，给您带来不便，敬请谅解。',
  },
  {
    adviceCode: 'SMSJOB3',
    adviceTitle: '业主大会公告',
    status: 3,
    sendCommunityName: thirdCommunity.communityName,
    realCommunityName: thirdCommunity.communityName,
    smsNum: 1,
    syncTypeName: '全部业主',
    createTime: day(-5, '17:02'),
    delayType: 0,
    delaySendTime: '',
    smsContent: '【和润物业】第四届业主委员会换届选举公告已张贴于各单元门厅，请业主查阅。',
  },
])
