// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { UploadFailure } from '@/common/upload/oss/oss'
import { accountHasChanged, isRefusedLook, outcomeOf, repeatIfLost } from './requestFailures'

const coded = (message: string, fields: object) => Object.assign(new Error(message), fields)

test.each([
  ['a reply code', { code: '2001', msg: '余额不足', __toastHandled: true }, 'refused'],
  ['a reply code without a text', { code: '2001' }, 'refused'],
  ['no response', { errMsg: 'request:fail timeout', __isNetworkError: true, __toastHandled: true }, 'unknown'],
  ['a server error, even with a reply code', { statusCode: 500, code: '500', msg: '服务调用失败' }, 'unknown'],
  ['the timeout of a gateway', { statusCode: 504, msg: '服务调用失败' }, 'unknown'],
  ['an error of our own', new TypeError("Cannot read properties of null (reading 'code')"), 'unknown'],
  ['a database that is full', coded('QuotaExceededError', { code: 22 }), 'unknown'],
  ['nothing at all', undefined, 'unknown'],
  ['a service that is missing', { statusCode: 404, code: '404', msg: '接口不存在' }, 'never sent'],
  ['an expired login', { statusCode: 302, msg: '账号已过期，请重新登录' }, 'never sent'],
  ['no network', { msg: '网络连接不可用！' }, 'never sent'],
  ['a photo that was not stored', new UploadFailure('upload failed'), 'never sent'],
  ['a photo without an address', coded('', { msg: '图片未上传', code: 'EVAL_IMAGE_NOT_UPLOADED' }), 'never sent'],
  ['an empty reason', { msg: '' }, 'never sent'],
  ['a response after a change of account', accountHasChanged, 'never sent'],
])('the outcome of a change that failed with %s', (_what, failure, outcome) => {
  expect(outcomeOf(failure)).toBe(outcome)
})

test.each([
  ['a reply code', { code: '9993', msg: '无权限' }, true],
  ['a service that is missing', { statusCode: 404, msg: '接口不存在' }, true],
  ['a reply without the record', new TypeError("Cannot read properties of undefined (reading 'status')"), true],
  ['a broken line', Object.assign(new TypeError('Failed to fetch'), { __isNetworkError: true }), false],
  ['a server error', { statusCode: 503, code: '503', msg: '服务调用失败' }, false],
  ['a gateway that limits requests', { statusCode: 429, code: '429', msg: '服务调用失败' }, false],
  ['a server too busy to read the request', { statusCode: 408, msg: '服务调用失败' }, false],
  ['a look that took too long', new Error('timeout'), false],
  ['an expired login', { statusCode: 302, msg: '账号已过期，请重新登录' }, false],
  ['a response after a change of account', accountHasChanged, false],
])('whether %s counts as the refusal of a look', (_what, failure, isRefused) => {
  expect(isRefusedLook(failure)).toBe(isRefused)
})

test('a lost request is repeated as often as allowed, a refused request is not', async () => {
  const [lost, refused] = [{ __isNetworkError: true }, { code: '2001' }]
  const request = vi.fn().mockRejectedValueOnce(lost).mockRejectedValueOnce(lost).mockResolvedValueOnce('came')
  await expect(repeatIfLost(request, 3)).resolves.toBe('came')
  request.mockReset().mockRejectedValue(lost)
  await expect(repeatIfLost(request)).rejects.toBe(lost)
  expect(request).toHaveBeenCalledTimes(2)
  request.mockReset().mockRejectedValue(refused)
  await expect(repeatIfLost(request)).rejects.toBe(refused)
  expect(request).toHaveBeenCalledTimes(1)
})
