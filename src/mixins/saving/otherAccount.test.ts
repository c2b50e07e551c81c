// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { doubtPerson, notePersonSwitch, setToken } from '@/common/utils/session'
import { openPage } from '@/runtime/testing/openPage'
import { shownToast } from '@/runtime/toast'
import { useChange } from './useChange'

/**
 * Holds the last path segment of each request, in order: '/save' is noted as 'save'.
 */
const sent: string[] = []
/**
 * Runs inside the mocked request, once its address is noted and before it answers, so that a test
 * can switch the account in between.
 */
let whileAnswering = () => {}
// Vitest hoists this call above the imports. That works because `sent` and `whileAnswering` are
// read only when a request is made.
vi.mock('@/device/http', () => ({
  async httpRequest({ url }: { url: string }) {
    sent.push(url.replace(/^.*\//, ''))
    whileAnswering()
    return { statusCode: 200, data: { code: '0000', msg: '', data: 'X1' } }
  },
}))
const { requestClient } = await import('@/common/utils/request')

const others = [
  ['the next login', () => setToken('next')],
  ['another account of this login', notePersonSwitch],
] as const

beforeEach(() => {
  sent.length = 0
  whileAnswering = () => {}
  setToken('first')
  shownToast.value?.gone()
})

test.each(others)('the rest of a change is not sent for %s, and the user is told', async (_who, takeOver) => {
  const { change } = await openPage(useChange)
  const changed = vi.fn()
  async function call() {
    const { data } = await requestClient.get('/code')
    return requestClient.post('/save', { data })
  }
  // The switch happens during the request for the code, so the save after it never goes out. As
  // one request was already sent, the message asks to check the earlier operation, not just to
  // reopen the page.
  whileAnswering = takeOver
  expect(await change({ call, changed })).toBe(false)
  expect([sent, changed.mock.calls, shownToast.value?.text]).toEqual([['code'], [], '账号已变更，请确认之前的操作是否完成'])
})

test.each(others)('a form begun before is not sent for %s', async (_who, takeOver) => {
  const { change } = await openPage(useChange)
  takeOver()
  expect(await change({ call: () => requestClient.post('/save') })).toBe(false)
  expect([sent, shownToast.value?.text]).toEqual([[], '账号已变更，请重新打开此页面'])
  // Must follow the check of `sent`, because `byAnyone` lets this change go out from the same
  // page.
  expect(await change({ byAnyone: true, call: () => requestClient.post('/save') })).toBe(true)
})

test.each(others)('a change is not sent for %s if the account was switched during the question', async (_who, takeOver) => {
  const { change } = await openPage(useChange)
  async function ask() {
    // The user agrees, yet nothing may be sent: a check of the account made only before the
    // question would miss this switch.
    takeOver()
    return true
  }
  expect(await change({ ask, call: () => requestClient.post('/save') })).toBe(false)
  expect([sent, shownToast.value?.text]).toEqual([[], '账号已变更，请重新打开此页面'])
})

test('a switch that the server refuses changes nothing', async () => {
  const { change } = await openPage(useChange)
  // The second call runs the function that the first returns, which takes the noted switch back.
  notePersonSwitch()()
  expect(await change({ call: () => requestClient.post('/save') })).toBe(true)
})

test('after a switch without a response, nothing is sent until the app knows the present account', async () => {
  const { change } = await openPage(useChange)
  const save = () => change({ call: () => requestClient.post('/save') })
  doubtPerson(() => Promise.reject({ __isNetworkError: true }))
  expect(await save()).toBe(false)
  // Now the lookup gets a response but notes a switch, so the page opened before it still can't
  // save.
  doubtPerson(async () => void notePersonSwitch())
  expect(await save()).toBe(false)
  expect(sent).toEqual([])
  doubtPerson(async () => undefined)
})
