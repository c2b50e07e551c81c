// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { effectScope, reactive, watch } from 'vue'
import { requestClient } from '@/common/utils/request'
import { phone } from '@/device/browser/phone'
import { ask, isQuiet, lookAt, lookOfCall, navigateBack, navigateTo, onReturn, pageStack, pressBackKey } from '@/runtime'
import { topPage, useLoaders } from '@/runtime/stack'
import { openPage, settle, waiting } from '@/runtime/testing/openPage'
import { shownToast } from '@/runtime/toast'
import { needed } from './renewal'
import { cannotTell } from './attempts'
import { type Change, useChange } from './useChange'

vi.mock('@/runtime', async (load) => ({ ...(await load<typeof import('@/runtime')>()), ask: vi.fn() }))

const refused = { code: '2001' }

test('while one change is under way, no other is sent; a failure frees the page', async () => {
  const { change } = await openPage(useChange)
  const call = waiting<void>()
  const first = change({ call: () => call.promise })
  const other = vi.fn(() => Promise.resolve())
  expect(await change({ call: other })).toBe(false)
  call.fail()
  expect(await first).toBe(false)
  expect(await change({ call: other })).toBe(true)
  expect(other).toHaveBeenCalledOnce()
})

test.each([
  ['a refusal without words', { code: '2001' }, '服务调用失败'],
  ['a lost response', { __isNetworkError: true, errMsg: 'request:fail' }, '网络异常，请检查网络后重试'],
  ['a reason that the user has been told already', { code: '2001', msg: '余额不足', __toastHandled: true }, undefined],
])('a change never fails in silence: %s', async (_kind, failure, said) => {
  const { change } = await openPage(useChange)
  shownToast.value?.gone()
  await change({ call: () => Promise.reject(failure) })
  expect(shownToast.value?.text).toBe(said)
})

test('a change sends the content that the page showed at the tap', async () => {
  const { change } = await openPage(useChange)
  const form = reactive({ name: '三期', tags: ['甲'] })
  const question = waiting<boolean>()
  const call = vi.fn(() => Promise.resolve())
  const done = change({ send: form, ask: () => question.promise, call })
  form.name = '四期'
  form.tags.push('乙')
  question.answer(true)
  await done
  expect(call).toHaveBeenCalledWith({ name: '三期', tags: ['甲'] })
})

test('a declined question sends nothing and frees the page', async () => {
  const { change, lock } = await openPage(useChange)
  const call = vi.fn(() => Promise.resolve())
  expect(await change({ ask: () => Promise.resolve(false), call })).toBe(false)
  expect(call).not.toHaveBeenCalled()
  expect(lock.isFree).toBe(true)
})

test('after a change the page is locked until it has loaded again', async () => {
  const { change, lock } = await openPage(useChange)
  const tooEarly = lock.beginLoad()
  await change({ call: () => Promise.resolve(), reload: () => Promise.resolve(false) })
  await settle()
  tooEarly()
  expect(lock.isFree).toBe(false)
  lock.beginLoad()()
  expect(lock.isFree).toBe(true)
})

test('below its success page a form never sends again, and closes when the user returns to it', async () => {
  const { change, lock } = await openPage(useChange)
  const call = vi.fn(() => Promise.resolve())
  await change({ call, open: () => Promise.resolve() })
  expect(await change({ call })).toBe(false)
  expect(call).toHaveBeenCalledOnce()
  const open = pageStack().length
  await lock.closePage()
  expect([lock.closePage(), pageStack().length]).toEqual([undefined, open - 1])
})

test('a sent form closes if the user goes back while the success page is opening', async () => {
  await openPage(() => undefined)
  const below = pageStack().length
  const { change } = await openPage(useChange)
  useLoaders({}, () => new Promise(() => undefined))
  await change({ call: () => Promise.resolve(), open: () => navigateTo('/pages/user/settings/settings') })
  await settle()
  pressBackKey()
  await vi.waitFor(() => expect(pageStack()).toHaveLength(below))
})

test('a sent form closes if another page was opening at that time, and failed to open', async () => {
  await openPage(() => undefined)
  const below = pageStack().length
  const { change } = await openPage(useChange)
  const script = waiting<never>()
  useLoaders({}, () => script.promise)
  const opening = navigateTo('/pages/user/issue/issue').catch(() => 'failed')
  const open = vi.fn(() => Promise.resolve())
  await change({ call: () => Promise.resolve(), open })
  await settle()
  script.fail()
  expect(await opening).toBe('failed')
  await vi.waitFor(() => expect(pageStack()).toHaveLength(below))
  expect(open).not.toHaveBeenCalled()
})

