/*
 * Checks a paged list against a server that the tests play themselves. In the tests that use
 * `start`, each request waits in `questions`, in the order of asking, until the test answers it or
 * lets it fail; this makes late, overtaken and parallel responses repeatable. The tests after
 * these use loaders that answer on their own. The last group runs random histories of user actions
 * and server changes, and checks what is shown at the end.
 */
import fc from 'fast-check'
import { beforeEach, describe, expect, expectTypeOf, test, vi } from 'vitest'
import type { PageOfRows } from '@/common/utils/request'
import type { ListPage } from './listPage'
import { createListRun, type ShownRun } from './listRun'

interface Row {
  id: number
}

interface Question {
  pageNo: number
  filter: { year: number }
  answer(page: ListPage<Row>): Promise<void>
  fail(): Promise<void>
}

let filter: { year: number }
let questions: Question[]

/**
 * A timer fires only after the pending promise callbacks have run, so the list has dealt with a
 * response before the test goes on.
 */
const settle = () => new Promise<void>((resolve) => setTimeout(resolve))
const rows = (from: number, count: number) => Array.from({ length: count }, (_, position) => ({ id: from + position }))

function start(pageSize = 2) {
  const load = vi.fn(
    (pageNo: number, _size: number, conditions: { year: number }) =>
      new Promise<ListPage<Row>>((resolve, reject) => {
        // Runs synchronously within `load`, so a request can be found here as soon as the list has
        // made it.
        questions.push({
          pageNo,
          filter: conditions,
          answer: (page) => (resolve(page), settle()),
          fail: () => (reject(new Error('no network')), settle()),
        })
      }),
  )
  // `filter` is read at the time of the call, so a test can change it or put another object in its
  // place between two requests.
  return createListRun<Row, { year: number }>({ load, conditions: () => filter, pageSize: () => pageSize })
}

const shown = (list: ReturnType<typeof start>) => list.read().rows.map((row) => row.id)

// Tests change `filter` in place and address requests by their position, so both must start
// afresh.
beforeEach(() => {
  filter = { year: 2024 }
  questions = []
})

describe('the end of a list', () => {
  // The page size is 2. A total of 0 is below the 2 loaded rows and is ignored: the page is full,
  // so more may follow. For no rows with a total of 3, `isLastPage` alone would say no, as 0 isn't
  // 3; the list must end on the empty page nevertheless, or it would ask forever.
  test.each([
    ['the last page by number', { rows: rows(1, 2), pages: 1 }, 'ended'],
    ['a short page, though there are more', { rows: rows(1, 1), pages: 9 }, 'ready'],
    ['more pages', { rows: rows(1, 2), pages: 2 }, 'ready'],
    ['all rows', { rows: rows(1, 2), total: 2 }, 'ended'],
    ['more rows', { rows: rows(1, 2), total: 3 }, 'ready'],
    ['a short page, though there are more rows', { rows: rows(1, 1), total: 3 }, 'ready'],
    ['a full page above the total', { rows: rows(1, 2), total: 0 }, 'ready'],
    ['a short page, nothing else known', { rows: rows(1, 1) }, 'ended'],
    ['no rows, though more were announced', { rows: [], total: 3 }, 'ended'],
    ['null for no rows', { rows: null }, 'ended'],
  ])('%s', async (_name, page, state) => {
    const list = start()
    void list.restart()
    await questions[0].answer(page)
    expect(list.state.now).toBe(state)
  })
})

test('a response whose rows are not mapped does not compile: the list would look empty', () => {
  // Checked by the type checker only; when the test runs, this line does nothing.
  expectTypeOf<PageOfRows<Row>>().not.toExtend<ListPage<Row>>()
})

test('page 1 fixes the conditions of its run', async () => {
  const list = start()
  void list.restart()
  await questions[0].answer({ rows: rows(1, 2), total: 4 })
  // Changes the very object that page 1 was asked with. A list that kept a mere reference to it,
  // or read the conditions again, would ask for page 2 with 2025.
  filter.year = 2025
  void list.next()
  expect(questions[1]).toMatchObject({ pageNo: 2, filter: { year: 2024 } })
})

