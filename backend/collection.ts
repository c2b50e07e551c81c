/**
 * Demo records that every service may read and change. A collection is a plain array:
 *
 *   export const communities = collection<Community>(() => [ ... ])
 *
 * The function builds the records when the backend starts and at every reset, and its dates are counted from
 * this moment. If records name records of another collection, import that collection: it is then built first.
 */
const rebuilds: (() => void)[] = []

export function collection<Row>(build: () => Row[]): Row[] {
  const rows: Row[] = []
  rebuilds.push(() => refill(rows, build()))
  return rows
}

function refill<Row>(rows: Row[], others: Row[]): void {
  rows.length = 0
  for (const row of others) rows.push(row)
}

export function resetCollections(): void {
  for (const rebuild of rebuilds) rebuild()
}

/** Removes the matching records from their collection. `matches` may look up records there: none is removed before all are checked. */
export const remove = <Row>(rows: Row[], matches: (row: Row) => boolean): void =>
  refill(
    rows,
    rows.filter((row) => !matches(row)),
  )

/** Returns a number that no record of the collection has yet. */
export function nextId<Key extends string>(rows: Record<Key, number>[], key: Key): number {
  return rows.reduce((highest, row) => Math.max(highest, row[key]), 1000) + 1
}
