import { firstSet, isRecord, textOf } from './storedText'

/** The code of the project that the pages before have left in the store. */
export const projectCodeOf = (stored: unknown) =>
  isRecord(stored) ? textOf(firstSet(stored, ['projectCode', 'projectKey', 'assignCode', 'code'])) : ''
