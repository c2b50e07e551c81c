import { collection } from '../../collection'
import { day } from '../../time'

/** Time and user of the last change to the call limits of a service order. */
export const callLimitChanges = collection(() => [{ goodsCode: 'GO2001', doneTime: day(-3, '10:20'), doneUserName: '顾明远' }])
