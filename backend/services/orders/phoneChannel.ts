/*
 * Answers the calls for reaching residents by phone and text message: voice settings per order,
 * outbound channels and numbers, message templates, and the words used for a service. Reads return
 * the shared record lists or rows picked from them. The two writes replace instead of editing:
 * they remove the entry with the same key and push the new one, so a later read finds a single
 * current entry.
 */
import type { AdvancedCallConfig } from '@/common/api/channelSettings'
import type { SpeedCraft, SpeedCraftType } from '@/common/api/cs'
import type { StaffUser } from '@/common/api/crm'
import type { SmsTemplate } from '@/common/api/sms'
import { remove } from '../../collection'
import { staff } from '../../records/account/staff'
import { callChannels, outboundNumbers } from '../../records/calls/outboundNumbers'
import { smsTemplates } from '../../records/messages/smsTemplates'
import { orderByCode } from '../../records/market/orders'
import { serviceWords, wordsOf } from '../../records/orders/serviceWords'
import { voiceSettings } from '../../records/orders/voiceSettings'
import { pageOf, service, type Call } from '../../service'
import { now } from '../../time'

export default service({
  'GET /order/content/config/advanced/voice/get': ({ query }) =>
    voiceSettings.find(({ goodsCode }) => goodsCode === query.goodsCode) ?? null,

  'POST /order/content/config/advanced/voice/set': ({ body }: Call<AdvancedCallConfig & { goodsCode: string }>) => {
    // The order is looked up before anything is removed, so a lookup that throws leaves the old
    // settings in place.
    const { code: goodsCode } = orderByCode(body.goodsCode)
    remove(voiceSettings, (settings) => settings.goodsCode === goodsCode)
    voiceSettings.push(body)
  },

  'GET /crm/dept/staff/user/list': (): StaffUser[] => staff().map(({ code, name, phone }) => ({ userCode: code, title: name, phone })),

  'GET /cs/v2/setting/call/channel/get': () => callChannels,

  'GET /cs/phone/number/list': () => outboundNumbers,

  'POST /sms/template/list': ({ body }) => {
    // Without a `checkStatus` in the body, or with a falsy one, the first test is true for each
    // template and the list stays whole.
    const found = smsTemplates.filter(({ checkStatus }) => !body.checkStatus || checkStatus === body.checkStatus)
    return pageOf(
      found.map(({ templateId, text, checkStatus }): SmsTemplate => ({ templateId, yumSmsTemp: text, checkStatus })),
      body,
    )
  },

  'GET /cs/speed/craft/get': ({ query }): SpeedCraft | null => {
    const words = wordsOf(query.projectKey, query.contentType)
    return words ? { csSupportContent: words.text, modifyDate: words.modifyDate } : null
  },

  'POST /cs/speed/craft/add': ({ body }: Call<{ projectKey: string; contentType: SpeedCraftType; csSupportContent: string }>) => {
    const { projectKey, contentType, csSupportContent: text } = body
    // Words are keyed by project and content type together. The comparison is by identity with the
    // row that `wordsOf` finds, and where it finds none, no row matches and the push below simply
    // adds the first one.
    remove(serviceWords, (words) => words === wordsOf(projectKey, contentType))
    serviceWords.push({ projectKey, contentType, text, modifyDate: now() })
  },
})
