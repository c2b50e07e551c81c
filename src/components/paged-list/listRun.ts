import { computed, reactive, shallowReactive, shallowRef, triggerRef } from 'vue'
import { copy, same } from '@/mixins/saving/copy'

/** What a load answers: the rows of a page, with what the server tells of the whole list. */
export interface ListPage<Row> {
  /** Some servers say null where there are none. */
  rows: Row[] | null
  /** How many rows there are on all pages. */
  total?: number | null
  pages?: number | null
}

/** Whether nothing follows a page, `count` rows having come with it and those before. Servers tell what they like, also as texts. */
export function isLastPage(page: ListPage<object>, pageNo: number, count: number, size: number): boolean {
  const [pages, total] = [Number(page.pages), Number(page.total)]
  if (pages) return pageNo >= pages
  // A total below what has come already tells nothing.
  return total >= count ? count === total : (page.rows?.length ?? 0) < size
}

export type LoadPage<Row, Conditions> = (pageNo: number, pageSize: number, conditions: Conditions) => Promise<ListPage<Row>>

/** The rows of one page. Each is drawn for itself, so that page 50 costs what page 2 costs. */
export interface RowBlock<Row> {
  id: number
  rows: Row[]
  /** Where its first row stands on the list. */
  offset: number
}

type ListState = 'waiting' | 'loading' | 'ready' | 'ended' | 'failed'

interface Run<Row, Conditions> {
  /** Fixed by page 1 for all pages of the run. */
  conditions: Conditions
  /** The last page that arrived. */
  pageNo: number
  total: number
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
}

export interface ShownRun<Row, Conditions = unknown> {
  conditions: Conditions
  /** The last page that arrived. */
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
  /** A first page has replaced the rows. */
  replaced?: () => void
  /** What another list had loaded: `next` goes on from there. */
  from?: ShownRun<Row, Conditions>
}

/** Where a list stands: which pages came, what is asked for, and what an answer that comes late may still change. */
export function createListRun<Row extends object, Conditions>(options: ListRunOptions<Row, Conditions>) {
  const emptyRun = (conditions: Conditions): Run<Row, Conditions> => ({ conditions, pageNo: 0, total: 0, blocks: [] })
  const run = shallowRef(options.from ? runFrom(options.from) : emptyRun(copy(options.conditions())))
  const state = shallowReactive({
    now: (options.from ? 'ready' : 'waiting') as ListState,
    restarting: false,
    failure: undefined as unknown,
  })
  let asked: Conditions | undefined
  let question = 0
  let lastBlock = 0

  async function ask(pageNo: number, conditions: Conditions) {
    const own = ++question
    const size = options.pageSize()
    try {
      const { rows, total, pages } = await options.load(pageNo, size, copy(conditions))
      return own === question ? { rows: rows ?? [], total, pages, size } : undefined
    } catch (failure) {
      if (own === question) return { failure }
    }
  }

  /** `before`: the rows that stood there. They stay as the user left them, an open menu too; only what has changed is drawn again. */
  function add(target: Run<Row, Conditions>, page: ListPage<Row> & { rows: Row[]; size: number }, before?: RowBlock<Row>) {
    const offset = countOf(target)
    const known = before?.offset === offset ? before : undefined
    const block =
      known && same(known.rows, page.rows) ? known : { id: known?.id ?? ++lastBlock, rows: reactive(page.rows) as Row[], offset }
    if (page.rows.length) target.blocks = [...target.blocks, block]
    target.pageNo++
    const count = offset + page.rows.length
    target.total = page.total ?? count
    const goesOn = !isLastPage(page, target.pageNo, count, page.size) && page.rows.length > 0
    state.now = goesOn ? 'ready' : 'ended'
    return goesOn
  }

  async function askAnew({ empty = false, whole = false }: RestartOptions): Promise<boolean> {
    const conditions = copy(options.conditions())
    const { pageNo: pages, blocks: earlier } = whole && same(run.value.conditions, conditions) ? run.value : { pageNo: 1, blocks: [] }
    const before = state.now
    asked = conditions
    if (empty) run.value = emptyRun(conditions)
    state.restarting = true
    state.now = 'loading'
    const page = await ask(1, conditions)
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
    const next = emptyRun(conditions)
    let goesOn = add(next, page, earlier[0])
    while (goesOn && next.pageNo < pages) {
      state.now = 'loading'
      const further = await ask(next.pageNo + 1, conditions)
      if (!further) return latestRestart
      // A page that fails is asked for again as the end comes near.
      if ('failure' in further) {
        state.now = 'ready'
        break
      }
      goesOn = add(next, further, earlier[next.pageNo])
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
    return (latestRestart = askAnew(how))
  }
  let latestRestart: Promise<boolean> = Promise.resolve(false)

  /** The page after the last one that came; a failed one is asked for again. */
  async function next(): Promise<void> {
    if (state.restarting || (state.now !== 'ready' && !(state.now === 'failed' && run.value.pageNo))) return
    state.now = 'loading'
    const page = await ask(run.value.pageNo + 1, run.value.conditions)
    if (!page) return
    if ('failure' in page) {
      state.failure = page.failure
      state.now = 'failed'
      return
    }
    state.failure = undefined
    add(run.value, page)
    triggerRef(run)
  }

  return {
    state,
    blocks: computed(() => run.value.blocks),
    count: computed(() => countOf(run.value)),
    total: computed(() => (run.value.pageNo ? run.value.total : undefined)),
    restart,
    next,
    /** Whether a question with these conditions is already answered or on its way. */
    hasAsked: (conditions: Conditions) => asked !== undefined && same(asked, conditions),
    read: () => ({ ...run.value, rows: ([] as Row[]).concat(...run.value.blocks.map((block) => block.rows)) }),
  }
}

const runFrom = <Row extends object, Conditions>({ rows, ...run }: ShownRun<Row, Conditions>): Run<Row, Conditions> => ({
  ...run,
  blocks: [{ id: 0, rows: reactive(rows) as Row[], offset: 0 }],
})

const countOf = (run: { blocks: RowBlock<unknown>[] }) => run.blocks.reduce((sum, block) => sum + block.rows.length, 0)