test('a user who returns finds as many pages as before, and unchanged pages are not drawn again', async () => {
  const list = start()
  void list.restart()
  for (const page of [1, 2, 3]) {
    if (page > 1) void list.next()
    await questions[page - 1].answer({ rows: rows(page * 2, 2), total: 8 })
  }
  // Kept to compare by identity: pages 1 to 3 hold the rows 2 and 3, 4 and 5, 6 and 7.
  const before = list.blocks.value
  void list.restart({ whole: true })
  // All pages are requested at once.
  expect(questions.map(({ pageNo }) => pageNo)).toEqual([1, 2, 3, 1, 2, 3])
  await questions[3].answer({ rows: rows(30, 2), total: 8 })
  // Page 1 has arrived, but pages 2 and 3 are still missing: the reload replaces the blocks only
  // when it is complete.
  expect(list.blocks.value).toBe(before)
  await questions[4].answer({ rows: rows(4, 2), total: 8 })
  await questions[5].answer({ rows: rows(60, 2), total: 8 })
  expect([questions.length, shown(list), list.state.now]).toEqual([6, [30, 31, 4, 5, 60, 61], 'ready'])
  // Only page 2 came back with the same rows, 4 and 5, so only its block is the same object.
  expect(list.blocks.value.map((block, page) => block === before[page])).toEqual([false, true, false])
  // The block of a changed page keeps its id: a new id would close menus that the user has opened there.
  expect(list.blocks.value.map(({ id }) => id)).toEqual(before.map(({ id }) => id))

  const [first] = list.blocks.value
  void list.restart({ whole: true })
  await questions[6].answer({ rows: rows(30, 2), total: 8 })
  await questions[7].fail()
  // Requests 6 to 8 were pages 1 to 3. The failed page 2 is asked for once more, as request 9.
  expect(questions[9].pageNo).toBe(2)
  await questions[9].fail()
  // After the second failure the list keeps the pages before the gap and stays ready, so that
  // `next` can go on from there.
  expect([shown(list), list.state.now]).toEqual([[30, 31], 'ready'])
  expect(list.blocks.value[0]).toBe(first)

  void list.restart()
  await questions[10].answer({ rows: rows(30, 2), total: 8 })
  // A plain restart begins a new list: its first block gets a new id although the rows are the
  // same.
  expect(list.blocks.value[0].id).not.toBe(first.id)
})

test('a long list that reloads all pages leaves connections free, and requests no more pages once a newer reload begins', async () => {
  const list = start(1)
  void list.restart()
  for (let page = 1; page <= 7; page++) {
    if (page > 1) void list.next()
    await questions[page - 1].answer({ rows: rows(page, 1), total: 9 })
  }
  const asked = (from: number) => questions.slice(from).map(({ pageNo }) => pageNo)
  void list.restart({ whole: true })
  // Seven pages were loaded, but no more than five requests are under way at a time; page 6
  // follows when one of them is answered.
  expect(asked(7)).toEqual([1, 2, 3, 4, 5])
  await questions[9].answer({ rows: rows(3, 1), total: 9 })
  expect(asked(12)).toEqual([6])

  const latest = list.restart({ whole: true })
  // Five requests of the older reload are still open, so the newer one begins with page 1 alone.
  expect(asked(13)).toEqual([1])
  for (const old of questions.slice(7, 13)) await old.answer({ rows: rows(old.pageNo, 1), total: 9 })
  // The old responses have made room for pages 2 to 5. Page 7 of the older reload is not among the
  // requests.
  expect(asked(14)).toEqual([2, 3, 4, 5])
  // The length is read anew in each round, as answers lead to the requests for pages 6 and 7.
  for (let place = 13; place < questions.length; place++)
    await questions[place].answer({ rows: rows(questions[place].pageNo, 1), total: 9 })
  expect([await latest, shown(list), asked(18)]).toEqual([true, [1, 2, 3, 4, 5, 6, 7], [6, 7]])
})

test('old rows stay until the new first page has arrived, and late responses change nothing', async () => {
  const list = start()
  void list.restart()
  await questions[0].answer({ rows: rows(1, 2), total: 4 })
  void list.next()
  filter = { year: 2025 }
  const restarted = list.restart()
  // Page 2 of the old run arrives after the restart and must not be added.
  await questions[1].answer({ rows: rows(3, 2), total: 4 })
  expect(shown(list)).toEqual([1, 2])
  void list.next()
  // While the new first page is on its way, `next` asks for nothing.
  expect(questions).toHaveLength(3)
  await questions[2].answer({ rows: rows(10, 1), total: 1 })
  expect(shown(list)).toEqual([10])
  expect(await restarted).toBe(true)
})

test('a restart that is overtaken by a newer one returns the result of the newer one', async () => {
  const list = start()
  const first = list.restart()
  const second = list.restart()
  await questions[0].answer({ rows: rows(1, 1) })
  await questions[1].fail()
  // The first request succeeded, yet both promises give false, the result of the restart that
  // counts.
  expect(await Promise.all([first, second])).toEqual([false, false])
  expect(list.state.now).toBe('failed')
})

