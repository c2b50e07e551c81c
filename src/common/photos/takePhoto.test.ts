// @vitest-environment jsdom
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { withCameraPermission } from '@/common/permission/permissionServices'
import { requestClient } from '@/common/utils/request'
import { shootWithSystemCamera } from '@/device/camera'
import { clearStorage, events, getStorage, navigateTo, setStorage, toast } from '@/runtime'
import { waiting } from '@/runtime/testing/openPage'
import { pickCameraImages } from './cameraSession'
import { getCameraUsage, resolveCameraUsage } from './cameraUsage'
import { buildCameraPageUrl, photosFrom, takePhoto } from './takePhoto'
import { unwrapList } from './watermarkConfigs'

// Storage and events stay real, because the tests read what the code stores and emit the camera's
// events themselves. Only navigation and toasts are replaced, so no page opens.
vi.mock('@/runtime', async (original) => ({ ...(await original<object>()), navigateTo: vi.fn(), toast: vi.fn() }))
vi.mock('@/device/system', () => ({ systemInfo: () => ({ platform: 'android', windowWidth: 390, windowHeight: 844 }) }))
vi.mock('@/device/camera', () => ({ shootWithSystemCamera: vi.fn() }))
vi.mock('@/common/permission/permissionServices', () => ({ withCameraPermission: vi.fn(async (action: () => void) => action()) }))
vi.mock('@/common/utils/request', () => ({ requestClient: { post: vi.fn() } }))

const configs = (...list: object[]) => ({ code: '0000', msg: '', data: list })
/**
 * Reads the first navigation only. This works because the calls are cleared before each test.
 */
const openedQuery = () => new URLSearchParams(String(vi.mocked(navigateTo).mock.calls[0][0]).split('?')[1])
const photo = { path: 'blob:1', name: 'a.jpg', size: 3, type: 'image/jpeg' }

beforeEach(() => {
  clearStorage()
  // Clearing forgets the calls but keeps the implementations. The defaults below must therefore be
  // set again, or a rejection from an earlier test would last.
  vi.clearAllMocks()
  vi.mocked(navigateTo).mockResolvedValue({ events })
  vi.mocked(shootWithSystemCamera).mockResolvedValue([photo])
  vi.mocked(requestClient.post).mockResolvedValue(configs({ unionCode: 'eval.100', open: true }))
})

