export interface Column<Row> {
  title: string
  value: (row: Row) => string | number | null | undefined
  /** Words stand at the left, numbers at the right. */
  words?: boolean
  /** The heading sorts by this number: upwards, downwards, and back to the order in which the rows came. */
  sortBy?: (row: Row) => number
}
