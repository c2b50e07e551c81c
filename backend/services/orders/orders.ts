/*
 * Creates orders for projects, makes codes to share them, takes applications from volunteers and
 * shows the channels of an order. What a user may do with a channel is not stored: it is worked
 * out at each call from the dates, the user's work and the user's applications. Both the detail
 * and the application use that same status, so a user can apply just where the detail shows 1. An
 * order is created on first demand and found again afterwards.
 */
import QRCode from 'qrcode'
import type { ServiceOrder as ShownOrder, ServiceShareCode } from '@/common/api/orderChannels'
import { goodsTypes } from '@/common/api/serviceChannelKinds'
import { demoFile } from '../../files'
import { communities } from '../../records/communities/communities'
import { addApplication, applications } from '../../records/market/applications'
import { addOrder, orderByCode, orders, type ServiceChannel } from '../../records/market/orders'
import { shareCodes } from '../../records/market/shareCodes'
import { work } from '../../records/market/work'
import { meetingByCode } from '../../records/meetings/activities'
import { questionnaires } from '../../records/questionnaires/projects'
import { surveyByCode } from '../../records/surveys/surveys'
import { fail, service, type Call } from '../../service'
import { date } from '../../time'

/** Returns the status of a channel for a user. `master`: the user sees the order as a manager of the project. */
function serviceStatus(opId: number, goodsCode: string, { type, workStartDay, workEndDay }: ServiceChannel, master: boolean): number {
  // Narrows work or applications to those of this user for this order and channel.
  const mine = <Entry extends { opId: number; goodsCode: string; channels: number[] }>(entries: Entry[]) =>
    entries.filter((entry) => entry.opId === opId && entry.goodsCode === goodsCode && entry.channels.includes(type))
  const [own] = mine(work)
  const isTakenBack = work.some((entry) => entry.opId === opId && entry.goodsCode === goodsCode && entry.formerChannels?.includes(type))
  // Refused channels no longer count, nor does an approved application whose work was taken back.
  // With nothing else left, the status is 1 again and the user can apply anew.
  const applied = mine(applications).filter(({ applyStatus, refused }) => !refused.includes(type) && !(applyStatus === 3 && isTakenBack))
  // The order of the checks matters: the end goes before all else, even for managers. Days are
  // compared as text, and the last day itself still counts as open.
  if (workEndDay < date(0) || own?.ended) return 6
  if (master) return 5
  // An approved application counts like work. If the channel starts tomorrow the status is 4, from
  // the first day on it is 5.
  if (own || applied.some(({ applyStatus }) => applyStatus === 3)) return workStartDay > date(0) ? 4 : 5
  if (applied.some(({ applyStatus }) => applyStatus === 2)) return 3
  // Application states 2 and 1 become 3 and 2, and having none gives 1.
  return applied.some(({ applyStatus }) => applyStatus === 1) ? 2 : 1
}

/** Returns the vote, survey or older questionnaire for which an order is made. Inspections have their orders from the start. */
function projectOf(superCode: string, goodsType: number) {
  // Older questionnaires are tried first, whatever the type, because they are kept apart from the
  // surveys.
  const older = questionnaires.find(({ projectKey }) => projectKey === superCode)
  if (older) return { title: older.name, communityId: older.communityIds[0] }
  if (goodsType === goodsTypes.survey) return surveyByCode(superCode)
  return goodsType === goodsTypes.vote ? meetingByCode(superCode) : fail('项目不存在')
}

function newOrder(superCode: string, goodsType: number) {
  const { title, communityId } = projectOf(superCode, goodsType)
  // A project without a known community still gets an order, with an empty name and, if the id is
  // missing, 0.
  const { name = '' } = communities.find((community) => community.communityId === communityId) ?? {}
  const goodsImage = demoFile(goodsType === goodsTypes.vote ? 'demo-community.svg' : 'demo-paper-2.svg')
  return addOrder({ superCode, goodsType, goodsName: title, goodsImage, communityId: communityId ?? 0, communityName: name })
}

export default service({
  'POST /order/good/ma/fast/create': ({ body: { superCode, goodsType } }: Call<{ superCode: string; goodsType: number }>) => {
    // Asking twice for the same project and type returns the first order instead of adding
    // another.
    const known = orders.find((order) => order.superCode === superCode && order.goodsType === goodsType)
    const { code, communityId, communityName } = known ?? newOrder(superCode, goodsType)
    return { code, communityId, communityName }
  },

  'POST /order/goods/share/qrcode': async ({ body }): Promise<ServiceShareCode> => {
    const { code: goodsCode } = orderByCode(body.code)
    const known = shareCodes.find((share) => share.goodsCode === goodsCode)
    // An existing code is kept. A new one is made from the order's, so GO2004 gets SGO2004, and is
    // stored before the answer.
    const code = known?.code ?? `S${goodsCode}`
    if (!known) shareCodes.push({ code, type: 'goodsShare', goodsCode })
    return { code, qrcode: await QRCode.toDataURL(code, { width: 360, margin: 2 }) }
  },

  'POST /order/service/order/apply': ({ body, user }: Call<{ goodsCode: string; serviceChannels: number[] }>) => {
    const { code: goodsCode, channels } = orderByCode(body.goodsCode)
    const asked = channels.filter(({ type }) => body.serviceChannels.includes(type))
    // A shorter result means that a channel isn't open on this order. A repeated type fails too:
    // [5, 5] finds one channel for two entries.
    if (!asked.length || asked.length !== body.serviceChannels.length) fail('该服务未开放申请')
    // All channels must be free to apply for, or none is applied for. The user is treated as a
    // volunteer here, never as a manager.
    if (asked.some((channel) => serviceStatus(user.opId, goodsCode, channel, false) !== 1)) fail('所选服务已申请或已结束，请刷新后重试')
    addApplication(
      user.opId,
      goodsCode,
      asked.map(({ type }) => type),
    )
  },

  'GET /order/good/service/channel/detail': ({ query, user }): Omit<ShownOrder, 'code'> => {
    // The code is used for the status but left out of the answer.
    const { code, channels, ...order } = orderByCode(query.goodsCode)
    const master = query.master === 'true'
    return {
      ...order,
      channels: channels.map((channel) => ({ ...channel, serviceStatus: serviceStatus(user.opId, code, channel, master) })),
    }
  },
})
