import { collection } from '../../collection'

/** A permission that another client requests from a user by showing a code. */
interface QrcodeRequest {
  key: string
  desc: string
  expired?: boolean
  /** Reply code and message with which this code refuses every user. */
  refusal?: [code: string, msg: string]
  tempToken?: string
  /** Time for which the user has granted the permission: 0 for a single use; 1, 2 or 3 for 5, 15 or 30 minutes. */
  limit?: number
}

const desc = '导出“锦绣江南花园三期”的业主名册（含联系电话）'

export const qrcodeRequests = collection<QrcodeRequest>(() => [
  { key: 'A001', desc },
  { key: 'A002', desc: '查看“2025年度业主大会”投票明细' },
  { key: 'A003', desc, expired: true },
  { key: 'A9993', desc, refusal: ['9993', '仅管理员可以授权导出业主数据'] },
  { key: 'A9994', desc, refusal: ['9994', '该授权请求属于其他组织'] },
  { key: 'A9996', desc, refusal: ['9996', '授权次数过多，请明天再试'] },
])
