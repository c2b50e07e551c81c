import type { ServiceChannelItem, ServiceOrder } from '@/common/api/orderChannels'
import { goodsTypes } from '@/common/api/serviceChannelKinds'
import { navigateTo, toast } from '@/runtime'

/**
 * Role in which the user sees an order. "master": its manager. "market": a volunteer on the market. Empty: a person who serves the
 * order or was invited to serve.
 */
export type TaskView = 'master' | 'market' | ''

type Channel = Pick<ServiceChannelItem, 'type' | 'serviceStatus'>

function mayStart(goodsType: number, serviceStatus: number, view: TaskView): boolean {
  if (goodsType === goodsTypes.inspection) return serviceStatus === 5 || serviceStatus === 6
  if (goodsType !== goodsTypes.vote && goodsType !== goodsTypes.survey) return false
  return serviceStatus === 5 || (serviceStatus === 6 && view === 'master')
}

/** Opens the page for a service, if the service can start in the app. `inspect` starts an inspection. */
export function startService(
  order: ServiceOrder,
  { type, serviceStatus }: Channel,
  view: TaskView,
  inspect: (projectCode: string) => unknown,
): unknown {
  const { code: goodsCode, superCode, goodsType, communityId } = order
  if (!mayStart(goodsType, serviceStatus, view)) return undefined
  const records = { goodsCode, communityId: communityId || 0 }
  switch (type) {
    case 1:
      if (goodsType === goodsTypes.inspection) return inspect(superCode)
      return navigateTo(
        goodsType === goodsTypes.vote ? '/pages/workspace/vote/offline/index' : '/pages/workspace/survey/server/offline/index',
        { code: superCode },
      )
    case 2:
      return toast('请至PC端进行电话外呼')
    case 4:
      return navigateTo('/pages/workspace/good/service/notice/index', records)
    case 5:
      return navigateTo('/pages/workspace/good/service/material/index', records)
    default:
      return undefined
  }
}
