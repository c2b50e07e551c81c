// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { freshApp, reply } from '@/common/testing/freshApp'

test('a photo upload that fails in the background does not disturb the look before a decision', async () => {
  // `freshApp` silences only `info` and `warn`, but the failed upload also logs an error.
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  const server = freshApp()
  // Only the upload's request for a code fails; other requests succeed.
  server.answer = ({ url }) => (url.endsWith('/sec/oss/temp/code') ? { statusCode: 503, data: null } : reply('待审核'))
  const { lookAt } = await import('@/runtime')
  const { requestClient } = await import('@/common/utils/request')
  const { uploadToOss } = await import('./oss/oss')

  const { seen, failure } = await lookAt(async () => {
    // The failure is caught here, so `failure` could only be set if `lookAt` noticed the failed
    // request itself.
    await uploadToOss({ url: 'blob:甲', name: '甲.jpg' }).catch(() => undefined)
    return (await requestClient.get('/application')).data
  })
  expect([seen, failure]).toEqual(['待审核', undefined])
})
