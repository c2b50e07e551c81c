/*
 * Copies fresh data into the house objects that the list already shows, matched by their trimmed
 * `custCode`.
 */
import { listHousesByCustCode, type VoterHouse } from '@/common/api/pollElectors'
import { changedHouses, forgetChangedHouses } from '@/features/canvass/changedHouses'
import { onReturn, onShow } from '@/runtime'

const codeOf = ({ custCode }: VoterHouse) => String(custCode).trim()

/** Whenever a list shows again, the houses that other pages have changed meanwhile are loaded, and no others. */
export function useChangedHouses(subjectCode: string, shown: () => VoterHouse[]): void {
  async function load() {
    const custCodes = changedHouses()
    const reply = custCodes.length && (await listHousesByCustCode({ subjectCode, custCodes }).catch(() => undefined))
    // After a failed request the changed codes are kept, so the next show tries again.
    if (!reply) return
    const { data } = reply
    const houses = Array.isArray(data) ? data : (data?.data ?? data?.list ?? [])
    const fresh = new Map(houses.map((house) => [codeOf(house), house]))
    // A house without fresh data stays as it is, since `Object.assign` ignores undefined.
    for (const house of shown()) Object.assign(house, fresh.get(codeOf(house)))
    forgetChangedHouses(custCodes)
  }

  onReturn(load)
  // Showing by 'back' is left to `onReturn`.
  onShow((why) => void (why !== 'back' && load()))
}
