import { collection } from '../../collection'
import { day } from '../../time'

/** Who has set how often one may call for a service order, and when. */
export const callLimitChanges = collection(() => [{ goodsCode: 'GO2001', doneTime: day(-3, '10:20'), doneUserName: '顾明远' }])
