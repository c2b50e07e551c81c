import { computed, reactive, shallowReactive, shallowRef, triggerRef } from 'vue'
import { copy, same } from '@/common/utils/copy'
import { isLastPage, type ListPage, type LoadPage } from './listPage'
import { type ArrivedPage, createShiftedPages, type LoadedPages, noPages } from './shiftedPages'

/** Rows of one page. Each page is drawn separately, so that page 50 costs as much as page 2. */
export interface RowBlock<Row> {
  id: number
  rows: Row[]
  /** Position of the first row on the whole list. */
  offset: number
}

type ListState = 'waiting' | 'loading' | 'ready' | 'ended' | 'failed'

interface Run<Row, Conditions> extends LoadedPages<Row, Conditions> {
  blocks: RowBlock<Row>[]
}

/** Functions that a page can call on its list: `const list = ref<PagedList<Row>>()` beside `<paged-list ref="list">`. */
export interface PagedList<Row = unknown> {
  /**
   * Loads page 1 with the present conditions. The old rows stay until the response arrives; with `empty` they go at once. Returns
   * whether page 1 has arrived. After a tap on a filter call `reload()` instead: the user then sees that the list is loading.
   */
  restart(options?: RestartOptions): Promise<boolean>
  /**
   * Restarts the list under the overlay and scrolls to its top. With `empty` there is no overlay, with `whole` the user stays in
   * the same place.
   */
  reload(options?: RestartOptions): Promise<boolean>
  /** Tells whether the list was last requested with the present conditions. */
  isCurrent(): boolean
  /** Returns the rows that show, with their conditions, the last page and the total. */
  shown(): ShownRun<Row>
  /**
   * Call after the user has changed `count` rows, which may therefore have left the list. The rows behind them move up, so the list
   * may have to request an earlier page again.
   */
  changed(count: number): void
}

export interface ShownRun<Row, Conditions = unknown> {
  conditions: Conditions
  /** Number of the last page that still counts as loaded. After changes, the pages behind it have to be requested again. */
  pageNo: number
  total: number
  rows: Row[]
}

export interface RestartOptions {
  /** Removes the old rows at once, for instance after a change of tab: a tap on an old row would count for the new tab. */
  empty?: boolean
  /**
   * Loads as many pages as were shown: a user who returns to row 50 finds the row in its old place. If the conditions have changed,
   * only page 1 is loaded.
   */
  whole?: boolean
}

interface ListRunOptions<Row, Conditions> {
  load: LoadPage<Row, Conditions>
  conditions: () => Conditions
  pageSize: () => number
  /** Fields that together identify a row, so that the row is shown once, wherever it moves on the server. Needed for `changed`. */
  namedBy?: (keyof Row)[]
  /** Called when a new page 1 has replaced the rows. */
  replaced?: () => void
  /** Rows that another list has loaded: `next` loads the page behind them. */
  from?: ShownRun<Row, Conditions>
}

