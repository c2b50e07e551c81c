/** Sample house for a trial of a vote or survey. */
export interface TrialHouse {
  houseName: string
  buildArea: number
  groupName?: string
}

export const totalArea = (houses: TrialHouse[]) => houses.reduce((sum, { buildArea }) => sum + buildArea, 0)

/** Returns the houses by group, in the order in which the groups first appear. */
export function housesByGroup(houses: TrialHouse[]): { groupName: string; houses: TrialHouse[] }[] {
  const names = [...new Set(houses.map(({ groupName = '' }) => groupName))]
  return names.map((groupName) => ({ groupName, houses: houses.filter((house) => (house.groupName ?? '') === groupName) }))
}
