import { collection } from '../../collection'
import { orders } from './orders'

/** A code that can be scanned or copied, with the place to which it leads. */
interface ShareCode {
  code: string
  type: string
  goodsCode?: string
}

export const shareCodes = collection<ShareCode>(() => [
  { code: 'G001', type: 'goodsShare', goodsCode: orders[0].code },
  { code: 'G002', type: 'goodsShare', goodsCode: orders[1].code },
  { code: 'P001', type: 'assignPointEnter' },
  { code: 'X001', type: 'ownerLetter' },
  { code: 'E001', type: '' },
])