test('a next page that failed to load is requested again; the rows stay', async () => {
  const list = start()
  void list.restart()
  await questions[0].answer({ rows: rows(1, 2), total: 3 })
  void list.next()
  await questions[1].fail()
  expect(list.state.now).toBe('failed')
  expect(shown(list)).toEqual([1, 2])
  void list.next()
  // The failure goes as soon as the page is requested again, not only when it arrives.
  expect(list.state.failure).toBeUndefined()
  expect(questions[2].pageNo).toBe(2)
  await questions[2].answer({ rows: rows(3, 1), total: 3 })
  expect(shown(list)).toEqual([1, 2, 3])
})

describe('a reload that fails', () => {
  test('keeps rows that match the conditions, and further pages load', async () => {
    const list = start()
    void list.restart()
    await questions[0].answer({ rows: rows(1, 2), total: 3 })
    void list.restart()
    await questions[1].fail()
    expect(shown(list)).toEqual([1, 2])
    void list.next()
    expect(questions[2].pageNo).toBe(2)
  })

  test('shows its failure above old rows until a reload succeeds, whatever becomes of further pages', async () => {
    const list = start()
    void list.restart()
    await questions[0].answer({ rows: rows(1, 2), total: 5 })
    void list.restart()
    await questions[1].fail()
    void list.next()
    await questions[2].answer({ rows: rows(3, 2), total: 5 })
    void list.restart()
    // The new reload is still under way, and the old rows are still there, so the failure stays.
    // Without rows it goes at once, as the test below shows.
    expect([shown(list), list.state.failure]).toEqual([[1, 2, 3, 4], new Error('no network')])
    await questions[3].answer({ rows: rows(1, 2), total: 5 })
    expect(list.state.failure).toBeUndefined()
  })

  test('removes rows that were loaded under other conditions', async () => {
    const list = start()
    void list.restart()
    await questions[0].answer({ rows: rows(1, 2), total: 3 })
    filter = { year: 2025 }
    void list.restart()
    await questions[1].fail()
    expect(shown(list)).toEqual([])
    expect(list.state.now).toBe('failed')
    void list.restart()
    expect(list.state.failure).toBeUndefined()
  })
})

test('rows that colleagues add push known rows to the next page, of which only the new rows are shown', async () => {
  const list = createListRun<{ id?: number; name: string }, undefined>({
    // Page 2 brings nothing but the known row 1, so a single `next` goes on to page 3. Rows
    // without an id can't be compared, so both of them are shown.
    load: (pageNo) =>
      Promise.resolve({
        rows: [[{ id: 1, name: '一' }, { name: '没有编号' }], [{ id: 1, name: '一' }], [{ id: 2, name: '二' }, { name: '没有编号' }]][
          pageNo - 1
        ],
        pages: 4,
      }),
    conditions: () => undefined,
    pageSize: () => 2,
    namedBy: ['id'],
  })
  await list.restart()
  await list.next()
  expect(list.read()).toMatchObject({ pageNo: 3, rows: [{ id: 1 }, { name: '没有编号' }, { id: 2 }, { name: '没有编号' }] })
  expect(list.state.now).toBe('ready')
})

test('a list goes on while colleagues keep removing rows', async () => {
  let onServer = rows(1, 60)
  const load = vi.fn(async (pageNo: number, size: number) => {
    // The last row goes before each answer: the totals are 59, 58, 57 and so on, while the rows at
    // the front keep their places.
    onServer = onServer.slice(0, -1)
    return { rows: onServer.slice((pageNo - 1) * size, pageNo * size), total: onServer.length }
  })
  const list = createListRun<Row, undefined>({ load, conditions: () => undefined, pageSize: () => 5, namedBy: ['id'] })
  await list.restart()
  for (const count of [10, 15, 20, 25]) {
    await list.next()
    expect(list.read().rows).toEqual(rows(1, count))
  }
  // Five pages need at least five requests. The limit leaves room for some repeated ones, but not
  // for loading the whole list again at each step.
  expect(load.mock.calls.length).toBeLessThan(12)
})

