import { toast } from '@/runtime'
import { showFieldAskedFor } from './namedField'

/** Whether a form can go on its way; what speaks against it is said, and the field that is named comes into view. */
export function canGoOn(fault: string | false | undefined): boolean {
  if (fault) {
    void toast(fault)
    showFieldAskedFor(fault)
  }
  return !fault
}

/** What is said of the first required field that is empty. */
export const firstEmpty = <Form>(form: Form, required: [field: keyof Form, request: string][]): string | undefined =>
  required.find(([field]) => !form[field])?.[1]
