/*
 * Checks how household codes are noted in storage for a house list that reloads them later. The
 * first test writes raw values under the storage key and reads them as codes. The other tests note
 * codes through changeHouses or updateHouse and read them back. Since the tests share one key, it
 * is removed after each of them.
 */
import { afterEach, expect, test } from 'vitest'
import { getStorage, removeStorage, setStorage } from '@/runtime'
import { changedHouses, changeHouses, forgetChangedHouses, updateHouse } from './changedHouses'

const key = 'offlineVoteListDirtyCustCodes'
afterEach(() => removeStorage(key))

test.each([
  ['a list as JSON text', '["C1", " C2 ", "C1", "", 0]', ['C1', 'C2', '0']],
  ['codes between commas', ' C1, C2 ,C1', ['C1', 'C2']],
  ['a bare list', ['C1', null], ['C1']],
  ['anything else', { code: 'C1' }, []],
  ['nothing', '', []],
])('reads %s', (_, stored, codes) => {
  setStorage(key, stored)
  expect(changedHouses()).toEqual(codes)
})

test('a house that changes while other houses reload stays noted, also if the response to its change got lost', async () => {
  await changeHouses(['C1', 'C2'], async () => undefined)
  // This snapshot stands for the houses being reloaded. C3 is noted after it, so forgetting the
  // snapshot leaves C3.
  const asked = changedHouses()
  await expect(changeHouses(['C3'], () => Promise.reject({ __isNetworkError: true }))).rejects.toBeDefined()
  forgetChangedHouses(asked)
  expect(changedHouses()).toEqual(['C3'])
  forgetChangedHouses(['C3'])
  expect(getStorage(key)).toBe('')
})

test('of the houses whose details have loaded, only those with another vote status reload', async () => {
  const row = (custCode: string) => ({ custCode, joinStatus: 1, remark: '' })
  updateHouse(row('C1'), { joinStatus: 1, remark: '周末在家' })
  // Without a joinStatus in the loaded data, the row's own status is taken, so C2 counts as
  // unchanged.
  updateHouse(row('C2'), { remark: '周末在家' })
  updateHouse(row('C3'), { joinStatus: 3 })
  await Promise.resolve()
  expect(changedHouses()).toEqual(['C3'])
})
