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
])(
  'a file with the status %i opens, or a toast says why not, but only for the user who asked for the file',
  async (statusCode, opened, text) => {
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
  },
)

test.each([
  ['the ending of its name', 'https://a/1.doc', { name: '报价单.pdf', ending: 'xlsx' }, '报价单.pdf'],
  ['the ending of its name, even if unusual', 'https://a/get.do', { name: '总图.dwg' }, '总图.dwg'],
  ['the ending of its address', 'https://a/1.PDF?v=2', { name: '报价单V2.1' }, '报价单V2.1.PDF'],
  ['the given ending, if its name has none', 'https://a/get.do', { name: '报价单', ending: 'pdf' }, '报价单.pdf'],
  ['the given ending, if its name only seems to have one', 'https://a/get.do', { name: '合约No.A12', ending: 'xlsx' }, '合约No.A12.xlsx'],
  ['no ending, if none is known', 'https://a/1', { name: '报价单', ending: null }, '报价单'],
])('a document is opened with %s', async (_ending, url, texts, name) => {
  vi.mocked(downloadFile).mockResolvedValue({ statusCode: 200, tempFilePath: url })
  await openRemoteFile(url, texts)
  expect(openDocument).toHaveBeenLastCalledWith(url, name)
})
