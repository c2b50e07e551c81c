import { onReturn, onShow } from '@/runtime'
import { changedHouses, forgetChangedHouses } from './changedHouses'

const codeOf = ({ custCode }: { custCode?: unknown }) => String(custCode).trim()

/** Whenever a list shows again, the houses that other pages have changed meanwhile are loaded, and no others. */
export function useChangedHouses<House extends { custCode?: string }>(
  shown: () => House[],
  /** Gives them as they are now; `houses` are those of them that the list has. */
  ask: (custCodes: string[], houses: House[]) => Promise<Partial<House>[]>,
  /** Each by itself: one that doesn't come is asked for again the next time, and keeps no other from showing. */
  { oneByOne = false } = {},
): void {
  async function loadThese(custCodes: string[]) {
    const houses = shown().filter((house) => custCodes.includes(codeOf(house)))
    const answer = await ask(custCodes, houses).catch(() => undefined)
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
