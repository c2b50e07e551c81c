// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { openDocument } from './files'

test.each<[type: string, shown: boolean, browser?: Partial<Navigator>]>([
  ['image/png', true],
  ['application/pdf', true],
  ['application/pdf', false, { pdfViewerEnabled: false }],
  ['text/plain;charset=utf-8', true],
  ['image/svg+xml', false],
  ['image/new+xml', false],
  ['text/html', false],
  ['application/msword', false],
])('a browser shows %s in a window of the app: %s', async (type, shown, browser = {}) => {
  vi.stubGlobal('navigator', browser)
  vi.stubGlobal('fetch', async () => ({ blob: async () => new Blob(['content'], { type }) }))
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  const download = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()
  await openDocument('blob:1', 'file')
  expect([open.mock.calls.length, download.mock.calls.length]).toEqual(shown ? [1, 0] : [0, 1])
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})
