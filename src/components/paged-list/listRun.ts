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
  /** For each page that arrived how many rows had come by then, with those that were there already. */
  ends: number[]
  /** How many rows had been changed when the last one was asked for, less those that others have taken since. */
  changes: number
  /** Undefined until the first page has come. */
  total?: number
  /** The lowest total that loading has gone back for. */
  fallenTo?: number
  /** Pages that told so. They follow as loading has gone back: asked for again, they would tell of the next fall, and so on. */
  ahead: Map<string, ListPage<Row>>
  blocks: RowBlock<Row>[]
}

interface Answer<Row> extends ListPage<Row> {
  rows: Row[]
  size: number
  /** Those of the pages behind which it stands. */
  ends: number[]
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
  const emptyRun = (conditions: Conditions): Run<Row, Conditions> => ({ conditions, ends: [], changes: 0, ahead: new Map(), blocks: [] })
  const run = shallowRef(options.from ? runFrom(options.from, options.pageSize()) : emptyRun(copy(options.conditions())))
  const state = shallowReactive({
    now: (options.from ? 'ready' : 'waiting') as ListState,
    restarting: false,
    failure: undefined as unknown,
  })
  let asked: Conditions | undefined
  let question = 0
  let lastBlock = 0
  /** How many rows were changed so far. */
  let changes = 0
  let restarts = 0
  /** Further pages of a restart on their way. */
  const early = new Set<Promise<unknown>>()

  /** A browser has six lines for a server: a long list leaves room for page 1 of the next restart, and for other calls. */
  async function askEarly(pageNo: number, conditions: Conditions, isNeeded: () => boolean): Promise<ListPage<Row> | undefined> {
    while (isNeeded() && early.size === 4) await Promise.race(early)
    if (!isNeeded()) return
    const answer = options.load(pageNo, options.pageSize(), copy(conditions)).catch(() => undefined)
    early.add(answer)
    void answer.then(() => early.delete(answer))
    return answer
  }

  /**
   * The pages of a run that need no second look. A changed row may have left its place, and all behind it have then moved up by
   * one: whatever isn't here yet still stands behind these pages.
   */
  const endsInPlace = ({ ends, changes: before }: Run<Row, Conditions>) =>
    ends.filter((end) => end <= ends[ends.length - 1]! - (changes - before))

  /** The page behind those of a run; `asked` may bring it already. */
  async function ask(
    target: Run<Row, Conditions>,
    asked?: Promise<ListPage<Row> | undefined>,
  ): Promise<Answer<Row> | { failure: unknown } | undefined> {
    const own = ++question
    const [size, before, ends] = [options.pageSize(), changes, endsInPlace(target)]
    try {
      const place = `${ends.length}, ${before}`
      const page = target.ahead.get(place) ?? (asked && (await asked))
      target.ahead.delete(place)
      if (own !== question) return
      const { rows, total, pages } = page ?? (await options.load(ends.length + 1, size, copy(target.conditions)))
      if (own !== question) return
      const answer = { rows: rows ?? [], total, pages, size, ends }
      const taken = takenByOthers(target, answer)
      if (changes === before && taken) {
        target.changes -= taken
        // After a few all that has moved up may still be here already, or on this page.
        if (endsInPlace(target).length < ends.length) {
          target.fallenTo = Number(total)
          const back = await ask(target)
          if (!back || 'failure' in back) return back
          // A total that rises again has told nothing.
          if (!(Number(back.total) > Number(total))) {
            target.ahead.set(place, answer)
            return back
          }
        }
        target.changes += taken
      }
      // What was changed meanwhile may have let others pass by this page.
      return changes === before ? answer : await ask(target)
    } catch (failure) {
      if (own === question) return { failure }
    }
  }

  /** How many rows have left the list since the last page, besides those that were changed here: colleagues work on it, too. */
  function takenByOthers({ total: before, fallenTo = Infinity, changes: changesBefore }: Run<Row, Conditions>, page: Answer<Row>): number {
    const total = Number(page.total ?? NaN)
    const count = (page.ends[page.ends.length - 1] ?? 0) + page.rows.length
    const tells = options.namedBy && before !== undefined && total < fallenTo && (total >= count || !page.rows.length)
    return tells ? Math.max(before - total - (changes - changesBefore), 0) : 0
  }

