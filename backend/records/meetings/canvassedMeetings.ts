import { day } from '../../time'
import { canvassedCommunity, largeCommunity, largeCommunitySize } from '../communities/communities'
import { households } from '../communities/households'
import { newMeeting, takesPart, turnout, type Meeting } from './meeting'
import { cents } from './rates'

/** Returns owners' meetings whose voters are all known. They begin without a vote; the voters' tickets add the votes. */
export function canvassedMeetings(): Meeting[] {
  const { communityId } = canvassedCommunity
  const running = { startDate: day(-24), endDate: day(45, '20:00') }
  return [
    newMeeting('VS1201', communityId, '翠湖雅集第二次业主大会', { ...running, turnout: everybodyAt([communityId]) }),
    newMeeting('VS1202', communityId, '小区东门改造方案表决', {
      startDate: day(-80),
      endDate: day(-52, '20:00'),
      turnout: everybodyAt([communityId]),
    }),
    newMeeting('VS1203', communityId, '翠湖雅集业主委员会换届选举', {
      startDate: day(6),
      endDate: day(40, '20:00'),
      turnout: everybodyAt([communityId]),
    }),
    ...(largeCommunitySize()
      ? [
          newMeeting('VS1204', largeCommunity.communityId, '望江新城物业服务合同续签表决', {
            ...running,
            turnout: everybodyAt([largeCommunity.communityId]),
          }),
        ]
      : []),
  ]
}

/** Returns the turnout of all houses below these addresses, before the first vote. */
export function everybodyAt(addrIds: number[]): Meeting['turnout'] {
  const houses = households.filter((house) => takesPart(house, { addrIds }))
  return [turnout('', 0, houses.length, 0, cents(houses.reduce((sum, { buildArea }) => sum + buildArea, 0)))]
}
