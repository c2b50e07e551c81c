import { copy } from '@/common/utils/copy'
import type { ListPage, LoadPage } from './listPage'

/**
 * Decides which page of a list is requested next. Rows that the user has dealt with leave a filtered list on the server, and all
 * rows behind them move up.
 *
 * Example: 20 rows are shown, the user visits 2 of these houses, and both leave the list. Row 21 is now row 19, so page 1 is
 * requested again: page 2 would begin with the former row 23, and two houses would never show.
 */

/** The pages of a list that have been loaded under the same conditions. */
export interface LoadedPages<Row, Conditions> {
  /** Conditions of the request for page 1. All further pages are requested with the same conditions. */
  conditions: Conditions
  /** For each page, the number of rows up to its end. */
  ends: number[]
  /**
   * Number of rows that had been changed on this phone when the last page was requested. The difference to the present number tells
   * how many rows may have left the list since. Rows that colleagues have removed are subtracted here, so that the difference includes
   * them.
   */
  changes: number
  /** Undefined until page 1 has arrived. */
  total?: number
  /** Total at which an earlier page was last requested again. Only a still lower total causes this once more. */
  fallenTo?: number
  /**
   * Pages that arrived too early. Example: page 3 arrives, and its total shows that rows have moved up, so page 2 has to be requested
   * again first. Page 3 waits here until the new page 2 is on the list. A second request for page 3 could bring a still lower total,
   * and so on without end. If the user has changed rows meanwhile, the waiting page isn't used. The keys are made in `requestNext`.
   */
  ahead: Map<string, ListPage<Row>>
}

export interface ArrivedPage<Row> extends ListPage<Row> {
  rows: Row[]
  size: number
  /** `ends` of the pages before this one. */
  ends: number[]
}

interface ShiftedPagesOptions<Row, Conditions> {
  load: LoadPage<Row, Conditions>
  pageSize: () => number
  /**
   * The list has `namedBy`, so a row that arrives twice shows once. Without it, the list requests no earlier page again after
   * colleagues have removed rows.
   */
  hasNames: boolean
}

export const noPages = <Row, Conditions>(conditions: Conditions): LoadedPages<Row, Conditions> => ({
  conditions,
  ends: [],
  changes: 0,
  ahead: new Map(),
})

const rowsUpTo = <Row>({ ends, rows }: ArrivedPage<Row>) => (ends[ends.length - 1] ?? 0) + rows.length

export function createShiftedPages<Row, Conditions>({ load, pageSize, hasNames }: ShiftedPagesOptions<Row, Conditions>) {
  type Pages = LoadedPages<Row, Conditions>

  /** Number of rows that were changed on this phone so far. Each of them may have left the list. */
  let changes = 0
  let latestRequest = 0

  /**
   * Returns the ends of the pages that needn't be requested again. Each changed row may have left the list and moved the rows
   * behind it up by one: all rows that are still missing stand behind these pages.
   */
  const endsInPlace = ({ ends, changes: before }: Pages) => ends.filter((end) => end <= ends[ends.length - 1] - (changes - before))

  /**
   * Returns how many rows colleagues have removed since the last page: the number by which the total has fallen, minus the rows that
   * were changed on this phone. Returns 0 if the list has no `namedBy`, if the total is missing or wrong, or if an earlier page was
   * already requested again because of this total or a lower one.
   */
  function takenByOthers({ total: before, fallenTo = Infinity, changes: changesBefore }: Pages, page: ArrivedPage<Row>): number {
    const total = Number(page.total ?? NaN)
    const isTelling = hasNames && before !== undefined && total < fallenTo && (total >= rowsUpTo(page) || !page.rows.length)
    return isTelling ? Math.max(before - total - (changes - changesBefore), 0) : 0
  }

  /**
   * Requests the page behind the loaded pages, or an earlier page if rows may have moved up. `early`: a request that may already bring
   * this page. Returns undefined if a newer request has been made meanwhile.
   */
  async function requestNext(
    pages: Pages,
    early?: Promise<ListPage<Row> | undefined>,
  ): Promise<ArrivedPage<Row> | { failure: unknown } | undefined> {
    const request = ++latestRequest
    const [size, before, ends] = [pageSize(), changes, endsInPlace(pages)]
    try {
      const place = `${ends.length}, ${before}`
      const known = pages.ahead.get(place) ?? (early && (await early))
      pages.ahead.delete(place)
      if (request !== latestRequest) return
      const { rows, total, pages: pageCount } = known ?? (await load(ends.length + 1, size, copy(pages.conditions)))
      if (request !== latestRequest) return
      const page = { rows: rows ?? [], total, pages: pageCount, size, ends }
      const taken = takenByOthers(pages, page)
      if (changes === before && taken) {
        pages.changes -= taken
        // An earlier page is needed if rows that aren't loaded yet have moved up past the start of this page. Example: page 3 was
        // requested, and row 41 is now row 40.
        if (endsInPlace(pages).length < ends.length) {
          pages.fallenTo = Number(total)
          const earlier = await requestNext(pages)
          if (!earlier || 'failure' in earlier) return earlier
          // If the total has risen again, the lower total was wrong, and `page` counts.
          if (!(Number(earlier.total) > Number(total))) {
            pages.ahead.set(place, page)
            return earlier
          }
        }
        pages.changes += taken
      }
      // If a row was changed during the request, rows behind it may have moved up past this page: request this page or an earlier one.
      return changes === before ? page : await requestNext(pages)
    } catch (failure) {
      if (request === latestRequest) return { failure }
    }
  }

  return {
    requestNext,

    /** Counts rows that were changed on this phone. */
    changed: (count: number) => void (changes += count),

    /** Returns a function that tells whether no row has been changed since. */
    watchChanges() {
      const before = changes
      return () => changes === before
    },

    /** Adds an arrived page to the loaded ones. Returns the number of rows up to its end. */
    add(pages: Pages, page: ArrivedPage<Row>): number {
      const count = rowsUpTo(page)
      pages.ends = [...page.ends, count]
      pages.changes = changes
      pages.total = page.total ?? count
      return count
    },

    /**
     * Returns the last page that needn't be requested again, and the total without the rows that were changed since, as these may have
     * left the list.
     */
    placeOf: (pages: Pages) => ({ pageNo: endsInPlace(pages).length, total: (pages.total ?? 0) - (changes - pages.changes) }),
  }
}
