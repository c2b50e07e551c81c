import sqlite3InitModule, { type Database } from '@sqlite.org/sqlite-wasm'
import type { SqlRow, SqlStatement } from '../contract'
import { execute, heldByAnotherTab, query } from './sqlStatements'

// Database of a browser. The worker runs beside the app, so that no save delays a frame.

export type Order =
  { id: number; query: SqlStatement } | { id: number; execute: SqlStatement[] } | { id: number; close: true } | { id: number; more: true }

/** Result of an order. Rows come in portions, the next when the app asks for more: a long list in one piece would delay a frame. */
export type Answer = { id: number; rows: SqlRow[]; done: boolean } | { id: number; failure: string }

const portion = 20

/**
 * Longest wait for the lock, in ms. A page that is being left keeps the lock for a moment; another tab keeps the lock as long as its
 * database is open.
 */
const patience = 5000

let letGo = () => {}

async function open(): Promise<Database> {
  await takeLock()
  const sqlite = await sqlite3InitModule()
  await waitForFiles()
  const pool = await sqlite.installOpfsSAHPoolVfs({ name: 'corvane' })
  const database = new pool.OpfsSAHPoolDb('/corvane.db')
  database.exec('PRAGMA locking_mode = exclusive; PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL;')
  const { close } = database
  database.close = () => {
    close.call(database)
    pool.pauseVfs()
    letGo()
  }
  return database
}

// Keeps the library from deleting the folder of the database. The library does so if it can't open the files at once, and all records
// that wait for their upload would be lost.
const { removeEntry } = FileSystemDirectoryHandle.prototype
FileSystemDirectoryHandle.prototype.removeEntry = function (name, options) {
  return options?.recursive ? Promise.reject(new Error(`${name} stays`)) : removeEntry.call(this, name)
}

type DatabaseFile = { createSyncAccessHandle(): Promise<{ close(): void }> }

/** Waits for the database's files, about 2 seconds at most: a page that has closed may release its files a moment after its lock. */
async function waitForFiles(triesLeft = 20): Promise<void> {
  const root = await navigator.storage.getDirectory()
  const folder = await root
    .getDirectoryHandle('.corvane')
    .then((pool) => pool.getDirectoryHandle('.opaque'))
    .catch(() => undefined)
  if (!folder) return
  try {
    for await (const file of (folder as unknown as { values(): AsyncIterable<DatabaseFile> }).values())
      (await file.createSyncAccessHandle()).close()
  } catch (failure) {
    if (!triesLeft) throw failure
    await new Promise((resolve) => setTimeout(resolve, 100))
    await waitForFiles(triesLeft - 1)
  }
}

function takeLock(): Promise<void> {
  const waiting = new AbortController()
  const timer = setTimeout(() => waiting.abort(), patience)
  return new Promise((resolve, reject) => {
    navigator.locks
      .request('corvane-database', { signal: waiting.signal }, () => {
        clearTimeout(timer)
        resolve()
        return new Promise<void>((end) => (letGo = end))
      })
      .catch(() => reject(new Error(heldByAnotherTab)))
  })
}

const opened = open()

/** Rows that are still to be sent, by the id of the order. */
const left = new Map<number, SqlRow[]>()

function carryOut(database: Database, order: Order): SqlRow[] {
  if ('more' in order) return left.get(order.id)!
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
    const done = rows.length <= portion
    if (done) left.delete(id)
    else left.set(id, rows.slice(portion))
    post({ id, rows: rows.slice(0, portion), done })
  } catch (failure) {
    post({ id, failure: String(failure) })
  }
})
