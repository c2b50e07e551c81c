// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { freshApp, shownText } from '@/common/testing/freshApp'

async function start(kind: string) {
  freshApp(kind)
  const { phone } = await import('@/device/browser/phone')
  const scanner = await import('./scanner')
  // Counts the scans that reached the plugin. `open` is called 200 ms after a scan starts, so
  // tests advance the clock by 300 ms before counting.
  const scans = () => phone.calls.filter(({ operation }) => operation === 'open').length
  return { phone, scanner, scans }
}

beforeEach(() => {
  vi.useFakeTimers()
})

test('the scan keys read one code at a time, for the page that listens last', async () => {
  const { phone, scanner, scans } = await start('pda')
  const list = vi.fn()
  const detail = vi.fn()
  phone.answers['Vexa-Scanner.open'] = { data: { scanCode: 'A-101' } }
  scanner.startScanKeyListener(list)
  scanner.startScanKeyListener(detail)
  // Key 134 marks a scan as running at once, so scan key 305 is ignored although the plugin isn't
  // open yet. Key 66 is no scan key.
  phone.pressKey(134)
  phone.pressKey(305)
  phone.pressKey(66)
  await vi.advanceTimersByTimeAsync(300)
  expect([scans(), list.mock.calls, detail.mock.calls]).toEqual([1, [], [['A-101']]])
  scanner.stopScanKeyListener()
  phone.pressKey(134)
  await vi.advanceTimersByTimeAsync(300)
  expect(scans()).toBe(1)
})

test("an old scan's time limit doesn't end a newer scan", async () => {
  const { phone, scanner, scans } = await start('pda')
  phone.answers['Vexa-Scanner.open'] = { data: { scanCode: 'A-101' } }
  scanner.scanOnce(() => undefined)
  await vi.advanceTimersByTimeAsync(4000)
  // A promise that never settles stands for a scan without a result; only its 4500 ms limit can
  // end it.
  phone.answers['Vexa-Scanner.open'] = new Promise(() => undefined)
  scanner.scanOnce(() => undefined)
  // The clock is now at 5000 ms. The first scan's timer fired at 4500 ms, but the second scan,
  // begun at 4000 ms, still counts as running.
  await vi.advanceTimersByTimeAsync(1000)
  scanner.scanOnce(() => undefined)
  await vi.advanceTimersByTimeAsync(300)
  expect(scans(), 'the scan without a result still runs').toBe(2)
  // This passes 8500 ms, the second scan's own limit, so the next scan may open.
  await vi.advanceTimersByTimeAsync(3500)
  scanner.scanOnce(() => undefined)
  await vi.advanceTimersByTimeAsync(300)
  expect(scans()).toBe(3)
})

test('a phone scans with its camera and has no scan keys', async () => {
  vi.doMock('@/device/scan', () => ({ scanCode: async () => codes.shift() }))
  const codes = ['A-101', '', null]
  const { phone, scanner } = await start('android')
  phone.answers['permission.request'] = 1
  const handler = vi.fn()
  const then = vi.fn()
  expect([scanner.startScanKeyListener(handler), scanner.stopScanKeyListener(then), then.mock.calls.length]).toEqual([false, false, 0])
  scanner.scanOnce(handler)
  await vi.advanceTimersByTimeAsync(200)
  expect(await shownText()).toBeUndefined()
  scanner.scanOnce(handler)
  await vi.advanceTimersByTimeAsync(200)
  // An empty code brings the toast and never reaches the handler.
  expect(await shownText()).toBe('扫码失败')
  expect(handler.mock.calls).toEqual([['A-101']])
  vi.doUnmock('@/device/scan')
})
