// Service orders with their channels: the services that volunteers and hired staff render for a project.
import { requestClient } from '@/common/utils/request'
import { type AppliedChannel, orderServiceOrderApplyPath } from './order'

export interface NamedPosition {
  name?: string
  longitude?: string | number
  latitude?: string | number
}

/** A service channel, with its state for the logged-in user. */
export interface ServiceChannelItem extends AppliedChannel {
  type: number
  /** 1 open for applications, 2 under review, 3 waits for the user's confirmation, 4 not begun, 5 in service, 6 ended. */
  serviceStatus: number
  /** When the service begins, as text. */
  workStartTime?: string
  serviceDescription?: string
  /** Longitude and latitude of the place of service. */
  communityPosition?: string[] | ''
  serviceLocation?: string
  /** `takePosition` is where banners and material are fetched, `sendPosition` is where material is delivered. */
  takePosition?: NamedPosition | null
  sendPosition?: NamedPosition | null
}

export interface ServiceOrder {
  code: string
  /** Code of the project to which the order belongs. */
  superCode: string
  goodsType: number
  goodsTypeText: string
  goodsName: string
  goodsImage: string
  communityId?: number | string
  communityName?: string
  channels?: ServiceChannelItem[] | null
}

interface ServiceOrderQuery {
  goodsCode: string
  /** The user has opened the order on the activity market. */
  market: boolean
  /** Opened by a manager of the project. */
  master: boolean
}

export const orderGoodMaFastCreatePath = '/order/good/ma/fast/create'
export const orderGoodsShareQrcodePath = '/order/goods/share/qrcode'
export const orderGoodServiceChannelDetailPath = '/order/good/service/channel/detail'

export const fetchGoodServiceChannelDetail = (query: ServiceOrderQuery) =>
  requestClient.get<ServiceOrder>(orderGoodServiceChannelDetailPath, query)

/** Returns the order of a project. The first call creates the order. */
export const fastCreateServiceOrder = (body: { superCode: string; goodsType: number }) =>
  requestClient.post<Pick<ServiceOrder, 'code' | 'communityId' | 'communityName'>>(orderGoodMaFastCreatePath, body, { outlivesPage: true })

export interface ServiceShareCode {
  /** Stands for the order in QR codes and copied links. */
  code: string
  /** A picture of its QR code, as a data URL. */
  qrcode: string
}

export const fetchGoodsShareQrcode = (code: string) => requestClient.post<ServiceShareCode>(orderGoodsShareQrcodePath, { code })

/** Asks to serve some channels of an order. */
export const applyServiceChannels = (body: { goodsCode: string; serviceChannels: number[] }) =>
  requestClient.post(orderServiceOrderApplyPath, body)
