// Attendance of the people who work for a service order.
import { requestClient, type PageOfRows } from '@/common/utils/request'

export const orderGoodsUserAttendanceRecordPath = '/order/goods/user/attendance/record'

export interface AttendancePunch {
  simpleTime: string
  address?: string
  remark?: string
  photos?: string[] | null
}

/** Attendance of one person on one day. `startWorkContent` is the sign-in, `endWorkContent` the sign-out; each may be missing. */
export interface AttendanceRecord {
  nick: string
  phone: string
  startWorkContent?: AttendancePunch | null
  endWorkContent?: AttendancePunch | null
}

export interface AttendanceQuery {
  /** Code of the service order. */
  projectCode: string
  searchParam: string
  queryDate: string
  userCode?: string
  pageNo: number
  pageSize: number
}

export const listAttendance = (body: AttendanceQuery) =>
  requestClient.post<PageOfRows<AttendanceRecord> | null>(orderGoodsUserAttendanceRecordPath, body)
