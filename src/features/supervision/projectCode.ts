import { firstSet, isRecord, textOf } from './storedText'

/** Returns the code of the project that earlier pages have stored. */
export const projectCodeOf = (stored: unknown) =>
  isRecord(stored) ? textOf(firstSet(stored, ['projectCode', 'projectKey', 'assignCode', 'code'])) : ''