describe('a list with `namedBy` shows each row once, also while the user deals with the rows', () => {
  type Name = number | string
  type Tells = (count: number, pages: number, pageNo: number) => Omit<ListPage<object>, 'rows'>
  type Goes = 'away' | 'last' | 'first' | 'nowhere' | 'to a colleague'

  // Without `ways` of its own a case uses the default, in which the list is told of each change.
  // 'nowhere' and 'to a colleague' are listed twice to be drawn more often. The wrong totals are
  // never too low: page 1 adds 0, page 2 adds 5, page 3 adds 1.
  test.each<[string, Tells, 'repeats'?, Goes[]?]>([
    ['the server counts the rows', (total) => ({ total })],
    ['colleagues remove rows, too', (total) => ({ total }), undefined, ['away', 'first', 'nowhere', 'to a colleague', 'to a colleague']],
    ['the server sends wrong totals', (total, _, pageNo) => ({ total: total + [9, 0, 5, 1][pageNo % 4] })],
    ['the server sends the number of pages, as a text', (_, pages) => ({ pages: String(pages) as never })],
    ['the server sends no totals', () => ({})],
    ['the server sends no totals, and repeats its last page beyond the end', () => ({}), 'repeats'],
  ])('%s', async (_server, tells, repeats, ways = ['away', 'last', 'first', 'nowhere', 'nowhere']) => {
    // `which` is any natural number; it is reduced to a valid place only when the change is made,
    // as the number of rows isn't known before.
    const change = fc.record({ which: fc.nat(), goes: fc.constantFrom(...ways) })
    const history = fc.record({
      count: fc.nat(12),
      pageSize: fc.integer({ min: 1, max: 3 }),
      // Changes before each request, while the request is on its way to the server, and while the response is on its way back.
      work: fc.array(fc.array(change, { maxLength: 5 }), { maxLength: 20 }),
      steps: fc.array(fc.constantFrom('next', 'comes back', 'swipes'), { maxLength: 6 }),
    })

    await fc.assert(
      fc.asyncProperty(history, async ({ count, pageSize, work, steps }) => {
        let onServer = rows(1, count).map(({ id }) => id)
        let asked = 0
        // A copy, since `workOn` takes batches out of it and the generated history must stay
        // intact.
        const toDo = [...work]
        const load = async (pageNo: number, size: number) => {
          // Turns an endless search for further pages into a failed request, which the check in
          // the last loop reports.
          if (++asked > 200) throw new Error('It never ends')
          workOn()
          const pages = Math.max(Math.ceil(onServer.length / size), 1)
          const page = repeats ? Math.min(pageNo, pages) : pageNo
          // Even pages send their ids as text, so the list has to recognize 3 and "3" as the same
          // row.
          const found = onServer.slice((page - 1) * size, page * size).map((id) => ({ id: page % 2 ? id : String(id) }))
          const answer = { ...tells(onServer.length, pages, page), rows: found }
          // Comes after the answer has been put together, so the list may receive rows that have
          // moved or gone since.
          workOn()
          return answer
        }
        // With `from`, a new list takes over what another one showed; the step 'swipes' does this.
        const open = (from?: ShownRun<{ id: Name }, undefined>) =>
          createListRun<{ id: Name }, undefined>({ load, conditions: () => undefined, pageSize: () => pageSize, namedBy: ['id'], from })
        let list = open()
        const names = () => list.read().rows.map(({ id }) => Number(id))

        function workOn() {
          for (const { which, goes } of toDo.shift() ?? []) {
            if (goes === 'to a colleague') {
              // The row vanishes without a call of `changed`: the list can learn of it only from
              // later responses.
              onServer = onServer.filter((_, place) => place !== which % onServer.length)
              continue
            }
            const here = names().filter((id) => onServer.includes(id))
            const id = here[which % here.length]
            // No shown row is left on the server, so the rest of this batch is dropped.
            if (id === undefined) return
            const others = onServer.filter((other) => other !== id)
            // With 1, 2, 3 on the server and id 2, 'away' leaves 1, 3; 'last' gives 1, 3, 2 and
            // 'first' gives 2, 1, 3.
            if (goes !== 'nowhere') onServer = { away: others, last: [...others, id], first: [id, ...others] }[goes]
            // Told after the server has changed, and for 'nowhere' too, where the row keeps its
            // place.
            list.changed(1)
          }
        }

        await list.restart()
        for (const step of steps) {
          workOn()
          if (step === 'next') await list.next()
          else if (step === 'comes back') await list.restart({ whole: true })
          else list = open(list.read())
        }
        // Loads up to the end. The batches of changes run out, so the server comes to rest at
        // last.
        while (list.state.now !== 'ended') {
          workOn()
          await list.next()
          expect(list.state.now).not.toBe('failed')
        }
        expect(names()).toEqual([...new Set(names())])
        // Rows that have left the server may still be shown, but none that is there may be
        // missing.
        expect(names()).toEqual(expect.arrayContaining(onServer))
      }),
      { numRuns: 500 },
    )
  })
})
