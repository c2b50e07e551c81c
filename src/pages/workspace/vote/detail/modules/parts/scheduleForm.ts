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
}
/** Several people may write it. */
export const scheduleLists: MergeRules<ScheduleForm> = {
  notice: 'fields',
  sealBox: 'fields',
  onlineVote: 'fields',
  callVote: 'fields',
  offlineVote: visits,
  site: visits,
  vocalingTicket: 'fields',
  otherList: ({ title, content }) => [title, content],
}

/** What the server doesn't hold comes as null, or not at all; here it is blank. */
export function readSchedule(schedule: SubjectSchedule | null | undefined): ScheduleForm {
  const stored = { ...schedule } as Record<string, unknown>
  for (const field of Object.keys(stored)) if (stored[field] == null) delete stored[field]
  return { ...newSchedule(), ...stored }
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
