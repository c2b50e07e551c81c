/*
 * Computes what a partner earns and spends in a project from the raw shares of its events. Each
 * share becomes a rounded amount first, and sums are taken over these rounded amounts, so that
 * totals match the lines shown. `partnerAmountOf` adds up the events of a project, while
 * `costDetailOf` breaks down the costs of a single event; both rely on `costsOf`, which keeps
 * their totals equal. Nothing is stored: the amounts are derived from the project on each call.
 */
import type { NodeAmount, PartnerOutAmountDetail, PartnerProjectAmount, ProjectItemNode, ServiceCost } from '@/common/api/partnerSettle'
import { amountText, sumOfAmounts } from '@/common/utils/amounts'
import { ownPartner, type PartnerEvent, type PartnerProject, type ServiceItem, type Share } from './partnerProjects'

/** Returns a share in whole hundredths, so that all sums agree. */
export const shareOf = (amount: number, percent: number) => Number(amountText((amount * percent) / 100))

/**
 * Without a percentage the amount counts in full: 9060.25 stays 9060.25, while 52000 at 60 per
 * cent gives 31200. A percentage of 0 is treated like a missing one, so it can't express a share
 * of nothing.
 */
const nodeOf = ([, amount, percent = 0]: Share): NodeAmount => ({
  parentNodeAmount: amount,
  nodePercent: percent,
  resultNodeAmount: percent ? shareOf(amount, percent) : amount,
})
const sumOf = (shares: Share[]) => sumOfAmounts(shares.map((share) => nodeOf(share).resultNodeAmount))
const linesOf = (shares: Share[]) => shares.map((share) => ({ title: share[0], resultNodeAmount: nodeOf(share).resultNodeAmount }))
/**
 * A plain share is a tuple and a partner's entry an object, so `Array.isArray` tells them apart.
 * The lines of all partners count: 640 + 80.5 + 320 gives 1040.5.
 */
const costOf = ({ lines }: ServiceItem) => sumOfAmounts(lines.map((line) => (Array.isArray(line) ? sumOf([line]) : sumOf(line.lines))))

function costsOf({ resources, services, extras }: PartnerEvent) {
  // The cost is taken as recorded in the fourth place; it isn't calculated from the used quantity
  // and the price, which are texts.
  const resourceAmount = sumOfAmounts(resources.map(([, , , cost]) => cost))
  const serviceAmount = sumOfAmounts(services.map(costOf))
  // Titles of these shares are partner names, compared exactly. From 1200 at 45 per cent and a
  // full 200, the own partner bears 540 + 200 = 740.
  const tempAmount = sumOf(extras.flatMap(({ shares }) => shares).filter(([partner]) => partner === ownPartner))
  return { resourceAmount, serviceAmount, tempAmount }
}

function eventNode(event: PartnerEvent) {
  const startAmount = sumOf(event.income)
  const outAmountItem = costsOf(event)
  // Sums every field that `costsOf` returns, so a field added there counts as a cost at once.
  const outAmount = sumOfAmounts(Object.values(outAmountItem))
  return {
    projectItemCode: event.code,
    projectItemName: event.name,
    lastAmount: event.guidePrice,
    inAmount: sumOfAmounts([startAmount, -outAmount]),
    startAmount,
    startAmountItems: event.income.map((share) => ({ title: share[0], ...nodeOf(share) })),
    outAmount,
    outAmountItem,
  } satisfies ProjectItemNode
}

/** Returns the amounts of a partner in a project, or undefined as long as they haven't been computed. */
export function partnerAmountOf({ events, settlements, bad, bonusReserve, transferReason }: PartnerProject) {
  // An empty list means not computed yet, which callers must tell apart from amounts of zero.
  if (!events.length) return undefined
  const itemNodes = events.map(eventNode)
  const inAmount = sumOfAmounts(itemNodes.map((node) => node.inAmount))
  // Settlements are added up as percentages and applied once to the net income: 40 and 20 settle
  // 60 per cent of it.
  const percent = sumOfAmounts(settlements.map((settlement) => settlement.percent))
  // The transfer is found by the beginning of the income title, so renaming such a share drops it
  // from `transferAmount`. It keeps its sign, as in -1800, and is already part of `startAmount`.
  // With no settlements the percentage is shown as an empty text.
  return {
    inAmount,
    outAmount: sumOfAmounts(itemNodes.map((node) => node.outAmount)),
    startAmount: sumOfAmounts(itemNodes.map((node) => node.startAmount)),
    settleAmount: shareOf(inAmount, percent),
    settlePercent: percent ? `${percent}%` : '',
    badAmount: bad,
    transferAmount: sumOf(events.flatMap(({ income }) => income).filter(([title]) => title.startsWith('划拨'))),
    transferAmountDesc: transferReason,
    bonusReserveAmount: bonusReserve,
    itemNodes,
  } satisfies PartnerProjectAmount
}

export function costDetailOf(event: PartnerEvent): PartnerOutAmountDetail {
  const { resourceAmount, serviceAmount, tempAmount } = costsOf(event)
  const direct = sumOfAmounts([resourceAmount, serviceAmount])
  // `partnerTempOutAmount` holds the own partner's part of the further costs, whereas
  // `tempOutAmount` covers all partners. An event without resources gets no resource node, but the
  // service node is present even if its list is empty.
  return {
    totalOutAmount: sumOfAmounts([direct, tempAmount]),
    partnerTotalServiceResourceOutAmount: direct,
    partnerTempOutAmount: tempAmount,
    tempOutAmount: sumOf(event.extras.flatMap(({ shares }) => shares)),
    serviceResourceOutAmountDetails: [
      {
        resourceNode: event.resources.length
          ? {
              outAmount: resourceAmount,
              subNodes: event.resources.map(([nodeName, totalNumText, unitAmountText, outAmount]) => ({
                nodeName,
                content: { totalNumText, unitAmountText, outAmount },
              })),
            }
          : undefined,
        serviceNode: { outAmount: serviceAmount, subNodes: event.services.map(serviceNode) },
      },
    ],
    tempOutAmounts: event.extras.map(({ title, shares, remark, images }) => ({
      title,
      remark,
      images,
      details: shares.map((share) => ({ partnerName: share[0], amount: nodeOf(share) })),
    })),
  }
}

function serviceNode(item: ServiceItem): ServiceCost {
  // One entry by partner is enough to mark the whole service with 9. A service without lines gets
  // 1 and empty details.
  const byPartner = item.lines.some((line) => !Array.isArray(line))
  const details = item.lines.map((line) =>
    Array.isArray(line) ? linesOf([line])[0] : { partnerName: line.partnerName, details: linesOf(line.lines) },
  )
  return { nodeName: item.name, nodeSubType: byPartner ? 9 : 1, content: { outAmount: costOf(item), details } }
}
