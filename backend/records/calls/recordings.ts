import { collection } from '../../collection'
import { users } from '../account/users'
import type { ServiceOrder } from '../market/orders'
import { byPhone, contactsFor, type Contact } from '../orders/contacts'
import { visits } from '../electors/visits'

/** Staff who listen to recorded calls, for all service orders. */
export const supervisors = collection<{ userCode: string; nick: string; phone: string }>(() => [
  ...users
    .filter(({ opCode }) => ['OP1001', 'OP1005'].includes(opCode))
    .map(({ opCode, nick, phone }) => ({ userCode: opCode, nick, phone })),
  { userCode: 'OP1301', nick: '欧阳书宁', phone: '13800001301' },
  { userCode: 'OP1302', nick: '阿依古丽·买买提', phone: '13800001302' },
  { userCode: 'OP1303', nick: '程砚', phone: '13800001303' },
])

export interface Check {
  /** Code of the call. */
  code: string
  userCode: string
  /** 0 waits, 1 passed, 2 not passed. */
  status: number
}

/** Recordings that are assigned to a supervisor; all other recordings wait. */
export const checks = collection<Check>(() =>
  visits
    .filter(({ subjectCode, visitType }) => subjectCode === 'VS1201' && visitType === byPhone)
    .slice(0, 5)
    .map(({ code }, index) => ({ code, userCode: ['OP1005', 'OP1301'][index % 2], status: index ? 0 : 1 })),
)

/** Returns the recordings of an order. Every call is recorded, also an unanswered call. */
export const recordingsFor = (order: ServiceOrder): Recording[] =>
  contactsFor(order, byPhone).map((call) => ({ ...call, check: checks.find(({ code }) => code === call.code) }))

export interface Recording extends Contact {
  check?: Check
}
