import type { PartakerHouse, PartakerHouseQuery } from '@/common/api/partakerHouses'
import { alike } from '@/common/utils/copy'
import { parseJson } from '@/common/utils/parseJson'
import { splitNumbers } from '@/common/utils/phoneNumber'
import { handOver } from '@/runtime'
import { partakerBaseInfo } from './partakerBaseInfo'

/** Household of an older questionnaire, with the fields that the pages at the door need. */
export interface DoorPartaker extends PartakerHouse {
  addrId: PartakerHouse['houseId']
  addrName: string
  phoneNums?: string[]
  bgColor?: string
  /** Changes that the canvasser has requested. The server stores them once the office has agreed. */
  partakerName?: string
  certCode?: string
}

const takenGround = '#fffbd5'
export const castGround = '#daf9e3'

/** States of a household, by `voteStatus`. */
export const partakerStatuses = [
  { text: '未投票', value: 1, dot: '#fff' },
  { text: '已领未投', value: 3, dot: takenGround },
  { text: '线上投票', value: 2, dot: castGround },
  { text: '已领已投', value: 4, dot: castGround },
]

const groundOf = (voteStatus: number) => partakerStatuses.slice(1).find(({ value }) => value === voteStatus)?.dot

export const doorPartaker = (house: PartakerHouse): DoorPartaker => ({
  ...house,
  addrId: house.houseId,
  addrName: house.totalHouseName,
  bgColor: groundOf(house.voteStatus),
  phoneNums: house.phoneNum ? splitNumbers(house.phoneNum) : undefined,
})

/** Returns the new fields of a household that has got its code, and perhaps filled in the questionnaire. */
export const withCode = (voteCode: string, hasAnswered: boolean) => {
  const voteStatus = hasAnswered ? 4 : 3
  return { voteStatus, voteStatusText: hasAnswered ? '已填写' : '未填写', bgColor: groundOf(voteStatus), voteCode }
}

export const hasAnswered = ({ voteStatus }: Pick<PartakerHouse, 'voteStatus'>) => voteStatus === 2 || voteStatus === 4

/** Returns whether visits can be recorded: the questionnaire is running or paused. */
export const mayBeVisited = ({ projectStatus }: Pick<PartakerHouse, 'projectStatus'>) => projectStatus === 2 || projectStatus === 3

/** Returns the remarks of the latest visit, one below the other; empty if there are none. */
export function remarksOf({ visitRemarks }: Pick<PartakerHouse, 'visitRemarks'>): string {
  const texts = parseJson(visitRemarks ?? '')
  if (Array.isArray(texts)) return texts.filter(Boolean).join('<br />')
  return !visitRemarks || visitRemarks.includes('[]') ? '' : visitRemarks
}

/** Households that the list had loaded, the shown household, and the query of the last page. */
export const undecidedPartakerListInfo = handOver<{
  data: DoorPartaker[]
  currentIndex: number
  queryParams: PartakerHouseQuery
  total: number
}>('undecidedPartakerListInfo')

const handed = partakerBaseInfo<DoorPartaker>('questionnaire')

/**
 * Returns the household at whose door the canvasser stands. With `projectKey`, a household of another project doesn't count: it is
 * left over from an earlier canvass.
 */
export function readPartaker(projectKey?: string): DoorPartaker | undefined {
  const house = handed.read()
  return !projectKey || alike(house?.projectKey, projectKey) ? house : undefined
}
export const handOnPartaker = (house: DoorPartaker, projectKey: string) =>
  handed.put({ ...house, projectKey: house.projectKey || projectKey })

/** Updates the household for the pages below. If the canvasser stands at another door when the response arrives, nothing changes. */
export const notePartaker = (id: PartakerHouse['id'], news: Partial<DoorPartaker>): void =>
  handed.amend((house) => (String(house.id) === String(id) ? { ...house, ...news } : house))
