import { NoDatabase, type SqlEngine, type SqlRow } from '../contract'
import { heldByAnotherTab } from './sqlStatements'
import type { Answer, Order } from './sqliteWorker'

interface Asked {
  rows: SqlRow[]
  resolve(rows: SqlRow[]): void
  reject(failure: Error): void
}

type Task = Order extends infer Each ? Omit<Each, 'id'> : never

/** Opens SQLite in a worker. Rejects with `NoDatabase` if the browser keeps no files, or while another tab has the database open. */
export async function openBrowserDatabase(): Promise<SqlEngine> {
  if (!navigator.locks || !navigator.storage?.getDirectory) throw new NoDatabase('this browser keeps no files')
  const worker = new Worker(new URL('./sqliteWorker.ts', import.meta.url), { type: 'module' })
  const waiting = new Map<number, Asked>()
  let lastId = 0

  worker.onmessage = ({ data: answer }: MessageEvent<Answer>) => {
    const asked = waiting.get(answer.id)!
    if ('failure' in answer) asked.reject(new Error(answer.failure))
    else asked.rows.push(...answer.rows)
    if ('done' in answer && !answer.done) return void setTimeout(() => worker.postMessage({ id: answer.id, more: true } satisfies Order))
    waiting.delete(answer.id)
    asked.resolve(asked.rows)
  }
  worker.onerror = ({ message }) => {
    waiting.forEach(({ reject }) => reject(new Error(message || 'The database could not be loaded')))
    waiting.clear()
  }

  const order = (task: Task) =>
    new Promise<SqlRow[]>((resolve, reject) => {
      const id = ++lastId
      waiting.set(id, { rows: [], resolve, reject })
      worker.postMessage({ id, ...task })
    })

  const engine: SqlEngine = {
    query: (query) => order({ query }),
    execute: async (execute) => void (await order({ execute })),
    async close() {
      await order({ close: true })
      worker.terminate()
    },
  }
  try {
    await engine.query({ sql: 'SELECT 1' })
  } catch (failure) {
    worker.terminate()
    throw String(failure).includes(heldByAnotherTab) ? new NoDatabase(heldByAnotherTab) : failure
  }
  // The records in this database may have no copy on the server yet: the browser must not delete them when space runs out.
  void navigator.storage.persist?.()
  return engine
}
