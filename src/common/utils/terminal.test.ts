// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { freshApp, reply, type FakeServer } from '@/common/testing/freshApp'

const file = '/storage/emulated/0/BrindleConfig/brindlewjConfig.json'
const known = { code: 'T-1', serialNum: '007', orgId: 5, orgName: '锦绣物业' }
let server: FakeServer
let files: Map<string, string>

async function start(kind: string, token = 'token') {
  server = freshApp(kind)
  server.answer = () => reply(known)
  vi.doMock('@/device/sharedFolder', () => ({
    sharedFolder: {
      exists: async (path: string) => files.has(path),
      async createFolder(path: string) {
        if (!files.has(path.replace(/[^/]+\/$/, ''))) throw new Error(`no parent of ${path}`)
        files.set(path, '')
      },
      async readText(path: string) {
        if (!files.has(path)) throw new Error('not found')
        return files.get(path)
      },
      async writeText(path: string, text: string) {
        if (!files.has(path.replace(/[^/]+$/, ''))) throw new Error('no folder')
        files.set(path, text)
      },
    },
  }))
  const { setStorage, getStorage } = await import('@/runtime')
  setStorage('token', token)
  const { phone } = await import('@/device/browser/phone')
  phone.answers['permission.request'] = 1
  const { recordTerminal } = await import('./terminal')
  return { recordTerminal, getStorage }
}

const sentSystem = () => JSON.parse((server.requests[0].body as { systemInfo: string }).systemInfo)

beforeEach(() => {
  files = new Map([
    ['/', ''],
    ['/storage/', ''],
    ['/storage/emulated/', ''],
    ['/storage/emulated/0/', ''],
  ])
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
})

test('a device is recorded once per login, and again with `force`', async () => {
  const { recordTerminal } = await start('android')
  const then = vi.fn()
  await recordTerminal(then)
  await recordTerminal(then)
  await recordTerminal(then, true)
  expect([server.requests.length, then.mock.calls.length, files.has(file)]).toEqual([2, 2, false])
})

test('a failed record is tried again', async () => {
  const { recordTerminal } = await start('android')
  server.answer = () => reply(null, '9999', '服务异常')
  await recordTerminal()
  server.answer = () => reply(known)
  await recordTerminal()
  expect(server.requests).toHaveLength(2)
})

test('a terminal keeps its identity in its own file, and sends the identity the next time', async () => {
  const first = await start('pda')
  await first.recordTerminal()
  await vi.waitFor(() => expect(JSON.parse(files.get(file) ?? '{}')).toEqual(known))
  expect([sentSystem().code, first.getStorage('AppTerminalSerialNum')]).toEqual([undefined, known])

  files.set(file, JSON.stringify({ ...known, orgId: '' }))
  const second = await start('pda')
  server.answer = () => reply({})
  await second.recordTerminal()
  // The file is written after the record, without anybody waiting for it.
  await new Promise((resolve) => setTimeout(resolve))
  expect(sentSystem()).toMatchObject({ code: 'T-1', orgName: '锦绣物业' })
  expect(sentSystem()).not.toHaveProperty('orgId')
  expect(JSON.parse(files.get(file)!), 'an empty reply overwrites nothing').toMatchObject({ code: 'T-1' })
})

test.each(['null', '[1]', '{"code":'])('a damaged file (%s) counts as missing', async (text) => {
  files.set('/storage/emulated/0/BrindleConfig/', '').set(file, text)
  const { recordTerminal } = await start('pda')
  await recordTerminal()
  expect(sentSystem()).not.toHaveProperty('code')
  await vi.waitFor(() => expect(JSON.parse(files.get(file)!)).toEqual(known))
})
