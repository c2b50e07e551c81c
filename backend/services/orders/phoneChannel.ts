import type { AdvancedCallConfig, SavedBasicConfig } from '@/common/api/channelSettings'
import type { SpeedCraft, SpeedCraftType } from '@/common/api/cs'
import type { StaffUser } from '@/common/api/crm'
import type { SmsTemplate } from '@/common/api/sms'
import { remove } from '../../collection'
import { staff } from '../../records/account/staff'
import { callChannels, outboundNumbers } from '../../records/calls/outboundNumbers'
import { smsTemplates } from '../../records/messages/smsTemplates'
import { orderByCode, type ServiceOrder } from '../../records/market/orders'
import { basicSettings, type BasicSettings } from '../../records/orders/basicSettings'
import { serviceWords, wordsOf } from '../../records/orders/serviceWords'
import { voiceSettings } from '../../records/orders/voiceSettings'
import { fail, pageOf, service, type Call } from '../../service'
import { now } from '../../time'

const basicSettingsOf = (code: unknown) => basicSettings.find(({ goodsCode, channel }) => goodsCode === code && channel === 'voice')

const units: Record<number, string> = { 4: '票', 5: '通话分钟' }

/** The market shows an order as its phone channel is set up. */
function showOnMarket(order: ServiceOrder, { openChannel, openMarket, ...settings }: BasicSettings) {
  order.onMarket = openChannel && openMarket
  const channel = order.channels.find(({ type }) => type === 2)
  if (!channel) return
  channel.amount = Number(settings.amount)
  channel.settleModeText = units[settings.settleMode] ?? ''
  channel.workStartDay = settings.workStartTime.slice(0, 10)
  channel.workEndDay = settings.workEndTime.slice(0, 10)
  channel.leaders = settings.leaders.map(({ phone = '' }) => ({ phone }))
}

export default service({
  'GET /order/content/config/basic/voice/get': ({ query }) => basicSettingsOf(query.goodsCode) ?? null,

  'POST /order/content/config/basic/voice/set': ({ body }: Call<SavedBasicConfig>) => {
    const order = orderByCode(body.goodsCode)
    const old = basicSettingsOf(order.code)
    const known = [...(old?.leaders ?? []), ...staff()]
    const leaders = body.leaders.map((code) => known.find((leader) => leader.code === code) ?? fail('负责人不存在'))
    const settings = { ...body, leaders, channel: 'voice' }
    remove(basicSettings, (row) => row === old)
    basicSettings.push(settings)
    showOnMarket(order, settings)
  },

  'GET /order/content/config/advanced/voice/get': ({ query }) =>
    voiceSettings.find(({ goodsCode }) => goodsCode === query.goodsCode) ?? null,

  'POST /order/content/config/advanced/voice/set': ({ body }: Call<AdvancedCallConfig & { goodsCode: string }>) => {
    const { code: goodsCode } = orderByCode(body.goodsCode)
    remove(voiceSettings, (settings) => settings.goodsCode === goodsCode)
    voiceSettings.push(body)
  },

  'GET /crm/dept/staff/user/list': (): StaffUser[] => staff().map(({ code, name, phone }) => ({ userCode: code, title: name, phone })),

  'GET /cs/v2/setting/call/channel/get': () => callChannels,

  'GET /cs/phone/number/list': () => outboundNumbers,

  'POST /sms/template/list': ({ body }) => {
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
    remove(serviceWords, (words) => words === wordsOf(projectKey, contentType))
    serviceWords.push({ projectKey, contentType, text, modifyDate: now() })
  },
})
