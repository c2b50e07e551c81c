import { parseJson } from '@/common/utils/parseJson'
import { samePerson } from '@/common/utils/session'
import { handOver } from '@/runtime'

const noted = handOver<unknown>('offlineVoteListDirtyCustCodes')

/** Households that were changed on the pages opened from a house list, which then loads just these again. */
export const changedHouses = (): string[] => codesIn(noted.read())

function codesIn(stored: unknown): string[] {
  const codes = typeof stored === 'string' ? (parseJson(stored) ?? stored.split(',')) : stored
  return Array.isArray(codes) ? clean(codes) : []
}

/** Makes a change that shows on the list. Without an answer nobody knows whether it was made: the list then asks. */
export async function changeHouses<Answer>(custCodes: unknown[], change: () => Promise<Answer>): Promise<Answer> {
  const isSamePerson = samePerson()
  try {
    return await change()
  } finally {
    if (isSamePerson()) noted.amend((before) => textOf([...codesIn(before), ...custCodes]))
  }
}

/** Others may have been changed while these were loaded. */
export const forgetChangedHouses = (custCodes: string[]) => noted.put(textOf(changedHouses().filter((code) => !custCodes.includes(code))))

function textOf(custCodes: unknown[]): string | undefined {
  const codes = clean(custCodes)
  return codes.length ? JSON.stringify(codes) : undefined
}

const clean = (codes: unknown[]) => [...new Set(codes.map((code) => String(code ?? '').trim()).filter(Boolean))]
