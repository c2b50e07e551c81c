import { vi } from 'vitest'
import type { HttpAnswer, HttpRequest } from '@/device/http'

export interface FakeServer {
  requests: HttpRequest[]
  /** Returns the response to each request. An error thrown here counts as a network failure. */
  answer: (request: HttpRequest) => HttpAnswer | Promise<HttpAnswer>
}

export const reply = (data: unknown, code = '0000', msg = ''): HttpAnswer => ({ statusCode: 200, data: { code, msg, data } })

/**
 * Resets the app for a test of modules that keep state: the store is empty, and every module starts anew on a phone of this kind.
 * Load the modules afterwards, with `await import(…)`.
 */
export function freshApp(kind = 'android'): FakeServer {
  vi.resetModules()
  localStorage.clear()
  vi.spyOn(console, 'info').mockImplementation(() => undefined)
  vi.spyOn(console, 'warn').mockImplementation(() => undefined)
  Object.assign(window, { phone: { kind } })
  const server: FakeServer = { requests: [], answer: () => reply(null) }
  vi.doMock('@/device/http', () => ({
    async httpRequest(request: HttpRequest) {
      server.requests.push(request)
      return server.answer(request)
    },
    downloadFile: async (request: HttpRequest) => ({ ...(await server.answer(request)), tempFilePath: request.url }),
  }))
  return server
}

/** Returns the text of the current toast. */
export const shownText = async () => (await import('@/runtime/toast')).shownToast.value?.text
