/*
 * Defines the cards of the project services as constant data: each card has a title, a `group` and
 * its entries, and each entry joins an `item` key with a name and an icon. The arrays set the
 * order of cards and entries. The type of the keys is derived from the same data, so an entry
 * added here extends the type as well.
 */
import callIcon from '@art/channel-call.svg?inline'
import materialIcon from '@art/channel-material.svg?inline'
import noticeIcon from '@art/channel-notice.svg?inline'
import offlineIcon from '@art/channel-offline.svg?inline'
import superviseIcon from '@art/channel-supervise.svg?inline'
import claimIcon from '@art/way-claim.svg?inline'
import dispatchIcon from '@art/way-dispatch.svg?inline'
import linkIcon from '@art/way-link.svg?inline'
import partnerIcon from '@art/way-partner.svg?inline'
import qrcodeIcon from '@art/way-qrcode.svg?inline'
import wageIcon from '@art/way-wage.svg?inline'

/** Cards of the project services, with their entries. Each card needs a right, and each entry needs a further right below it. */
export const cards = [
  {
    title: '服务人员',
    group: 'servicePerson',
    entries: [
      { item: 'qrcodeInvite', name: '二维码邀请', icon: qrcodeIcon },
      { item: 'shortUrlInvite', name: '短链接邀请', icon: linkIcon },
      { item: 'manualDispatchOrder', name: '手动派单', icon: dispatchIcon },
      { item: 'members', name: '查看人员', icon: partnerIcon },
    ],
  },
  {
    title: '服务项目',
    group: 'serviceCategory',
    entries: [
      { item: 'offlineService', name: '线下服务', icon: offlineIcon },
      { item: 'voiceService', name: '电话外呼', icon: callIcon },
      { item: 'voiceCheckService', name: '外呼监票', icon: superviseIcon },
      { item: 'noticeBannerService', name: '挂横幅贴公告', icon: noticeIcon },
      { item: 'sendMaterialsService', name: '送物料', icon: materialIcon },
    ],
  },
  {
    title: '费用结算',
    group: 'serviceSettle',
    entries: [
      { item: 'parttimeFee', name: '兼职费用', icon: wageIcon },
      { item: 'feeApply', name: '费用申报', icon: claimIcon },
    ],
  },
] as const

/**
 * Union of all `item` keys, such as 'qrcodeInvite' or 'feeApply'. It depends on the `as const`
 * above: without it the keys would widen to string, and a mistyped key would no longer be a type
 * error.
 */
export type HubItem = (typeof cards)[number]['entries'][number]['item']
