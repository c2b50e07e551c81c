// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest'
import { saveToAlbum } from '@/device/album'
import { downloadFile } from '@/device/http'
import { toast } from '@/runtime'
import { withSaveImageAction } from './previewImage'

vi.mock('@/device/album', () => ({ saveToAlbum: vi.fn() }))
vi.mock('@/device/http', () => ({ downloadFile: vi.fn() }))
vi.mock('@/common/photos/shownAddress', () => ({}))
vi.mock('@/runtime', () => ({ toast: vi.fn(), getStorage: () => '', busy: () => ({ end() {} }), closeImagePreview: async () => {} }))

const onPhone = 'https://localhost/_capacitor_file_/data/kept/4.jpg'
const urls = ['https://a/1.jpg', 'https://a/2.jpg', 'blob:3', onPhone]
beforeEach(() => void vi.useFakeTimers())

it.each([
  ['the shown picture', { current: 0 }, 1, 200, '保存成功', 'https://a/2.jpg'],
  ['a picture of this phone without a download', { current: 0 }, 2, 404, '保存成功', 'blob:3'],
  ['a photo kept on this phone without a download', { current: 0 }, 3, 404, '保存成功', onPhone],
  ['nothing if the download fails', {}, 0, 404, '图片下载失败', undefined],
])('a long press saves %s', async (_what, options, index, statusCode, text, saved) => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.mocked(saveToAlbum).mockReset()
  vi.mocked(toast).mockClear()
  vi.mocked(downloadFile).mockImplementation(async ({ url }) => ({ statusCode, tempFilePath: url }))
  const wrapped = withSaveImageAction({ urls, ...options })
  expect(withSaveImageAction(wrapped)).toBe(wrapped)
  wrapped.longPressActions!.success({ tapIndex: 0, index })
  await vi.advanceTimersByTimeAsync(300)
  expect(toast).toHaveBeenLastCalledWith(text, expect.anything())
  expect(vi.mocked(saveToAlbum).mock.calls[0]?.[0]).toBe(saved)
})