test.each<[string, (call: { answer(): void }) => Promise<unknown> | void]>([
  ['by itself', (call) => call.answer()],
  [
    'when the user goes back earlier',
    async (call) => {
      call.answer()
      await settle()
      pressBackKey()
    },
  ],
  [
    'when the user had gone back before the response',
    async (call) => {
      await navigateBack()
      call.answer()
    },
  ],
  [
    'when the user had opened the form once more',
    async (call) => {
      await navigateBack()
      await openPage(() => undefined)
      call.answer()
    },
  ],
  [
    'when the user returns from a page that lay above them at the response, and not before',
    async (call) => {
      await openPage(() => undefined)
      const depth = pageStack().length
      call.answer()
      await new Promise((resolve) => setTimeout(resolve, 100))
      expect(pageStack()).toHaveLength(depth)
      await navigateBack()
    },
  ],
  [
    'when the success page closes',
    async (call) => {
      call.answer()
      await settle()
      await openPage(() => undefined)
      await navigateBack()
    },
  ],
])('pages that were filled in for one change close together: %s', async (_how, move) => {
  await openPage(() => undefined)
  const depth = pageStack().length
  const call = waiting<void>()
  await openPage(() => undefined)
  await openPage(() => undefined)
  const { change } = await openPage(useChange)
  const done = change({ call: () => call.promise, leave: 3, leaveIn: 50 })
  await move(call)
  await done
  await vi.waitFor(() => expect(pageStack()).toHaveLength(depth))
})

const loadAgain = vi.fn()

test.each<[string, () => Promise<unknown>]>([
  ['left', () => navigateBack()],
  ['covered', () => openPage(() => onReturn(loadAgain))],
])('when the page of a change was %s before the response, the page on top loads again and nothing opens above it', async (_name, move) => {
  const open = vi.fn(() => Promise.resolve())
  const call = waiting<void>()
  await openPage(() => onReturn(loadAgain))
  const { change } = await openPage(useChange)
  const done = change({ call: () => call.promise, open })
  await move()
  loadAgain.mockClear()
  call.answer()
  await done
  expect(loadAgain).toHaveBeenCalledOnce()
  expect(open).not.toHaveBeenCalled()
})

const lost = { __isNetworkError: true }
/** Sends a form whose response gets lost, as does the response of any look-up after it. */
async function unanswered<Found>(lookUp: 'askUser' | (() => Promise<Found>), options: Partial<Change<string, unknown, Found>> = {}) {
  const call = vi.fn((_sent: string) => Promise.resolve<unknown>('made')).mockRejectedValueOnce(lost)
  const { change, lock } = await openPage(useChange)
  const cannotAsk = () => Promise.reject(lost)
  const submit = (send: string, findOutcome: typeof lookUp) => change({ ...options, send, call, findOutcome })
  expect(await submit('三期', lookUp === 'askUser' ? lookUp : cannotAsk)).toBe(false)
  expect(lock.isFree).toBe(true)
  return { call, submit: (send: string) => submit(send, lookUp) }
}

test('a page whose change got no response loads again: the server may have made the change', async () => {
  loadAgain.mockClear()
  const { change } = await openPage(() => {
    onReturn(loadAgain)
    return useChange()
  })
  await change({ call: () => Promise.reject(refused) })
  expect(loadAgain).not.toHaveBeenCalled()
  await change({ call: () => Promise.reject(lost) })
  expect(loadAgain).toHaveBeenCalledOnce()
})

test('after a lost response the record on the server counts as the response', async () => {
  const changed = vi.fn()
  const { call, submit } = await unanswered(() => Promise.resolve({ code: 'A1' }), { changed })
  expect(await submit('三期')).toBe(true)
  expect(call).toHaveBeenCalledOnce()
  expect(changed).toHaveBeenCalledWith({ code: 'A1' }, '三期')
})

