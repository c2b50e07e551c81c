export interface Column<Row> {
  title: string
  value: (row: Row) => string | number | null | undefined
  /** The column holds words, which are aligned left. Numbers are aligned right. */
  words?: boolean
  /** Number by which a tap on the heading sorts the rows: upwards, downwards, then in the original order. */
  sortBy?: (row: Row) => number
}
