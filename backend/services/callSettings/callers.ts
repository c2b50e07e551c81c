/*
 * Serves the settings for phone calls: the telephonists, the numbers they call from, and the call
 * limits of orders. An order takes part only if it has an entry in voiceSettings, which the order
 * page and both limit calls look up through settingsOf. A change of limits updates that entry and
 * adds a line to callLimitChanges, which the order page reads.
 */
import type { CalledOrder, CallerBinding, CallLimits, Telephonist } from '@/common/api/callSettings'
import type { PageOfRows } from '@/common/utils/request'
import { isStaff } from '../../records/account/staff'
import { users } from '../../records/account/users'
import { callers, callersOf } from '../../records/calls/callers'
import { callChannels, outboundNumbers } from '../../records/calls/outboundNumbers'
import { callLimitChanges } from '../../records/callSettings/callLimitChanges'
import { orders } from '../../records/market/orders'
import { voiceSettings } from '../../records/orders/voiceSettings'
import { fail, pageOf, service, type Call } from '../../service'
import { now } from '../../time'

const settingsOf = (code: unknown) => voiceSettings.find(({ goodsCode }) => goodsCode === code)

export default service({
  'GET /sec/ma/user/by/nick': ({ query }): Telephonist[] =>
    users
      .filter((user) => isStaff(user) && user.nick.includes((query.nick ?? '').trim()))
      .map(({ opCode, nick, phone }) => ({ code: opCode, nick, phone })),

  'GET /cs/v2/call/channel/display/list': () =>
    callChannels.map(({ name, value }) => ({
      channelType: value,
      channelName: name,
      displayNumList: outboundNumbers.find(({ provider }) => provider === value)?.phoneNums?.map(({ phoneNum }) => phoneNum),
    })),

  'POST /cs/v2/oper/caller/bind': ({ body }: Call<CallerBinding>) => {
    const telephonist = users.find(({ opCode }) => opCode === body.userCode) ?? fail('话务员不存在')
    // Refuses a repeat for the same telephonist only; another telephonist may have the same
    // number.
    if (callersOf(telephonist).includes(body.caller)) fail('该号码已绑定，请勿重复添加')
    // The request names the telephonist by opCode, but the binding is stored under the opId.
    callers.push({ opId: telephonist.opId, phoneNum: body.caller })
  },

  'POST /order/good/page': ({ body }): PageOfRows<CalledOrder> => {
    const found = orders.filter(
      ({ code, goodsType, goodsName }) =>
        settingsOf(code) && body.typeList.includes(goodsType) && goodsName.includes((body.search ?? '').trim()),
    )
    // Cuts the page first, so changes are looked up only for the rows shown. The last change is
    // the newest, as changes are appended. pop works on the filtered copy and leaves the log
    // whole, and an order without changes simply lacks those fields.
    const page = pageOf(found, body)
    return {
      ...page,
      data: page.data.map(({ code, goodsName: name, communityName }) => ({
        code,
        name,
        communityName,
        statusText: '进行中',
        ...callLimitChanges.filter(({ goodsCode }) => goodsCode === code).pop(),
      })),
    }
  },

  'GET /order/content/config/voice/call/get': ({ query }): CallLimits | null => {
    const limits = settingsOf(query.goodsCode)
    // Null tells the client that the order has no call settings; changing the limits of such an
    // order fails instead.
    if (!limits) return null
    const { dayCalledCount, dayVoterCount, projectCalledCount, projectVoterCount } = limits
    return { dayCalledCount, dayVoterCount, projectCalledCount, projectVoterCount }
  },

  'POST /order/content/config/voice/call/modify': ({ body, user }: Call<Record<keyof CallLimits, number> & { goodsCode: string }>) => {
    const { goodsCode, ...limits } = body
    // Counts may arrive as text from input fields: '5' becomes 5, and an empty field becomes 0.
    const counts = Object.fromEntries(Object.entries(limits).map(([name, count]) => [name, Number(count)]))
    const settings = settingsOf(goodsCode)
    if (settings) Object.assign(settings, counts)
    else fail('该订单未开通电话客服')
    // Reached only after the settings were changed, so refused changes leave no line in the log.
    callLimitChanges.push({ goodsCode, doneTime: now(), doneUserName: user.name })
  },
})
