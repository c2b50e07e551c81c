import { collection } from '../../collection'
import { users } from '../account/users'

export interface Telephonist {
  userCode: string
  /** Empty if the telephonist never gave a name. */
  nick: string
  phone: string
}

/** Staff who call the owners for the service orders that are served by phone. */
export const telephonists = collection<Telephonist>(() => [
  ...users
    .filter(({ opCode }) => ['OP1001', 'OP1005'].includes(opCode))
    .map(({ opCode, nick, phone }) => ({ userCode: opCode, nick, phone })),
  { userCode: 'OP1101', nick: '迪丽娜尔·艾山', phone: '13800001101' },
  { userCode: 'OP1102', nick: '', phone: '13800001102' },
  { userCode: 'OP1103', nick: '陶然', phone: '13800001103' },
  { userCode: 'OP1104', nick: '司徒佩珊', phone: '13800001104' },
])
