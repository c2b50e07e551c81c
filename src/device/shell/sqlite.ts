import { NoDatabase, type SqlEngine } from '../contract'
import { Sqlite } from './plugins'

const database = 'corvane'
const target = { database, readonly: false }

let hasOpened = false

async function connect(): Promise<void> {
  // The connection may exist already: it outlives a reload of the web view.
  await Sqlite.createConnection({ ...target, version: 1, encrypted: false, mode: 'no-encryption' }).catch((failure: Error) => {
    if (!/already exists/i.test(failure.message)) throw failure
  })
  await Sqlite.open(target)
  hasOpened = true
}

export async function openShellDatabase(): Promise<SqlEngine> {
  // Tries twice: if the database fails to open at its first use, the user must restart the app to reach the records that wait there.
  await connect()
    .catch(connect)
    .catch((failure: Error) => {
      // A database that has opened before may open again later.
      throw hasOpened ? failure : new NoDatabase(failure.message)
    })
  return {
    async query({ sql, values = [] }) {
      const { values: rows = [] } = await Sqlite.query({ ...target, statement: sql, values })
      // On iOS the first row contains the names of the columns.
      return rows.filter((row) => !('ios_columns' in row))
    },
    async execute(statements) {
      const set = statements.map(({ sql, values = [] }) => ({ statement: sql, values }))
      await Sqlite.executeSet({ ...target, set, transaction: true })
    },
    close: () => Sqlite.closeConnection(target),
  }
}
