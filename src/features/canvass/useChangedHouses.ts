import { onReturn, onShow } from '@/runtime'
import { changedHouses, forgetChangedHouses } from './changedHouses'

const codeOf = ({ custCode }: { custCode?: unknown }) => String(custCode).trim()

/** Reloads the houses that other pages have changed, and no others, whenever the list shows again. */
export function useChangedHouses<House extends { custCode?: string }>(
  shown: () => House[],
  /** Loads the present data of these households. `houses`: the entries of the list for these households. */
  fetchHouses: (custCodes: string[], houses: House[]) => Promise<Partial<House>[]>,
  /**
   * Requests each house separately: if one request fails, the other houses still load, and this one is requested again the next time.
   */
  { oneByOne = false } = {},
): void {
  async function loadThese(custCodes: string[]) {
    const houses = shown().filter((house) => custCodes.includes(codeOf(house)))
    const answer = await fetchHouses(custCodes, houses).catch(() => undefined)
    if (!answer) return
    const fresh = new Map(answer.map((house) => [codeOf(house), house]))
    for (const house of shown()) Object.assign(house, fresh.get(codeOf(house)))
    forgetChangedHouses(custCodes)
  }

  function load() {
    const custCodes = changedHouses()
    if (oneByOne) custCodes.forEach((custCode) => void loadThese([custCode]))
    else if (custCodes.length) void loadThese(custCodes)
  }

  onReturn(load)
  onShow((why) => void (why !== 'back' && load()))
}