describe('choosing the camera', () => {
  // An unknown camera type counts as the own camera, and an unknown switch value such as "no"
  // leaves the watermark on; "0" and "false" turn it off. The system camera gets no watermark even
  // with the switch at 1.
  it.each([
    [undefined, undefined, true, true],
    ['abc', 'no', true, true],
    ['custom', '0', true, false],
    ['custom', 'false', true, false],
    ['native', 1, false, false],
  ])('type %s and switch %s: own camera %s, watermark %s', async (cameraType, enabled, useCustomCamera, useWatermarkConfig) => {
    // An undefined value isn't stored at all, so the first row tests a phone without settings.
    if (cameraType !== undefined) setStorage('cameraType', cameraType)
    if (enabled !== undefined) setStorage('cameraWatermarkEnabled', enabled)
    expect(await resolveCameraUsage({ unionCode: 'eval.100' })).toMatchObject({ useCustomCamera, useWatermarkConfig })
  })

  it('loads missing configurations once at a time, but does not load a closed configuration again', async () => {
    vi.mocked(requestClient.post).mockResolvedValue(configs({ unionCode: 'eval.102', open: false }))
    // Both calls start before the reply, so they share one request. The third call finds eval.102
    // in the cached list and asks no more, although the entry is closed. The list has no
    // goods.101, hence the second request.
    await Promise.all([resolveCameraUsage({ unionCode: 'eval.102' }), resolveCameraUsage({ unionCode: 'eval.102' })])
    await resolveCameraUsage({ unionCode: 'eval.102' })
    expect(requestClient.post).toHaveBeenCalledTimes(1)
    await resolveCameraUsage({ unionCode: 'goods.101' })
    expect(requestClient.post).toHaveBeenCalledTimes(2)
  })

  it('ignores configurations that another user has requested', async () => {
    const late = waiting<object>()
    // Holds back only the reply to the first user's request. The second user's request gets the
    // reply that is set further down.
    vi.mocked(requestClient.post).mockReturnValueOnce(late.promise as never)
    setStorage('token', 'first')
    const first = resolveCameraUsage({ unionCode: 'eval.100' })
    setStorage('token', 'second')
    vi.mocked(requestClient.post).mockResolvedValue(configs({ unionCode: 'eval.100', open: false }))
    await resolveCameraUsage({ unionCode: 'eval.100' })
    // The first user's reply arrives last. If it were stored, it would replace the second user's
    // closed configuration with an open one, and the last line would see true.
    late.answer(configs({ unionCode: 'eval.100', open: true }))
    await first
    expect(getCameraUsage({ unionCode: 'eval.100' }).useWatermarkConfig).toBe(false)
  })

  it("takes the photo without a watermark if its configuration can't be loaded", async () => {
    // The failure doesn't reach the caller: the camera still opens, and its address says 0 for the
    // watermark.
    vi.mocked(requestClient.post).mockRejectedValue({})
    await takePhoto({ unionCode: 'eval.100', type: 'eval' })
    expect(openedQuery().get('watermarkEnabled')).toBe('0')
  })

  // The text "[]" counts as a cached list although it has no entries, so the shorter limit
  // applies.
  it.each([
    ['3 s if a list is cached', '[]', 3000],
    ['15 s if no list is cached', undefined, 15_000],
  ])('waits for a server that hangs %s', async (_name, known, longest) => {
    vi.useFakeTimers()
    setStorage('cameraWatermarkInfo', known)
    const late = waiting<object>()
    vi.mocked(requestClient.post).mockReturnValue(late.promise as never)
    const resolved = vi.fn()
    void resolveCameraUsage({ unionCode: 'eval.100' }).then(resolved)
    // Stops 1 ms before the limit and then takes the last step, so that both a shorter and a
    // longer wait would fail.
    await vi.advanceTimersByTimeAsync(longest - 1)
    expect(resolved).not.toHaveBeenCalled()
    await vi.advanceTimersByTimeAsync(1)
    expect(resolved).toHaveBeenCalledWith(expect.objectContaining({ useCustomCamera: true, useWatermarkConfig: false }))
    vi.useRealTimers()
    // The request in progress is kept in a module variable, which clearing the store doesn't
    // reset. Without an answer, later calls of the same user would join this request and hang too.
    late.answer(configs())
  })
})

