// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { freshApp } from '@/common/testing/freshApp'

const levels = { sdk: null as number | null, targetSdk: null as number | null }
/**
 * State behind the mocked device modules, which read it at each call. `answer` is 1 for granted, 0
 * for refused and -1 for refused for good; `asked` and `settings` record what the code under test
 * did.
 */
const device = { system: 'Android 13', platform: 'android', state: 'undetermined', answer: 1, asked: [] as string[], settings: 0 }
const ask = vi.fn()

async function start(changes: Partial<typeof device> = {}) {
  // Changes the object in place, since the mocks refer to it, and gives each test a new `asked`
  // list.
  Object.assign(device, { system: 'Android 13', platform: 'android', state: 'undetermined', answer: 1, asked: [], settings: 0 }, changes)
  freshApp()
  vi.doMock('@/runtime', () => ({ ask }))
  // The empty `osVersion` yields level 0, so the level comes from `system` unless `levels.sdk` is
  // set.
  vi.doMock('@/device/system', () => ({ systemInfo: () => ({ ...device, osVersion: '' }) }))
  vi.doMock('@/device/permissions', () => ({
    androidLevels: () => levels,
    permissionState: () => device.state,
    openAppSettings: () => device.settings++,
    async requestPermission(names: string) {
      device.asked = names.split(',').map((name) => name.replace('android.permission.', ''))
      return device.answer
    },
  }))
  return import('./permissionServices')
}

beforeEach(() => {
  Object.assign(levels, { sdk: null, targetSdk: null })
  // Any answer other than "confirm" leaves the phone's settings closed.
  ask.mockResolvedValue('closed')
})

// The media permissions need level 33 on both sides. Without reported levels the text decides:
// "Android 12" gives 29 and so only the read permission, while "unknown" gives 0 and so read and
// write.
test.each([
  [33, 33, '', ['READ_MEDIA_IMAGES', 'READ_MEDIA_VIDEO', 'CAMERA']],
  [33, 30, '', ['READ_EXTERNAL_STORAGE', 'CAMERA']],
  [28, 33, '', ['READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE', 'CAMERA']],
  [null, null, 'Android 12', ['READ_EXTERNAL_STORAGE', 'CAMERA']],
  [null, null, 'unknown', ['READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE', 'CAMERA']],
])('level %s, app built for level %s, version text "%s": the app requests %s', async (sdk, targetSdk, system, names) => {
  Object.assign(levels, { sdk, targetSdk })
  const { withCameraPermission } = await start({ system })
  const action = vi.fn()
  await withCameraPermission(action)
  expect([device.asked, action.mock.calls.length, document.getElementById('per-modal')]).toEqual([names, 1, null])
})

// Both cases resolve before `requestPermission`, so the action still runs.
test.each([
  ['on an iPhone', { platform: 'ios' }],
  ['after an earlier refusal', { state: 'denied' }],
])('%s no permission is requested', async (_name, changes) => {
  const { withLocationPermission } = await start(changes)
  const action = vi.fn()
  await withLocationPermission(action)
  expect([device.asked, action.mock.calls.length]).toEqual([[], 1])
})

test.each([
  [0, '权限被拒绝', '地理位置权限已被拒绝，请手动前往设置'],
  [-1, '权限被永久拒绝', '地理位置权限已被拒绝，请手动前往开启'],
])('after the refusal %i the app offers the settings, and the feature does not run', async (answer, reason, content) => {
  let choose: (choice: string) => void = () => undefined
  // Keeps the question open until `choose` is called, so that the panel can be checked while the
  // user is still deciding.
  ask.mockReturnValue(
    new Promise((resolve) => {
      choose = resolve
    }),
  )
  const { withLocationPermission } = await start({ answer })
  const action = vi.fn()
  await expect(withLocationPermission(action)).rejects.toBe(reason)
  expect(ask).toHaveBeenLastCalledWith({ title: '提示', content, confirmText: '立即设置' })
  // After 0 the panel is removed before the question appears; after -1 only the answer to the
  // question removes it.
  expect(Boolean(document.getElementById('per-modal')), 'the explanation stays after a final refusal').toBe(answer === -1)
  choose('confirm')
  await vi.waitFor(() => expect([device.settings, document.getElementById('per-modal')]).toEqual([1, null]))
  expect(action).not.toHaveBeenCalled()
})

test('an unknown key is refused', async () => {
  await start()
  const { permissionService } = await import('./index')
  // No entry has this key, so the check rejects before it shows a panel.
  await expect(permissionService.premissionCheck('NETWORK')).rejects.toBe('权限配置不存在')
})
