/*
 * Records the punches of workers and reads them back, as a worker's own punches for a project or
 * as a paged list of people with their start and end punch. The duplicate check and both readers
 * go through attendanceOn, while a new punch is pushed straight onto the attendance list.
 */
import type { AttendancePunch, AttendanceQuery, AttendanceRecord } from '@/common/api/attendance'
import type { PageOfRows } from '@/common/utils/request'
import { attendance, attendanceOn, type Attendance } from '../../records/market/attendance'
import { orderByCode } from '../../records/market/orders'
import { work } from '../../records/market/work'
import { accounts } from '../../records/orders/volunteers'
import { fail, pageOf, service, type Call } from '../../service'
import { now } from '../../time'

/**
 * Gives undefined for a missing punch. A time such as "2024-05-01 08:40:00" becomes "08:40", and
 * an empty photo text gives an empty list, where a plain split would give one empty name.
 */
const punchOf = (sign?: Attendance): AttendancePunch | undefined =>
  sign && {
    simpleTime: sign.time.slice(11, 16),
    address: sign.address ?? sign.coordinate,
    remark: sign.remark,
    photos: sign.photo ? sign.photo.split(',') : [],
  }

export default service({
  'GET /sec/eval/worker/attendance/record': ({ user, query }) => attendanceOn(query.projectCode).filter(({ opId }) => opId === user.opId),

  'POST /sec/eval/attendance': ({ user, body }) => {
    const { attendanceType: type, projectCode, coordinate, device, photo, remark } = body
    // The type is part of the test, so a start punch does not block the end punch.
    const isSigned = attendanceOn(projectCode).some((sign) => sign.opId === user.opId && sign.type === type)
    if (isSigned) fail('已打卡，请勿重复提交')
    attendance.push({ opId: user.opId, projectCode, type, time: now(), coordinate, device, photo, remark })
  },

  'POST /order/goods/user/attendance/record': ({ body }: Call<AttendanceQuery>): PageOfRows<AttendanceRecord> => {
    // Punches are looked up by superCode, but work rows by code.
    const { code, superCode } = orderByCode(body.projectCode)
    const signs = attendanceOn(superCode, body.queryDate)
    const search = body.searchParam.trim()
    // People with a work row are listed even without a punch.
    const people = accounts().filter(
      ({ opId, opCode, name, phone }) =>
        (signs.some((sign) => sign.opId === opId) || work.some((row) => row.opId === opId && row.goodsCode === code)) &&
        (!body.userCode || opCode === body.userCode) &&
        (name.includes(search) || phone.includes(search)),
    )
    const signOf = (opId: number, type: number) => punchOf(signs.find((sign) => sign.opId === opId && sign.type === type))
    return pageOf(
      people.map(({ opId, name: nick, phone }) => ({ nick, phone, startWorkContent: signOf(opId, 1), endWorkContent: signOf(opId, 2) })),
      body,
    )
  },
})
