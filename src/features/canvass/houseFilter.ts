import type { VisitHouseQuery } from '@/common/api/pollElectors'
import { alike } from '@/common/utils/copy'
import type { ShownRun } from '@/components/paged-list/listRun'
import type { AddressRange } from './addressRange'

export const housesPerPage = 20

export interface HouseFilter {
  search: string
  statuses: number[]
  order: number
  /** Choices in the panel, by the field of their section. A section that allows several choices has a list. */
  choices: Record<string, unknown>
  range: AddressRange
}

/** A heading of the panel with its choices. */
export interface FilterSection {
  title: string
  field: string
  options: { text: string; value: number | string }[]
  several?: boolean
  /** Shows two choices in a row, for long texts. */
  inPairs?: boolean
  /** Choice that is ticked at first, in a section where one choice is always ticked. A reset keeps the present choice. */
  preset?: number | string
  /** The section sorts the houses and leaves none out. */
  isOrder?: true
  /** Hides choices that make no sense beside the others; "全选" selects them, too. */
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

/** Returns whether the choices differ from the initial ones. Sections that only sort the houses don't count. */
export function isFiltered(sections: FilterSection[], choices: HouseFilter['choices']): boolean {
  const none = noChoices(sections)
  return sections.some(({ field, isOrder }) => !isOrder && !alike(choices[field], none[field]))
}

/** Translates a filter into the fields of a house query. If no status is chosen, any status counts. */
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

/** Function that `house-list` offers to its page. */
export interface HouseList<House> {
  /** Returns the loaded houses and their conditions; undefined until the list is drawn. */
  shown(): ShownRun<House, HouseFilter> | undefined
}

/** Background colours of a house that holds its ballot, and of a house that has voted. */
export const taken = 'var(--taken)'
export const cast = 'var(--cast)'
const grounds = ['#fff', taken, cast, cast]

/** Returns the states of a house's ballot as options of a filter. `texts`: their names, in the order of `joinStatus`. */
export const joinStatuses = (...texts: string[]) => texts.map((text, index) => ({ text, value: index + 1, dot: grounds[index] }))

/** Returns the background colour of a house card; undefined for a house without a ballot. */
export const groundOf = (joinStatus?: number) => (joinStatus && joinStatus > 1 ? grounds[joinStatus - 1] : undefined)

export const houseOrders = [
  { text: '按房号正序排序', value: 1 },
  { text: '按房号逆序排序', value: 2 },
  { text: '按拜访时间正序排序', value: 3 },
  { text: '按拜访时间倒序排序', value: 4 },
]
