import type { RowTransaction } from './localStore'
import type { LocalTable } from './localTables'

/** A table whose rows each hold a list of records, as for houses and findings. */
export interface RecordList<Row, Entry> {
  table: LocalTable<Row>
  /** Field that identifies a record within its row. */
  id: keyof Entry
}

const listOf = <Row extends object, Entry>({ table }: RecordList<Row, Entry>, row: Row) => row[table.json] as Entry[]

/** Replaces the record with the same id, or appends a new record. Returns the number of records in the row. */
export function putRecord<Row extends object, Entry>(rows: RowTransaction, list: RecordList<Row, Entry>, row: Row, record: Entry): number {
  const records = listOf(list, row)
  const place = records.findIndex((other) => other[list.id] === record[list.id])
  const next = place < 0 ? [...records, record] : records.map((other, index) => (index === place ? record : other))
  rows.put(list.table, { ...row, [list.table.json]: next })
  return next.length
}

/** Alters one record, or removes the record if `alter` returns undefined. A row without records is removed, too. */
export async function alterRecord<Row extends object, Entry>(
  rows: RowTransaction,
  list: RecordList<Row, Entry>,
  key: Partial<Row>,
  id: unknown,
  alter: (record: Entry) => Entry | undefined,
): Promise<{ record?: Entry; left: number } | undefined> {
  const row = await rows.find(list.table, key as Parameters<RowTransaction['find']>[1])
  const known = row && listOf(list, row).find((record) => record[list.id] === id)
  if (!row || !known) return undefined
  const record = alter(known)
  if (record) return { record, left: putRecord(rows, list, row, record) }
  const next = listOf(list, row).filter((other) => other !== known)
  if (next.length) rows.put(list.table, { ...row, [list.table.json]: next })
  else rows.remove(list.table, row)
  return { left: next.length }
}