test.each([
  ['the change was made', { code: 'A1' }, '新增成功'],
  ["the change wasn't made", undefined, '网络异常，请检查网络后重试'],
])('after a lost response the user is told only the outcome, once it is known: %s', async (_what, found, text) => {
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  const { change } = await openPage(useChange)
  const said: (string | undefined)[] = []
  const stop = watch(shownToast, (shown) => shown && said.push(shown.text), { flush: 'sync' })
  const call = async () => {
    await lookAt(async () => 'still free')
    return requestClient.post('/a')
  }
  await change<undefined, unknown>({ call, findOutcome: async () => found, done: '新增成功' })
  expect(said).toEqual([text])
  stop()
  vi.unstubAllGlobals()
})

test('edits of colleagues meanwhile create no second record', async () => {
  const { call, submit } = await unanswered(() => Promise.resolve({ code: 'A1' }), { renew: async (sent) => `${sent}，同事改过` })
  expect(await submit('三期，同事改过')).toBe(true)
  expect(call).toHaveBeenCalledOnce()
})

test('edits since a lost response are never dropped', async () => {
  const lookUp = () => Promise.resolve({ code: 'A1' })
  const second = await unanswered(lookUp)
  expect(await second.submit('四期')).toBe(true)
  expect(second.call.mock.calls).toEqual([['三期'], ['四期']])

  const replaces = vi.fn(() => Promise.resolve())
  const replaced = await unanswered(lookUp, { replaces })
  expect(await replaced.submit('四期')).toBe(true)
  expect(replaces).toHaveBeenCalledWith({ code: 'A1' }, '四期', expect.anything())
  expect(replaced.call).toHaveBeenCalledOnce()
})

test("while the server can't be asked, the form stays; a missing record is sent again", async () => {
  const lookUp = vi.fn(() => Promise.resolve<string | undefined>(undefined)).mockRejectedValueOnce(lost)
  const { call, submit } = await unanswered(lookUp)
  expect([await submit('三期'), call.mock.calls.length]).toEqual([false, 1])
  expect([await submit('三期'), call.mock.calls.length]).toEqual([true, 2])
})

test.each([
  ['the server has no such request', 'askUser'],
  ["the earlier records aren't known", () => Promise.reject(cannotTell)],
] as const)('if no request can tell the outcome, the user decides whether to send again: %s', async (_why, lookUp) => {
  const { call, submit } = await unanswered<string>(lookUp)
  vi.mocked(ask).mockResolvedValueOnce('cancel')
  expect([await submit('三期'), call.mock.calls.length]).toEqual([false, 1])
  vi.mocked(ask).mockResolvedValueOnce('confirm')
  expect([await submit('三期'), call.mock.calls.length]).toEqual([true, 2])
  expect(ask).toHaveBeenCalledWith('上次提交可能已成功，确定再次提交吗？')
})

test('without a network, only changes that stay on the phone are made', async () => {
  const { change, lock } = await openPage(useChange)
  phone.network = 'none'
  const call = vi.fn(() => Promise.resolve())
  expect([await change({ call }), lock.isFree, call.mock.calls.length]).toEqual([false, true, 0])
  expect(shownToast.value?.text).toBe('网络连接不可用！')
  expect(await change({ call, onPhone: true })).toBe(true)
  phone.network = 'wifi'
})

test('the app looks at the present state right before the request', async () => {
  const { change } = await openPage(useChange)
  const call = vi.fn((_sent: string) => Promise.resolve())
  const reload = vi.fn(() => Promise.resolve())
  const attempt = (renew: () => Promise<string | false>, check?: () => string) => change({ send: '旧', renew, check, call, reload })
  expect(await attempt(() => Promise.resolve(false))).toBe(false)
  expect([call.mock.calls.length, reload.mock.calls.length]).toEqual([0, 1])
  const check = vi
    .fn(() => '')
    .mockReturnValueOnce('')
    .mockReturnValueOnce('已锁定')
  expect(await attempt(() => Promise.resolve('新'), check)).toBe(false)
  expect(call).not.toHaveBeenCalled()
  expect(await attempt(() => Promise.reject(lost))).toBe(true)
  expect(call).toHaveBeenCalledWith('旧')
})

