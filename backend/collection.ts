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
  rebuilds.push(() => {
    rows.length = 0
    for (const row of build()) rows.push(row)
  })
  return rows
}

export function resetCollections(): void {
  for (const rebuild of rebuilds) rebuild()
}

/** Takes the records that match out of their collection. */
export function remove<Row>(rows: Row[], matches: (row: Row) => boolean): void {
  for (let index = rows.length - 1; index >= 0; index--) {
    if (matches(rows[index]!)) rows.splice(index, 1)
  }
}

/** A number that no record of the collection has yet. */
export function nextId<Key extends string>(rows: Record<Key, number>[], key: Key): number {
  return rows.reduce((highest, row) => Math.max(highest, row[key]), 1000) + 1
}
