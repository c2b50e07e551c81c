// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { freshApp, reply, shownText, type FakeServer } from '@/common/testing/freshApp'

/**
 * Filled by dynamic imports in `beforeEach`, after `freshApp()`: the switch keeps its state in
 * module variables, which a static import would share between the tests.
 */
let server: FakeServer
let auth: typeof import('@/common/utils/auth')
let session: typeof import('@/common/utils/session')
let identity: typeof import('./identitySwitch')
let enter: ReturnType<typeof vi.fn<() => void>>

const [former, chosen, other] = [1, 3, 10]
/** Account of the login on the server. undefined: the server can't be reached. */
let present: number | undefined
/**
 * `lost` leaves the outcome of a switch unknown, while `refused` settles it, unless an earlier
 * switch is still in doubt.
 */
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

/** Switches the account as a change does. `now`: account of the login after the switch. */
async function choose(failure?: object, now = present) {
  // The account changes before the failure is thrown, so `choose(lost, chosen)` stands for a
  // switch that the server made although its response got lost.
  const call = async () => {
    present = now
    if (failure) throw failure
  }
  await identity.switchIdentity(call, enter).catch(identity.switchFailed)
}
/**
 * Passes the 3000 ms after which the app asks for the account again.
 */
const later = () => vi.advanceTimersByTimeAsync(3000)
const isDoubted = async () => Boolean((await import('@/runtime')).getStorage('identitySwitch'))

// A refusal that follows a lost response settles nothing: `isSecond` keeps the state unknown, and
// the account that the server names 3 seconds later decides between `chosen` and `former`.
test.each([
  ['is made', () => choose(undefined, chosen), chosen],
  ['is refused', () => choose(refused), former],
  ['loses its response and was made', () => choose(lost, chosen).then(later), chosen],
  ['loses its response and was not made', () => choose(lost).then(later), former],
  [
    'is refused after one that lost its response and was made',
    () =>
      choose(lost, chosen)
        .then(() => choose(refused))
        .then(later),
    chosen,
  ],
  [
    'is refused after one that lost its response and was not made',
    () =>
      choose(lost)
        .then(() => choose(refused))
        .then(later),
    former,
  ],
  ['is made after one that lost its response', () => choose(lost, chosen).then(() => choose(undefined, other)), other],
])('a switch that %s: earlier work goes on only if the former account stays', async (_what, happens, opId) => {
  const stillHere = session.samePerson()
  await happens()
  expect([auth.getUserInfo()?.opId, stillHere(), session.samePerson()(), await isDoubted()]).toEqual([opId, opId === former, true, false])
  const soFar = asked()
  // Once the outcome is settled, no timer may send another request.
  await later()
  expect(asked()).toBe(soFar)
})

test('while the account is unknown, the app keeps asking, also before each change, and earlier work does not go on', async () => {
  await choose(lost, chosen)
  present = undefined
  await later()
  await later()
  // Each `later()` brings one failed request, which sets the next timer: two requests, no `enter`,
  // and the doubt remains.
  expect([asked(), enter.mock.calls.length, await isDoubted()]).toEqual([2, 0, true])
  await expect(session.knowPerson()).rejects.toMatchObject(lost)
  const begunInDoubt = session.samePerson()
  present = chosen
  // Finds the account without waiting for the timer. Work begun during the doubt still ends,
  // because `leaveFormer` notes another change of person.
  await session.knowPerson()
  expect([begunInDoubt(), enter.mock.calls.length, await isDoubted(), await shownText()]).toEqual([false, 1, false, '切换成功'])
})

test('while a second switch is pending, the app does not ask for the outcome of the first', async () => {
  await choose(lost)
  const begunInDoubt = session.samePerson()
  let answer!: () => void
  const second = identity.switchIdentity(() => new Promise<void>((resolve) => (answer = resolve)), enter)
  // The timer of the first switch fires here, but the state is `asked` by now, so `askServer`
  // returns before it sends a request.
  await later()
  await session.knowPerson()
  expect([asked(), begunInDoubt(), await isDoubted()]).toEqual([0, false, true])
  present = other
  answer()
  await second
  expect(auth.getUserInfo()?.opId).toBe(other)
})

test('after a new login the app does not ask for the outcome of the switch', async () => {
  await choose(lost, chosen)
  // The new token makes `stillHere()` false, so the timer just settles the state, without a
  // request or `enter`.
  auth.setToken('next')
  await later()
  expect([asked(), enter.mock.calls.length]).toEqual([0, 0])
})

test('if the switch is made but the new account can not be loaded, the user has to log in again', async () => {
  // The server makes the switch but can't be reached afterwards: `readUser` fails twice, then
  // `endLogin` logs out and throws.
  const call = async () => void (present = undefined)
  await expect(identity.switchIdentity(call, enter)).rejects.toBeTruthy()
  expect(await shownText()).toBe('请重新登录')
  await later()
  expect([auth.getToken(), auth.getUserInfo()]).toEqual(['', undefined])
})
