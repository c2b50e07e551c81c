// @vitest-environment jsdom
import { beforeEach, expect, it } from 'vitest'
import { type FakeServer, freshApp, reply } from '@/common/testing/freshApp'
import type { CommunityChoiceOptions } from './communityChoice'

const communities = [3001, 3002, 3003].map((communityId) => ({ communityId, communityName: `小区${communityId}`, communityImage: 'x.png' }))
const key = 'corvane:GlobalCommunityInfo'
const stored = () => JSON.parse(localStorage.getItem(key) ?? 'null')

let server: FakeServer
beforeEach(() => {
  server = freshApp()
  server.answer = () => reply(communities)
})

async function open(options: Partial<CommunityChoiceOptions> = {}) {
  const { createCommunityChoice } = await import('./communityChoice')
  const told: unknown[] = []
  const all = { isChangeGlobal: true, isNeedInitEmit: true, initCommunityId: 0, communityRequired: true, ...options }
  const choice = createCommunityChoice(all, (community) => told.push(community?.id))
  choice.start()
  await choice.load()
  return { ...choice, told }
}

it.each<[string, Partial<CommunityChoiceOptions>, number | null, unknown[], number | '']>([
  ['the first community if none was chosen before', {}, null, [3001], 3001],
  ['the community chosen last, even if the list no longer has it', {}, 2999, [2999], 2999],
  ['the community chosen last, not announced if the page wants no announcement', { isNeedInitEmit: false }, 3002, [], 3002],
  ['the first community, which is always announced', { isNeedInitEmit: false }, null, [3001], 3001],
  ['the community that the page names', { initCommunityId: 3003 }, 3001, [3003], 3003],
  ['none, if the page names an unknown community', { initCommunityId: 9 }, 3001, [], ''],
  ['none, if the page works on all communities', { communityRequired: false }, 3001, [undefined], ''],
])('begins with %s', async (_, options, last, told, chosen) => {
  if (last) localStorage.setItem(key, JSON.stringify({ communityId: last, communityName: `小区${last}` }))
  const choice = await open(options)
  expect(choice.told).toEqual(told)
  expect(choice.chosen.id).toBe(chosen)
})

it('stores the whole entry for the next page; a second tap removes the choice on this page only', async () => {
  const { tap, told } = await open({ communityRequired: false })
  tap(communities[1])
  tap(communities[1])
  expect(told).toEqual([undefined, 3002, ''])
  expect(stored()).toEqual(communities[1])
})

it('a second tap never removes a required community', async () => {
  const { tap, told, chosen } = await open()
  tap(communities[0])
  expect(told).toEqual([3001, 3001])
  expect(chosen.id).toBe(3001)
})

it('a list that failed to load can be loaded again', async () => {
  server.answer = () => reply(null, '9999', '服务繁忙')
  const { list, load, told } = await open()
  expect(list.state).toEqual({ reason: '服务繁忙' })
  server.answer = () => reply(communities)
  await load()
  expect(told).toEqual([3001])
})
