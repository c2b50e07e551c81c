import { text } from './edits'

/** An answer of a supervision form, which holds it under its code; `find` gives where the stored record has it. */
export function answer<Row>(code: string, find: (record: Row) => object | undefined): ReturnType<typeof text> {
  const [typed, stored] = [text(code), text('fieldValue')]
  return {
    read: (fields) => (code in fields ? typed.read(fields) : stored.read(find(fields) ?? {})),
    change: (fields, by) => (code in fields ? typed.change(fields, by) : stored.change(find(fields), by)),
  }
}
