export interface ShotListRules {
  single: boolean
  /** Maximum number of photos; null for any number. */
  limit: number | null
  /** A full list refuses a further photo, or replaces its last photo. */
  whenFull: 'refuse' | 'replaceLast'
}

export const isFull = (shots: unknown[], { single, limit }: ShotListRules) => !single && limit !== null && shots.length >= limit

/** Returns the reason why no further photo can be taken; empty if there is none. */
export function refusal(shots: unknown[], rules: ShotListRules): string {
  if (rules.whenFull !== 'refuse' || !isFull(shots, rules)) return ''
  return rules.limit ? `最多拍摄${rules.limit}张照片` : '已达到照片数量上限'
}

export function addShot<Shot>(shots: Shot[], shot: Shot, rules: ShotListRules): Shot[] {
  if (rules.single) return [shot]
  if (!isFull(shots, rules)) return [...shots, shot]
  return rules.whenFull === 'replaceLast' ? [...shots.slice(0, -1), shot] : shots
}

/** Returns the number on the confirm button; empty for fewer than two photos. */
export const badgeText = (count: number) => (count < 2 ? '' : count > 9 ? '9+' : String(count))
