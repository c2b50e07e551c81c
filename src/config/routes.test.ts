/*
 * Compares the route table with the page files, leaving out files in `parts` folders.
 */
import { expect, test } from 'vitest'
import { findRoute, routes } from './routes'

test('no path names two pages', () => {
  expect(new Set(routes.map((route) => route.path)).size).toBe(routes.length)
})

test('every page file has a route', () => {
  const files = Object.keys(import.meta.glob(['../pages/**/*.vue', '!../pages/**/parts/**']))
  // Without this check, a pattern that finds no files would pass the test.
  expect(files).not.toEqual([])
  expect(files.filter((file) => !findRoute(file.replace(/^\.\.\/|\.vue$/g, '')))).toEqual([])
})
