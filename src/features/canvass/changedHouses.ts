import { parseJson } from '@/common/utils/parseJson'
import { samePerson } from '@/common/utils/session'
import { getStorage, removeStorage, setStorage } from '@/runtime'

const key = 'offlineVoteListDirtyCustCodes'

/** Households that were changed on the pages opened from a house list, which then loads just these again. */
export function changedHouses(): string[] {
  const stored = getStorage<unknown>(key)
  const codes = typeof stored === 'string' ? (parseJson(stored) ?? stored.split(',')) : stored
  return Array.isArray(codes) ? clean(codes) : []
}

/** Makes a change that shows on the list. Without an answer nobody knows whether it was made: the list then asks. */
export async function changeHouses<Answer>(custCodes: unknown[], change: () => Promise<Answer>): Promise<Answer> {
  const isSamePerson = samePerson()
  try {
    return await change()
  } finally {
    if (isSamePerson()) store([...changedHouses(), ...custCodes])
  }
}

/** Others may have been changed while these were loaded. */
export const forgetChangedHouses = (custCodes: string[]) => store(changedHouses().filter((code) => !custCodes.includes(code)))

function store(custCodes: unknown[]): void {
  const codes = clean(custCodes)
  if (codes.length) setStorage(key, JSON.stringify(codes))
  else removeStorage(key)
}

const clean = (codes: unknown[]) => [...new Set(codes.map((code) => String(code ?? '').trim()).filter(Boolean))]
