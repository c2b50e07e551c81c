/*
 * Gathers owners' meetings from several sources into one collection, from which evidence, online
 * settings, platform settings and risk warnings are derived. Some entries are written out,
 * nineteen are computed, and the rest come from `otherMeetings`, `canvassedMeetings` and the
 * ordered activities, whose turnout `everybodyAt` adds here. Both lookups return the first match,
 * so a code, and even the number in it, must occur only once.
 */
import { goodsTypes } from '@/common/api/serviceChannelKinds'
import { collection } from '../../collection'
import { fail } from '../../service'
import { day, hoursFromNow } from '../../time'
import { addressesIn } from '../communities/addresses'
import { communities } from '../communities/communities'
import { orderedActivities } from '../market/orderedActivities'
import { canvassedMeetings, everybodyAt } from './canvassedMeetings'
import { newMeeting, turnout, type Meeting } from './meeting'
import { otherMeetings } from './otherMeetings'
import { fullSchedule } from './schedules'

const orderedTitles = ['单元门禁系统更换表决', '二次供水设备改造表决', '公共区域广告位出租表决', '屋顶绿化养护方案表决']
const titles = ['公共收益使用方案表决', '业主委员会补选', '小区管理规约修订', '地下车位租赁方案表决', '外墙维修资金使用表决']

export const meetings = collection<Meeting>(() => {
  // Takes a place in `communities`, not an id. The computed meetings reach place 21 (3 + 18), so
  // that list needs at least 22 entries, and reordering it moves meetings to other communities.
  const idOf = (index: number) => communities[index].communityId
  return [
    newMeeting('VS1001', idOf(0), '关于选聘物业服务企业并签订服务合同的表决', {
      addrIds: addressesIn('南苑组团', '北苑组团'),
      endDate: hoursFromNow(18.9),
      contactList: [
        { contactName: '沈嘉宁', contactPhone: '13800000001' },
        { contactName: '方志平', contactPhone: '13800006634' },
      ],
      schedule: fullSchedule(),
      turnout: [turnout('', 880, 1509, 104360, 155970)],
    }),
    newMeeting('VS1002', idOf(2), '第四届业主委员会换届选举', {
      endDate: hoursFromNow(3.5 * 24),
      turnout: [turnout('', 612, 904, 63120, 98340)],
    }),
    newMeeting('VS1003', idOf(1), '使用维修资金更换电梯曳引机（3、5、8幢）', {
      endDate: hoursFromNow(5.5 * 24),
      turnout: [turnout('电梯更新方案', 443, 721, 25690, 42760), turnout('维修资金分摊方式', 498, 721, 29310, 42760)],
    }),
    ...Array.from({ length: 19 }, (_, index) => {
      const total = 420 + index * 37
      // Indexes 4, 10 and 16 (VS1008, VS1014, VS1020) get three topics, for which `newMeeting`
      // sets `electorRelateType` to 2. Where the title is empty, `demoTopics` falls back to the
      // meeting's title.
      const topics = index % 6 === 4 ? ['维修项目', '施工单位', '资金分摊'] : ['']
      // At index 4 there are 568 voters, and the topics get 170, 227 and 284 votes (30, 40 and 50
      // per cent). The area doesn't depend on the topic: 33 per cent of 568 × 96 is 17994.
      return newMeeting(`VS${1004 + index}`, idOf(3 + index), titles[index % titles.length], {
        endDate: hoursFromNow((6.5 + index) * 24),
        turnout: topics.map((topic, place) =>
          turnout(
            topic,
            Math.round(total * (0.22 + 0.02 * index + 0.1 * place)),
            total,
            Math.round(total * 96 * (0.25 + 0.02 * index)),
            total * 96,
          ),
        ),
      })
    }),
    newMeeting('VS1023', idOf(3), '电动自行车充电设施建设方案表决', {
      endDate: day(9),
      turnout: [turnout('', 391, 452, 38870, 44120)],
    }),
    newMeeting('VS1024', idOf(0), '业主大会议事规则修订', {
      startDate: day(-90),
      endDate: day(-60),
      turnout: [turnout('', 1204, 1509, 120990, 155970)],
    }),
    ...otherMeetings(),
    ...canvassedMeetings(),
    ...orderedActivities(goodsTypes.vote, orderedTitles).map(({ code, communityId, title, ...activity }) =>
      newMeeting(code, communityId, title, { ...activity, turnout: everybodyAt(activity.addrIds) }),
    ),
  ]
})

/**
 * Compares strictly, so the code has to arrive as the very same string; anything else ends in
 * `fail`.
 */
export const meetingByCode = (code: unknown) => meetings.find((meeting) => meeting.code === code) ?? fail('活动不存在')
/** Finds a meeting by the number in its code, as the older service does: "VS1106" is 1106. */
export const meetingById = (id: unknown) =>
  meetings.find(({ code }) => Number(code.replace(/\D/g, '')) === Number(id)) ?? fail('活动不存在')
