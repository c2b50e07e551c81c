import { createHash } from 'node:crypto'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import type { RoleCode } from './roles'

/**
 * An account with which a person logs in. `login` is the phone number that is typed at the login. `phone` is the number that the app
 * shows in the account; it is empty if no number has been bound yet.
 */
export interface User {
  opId: number
  opCode: string
  login: string
  phone: string
  name: string
  nick: string
  avatar: string
  /** Digest of the password, as the clients send it. */
  password: string
  orgId: number
  /** True if the user acts for an organisation, false for a volunteer. */
  opMode: boolean
  role: RoleCode
  /** `opId` of the person's first account, if this is a further account. */
  firstAccount?: number
  /** Devices from which the user may log in; undefined: any device. */
  devices?: string[]
  wechatId?: string
  appleId?: string
  /** `opId` of the account that has taken over this account's Apple login. The call `/sec/login/ma/switch` logs the user in there. */
  boundTo?: number
}

export const digest = (text: string | Uint8Array) => createHash('md5').update(text).digest('hex')

const password = digest('abc12345')

export const users = collection<User>(() => [
  person(1, '沈嘉宁', {
    role: 'all',
    avatar: demoFile('avatar.svg'),
    wechatId: 'known',
    appleId: 'known',
  }),
  person(2, '周启航', {
    role: 'volunteer',
    opMode: false,
    avatar: demoFile('avatar-2.svg'),
  }),
  person(3, '沈嘉宁', {
    role: 'all',
    avatar: demoFile('avatar.svg'),
    firstAccount: 1001,
    orgId: 2002,
    devices: [],
    wechatId: 'device',
    appleId: 'device',
  }),
  person(4, '林初', { role: 'empty' }),
  person(5, '顾明远', { role: 'some', avatar: demoFile('avatar-3.svg') }),
  person(6, '方志平', { role: 'refused', avatar: demoFile('avatar-2.svg') }),
  person(7, '欧阳静怡', { role: 'reader', avatar: demoFile('avatar-3.svg') }),
  person(8, '何田', { role: 'volunteer', opMode: false, phone: '', appleId: 'new' }),
  newUser({
    opId: 1010,
    login: '13800000010',
    name: '沈嘉宁',
    password,
    avatar: demoFile('avatar.svg'),
    firstAccount: 1001,
    orgId: 2006,
    opMode: true,
  }),
])

function person(number: number, name: string, given: Partial<User> & { role: RoleCode }): User {
  return newUser({ opId: 1000 + number, login: `1380000000${number}`, name, password, opMode: true, ...given })
}

export function newUser(given: Pick<User, 'opId' | 'login' | 'name' | 'password'> & Partial<User>): User {
  return {
    opCode: `OP${given.opId}`,
    phone: given.login,
    nick: given.name,
    avatar: '',
    orgId: 2001,
    opMode: false,
    role: 'volunteer',
    ...given,
  }
}

const personOf = ({ opId, firstAccount = opId }: User) => firstAccount

/** Returns all accounts of the same person, such as an account for each organisation. */
export const accountsOfPerson = (user: User) => users.filter((other) => personOf(other) === personOf(user))

export const userByLogin = (phone: unknown) => users.find(({ login }) => login === String(phone ?? '').trim())

export const maskPhone = (phone: string) => phone.replace(/^(\d{3})\d{4}(\d{4})$/, '$1****$2')
