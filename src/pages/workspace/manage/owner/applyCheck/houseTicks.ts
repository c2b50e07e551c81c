/** Code of the entry "全选" among the household codes. */
export const everyHouse = '0'

/**
 * Returns the ticked codes after a tap, in the order of the houses. "全选" ticks all houses, and stays ticked when the user unticks a
 * single house.
 */
export function tapHouse(ticked: string[], tapped: string, custCodes: string[]): string[] {
  if (tapped === everyHouse) return ticked.includes(everyHouse) ? [] : [everyHouse, ...custCodes]
  return [everyHouse, ...custCodes].filter((code) => ticked.includes(code) !== (code === tapped))
}
