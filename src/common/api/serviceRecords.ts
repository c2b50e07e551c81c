// Work on site for an order, proved by photos: banners, notices and material.
import { requestClient, type PageOfRows } from '@/common/utils/request'

export const orderUserServiceExecuteListPath = '/order/user/service/execute/list'
export const orderUserServiceExecuteCreatePath = '/order/user/service/execute/create'
export const orderUserServiceExecuteUpdatePath = '/order/user/service/execute/update'
export const orderUserServiceExecuteDeletePath = '/order/user/service/execute/delete'
export const orderUserServiceExecuteDetailPath = '/order/user/service/execute/detail'

export interface ServiceExecution {
  goodsCode: string
  /** Place of the work; empty for material. */
  pointName: string
  /** 4 banners and notices, 5 material. */
  serviceChannel: number
  /** 1 a banner, 2 a notice, 3 material. */
  serviceType: number
  /** Addresses of the photos. */
  images: string[]
}

export interface ServiceExecutionRecord extends ServiceExecution {
  code: string
  /** Time of the last change. */
  doneTime: string
}

type Query = Pick<ServiceExecution, 'goodsCode' | 'serviceChannel' | 'serviceType'> & { pageNo: number; pageSize: number }

export const listServiceExecutions = (query: Query) =>
  requestClient.get<PageOfRows<ServiceExecutionRecord>>(orderUserServiceExecuteListPath, query)
export const createServiceExecution = (body: ServiceExecution) => requestClient.post(orderUserServiceExecuteCreatePath, body)
export const updateServiceExecution = (body: ServiceExecution & { code: string }) =>
  requestClient.post(orderUserServiceExecuteUpdatePath, body)
export const fetchServiceExecution = (code: string) =>
  requestClient.get<ServiceExecutionRecord>(orderUserServiceExecuteDetailPath, { code })
export const deleteServiceExecution = (code: string) => requestClient.post(orderUserServiceExecuteDeletePath, { code })
