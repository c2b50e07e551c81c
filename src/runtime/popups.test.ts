// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { openPage, settle, waiting } from './testing/openPage'
import type { ViewLoader } from './loadView'
import { pageInSetup } from './page'
import { navigateBack, openPopup, pressBackKey } from '.'

type View = Awaited<ReturnType<ViewLoader>>

test.each([
  ['the back key', () => void pressBackKey()],
  ['the end of its page', () => void navigateBack()],
])('a popup that %s has cancelled while it was loading does not open', async (_name, takeBack) => {
  const page = await openPage(pageInSetup)
  const script = waiting<View>()
  const answer = openPopup(() => script.promise, {}, 'closed')
  takeBack()
  await settle()
  script.answer({ default: () => null })
  await settle()
  expect(page!.popups).toEqual([])
  expect(await answer).toBe('closed')
})

test('a popup that loads slowly covers its page, so that no further tap opens another popup', async () => {
  const page = await openPage(pageInSetup)
  const covered = (times: number) => vi.waitFor(() => expect(page!.busyCalls).toHaveLength(times))
  const [first, second] = [waiting<View>(), waiting<View>()]
  void openPopup(() => first.promise, {}, undefined)
  await covered(1)
  pressBackKey()
  await covered(0)
  void openPopup(() => second.promise, {}, undefined)
  await covered(1)
  second.answer({ default: () => null })
  await covered(0)
  expect(page!.popups).toHaveLength(1)
})
