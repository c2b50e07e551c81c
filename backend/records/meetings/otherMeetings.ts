/*
 * Supplies meetings for the states outside the voting period, each built by `newMeeting` from
 * defaults and the values given here. `statusOf` looks at `draftStatus` before the dates, so the
 * four drafts keep their states 1 to 4 even when their start date passes. The others get their
 * state from `soon` and `ended`, which are counted from the present day.
 */
import { demoFile } from '../../files'
import { date, day } from '../../time'
import { newMeeting, turnout, type Meeting } from './meeting'
import { freeSchedule } from './schedules'

/** Returns owners' meetings that aren't running: drafts, some that will begin, and some that have ended. */
export const otherMeetings = (): Meeting[] => {
  // The schedule text of VS1105 repeats these days as `date(4)` and `date(24)`, so change them
  // together.
  const soon = { startDate: day(4), endDate: day(24, '20:00') }
  const ended = { startDate: day(-50), endDate: day(-30, '20:00') }
  // Values given here replace the defaults even when empty: VS1101 has no contact instead of the
  // usual one, and the null of VS1103 hides the voter relation that `newMeeting` would derive.
  // Some numbers sit at the two-thirds limit: VS1106 has 1999 of 2999 votes, and `missing` asks
  // for 2000 (1999.43 rounded up), so it fails by one. In VS1107 the first topic misses the limit
  // and the second reaches it.
  return [
    newMeeting('S001', 3001, '锦绣江南花园三期第一次业主大会', {
      ...soon,
      contactList: [
        { contactName: '沈嘉宁', contactPhone: '13800000001' },
        { contactName: '陈慕华', contactPhone: '13800006027' },
      ],
      turnout: [turnout('', 0, 1509, 0, 155970)],
    }),
    newMeeting('VS1101', 3002, '关于使用专项维修资金修缮一期 1 至 12 幢外墙饰面砖空鼓脱落部位并同步更换雨水立管的表决', {
      draftStatus: 1,
      startDate: day(12),
      endDate: day(32, '20:00'),
      contactList: [],
      mergeTypeText: '',
      twcSwitch: false,
      image: demoFile('demo-paper-1.svg'),
      turnout: [turnout('', 0, 834, 0, 79230)],
    }),
    newMeeting('VS1102', 3004, '加装电梯与费用分摊方案表决', {
      draftStatus: 2,
      startDate: day(10),
      endDate: day(30, '20:00'),
      image: demoFile('demo-lift-door.svg'),
      turnout: [turnout('加装电梯', 0, 96, 0, 8420), turnout('费用分摊方案', 0, 96, 0, 8420)],
    }),
    newMeeting('VS1103', 3005, '停车管理办法修订', {
      draftStatus: 3,
      startDate: day(9),
      endDate: day(29, '20:00'),
      electorRelateType: null,
      turnout: [turnout('', 0, 612, 0, 50180)],
    }),
    newMeeting('VS1104', 3003, '物业服务费调整方案表决', {
      draftStatus: 4,
      startDate: day(8),
      endDate: day(28, '20:00'),
      turnout: [turnout('', 0, 904, 0, 98340)],
    }),
    newMeeting('VS1105', 3008, '3#楼屋面防水 & 外墙保温改造方案表决', {
      ...soon,
      contactList: [{ contactName: '林晚舟' }],
      schedule: freeSchedule(`公告：${date(-3)} 起张贴于 3#楼门厅\n投票：${date(4)} 至 ${date(24)}\n唱票：${date(25)} 19:30，社区活动室`),
      turnout: [turnout('', 0, 288, 0, 27360)],
    }),
    newMeeting('VS1106', 3014, '第三届业主委员会换届选举', {
      ...ended,
      schedule: freeSchedule('候选人名单见东门公告栏\n投票箱设在物业服务中心', false),
      turnout: [turnout('', 1999, 2999, 160008, 240000)],
    }),
    newMeeting('VS1107', 3013, '地下车库改造与地面车位重新划线', {
      ...ended,
      turnout: [turnout('地下车库改造', 452, 1000, 43392, 96000), turnout('地面车位重新划线', 812, 1160, 76850, 110200)],
    }),
    newMeeting('VS1108', 3012, '委托审计公共收益的表决', { ...ended, turnout: [turnout('', 530, 742, 47110, 64300)] }),
  ]
}
