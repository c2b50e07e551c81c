/**
 * Demo records that every service may read and change. A collection is a plain array:
 *
 *   export const communities = collection<Community>(() => [ ... ])
 *
 * The function builds the records when the backend starts and at every reset, so dates in it are counted
 * from then. A collection whose records name those of another one imports it, and is thereby built after it.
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

/** Takes the records that match out of their collection; `matches` may look them up there, as none goes before all are judged. */
export const remove = <Row>(rows: Row[], matches: (row: Row) => boolean): void =>
  refill(
    rows,
    rows.filter((row) => !matches(row)),
  )

/** A number that no record of the collection has yet. */
export function nextId<Key extends string>(rows: Record<Key, number>[], key: Key): number {
  return rows.reduce((highest, row) => Math.max(highest, row[key]), 1000) + 1
}
