// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { effectScope } from 'vue'
import { openPage, settle, waiting } from '@/runtime/testing/openPage'
import { lookAt, navigateBack, useIsCovered } from '@/runtime'
import { useFreshData } from './useFreshData'
import { useLoadAndOpen } from './useLoadAndOpen'
import { useQuietLoad } from './useQuietLoad'
import { useRecord } from './useRecord'

type FetchData = () => Promise<{ data: string }>
type Take = (answer: string | undefined) => void

test.each<[string, (fetchData: FetchData, take: Take) => () => Promise<unknown>]>([
  ['useRecord', (fetchData, take) => useRecord(fetchData, { take, immediate: false }).load],
  ['useFreshData', (fetchData, take) => useFreshData(fetchData, take).load],
  ['useQuietLoad', (fetchData, take) => useQuietLoad(fetchData, take)],
  ['useLoadAndOpen', (fetchData, take) => useLoadAndOpen(fetchData, ({ data }) => take(data))],
])('%s: a response counts only if its request is the latest and the page is still open', async (_name, use) => {
  const calls: ReturnType<typeof waiting<{ data: string }>>[] = []
  const taken: unknown[] = []
  const load = await openPage(() =>
    use(
      () => {
        calls.push(waiting())
        return calls[calls.length - 1].promise
      },
      (answer) => taken.push(answer),
    ),
  )
  void load()
  void load()
  const [newer, older] = calls.slice().reverse()
  newer.answer({ data: 'newer' })
  await settle()
  older.answer({ data: 'older' })
  await settle()
  expect(taken).toEqual(['newer'])

  void load()
  await navigateBack()
  calls[calls.length - 1].answer({ data: 'too late' })
  await settle()
  expect(taken).toEqual(['newer'])
})

test('data that a tap has loaded never open above another page', async () => {
  const call = waiting<string>()
  const opened: string[] = []
  const tap = await openPage(() =>
    useLoadAndOpen(
      () => call.promise,
      (sheet) => opened.push(sheet),
    ),
  )
  void tap()
  await openPage(() => undefined)
  call.answer('sheet')
  await settle()
  expect(opened).toEqual([])
})

test('an overlay covers the page while a tap loads, and ends when the sheet opens or a newer tap replaces the load', async () => {
  const part = effectScope()
  const coveredWhenOpened: boolean[] = []
  const { isCovered, tap } = await openPage(() => {
    const isCovered = useIsCovered()
    const open = () => coveredWhenOpened.push(isCovered.value)
    return { isCovered, tap: part.run(() => useLoadAndOpen((answer: Promise<unknown>) => answer, open))! }
  })
  const call = waiting()
  void tap(call.promise)
  expect(isCovered.value).toBe(true)
  call.answer(undefined)
  await settle()
  expect(coveredWhenOpened).toEqual([false])

  void tap(waiting().promise)
  void tap(Promise.resolve())
  await settle()
  expect(coveredWhenOpened).toEqual([false, false])
  expect(isCovered.value).toBe(false)

  void tap(waiting().promise)
  part.stop()
  expect(isCovered.value).toBe(false)
})

test('a tap and an opening page show their overlays, even while the look-up after a lost response still runs', async () => {
  const never = () => waiting<{ data: string }>().promise
  const { isCovered, tap } = await openPage(() => ({ isCovered: useIsCovered(), tap: useLoadAndOpen(never, () => undefined) }))
  void lookAt(never)
  void tap()
  expect(isCovered.value).toBe(true)

  void lookAt(never)
  const isNextCovered = await openPage(() => {
    useRecord(never)
    return useIsCovered()
  })
  expect(isNextCovered.value).toBe(true)
})
