import type { VisitHouseQuery } from '@/common/api/pollElectors'
import type { ShownRun } from '@/components/paged-list/listRun'
import { alike } from '@/mixins/saving/copy'
import type { AddressRange } from './addressRange'

export const housesPerPage = 20

/** What a list of houses goes by. */
export interface HouseFilter {
  search: string
  statuses: number[]
  order: number
  /** Choices of the panel, by the field of their section; those of which several may hold are lists. */
  choices: Record<string, unknown>
  range: AddressRange
}

/** A heading of the panel with its choices. */
export interface FilterSection {
  title: string
  field: string
  options: { text: string; value: number | string }[]
  several?: boolean
  /** Long words: two stand side by side. */
  inPairs?: boolean
  /** One choice always holds, at first this one; a reset leaves it as it is. */
  preset?: number | string
  /** An order, which leaves no house out. */
  isOrder?: true
  /** Choices that make no sense beside the others aren't offered; "全选" takes them along. */
  isHidden?: (value: unknown, choices: HouseFilter['choices']) => boolean
}

export const noChoices = (sections: FilterSection[], before: HouseFilter['choices'] = {}) =>
  sections.reduce<HouseFilter['choices']>(
    (choices, { field, several, preset }) => ({
      ...choices,
      [field]: several ? [] : preset === undefined ? undefined : (before[field] ?? preset),
    }),
    {},
  )

/** Whether any of these choices leaves houses out. */
export function isFiltered(sections: FilterSection[], choices: HouseFilter['choices']): boolean {
  const none = noChoices(sections)
  return sections.some(({ field, isOrder }) => !isOrder && !alike(choices[field], none[field]))
}

/** What a query of houses calls the choices of a filter. No status chosen means any. */
export function houseQuery({ search, statuses, order, choices, range }: HouseFilter) {
  const { addrId, addrLevel } = range
  return {
    addrId,
    addrLevel,
    search,
    voteResult: statuses.length ? statuses : [1, 2, 3, 4],
    orderColumn: order,
    ...(choices as Pick<VisitHouseQuery, 'visitResult' | 'tagCodeList'>),
  }
}

/** What a page can ask of its `house-list`. */
export interface HouseList<House> {
  /** The houses that have come, and what was asked for; undefined before the first ones. */
  run(): ShownRun<House, HouseFilter> | undefined
}

/** The grounds of a house that holds its ballot and of one that has voted. */
export const taken = 'var(--taken)'
export const cast = 'var(--cast)'
const grounds = ['#fff', taken, cast, cast]

/** What has become of a house's ballot, by `joinStatus`. */
export const joinStatuses = (...texts: string[]) => texts.map((text, index) => ({ text, value: index + 1, dot: grounds[index] }))

/** Of a card; without a ballot it has none of its own. */
export const groundOf = (joinStatus?: number) => (joinStatus && joinStatus > 1 ? grounds[joinStatus - 1] : undefined)

export const houseOrders = [
  { text: '按房号正序排序', value: 1 },
  { text: '按房号逆序排序', value: 2 },
  { text: '按拜访时间正序排序', value: 3 },
  { text: '按拜访时间倒序排序', value: 4 },
]
