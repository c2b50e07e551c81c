/** A house that stands for those of an owner who tries out a vote or survey. */
export interface TrialHouse {
  houseName: string
  buildArea: number
  groupName?: string
}

export const totalArea = (houses: TrialHouse[]) => houses.reduce((sum, { buildArea }) => sum + buildArea, 0)

/** Houses below the names of their groups, in the order in which the groups first appear. */
export function housesByGroup(houses: TrialHouse[]): { groupName: string; houses: TrialHouse[] }[] {
  const names = [...new Set(houses.map(({ groupName = '' }) => groupName))]
  return names.map((groupName) => ({ groupName, houses: houses.filter((house) => (house.groupName ?? '') === groupName) }))
}
