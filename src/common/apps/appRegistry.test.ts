/*
 * Guards the rule that `rights.ts` needs to trace a page back to one app.
 */
import { expect, test } from 'vitest'
import { appRegistry } from './appRegistry'

test('every app opens a page of its own', () => {
  const entryPages = Object.values(appRegistry).map(({ url }) => url)
  expect(new Set(entryPages).size).toBe(entryPages.length)
})
