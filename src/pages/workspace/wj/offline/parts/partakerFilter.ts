import type { PartakerHouseQuery } from '@/common/api/partakerHouses'
import type { FilterSection, HouseFilter } from '@/features/canvass/houseFilter'
import { outcomesToFilter } from '@/features/canvass/visitOutcomes'

const visitStatusTags = [{ text: '未拜访', value: 0 }, ...outcomesToFilter]
const allResults = visitStatusTags.map(({ value }) => value)

const livesElsewhere = 105
/** Tells whether the filter hides a result: "lives elsewhere" is hidden while these households are excluded. */
const isLeftOut = (value: unknown, { noOwnerLive }: HouseFilter['choices']) => noOwnerLive === 1 && value === livesElsewhere

/** Sections of the filter. Their fields are named as in the query. */
export const partakerSections: FilterSection[] = [
  {
    title: '展示排序',
    field: 'sortType',
    options: [
      { text: '按房号正序排序', value: 1 },
      { text: '按房号逆序排序', value: 4 },
      { text: '按拜访时间正序排序', value: 3 },
      { text: '按拜访时间倒序排序', value: 2 },
    ],
    inPairs: true,
    preset: 1,
    isOrder: true,
  },
  {
    title: '排除非自住',
    field: 'noOwnerLive',
    options: [
      { text: '不排除', value: 0 },
      { text: '排除', value: 1 },
    ],
    preset: 0,
  },
  { title: '最新拜访结果', field: 'visitResultList', options: visitStatusTags, several: true, isHidden: isLeftOut },
]

type Chosen = Pick<PartakerHouseQuery, 'sortType' | 'noOwnerLive' | 'visitResultList'>

export function partakerQuery(
  projectKey: string,
  { search, statuses, choices, range }: HouseFilter,
): Omit<PartakerHouseQuery, 'pageNo' | 'pageSize'> {
  const { sortType, noOwnerLive, visitResultList: results } = choices as unknown as Chosen
  const isAll = allResults.every((value) => results.includes(value))
  return {
    projectKey,
    sortType,
    noOwnerLive,
    queryCondition: search,
    partakeStatuses: statuses,
    visitResultList: isAll ? [-1, ...allResults] : allResults.filter((value) => results.includes(value) && !isLeftOut(value, choices)),
    addrId: range.addrId,
    addrType: range.addrLevel,
  }
}
