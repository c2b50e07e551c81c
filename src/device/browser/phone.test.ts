// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { askPhone, createPhone, phone, phoneEvents } from './phone'
import { loadNativePlugin } from '../plugin'

// All tests share the one `phone`, so calls and answers of one test would otherwise show up in the
// next. `kind` isn't reset here.
beforeEach(() => {
  phone.calls = []
  phone.answers = {}
})

// An unknown kind falls back to "android", upper case doesn't matter, and the address takes
// precedence over a kind that was set before.
test.each([
  ['', {}, 'android'],
  ['?phone=harmonyos', {}, 'harmonyos'],
  ['?privacy=ask&phone=R860S', {}, 'r860s'],
  ['?phone=fax', {}, 'android'],
  ['', { kind: 'pda' }, 'pda'],
  ['?phone=ios', { kind: 'pda' }, 'ios'],
] as const)('the address "%s" with %o picks %s', (address, given, kind) => {
  expect(createPhone(address, given).kind).toBe(kind)
})

test('fields that were set before the start are taken over, with their effects', () => {
  const heard: string[] = []
  // Listens before the phone is created, because setting `network` already sends the event during
  // creation.
  phoneEvents.on('network', () => heard.push('network'))
  const early = createPhone('', { network: 'none', scan: null, answers: { 'share.image': { fail: { errMsg: 'no' } } } })
  expect(early).toMatchObject({ network: 'none', scan: null, clipboard: '', calls: [] })
  // The array makes "share.image" a single key. As a plain string, the dot would be read as a path
  // into a nested object.
  expect(early.answers).toHaveProperty(['share.image'])
  expect(heard).toEqual(['network'])
})

test('a browser that is offline from the start counts as online until its state changes', () => {
  // The browser claims to be offline all along, yet only the events "offline" and "online" change
  // `network`.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  const local = createPhone('')
  expect(local.network).toBe('wifi')
  dispatchEvent(new Event('offline'))
  expect(local.network).toBe('none')
  dispatchEvent(new Event('online'))
  expect(local.network).toBe('wifi')
})

test('a call is recorded, and returns the answer that was set, until this answer is deleted', async () => {
  const call = () => askPhone('permission', 'request', { names: 'CAMERA' }, () => 1)
  await expect(call()).resolves.toBe(1)
  phone.answers['permission.request'] = -1
  await expect(call()).resolves.toBe(-1)
  // An object with `fail` rejects with the value of `fail`; other answers, such as -1, are
  // returned as they are.
  phone.answers['permission.request'] = { fail: { errMsg: 'broken' } }
  await expect(call()).rejects.toEqual({ errMsg: 'broken' })
  delete phone.answers['permission.request']
  await expect(call()).resolves.toBe(1)
  // All four calls are recorded, including the one that failed.
  expect(phone.calls).toEqual(Array(4).fill({ service: 'permission', operation: 'request', data: { names: 'CAMERA' } }))
})

test('a failure of a plugin is part of its result', async () => {
  // The printer's plugin exists on this kind of phone; on "android" the same request returns null,
  // as the end of the test shows.
  Object.assign(phone, { kind: 'pda' })
  const printer = loadNativePlugin('Vexa-Print')!
  const connect = () => new Promise((answer) => printer.connectDevice({ bluetoothAddress: 'A' }, answer))
  expect(await connect()).toMatchObject({ result: '0' })
  // Unlike with `askPhone`, nothing is thrown: the callback receives the content of `fail` as its
  // result.
  phone.answers['Vexa-Print.connectDevice'] = { fail: { result: '7', message: '打印机缺纸' } }
  expect(await connect()).toEqual({ result: '7', message: '打印机缺纸' })
  expect(phone.calls[1]).toEqual({ service: 'Vexa-Print', operation: 'connectDevice', data: { bluetoothAddress: 'A' } })
  expect(loadNativePlugin('Vexa-Print')).toBe(printer)

  Object.assign(phone, { kind: 'android' })
  expect(loadNativePlugin('Vexa-Print')).toBeNull()
})

test('in an app with a server of its own a link can neither choose the phone nor open the privacy prompt', async () => {
  const startAt = async (server: string) => {
    // Importing again only runs the modules anew after this reset. Otherwise the second start
    // would reuse the phone and the settings of the first.
    vi.resetModules()
    vi.stubEnv('VITE_API_URL', server)
    history.replaceState({}, '', '/?phone=pda&privacy=ask')
    const started = await import('./phone')
    return [started.phone.kind, (await import('../privacy')).privacyAgreed()]
  }
  // Both starts have the same address. Without a server the link takes effect; with one, the kind
  // stays "android" and the agreements count as accepted.
  expect([await startAt(''), await startAt('https://api.example.com')]).toEqual([
    ['pda', false],
    ['android', true],
  ])
  vi.unstubAllEnvs()
})
