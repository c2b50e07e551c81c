// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { notePersonSwitch, setToken } from '@/common/utils/session'
import { endToast, shownToast } from '@/runtime/toast'
import { uploadDocuments } from './documents'
import { uploadKeptPhotos } from './formPhotos'
import { createPhotoQueue } from './photoQueue'

const uploaded: string[] = []
/**
 * Runs in the middle of an upload, when the file has been noted but the answer hasn't come. The
 * test sets it to do nothing, to change the account, or to change the account and fail.
 */
let whileUploading: () => void
vi.mock('@/device/http', () => ({
  httpRequest: async () => ({ statusCode: 200, data: { code: '0000', msg: '', data: 'code' } }),
  async uploadFile({ filePath }: { filePath: string }) {
    uploaded.push(filePath)
    whileUploading()
    return { data: JSON.stringify({ retcode: 0, domain: 'https://files', path: `/${filePath}` }) }
  },
}))

/**
 * The name supplies the ending, so the upload needn't read the content behind the made-up blob
 * address.
 */
const photo = (name: string) => ({ url: `blob:${name}`, path: `blob:${name}`, name: `${name}.jpg`, type: 'image', size: 1 })
const photos = ['甲', '乙', '丙'].map(photo)

/** Ways to upload photos. Each function returns the addresses that a form would save. */
const ways: Record<string, () => Promise<string[]>> = {
  documents: async () => (await uploadDocuments(photos, 'a')).uploaded.map(({ url }) => url),
  'photos kept on the phone': () =>
    uploadKeptPhotos(photos, 'a').then(
      (list) => list.map(({ url }) => url),
      () => [],
    ),
  'the photos of a form': () =>
    new Promise((resolve) => {
      const ok = (list: { url: string }[]) => resolve(list.map(({ url }) => url))
      createPhotoQueue({ limit: () => 9, online: () => true, folder: () => 'a' }, { ok, uploading() {}, error() {} }).add(photos)
    }),
}

beforeEach(() => {
  uploaded.length = 0
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  setToken('first')
})

test.each(Object.entries(ways))('%s: after a change of account the remaining photos are not uploaded', async (_what, upload) => {
  whileUploading = () => undefined
  // Without a change of account all three photos arrive, so the empty lists below result from the
  // change, not from the mocks.
  expect(await upload()).toHaveLength(3)

  // A lost request could lead to a second try. Here the account check that follows the request
  // throws its own failure, which isn't marked as lost, so `uploaded` stays at one entry.
  const fails = () => {
    setToken('other')
    throw { errMsg: 'uploadFile:fail' }
  }
  for (const change of [() => setToken('next'), notePersonSwitch, fails]) {
    endToast()
    uploaded.length = 0
    whileUploading = change
    expect(await upload()).toEqual([])
    expect(uploaded).toHaveLength(1)
    expect(shownToast.value?.text).toMatch(/账号已变更|图片上传错误/)
  }
})
