import { parseJson } from '@/common/utils/parseJson'
import { samePerson } from '@/common/utils/session'
import { handOver } from '@/runtime'

const noted = handOver<unknown>('offlineVoteListDirtyCustCodes')

/**
 * Returns the codes of the households that were changed on the pages opened from a house list. When the list shows again,
 * `useChangedHouses` reloads only these households.
 */
export const changedHouses = (): string[] => codesIn(noted.read())

function codesIn(stored: unknown): string[] {
  const codes = typeof stored === 'string' ? (parseJson(stored) ?? stored.split(',')) : stored
  return Array.isArray(codes) ? clean(codes) : []
}

const note = (custCodes: unknown[]) => noted.amend((before) => textOf([...codesIn(before), ...custCodes]))

/**
 * Makes a change that shows on a house list, and notes its households for `changedHouses`. Failed changes are noted, too: after a lost
 * response, the change may have been made.
 */
export async function changeHouses<Answer>(custCodes: unknown[], change: () => Promise<Answer>): Promise<Answer> {
  const isSamePerson = samePerson()
  try {
    return await change()
  } finally {
    if (isSamePerson()) note(custCodes)
  }
}

/**
 * Updates a house with newly loaded data, on a page that was opened from a house list. If the house has voted since the list loaded,
 * the list reloads the house when the user returns.
 */
export function updateHouse<House extends { custCode?: string; joinStatus?: number }>(row: House, loaded: Partial<House>): void {
  const { joinStatus = row.joinStatus } = loaded
  if (joinStatus !== row.joinStatus) note([row.custCode])
  Object.assign(row, loaded)
}

/** Forgets households that have loaded again. Other households that were changed during this load stay noted. */
export const forgetChangedHouses = (custCodes: string[]) => noted.put(textOf(changedHouses().filter((code) => !custCodes.includes(code))))

function textOf(custCodes: unknown[]): string | undefined {
  const codes = clean(custCodes)
  return codes.length ? JSON.stringify(codes) : undefined
}

const clean = (codes: unknown[]) => [...new Set(codes.map((code) => String(code ?? '').trim()).filter(Boolean))]
