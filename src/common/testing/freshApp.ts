import { vi } from 'vitest'
import type { HttpAnswer, HttpRequest } from '@/device/http'

export interface FakeServer {
  requests: HttpRequest[]
  /** How the next calls are answered; what it throws counts as a network failure. */
  answer: (request: HttpRequest) => HttpAnswer | Promise<HttpAnswer>
}

export const reply = (data: unknown, code = '0000', msg = ''): HttpAnswer => ({ statusCode: 200, data: { code, msg, data } })

/**
 * For tests of modules that keep state: the store is empty and every module starts anew, on a phone of that kind.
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

/** What the user reads at the moment. */
export const shownText = async () => (await import('@/runtime/toast')).shownToast.value?.text