/** Keeps the state of a list: which pages have arrived, what is being requested, and which late responses still count. */
export function createListRun<Row extends object, Conditions>(options: ListRunOptions<Row, Conditions>) {
  const emptyRun = (conditions: Conditions): Run<Row, Conditions> => ({ ...noPages(conditions), blocks: [] })
  const pages = createShiftedPages<Row, Conditions>({ ...options, hasNames: options.namedBy !== undefined })
  const run = shallowRef(options.from ? runFrom(options.from, options.pageSize()) : emptyRun(copy(options.conditions())))
  const state = shallowReactive({
    now: (options.from ? 'ready' : 'waiting') as ListState,
    restarting: false,
    /** Failure of the last load of page 1. A further page that fails only sets `now`. */
    failure: undefined as unknown,
  })
  let requested: Conditions | undefined
  let lastBlock = 0
  let restarts = 0
  /** Running requests for the further pages of a restart. */
  const early = new Set<Promise<unknown>>()

  /**
   * Requests a further page of a restart before the pages ahead of it have arrived, at most four at a time. A browser opens six
   * connections to a server: the other two are for page 1 and for other requests, such as a newer restart.
   */
  async function requestEarly(pageNo: number, conditions: Conditions, isNeeded: () => boolean): Promise<ListPage<Row> | undefined> {
    while (isNeeded() && early.size === 4) await Promise.race(early)
    if (!isNeeded()) return
    const answer = options.load(pageNo, options.pageSize(), copy(conditions)).catch(() => undefined)
    early.add(answer)
    void answer.then(() => early.delete(answer))
    return answer
  }

  /**
   * Returns the values of `namedBy` as a text, since servers may send "3" for 3. The text is empty if a value is missing: such a
   * row can't be told from other rows.
   */
  function nameOf(row: Row): string {
    const parts = (options.namedBy ?? []).map((field) => row[field] ?? '')
    return parts.includes('') ? '' : parts.join('|')
  }

  /**
   * Adds a page to `target`, and returns whether further pages may follow. `before` is the block that showed this page until now. If
   * the page still begins at the same position, the new block takes over its id, so that an open menu stays open. If the rows are the
   * same, too, they aren't drawn again.
   */
  function add(target: Run<Row, Conditions>, page: ArrivedPage<Row>, before?: RowBlock<Row>) {
    const offset = countOf(target)
    const here = new Set(rowsOf(target).map(nameOf).filter(Boolean))
    const rows = page.rows.filter((row) => !here.has(nameOf(row)))
    const known = before?.offset === offset ? before : undefined
    const block = known && same(known.rows, rows) ? known : { id: known?.id ?? ++lastBlock, rows: reactive(rows) as Row[], offset }
    if (rows.length) target.blocks = [...target.blocks, block]
    const count = pages.add(target, page)
    const goesOn = !isLastPage(page, target.ends.length, count, page.size) && page.rows.length > 0
    state.now = goesOn ? 'ready' : 'ended'
    return goesOn
  }

  async function requestAnew({ empty = false, whole = false }: RestartOptions): Promise<boolean> {
    const conditions = copy(options.conditions())
    const { ends: earlierEnds, blocks: earlier } = whole && same(run.value.conditions, conditions) ? run.value : emptyRun(conditions)
    const before = state.now
    requested = conditions
    if (empty) run.value = emptyRun(conditions)
    // While old rows show, the message "刷新失败" above them stays until a reload succeeds.
    if (!run.value.blocks.length) state.failure = undefined
    state.restarting = true
    state.now = 'loading'
    const fresh = emptyRun(conditions)
    const own = ++restarts
    const isUnchanged = pages.watchChanges()
    const first = pages.requestNext(fresh)
    // Requests the further pages together with page 1, not one after the other. The list shows the new rows only once all pages have
    // arrived, and the user may want to open the next record at once.
    const isNeeded = () => own === restarts && state.restarting && isUnchanged()
    const others = earlierEnds.slice(1).map((_, place) => requestEarly(place + 2, conditions, isNeeded))
    const page = await first
    if (!page) return latestRestart
    if ('failure' in page) {
      state.restarting = false
      state.failure = page.failure
      const rowsStillHold = run.value.blocks.length > 0 && same(run.value.conditions, conditions)
      if (!rowsStillHold) run.value = emptyRun(conditions)
      state.now = !rowsStillHold ? 'failed' : before === 'loading' ? 'ready' : before
      return false
    }
    state.failure = undefined
    let goesOn = add(fresh, page, earlier[0])
    while (goesOn && fresh.ends.length < earlierEnds.length) {
      state.now = 'loading'
      const further = await pages.requestNext(fresh, isUnchanged() ? others[fresh.ends.length - 1] : undefined)
      if (!further) return latestRestart
      // A page that has failed to load is requested again when the user gets near the end of the list.
      if ('failure' in further) {
        state.now = 'ready'
        break
      }
      goesOn = add(fresh, further, earlier[fresh.ends.length])
    }
    state.restarting = false
    run.value = fresh
    options.replaced?.()
    return true
  }

  /**
   * Loads page 1 with the present conditions. The old rows stay until the response arrives; with `empty` they go at once. Returns
   * whether page 1 has arrived. A restart that is overtaken by a newer one returns the result of the newer one.
   */
  function restart(how: RestartOptions = {}): Promise<boolean> {
    return (latestRestart = requestAnew(how))
  }
  let latestRestart: Promise<boolean> = Promise.resolve(false)

  /**
   * Loads the next page, and further pages until new rows arrive or the list ends. A page that has failed to load is requested
   * again.
   */
  async function next(): Promise<void> {
    if (state.restarting || (state.now !== 'ready' && !(state.now === 'failed' && run.value.blocks.length))) return
    const count = countOf(run.value)
    let goesOn = true
    let passed: ArrivedPage<Row> | undefined
    while (goesOn && countOf(run.value) === count) {
      state.now = 'loading'
      const page = await pages.requestNext(run.value)
      if (!page) return
      if ('failure' in page) {
        state.now = 'failed'
        return
      }
      // For a page beyond the end, some servers return the last page, again and again.
      const isBeyond = passed && passed.ends.length < page.ends.length && same(passed.rows, page.rows)
      goesOn = add(run.value, isBeyond ? { ...page, rows: [] } : page)
      triggerRef(run)
      passed = page
    }
  }

  return {
    state,
    blocks: computed(() => run.value.blocks),
    count: computed(() => countOf(run.value)),
    total: computed(() => run.value.total),
    restart,
    next,
    changed: pages.changed,
    /** Tells whether the list was last requested with these conditions. The response may still be missing. */
    hasRequested: (conditions: Conditions) => requested !== undefined && same(requested, conditions),
    read(): ShownRun<Row, Conditions> {
      return { conditions: run.value.conditions, ...pages.placeOf(run.value), rows: rowsOf(run.value) }
    },
  }
}

const runFrom = <Row extends object, Conditions>(
  { conditions, pageNo, total, rows }: ShownRun<Row, Conditions>,
  size: number,
): Run<Row, Conditions> => ({
  ...noPages(conditions),
  ends: Array.from({ length: pageNo }, (_, page) => Math.min((page + 1) * size, rows.length)),
  total,
  blocks: [{ id: 0, rows: reactive(rows) as Row[], offset: 0 }],
})

const rowsOf = <Row>({ blocks }: { blocks: RowBlock<Row>[] }) => ([] as Row[]).concat(...blocks.map(({ rows }) => rows))
const countOf = (run: { blocks: RowBlock<unknown>[] }) => run.blocks.reduce((sum, block) => sum + block.rows.length, 0)
