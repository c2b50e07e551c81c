import type { SubjectSchedule } from '@/common/api/poll'
import { date, day } from '../../time'

const minute = (days: number, time: string) => day(days, time).slice(0, 16)
const visit = (first: number, last: number, startTime = '', endTime = '') => ({
  startDate: date(first),
  endDate: date(last),
  startTime,
  endTime,
})

/** Returns a schedule with every group of the template, and with each kind of time that a visit can have. */
export const fullSchedule = (): SubjectSchedule => ({
  scheduleSwitch: true,
  modeType: 1,
  scheduleText: '',
  notice: { startDate: minute(-27, '09:00'), endDate: minute(-20, '09:00'), place: '小区东门公告栏、各单元门厅' },
  sealBox: { date: minute(-20, '08:30'), place: '物业服务中心一楼大厅' },
  onlineVote: { startDate: minute(-20, '09:00'), endDate: minute(0, '20:00'), desc: '微信扫描参会票上的二维码投票' },
  callVote: { startDate: minute(-10, '09:00'), endDate: minute(-3, '18:00'), desc: '来电号码 0571-88000268，请放心接听' },
  offlineVote: {
    dataTimeList: [visit(-18, -18, '18:30', '20:30'), visit(-17, -17), visit(-13, -11, '14:00', '17:00'), visit(-6, -5)],
    desc: '工作人员佩戴工作证上门，请在家等候',
  },
  site: { dataTimeList: [visit(-18, -1, '09:00', '20:00')], desc: '东门岗亭旁设投票箱，请携带身份证' },
  vocalingTicket: { dateTime: minute(1, '19:30'), place: '湖墅南路社区服务中心二楼议事厅' },
  otherList: [
    { title: '咨询电话', content: '0571-88000268（工作日 9:00 至 17:30）' },
    { title: '监督人员', content: '湖墅街道物业管理科\n业主代表：陈慕华、方志平' },
  ],
})

/** Returns a schedule that was written by hand. Its groups are empty or lack fields, as they were once sent. */
export const freeSchedule = (scheduleText: string, scheduleSwitch = true): SubjectSchedule => ({
  scheduleSwitch,
  modeType: 2,
  scheduleText,
  notice: null,
  otherList: null,
  callVote: { startDate: minute(4, '09:00') },
  site: { desc: '东门岗亭旁设投票箱' },
})
