/*
 * Searches the text message signatures and writes the outcome of a check into the shared rows,
 * where the next search finds it.
 */
import type { SmsSignature } from '@/common/api/sms'
import { smsSignatures } from '../../records/messages/smsSignatures'
import { cut, fail, service, type Call } from '../../service'

export default service({
  'GET /sms/sign/manage/list': ({ query }): { rows: SmsSignature[]; total: number } => {
    // The status '-1' switches the status filter off and is also the default.
    const { communityName: text = '', checkStatus = '-1', page, rows } = query
    const found = smsSignatures.filter(
      ({ agentName, communityName, ...signature }) =>
        (agentName.includes(text) || communityName.includes(text)) &&
        (checkStatus === '-1' || signature.checkStatus === Number(checkStatus)),
    )
    // `total` counts all matches, not just those on the page, so the app can work out the number
    // of pages.
    return { rows: cut(found, page, rows).page, total: found.length }
  },

  'POST /sms/sign/check/quick': ({ body }: Call<Pick<SmsSignature, 'signId' | 'checkStatus' | 'checkDesc'>>) => {
    const signature = smsSignatures.find(({ signId }) => signId === Number(body.signId)) ?? fail('短信签名不存在')
    // Only status 1 can be decided: once a decision has moved the signature on, the next one
    // fails.
    if (signature.checkStatus !== 1) fail('该签名已审核')
    Object.assign(signature, { checkStatus: body.checkStatus, checkDesc: body.checkDesc ?? '' })
  },
})
