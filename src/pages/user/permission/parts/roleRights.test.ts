/*
 * Checks how the switches of a role's apps become the data to save, and how the edits of two users
 * are combined. `switchApp` changes the objects it gets, so each test builds fresh ones with
 * `app`. `allOf` gives the data expected for an app with everything on.
 */
import { expect, test } from 'vitest'
import type { RoleApp, RoleAppGroup } from '@/common/api/roles'
import { mergeLoaded } from '@/mixins/saving/mergeLoaded'
import { appsFound, metasOf, rightsOfRole, switchApp } from './roleRights'

const right = (code: string, auth = false) => ({ code, name: code, auth })
const app = (code: string): RoleApp => ({
  ...right(code),
  func: [right('add'), right('update')],
  menus: [
    { id: 1, ...right(`${code}.a`), func: [right('add')] },
    { id: 2, ...right(`${code}.b`), func: null },
  ],
  components: [{ id: 9, ...right('card') }],
})
/**
 * `metasOf` sends only the id and functions of a menu, so names are missing here, and a null
 * `func` becomes an empty list.
 */
const allOf = (code: string) => ({
  code,
  func: [right('add', true), right('update', true)],
  menus: [
    { id: 1, func: [right('add', true)] },
    { id: 2, func: [] },
  ],
  components: [{ id: 9 }],
})

test('switching an app on also switches on all its rights, but none of other apps', () => {
  const groups: RoleAppGroup[] = [
    { code: 'G1', name: '', apps: [app('vote'), app('wj')] },
    { code: 'G2', name: '', apps: null },
  ]
  expect(metasOf(groups)).toEqual([])
  // Switches through the filtered list but reads `groups` next, which works only because
  // `appsFound` hands on the same app objects.
  switchApp(appsFound(groups, 'wj')[0].apps[0])
  expect(metasOf(groups)).toEqual([allOf('wj')])
})

test('of an app that is on, functions that are off are sent as off; menus and cards that are off are left out', () => {
  const vote = app('vote')
  vote.auth = true
  // The menus and components are undefined in the result, which `toEqual` treats like missing
  // properties.
  expect(metasOf([{ code: 'G1', name: '', apps: [vote] }])).toEqual([{ code: 'vote', func: [right('add'), right('update')] }])
  switchApp(vote)
  switchApp(vote)
  vote.menus![0].auth = false
  expect(metasOf([{ code: 'G1', name: '', apps: [vote] }])).toEqual([{ ...allOf('vote'), menus: [{ id: 2, func: [] }] }])
})

test('when two users edit the rights of one role, the switches of both are kept', () => {
  const rights = (change: (vote: RoleApp, wj: RoleApp) => void) => {
    const apps = [app('vote'), app('wj')] as const
    switchApp(apps[0])
    change(...apps)
    return [{ code: 'G1', name: '', apps: [...apps] }]
  }
  const turn = (one: { auth: boolean }) => (one.auth = !one.auth)
  const before = rights(() => undefined)
  const mine = rights(({ func, menus }) => [func![0], menus![0]].forEach(turn))
  // `turn` flips only wj itself, so its rights stay off, unlike after `switchApp`.
  const now = rights(({ func, menus, components }, wj) => [func![1], menus![0].func![0], components![0], wj].forEach(turn))
  const both = rights(({ func, menus, components }, wj) => [...func!, menus![0], menus![0].func![0], components![0], wj].forEach(turn))
  const form: { groups: RoleAppGroup[] } = { groups: mine }
  mergeLoaded(form, { groups: before }, { groups: now }, { mergeRules: rightsOfRole })
  expect(form.groups).toEqual(both)
})
