/*
 * Serves the details of an order, found by its own code or through a share code, and takes
 * applications for it. Both detail routes end in told, which builds the answer from the order
 * record and draws the QR code anew on each call.
 */
import QRCode from 'qrcode'
import type { GoodsDetail } from '@/common/api/order'
import { addApplication, applications } from '../../records/market/applications'
import { orderByCode, type ServiceOrder } from '../../records/market/orders'
import { shareCodes } from '../../records/market/shareCodes'
import { fail, service, type Call } from '../../service'

async function told(order: ServiceOrder): Promise<GoodsDetail> {
  const { code: goodsCode, goodsName, merchantName, goodsType, goodsTypeText, goodsImage, communityName, cityName = '', channels } = order
  const [first] = channels
  // An empty address also falls back to city plus community. The city defaults to empty text, so
  // that a missing one does not print as "undefined".
  const fullAddress = order.address || cityName + communityName
  // The QR code below encodes this number, so the two agree.
  const contactPhone = first?.leaders[0]?.phone ?? '0571-88000268'
  return {
    goodsCode,
    goodsName,
    merchantName,
    goodsType,
    goodsTypeName: goodsTypeText,
    displayImages: [goodsImage],
    contactName: '顾明远',
    contactPhone,
    contactWechatQrcodeUrl: await QRCode.toDataURL(contactPhone, { width: 360, margin: 2 }),
    communitys: [{ communityName, communityImage: goodsImage, fullAddress }],
    communityPosition: fullAddress,
    workStartTime: `${order.startTime} 09:00`,
    workEndTime: `${order.endTime} 18:00`,
    attendanceTime: `${order.startTime} 08:40`,
    attendanceAddress: `${communityName}物业服务中心`,
    description: first?.serviceDescription,
  }
}

export default service({
  'GET /order/goods/detail/bycode': ({ query }) => told(orderByCode(query.code)),
  'GET /order/goods/detail/byshare': ({ query }) => told(orderByCode(shareCodes.find(({ code }) => code === query.code)?.goodsCode)),

  'POST /order/user/order/apply': ({ body, user }: Call<{ goodsCode: string }>) => {
    const { code, channels } = orderByCode(body.goodsCode)
    // An earlier application blocks a new one up to status 3; after status 4, the user can apply
    // again.
    if (applications.some(({ opId, goodsCode, applyStatus }) => opId === user.opId && goodsCode === code && applyStatus <= 3))
      fail('您已申请过该任务')
    addApplication(
      user.opId,
      code,
      channels.map(({ type }) => type),
    )
  },
})
