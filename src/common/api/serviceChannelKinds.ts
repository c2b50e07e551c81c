/** Kinds of projects that have service orders. */
export const goodsTypes = { vote: 1000, survey: 1001, inspection: 1002 }

/**
 * App in which the projects of each type are managed. The rights to a project's services are menus of this app, such as
 * `vote.projectServices.serviceCategory`.
 */
export const appsOfGoods: Partial<Record<number, string>> = {
  [goodsTypes.vote]: 'vote',
  [goodsTypes.survey]: 'wj',
  [goodsTypes.inspection]: 'eval',
}

/** The kinds of service: `key` names them in page queries, `label` where they are listed, `choice` where one is chosen. */
export const serviceChannelKinds = [
  { code: 1, key: 'offline', label: '线下服务', choice: '线下服务' },
  { code: 2, key: 'call', label: '电话外呼', choice: '电话客服' },
  { code: 3, key: 'supervise', label: '外呼监票', choice: '电话监票' },
  { code: 4, key: 'notice', label: '挂横幅贴公告', choice: '挂横幅/贴公告' },
  { code: 5, key: 'material', label: '送物料', choice: '送物料' },
]

/**
 * Returns the kinds of service that a project can have: for an inspection only work on site, for a project of an unknown type none.
 */
export const channelsOfGoods = (goodsType: number) =>
  serviceChannelKinds.slice(0, goodsType === goodsTypes.inspection ? 1 : appsOfGoods[goodsType] ? undefined : 0)
