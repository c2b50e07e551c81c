// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { effectScope, reactive } from 'vue'
import { navigateBack, onReturn, pageStack, pressBackKey } from '@/runtime'
import { openPage, settle, waiting } from '@/runtime/testing/openPage'
import { shownToast } from '@/runtime/toast'
import { useChange } from './useChange'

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
  ['an answer that never came', { __isNetworkError: true, errMsg: 'request:fail' }, '网络异常，请检查网络后重试'],
  ['what has been said already', { code: '2001', msg: '余额不足', __toastHandled: true }, undefined],
])('a change never fails in silence: %s', async (_kind, failure, said) => {
  const { change } = await openPage(useChange)
  shownToast.value?.gone()
  await change({ call: () => Promise.reject(failure) })
  expect(shownToast.value?.text).toBe(said)
})

test('what is sent is what the page showed at the tap', async () => {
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

test('a refused question sends nothing and frees the page', async () => {
  const { change, lock } = await openPage(useChange)
  const call = vi.fn(() => Promise.resolve())
  expect(await change({ ask: () => Promise.resolve(false), call })).toBe(false)
  expect(call).not.toHaveBeenCalled()
  expect(lock.isFree).toBe(true)
})

test('after a change the page is locked until it shows what is new', async () => {
  const { change, lock } = await openPage(useChange)
  const tooEarly = lock.beginLoad()
  await change({ call: () => Promise.resolve(), reload: () => Promise.resolve(false) })
  await settle()
  tooEarly()
  expect(lock.isFree).toBe(false)
  lock.beginLoad()()
  expect(lock.isFree).toBe(true)
})

test('below its page of success a form never sends again, and closes when it is shown', async () => {
  const { change, lock } = await openPage(useChange)
  const call = vi.fn(() => Promise.resolve())
  await change({ call, open: () => Promise.resolve() })
  expect(await change({ call })).toBe(false)
  expect(call).toHaveBeenCalledOnce()
  expect([await lock.close(), lock.close()]).toEqual([undefined, undefined])
})

test.each<[string, (call: { answer(): void }) => Promise<unknown> | void]>([
  ['by itself', (call) => call.answer()],
  ['when the user turns back before', async (call) => {
    call.answer()
    await settle()
    pressBackKey()
  }],
  ['when the user had turned back before the answer', async (call) => {
    await navigateBack()
    call.answer()
  }],
  ['when the user had opened the form once more', async (call) => {
    await navigateBack()
    await openPage(() => undefined)
    call.answer()
  }],
  ['when the page of success closes', async (call) => {
    call.answer()
    await settle()
    await openPage(() => undefined)
    await navigateBack()
  }],
])('pages that were filled in for one change go together: %s', async (_how, move) => {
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
])('when its page was %s before the answer, the page on top loads again and nothing opens above it', async (_name, move) => {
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

test('a page whose change got no answer loads again: the server may have made it', async () => {
  loadAgain.mockClear()
  const { change } = await openPage(() => {
    onReturn(loadAgain)
    return useChange()
  })
  await change({ call: () => Promise.reject({ code: '2001' }) })
  expect(loadAgain).not.toHaveBeenCalled()
  await change({ call: () => Promise.reject(lost) })
  expect(loadAgain).toHaveBeenCalledOnce()
})

test.each([
  ['there is no second one', [true], true, 1],
  ['it isn\'t sent again when it is there by then', [false, true], false, 1],
  ['it is sent again when it isn\'t', ['failed', false], false, 2],
] as const)('a creation whose answer got lost: %s', async (_name, answers, isDone, calls) => {
  const { change } = await openPage(useChange)
  const call = vi.fn((_name: string) => Promise.reject(lost))
  const creates = vi.fn()
  for (const answer of answers) creates[answer === 'failed' ? 'mockRejectedValueOnce' : 'mockResolvedValueOnce'](answer)
  creates.mockResolvedValue(false)
  expect(await change({ send: '三期', call, creates })).toBe(isDone)
  if (!isDone) await change({ send: '三期', call, creates })
  expect(creates).toHaveBeenCalledWith('三期')
  expect(call).toHaveBeenCalledTimes(calls)
})

test('a refused creation was none: nobody asks for it', async () => {
  const { change } = await openPage(useChange)
  const creates = vi.fn()
  expect(await change({ call: () => Promise.reject({ code: '9999' }), creates })).toBe(false)
  expect(creates).not.toHaveBeenCalled()
})

test('where no list can tell, a creation without an answer leaves for the list', async () => {
  const { change, lock } = await openPage(useChange)
  const changed = vi.fn()
  expect(await change({ call: () => Promise.reject(lost), creates: true, changed, leave: true })).toBe(true)
  expect(shownToast.value?.text).toContain('可能已保存')
  expect(changed).not.toHaveBeenCalled()
  expect(lock.isFree).toBe(false)
})

test('a payment that a gateway gave no answer to is never sent again, and not called done', async () => {
  const { change, lock } = await openPage(useChange)
  const call = vi.fn(() => Promise.reject({ statusCode: 504, __toastHandled: true }))
  const pay = () => change({ call, creates: 'unsaid', done: '添加成功', leave: true })
  expect([await pay(), await pay()]).toEqual([true, false])
  expect(call).toHaveBeenCalledOnce()
  expect(shownToast.value?.text).not.toBe('添加成功')
  expect(lock.isFree).toBe(false)
})

test('a page loads again also when the dialog that changed it has closed', async () => {
  const reload = vi.fn(() => Promise.resolve())
  const scope = effectScope()
  const { change } = await openPage(() => scope.run(useChange)!)
  await change({ call: () => Promise.resolve(), reload, reloadIn: 60_000 })
  expect(reload).not.toHaveBeenCalled()
  scope.stop()
  expect(reload).toHaveBeenCalledOnce()
})
