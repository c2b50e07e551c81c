// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { effectScope } from 'vue'
import { type Attempt, cannotTell } from '@/mixins/saving/attempts'
import { events, setStorage } from '@/runtime'
import { settle } from '@/runtime/testing/openPage'
import { isSameVisit } from './sameVisit'
import { useDoorVisits } from './useDoorVisits'

const openForm = ((form) => effectScope().run(() => useDoorVisits(form))) as typeof useDoorVisits

const visit = { result: 101, remark: '出租', code: 'k9001', photos: ['1.png'] }

test('codes may come as numbers', () =>
  expect(isSameVisit(JSON.parse('{ "result": 101, "code": 9001 }'), { result: 101, code: '9001' })).toBe(true))

test.each([
  ['all fields as sent', {}, true],
  ['code stored in capitals', { code: 'K9001' }, true],
  ['no code from the server', { code: null }, true],
  ['no photos from the server', { photos: undefined }, true],
  ['another result', { result: 104 }, false],
  ['a remark that was added since', { remark: '' }, false],
  ['a photo that was added since', { photos: null }, false],
  ['another code', { code: 'K9002' }, false],
])('a visit of the server: %s', (_case, kept, isSame) => expect(isSameVisit({ ...visit, ...kept }, visit)).toBe(isSame))

const [own, others] = [
  { code: 'V2', visitDate: '10:00', opName: '沈嘉宁' },
  { code: 'V3', visitDate: '10:00', opName: '周启航' },
]

test.each([
  ["the user's visit", [], [own], own],
  ["a colleague's visit with the same result", [], [others], cannotTell],
  ["the user's visit behind a colleague's", [], [others, own], own],
  ['a visit that names nobody', [], [{ code: 'V2' }], { code: 'V2' }],
  ['a second visit, both without a code', [{ ...own, code: '', visitDate: '09:00' }], [{ ...own, code: '' }], { ...own, code: '' }],
  ['the visit that was there before, without a code', [{ ...own, code: '' }], [{ ...own, code: '' }], undefined],
])('after a lost response the server lists %s', async (_what, before, now, expected) => {
  setStorage('userInfo', { name: '沈嘉宁' })
  const replies = [before, now]
  const { find } = openForm({
    household: () => 'E1',
    result: () => 105,
    list: async (): Promise<Partial<typeof own>[] | undefined> => replies.shift(),
    isVisit: () => true,
  })
  await settle()
  const attempt: Partial<Attempt<{ visitResult: number }>> = { earlier: [], since: Infinity }
  expect(await find({ visitResult: 105 }, attempt as Attempt<{ visitResult: number }>).catch((failure) => failure)).toEqual(expected)
})

test.each([
  ['is never taken for the next visit', 'listed', undefined],
  ["raises a question if it couldn't be listed before the next visit was sent", 'lost', cannotTell],
  ['raises a question if the server listed it only after the next visit was sent', 'late', cannotTell],
] as const)('the visit that the server notes along with a ballot %s', async (_what, listing, expected) => {
  const noted = { code: 'V2', result: 100 }
  const replies = [[], ...{ listed: [], lost: ['lost' as const], late: [[]] }[listing], [noted], [noted]]
  const { find, leaveOutOthers } = openForm({
    household: () => 'E1',
    result: () => 100,
    async list(): Promise<Partial<typeof noted>[] | undefined> {
      const reply = replies.shift()
      if (reply === 'lost') throw new Error('no line')
      return reply
    },
    isVisit: ({ result }, { visitResult }) => result === visitResult,
  })
  await settle()
  if (listing === 'late') events.emit('handedInAtTheDoor', { code: 'E1' })
  const visit = { visitResult: 100 }
  // A visit got lost before the ballot.
  const earlier = [{ sent: { visitResult: 101 } }]
  if (listing === 'lost') {
    await expect(leaveOutOthers(visit, { earlier } as Attempt<typeof visit>)).rejects.toThrow('no line')
    earlier.push({ sent: visit })
  }
  const attempt = { earlier, since: Infinity } as Attempt<typeof visit>
  await leaveOutOthers(visit, attempt)
  expect(await find(visit, attempt).catch((failure) => failure)).toBe(expected)
})

test.each([
  ['the visit of a second ballot is never taken for the next visit', 'second', false, undefined],
  ["the visit of a second ballot raises a question if the user's visit got lost before", 'second', true, cannotTell],
  ["the visit of the first ballot raises a question if the user's visit got lost before", 'first', true, cannotTell],
])('%s', async (_what, ballot, isLost, expected) => {
  const noted = [{ code: 'V2' }, { code: 'V3' }]
  const replies = [[], ...(ballot === 'second' ? [noted.slice(0, 1)] : []), noted, ...(isLost ? [] : [noted])]
  const visit = { visitResult: 100 }
  const { attempts, find, leaveOutOthers } = openForm({
    household: () => 'E1',
    result: () => 100,
    list: async (): Promise<Partial<typeof own>[] | undefined> => replies.shift(),
    isVisit: () => true,
  })
  await settle()
  const first = attempts().begin(visit)
  if (ballot === 'second') await leaveOutOthers(visit, first)
  const call = () => Promise.reject(isLost ? { __isNetworkError: true } : { code: '2001' })
  await expect(attempts().send(first, { call })).rejects.toBeDefined()
  events.emit('handedInAtTheDoor', { code: 'E1' })
  const second = attempts().begin(visit)
  await leaveOutOthers(visit, second)
  const sought = isLost ? first : { ...second, since: Infinity }
  expect(await find(visit, sought).catch((failure) => failure)).toBe(expected)
})
