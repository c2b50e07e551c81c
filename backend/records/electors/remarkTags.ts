import type { VisitRemarkTag } from '@/common/api/pollElectors'
import { collection } from '../../collection'
import type { Household } from '../communities/households'
import { isSpecial } from '../communities/houseTags'
import { visits } from './visits'

/** Phrase that the backend marks for houses with a special tag, to warn canvassers before they ring. */
export const specialHousehold = { code: '10', type: 3, text: '特殊住户' }

/** Phrases for the remark of a visit. */
const remarkTags = collection<Pick<VisitRemarkTag, 'code' | 'type' | 'text'>>(() => [
  { code: '1', type: 1, text: '出租' },
  { code: '2', type: 1, text: '晚上在家' },
  { code: '3', type: 1, text: '周末在家' },
  { code: '4', type: 2, text: '家有犬只' },
  { code: '5', type: 2, text: '家属可代收' },
  specialHousehold,
])

/**
 * Returns all phrases, marked if `latest` or `earlier` contains the code of the phrase. `specialHousehold` is also marked if the house
 * has a special tag.
 */
export const markedTags = (household: Household, latest: string[], earlier: string[]): VisitRemarkTag[] =>
  remarkTags.map((tag) => ({
    ...tag,
    earlierFlag: earlier.includes(tag.code),
    laterFlag: latest.includes(tag.code) || (tag === specialHousehold && household.tags.some(isSpecial)),
  }))

export function remarkTagsOf(household: Household): VisitRemarkTag[] {
  const [latest = [], ...earlier] = visits
    .filter(({ electorCode, visitType }) => visitType === 3 && electorCode.endsWith(`-${household.custCode}`))
    .map(({ remarkTags: codes }) => codes)
    .reverse()
  return markedTags(household, latest, earlier.flat())
}
