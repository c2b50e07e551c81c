import type { HouseOwnerData, OwnerChangeRequest, OwnerHouse } from '@/common/api/pollElectors'
import type { UploadItem } from '@/common/utils/imageTools'

/** Form that a canvasser fills in at the door if the official data of an owner is wrong. */
export interface OwnerChangeForm {
  custCode: string
  names: string[]
  phones: string[]
  /** Area in m². */
  buildArea: number | string
  reason: string
  authType: number
  proofImg: UploadItem[]
}

/** Owner's data on the server. `OwnerChange`: the requested change, to which each kind of canvass adds the code of its activity. */
export type OwnerData = Partial<HouseOwnerData>
export type OwnerChange = Omit<OwnerChangeRequest, 'subjectCode'>

export const changeReasons = ['所填资料与官方不符', '手机号与官方不符', '业主姓名与官方不符']

export const proofTypes = [
  { value: 1, label: '房产证', example: 'property-certificate-example.png' },
  { value: 2, label: '购房合同', example: 'house-contract-example.png' },
  { value: 3, label: '身份证', example: 'cert-card-example.png' },
]

export const newOwnerChange = ({ custCode = '', buildArea }: Pick<OwnerData, 'custCode' | 'buildArea'> = {}): OwnerChangeForm => ({
  custCode,
  names: [''],
  phones: [''],
  buildArea: buildArea ?? '',
  reason: changeReasons[0],
  authType: proofTypes[0].value,
  proofImg: [],
})

/** Returns the fields for which the server has a value. The form keeps its other fields. */
export function fieldsOf({ custCode, totalName, totalPhone, buildArea }: OwnerData): Partial<OwnerChangeForm> {
  const fields: Partial<OwnerChangeForm> = {}
  if (custCode) fields.custCode = custCode
  if (totalName?.length) fields.names = totalName
  if (totalPhone?.length) fields.phones = totalPhone
  if (buildArea != null) fields.buildArea = buildArea
  return fields
}

export const filled = (texts: string[]) => texts.map((text) => text.trim()).filter(Boolean)

/**
 * Returns whether a text contains just one phone number, at its end. Words and an area code may come first, as in "物业 0571-88000268".
 */
export const isOneNumber = (phone: string) => /\d{7}$/.test(phone) && !/\d{7}\D/.test(phone)

/** Returns the first fault that the user has to correct; empty if there is none. */
export function faultIn({ names, phones }: OwnerChangeForm): string {
  if (!filled(names).length) return '请输入业主姓名'
  if (!filled(phones).length) return '请输入手机号码'
  return filled(phones).every(isOneNumber) ? '' : '请输入正确的手机号码'
}

/** Rules of one kind of canvass for its owner changes. */
export interface OwnerChangeRules {
  mostNames: number
  hints?: { name: string; phone: string }
  houseLabel: string
  reasons: string[]
  /** The user chooses the kind of proof, and can open examples. Otherwise the page only shows a hint. */
  namesProof: boolean
  mostProofs: number
  /** Nothing is sent until the owner's data has loaded. */
  needsOwner?: boolean
  faultIn: (form: OwnerChangeForm) => string
}

export const officialRules: OwnerChangeRules = {
  mostNames: 2,
  houseLabel: '房号',
  reasons: changeReasons,
  namesProof: true,
  mostProofs: 3,
  faultIn,
}

export const ownerChangeOf = ({ names, phones, proofImg, buildArea, ...rest }: OwnerChangeForm, houses: OwnerHouse[]): OwnerChange => ({
  ...rest,
  totalName: filled(names),
  totalPhone: filled(phones),
  buildArea: String(buildArea),
  proofImg: proofImg.map(({ url }) => url),
  custList: houses.map((house) => ({ custCode: house.custCode, buildArea: String(house.buildArea ?? '') })),
})

/** Returns the codes of all households to which a change applies. */
export const reachedBy = ({ custCode, custList }: OwnerChange) => [custCode, ...custList.map((house) => house.custCode)]
