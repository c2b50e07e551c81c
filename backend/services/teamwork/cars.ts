/*
 * Handles the use of company cars for schedules: taking a car, returning it, recording violations
 * and reporting hours and kilometres by person, car or project. A use is one record in carUses,
 * which is opened on taking the car and completed in place on returning it. A use knows only its
 * schedule, and its project is found through the nodes of that schedule. The reports compute their
 * figures from these records on each call.
 */
import dayjs from 'dayjs'
import type {
  CarUse,
  CarUsePageQuery,
  CarUseRecord,
  CarUseStatRow,
  ProjectCarOverview,
  ProjectCarStatRow,
  ScheduleCarUse,
  ScheduleViolation,
  ViolationDeal,
} from '@/common/api/schedules'
import type { PageOfRows } from '@/common/utils/request'
import type { User } from '../../records/account/users'
import {
  carOut,
  carUseByCode,
  type CarUseRecorded,
  carUseRow,
  carUses,
  companyCars,
  hoursOf,
  takeCar,
  usesOfSchedule,
} from '../../records/teamwork/cars'
import { findNode, projectByCode, projects } from '../../records/teamwork/projects'
import { isAttendedBy, isSeenBy, schedules, scheduleTypes, seenSchedule } from '../../records/teamwork/schedules'
import { fail, pageOf, service, type Call } from '../../service'

/**
 * Both ends belong to the period. They are compared as text, so they need the form YYYY-MM-DD
 * HH:mm:ss.
 */
interface Days {
  startDate: string
  endDate: string
}

/**
 * Has no seconds. The filter by period adds ':00' and depends on this format.
 */
const thisMinute = () => dayjs().format('YYYY-MM-DD HH:mm')
/**
 * Rounds the total, not the parts, to one decimal, and counts missing numbers as 0: 1.2, undefined
 * and 2.34 add up to 3.54 and give 3.5.
 */
const sum = (numbers: (number | undefined)[]) => Math.round(numbers.reduce<number>((all, number) => all + (number ?? 0), 0) * 10) / 10
/**
 * A use at 08:30 is compared as 08:30:00, so it still falls into a period that starts or ends at
 * exactly that time. The result is a new array, which callers may sort without reordering carUses.
 */
const within = ({ startDate, endDate }: Days) => carUses.filter(({ useDate }) => startDate <= `${useDate}:00` && `${useDate}:00` <= endDate)
const scheduleOf = ({ scheduleCode }: CarUseRecorded) => schedules.find(({ code }) => code === scheduleCode)
/**
 * The first node with a project decides. A schedule linked to nodes of two projects thus counts
 * for one of them only, and a schedule without such a node counts for none.
 */
const projectOf = (use: CarUseRecorded) =>
  scheduleOf(use)
    ?.nodeCodes.map((code) => findNode(code)?.project)
    .find(Boolean)
const ofProject = (uses: CarUseRecorded[], projectCode: string) => uses.filter((use) => projectOf(use)?.code === projectCode)
const figures = (uses: CarUseRecorded[]) => ({
  useHour: sum(uses.map(hoursOf)),
  useKilometers: sum(uses.map(({ useKilometers }) => useKilometers)),
})

function shortRow({ code, plateCode, userName, useDate }: CarUseRecorded): ScheduleCarUse {
  return { code, plateCode, userName, useDate }
}

function recordRow(use: CarUseRecorded, user: User): CarUseRecord {
  const schedule = scheduleOf(use)
  // The title of the schedule is left empty for a user who may not see it. The other fields of the
  // row don't depend on the user.
  const scheduleTitle = schedule && isSeenBy(schedule, user) ? schedule.title : ''
  return {
    ...carUseRow(use),
    scheduleCode: use.scheduleCode,
    scheduleTitle,
    projectTitle: projectOf(use)?.title,
    returnFlag: !!use.returnDate,
    typeText: scheduleTypes.find(({ value }) => value === schedule?.type)?.desc ?? '',
  }
}

