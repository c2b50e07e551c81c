/*
 * Checks how calls are shared out among ticked people, and what a search does to ticks and
 * numbers. Each test gets fresh state from the local helper, changes it step by step, and reads
 * either the numbers of all people or the shares of the ticked ones.
 */
import { expect, test } from 'vitest'
import { createCallShares, sumOf } from './callShares'

const people = ['沈嘉宁', '顾明远', ''].map((nick, index) => ({ userCode: `OP${index}`, nick, phone: `1380000000${index}`, totalCount: 0 }))

function begin(...ticked: number[]) {
  const calls = createCallShares<(typeof people)[number]>()
  calls.begin(people)
  for (const index of ticked) calls.toggle(people[index])
  // The spread copies references to the same refs, so a search text set on the result also filters
  // inside the store.
  return {
    ...calls,
    numbers: () => people.map(({ userCode }) => calls.disNums.value[userCode]),
    given: () => calls.shares().map(({ userCode, num }) => [userCode, num]),
  }
}

test.each([
  [10, [0, 1, 2], [4, 3, 3]],
  [7, [0, 2], [4, 0, 3]],
  [1, [0, 1, 2], [1, 0, 0]],
  [5, [], [0, 0, 0]],
])('%i calls are split evenly among %j', (total, ticked, numbers) => {
  const calls = begin(...ticked)
  // Typing 9 ticks the second person, so the next line unticks them where the table wants no tick.
  // The split must also wipe the 9: 7 calls for the other two give 4, 0 and 3.
  calls.type(people[1], 9)
  if (!ticked.includes(1)) calls.toggle(people[1])
  calls.splitEvenly(total)
  expect(calls.numbers()).toEqual(numbers)
})

test('a person hidden by the search keeps a typed number, but gets no share of an even split', () => {
  const calls = begin(0, 1)
  calls.type(people[0], 6)
  calls.searchText.value = '顾'
  expect(calls.given()).toEqual([
    ['OP0', 6],
    ['OP1', 0],
  ])
  calls.splitEvenly(5)
  expect(calls.given()).toEqual([
    ['OP0', 0],
    ['OP1', 5],
  ])
})

test('a typed number ticks the person; a person who is unticked afterwards gets no calls', () => {
  const calls = begin()
  calls.type(people[2], 5)
  expect(sumOf(calls.shares())).toBe(5)
  calls.type(people[2], null)
  expect(calls.given()).toEqual([['OP2', 0]])
  calls.type(people[2], 5)
  // The 5 stays stored under the person's code; the shares omit it because they go by the ticks.
  calls.toggle(people[2])
  expect(calls.given()).toEqual([])
})

test('"select all" ticks exactly the shown people; unticking all leaves the ticks of hidden people', () => {
  const calls = begin(0)
  calls.searchText.value = '1380000000'
  expect(calls.isAllChecked.value).toBe(false)
  calls.searchText.value = '顾'
  // The one shown person is not ticked yet, so the ticks are replaced and the hidden first person
  // loses theirs.
  calls.toggleAll()
  expect(calls.given()).toEqual([['OP1', 0]])
  calls.searchText.value = '沈'
  calls.toggleAll()
  calls.searchText.value = ''
  calls.toggle(people[1])
  calls.searchText.value = '顾'
  // Now the shown person is ticked already, so only that tick is removed.
  calls.toggleAll()
  expect(calls.given()).toEqual([['OP0', 0]])
})

test('the next allocation begins with the ticks of the last one, without the numbers', () => {
  const calls = begin()
  calls.type(people[1], 3)
  calls.begin(people)
  expect(calls.given()).toEqual([['OP1', 0]])
  calls.reset()
  expect(calls.given()).toEqual([])
})