// After 15 seconds a look ends by itself.
test.each([
  ['a form is sent with the known data', (renew: () => Promise<string>) => renew, 1],
  ['a payment is not sent', needed, 0],
])('a look without a response ends when the user goes back: %s', { timeout: 10_000 }, async (_what, kind, calls) => {
  await openPage(() => undefined)
  const { change } = await openPage(useChange)
  const call = vi.fn(() => Promise.resolve())
  const hangs = () => lookOfCall()!.during(() => new Promise<string>(() => undefined))
  const done = change({ send: '旧', renew: kind(hangs), call })
  await settle()
  await navigateBack()
  expect([await done, call.mock.calls.length]).toEqual([calls === 1, calls])
})

test('a decision is not sent if the look gets no response, and the user is told', async () => {
  const { change, lock } = await openPage(useChange)
  const call = vi.fn(() => Promise.resolve())
  const attempt = (failure: unknown) => change({ send: '旧', renew: needed(() => Promise.reject(failure)), call })
  for (const [failure, said] of [
    [lost, '未能获取最新信息，本次操作未提交，请重试'],
    [{ statusCode: 503, msg: '服务调用失败' }, '未能获取最新信息，本次操作未提交，请重试'],
    [{ statusCode: 429, msg: '服务调用失败' }, '未能获取最新信息，本次操作未提交，请重试'],
  ]) {
    shownToast.value?.gone()
    expect([await attempt(failure), lock.isFree, shownToast.value?.text]).toEqual([false, true, said])
  }
  expect(call).not.toHaveBeenCalled()
})

test.each([500, 502, 503, 504])('a server that fails with %i may have made the change all the same', async (statusCode) => {
  const { change } = await openPage(useChange)
  const call = vi.fn(() => Promise.reject({ statusCode, msg: '服务调用失败' }))
  expect(await change({ send: '付款', call, findOutcome: async () => ({ code: 'A1' }) })).toBe(true)
  expect(call).toHaveBeenCalledOnce()
})

test('an error in `changed` does not turn the change into a failure', async () => {
  const { change } = await openPage(useChange)
  const log = vi.spyOn(console, 'error').mockReturnValue()
  const fault = new Error('no such row')
  const isMade = await change({
    call: () => Promise.resolve(),
    changed() {
      throw fault
    },
    done: '支付成功',
  })
  expect([isMade, shownToast.value?.text, log.mock.calls[0]?.[1]]).toEqual([true, '支付成功', fault])
  log.mockRestore()
})

test('after a refusal the page loads again while the user reads the reason', async () => {
  const { change } = await openPage(useChange)
  const reload = vi.fn(() => Promise.reject(new Error('no load')))
  await change({ call: () => Promise.reject({ code: '2001', msg: '已审核' }), reload })
  expect(reload).toHaveBeenCalledOnce()
  expect(shownToast.value?.text).toBe('已审核')
})

test('a tap on a stale page loads the page first', async () => {
  const { change } = await openPage(useChange)
  const reload = vi.fn(() => Promise.resolve<unknown>(true)).mockResolvedValueOnce(false)
  const call = vi.fn(() => Promise.resolve())
  await change({ call, reload })
  await settle()
  expect([await change({ call, reload }), reload.mock.calls.length, call.mock.calls.length]).toEqual([false, 2, 1])
  expect(await change({ call, reload })).toBe(true)
})

test('a tap on a stale page loads up to twice, and the user is told only of the second failure', async () => {
  const { change } = await openPage(useChange)
  const isTold: boolean[] = []
  const reload = async () => {
    isTold.push(!isQuiet())
    return false
  }
  const call = () => Promise.resolve()
  await change({ call, reload })
  await settle()
  await change({ call, reload })
  expect(isTold).toEqual([false, false, true])
})

test('while a stale page loads at a tap, the way back stays free', async () => {
  const { change, catchUp } = await openPage(useChange)
  const load = waiting<boolean>()
  const reload = vi.fn(() => load.promise).mockResolvedValueOnce(false)
  await change({ call: () => Promise.resolve(), reload })
  await settle()
  const caughtUp = catchUp()
  expect(topPage()!.busyCalls).toEqual([expect.objectContaining({ mask: true, sparesArrow: true })])
  load.answer(true)
  await caughtUp
})

test('a tap for something else ends the success toast, even if the tap only opens a form', async () => {
  const { change, catchUp } = await openPage(useChange)
  await change({ call: () => Promise.resolve(), reload: () => Promise.resolve(false), done: '添加成功' })
  await settle()
  expect(shownToast.value?.text).toBe('添加成功')
  await catchUp()
  expect(shownToast.value).toBeUndefined()
})

