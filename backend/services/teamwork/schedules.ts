/*
 * Serves schedules by day, their details and changes, and their links to logs, project nodes and
 * cars. A repeated schedule is stored as one record per day with a common series code, so changing
 * or deleting it works on the part of the series that was asked for. Reading normally requires
 * that the user may see the schedule, but a user who still has its car can open it too. Links to
 * nodes are kept on the schedule, while links to logs are kept on the log.
 */
import dayjs from 'dayjs'
import type { ScheduleDay, ScheduleEntry, ScheduleQuery, SeriesPart, WorkSchedule, WorkScheduleDetail } from '@/common/api/schedules'
import { remove } from '../../collection'
import type { User } from '../../records/account/users'
import { carOut, carUseRow, giveBackCars, hoursOf, takeCar, usesOfSchedule } from '../../records/teamwork/cars'
import { maySee, nodeContents, scopeReply, scopeSent, seenContent } from '../../records/teamwork/nodeContents'
import { logRow } from '../../records/teamwork/logRows'
import { findNode, nodeByCode } from '../../records/teamwork/projects'
import {
  isAttendedBy,
  isSeenBy,
  partOfSeries,
  repeatedDays,
  type Schedule,
  scheduleByCode,
  schedules,
  scheduleTypes,
  seenSchedule,
} from '../../records/teamwork/schedules'
import { fail, service, type Call } from '../../service'

const typeText = ({ type }: Schedule) => scheduleTypes.find(({ value }) => value === type)?.desc ?? ''
const isOwn = ({ creatorCode }: Schedule, { opCode }: User) => creatorCode === opCode
/**
 * Codes that no longer lead to a node are skipped, so a schedule can keep them without breaking
 * its reply.
 */
const placesOf = ({ nodeCodes }: Schedule) => nodeCodes.map(findNode).filter((found) => found !== undefined)
/**
 * The log holds the link, so the logs have to be searched for the schedule's code. Drafts don't
 * count.
 */
const logsOf = ({ code }: Schedule) => nodeContents.filter(({ scheduleCodes, isDraft }) => !isDraft && scheduleCodes.includes(code))

/** Returns which car buttons the user sees. People who take part may take one car. A user who has a car can always give it back. */
function carFlags(schedule: Schedule, user: User) {
  // Looks for a car this user still has, so a car taken by a colleague doesn't stop this user from
  // taking one.
  const out = carOut(schedule.code, user)
  return { out, useCarBtnFlag: isAttendedBy(schedule, user) && !out, returnCarBtnFlag: !!out }
}

/**
 * Builds the short form for the day list. Times are stored as "YYYY-MM-DD HH:mm", so cutting off
 * 11 characters leaves "20:00", and the full end date gets its seconds back.
 */
function entryOf(schedule: Schedule, user: User): ScheduleEntry {
  const { code, title, isAllDay, startDate, endDate, memberList, place, seriesCode } = schedule
  // Takes the car's record out of the flags, so that only the two flags are spread into the reply.
  const { out, ...flags } = carFlags(schedule, user)
  return {
    code,
    title,
    place,
    projectTitle: placesOf(schedule)[0]?.project.title,
    typeText: typeText(schedule),
    allDayFlag: isAllDay ? 1 : 0,
    startDateText: startDate.slice(11),
    endDateText: endDate.slice(11),
    endDateValue: `${endDate}:00`,
    relateContentFlag: logsOf(schedule).length > 0,
    illegallyStatus: usesOfSchedule(code).some(({ violation }) => violation) ? 2 : 1,
    visibilityFlag: isOwn(schedule, user),
    deleteFlag: isOwn(schedule, user),
    memberNameList: memberList.map(({ name }) => name),
    ...flags,
    batchFlag: !!seriesCode,
    usePlateCode: out?.plateCode,
    useKilometers: out?.useKilometers,
  }
}

