/** Number of options in a topic, and how many of them a voter must (`min`) and may (`max`) agree to. -1 or null: no limit. */
interface ChoiceLimits {
  options: number
  min: number
  max: number | null
  /** Only in elections: the number of party members among the candidates, and how many of them may be chosen. */
  party?: { members: number; min: number; max: number }
}

/** Returns a hint that tells voters how many options to choose; empty without limits. `agreeText`: label for agreement. */
export function choiceHint({ options, min, max, party }: ChoiceLimits, agreeText: string): string {
  const hint = optionPart(options, Math.max(0, min), max ?? -1, `个（${agreeText}票）`)
  const addition = party ? partyPart(party) : ''
  return hint && addition ? `${hint}，其中${addition}` : hint + addition
}

function optionPart(options: number, min: number, max: number, unit: string): string {
  if (min === max) return `请您选择${min}${unit}`
  if (min === 0) return max >= 0 && max <= options ? `您最多可选择${max}${unit}` : ''
  if (max === options || max < 0) return `请您至少选择${min}${unit}`
  return `请您选择${min}-${max}${unit}`
}

function partyPart({ members, min, max }: NonNullable<ChoiceLimits['party']>): string {
  if (min < 0 && max < 0) return ''
  const isLimited = max >= 0 && max < members
  if (min <= 0) return isLimited ? `党员至多可选${max}个` : ''
  return isLimited ? `党员可选${min}-${max}个` : `党员至少选择${min}个`
}
