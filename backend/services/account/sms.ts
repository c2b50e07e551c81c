/*
 * Sends SMS codes and checks them. A caller without a login spends a slider token on each request,
 * while a logged-in user needs none and gets the code on their own phone.
 */
import type { SmsProof } from '@/common/api/account'
import type { SentSmsCode } from '@/common/api/sms'
import { checkTokens, isRightCode, sendCode } from '../../records/account/sms'
import { fail, service, withoutLogin, type Call } from '../../service'

/** Stands for a number that the SMS provider refuses. */
const unreachable = '13800000008'

export default service({
  'POST /advice/message/sms/system/captcha': withoutLogin(({ body }): SentSmsCode => {
    const token = checkTokens.indexOf(body.checkToken)
    if (token < 0) fail('请先完成滑块验证')
    // Spent before the phone is looked at, so a refused number uses up the token too.
    checkTokens.splice(token, 1)
    const phone = String(body.phone).trim()
    return phone === unreachable ? { success: false, adviceCode: '' } : { success: true, adviceCode: sendCode(phone) }
  }),

  'POST /advice/sys/user/message/sms': ({ user }) => sendCode(user.phone || fail('请先绑定手机号')),

  'POST /advice/sms/check': ({ body, user }: Call<SmsProof>) => isRightCode(user.phone, body.checkCode, body.validCode),
})
