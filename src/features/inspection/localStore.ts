import { $db, type Conditions, type Transaction } from '@/device/database'
import type { SqlRow } from '@/device/contract'
import { inTime } from '@/device/inTime'
import { keptFilesIn, removeKeptFiles } from '@/device/keptFiles'
import { notNamedInStorage } from '@/runtime'
import { allTables, type LocalTable } from './localTables'
import { sweepUp } from './sweep'

type Where<Row> = { [Column in keyof Row]?: string | string[] }

/** The steps of one change. What it puts or removes can't be read before its end. */
export interface RowTransaction {
  list<Row extends object>(table: LocalTable<Row>, where: Where<Row>): Promise<Row[]>
  /** The row with that key. Rejects where it can't be read: then it must stay as it is. */
  find<Row extends object>(table: LocalTable<Row>, key: Where<Row>): Promise<Row | undefined>
  put<Row extends object>(table: LocalTable<Row>, row: Row): void
  remove<Row extends object>(table: LocalTable<Row>, row: Row): void
}

const database = () => {
  if (!$db) throw new Error('no local database')
  return $db
}

let prepared: Promise<void> | undefined
let isPrepared = false
/** Over once all is prepared, or has taken too long: on a weak line the files of the database come far later than the server's answers. */
let moment: Promise<unknown> | undefined

/** Tables that are missing are created with the first use. */
function prepare(): Promise<void> {
  if (!prepared) {
    prepared = createTables().catch((failure) => {
      prepared = undefined
      throw failure
    })
    moment = inTime(prepared, 500).catch(() => undefined)
  }
  return prepared
}

async function createTables(): Promise<void> {
  for (const { name, columns, key } of allTables) {
    const declared = Object.entries(columns).map(([column, type]) => `"${column}" ${type}`)
    await database().createTable(name, [...declared, `PRIMARY KEY (${key.map((column) => `"${column}"`).join()})`].join(', '))
  }
  isPrepared = true
  sweepUp(database()).catch((failure) => console.error('nothing swept up:', failure))
}

/** Whether this run has a local database: a second tab of a browser has none, and its pages work online. */
export const hasLocalStore = (): Promise<boolean> =>
  prepare().then(
    () => true,
    () => false,
  )

/**
 * For what is read or written here beside a call of the server. It is done in its turn, however late, but nobody waits until the
 * database is there. Undefined: not done yet, or not possible.
 */
export async function inPassing<Result>(work: Promise<Result>): Promise<Result | undefined> {
  const done = work.catch((failure) => void console.warn('[eval] not done on this phone:', failure))
  await moment
  return isPrepared ? done : undefined
}

/**
 * Tells how much waits on this phone; see `inPassing`. Null: that can't be read, as in a browser without space. Where nothing can
 * be kept, nothing waits.
 */
export const countHere = (counting: Promise<number>, tell: (count: number | null) => void): Promise<void> =>
  inPassing(counting.catch(() => ($db ? null : 0)).then(tell))

const parsed = <Row>(table: LocalTable<Row>, row: SqlRow): Row => ({ ...row, [table.json]: JSON.parse(row[table.json]) }) as Row

/** Rows that can't be read are left out. */
async function parseAll<Row>(table: LocalTable<Row>, rows: SqlRow[]): Promise<Row[]> {
  const readable: Row[] = []
  let since = performance.now()
  for (const row of rows) {
    try {
      readable.push(parsed(table, row))
    } catch (failure) {
      console.error(`a row of ${table.name} can't be read:`, failure)
    }
    // Thousands of rows must not hold up a frame.
    if (performance.now() - since < 8) continue
    await new Promise((resolve) => setTimeout(resolve))
    since = performance.now()
  }
  return readable
}

export async function readRows<Row extends object>(table: LocalTable<Row>, where: Where<Row>): Promise<Row[]> {
  await prepare()
  return parseAll(table, await database().selectTableData(table.name, where as Conditions))
}

/**
 * Reads, alters and writes rows without another change in between: all of it is written, or nothing. Resolves once it
 * is written for good. Photos that no row names any more go after that.
 */
export async function changeRows<Result>(work: (change: RowTransaction) => Promise<Result>): Promise<Result> {
  await prepare()
  const photos = { before: [] as string[], after: [] as string[] }
  const result = await database().transaction((step) => work(changeIn(step, photos)))
  const letGo = photos.before.filter((photo) => !photos.after.includes(photo))
  // One that a page has in hand may still be saved again: the next start sweeps it up.
  void removeKeptFiles(notNamedInStorage(letGo)).catch((failure) => console.error('photos not removed:', failure))
  return result
}

function changeIn(step: Transaction, photos: { before: string[]; after: string[] }): RowTransaction {
  const texts = new Map<string, string>()
  const idOf = <Row>(table: LocalTable<Row>, row: Row) => [table.name, ...table.key.map((column) => row[column])].join('\n')

  async function select<Row extends object>(table: LocalTable<Row>, where: Where<Row>): Promise<SqlRow[]> {
    const rows = await step.select(table.name, where as Conditions)
    rows.forEach((row) => texts.set(idOf(table, row as Row), row[table.json]))
    return rows
  }
  const replace = <Row>(table: LocalTable<Row>, row: Row) => void photos.before.push(...keptFilesIn(texts.get(idOf(table, row)) ?? ''))

  return {
    list: async (table, where) => parseAll(table, await select(table, where)),
    async find(table, key) {
      const [row] = await select(table, key)
      return row && parsed(table, row)
    },
    put(table, row) {
      const text = JSON.stringify(row[table.json])
      replace(table, row)
      photos.after.push(...keptFilesIn(text))
      const columns = Object.keys(table.columns) as (keyof typeof row)[]
      step.put(
        table.name,
        columns.map((column) => (column === table.json ? text : String(row[column] ?? ''))),
      )
    },
    remove(table, row) {
      replace(table, row)
      const key: Conditions = {}
      table.key.forEach((column) => (key[column] = String(row[column])))
      step.remove(table.name, key)
    },
  }
}
