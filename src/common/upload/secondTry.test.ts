// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { setToken } from '@/common/utils/session'
import { endToast, shownToast } from '@/runtime/toast'
import { FileTooLarge, uploadToOss, type UploadFailure } from './oss/oss'

/**
 * Holds 'code' or 'upload' for each request, in the order sent. Tests empty it through its length,
 * as `answer` keeps using this same array.
 */
const calls: string[] = []
/** Fault of the first request to a path. */
let accident: { path: string; happen: () => object }

function answer(url: string, usual: object): object {
  // An address must end in "code" or "upload". For another one `exec` returns null, and reading
  // index 0 throws.
  const path = /code$|upload$/.exec(url)![0]
  calls.push(path)
  // The request is already in `calls` here, so the first one to a path counts as 1 and meets the
  // accident. Later ones get the usual answer, which lets a second try succeed.
  return path === accident.path && calls.filter((call) => call === path).length === 1 ? accident.happen() : usual
}

// Vitest moves this call above the imports. That works because the two functions use `answer` only
// when a request is made, after the file has been set up.
vi.mock('@/device/http', () => ({
  httpRequest: async ({ url }: { url: string }) => answer(url, { statusCode: 200, data: { code: '0000', msg: '', data: 'code' } }),
  uploadFile: async ({ url }: { url: string }) =>
    answer(url, { statusCode: 200, data: JSON.stringify({ retcode: 0, domain: 'https://files', path: '/a.jpg' }) }),
}))

// Only the date is faked, so real timers still run and awaited pauses can end. The date itself
// moves only by `setSystemTime`.
vi.useFakeTimers({ toFake: ['Date'] })

beforeEach(() => {
  // Lost requests within a short time share a toast.
  vi.setSystemTime(Date.now() + 3000)
  calls.length = 0
  endToast()
  vi.spyOn(console, 'warn').mockImplementation(() => undefined)
  // Undoes the change to 'other' that one of the rows below makes during its upload.
  setToken('first')
})

const fails = (errMsg: string) => () => {
  throw { errMsg }
}
/**
 * Never rejects: a failure becomes a word, so that tests can compare it. Arguments left undefined
 * let the defaults of `uploadToOss` apply.
 */
const upload = (tries?: number, tellsLoss?: boolean, url = 'blob:a') =>
  uploadToOss({ url, name: 'a.jpg' }, 'a', undefined, undefined, tries, tellsLoss).then(
    ({ url }) => url,
    (failure: UploadFailure) => (failure instanceof FileTooLarge ? 'too large' : failure.isLost ? 'lost' : 'refused'),
  )

test.each([
  ['code', 'gets lost', fails('request:fail')],
  ['code', 'finds a server that fails', () => ({ statusCode: 502, data: '' })],
  ['code', 'finds a busy server', () => ({ statusCode: 429, data: { message: 'rate limit exceeded' } })],
  ['upload', 'gets lost', fails('uploadFile:fail')],
  ['upload', 'finds a server that fails', () => ({ statusCode: 502, data: '<html>' })],
  ['upload', 'finds a busy server', () => ({ statusCode: 408, data: '<html>' })],
  ['upload', 'finds a busy server that answers in JSON', () => ({ statusCode: 429, data: '{"message":"rate limit exceeded"}' })],
  ['upload', 'finds a server that names its fault', () => ({ statusCode: 500, data: '{"retcode":1,"message":"内部错误"}' })],
])('the request for the %s %s: the upload is tried again without a toast', async (path, _what, happen) => {
  accident = { path, happen }
  expect([await upload(), calls.filter((call) => call === path).length, shownToast.value]).toEqual(['https://files/a.jpg', 2, undefined])
  // With an empty list the next request counts as the first again, so the accident happens once
  // more. As only one try is allowed, the upload ends as lost.
  calls.length = 0
  expect([await upload(1, false), shownToast.value]).toEqual(['lost', undefined])
})

test.each([
  ['code', 'is refused', () => ({ statusCode: 200, data: { code: '2001', msg: '服务繁忙' } }), 'refused', '服务繁忙'],
  ['code', 'takes too long', fails('request:fail timeout'), 'lost', '网络请求超时，请稍后重试'],
  ['upload', 'is refused', () => ({ statusCode: 200, data: '{"retcode":1,"message":"空间已满"}' }), 'refused', '上传失败：空间已满'],
  ['upload', 'is too large', () => ({ statusCode: 413, data: '<html>' }), 'too large', undefined],
  [
    'upload',
    'is too large by a JSON text',
    () => ({ statusCode: 413, data: '{"retcode":1,"message":"文件过大"}' }),
    'too large',
    undefined,
  ],
  ['upload', 'takes too long', fails('uploadFile:fail timeout'), 'lost', undefined],
  [
    'upload',
    'ends after a change of account',
    () => (setToken('other'), fails('uploadFile:fail')()),
    'refused',
    '账号已变更，未完成的上传没有保存',
  ],
])('the request for the %s %s: the upload is not tried again', async (path, _what, happen, fate, told) => {
  accident = { path, happen }
  // A second request would have got the usual answer, so both the fate and the count of 1 show
  // that none was sent.
  expect([await upload(), calls.filter((call) => call === path).length, shownToast.value?.text]).toEqual([fate, 1, told])
  if (fate !== 'lost') return
  endToast()
  // Without this step a missing toast could merely mean that it was shared with the one before.
  vi.setSystemTime(Date.now() + 3000)
  calls.length = 0
  expect([await upload(2, false), shownToast.value], 'the photo stays in its form').toEqual(['lost', undefined])
})

test('a file of the phone that the user has never chosen is not uploaded', async () => {
  // The empty list shows that the refusal comes before even the code is requested.
  expect([await upload(2, true, 'https://localhost/_capacitor_file_/data/databases/a.db'), calls]).toEqual(['refused', []])
})