describe('taking photos', () => {
  // 0 isn't above zero, and "many" becomes NaN, which fails the comparison as well. In the last
  // row `maxCount` "-1" wins over `count` 5.
  it.each([[{ maxCount: 0 }], [{ maxCount: 'many' }], [{ count: 5, maxCount: '-1' }]])('opens nothing for %o', async (options) => {
    const onCancel = vi.fn()
    expect(await takePhoto({ ...options, onCancel })).toMatchObject({ cancelled: true, reason: 'maxCount' })
    expect(toast).toHaveBeenCalledWith('已达到照片数量上限')
    expect([vi.mocked(navigateTo).mock.calls.length, onCancel.mock.calls.length]).toEqual([0, 1])
  })

  it('returns the photos of the system camera, after the permission', async () => {
    setStorage('cameraType', 'native')
    const onSuccess = vi.fn()
    const result = await takePhoto({ onSuccess })
    // The object URL serves as both `url` and `path`, and the MIME type "image/jpeg" becomes the
    // plain type "image".
    expect(onSuccess.mock.calls[0][0].file).toEqual([
      expect.objectContaining({ url: 'blob:1', path: 'blob:1', name: 'a.jpg', type: 'image' }),
    ])
    expect(result).toMatchObject({ mode: 'native' })
  })

  it('reacts to its own camera session only, and only once', async () => {
    const onSuccess = vi.fn()
    const onCancel = vi.fn()
    await takePhoto({ sessionId: 'mine', onSuccess, onCancel })
    // Stands for the photos that the camera page leaves in the store. Handing them to `onSuccess`
    // must empty it, or a form could take the same photos again.
    setStorage('CAMERA_IMAGE_LIST', '["blob:1"]')
    events.emit('camera:imageList', { sessionId: 'other', file: [] })
    events.emit('camera:closed', { sessionId: 'other' })
    // The first matching event ends the listening for both events. The repeated photos and the
    // closing that follows must therefore have no effect.
    for (let times = 0; times < 2; times++) events.emit('camera:imageList', { sessionId: 'mine', file: [{ url: 'blob:1', type: 'image' }] })
    events.emit('camera:closed', { sessionId: 'mine' })
    expect(onSuccess.mock.calls.map(([{ file }]) => file.length)).toEqual([1])
    expect([onCancel.mock.calls.length, getStorage('CAMERA_IMAGE_LIST')]).toEqual([0, ''])
  })

  it.each<[string, () => void]>([
    [
      'the user leaves the own camera',
      () =>
        vi.mocked(navigateTo).mockImplementation(async () => {
          // The page closes before the navigation has even resolved. The event is caught only
          // because `takePhoto` starts to listen before it opens the page.
          events.emit('camera:closed', { sessionId: 'mine' })
          return { events }
        }),
    ],
    ["the camera page can't be opened", () => vi.mocked(navigateTo).mockRejectedValue(new Error('no page'))],
    [
      'the system camera is cancelled',
      () => {
        setStorage('cameraType', 'native')
        vi.mocked(shootWithSystemCamera).mockRejectedValue({ errMsg: 'chooseImage:fail cancel' })
      },
    ],
    [
      'the permission is refused',
      () => {
        setStorage('cameraType', 'native')
        // Rejects once only: this mock gets no new default before each test, so a lasting refusal
        // would reach the tests that follow.
        vi.mocked(withCameraPermission).mockRejectedValueOnce('权限被拒绝')
      },
    ],
  ])('ends without photos when %s', async (_what, happen) => {
    happen()
    // `photosFrom` swallows the rejection of `takePhoto`, so its promise settles only through
    // `onCancel`. A path that forgot this callback would hang here.
    expect(await photosFrom('camera', { sessionId: 'mine' })).toEqual([])
  })

  it('stores the texts for an active watermark, and removes old texts if there is none', async () => {
    await takePhoto({ unionCode: 'eval.100', watermarkPointInfo: { pointName: '3幢' } })
    expect(getStorage('CAMERA_MWTERMARK_POINTINFO')).toBe('{"pointName":"3幢"}')
    // Without a `unionCode` no watermark applies, so the texts of the previous photo must go.
    await takePhoto({})
    expect(getStorage('CAMERA_MWTERMARK_POINTINFO')).toBe('')
  })

  it("removes the texts if the camera page can't be opened, so that no later photo prints them", async () => {
    vi.mocked(navigateTo).mockRejectedValue(new Error('no page'))
    // The caller still gets the original error after the texts have been removed.
    await expect(takePhoto({ unionCode: 'eval.100', watermarkPointInfo: { pointName: '3幢' } })).rejects.toThrow('no page')
    expect(getStorage('CAMERA_MWTERMARK_POINTINFO')).toBe('')
  })
})

it("puts only the given options into the camera's address", () => {
  expect(buildCameraPageUrl()).toBe('/pages/workspace/camera/camera')
  // `single: false` is kept because only undefined options are left out. The context 7 isn't an
  // object and becomes an empty text, and a width of 0 is dropped.
  expect(buildCameraPageUrl({ single: false, context: 7 as never, watermarkEnabled: true, width: 0 })).toBe(
    '/pages/workspace/camera/camera?single=false&context=&watermarkEnabled=1',
  )
})

/**
 * The number 1 in this context matches the text "1" of a form, but not "2". An empty `pointCode`
 * beside other values is ignored, while a filter with only empty values takes nothing. Without a
 * filter all photos are taken, even from a plain list that has no context.
 */
const stored = { context: { source: 'eval', assignCode: 1 }, images: ['blob:1'] }
it.each([
  [JSON.stringify(stored), { source: 'eval', assignCode: '1', pointCode: '' }, 1],
  [stored, { source: 'eval', assignCode: '2' }, 0],
  [stored, { source: '', pointCode: null }, 0],
  [stored, undefined, 1],
  ['["blob:1"]', undefined, 1],
  ['["blob:1"]', { source: 'eval' }, 0],
  ['[broken', undefined, 0],
  ['', undefined, 0],
])('from the hand-back %o a form with the context %o takes %i photos', (value, filter, count) =>
  expect(pickCameraImages(value, filter)).toHaveLength(count),
)

// Three wrappers are the limit: the list in the fourth row is reached at depth 3, where an array
// is still accepted, but one more object at that depth ends the search. Parsing a JSON text also
// uses up one level.
it.each([
  [[1], [1]],
  [{ list: [1] }, [1]],
  ['{"rows":[1]}', [1]],
  [{ data: { data: { data: [1] } } }, [1]],
  [{ data: { data: { data: { data: [1] } } } }, undefined],
  [{ total: 0 }, undefined],
])('finds the list in %o', (reply, list) => expect(unwrapList(reply)).toEqual(list))