  /** Empty where a part is missing: such a row can't be told from others. Servers answer 3 for "3". */
  function nameOf(row: Row): string {
    const parts = (options.namedBy ?? []).map((field) => row[field] ?? '')
    return parts.includes('') ? '' : parts.join('|')
  }

  /** `before`: the rows that stood there. They stay as the user left them, an open menu too; only what has changed is drawn again. */
  function add(target: Run<Row, Conditions>, page: Answer<Row>, before?: RowBlock<Row>) {
    const offset = countOf(target)
    const here = new Set(rowsOf(target).map(nameOf).filter(Boolean))
    const rows = page.rows.filter((row) => !here.has(nameOf(row)))
    const known = before?.offset === offset ? before : undefined
    const block = known && same(known.rows, rows) ? known : { id: known?.id ?? ++lastBlock, rows: reactive(rows) as Row[], offset }
    if (rows.length) target.blocks = [...target.blocks, block]
    const count = (page.ends[page.ends.length - 1] ?? 0) + page.rows.length
    target.ends = [...page.ends, count]
    target.changes = changes
    target.total = page.total ?? count
    const goesOn = !isLastPage(page, target.ends.length, count, page.size) && page.rows.length > 0
    state.now = goesOn ? 'ready' : 'ended'
    return goesOn
  }

  async function askAnew({ empty = false, whole = false }: RestartOptions): Promise<boolean> {
    const conditions = copy(options.conditions())
    const { ends: pages, blocks: earlier } = whole && same(run.value.conditions, conditions) ? run.value : emptyRun(conditions)
    const before = state.now
    asked = conditions
    if (empty) run.value = emptyRun(conditions)
    state.restarting = true
    state.now = 'loading'
    const next = emptyRun(conditions)
    const [own, changesBefore] = [++restarts, changes]
    const first = ask(next)
    // One after the other, they would come so late that who works on quickly never sees them.
    const isNeeded = () => own === restarts && state.restarting && changes === changesBefore
    const others = pages.slice(1).map((_, place) => askEarly(place + 2, conditions, isNeeded))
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
    while (goesOn && next.ends.length < pages.length) {
      state.now = 'loading'
      const further = await ask(next, changes === changesBefore ? others[next.ends.length - 1] : undefined)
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
    return (latestRestart = askAnew(how))
  }
  let latestRestart: Promise<boolean> = Promise.resolve(false)

  /** The next page that brings something new, unless the list ends before; a failed one is asked for again. */
  async function next(): Promise<void> {
    if (state.restarting || (state.now !== 'ready' && !(state.now === 'failed' && run.value.blocks.length))) return
    const count = countOf(run.value)
    let goesOn = true
    let passed: Answer<Row> | undefined
    while (goesOn && countOf(run.value) === count) {
      state.now = 'loading'
      const page = await ask(run.value)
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
    changed: (count: number) => void (changes += count),
    /** Whether a question with these conditions is already answered or on its way. */
    hasAsked: (conditions: Conditions) => asked !== undefined && same(asked, conditions),
    read(): ShownRun<Row, Conditions> {
      const { conditions, total = 0, changes: before } = run.value
      return { conditions, pageNo: endsInPlace(run.value).length, total: total - (changes - before), rows: rowsOf(run.value) }
    },
  }
}

const runFrom = <Row extends object, Conditions>(
  { conditions, pageNo, total, rows }: ShownRun<Row, Conditions>,
  size: number,
): Run<Row, Conditions> => ({
  conditions,
  ends: Array.from({ length: pageNo }, (_, page) => Math.min((page + 1) * size, rows.length)),
  changes: 0,
  ahead: new Map(),
  total,
  blocks: [{ id: 0, rows: reactive(rows) as Row[], offset: 0 }],
})

const rowsOf = <Row>({ blocks }: { blocks: RowBlock<Row>[] }) => ([] as Row[]).concat(...blocks.map(({ rows }) => rows))
const countOf = (run: { blocks: RowBlock<unknown>[] }) => run.blocks.reduce((sum, block) => sum + block.rows.length, 0)
