/*
 * Finds meetings, describes one in full and saves its schedule. rowOf works out the summary of a
 * meeting at the time of the request, and detailOf builds on that same summary, so the list and
 * the detail agree. A schedule is stored on the meeting as it was sent and becomes text when the
 * detail is asked for.
 */
import type { CommunitySubject, SubjectQuery, SubjectSchedule, VoteSubject, VoteSubjectDetail } from '@/common/api/poll'
import { getSubjectScheduleText } from '@/features/meetings/scheduleText'
import { countWaiting } from '../../records/appointments/appointments'
import { communityById } from '../../records/communities/communities'
import { noticePage, noticesOf } from '../../records/communities/notices'
import { ownerChanges } from '../../records/communities/ownerChanges'
import { meetingByCode, meetings } from '../../records/meetings/activities'
import { statusOf, statusTexts, timeLeft, type Meeting } from '../../records/meetings/meeting'
import { percentText } from '../../records/meetings/rates'
import { topicsOf } from '../../records/meetings/topics'
import { subjectTopic } from '../../records/meetings/topicViews'
import { pageOf, service, type Call } from '../../service'

const relationTexts = { 1: '按房屋关联选民', 2: '按议题关联选民' }

function rowOf(meeting: Meeting): VoteSubject {
  const { code, title, communityId, image, startDate, endDate, electorRelateType, turnout } = meeting
  // The percentages of a row come from the first turnout range, so a meeting needs at least one.
  const [{ votes, totalVotes, area, totalArea }] = turnout
  const status = statusOf(meeting)
  // Time left is worked out for states above 4; in the others both countdowns are 0.
  const { hours, days } = status > 4 ? timeLeft(endDate) : { hours: 0, days: 0 }
  // Dates are cut to the minute: "2024-05-01 09:00:00" becomes "2024-05-01 09:00". Waiting owner
  // changes are counted by community, so meetings of one community show the same number, whereas
  // appointments are counted by meeting.
  return {
    code,
    title,
    communityId,
    communityName: communityById(communityId).name,
    image,
    electorRelateType,
    status,
    statusText: statusTexts[status],
    hourCountdown: hours,
    dayCountdown: days,
    startDate: startDate.slice(0, 16),
    endDate: endDate.slice(0, 16),
    votePercent: percentText(votes, totalVotes),
    areaPercent: percentText(area, totalArea),
    appointmentCount: countWaiting(code),
    ownerModifyCount: ownerChanges.filter((change) => change.communityId === communityId && change.checkStatus === 1).length,
  }
}

function detailOf(meeting: Meeting, origin: string): VoteSubjectDetail {
  const { desc, scopeDesc, contactList, mergeTypeText, publishChannels, twcSwitch, schedule } = meeting
  // Takes the first notice of the community. Without one, noticeUrl stays undefined; otherwise it
  // is encoded as a whole, and the receiver has to decode it before opening it.
  const [notice] = noticesOf(meeting.communityId)
  return {
    ...rowOf(meeting),
    desc,
    scopeDesc,
    contactList,
    mergeTypeText,
    publishChannels,
    twcSwitch,
    schedule,
    electorRelateTypeText: meeting.electorRelateType ? relationTexts[meeting.electorRelateType] : '',
    totalRights: meeting.turnout[0].totalVotes,
    totalRightsArea: meeting.turnout[0].totalArea,
    noticeUrl: notice && encodeURIComponent(noticePage(origin, notice)),
    // The text is also sent while the schedule is unpublished: pages that show it check the switch.
    scheduleText: getSubjectScheduleText(schedule && { ...schedule, scheduleSwitch: true }),
    topicList: topicsOf(meeting.code).map((topic) => subjectTopic(topic, origin)),
  }
}

export default service({
  'POST /poll/manage/subject/page': ({ body }: Call<SubjectQuery>) => {
    const { status, title = '', communityId } = body
    // Null and undefined both switch a filter off. The community may come as text, since "3014" is
    // converted, but the status is compared strictly and has to be a number.
    const found = meetings.filter(
      (meeting) =>
        (status == null || statusOf(meeting) === status) &&
        meeting.title.includes(title.trim()) &&
        (communityId == null || meeting.communityId === Number(communityId)),
    )
    // Puts the latest start first; comparing text works because the dates run from year down to
    // minute. The filter has made a new array, so sorting leaves the shared list of meetings in
    // its own sequence.
    const page = pageOf(
      found.sort((one, other) => other.startDate.localeCompare(one.startDate)),
      body,
    )
    // Rows are built after paging, which spares the lookups in rowOf for meetings on other pages.
    return { ...page, data: page.data.map(rowOf) }
  },

  'GET /poll/manage/community/subject/list': ({ query }): CommunitySubject[] =>
    meetings
      .filter((meeting) => meeting.communityId === Number(query.communityId) && !meeting.draftStatus)
      .map(({ code, title, startDate, endDate }) => ({
        code,
        title,
        startDateText: startDate.slice(0, 16),
        endDateText: endDate.slice(0, 16),
      })),

  'GET /poll/manage/subject/total/detail': ({ query, origin }) => detailOf(meetingByCode(query.subjectCode), origin),

  'POST /poll/subject/schedule/modify': ({ body }: Call<SubjectSchedule & { subjectCode: string }>) => {
    const { subjectCode, ...schedule } = body
    // The new schedule takes the place of the old one, so parts that are not sent are gone.
    meetingByCode(subjectCode).schedule = schedule
  },
})
