/** Sort orders, with the names of `aria-sort`. */
export type SortOrder = 'none' | 'ascending' | 'descending'

/** Order after the next tap on a heading, by the present order. */
export const nextOrder: Record<SortOrder, SortOrder> = { none: 'ascending', ascending: 'descending', descending: 'none' }

/**
 * Returns the sorted rows, and leaves `rows` as it is. Rows with equal numbers keep their order, which `sort` of old web views doesn't
 * guarantee.
 */
export function sortRows<Row>(rows: Row[], numberOf: (row: Row) => number, order: SortOrder): Row[] {
  if (order === 'none') return rows
  const direction = order === 'ascending' ? 1 : -1
  return rows
    .map((row, place) => ({ row, place, size: numberOf(row) }))
    .sort((one, other) => (one.size - other.size) * direction || one.place - other.place)
    .map(({ row }) => row)
}
