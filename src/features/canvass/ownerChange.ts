import type { HouseOwnerData, OwnerChangeRequest, OwnerHouse } from '@/common/api/pollElectors'
import type { UploadItem } from '@/common/utils/imageTools'

/** What a canvasser enters at the door when the official data of an owner are wrong. */
export interface OwnerChangeForm {
  custCode: string
  names: string[]
  phones: string[]
  /** In m². */
  buildArea: number | string
  reason: string
  authType: number
  proofImg: UploadItem[]
}

/** What the server holds of the owner, and what it is asked to hold; each kind of canvass adds a code of its own. */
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

/** The fields for which the server has a value; the others stay as they are. */
export function fieldsOf({ custCode, totalName, totalPhone, buildArea }: OwnerData): Partial<OwnerChangeForm> {
  const fields: Partial<OwnerChangeForm> = {}
  if (custCode) fields.custCode = custCode
  if (totalName?.length) fields.names = totalName
  if (totalPhone?.length) fields.phones = totalPhone
  if (buildArea != null) fields.buildArea = buildArea
  return fields
}

export const filled = (texts: string[]) => texts.map((text) => text.trim()).filter(Boolean)

/** Area codes may stand before a number in many ways, so only its end is looked at. */
export const endsInNumber = (phone: string) => /\d{7}$/.test(phone)

/** What has to be put right first; empty when nothing has. */
export function faultIn({ names, phones }: OwnerChangeForm): string {
  if (!filled(names).length) return '请输入业主姓名'
  if (!filled(phones).length) return '请输入手机号码'
  return filled(phones).every(endsInNumber) ? '' : '请输入正确的手机号码'
}

/** What a kind of canvass asks for. */
export interface OwnerChangeRules {
  mostNames: number
  hints?: { name: string; phone: string }
  houseLabel: string
  reasons: string[]
  /** Which paper is shown, with examples; else a hint is enough. */
  namesProof: boolean
  mostProofs: number
  /** Without the data of the owner nothing is sent. */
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

/** The households that a change reaches. */
export const reachedBy = ({ custCode, custList }: OwnerChange) => [custCode, ...custList.map((house) => house.custCode)]
