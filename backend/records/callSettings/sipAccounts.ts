import type { SeatType } from '@/common/api/callSettings'
import { collection } from '../../collection'
import { displayNumbers } from './displayNumbers'

/** A seat from which a telephonist calls. */
export interface Seat {
  account: string
  password: string
  callChannel: SeatType
  displayNum: string
  /** Code of the telephonist who has the seat; empty: the seat is free. */
  opCode: string
}

const telephonists = ['OP1001', '', 'OP1005', '', '', 'OP1007']

export const sipAccounts = collection<Seat>(() =>
  Array.from({ length: 30 }, (_, index) => ({
    account: `8${String(6001 + index)}`,
    password: `sip-${7310 + index * 17}`,
    callChannel: index % 5 < 4 ? 6 : 8,
    displayNum: displayNumbers[index % 10].displayNum,
    opCode: telephonists[index] ?? '',
  })),
)
