import type { ScheduledVisits, SubjectSchedule } from '@/common/api/poll'
import type { MergeRules } from '@/mixins/saving/mergeLoaded'
import { getSubjectScheduleText, isEmpty } from '@/features/meetings/scheduleText'

/** A schedule while it is written: every group is there. */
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
/** Several people may write it. */
export const scheduleLists: MergeRules<ScheduleForm> = {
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

/** What the server doesn't hold comes as null, or not at all; here it is blank. */
export const readSchedule = (schedule: SubjectSchedule | null | undefined): ScheduleForm => ({
  ...newSchedule(),
  ...(withBlanks(schedule ?? {}, newSchedule()) as ScheduleForm),
})

/** Inside a group only null is blank again: what is missing there stays missing. */
function withBlanks(value: unknown, blank: unknown): unknown {
  if (value == null) return blank
  if (typeof value !== 'object' || typeof blank !== 'object') return value
  const blanks = blank as Record<string, unknown>
  if (Array.isArray(value)) return value.map((entry) => withBlanks(entry, blanks[0]))
  const filled = { ...value } as Record<string, unknown>
  for (const field of Object.keys(filled)) filled[field] = withBlanks(filled[field], blanks[field])
  return filled
}

/** What is saved. A group in which nothing is written stays out; fields that only the server knows travel back. */
export function getSubjectScheduleForm(schedule: ScheduleForm, subjectCode: string) {
  const { scheduleSwitch, modeType, scheduleText, ...rest } = schedule
  const groups = { ...rest } as Record<string, unknown>
  for (const field of Object.keys(groups)) if (isEmpty(groups[field])) delete groups[field]
  return { scheduleSwitch, modeType, scheduleText, ...groups, subjectCode }
}

/** The template in words, to be written on by hand. */
export const textOfTemplate = (schedule: ScheduleForm) =>
  getSubjectScheduleText({ ...schedule, modeType: 1 })
    .split('<br>')
    .join('\n')
