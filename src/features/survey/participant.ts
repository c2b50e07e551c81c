import type { HouseTag, ParticipantDetail, ParticipantHouse } from '@/common/api/wjParticipants'
import { splitNumbers } from '@/common/utils/phoneNumber'
import { numberOf } from './surveySheet'

/** Household of a survey, with the fields that the pages at the door show and hand over. */
export interface SurveyParticipant extends Omit<ParticipantHouse, 'joinStatus' | 'rightsStatus' | 'tagList'> {
  participantCode: string
  custCode: string
  houseCode: string
  surveyCode: string
  houseName: string
  totalName: string
  totalPhone: string
  /** Phone numbers to call, without the wrong ones. */
  phoneList: string[]
  /** Area with its unit; "-" if the area is unknown. */
  buildAreaText: string
  joinStatus?: number
  joinStatusStr: string
  joinCode: string
  rightsStatus?: number
  rightsStatusTxt: string
  /** Text that tells whether the owner has several houses. */
  houseFlagText: string
  lastVisitDate: string
  lastVisitResultStr: string
  remark: string
  tagList: HouseTag[]
  specialTagList: string[]
}

/** Row of the list, or a household that `normalizeSurveyParticipant` has returned before. */
type KnownHouse = ParticipantHouse & Partial<Omit<SurveyParticipant, keyof ParticipantHouse>>

const phonesOf = (phones: ParticipantDetail['phone']): string[] =>
  (Array.isArray(phones) ? phones : splitNumbers(phones ?? '')).map((phone) => phone.trim()).filter(Boolean)

const isPresent = (value: unknown) => value !== undefined && value !== null && value !== ''

const tagOf = ({ code, text, remark, specialFlag, ...rest }: NonNullable<ParticipantDetail['tagList']>[number]): HouseTag => ({
  ...rest,
  code: String(code ?? ''),
  text: text || '',
  remark: remark || '',
  specialFlag: Boolean(specialFlag),
})

const houseFlag = ({ multiHouseFlag }: ParticipantDetail) => (multiHouseFlag ? '多套房' : multiHouseFlag === false ? '单套房' : '')

/**
 * Returns the latest visit. If the details of the household have a visit, nothing is filled in from the list, not even a missing
 * remark.
 */
const lastVisit = (house: KnownHouse, detail: ParticipantDetail) =>
  detail.lastVisitDate
    ? { lastVisitDate: detail.lastVisitDate, lastVisitResultStr: detail.lastVisitResultStr || '', remark: detail.lastVisitRemark || '' }
    : {
        lastVisitDate: house.visitDate || house.lastVisitDate || '',
        lastVisitResultStr: detail.lastVisitResultStr || house.visitResult || house.lastVisitResultStr || '',
        remark: detail.lastVisitRemark || house.visitRemark || house.remark || '',
      }

/** Merges a row of the list with the details of the household, if the details have loaded. */
export function normalizeSurveyParticipant(house: KnownHouse, detail: ParticipantDetail = {}): SurveyParticipant {
  const first = <Field extends keyof KnownHouse & keyof ParticipantDetail>(field: Field) => (detail[field] || house[field] || '') as string
  const buildArea = isPresent(detail.buildArea) ? detail.buildArea : house.buildArea
  const phones = detail.phoneList?.length ? detail.phoneList : detail.phone
  const wrong = phonesOf(detail.errPhone)
  const tags = detail.tagList ?? house.tagList
  return {
    ...house,
    participantCode: String(detail.code || house.participantCode || house.code || ''),
    custCode: first('custCode'),
    houseCode: first('houseCode'),
    surveyCode: String(first('surveyCode')),
    houseName: first('houseName'),
    totalName: detail.name || house.totalName || '',
    totalPhone: phonesOf(detail.phone).join('/') || house.totalPhone || '',
    phoneList: isPresent(phones) ? phonesOf(phones).filter((phone) => !wrong.includes(phone)) : (house.phoneList ?? []),
    buildArea,
    buildAreaText: isPresent(buildArea) ? `${buildArea}m²` : '-',
    joinStatus: numberOf(detail.joinStatus) ?? numberOf(house.joinStatus),
    joinStatusStr: detail.joinStatusStr || house.joinStatusStr || house.joinStatusText || '',
    joinCode: first('joinCode'),
    rightsStatus: numberOf(detail.rightStatus) ?? numberOf(house.rightsStatus),
    rightsStatusTxt: detail.rightStatusText || house.rightsStatusTxt || '',
    houseFlagText: houseFlag(detail) || house.houseFlagText || '',
    communityId: detail.communityId ?? house.communityId,
    communityName: first('communityName'),
    specialTagList: (detail.specialTagList?.length ? detail.specialTagList : house.specialTagList) ?? [],
    tagList: Array.isArray(tags) ? tags.map(tagOf) : [],
    ...lastVisit(house, detail),
  }
}

/** Returns the area for the forms at the door, where an area of 0 counts as unknown. */
export const areaInForms = ({ buildArea, buildAreaText }: SurveyParticipant) => (Number(buildArea) === 0 ? '-' : buildAreaText)
