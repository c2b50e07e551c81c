/*
 * Converts a schedule between its stored detail, the editable form and the request.
 * `blankSchedule` supplies every field, and the partial result of `scheduleToEdit` can be laid
 * over it. `faultOf` gives the first message to show, and `scheduleToSend` builds the request
 * without checking the form itself.
 */
import type { CarUseRequest, RepeatRule, WorkSchedule, WorkScheduleDetail } from '@/common/api/schedules'
import type { MemberRef } from '@/common/api/teamworkProjects'
import { endBeforeStart, firstEmpty } from '@/common/utils/canGoOn'
import { blankCar, type CarToUse, carTypes, photosOfUse } from '@/features/teamwork/carUse'
import { sentTime } from '@/features/teamwork/contentRecord'
import { type ChosenScope, everybody, scopeOfReply, scopeRequest } from '@/features/teamwork/visibility'
import { lacksDays, neverRepeats, repeats } from './repeatRules'

export interface ScheduleForm {
  title: string
  memberList: MemberRef[]
  /**
   * Undefined until a type is chosen. Only undefined counts as missing, so 0 would be accepted.
   */
  type: number | undefined
  place: string
  /** Start of the schedule, without seconds. */
  startDate: string
  endDate: string
  desc: string
  repeat: RepeatRule
  /**
   * Undefined if the loaded detail has no visibility type; `scheduleToSend` then falls back to
   * `everybody`.
   */
  scope: ChosenScope | undefined
  usesCar: boolean
  car: CarToUse
  /** Car that was booked with the schedule. The form doesn't show the car, but sends it back. */
  bookedCar: CarUseRequest | undefined
}

export const blankSchedule = (memberList: MemberRef[] = []): ScheduleForm => ({
  title: '',
  memberList,
  type: undefined,
  place: '',
  startDate: '',
  endDate: '',
  desc: '',
  repeat: neverRepeats(),
  scope: everybody,
  usesCar: false,
  car: blankCar(),
  bookedCar: undefined,
})

/**
 * Leaves out `repeat`, `usesCar` and `car`, so these keep their blank values when the result is
 * laid over a blank form.
 */
export const scheduleToEdit = ({
  title,
  memberList,
  type,
  place,
  startDate,
  endDate,
  desc,
  visibility,
  carUseRequest,
}: WorkScheduleDetail): Partial<ScheduleForm> => ({
  title,
  type: type ?? undefined,
  place,
  startDate,
  endDate,
  desc: desc ?? '',
  memberList: (memberList ?? []).map(({ userPhone, userName }) => ({ phone: userPhone, name: userName })),
  scope: visibility?.type ? scopeOfReply(visibility) : undefined,
  bookedCar: carUseRequest?.plateCode ? carUseRequest : undefined,
})

/** Returns the message for the first fault of the form. */
export function faultOf(form: ScheduleForm): string | false | undefined {
  const { repeat, car } = form
  // The members are passed as their count and the type as a boolean, so that no members gives 0
  // and a type of 0 still gives true. The order of the pairs decides which message comes first.
  const fault =
    firstEmpty({ ...form, memberList: form.memberList.length, type: form.type !== undefined }, [
      ['title', '请输入日程标题'],
      ['memberList', '请选择日程参与者'],
      ['type', '请选择日程类型'],
      ['place', '请输入日程地点'],
      ['startDate', '请选择时间'],
      ['endDate', '请选择时间'],
    ]) ?? endBeforeStart(form.startDate, form.endDate)
  if (fault) return fault
  // `lacksDays` is true only for weekly and monthly rules, so whatever isn't weekly here is
  // monthly.
  if (lacksDays(repeat)) return `请设置每${repeat.repeatType === repeats.weekly ? '周' : '月'}重复的具体日期`
  if (repeat.repeatType !== repeats.never) {
    if (!repeat.endRepeatDate) return '请选择结束重复时间'
    // Compares only the days: a series may end on its first day.
    if (endBeforeStart(form.startDate, repeat.endRepeatDate.slice(0, 10))) return '结束重复时间不能早于开始时间'
  }
  return form.usesCar && !car.plateCode && '请选择车牌号'
}

function carToSend(form: ScheduleForm): CarUseRequest | undefined {
  const { bookedCar, usesCar, car } = form
  // A booked car wins over `usesCar` and `car`. Its photos are sent back too, except for
  // `carTypes.own`, where the list is emptied.
  if (bookedCar) return { ...bookedCar, useImage: bookedCar.carType === carTypes.own ? [] : bookedCar.useImage }
  return usesCar ? { ...car, useImage: photosOfUse(car).map(({ url }) => url) } : undefined
}

/**
 * Needs a form with a chosen type, since `type!` only silences the compiler and would let
 * undefined through.
 */
export function scheduleToSend(form: ScheduleForm): WorkSchedule {
  const { title, memberList, type, place, startDate, endDate, desc, repeat, scope } = form
  return {
    title,
    memberList,
    type: type!,
    place,
    desc,
    startDate: sentTime(startDate),
    endDate: sentTime(endDate),
    carUseRequest: carToSend(form),
    repeatRequest: repeat.repeatType === repeats.never ? undefined : { ...repeat, endRepeatDate: sentTime(repeat.endRepeatDate) },
    visibilityRequest: scopeRequest(scope ?? everybody),
  }
}
