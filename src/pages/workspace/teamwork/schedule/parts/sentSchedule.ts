import dayjs from 'dayjs'
import { watch } from 'vue'
import {
  addWorkSchedule,
  deleteWorkSchedule,
  fetchWorkScheduleDetail,
  listWorkSchedules,
  modifyWorkSchedule,
  type ScheduleEntry,
  type WorkScheduleDetail,
} from '@/common/api/schedules'
import { alike, same } from '@/common/utils/copy'
import { wholeDays } from '@/features/teamwork/days'
import { type Attempt, cannotTell, type LookUp } from '@/mixins/saving/attempts'
import { useLookUp } from '@/mixins/saving/useLookUp'
import { repeats } from './repeatRules'
import { type ScheduleForm, scheduleToSend } from './scheduleForm'

export interface SentSchedule {
  code: string
}

/**
 * Returns the period in which a new schedule first appears on the list. With a repeat rule, this may be weeks or months after the
 * start.
 */
function firstDays({ startDate, repeat: { repeatType, repeatFrequency } }: ScheduleForm) {
  const first = dayjs(startDate)
  const last = repeatType === repeats.never ? first : first.add(repeatFrequency + 1, repeatType === repeats.monthly ? 'month' : 'week')
  return wholeDays(first.format('YYYY-MM-DD'), last.format('YYYY-MM-DD'))
}

/** Tells whether a schedule on the week list is the one that was sent. */
const isSent = (entry: ScheduleEntry, { title, place, endDate, memberList }: ScheduleForm) =>
  entry.title === title &&
  entry.place === place &&
  entry.endDateValue.slice(11, 16) === endDate.slice(11) &&
  entry.memberNameList?.join() === memberList.map(({ name }) => name).join()

/**
 * Gives all days of a new series the same code, since the list contains each day as its own schedule. Days that appear together with
 * the same content count as one series.
 */
function createSeriesCodes() {
  const codes = new Map<string, string>()
  const textOf = ({ title, place, endDateValue, memberNameList }: ScheduleEntry) =>
    JSON.stringify([title, place, endDateValue.slice(11), memberNameList])

  return {
    note(entries: ScheduleEntry[]): void {
      const added = entries.filter(({ code, batchFlag }) => batchFlag && !codes.has(code))
      for (const entry of added) codes.set(entry.code, added.find((first) => textOf(first) === textOf(entry))!.code)
    },
    codeOf: ({ code }: ScheduleEntry) => codes.get(code) ?? code,
  }
}

/**
 * Returns the `findOutcome` of a new schedule, which compares the list with an earlier one. The earlier list loads once the user has
 * chosen the start, because the server lists schedules by day.
 */
export function useScheduleLookUp(form: ScheduleForm): LookUp<ScheduleForm, SentSchedule> {
  const lookUps = new Map<string, LookUp<ScheduleForm, ScheduleEntry>>()
  const series = createSeriesCodes()
  function lookUpOf(sent: ScheduleForm) {
    const days = firstDays(sent)
    const key = Object.values(days).join()
    const list = async () => {
      const { data } = await listWorkSchedules({ groupCodeList: [], ...days, scope: 1, searchKey: '' })
      const entries = data && ([] as ScheduleEntry[]).concat(...data.map(({ workScheduleList }) => workScheduleList ?? []))
      series.note(entries ?? [])
      return entries
    }
    const lookUp = lookUps.get(key) ?? useLookUp(list, series.codeOf, isSent)
    lookUps.set(key, lookUp)
    return lookUp
  }
  watch([() => form.startDate, () => form.repeat], () => form.startDate && lookUpOf(form))
  return (sent, attempt) => lookUpOf(sent)(sent, attempt)
}

/**
 * Tells whether a schedule is unchanged since it was sent, without new car uses, projects or logs. Start and end are compared without
 * their days, because each schedule of a series has its own day.
 */
export function isUntouched(saved: WorkScheduleDetail, sent: ScheduleForm, logCode?: string): boolean {
  const { title, place, type, desc, startDate, endDate, memberList, carUseRequest, useCarDetail, projectList, contentList } = saved
  const plate = scheduleToSend(sent).carUseRequest?.plateCode ?? ''
  return (
    same(
      [title, place, type, desc ?? '', startDate.slice(11), endDate.slice(11), (memberList ?? []).map(({ userPhone }) => userPhone)],
      [
        sent.title,
        sent.place,
        sent.type,
        sent.desc,
        sent.startDate.slice(11),
        sent.endDate.slice(11),
        sent.memberList.map(({ phone }) => phone),
      ],
    ) &&
    (carUseRequest?.plateCode ?? '') === plate &&
    (useCarDetail?.itemList ?? []).length <= (plate ? 1 : 0) &&
    !projectList?.length &&
    (contentList ?? []).every(({ code }) => alike(code, logCode))
  )
}

/** Returns the repeat rule and the car. Users can choose both only for a new schedule. */
function fixedOf(form: ScheduleForm) {
  const { repeatRequest, carUseRequest } = scheduleToSend(form)
  return { repeatRequest, carUseRequest }
}

/**
 * Returns the `replaces` of a new schedule. A schedule that repeats, or whose car or repeat rule has changed, is deleted and created
 * again; all others are modified. Only an untouched schedule is deleted (`isUntouched`).
 */
export const correctSchedule =
  (nodeContentCode?: string) =>
  async ({ code }: SentSchedule, sent: ScheduleForm, { earlier }: Attempt<ScheduleForm>): Promise<SentSchedule> => {
    const body = scheduleToSend(sent)
    if (!body.repeatRequest && earlier.every((attempt) => same(fixedOf(attempt.sent), fixedOf(sent)))) {
      await modifyWorkSchedule({ ...body, code, modifyType: 1 })
      return { code }
    }
    const { data: saved } = await fetchWorkScheduleDetail({ code })
    if (!earlier.some((attempt) => isUntouched(saved, attempt.sent, nodeContentCode))) throw cannotTell
    await deleteWorkSchedule({ code, delType: saved.batchFlag ? 3 : 1 })
    return { code: (await addWorkSchedule({ ...body, nodeContentCode })).data }
  }
