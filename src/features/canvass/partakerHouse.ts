import type { PartakerHouse, PartakerHouseQuery } from '@/common/api/partakerHouses'
import { parseJson } from '@/common/utils/parseJson'
import { splitNumbers } from '@/common/utils/phoneNumber'
import { alike } from '@/mixins/saving/copy'
import { handOver } from '@/runtime'
import { partakerBaseInfo } from './partakerBaseInfo'

/** A household of an older questionnaire, as the pages at the door pass it on. */
export interface DoorPartaker extends PartakerHouse {
  addrId: PartakerHouse['houseId']
  addrName: string
  phoneNums?: string[]
  bgColor?: string
  /** What the canvasser has asked to change; the server holds it once the office has agreed. */
  partakerName?: string
  certCode?: string
}

const takenGround = '#fffbd5'
export const castGround = '#daf9e3'

/** By `voteStatus`. */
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

/** A household that has got its code, and perhaps filled in the questionnaire. */
export const withCode = (voteCode: string, hasAnswered: boolean) => {
  const voteStatus = hasAnswered ? 4 : 3
  return { voteStatus, voteStatusText: hasAnswered ? '已填写' : '未填写', bgColor: groundOf(voteStatus), voteCode }
}

export const hasAnswered = ({ voteStatus }: Pick<PartakerHouse, 'voteStatus'>) => voteStatus === 2 || voteStatus === 4

/** As long as the questionnaire runs or rests. */
export const mayBeVisited = ({ projectStatus }: Pick<PartakerHouse, 'projectStatus'>) => projectStatus === 2 || projectStatus === 3

/** The remarks of the latest visit, one below the other; empty where there are none. */
export function remarksOf({ visitRemarks }: Pick<PartakerHouse, 'visitRemarks'>): string {
  const texts = parseJson(visitRemarks ?? '')
  if (Array.isArray(texts)) return texts.filter(Boolean).join('<br />')
  return !visitRemarks || visitRemarks.includes('[]') ? '' : visitRemarks
}

/** The households that the list had loaded, the one that shows, and how the last page was asked for. */
export const undecidedPartakerListInfo = handOver<{
  data: DoorPartaker[]
  currentIndex: number
  queryParams: PartakerHouseQuery
  total: number
}>('undecidedPartakerListInfo')

const handed = partakerBaseInfo<DoorPartaker>('questionnaire')

/** The household at whose door the canvasser stands; the record outlives its canvass, so one of another project isn't meant. */
export function readPartaker(projectKey?: string): DoorPartaker | undefined {
  const house = handed.read()
  return !projectKey || alike(house?.projectKey, projectKey) ? house : undefined
}
export const handOnPartaker = (house: DoorPartaker, projectKey: string) =>
  handed.put({ ...house, projectKey: house.projectKey || projectKey })

/** What a page has made of the household, for those below it. The canvasser may stand at another door when the answer comes. */
export const notePartaker = (id: PartakerHouse['id'], news: Partial<DoorPartaker>): void =>
  handed.amend((house) => (String(house.id) === String(id) ? { ...house, ...news } : house))
