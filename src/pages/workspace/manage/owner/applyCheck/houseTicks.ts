/** Stands for "全选" among the household codes. */
export const everyHouse = '0'

/**
 * What is ticked after a tap. "全选" takes all houses along; it stays ticked when a single one of them
 * is taken off again.
 */
export function tapHouse(ticked: string[], tapped: string, custCodes: string[]): string[] {
  if (tapped === everyHouse) return ticked.includes(everyHouse) ? [] : [everyHouse, ...custCodes]
  return ticked.includes(tapped) ? ticked.filter((code) => code !== tapped) : [...ticked, tapped]
}
