/** Stands for "全选" among the household codes. */
export const everyHouse = '0'

/**
 * What is ticked after a tap, in the order of the houses. "全选" takes all of them along; it stays ticked
 * when a single one is taken off again.
 */
export function tapHouse(ticked: string[], tapped: string, custCodes: string[]): string[] {
  if (tapped === everyHouse) return ticked.includes(everyHouse) ? [] : [everyHouse, ...custCodes]
  return [everyHouse, ...custCodes].filter((code) => ticked.includes(code) !== (code === tapped))
}