function detailOf(schedule: Schedule, user: User): WorkScheduleDetail {
  const { code, title, place, desc, type, memberList, startDate, endDate, scope, seriesCode } = schedule
  const { out, ...flags } = carFlags(schedule, user)
  const places = placesOf(schedule)
  const uses = usesOfSchedule(code)
  // The first use stands for the car in the form. It's undefined when no car was taken, and the
  // request is then undefined too.
  const [booked] = uses
  // The count is of different people, so somebody who took a car twice counts once. Hours are
  // rounded to one decimal: 1.26 becomes 12.6, then 13, then 1.3. A member's code comes from the
  // last four digits of the phone number, so 13800000005 gives RY0005. Logs that the user may not
  // see are left out.
  return {
    title,
    place,
    desc,
    type,
    typeText: typeText(schedule),
    startDate,
    endDate,
    batchFlag: !!seriesCode,
    modifyVisibilityFlag: isOwn(schedule, user),
    memberList: memberList.map(({ phone, name }) => ({ code: `RY${phone.slice(-4)}`, userPhone: phone, userName: name })),
    visibility: scopeReply(scope),
    carUseRequest: booked && {
      plateCode: booked.plateCode,
      carType: booked.carType,
      useImage: booked.useImageList,
      useKilometers: booked.useKilometers?.toString(),
    },
    projectTitle: places[0]?.project.title,
    nodePath: places.map(({ process, node }) => `${process.title} / ${node.title}`).join('、'),
    projectList: places.map(({ project, process, node }) => ({
      code: project.code,
      title: project.title,
      processList: [{ code: process.code, title: process.title, nodeList: [{ code: node.code, title: node.title }] }],
    })),
    useCarDetail: uses.length
      ? {
          count: new Set(uses.map(({ phone }) => phone)).size,
          totalHour: Math.round(uses.reduce((sum, use) => sum + hoursOf(use), 0) * 10) / 10,
          itemList: uses.map(carUseRow),
        }
      : null,
    contentList: logsOf(schedule)
      .filter((log) => maySee(log, user))
      .map((log) => logRow(log, user)),
    ...flags,
    usePlateCode: out?.plateCode,
    useKilometer: out?.useKilometers,
  }
}

/**
 * Checks the form and returns only the fields that are the same for a whole series. The dates are
 * left out, because each schedule of a series has its own.
 */
function fields(body: WorkSchedule): Pick<Schedule, 'title' | 'place' | 'memberList' | 'desc' | 'type'> {
  const { title, place, memberList, desc, type, startDate, endDate } = body
  if (!title?.trim() || !memberList?.length) fail('请填写完整的日程信息')
  // The dates are compared as text, which works while both have the same format with the year
  // first. An end equal to the start is accepted.
  if (endDate < startDate) fail('结束时间不能早于开始时间')
  return { title, place, memberList, desc, type }
}

/**
 * Both counters are raised before use, so the first codes are RC5001 and XL101.
 */
let lastSchedule = 5000
let lastSeries = 100

