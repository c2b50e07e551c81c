import type { VisitAppointment } from '@/common/api/advice'
import { now } from '../../time'
import { communityById } from '../communities/communities'
import { ownerNames } from '../communities/households'
import { electorByCode } from '../electors/electors'
import { meetings } from '../meetings/activities'
import { surveys } from '../surveys/surveys'

/** A return visit that was agreed on. */
export interface Appointment extends Omit<VisitAppointment, 'typeMsg' | 'statusMsg' | 'overdue' | 'appointTime' | 'activityTitle'> {
  activityCode: string
  /** Elector to visit; empty if the visit isn't for a single elector. */
  electorCode: string
  /** 1 by phone, 2 at the door. */
  type: number
}

export type AgreedVisit = Pick<Appointment, 'activityCode' | 'electorCode' | 'type' | 'appointDate' | 'content'>

const types = ['', '电话回访', '上门回访']
const states = ['', '待处理', '已挂起', '已完成', '已关闭']

export function newAppointment(
  agreed: AgreedVisit,
  given: Pick<Appointment, 'code' | 'createUserName' | 'targetName'> & Partial<Appointment>,
): Appointment {
  return { ...agreed, ...appointee(agreed.electorCode), sourceMsg: '上门拜访', createDate: now(), status: 1, ...given }
}

/** Returns the name and address that belong to an elector's code. */
function appointee(electorCode: string) {
  if (!electorCode) return { appointName: '', appointPlace: '' }
  const { household } = electorByCode(electorCode)
  return { appointName: ownerNames(household), appointPlace: `${communityById(household.communityId).name} ${household.houseName}` }
}

/** Returns an appointment as the app shows it. */
export function visitOf(appointment: Appointment): VisitAppointment {
  const { activityCode, type, status, appointDate } = appointment
  return {
    ...appointment,
    typeMsg: types[type],
    statusMsg: states[status],
    overdue: status === 1 && appointDate < now(),
    appointTime: appointDate.slice(11, 16),
    activityTitle: [...meetings, ...surveys].find(({ code }) => code === activityCode)?.title ?? '',
  }
}
