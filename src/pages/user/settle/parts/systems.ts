export type SystemType = 'bexa' | 'tolva' | 'rimsy'

/** System of the platform for which new partners can apply. */
interface PlatformSystem {
  type: SystemType
  title: string
  /** Codes of the system's text and picture on the server. */
  textCode: string
  pictureCode: string
  adviserCode: '1005' | '1006'
  /** Kind of applicant. undefined: the applicant chooses the kind in the form. */
  applyType?: number
  form: {
    nameLabel: string
    nameHint: string
    /** Noun for the applicant, such as "公司", in the hint that a phone number can register only one applicant. */
    applicant: string
    proofLabel: string
    proofHint: string
  }
}

const company = {
  nameLabel: '公司名称',
  nameHint: '请输入公司名称',
  applicant: '公司',
  proofLabel: '企业证明材料(盖章)',
  proofHint: '材料为企业营业执照、法人身份证正反面',
}

const community = {
  nameLabel: '小区名称',
  nameHint: '请输入小区名称(小区备案名)',
  applicant: '小区',
  proofLabel: '组织证明材料（盖章）',
  proofHint: '材料为具体组织成立的公告、平时所发公告或备案表等',
}

export const systems: PlatformSystem[] = [
  { type: 'bexa', title: '第三方专业系统', textCode: '1003', pictureCode: '1002', adviserCode: '1006', applyType: 6, form: company },
  { type: 'tolva', title: '业委会工作系统', textCode: '1004', pictureCode: '1003', adviserCode: '1005', form: community },
  { type: 'rimsy', title: '物业管理系统', textCode: '1005', pictureCode: '1004', adviserCode: '1005', applyType: 2, form: company },
]

/** Returns the system that a page address names, or else the first system. */
export const systemOf = (type: string | undefined) => systems.find((system) => system.type === type) ?? systems[0]

export const applyTypes = [
  { label: '业委会', value: 1 },
  { label: '换届工作组', value: 4 },
  { label: '筹备组', value: 3 },
  { label: '其他', value: 5 },
]
