import { toast } from '@/runtime'
import { showFieldAskedFor } from './namedField'

/** Returns true if a form has no fault. Otherwise shows the fault as a toast, and scrolls to the field that the fault names. */
export function canGoOn(fault: string | false | undefined): boolean {
  if (fault) {
    void toast(fault)
    showFieldAskedFor(fault)
  }
  return !fault
}

/** Returns the text that asks for the first empty required field. */
export const firstEmpty = <Form>(form: Form, required: [field: keyof Form, request: string][]): string | undefined =>
  required.find(([field]) => !form[field])?.[1]

/** Returns a message if a period ends before its start. Either time may be missing, or have no seconds, such as "2026-12-01 09:30". */
export const endBeforeStart = (start?: string | null, end?: string | null): string | undefined =>
  start && end && end < start.slice(0, end.length) ? '结束时间不能早于开始时间' : undefined
