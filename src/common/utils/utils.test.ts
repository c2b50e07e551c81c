// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { freshApp } from '@/common/testing/freshApp'

let utils: typeof import('./utils')
let runtime: typeof import('@/runtime')

beforeEach(async () => {
  vi.useFakeTimers()
  freshApp()
  utils = await import('./utils')
  runtime = await import('@/runtime')
  await runtime.reLaunch('/pages/main/login/login')
})

test('a guarded button ignores further taps for 3 s, separately for each key', () => {
  const taps: string[] = []
  const tap = (key: string) => utils.$noMultipleClick(key, (name: string) => taps.push(name), key)
  tap('save')
  vi.advanceTimersByTime(2900)
  tap('save')
  tap('send')
  vi.advanceTimersByTime(200)
  tap('save')
  vi.advanceTimersByTime(2900)
  tap('save')
  expect(taps).toEqual(['save', 'send', 'save'])
})

test('a guarded button works again at once after an error, and on the next page', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  const action = vi.fn()
  utils.$noMultipleClick('global', () => {
    throw new Error('no signature')
  })
  utils.$noMultipleClick('global', action)
  await runtime.redirectTo('/pages/main/register/register')
  utils.$noMultipleClick('global', action)
  expect(action).toHaveBeenCalledTimes(2)
})

test('web addresses and titles reach the web view unchanged', async () => {
  utils.openWebView('https://a.cn/文档?a=1&b=2#c', '50% & 更多')
  await vi.waitFor(() => expect(runtime.pageStack()).toHaveLength(2))
  expect(runtime.pageStack()[1].query).toEqual({ src: 'https://a.cn/文档?a=1&b=2#c', title: '50% & 更多' })
})

test.each([
  [1, '一'],
  [10, '十'],
  [12, '十二'],
  [20, '二十'],
  [101, '一百零一'],
  [110, '一百一十'],
  [1005, '一千零五'],
])('%i reads %s', (value, text) => {
  expect(utils.toChineseNumeral(value)).toBe(text)
})

test.each([
  ['walkTree', [1, 2, 3, 4, 5]],
  ['walkTreeLeaves', [3, 4, 5]],
] as const)('%s visits parents first, or only the leaves', (walk, visited) => {
  interface Node {
    id: number
    children?: Node[] | null
  }
  const seen: number[] = []
  const tree: Node[] = [
    {
      id: 1,
      children: [
        { id: 2, children: [{ id: 3 }] },
        { id: 4, children: null },
      ],
    },
    { id: 5, children: [] },
  ]
  utils[walk](tree, 'children', ({ id }) => seen.push(id))
  expect(seen).toEqual(visited)
})
