export interface ShotListRules {
  single: boolean
  /** Null: any number. */
  limit: number | null
  /** A full list refuses further photos, or gives up its last one for them. */
  whenFull: 'refuse' | 'replaceLast'
}

export const isFull = (shots: unknown[], { single, limit }: ShotListRules) => !single && limit !== null && shots.length >= limit

/** What stops a shot before it starts; an empty text: nothing. */
export function refusal(shots: unknown[], rules: ShotListRules): string {
  if (rules.whenFull !== 'refuse' || !isFull(shots, rules)) return ''
  return rules.limit ? `最多拍摄${rules.limit}张照片` : '已达到照片数量上限'
}

export function addShot<Shot>(shots: Shot[], shot: Shot, rules: ShotListRules): Shot[] {
  if (rules.single) return [shot]
  if (!isFull(shots, rules)) return [...shots, shot]
  return rules.whenFull === 'replaceLast' ? [...shots.slice(0, -1), shot] : shots
}

/** The number on the confirm button, from two photos on. */
export const badgeText = (count: number) => (count < 2 ? '' : count > 9 ? '9+' : String(count))
