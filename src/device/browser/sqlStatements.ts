/*
 * Runs SQL on an open SQLite database; `execute` sends its statements through `query` within one
 * transaction.
 */
import type { Database } from '@sqlite.org/sqlite-wasm'
import type { SqlRow, SqlStatement } from '../contract'

/** Failure of the worker if another tab keeps the database open. */
export const heldByAnotherTab = 'another tab has the database'

export const query = (database: Database, { sql, values = [] }: SqlStatement) =>
  database.exec(sql, { bind: values.length ? values : undefined, rowMode: 'object', returnValue: 'resultRows' }) as SqlRow[]

/**
 * A statement that throws rolls back the earlier ones, and the error reaches the caller.
 */
export const execute = (database: Database, statements: SqlStatement[]): void =>
  database.transaction('IMMEDIATE', () => statements.forEach((statement) => query(database, statement)))
