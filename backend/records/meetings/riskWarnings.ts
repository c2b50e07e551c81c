import dayjs from 'dayjs'
import { isRunning, meetings, type Turnout } from './activities'
import { communityById } from '../communities/communities'

const needed = 0.6667
const soon = 30

/** Owners' meetings that end soon without the votes that they need, the most urgent first. */
export const riskWarnings = () =>
  meetings
    .filter((meeting) => isRunning(meeting) && dayjs(meeting.endDate).diff(dayjs(), 'day') < soon)
    .map(({ communityId, title, endDate, electorRelateType, turnout }) => {
      const hours = dayjs(endDate).diff(dayjs(), 'hour')
      return {
        communityName: communityById(communityId).name,
        subjectTitle: title,
        ...{ endDate, hours: hours < 48 ? hours : 0, days: hours < 48 ? 0 : Math.floor(hours / 24) },
        relType: electorRelateType,
        warning: turnout.map(rateOf),
      }
    })
    .filter(({ warning }) => warning.some(({ differenceVote, differenceVoteArea }) => differenceVote + differenceVoteArea > 0))
    .sort((one, other) => one.endDate.localeCompare(other.endDate))

const percent = (part: number, whole: number) => Math.round((part / whole) * 10000) / 100
const missing = (part: number, whole: number) => Math.max(0, Math.ceil(whole * needed) - part)

const rateOf = ({ title, votes, totalVotes, area, totalArea }: Turnout) => ({
  title,
  currentVote: votes,
  totalVote: totalVotes,
  votePercent: percent(votes, totalVotes),
  differenceVote: missing(votes, totalVotes),
  currentVoteArea: area,
  totalVoteArea: totalArea,
  voteAreaPercent: percent(area, totalArea),
  differenceVoteArea: missing(area, totalArea),
})
