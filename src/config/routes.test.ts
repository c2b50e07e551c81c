import { expect, test } from 'vitest'
import { findRoute, routes } from './routes'

test('the app starts at the login page and no path names two pages', () => {
  expect(routes[0]).toMatchObject({ path: 'pages/main/login/login', type: 'home' })
  expect(new Set(routes.map((route) => route.path)).size).toBe(routes.length)
})

test('the root pages are routes', () => {
  const tabs = ['pages/main/tabbar/index/index', 'pages/main/tabbar/workspace/index', 'pages/main/tabbar/user/user']
  expect(tabs.filter((path) => !findRoute(path))).toEqual([])
})