export default service({
  'POST /teamwork/tk/car/list': () => companyCars(),

  'POST /teamwork/tk/schedule/car/use': ({ body, user }: Call<CarUse>) => {
    const { scheduleCode, plateCode, carType, useKilometers, imageList } = body
    // Seeing a schedule is not enough to take a car for it: the user must also attend it.
    if (!isAttendedBy(seenSchedule(user, scheduleCode), user)) fail('只有日程的参与者可以用车')
    // A user can have one open use per schedule. The return call relies on this, as it finds the
    // car by schedule and user alone.
    if (carOut(scheduleCode, user)) fail('您已为该日程用车，请先还车')
    takeCar({
      scheduleCode,
      phone: user.phone,
      userName: user.name,
      plateCode,
      carType,
      useKilometers,
      useDate: thisMinute(),
      useImageList: imageList,
    })
  },

  'POST /teamwork/tk/schedule/car/return': ({ body, user }: Call<Pick<CarUse, 'scheduleCode' | 'useKilometers' | 'imageList'>>) => {
    // Without an open use there is nothing to complete, so a second return for the same schedule
    // fails.
    const use = carOut(body.scheduleCode, user) ?? fail('没有待归还的车辆')
    // Changes the stored record itself. The kilometres sent on return replace those sent on taking
    // the car.
    Object.assign(use, { returnDate: thisMinute(), useKilometers: body.useKilometers, returnImageList: body.imageList })
  },

  'GET /teamwork/tk/schedule/car/list': ({ query }) => usesOfSchedule(query.scheduleCode!).map(shortRow),
  'GET /teamwork/tk/schedule/car/illegally/list': ({ query }): ScheduleViolation[] =>
    usesOfSchedule(query.scheduleCode!)
      .filter(({ violation }) => violation)
      .map((use) => ({ ...shortRow(use), returnDate: use.returnDate, illegallyContent: use.violation })),

  'POST /teamwork/tk/schedule/car/illegally/deal': ({ body }: Call<ViolationDeal>) => {
    // Status 2 records a violation, or overwrites the one there. Any other status removes it, and
    // the use then drops out of the list of violations.
    carUseByCode(body.code).violation = body.status === 2 ? { date: body.illegallyDate!, images: body.imageList } : undefined
  },

  'POST /teamwork/tk/car/use/statistics': ({ body }: Call<Days & { type: 1 | 2 }>): CarUseStatRow[] => {
    const uses = within(body)
    // Type 1 groups by person, with the phone as key, and type 2 by car.
    const keyOf = ({ phone, plateCode }: CarUseRecorded) => (body.type === 1 ? phone : plateCode)
    return [...new Set(uses.map(keyOf))]
      .map((key): CarUseStatRow => {
        // Never empty, because the key was taken from one of these uses. The name of a person can
        // therefore be read from the first one.
        const own = uses.filter((use) => keyOf(use) === key)
        const { useHour, useKilometers: kilometerCount } = figures(own)
        const named = body.type === 1 ? { name: own[0].userName, useCode: key } : { name: key, plateCode: key }
        return { ...named, useHour, kilometerCount, illegallyCount: own.filter(({ violation }) => violation).length }
      })
      .sort((one, other) => other.useHour - one.useHour)
  },

  'POST /teamwork/tk/project/car/statistics': ({
    body,
  }: Call<{ title: string; pageNo: number; pageSize: number }>): PageOfRows<ProjectCarStatRow> => {
    const page = pageOf(
      projects.filter(({ title }) => title.includes(body.title.trim())),
      body,
    )
    const row = ({ code, title }: { code: string; title: string }): ProjectCarStatRow => {
      // These figures cover all uses, not a period. A project without any use gets 0 hours, 0
      // kilometres and a returnFlag of true, since every holds for an empty list.
      const uses = ofProject(carUses, code)
      return {
        projectCode: code,
        projectTitle: title,
        name: title,
        ...figures(uses),
        returnFlag: uses.every(({ returnDate }) => returnDate),
      }
    }
    return { ...page, data: page.data.map(row) }
  },

  'POST /teamwork/tk/car/use/page': ({ body, user }: Call<CarUsePageQuery>): PageOfRows<CarUseRecord> => {
    const { userCode, plateCode, projectCode } = body
    // Only one criterion applies: the project if given, else the plate, else the person. The
    // userCode is compared with the phone, which is what the statistics by person return as
    // useCode.
    const uses = within(body).filter((use) =>
      projectCode ? projectOf(use)?.code === projectCode : plateCode ? use.plateCode === plateCode : use.phone === userCode,
    )
    // Sorting newest first has to precede paging, or each page would be sorted only within itself.
    // Text order equals time order in this date format.
    const page = pageOf(
      uses.sort((one, other) => other.useDate.localeCompare(one.useDate)),
      body,
    )
    return { ...page, data: page.data.map((use) => recordRow(use, user)) }
  },

  'POST /teamwork/tk/project/car/overview': ({ body }: Call<Days & { projectCode: string }>): ProjectCarOverview => {
    const { code, title } = projectByCode(body.projectCode)
    // Unlike the project statistics, this overview is limited to the period sent.
    const uses = ofProject(within(body), code)
    return { projectCode: code, projectTitle: title, useCarCount: uses.length, ...figures(uses) }
  },
})