export default service({
  'POST /teamwork/tk/work/schedule/list': ({ body, user }: Call<ScheduleQuery>): ScheduleDay[] => {
    const found = schedules.filter((schedule) => {
      const { title, memberList } = schedule
      const words = [title, typeText(schedule), ...memberList.map(({ name }) => name)]
      // Scope 2 asks for schedules the user takes part in, and any other scope for all those the
      // user may see.
      const isAsked = body.scope === 2 ? isAttendedBy : isSeenBy
      // A user who still has the schedule's car finds the schedule and can give the car back, even after leaving its people.
      return (isAsked(schedule, user) || carOut(schedule.code, user)) && words.some((word) => word.includes(body.searchKey.trim()))
    })
    // Both ends count. From Monday 00:00:00 to Sunday 23:59:59 there are 6 full days, and adding 1
    // gives 7. Days without schedules stay in the reply with an empty list.
    return Array.from({ length: dayjs(body.endDate).diff(body.startDate, 'day') + 1 }, (_, index) => {
      const day = dayjs(body.startDate).add(index, 'day').format('YYYY-MM-DD')
      // Only the dates are compared, so a schedule from Monday evening to Tuesday morning appears
      // on both days.
      const ofDay = found.filter(({ startDate, endDate }) => startDate.slice(0, 10) <= day && day <= endDate.slice(0, 10))
      return {
        day,
        workScheduleList: ofDay
          .sort((one, other) => one.startDate.localeCompare(other.startDate))
          .map((schedule) => entryOf(schedule, user)),
      }
    })
  },

  'GET /teamwork/tk/schedule/type/list': () => scheduleTypes,
  'GET /teamwork/tk/user/org/group/list': () => [],
  'GET /teamwork/tk/work/schedule/detail': ({ query, user }) =>
    detailOf(carOut(query.code!, user) ? scheduleByCode(query.code) : seenSchedule(user, query.code), user),
  'GET /teamwork/tk/schedule/visibility/get': ({ query, user }) => scopeReply(seenSchedule(user, query.code).scope),

  'POST /teamwork/tk/work/schedule/add': ({ body, user }: Call<WorkSchedule>) => {
    const { repeatRequest: rule, carUseRequest: car, nodeContentCode } = body
    // The log is looked up first, so one that the user may not see stops the request before
    // anything is stored.
    const log = nodeContentCode ? seenContent(user, nodeContentCode) : undefined
    // Each schedule of the series gets these same values, including the same list object for the
    // nodes.
    const shared = {
      ...fields(body),
      scope: scopeSent(body.visibilityRequest, user),
      creatorCode: user.opCode,
      nodeCodes: [],
      seriesCode: rule && `XL${++lastSeries}`,
    }
    const days = rule ? repeatedDays(body.startDate, rule) : [body.startDate.slice(0, 10)]
    // The code below needs at least one day, because it returns the code of the first schedule
    // made.
    if (!days.length) fail('所选重复规则没有可用的日期')
    // The length is kept in minutes, so every repetition lasts as long as the first. One from
    // 23:00 to 01:00 lasts 120 minutes and ends on the next day each time.
    const length = dayjs(body.endDate).diff(body.startDate, 'minute')
    const made = days.map((day): Schedule => {
      const start = dayjs(`${day} ${body.startDate.slice(11)}`)
      return {
        ...shared,
        code: `RC${++lastSchedule}`,
        startDate: start.format('YYYY-MM-DD HH:mm'),
        endDate: start.add(length, 'minute').format('YYYY-MM-DD HH:mm'),
      }
    })
    // The car and the log are linked to the first schedule only, not to the later ones of the
    // series.
    const { code } = made[0]
    // The car is taken before the schedules are stored, so if it's refused, no schedule is left
    // behind.
    if (car) {
      const { plateCode, carType, useImage, useKilometers } = car
      takeCar({
        scheduleCode: code,
        phone: user.phone,
        userName: user.name,
        plateCode,
        carType,
        useDate: dayjs().format('YYYY-MM-DD HH:mm'),
        useImageList: useImage,
        useKilometers: Number(useKilometers) || undefined,
      })
    }
    schedules.push(...made)
    log?.scheduleCodes.push(code)
    return code
  },

  'POST /teamwork/tk/work/schedule/modify': ({ body, user }: Call<WorkSchedule>) => {
    const schedule = seenSchedule(user, body.code)
    const changed = fields(body)
    // Only the creator can change the scope. Other users send the scope back unchanged.
    const scope = isOwn(schedule, user) ? scopeSent(body.visibilityRequest, user) : undefined
    // The change is kept as a distance from the old start, not as a date. Moving one schedule from
    // 20:00 to 07:00 gives -780 minutes, and every changed schedule moves by that much from its
    // own day.
    const moved = dayjs(body.startDate).diff(schedule.startDate, 'minute')
    const length = dayjs(body.endDate).diff(body.startDate, 'minute')
    // Schedules of the series that the user may not see stay as they are. The list is complete
    // before the first change, so a new scope or new people can't affect which ones are changed.
    for (const one of partOfSeries(schedule, body.modifyType).filter((other) => isSeenBy(other, user))) {
      const start = dayjs(one.startDate).add(moved, 'minute')
      Object.assign(one, changed, {
        scope: scope ?? one.scope,
        startDate: start.format('YYYY-MM-DD HH:mm'),
        endDate: start.add(length, 'minute').format('YYYY-MM-DD HH:mm'),
      })
    }
  },

  'POST /teamwork/tk/work/schedule/del': ({ body, user }: Call<{ code: string; delType: SeriesPart }>) => {
    const schedule = scheduleByCode(body.code)
    if (!isOwn(schedule, user)) fail('只有创建人可以删除日程')
    // The part is picked before the removal, because both the removal and the return of the cars
    // need it.
    const gone = partOfSeries(schedule, body.delType)
    remove(schedules, (one) => gone.includes(one))
    giveBackCars(gone)
  },

  'POST /teamwork/tk/content/schedule/relate/add': ({ body, user }: Call<{ code: string; scheduleCodeList: string[] }>) => {
    const log = seenContent(user, body.code)
    // Each schedule must be visible to the user, and one refusal leaves the log's links as they
    // were. The set keeps a repeated request from linking a schedule twice.
    log.scheduleCodes = [...new Set([...log.scheduleCodes, ...body.scheduleCodeList.map((code) => seenSchedule(user, code).code)])]
  },

  'POST /teamwork/tk/schedule/node/relate': ({ body, user }: Call<{ scheduleCode: string; nodeCodeList: string[] }>) => {
    const schedule = seenSchedule(user, body.scheduleCode)
    // The list is replaced, not extended in place. The schedules of a new series share one list
    // object, so adding to it would link the node to all of them.
    schedule.nodeCodes = [...new Set([...schedule.nodeCodes, ...body.nodeCodeList.map((code) => nodeByCode(code).node.code)])]
  },
})
