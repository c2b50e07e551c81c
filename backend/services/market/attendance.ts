import { collection } from '../../collection'
import { fail, service } from '../../service'
import { day, earlierToday, now } from '../../time'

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

const attendance = collection<Attendance>(() => [
  signed('KH3001', 1, earlierToday('08:56')),
  signed('KH3002', 1, earlierToday('08:31')),
  signed('KH3002', 2, earlierToday('18:04')),
  signed('KH3003', 2, day(-1, '17:58')),
  signed('KH3003', 2, day(-1, '18:31')),
])

function signed(projectCode: string, type: number, time: string): Attendance {
  return { opId: 1001, projectCode, type, time, coordinate: '120.1551,30.2741', device: 'Demo', photo: '', remark: '' }
}

export default service({
  'GET /sec/eval/worker/attendance/record': ({ user, query }) =>
    attendance.filter(({ opId, projectCode }) => opId === user.opId && projectCode === query.projectCode),

  'POST /sec/eval/attendance': ({ user, body }) => {
    const { attendanceType: type, projectCode, coordinate, device, photo, remark } = body
    const isSigned = attendance.some((sign) => sign.opId === user.opId && sign.projectCode === projectCode && sign.type === type)
    if (isSigned) fail('已打卡，请勿重复提交')
    attendance.push({ opId: user.opId, projectCode, type, time: now(), coordinate, device, photo, remark })
  },
})
