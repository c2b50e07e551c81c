import { $db, type Conditions, type Transaction } from '@/device/database'
import type { SqlRow } from '@/device/contract'
import { inTime } from '@/device/inTime'
import { keptFilesIn, removeKeptFiles } from '@/device/keptFiles'
import { notNamedInStorage } from '@/runtime'
import { allTables, type LocalTable } from './localTables'
import { removeLeftovers } from './leftovers'

type Where<Row> = { [Column in keyof Row]?: string | string[] }

/** Steps of one transaction. `list` and `find` don't see rows that the same transaction has put or removed. */
export interface RowTransaction {
  list<Row extends object>(table: LocalTable<Row>, where: Where<Row>): Promise<Row[]>
  /** Returns the row with this key. Rejects if the row can't be parsed, so that the row isn't overwritten. */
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
/**
 * Resolves when the tables are ready, but after half a second at the latest. On a weak network the database's script may still be
 * loading when the server has already answered: the answer mustn't wait for the script.
 */
let briefWait: Promise<unknown> | undefined

/** Creates missing tables when the database is first used. */
function prepare(): Promise<void> {
  if (!prepared) {
    prepared = createTables().catch((failure) => {
      prepared = undefined
      throw failure
    })
    briefWait = inTime(prepared, 500).catch(() => undefined)
  }
  return prepared
}

async function createTables(): Promise<void> {
  for (const { name, columns, key } of allTables) {
    const declared = Object.entries(columns).map(([column, type]) => `"${column}" ${type}`)
    await database().createTable(name, [...declared, `PRIMARY KEY (${key.map((column) => `"${column}"`).join()})`].join(', '))
  }
  isPrepared = true
  removeLeftovers(database()).catch((failure) => console.error('data of earlier runs not removed:', failure))
}

/** Tells whether this run has a local database. A browser opens the database in one tab at a time: pages in other tabs work online. */
export const hasLocalStore = (): Promise<boolean> =>
  prepare().then(
    () => true,
    () => false,
  )

/**
 * Returns the result of `work`, a read or write on this phone that goes along with a request to the server. Returns undefined if the
 * work has failed, or if the database is still loading after half a second. In the second case the work is done later.
 */
export async function waitBriefly<Result>(work: Promise<Result>): Promise<Result | undefined> {
  const done = work.catch((failure) => void console.warn('[eval] reading or writing on this phone failed:', failure))
  await briefWait
  return isPrepared ? done : undefined
}

/**
 * Passes the number of waiting records to `tell`. 0: no records wait, or this phone has no local database. Null: the number is unknown,
 * because the database can't be read, as in a browser without space. Waits like `waitBriefly`; if the database is still loading, `tell`
 * is called later.
 */
export const countHere = (counting: Promise<number>, tell: (count: number | null) => void): Promise<void> =>
  waitBriefly(counting.catch(() => ($db ? null : 0)).then(tell))

const parsed = <Row>(table: LocalTable<Row>, row: SqlRow): Row => ({ ...row, [table.json]: JSON.parse(row[table.json]) }) as Row

/** Parses rows and skips unreadable ones. */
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
 * Runs `work` as one transaction: no other change comes in between, and either all rows are written or none. Resolves once the rows
 * are safely stored. Photos that the changed rows no longer name are removed afterwards, unless a page still uses them.
 */
export async function changeRows<Result>(work: (change: RowTransaction) => Promise<Result>): Promise<Result> {
  await prepare()
  const photos = { before: [] as string[], after: [] as string[] }
  const result = await database().transaction((step) => work(changeIn(step, photos)))
  const letGo = photos.before.filter((photo) => !photos.after.includes(photo))
  // A photo that a page still uses stays, since the user may save it again. If that doesn't happen, a later run of the app removes the
  // photo.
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
