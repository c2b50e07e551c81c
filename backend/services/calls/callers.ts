/*
 * Keeps the numbers an operator may call from, each bound to the operator's `opId` after a code
 * sent by SMS was checked. Deleting touches the operator's own bindings only.
 */
import { remove } from '../../collection'
import { checkCode, sendCode } from '../../records/account/sms'
import { callers, callersOf } from '../../records/calls/callers'
import { fail, service } from '../../service'

export default service({
  'GET /cs/oper/caller/get': ({ user }) => callersOf(user),

  'POST /cs/oper/sms/send': ({ body }) => sendCode(String(body.phone).trim()),

  'POST /cs/oper/caller/add': ({ body: { phoneNum, smsCode, smsId }, user }) => {
    checkCode(phoneNum, smsId, smsCode)
    // Looks at this operator's numbers alone, after the SMS code was checked.
    if (callersOf(user).includes(phoneNum)) fail('该号码已绑定，请勿重复添加')
    callers.push({ opId: user.opId, phoneNum })
  },

  'POST /cs/oper/caller/del': ({ body, user }) =>
    remove(callers, ({ opId, phoneNum }) => opId === user.opId && body.phoneNums.includes(phoneNum)),
})