test('a failure shows at once, even over the toast of an earlier success', async () => {
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  // The toast of such a failure shows only once in 2.5 s.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 2500 })
  const { change } = await openPage(useChange)
  await change({ call: () => Promise.resolve(), done: '发送成功' })
  await change({ call: () => requestClient.post('/a') })
  expect(shownToast.value?.text).toBe('网络异常，请检查网络后重试')
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('after a success the next record takes one tap, and the same change is not made again', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true })
  // A dialog changes the data of its page by a `useChange` of its own.
  const [page, dialog] = await openPage(() => [useChange(), useChange()])
  const call = vi.fn((_code: string) => Promise.resolve())
  const reload = vi.fn(() => Promise.resolve())
  const remove = (code: string, { change } = page!) => change({ recordKey: code, send: code, call, reload, reloadIn: 1500 })
  await remove('甲')
  expect(await remove('甲', dialog)).toBe(false)
  expect(reload).toHaveBeenCalledOnce()
  await remove('乙')
  expect(await Promise.all([remove('丙', dialog), remove('丙', dialog)])).toEqual([true, false])
  expect(call.mock.calls).toEqual([['甲'], ['乙'], ['丙']])

  // The taps have already reloaded the page after the first two changes. When the delay is over, only the third change needs a reload.
  expect(reload).toHaveBeenCalledTimes(2)
  vi.advanceTimersByTime(1500)
  await settle()
  expect(reload).toHaveBeenCalledTimes(3)
  vi.useRealTimers()
})

test('a second tap on the button of a record that was just handled loads the page at once, and only once', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true })
  const { change, wasJustMade } = await openPage(useChange)
  const reload = vi.fn(() => Promise.resolve())
  await change({ recordKey: '甲', call: () => Promise.resolve(), reload, reloadIn: 1500 })
  expect(wasJustMade('乙')).toBe(false)
  expect(reload).not.toHaveBeenCalled()
  expect([wasJustMade('甲'), wasJustMade('甲')]).toEqual([true, true])
  await settle()
  expect(wasJustMade('甲')).toBe(false)
  vi.advanceTimersByTime(1500)
  await settle()
  expect(reload).toHaveBeenCalledOnce()
  vi.useRealTimers()
})

test.each<string>(['甲', 7 as never])('another decision on the same record takes one tap: %s', async (recordKey) => {
  const { change } = await openPage(useChange)
  const call = vi.fn((_decision: string) => Promise.resolve())
  const decide = (decision: string) => change({ recordKey, send: decision, call, reload: () => Promise.resolve(), reloadIn: 1500 })
  expect([await decide('待定'), await decide('通过'), await decide('通过')]).toEqual([true, true, false])
  expect(call.mock.calls).toEqual([['待定'], ['通过']])
})

test.each<[string, number, () => Promise<unknown>]>([
  ['is asked', 1, () => Promise.resolve()],
  ['is not asked above another page', 0, () => openPage(() => undefined)],
])('a question that waits for the page to load %s', async (_what, asked, move) => {
  const { change } = await openPage(useChange)
  const load = waiting<void>()
  const call = () => Promise.resolve()
  await change({ call, reload: () => load.promise, reloadIn: 1500 })
  const question = vi.fn(() => Promise.resolve(true))
  const done = change({ send: '乙', ask: question, call })
  expect(topPage()!.busyCalls, 'no other tap comes between').toHaveLength(1)
  await move()
  load.answer()
  expect([await done, question.mock.calls.length]).toEqual([asked > 0, asked])
})

test('after a refused creation the server is not asked for the record', async () => {
  const { change } = await openPage(useChange)
  const findOutcome = vi.fn()
  expect(await change({ call: () => Promise.reject(refused), findOutcome })).toBe(false)
  expect(findOutcome).not.toHaveBeenCalled()
})

test('a page loads again even if the dialog that changed its data has closed', async () => {
  const reload = vi.fn(() => Promise.resolve())
  const scope = effectScope()
  const { change } = await openPage(() => scope.run(useChange)!)
  await change({ call: () => Promise.resolve(), reload, reloadIn: 60_000 })
  expect(reload).not.toHaveBeenCalled()
  scope.stop()
  expect(reload).toHaveBeenCalledOnce()
})
