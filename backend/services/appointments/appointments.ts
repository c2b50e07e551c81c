/*
 * Serves visit appointments to the home page, the searched list and the history of an elector, and
 * lets users handle or add visits. The reading calls filter the shared list, sort the result by
 * date and turn entries into replies with visitOf. Handling changes the stored entry itself, so
 * the next read shows the new status.
 */
import type { AppointmentQuery, AppointmentResult, NewAppointment, VisitAppointment, VisitAppointmentGroup } from '@/common/api/advice'
import type { PageOfRows } from '@/common/utils/request'
import { visitOf, type Appointment } from '../../records/appointments/appointment'
import { addAppointment, appointments } from '../../records/appointments/appointments'
import type { User } from '../../records/account/users'
import { fail, pageOf, service, type Call } from '../../service'
import { now } from '../../time'

/**
 * Several people can share a visit, with their names joined by 、. Splitting compares whole names,
 * so 王芳 isn't found in 王芳芳.
 */
const isInCharge = ({ name }: User, { targetName }: Appointment) => targetName.split('、').includes(name)
/**
 * Compares dates as text, which follows time only while they are written year first, with padded
 * months and days.
 */
const byDate = (one: Appointment, other: Appointment) => one.appointDate.localeCompare(other.appointDate)

/** Groups the visits to the same person in the same activity. Some people have only a name, and no elector code. */
function grouped(found: Appointment[]): VisitAppointmentGroup[] {
  // A Map keeps the order of insertion, so groups stand in the order of their first visit. Callers
  // must sort before grouping.
  const groups = new Map<string, VisitAppointment[]>()
  for (const appointment of found) {
    // The name is part of the key because people without an elector code would otherwise fall into
    // one group.
    const key = [appointment.activityCode, appointment.electorCode, appointment.appointName].join()
    groups.set(key, [...(groups.get(key) ?? []), visitOf(appointment)])
  }
  return [...groups.values()].map((recordList) => ({ activityTitle: recordList[0].activityTitle, recordList }))
}

export default service({
  'GET /advice/appoint/home/card/list': ({ query, user }): PageOfRows<VisitAppointment> => {
    // filter makes a new array, so the sort below leaves the shared list in its order.
    const waiting = appointments.filter((appointment) => appointment.status === 1 && isInCharge(user, appointment))
    const rows = waiting.sort(byDate).map((appointment) => ({ ...visitOf(appointment), createDate: appointment.createDate.slice(0, 16) }))
    return pageOf(rows, { pageSize: query.size })
  },

  'POST /advice/appoint/page': ({ body, user }: Call<AppointmentQuery>): PageOfRows<VisitAppointmentGroup> => {
    const { search = '', status, targetType, activeCode } = body
    // The status has to arrive as a number, as the comparison is strict. Pages are cut after
    // grouping, so a page size of 20 means 20 groups, not 20 visits.
    const found = appointments.filter(
      (appointment) =>
        appointment.status === status &&
        (targetType === 2 || isInCharge(user, appointment)) &&
        (!activeCode || appointment.activityCode === activeCode) &&
        `${appointment.appointName} ${appointment.appointPlace} ${appointment.content}`.includes(search),
    )
    // Visits that are done or closed are sorted with the latest first, open visits with the earliest first.
    return pageOf(grouped(status > 2 ? found.sort(byDate).reverse() : found.sort(byDate)), body)
  },

  'GET /advice/appoint/code/list': ({ query }): VisitAppointment[] =>
    appointments
      .filter(({ electorCode }) => electorCode === query.appointCode)
      .sort(byDate)
      .reverse()
      .map(visitOf),

  'POST /advice/appoint/deal/result': ({ body, user }: Call<AppointmentResult>) => {
    const { code, status, resultMsg } = body
    const appointment = appointments.find((entry) => entry.code === code) ?? fail('预约单不存在')
    // The user who handled a visit may send its current status again to change the remark.
    const isRemark = status === appointment.status && appointment.doneUserName === user.name
    // Otherwise the status can only rise, and only from 1 or 2: 1 to 3 and 2 to 4 pass, while 2 to
    // 1 and 3 to 4 fail.
    if (!isRemark && (appointment.status > 2 || status <= appointment.status)) fail('该预约单已处理，请刷新后重试')
    Object.assign(appointment, { status, resultMsg, doneUserName: user.name, doneDate: now() })
  },

  'POST /advice/appoint/user/add': ({ body, user }: Call<NewAppointment>) => {
    const { activityCode, appointCode: electorCode, type, appointDate, content } = body
    addAppointment({ activityCode, electorCode, type, appointDate, content }, '手动新增', user.name)
  },
})
