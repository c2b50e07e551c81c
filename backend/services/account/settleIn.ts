/*
 * Stores applications, at most one for each contact phone.
 */
import type { SettleInApplication } from '@/common/api/settleIn'
import { settleIns } from '../../records/account/settleIns'
import { checkCode } from '../../records/account/sms'
import { fail, service, type Call } from '../../service'

export default service({
  'POST /sec/settleIn/ma/apply': ({ body }: Call<SettleInApplication>) => {
    // The result isn't used, so only a throw from checkCode can stop an application with a wrong
    // code.
    checkCode(body.contactPhone, body.checkCode, body.validCode)
    if (settleIns.some(({ contactPhone }) => contactPhone === body.contactPhone)) fail('该手机号已提交申请，请等待审核')
    settleIns.push(body)
  },
})
