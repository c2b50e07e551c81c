// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { freshApp, reply, shownText, type FakeServer } from '@/common/testing/freshApp'

let server: FakeServer
let auth: typeof import('@/common/utils/auth')
let session: typeof import('@/common/utils/session')
let identity: typeof import('./identitySwitch')
let enter: ReturnType<typeof vi.fn<() => void>>

const [former, chosen, other] = [1, 3, 10]
/** Whom the login stands for on the server. undefined: it can't be asked. */
let present: number | undefined
const lost = { __isNetworkError: true }
const refused = { code: '2001', msg: '账号已停用' }
const asked = () => server.requests.length

beforeEach(async () => {
  vi.useFakeTimers()
  server = freshApp()
  server.answer = () => {
    if (!present) throw { errMsg: 'request:fail' }
    return reply({ userInfo: { opId: present, phone: '13800000001', avatar: '' } })
  }
  auth = await import('@/common/utils/auth')
  session = await import('@/common/utils/session')
  identity = await import('./identitySwitch')
  enter = vi.fn<() => void>()
  auth.setToken('same')
  present = former
  await auth.readUser()
  server.requests.length = 0
})

/** As a change does it. `now`: for whom the server works then. */
async function choose(failure?: object, now = present) {
  const call = async () => {
    present = now
    if (failure) throw failure
  }
  await identity.switchIdentity(call, enter).catch(identity.switchFailed)
}
const later = () => vi.advanceTimersByTimeAsync(3000)
const isDoubted = async () => Boolean((await import('@/runtime')).getStorage('identitySwitch'))

test.each([
  ['is made', () => choose(undefined, chosen), chosen],
  ['is refused', () => choose(refused), former],
  ['gets no answer and was made', () => choose(lost, chosen).then(later), chosen],
  ['gets no answer and was not made', () => choose(lost).then(later), former],
  [
    'is refused after one that got no answer and was made',
    () =>
      choose(lost, chosen)
        .then(() => choose(refused))
        .then(later),
    chosen,
  ],
  [
    'is refused after one that got no answer and was not made',
    () =>
      choose(lost)
        .then(() => choose(refused))
        .then(later),
    former,
  ],
  ['is made after one that got no answer', () => choose(lost, chosen).then(() => choose(undefined, other)), other],
])('a switch that %s: what was begun before goes on for the former account only', async (_what, happens, opId) => {
  const stillHere = session.samePerson()
  await happens()
  expect([auth.getUserInfo()?.opId, stillHere(), session.samePerson()(), await isDoubted()]).toEqual([opId, opId === former, true, false])
  const soFar = asked()
  await later()
  expect(asked()).toBe(soFar)
})

test('while nobody knows who the user is the app asks on, and before each change; the former account is not gone on with', async () => {
  await choose(lost, chosen)
  present = undefined
  await later()
  await later()
  expect([asked(), enter.mock.calls.length, await isDoubted()]).toEqual([2, 0, true])
  await expect(session.knowPerson()).rejects.toMatchObject(lost)
  const begunInDoubt = session.samePerson()
  present = chosen
  await session.knowPerson()
  expect([begunInDoubt(), enter.mock.calls.length, await isDoubted(), await shownText()]).toEqual([false, 1, false, '切换成功'])
})

test('while another switch is on its way, nobody asks what came of the first', async () => {
  await choose(lost)
  const begunInDoubt = session.samePerson()
  let answer!: () => void
  const second = identity.switchIdentity(() => new Promise<void>((resolve) => (answer = resolve)), enter)
  await later()
  await session.knowPerson()
  expect([asked(), begunInDoubt(), await isDoubted()]).toEqual([0, false, true])
  present = other
  answer()
  await second
  expect(auth.getUserInfo()?.opId).toBe(other)
})

test('a login that has come meanwhile is not asked about', async () => {
  await choose(lost, chosen)
  auth.setToken('next')
  await later()
  expect([asked(), enter.mock.calls.length]).toEqual([0, 0])
})

test('where the server has switched and tells nobody to whom, a new login is wanted', async () => {
  const call = async () => void (present = undefined)
  await expect(identity.switchIdentity(call, enter)).rejects.toBeTruthy()
  expect(await shownText()).toBe('请重新登录')
  await later()
  expect([auth.getToken(), auth.getUserInfo()]).toEqual(['', undefined])
})
