/*
 * Reports the turnout and the results of a meeting and keeps the counting rules of its topics. The
 * rules live on the topic: the update route replaces them, and the next calculation passes them to
 * both the participant count and the option count. A meeting's turnout is split into ranges with
 * their own totals, and a topic's percentages are taken of the range that its title belongs to.
 */
import type { BuildJoinReportRow, JoinReport, SubjectVoteProgress, TopicResultConfig, TopicResultReport } from '@/common/api/pollResults'
import { unitRows } from '../../records/electors/units'
import { meetingByCode } from '../../records/meetings/activities'
import { buildingRows } from '../../records/meetings/buildings'
import { isLocked } from '../../records/meetings/dataLocks'
import type { Turnout } from '../../records/meetings/meeting'
import { missing, participation, percent, percentText } from '../../records/meetings/rates'
import { countOptions, participants } from '../../records/meetings/tally'
import { topicByCode, topicsOf, votersOf } from '../../records/meetings/topics'
import { service, type Call } from '../../service'

/**
 * The position sets the status: index 2 is sent as status 3 with the third text. The shares from
 * participation have to come in this same sequence.
 */
const joinTexts = ['未参会', '已参会未表决', '已投票', '已投票待唱票']

function progressOf(range: Turnout, topicTitles: string[]): SubjectVoteProgress {
  const { title, votes, totalVotes, area, totalArea } = range
  const joinReports = participation(range).map((share, index): JoinReport => ({
    status: index + 1,
    statusText: joinTexts[index],
    rightsAndPercent: `${share.rights}/${percentText(share.rights, totalVotes)}`,
    buildAreaAndPercent: `${share.area}/${percentText(share.area, totalArea)}`,
  }))
  // A range without a title is described as covering all owners.
  return {
    topicTitles,
    electorScope: title ? `与“${title}”有关的业主` : '全体业主',
    joinReports,
    totalRights: totalVotes,
    totalRightsArea: totalArea,
    voteCount: votes,
    voteArea: area,
    votePercent: percentText(votes, totalVotes),
    areaPercent: percentText(area, totalArea),
    rightReachStandard: missing(votes, totalVotes),
    buildReachStandard: missing(area, totalArea),
  }
}

export default service({
  'GET /poll/manage/subject/vote/report': ({ query }) => {
    const meeting = meetingByCode(query.subjectCode)
    const titles = topicsOf(meeting.code).map(({ title }) => title)
    // Ranges are compared by identity, so votersOf has to return the very object held in the
    // meeting's turnout; a copy would leave the title lists empty.
    const titlesOf = (range: Turnout) => titles.filter((title) => votersOf(meeting, title) === range)
    return { reportList: meeting.turnout.map((range) => progressOf(range, titlesOf(range))) }
  },

  'GET /poll/subject/security/lock/status': ({ query }) => isLocked(query.subjectCode, query.authBusiCode),

  'GET /poll/vote/exec/config/get': ({ query }) => topicByCode(query.topicCode).rules,

  'POST /poll/vote/exec/config/update': ({ body }: Call<TopicResultConfig & { topicCodes: string[] }>) => {
    const { topicCodes, ...rules } = body
    // Rules that are not sent are dropped, not kept. Each topic gets its own copy, so changing a
    // rule on one later cannot alter the others. The topics are looked up before the first is
    // changed.
    for (const topic of topicCodes.map(topicByCode)) topic.rules = { ...rules }
  },

  'GET /poll/vote/result/calculate': ({ query }): TopicResultReport => {
    const topic = topicByCode(query.topicCode)
    const { totalVotes, totalArea } = votersOf(meetingByCode(query.subjectCode), topic.title)
    const { voteNum, voteArea } = participants(topic, topic.rules)
    return {
      topResult: {
        voteNum,
        voteNumPercent: percent(voteNum, totalVotes),
        voteArea,
        voteAreaPercent: percent(voteArea, totalArea),
      },
      optionResults: countOptions(topic, topic.rules),
    }
  },

  'GET /poll/elector/build/join/report': ({ query }): BuildJoinReportRow[] => {
    const meeting = meetingByCode(query.subjectCode)
    // Buildings stand in when there are no unit rows at all; an empty list of units is returned as
    // it is.
    return unitRows(meeting) ?? buildingRows(meeting)
  },
})
