import type { ScheduledTime, ScheduledVisits, SubjectSchedule } from '@/common/api/poll'
import { endBeforeStart } from '@/common/utils/canGoOn'
import type { MergeRules } from '@/mixins/saving/mergeLoaded'
import { getSubjectScheduleText, isEmpty } from '@/features/meetings/scheduleText'

/** Schedule in the form. Each group of fields, such as `notice`, exists, even if the server has sent none. */
export type ScheduleForm = { [Field in keyof SubjectSchedule]-?: NonNullable<SubjectSchedule[Field]> }

export const newTime = () => ({ startDate: '', endDate: '', startTime: '', endTime: '' })
export const newItem = () => ({ title: '', content: '' })

export const newSchedule = (): ScheduleForm => ({
  scheduleSwitch: true,
  modeType: 1,
  scheduleText: '',
  notice: { startDate: '', endDate: '', place: '' },
  sealBox: { date: '', place: '' },
  onlineVote: { startDate: '', endDate: '', desc: '' },
  callVote: { startDate: '', endDate: '', desc: '' },
  offlineVote: { dataTimeList: [newTime()], desc: '' },
  site: { dataTimeList: [{ ...newTime(), timeRange: [] }], desc: '' },
  vocalingTicket: { dateTime: '', place: '' },
  otherList: [newItem()],
})

const visits: MergeRules<ScheduledVisits> = {
  dataTimeList: ({ startDate, endDate, startTime, endTime }) => [startDate, endDate, startTime, endTime],
  desc: 'lines',
}
/** Merge rules: several users may edit a schedule. */
export const scheduleRules: MergeRules<ScheduleForm> = {
  scheduleText: 'lines',
  notice: 'fields',
  sealBox: 'fields',
  onlineVote: { desc: 'lines' },
  callVote: { desc: 'lines' },
  offlineVote: visits,
  site: visits,
  vocalingTicket: 'fields',
  otherList: ({ title, content }) => [title, content],
}

/** Turns the server's schedule into the form. Missing or null groups become blank groups. */
export const readSchedule = (schedule: SubjectSchedule | null | undefined): ScheduleForm => ({
  ...newSchedule(),
  ...(withBlanks(schedule ?? {}, newSchedule()) as ScheduleForm),
})

/** Replaces null by blank values. Missing fields within a group stay missing. */
function withBlanks(value: unknown, blank: unknown): unknown {
  if (value == null) return blank
  if (typeof value !== 'object' || typeof blank !== 'object') return value
  const blanks = blank as Record<string, unknown>
  if (Array.isArray(value)) return value.map((entry) => withBlanks(entry, blanks[0]))
  const filled = { ...value } as Record<string, unknown>
  for (const field of Object.keys(filled)) filled[field] = withBlanks(filled[field], blanks[field])
  return filled
}

/** Titles of the cards with a start and an end. A message about wrong times begins with the title of their card. */
export const cardTitles = { notice: '公告说明', onlineVote: '网络投票', callVote: '电话投票', offlineVote: '上门投票', site: '固定点' }

const faultOfDates = ({ startDate, endDate }: ScheduledTime) => endBeforeStart(startDate, endDate)
const faultOfHours = ({ dataTimeList }: ScheduledVisits) =>
  dataTimeList?.map(({ startTime, endTime }) => endBeforeStart(startTime, endTime)).find(Boolean)

/** Returns the reason why the schedule can't be saved, or undefined. Only what the user sees is checked. */
export function faultOf({
  scheduleSwitch,
  modeType,
  scheduleText,
  notice,
  onlineVote,
  callVote,
  offlineVote,
  site,
}: ScheduleForm): string | undefined {
  if (!scheduleSwitch) return
  // Without a text, a save would empty the published schedule.
  if (modeType === 2) return scheduleText.trim() ? undefined : '请输入内容描述'
  const wrong = [
    [cardTitles.notice, faultOfDates(notice)],
    [cardTitles.onlineVote, faultOfDates(onlineVote)],
    [cardTitles.callVote, faultOfDates(callVote)],
    [cardTitles.offlineVote, faultOfHours(offlineVote)],
    [cardTitles.site, faultOfHours(site)],
  ].find(([, fault]) => fault)
  return wrong?.join('：')
}

/** Returns the data to save. Empty groups are left out; fields that the app doesn't know are sent back. */
export function getSubjectScheduleForm(schedule: ScheduleForm, subjectCode: string) {
  const { scheduleSwitch, modeType, scheduleText, ...rest } = schedule
  const groups = { ...rest } as Record<string, unknown>
  for (const field of Object.keys(groups)) if (isEmpty(groups[field])) delete groups[field]
  return { scheduleSwitch, modeType, scheduleText, ...groups, subjectCode }
}

/** Returns the template's entries as a text that the user can edit. */
export const textOfTemplate = (schedule: ScheduleForm) =>
  getSubjectScheduleText({ ...schedule, modeType: 1 })
    .split('<br>')
    .join('\n')
