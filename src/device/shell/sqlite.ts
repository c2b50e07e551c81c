import { NoDatabase, type SqlEngine } from '../contract'
import { Sqlite } from './plugins'

const database = 'corvane'
const target = { database, readonly: false }

let hasOpened = false

async function connect(): Promise<void> {
  // The connection outlives the web view, which may have been loaded anew.
  await Sqlite.createConnection({ ...target, version: 1, encrypted: false, mode: 'no-encryption' }).catch((failure: Error) => {
    if (!/already exists/i.test(failure.message)) throw failure
  })
  await Sqlite.open(target)
  hasOpened = true
}

/** The database that the phone keeps. */
export async function openShellDatabase(): Promise<SqlEngine> {
  // One that fails once may open the next time: what waits in it must not be out of reach for a whole run.
  await connect()
    .catch(connect)
    .catch((failure: Error) => {
      // What worked before may work again.
      throw hasOpened ? failure : new NoDatabase(failure.message)
    })
  return {
    async query({ sql, values = [] }) {
      const { values: rows = [] } = await Sqlite.query({ ...target, statement: sql, values })
      // On iOS the names of the columns come first.
      return rows.filter((row) => !('ios_columns' in row))
    },
    async execute(statements) {
      const set = statements.map(({ sql, values = [] }) => ({ statement: sql, values }))
      await Sqlite.executeSet({ ...target, set, transaction: true })
    },
    close: () => Sqlite.closeConnection(target),
  }
}
