/*
 * Lets users see their own applications for orders, and accept, refuse or cancel them. Handlers
 * begin with `own`, so an application of someone else is treated like one that doesn't exist.
 * Status changes go through `move`, which also keeps the applicant's work in step: reaching status
 * 3 hands out the granted channels, and leaving it takes them back. Names and images are not part
 * of an application; they come from the order with the same `goodsCode`.
 */
import type { ServiceOrderApply, ServiceOrderApplyDetail, ServiceOrderApplyQuery, ServiceOrderDecision } from '@/common/api/order'
import type { PageOfRows } from '@/common/utils/request'
import { applications, applyStatusTexts, grantedIn, type Application, type ApplyStatus } from '../../records/market/applications'
import { channelNames, orders } from '../../records/market/orders'
import { addChannels, takeBackChannels } from '../../records/orders/assignments'
import { fail, pageOf, service, type Call } from '../../service'

/**
 * The list is new but its entries are the stored records, which is why `move` can change them in
 * place.
 */
const own = ({ user }: Pick<Call, 'user'>) => applications.filter(({ opId }) => opId === user.opId)
/**
 * Relies on an order existing for each application; there is no check for a missing one.
 */
const orderOf = ({ goodsCode }: Application) => orders.find(({ code }) => code === goodsCode)!
const names = (types: number[]) => types.map((type) => channelNames[type])

function row(application: Application): ServiceOrderApply {
  const { code, orderCode, applyStatus, applyTime, refused } = application
  const { goodsName, goodsImage, communityName, communityId } = orderOf(application)
  return {
    code,
    orderCode,
    applyStatus,
    applyStatusText: applyStatusTexts[applyStatus],
    // An order for a community of another organisation has no `communityId`. The real server then sends the name "null" as text.
    communityName: communityId ? communityName : 'null',
    goodsName,
    goodsImage,
    openChannelsText: names(grantedIn(application)),
    failChannelsText: names(refused),
    applyTime,
  }
}

/** Moves an application to another status and updates the applicant's work. Fails if the status has changed meanwhile. */
function move(call: Call, field: 'code' | 'orderCode', from: ApplyStatus[], changes: Partial<Application>) {
  // The request names the application either by its own code, sent as `applyCode`, or by its order
  // code. Cancelling by application code works in status 1 only, cancelling by order code in 1, 2
  // and 3.
  const wanted = call.body[field === 'code' ? 'applyCode' : 'orderCode']
  const application = own(call).find((entry) => entry[field] === wanted) ?? fail('订单不存在')
  // Checked before anything is changed, so a refused move leaves the application and the work
  // untouched.
  if (!from.includes(application.applyStatus)) fail('订单状态已变更，请刷新后重试')
  // The old status has to be read before `Object.assign` overwrites it; otherwise the last branch
  // couldn't tell that the application was accepted before.
  const { opId, goodsCode, applyStatus: before } = application
  Object.assign(application, changes)
  // From 2 to 3 channels are added, from 3 to 5 they are taken back, and from 1 to 5 the work
  // stays as it is.
  if (changes.applyStatus === 3) addChannels(opId, goodsCode, grantedIn(application))
  else if (before === 3) takeBackChannels(opId, goodsCode, grantedIn(application))
}

export default service({
  'GET /order/user/apply/order/count': (call) => {
    // Keys that are whole numbers are listed in rising order, so the entries run from 1 to 5. A
    // status without applications is sent with count 0.
    const titles = { 1: '审核中', 2: '待我确认', 3: '已通过', 4: '已驳回', 5: '已取消' }
    return Object.entries(titles).map(([status, statusText]) => ({
      status: Number(status),
      statusText,
      count: own(call).filter(({ applyStatus }) => applyStatus === Number(status)).length,
    }))
  },

  'POST /order/user/apply/order/list': (call: Call<ServiceOrderApplyQuery>): PageOfRows<ServiceOrderApply> => {
    const { applyStatus, search = '' } = call.body
    // A missing or empty list of statuses means all of them.
    const rows = own(call).filter((entry) => !applyStatus?.length || applyStatus.includes(entry.applyStatus))
    // The search runs on finished rows, so it looks at the names as they are shown, and before
    // paging, so matches on later pages are found too.
    return pageOf(
      rows.map(row).filter(({ goodsName, communityName }) => (goodsName + communityName).includes(search.trim())),
      call.body,
      20,
    )
  },

  'GET /order/user/apply/order/detail': (call): ServiceOrderApplyDetail => {
    const application = own(call).find(({ code }) => code === call.query.applyCode) ?? fail('订单不存在')
    const { goodsName, goodsImage, goodsTypeText, channels } = orderOf(application)
    const { applyStatus, feedback, refused } = application
    // Keeps the channels that were applied for, in the order in which the order lists them.
    const asked = channels.filter(({ type }) => application.channels.includes(type))
    // A refused channel shows 4 whatever the application's status is. With channels 1 and 2 asked
    // for, 2 refused and status 3, channel 1 shows 3 and channel 2 shows 4.
    const serviceStatus = (type: number) => (refused.includes(type) ? 4 : applyStatus)
    return {
      goodsName,
      goodsImage,
      goodsTypeText,
      feedback,
      channels: asked.map((channel) => ({ ...channel, serviceStatus: serviceStatus(channel.type) })),
    }
  },

  'POST /order/service/order/cancel': (call) => move(call, 'code', [1], { applyStatus: 5 }),

  'POST /order/service/order/confirm': (call: Call<ServiceOrderDecision>) => {
    const { status, feedback = '' } = call.body
    // Without this check a request could put the application into any status, since the value is
    // passed on to `move`.
    if (status !== 3 && status !== 4) fail('请选择接受或拒绝')
    move(call, 'code', [2], { applyStatus: status, feedback })
  },

  'POST /order/user/order/cancel': (call) => move(call, 'orderCode', [1, 2, 3], { applyStatus: 5, cancelMsg: call.body.cancelMsg ?? '' }),
})
