import { collection } from '../../collection'
import { day } from '../../time'

/** Changes to the call limits of service orders, the latest last. */
export const callLimitChanges = collection(() => [{ goodsCode: 'GO2001', doneTime: day(-3, '10:20'), doneUserName: '顾明远' }])
