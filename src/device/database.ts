import { NoDatabase, type SqlEngine, type SqlRow, type SqlStatement } from './contract'
import { type NetworkStatus, networkType, onNetworkChange } from './network'
import { randomId } from './randomId'
import { inShell, shellHasPlugin } from './shell/bridge'

/** `code` of the rejection if a table doesn't exist. */
const noSuchTable = -1404

/** Required values by column. If a column has a list, any value of the list matches. */
export type Conditions = Record<string, string | string[]>

/** Steps that are stored together or not at all. `select` doesn't find changes of its own transaction: they are written at the end. */
export interface Transaction {
  select(table: string, conditions?: Conditions): Promise<SqlRow[]>
  /** Inserts a record, or replaces the record with the same key. */
  put(table: string, values: string[]): void
  remove(table: string, conditions: Conditions): void
}

type Status = Pick<NetworkStatus, 'networkType'>
type NetworkListener = (status: NetworkStatus) => void

let engine: Promise<SqlEngine> | undefined
let lastTurn: Promise<unknown> = Promise.resolve()
const networkListeners = new Map<NetworkListener, () => void>()

const openEngine = async (): Promise<SqlEngine> =>
  inShell ? (await import('./shell/sqlite')).openShellDatabase() : (await import('./browser/sqlite')).openBrowserDatabase()

/** Runs `work` once all earlier work on the database has ended, so that no other change comes between its reads and its writes. */
function inTurn<Result>(work: (engine: SqlEngine) => Promise<Result>): Promise<Result> {
  const turn = lastTurn.then(async () => work(await (engine ??= openOrGiveUp())))
  lastTurn = turn.catch(() => undefined)
  return turn
}

async function openOrGiveUp(): Promise<SqlEngine> {
  try {
    return await openEngine()
  } catch (failure) {
    console.warn('no local database:', failure)
    // Lets the next operation try again: on a slow network, the script of the database may load then.
    engine = undefined
    if (failure instanceof NoDatabase) $db = null
    throw failure
  }
}

const quoted = (name: string) => `"${name.replace(/"/g, '""')}"`

function where(conditions: Conditions = {}): SqlStatement {
  const values: string[] = []
  const tests = Object.entries(conditions).map(([column, value]) => {
    const allowed = Array.isArray(value) ? value : [value]
    // Codes may arrive as numbers, but the columns hold texts. An iPhone would search for "12.0" instead of "12".
    values.push(...allowed.map(String))
    return `${quoted(column)} IN (${allowed.map(() => '?').join()})`
  })
  return { sql: tests.length ? ` WHERE ${tests.join(' AND ')}` : '', values }
}

const select = (table: string, conditions?: Conditions): SqlStatement => {
  const { sql, values } = where(conditions)
  return { sql: `SELECT * FROM ${quoted(table)}${sql}`, values }
}
/** Searches by `instr`, because `LIKE` would ignore capitals and treat "%" and "_" as wildcards. */
const selectTexts = (table: string, column: string, parts: string[]): SqlStatement => ({
  sql: `SELECT ${quoted(column)} FROM ${quoted(table)} WHERE ${parts.map(() => `instr(${quoted(column)}, ?)`).join(' OR ')}`,
  values: parts,
})
const put = (table: string, values: string[]): SqlStatement => ({
  sql: `INSERT OR REPLACE INTO ${quoted(table)} VALUES (${values.map(() => '?').join()})`,
  values,
})
const remove = (table: string, conditions: Conditions): SqlStatement => {
  const { sql, values } = where(conditions)
  return { sql: `DELETE FROM ${quoted(table)}${sql}`, values }
}

async function transaction<Result>(work: (step: Transaction) => Result | Promise<Result>): Promise<Result> {
  return inTurn(async (open) => {
    const changes: SqlStatement[] = []
    const result = await work({
      select: (table, conditions) => open.query(select(table, conditions)),
      put: (table, values) => void changes.push(put(table, values)),
      remove: (table, conditions) => void changes.push(remove(table, conditions)),
    })
    if (changes.length) await open.execute(changes)
    return result
  }).catch((failure) => {
    throw Object.assign(failure, /no such table/i.test(failure?.message) && { code: noSuchTable })
  })
}

const database = {
  /** Opens the database, as each operation on a table does. Rejects if there is no database. */
  openSqlite: () => transaction(() => undefined),

  /** Closes the database after the running work. The next operation opens the database again. */
  closeSqlite: async (): Promise<void> =>
    engine
      ? inTurn(async (open) => {
          engine = undefined
          await open.close()
        })
      : undefined,

  /** Creates a table unless it exists. `columns` is the list of columns in the create statement. */
  createTable: (table: string, columns: string) =>
    inTurn((open) => open.execute([{ sql: `CREATE TABLE IF NOT EXISTS ${quoted(table)} (${columns})` }])),

  selectTableData: (table: string, conditions?: Conditions) => transaction((step) => step.select(table, conditions)),
  /**
   * Returns the texts of a column that contain at least one of these parts. On Android all rows of a reply cross to the app as one
   * string, so a long table must not be read whole.
   */
  selectTextsWith: async (table: string, column: string, parts: string[]): Promise<string[]> =>
    (await inTurn((open) => open.query(selectTexts(table, column, parts)))).map((row) => row[column]),
  /** Stores a record. `values` are in the order of the columns. */
  insertOrReplaceData: (table: string, values: string[]) => transaction((step) => step.put(table, values)),
  deleteTableData: (table: string, conditions: Conditions) => transaction((step) => step.remove(table, conditions)),

  /**
   * Reads and writes without other changes in between. `work` must only use the steps that it is given: any other operation would wait
   * for the end of this transaction, and so for ever.
   */
  transaction,

  getUuid: randomId,

  getNetworkStatus(callback: (status: 'success' | 'fail', answer: Status) => void): void {
    networkType().then(
      (type) => callback('success', { networkType: type }),
      () => callback('fail', { networkType: 'unknown' }),
    )
  },

  onNetworkStatusChange(listener: NetworkListener): void {
    database.offNetworkStatusChange(listener)
    networkListeners.set(listener, onNetworkChange(listener))
  },

  offNetworkStatusChange(listener: NetworkListener): void {
    networkListeners.get(listener)?.()
    networkListeners.delete(listener)
  },
}

/** The phone's SQL database. Also reports the state of the network. Null as soon as it is known that this run has no database. */
export let $db: typeof database | null = inShell && !shellHasPlugin('CapacitorSQLite') ? null : database
