import { expect, test } from 'vitest'
import { findRoute } from '@/config/routes'
import { appRegistry } from './appRegistry'

test('every app opens a page of its own', () => {
  const entryPages = Object.values(appRegistry).map(({ url }) => url)
  expect(entryPages.filter((url) => !url.startsWith('/') || !findRoute(url.slice(1)))).toEqual([])
  expect(new Set(entryPages).size).toBe(entryPages.length)
})
