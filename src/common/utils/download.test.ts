// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { downloadFile } from '@/device/http'
import { openDocument } from '@/device/files'
import { endToast } from '@/runtime'
import { shownToast } from '@/runtime/toast'
import { openRemoteFile } from './download'
import { setToken } from './session'

vi.mock('@/device/http', () => ({ downloadFile: vi.fn() }))
vi.mock('@/device/files', () => ({ openDocument: vi.fn(async () => undefined) }))

test.each([
  [200, 1, undefined],
  [500, 0, '无法下载'],
])('a file that comes with %i opens, or says why not, for whoever asked alone', async (statusCode, opened, text) => {
  for (const isOther of [true, false]) {
    vi.mocked(openDocument).mockClear()
    endToast()
    vi.mocked(downloadFile).mockImplementation(async ({ url }) => {
      if (isOther) setToken(`next ${statusCode}`)
      return { statusCode, tempFilePath: url }
    })
    await openRemoteFile('https://a/plan.pdf', { failed: '无法下载' })
    expect(openDocument).toHaveBeenCalledTimes(isOther ? 0 : opened)
    expect(shownToast.value?.text).toBe(isOther ? undefined : text)
  }
})
