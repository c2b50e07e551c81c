/*
 * Picks the running meetings near their end, computes for each turnout entry what is still
 * missing, and drops meetings where nothing is. One entry short of either votes or area is enough
 * to keep a meeting. Sorting compares the end dates as text, which needs them all in the same
 * year-first format.
 */
import dayjs from 'dayjs'
import type { VoteRateWarning } from '@/common/api/poll'
import { communityById } from '../communities/communities'
import { meetings } from './activities'
import { isRunning, timeLeft, type Turnout } from './meeting'
import { missing, percent } from './rates'

/**
 * In whole days; dayjs drops the fraction, so a meeting with 29.9 days left still counts.
 */
const soon = 30

/** Returns owners' meetings that end soon without the votes that they need, the most urgent first. */
export const riskWarnings = () =>
  meetings
    .filter((meeting) => isRunning(meeting) && dayjs(meeting.endDate).diff(dayjs(), 'day') < soon)
    .map(({ communityId, title, endDate, electorRelateType, turnout }) => ({
      communityName: communityById(communityId).name,
      subjectTitle: title,
      endDate,
      ...timeLeft(endDate),
      relType: electorRelateType ?? 1,
      warning: turnout.map(rateOf),
    }))
    .filter(({ warning }) => warning.some(({ differenceVote, differenceVoteArea }) => differenceVote + differenceVoteArea > 0))
    .sort((one, other) => one.endDate.localeCompare(other.endDate))

/**
 * Votes and area are measured separately. For 880 of 1509 votes the share is 58.32 per cent and
 * 127 are missing from 1007, while 104360 of 155970 m² is enough and gives 0; the meeting is still
 * listed.
 */
const rateOf = ({ title, votes, totalVotes, area, totalArea }: Turnout): VoteRateWarning => ({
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
