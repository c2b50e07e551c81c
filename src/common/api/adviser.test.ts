// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { freshApp } from '@/common/testing/freshApp'

test.each([
  ['on the host of the API', location.origin, 'own', ''],
  ['anywhere else', 'https://chat.example', undefined, 'own'],
])('%s the adviser gets the login token and ends the session, or neither', async (_place, host, sent, kept) => {
  const server = freshApp()
  server.answer = () => ({ statusCode: 302, data: '' })
  const { settings } = await import('@/config/settings')
  Object.assign(settings, { aiChatBaseUrl: host, aiChatApiKey: 'f00d' })
  const { getToken, setToken } = await import('@/common/utils/session')
  setToken('own')
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  const { openChat } = await import('./adviser')
  await expect(openChat('app')).rejects.toMatchObject({ statusCode: 302 })
  expect(server.requests).toMatchObject([
    { url: `${host}/api/application/app/chat/open`, headers: { AUTHORIZATION: 'application-f00d', mark: 'app_s' } },
  ])
  expect([server.requests[0].headers!['X-Token'], getToken()]).toEqual([sent, kept])
})
