// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { createRegionCascade, type RegionEntry } from './regionCascade'

/**
 * Each key is a parent id and lists the ids below it. The cascade's root starts as 0, so `openAt`
 * without a parent asks for key `0`. `舟山` has no key and gets an empty list.
 */
const tree: Record<string, string[]> = {
  root: ['浙江', '江苏'],
  浙江: ['杭州', '温州'],
  江苏: ['南京'],
  杭州: ['拱墅', '西湖'],
  温州: ['鹿城'],
  南京: ['玄武'],
  islands: ['舟山'],
  0: ['浙江', '江苏'],
}
const entryOf = (id: string): RegionEntry => ({ id, label: `${id}市区` })
const entriesOf = (name: string): RegionEntry[] => (tree[name] ?? []).map(entryOf)

/** Cascade of three columns whose responses arrive when the test says so. */
function cascade(options?: { mayEndEarly?: boolean }) {
  // Asking for the same parent again replaces its entry, so an `answer` after `retry` settles the
  // new load.
  const questions = new Map<string, { resolve(entries: RegionEntry[]): void; reject(): void }>()
  const level = (parent: string | number) =>
    new Promise<RegionEntry[]>((resolve, reject) => questions.set(String(parent), { resolve, reject }))
  // The timer fires after the pending promise callbacks, so `fill` has asked for the next column
  // before `answer` looks up the next parent.
  const settled = () => new Promise((resolve) => setTimeout(resolve))
  const answer = async (...parents: string[]) => {
    for (const parent of parents) {
      questions.get(parent)!.resolve(entriesOf(parent))
      await settled()
    }
  }
  const fail = (parent: string) => {
    questions.get(parent)!.reject()
    return settled()
  }
  return { ...createRegionCascade([level, level, level], options), answer, fail }
}

test('the first entry of each column fills the next column; a column that failed to load is loaded by a retry', async () => {
  const { fill, retry, answer, fail, choice } = cascade()
  void fill(0, 'root')
  await answer('root', '浙江')
  expect(choice()).toBeUndefined()
  await fail('杭州')
  // Repeats only `fill(2, '杭州')`; the first two columns keep their entries.
  void retry()
  await answer('杭州')
  expect(choice()!.map(({ id }) => id)).toEqual(['浙江', '杭州', '拱墅'])
})

test('a district of another city can never be chosen', async () => {
  const { fill, move, answer, choice, columns } = cascade()
  void fill(0, 'root')
  await answer('root', '浙江', '杭州')

  void move(1, '温州')
  expect(columns.value[2]).toEqual([])
  expect(choice(['浙江', '温州', '拱墅'])).toBeUndefined()
  void move(0, '江苏')
  await answer('江苏', '南京')
  // This response comes late: its load has number 2, but the move to `江苏` started number 3, so
  // `fill` drops `鹿城`.
  await answer('温州')
  expect(choice()!.map(({ id }) => id)).toEqual(['江苏', '南京', '玄武'])
})

test('the columns open at a region by its ids, also after a column failed to load', async () => {
  const { openAt, retry, answer, fail, choice } = cascade()
  void openAt(['浙江', '杭州', '西湖'].map(entryOf))
  await answer('0', '浙江')
  await fail('杭州')
  // The failed load keeps its wanted entries, so `西湖` gets chosen instead of `拱墅`, the first in
  // the list.
  void retry()
  await answer('杭州')
  expect(choice()!.map(({ id }) => id)).toEqual(['浙江', '杭州', '西湖'])
})

test('the columns open at a district that no longer exists, or in another region', async () => {
  const { openAt, answer, choice, columns } = cascade()
  void openAt(['浙江', '杭州', '江干'].map(entryOf))
  await answer('0', '浙江', '杭州')
  expect(choice()!.map(({ id }) => id)).toEqual(['浙江', '杭州', '江干'])
  // A parent other than the root 0 forces a load, even without entries to open at.
  void openAt([], '浙江')
  await answer('浙江')
  expect(columns.value).toEqual([entriesOf('浙江'), [], []])
})

test.each([
  [true, ['舟山']],
  [false, undefined],
])('a region without parts counts as a choice if `mayEndEarly` is set: %s', async (mayEndEarly, ids) => {
  const { fill, answer, choice } = cascade({ mayEndEarly })
  void fill(0, 'islands')
  await answer('islands')
  expect(choice()).toBeUndefined()
  // The empty list lowers `depth` from 3 to 1, so with `mayEndEarly` only the first column needs a
  // choice.
  await answer('舟山')
  expect(choice()?.map(({ id }) => id)).toEqual(ids)
})
