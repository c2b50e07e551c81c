import { collection } from '../../collection'
import { fail, service } from '../../service'
import { now } from '../../time'

/** A worker's sign at a project: 1 for the day, 2 for the evening. */
interface Attendance {
  opId: number
  projectCode: string
  type: number
  time: string
  coordinate: string
  device: string
  photo: string
  remark: string
}

const attendance = collection<Attendance>(() => [])

export default service({
  'GET /sec/eval/worker/attendance/record': ({ user, query }) =>
    attendance.filter(({ opId, projectCode }) => opId === user.opId && projectCode === query.projectCode),

  'POST /sec/eval/attendance': ({ user, body }) => {
    const { attendanceType: type, projectCode, coordinate, device, photo, remark } = body
    const signed = attendance.some((sign) => sign.opId === user.opId && sign.projectCode === projectCode && sign.type === type)
    if (signed) fail('已打卡，请勿重复提交')
    attendance.push({ opId: user.opId, projectCode, type, time: now(), coordinate, device, photo, remark })
  },
})
