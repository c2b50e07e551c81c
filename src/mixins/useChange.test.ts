// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { createApp, defineComponent, reactive } from 'vue'
import { pageKey, createPage } from '@/runtime/page'
import { useChange } from './useChange'

const settle = () => new Promise<void>((resolve) => setTimeout(resolve))

function waiting<Value>() {
  let answer!: (value: Value) => void
  let fail!: (reason?: unknown) => void
  const promise = new Promise<Value>((resolve, reject) => {
    answer = resolve
    fail = reject
  })
  return { promise, answer, fail }
}

/** A page with nothing on it but its changes. */
function openPage() {
  const parts = {} as ReturnType<typeof useChange>
  const component = defineComponent({
    setup() {
      Object.assign(parts, useChange())
      return () => null
    },
  })
  const page = createPage({ route: 'pages/test', fullPath: 'pages/test', query: {} }, { path: 'pages/test', navigationBarTitleText: '' }, component)
  createApp(component).provide(pageKey, page).mount(document.createElement('div'))
  return parts
}

test('while one change is under way, no other is sent; a failure frees the page', async () => {
  const { change } = openPage()
  const call = waiting<void>()
  const first = change({ call: () => call.promise })
  const other = vi.fn(() => Promise.resolve())
  expect(await change({ call: other })).toBe(false)
  call.fail()
  expect(await first).toBe(false)
  expect(await change({ call: other })).toBe(true)
  expect(other).toHaveBeenCalledOnce()
})

test('what is sent is what the page showed at the tap', async () => {
  const { change } = openPage()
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
  const { change, lock } = openPage()
  const call = vi.fn(() => Promise.resolve())
  expect(await change({ ask: () => Promise.resolve(false), call })).toBe(false)
  expect(call).not.toHaveBeenCalled()
  expect(lock.isFree).toBe(true)
})

test('after a change the page is locked until it shows what is new', async () => {
  const { change, lock } = openPage()
  const tooEarly = lock.beginLoad()
  await change({ call: () => Promise.resolve(), reload: () => Promise.resolve(false) })
  await settle()
  tooEarly()
  expect(lock.isFree).toBe(false)
  lock.beginLoad()()
  expect(lock.isFree).toBe(true)
})

test('below its page of success a form never sends again, and closes when it is shown', async () => {
  const { change, lock } = openPage()
  const call = vi.fn(() => Promise.resolve())
  await change({ call, open: () => Promise.resolve() })
  expect(await change({ call })).toBe(false)
  expect(call).toHaveBeenCalledOnce()
  expect([lock.mustClose(), lock.mustClose()]).toEqual([true, false])
})
