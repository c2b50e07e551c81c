// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { openPage, settle } from '@/runtime/testing/openPage'
import { useChangesInTurn } from './useChangesInTurn'

test('after a success the next record takes one tap, and what is done is not done again', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true })
  const change = await openPage(useChangesInTurn)
  const call = vi.fn((_code: string) => Promise.resolve())
  const reload = vi.fn(() => Promise.resolve())
  const remove = (code: string) => change({ about: code, send: code, call, reload, reloadIn: 1500 })
  await remove('甲')
  expect(await remove('甲')).toBe(false)
  expect(reload).toHaveBeenCalledOnce()
  await remove('乙')
  expect(await Promise.all([remove('丙'), remove('丙')])).toEqual([true, false])
  expect(call.mock.calls).toEqual([['甲'], ['乙'], ['丙']])

  // What a tap has loaded isn't loaded once more under the next question.
  expect(reload).toHaveBeenCalledTimes(2)
  vi.advanceTimersByTime(1500)
  await settle()
  expect(reload).toHaveBeenCalledTimes(3)
  vi.useRealTimers()
})

test('who decides anew about the same record is heard at the first tap', async () => {
  const change = await openPage(useChangesInTurn)
  const call = vi.fn((_decision: string) => Promise.resolve())
  const decide = (decision: string) => change({ about: '甲', send: decision, call, reload: () => Promise.resolve(), reloadIn: 1500 })
  for (const decision of ['待定', '通过', '通过']) await decide(decision)
  expect(call.mock.calls).toEqual([['待定'], ['通过']])
})
