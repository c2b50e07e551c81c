import { computed, reactive, shallowReactive, shallowRef, triggerRef } from 'vue'
import { copy, same } from '@/mixins/saving/copy'
import { isLastPage, type ListPage, type LoadPage } from './listPage'
import { type ArrivedPage, createShiftedPages, type LoadedPages, noPages } from './shiftedPages'

/** The rows of one page. Each is drawn for itself, so that page 50 costs what page 2 costs. */
export interface RowBlock<Row> {
  id: number
  rows: Row[]
  /** Where its first row stands on the list. */
  offset: number
}

type ListState = 'waiting' | 'loading' | 'ready' | 'ended' | 'failed'

interface Run<Row, Conditions> extends LoadedPages<Row, Conditions> {
  blocks: RowBlock<Row>[]
}

/** What a page can ask of its list: `const list = ref<PagedList<Row>>()` beside `<paged-list ref="list">`. */
export interface PagedList<Row = unknown> {
  /** Page 1 again, with the conditions of now; the old rows stay until it has come. Answers whether it came. */
  restart(options?: RestartOptions): Promise<boolean>
  /** The same under the overlay, unless the list is emptied, and it begins at its top, unless it comes `whole`. */
  reload(options?: RestartOptions): Promise<boolean>
  /** Whether the list was asked for with the conditions of now. */
  isCurrent(): boolean
  /** Conditions, last page and rows of what is shown. */
  run(): ShownRun<Row>
  /** So many rows may have left their places since the last page came: those that have moved up into them are still to come. */
  changed(count: number): void
}

export interface ShownRun<Row, Conditions = unknown> {
  conditions: Conditions
  /** The last page that arrived; where rows were changed since, the last one before what may have moved up. */
  pageNo: number
  total: number
  rows: Row[]
}

export interface RestartOptions {
  /** The old rows go at once: a tap on them would act under the wrong heading. */
  empty?: boolean
  /** As many pages as were there: whoever comes back to row 50 finds it where he left it. */
  whole?: boolean
}

interface ListRunOptions<Row, Conditions> {
  load: LoadPage<Row, Conditions>
  conditions: () => Conditions
  pageSize: () => number
  /** The fields that together name a row, which then shows once, wherever it moves on the server. Without them nothing counts as changed. */
  namedBy?: (keyof Row)[]
  /** A first page has replaced the rows. */
  replaced?: () => void
  /** What another list had loaded: `next` goes on from there. */
  from?: ShownRun<Row, Conditions>
}

/** Where a list stands: which pages came, what is asked for, and what an answer that comes late may still change. */
export function createListRun<Row extends object, Conditions>(options: ListRunOptions<Row, Conditions>) {
  const emptyRun = (conditions: Conditions): Run<Row, Conditions> => ({ ...noPages(conditions), blocks: [] })
  const pages = createShiftedPages<Row, Conditions>({ ...options, hasNames: options.namedBy !== undefined })
  const run = shallowRef(options.from ? runFrom(options.from, options.pageSize()) : emptyRun(copy(options.conditions())))
  const state = shallowReactive({
    now: (options.from ? 'ready' : 'waiting') as ListState,
    restarting: false,
    failure: undefined as unknown,
  })
  let requested: Conditions | undefined
  let lastBlock = 0
  let restarts = 0
  /** Further pages of a restart on their way. */
  const early = new Set<Promise<unknown>>()

  /** A browser has six lines for a server: a long list leaves room for page 1 of the next restart, and for other calls. */
  async function requestEarly(pageNo: number, conditions: Conditions, isNeeded: () => boolean): Promise<ListPage<Row> | undefined> {
    while (isNeeded() && early.size === 4) await Promise.race(early)
    if (!isNeeded()) return
    const answer = options.load(pageNo, options.pageSize(), copy(conditions)).catch(() => undefined)
    early.add(answer)
    void answer.then(() => early.delete(answer))
    return answer
  }

  /** Empty where a part is missing: such a row can't be told from others. Servers answer 3 for "3". */
  function nameOf(row: Row): string {
    const parts = (options.namedBy ?? []).map((field) => row[field] ?? '')
    return parts.includes('') ? '' : parts.join('|')
  }

  /** `before`: the rows that stood there. They stay as the user left them, an open menu too; only what has changed is drawn again. */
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
    state.restarting = true
    state.now = 'loading'
    const next = emptyRun(conditions)
    const own = ++restarts
    const isUnchanged = pages.watchChanges()
    const first = pages.requestNext(next)
    // One after the other, they would come so late that who works on quickly never sees them.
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
    let goesOn = add(next, page, earlier[0])
    while (goesOn && next.ends.length < earlierEnds.length) {
      state.now = 'loading'
      const further = await pages.requestNext(next, isUnchanged() ? others[next.ends.length - 1] : undefined)
      if (!further) return latestRestart
      // A page that fails is asked for again as the end comes near.
      if ('failure' in further) {
        state.now = 'ready'
        break
      }
      goesOn = add(next, further, earlier[next.ends.length])
    }
    state.restarting = false
    run.value = next
    options.replaced?.()
    return true
  }

  /**
   * Page 1 again, with the conditions of now. The old rows stay until it has come; with `empty` they go at once.
   * Answers whether it came; a restart overtaken by another one answers as that one does.
   */
  function restart(how: RestartOptions = {}): Promise<boolean> {
    return (latestRestart = requestAnew(how))
  }
  let latestRestart: Promise<boolean> = Promise.resolve(false)

  /** The next page that brings something new, unless the list ends before; a failed one is asked for again. */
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
        state.failure = page.failure
        state.now = 'failed'
        return
      }
      state.failure = undefined
      // A server may answer what lies beyond the end with the last page, again and again.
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
    /** Whether a question with these conditions is already answered or on its way. */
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
