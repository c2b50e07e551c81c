import { text } from './edits'

/**
 * Returns a part for an answer in a supervision form. The form holds the answer under its code; `find` returns the object that holds
 * the answer in the stored record.
 */
export function answer<Row>(code: string, find: (record: Row) => object | undefined): ReturnType<typeof text> {
  const [typed, stored] = [text(code), text('fieldValue')]
  return {
    read: (fields) => (code in fields ? typed.read(fields) : stored.read(find(fields) ?? {})),
    change: (fields, by) => (code in fields ? typed.change(fields, by) : stored.change(find(fields), by)),
  }
}
