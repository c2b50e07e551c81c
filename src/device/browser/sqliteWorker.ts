import sqlite3InitModule, { type Database } from '@sqlite.org/sqlite-wasm'
import type { SqlRow, SqlStatement } from '../contract'
import { execute, query } from './sqlStatements'

// The database of a browser. It runs beside the app, so that no save holds up a frame.

export type Order =
  | { id: number; query: SqlStatement }
  | { id: number; execute: SqlStatement[] }
  | { id: number; close: true }

/** Rows come in portions, the last one with `done`: read in one piece, a long list would hold up a frame. */
export type Answer = { id: number; rows?: SqlRow[]; done: boolean } | { id: number; failure: string }

const portion = 20

/** A page that is being left holds the files for a moment longer; another tab for as long as it is open. */
const patience = 2000

async function open(): Promise<Database> {
  await takeLock()
  const sqlite = await sqlite3InitModule()
  const pool = await sqlite.installOpfsSAHPoolVfs({ name: 'corvane' })
  const database = new pool.OpfsSAHPoolDb('/corvane.db')
  database.exec('PRAGMA locking_mode = exclusive; PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL;')
  return database
}

function takeLock(): Promise<void> {
  const waiting = new AbortController()
  const timer = setTimeout(() => waiting.abort(), patience)
  return new Promise((resolve, reject) => {
    navigator.locks.request('corvane-database', { signal: waiting.signal }, () => {
      clearTimeout(timer)
      resolve()
      // Held until this worker ends.
      return new Promise(() => undefined)
    }).catch(reject)
  })
}

const opened = open()

function carryOut(database: Database, order: Order): SqlRow[] {
  if ('query' in order) return query(database, order.query)
  if ('execute' in order) execute(database, order.execute)
  else database.close()
  return []
}

const post = (answer: Answer) => postMessage(answer)

addEventListener('message', async ({ data: order }: MessageEvent<Order>) => {
  const { id } = order
  try {
    const rows = carryOut(await opened, order)
    for (let start = 0; start < rows.length; start += portion) post({ id, rows: rows.slice(start, start + portion), done: false })
    post({ id, done: true })
  } catch (failure) {
    post({ id, failure: String(failure) })
  }
})
