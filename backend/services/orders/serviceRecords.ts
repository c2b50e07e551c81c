/*
 * Keeps the records of services carried out for an order: lists them by order, channel and type,
 * and creates, changes or deletes them by code. Both writes that carry content go through `check`
 * first, so a rejected body changes nothing. All calls work on the one shared `serviceRecords`
 * list.
 */
import type { ServiceExecution, ServiceExecutionRecord } from '@/common/api/serviceRecords'
import type { PageOfRows } from '@/common/utils/request'
import { remove } from '../../collection'
import { orderByCode } from '../../records/market/orders'
import { serviceRecords } from '../../records/orders/serviceRecords'
import { fail, pageOf, service, type Call } from '../../service'
import { now } from '../../time'

/**
 * Fails on an unknown code instead of returning undefined, so callers can use the result directly.
 * It returns the stored object itself, which is why `update` can write into it.
 */
const recordByCode = (code: unknown) => serviceRecords.find((record) => record.code === code) ?? fail('服务记录不存在')

/** Checks a service record. Material needs no place. */
function check({ images, pointName, serviceChannel }: ServiceExecution): void {
  // Covers both a missing list and an empty one.
  if (!images?.length) fail('请先上传服务照片')
  if (serviceChannel === 4 && !pointName) fail('请先填写服务点')
}

/**
 * The number rises before it is used, so the first new record gets FW3001. Deleting doesn't lower
 * it, and a code is not handed out again while the module stays loaded.
 */
let lastCode = 3000

export default service({
  'GET /order/user/service/execute/list': ({ query }): PageOfRows<ServiceExecutionRecord> =>
    pageOf(
      serviceRecords.filter(
        ({ goodsCode, serviceChannel, serviceType }) =>
          goodsCode === query.goodsCode && String(serviceChannel) === query.serviceChannel && String(serviceType) === query.serviceType,
      ),
      query,
      20,
    ),

  'GET /order/user/service/execute/detail': ({ query }): ServiceExecutionRecord => recordByCode(query.code),

  'POST /order/user/service/execute/create': ({ body }: Call<ServiceExecution>) => {
    check(body)
    const { goodsCode, pointName, serviceChannel, serviceType, images } = body
    // New records go to the front, so the list shows them before older ones. The whole object is
    // built before `unshift` runs: if the order lookup throws, a number is skipped but no record
    // is added.
    serviceRecords.unshift({
      code: `FW${++lastCode}`,
      goodsCode: orderByCode(goodsCode).code,
      pointName,
      serviceChannel,
      serviceType,
      images,
      doneTime: now(),
    })
  },

  'POST /order/user/service/execute/update': ({ body }: Call<ServiceExecutionRecord>) => {
    check(body)
    // Only the place, the images and the time change. The order, channel and type stay as they
    // were created, even if the body sends others.
    Object.assign(recordByCode(body.code), { pointName: body.pointName, images: body.images, doneTime: now() })
  },

  'POST /order/user/service/execute/delete': ({ body }) => {
    const record = recordByCode(body.code)
    remove(serviceRecords, (known) => known === record)
  },
})
