/** Page of a list as `load` returns it. */
export interface ListPage<Row> {
  /** Some servers send null for an empty page. */
  rows: Row[] | null
  /** Number of rows on all pages. */
  total?: number | null
  pages?: number | null
}

export type LoadPage<Row, Conditions> = (pageNo: number, pageSize: number, conditions: Conditions) => Promise<ListPage<Row>>

/** Tells whether a page is the last one. `count`: rows up to the end of this page. Servers may send the figures as texts. */
export function isLastPage(page: ListPage<object>, pageNo: number, count: number, size: number): boolean {
  const [pages, total] = [Number(page.pages), Number(page.total)]
  if (pages) return pageNo >= pages
  // A total below the number of loaded rows is wrong: the length of the page decides.
  return total >= count ? count === total : (page.rows?.length ?? 0) < size
}
