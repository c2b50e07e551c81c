/** As `aria-sort` names them. */
export type SortOrder = 'none' | 'ascending' | 'descending'

/** What the next tap on a heading leads to. */
export const nextOrder: Record<SortOrder, SortOrder> = { none: 'ascending', ascending: 'descending', descending: 'none' }

/** A sorted copy. Rows that are alike keep their order, which old web views don't see to by themselves. */
export function sortRows<Row>(rows: Row[], numberOf: (row: Row) => number, order: SortOrder): Row[] {
  if (order === 'none') return rows
  const direction = order === 'ascending' ? 1 : -1
  return rows
    .map((row, place) => ({ row, place, size: numberOf(row) }))
    .sort((one, other) => (one.size - other.size) * direction || one.place - other.place)
    .map(({ row }) => row)
}
