import { randomUUID } from 'node:crypto'
import type { VisitRecord } from '@/common/api/pollElectors'
import { collection } from '../../collection'
import { now } from '../../time'
import type { User } from '../account/users'
import { contactsOfToday } from '../calls/contactsOfToday'
import { demoHistory } from './demoHistories'
import { electors, type Elector } from './electors'

/** A contact with an elector. */
export interface Visit extends Omit<VisitRecord, 'visitTypeText' | 'visitResultText' | 'channelTxt'> {
  code: string
  subjectCode: string
  electorCode: string
  opCode: string
  visitType: number
  visitDate: string
  /** Result of the visit; `outcomeTexts` has the texts. */
  result: number
  /** Length of a call. */
  minutes?: number
  /** Codes of the phrases in the remark. */
  remarkTags: string[]
}

export type VisitPlan = Pick<Visit, 'visitType' | 'result'> & Partial<Visit>

/** Visits to all electors, the earliest first. */
export const visits = collection<Visit>(() =>
  electors
    .flatMap((elector, index) =>
      [...(demoHistory(elector, index).visits ?? []), ...contactsOfToday(elector.subjectCode, elector.household)].map((visit, place) =>
        newVisit(elector, { code: `V${index}-${place}`, ...visit }),
      ),
    )
    .sort((one, other) => one.visitDate.localeCompare(other.visitDate)),
)

const newVisit = ({ code, subjectCode, household }: Elector, given: VisitPlan): Visit => ({
  code: `V${randomUUID().slice(0, 8)}`,
  subjectCode,
  electorCode: code,
  houseName: household.houseName,
  opCode: '',
  opName: '',
  visitDate: now(),
  remark: '',
  remarkTags: [],
  ...given,
})

export const addVisit = (elector: Elector, { opCode, name: opName }: User, given: VisitPlan): void =>
  void visits.push(newVisit(elector, { opCode, opName, ...given }))

export const visitTypes = ['', '电话拜访', '邮寄', '上门拜访', '短信', '网络', '系统']

/** Names of the channels. "P008" makes its calls automatically, and its recordings arrive without help from staff. */
export const channels: Record<string, string> = {
  P001: '线上投票',
  P002: '上门服务',
  P003: '电话服务',
  P004: '通知服务',
  P005: '后台录入',
  P008: '智能外呼',
}
export const channelOfType = ['', 'P003', 'P004', 'P002', 'P004', 'P001', 'P005']
