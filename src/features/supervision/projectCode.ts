import { firstSet, isRecord, textOf } from './storedText'

/**
 * Returns the project's code from the record that an earlier page has handed over. The record has the code under one of several names.
 */
export const projectCodeOf = (stored: unknown) =>
  isRecord(stored) ? textOf(firstSet(stored, ['projectCode', 'projectKey', 'assignCode', 'code'])) : ''
