/*
 * Divides the calls of a market order among telephonists. A call is a household of the order
 * together with one of its phones; who holds it is kept apart from it, as a record in
 * `allocatedCalls`. The count, the page and the allocation itself all select their calls through
 * `found`, so the same search form gives the same calls in all three. The figures per telephonist
 * and the rows look up the holder again on each request, so they show an allocation as soon as it
 * is made.
 */
import type { AllocatedCallRow, CallAllocation, CallAllocationSearch, TelephonistEntry } from '@/common/api/callAllocation'
import type { PageOfRows } from '@/common/utils/request'
import { outcomeTexts } from '@/features/canvass/visitOutcomes'
import { maskPhone } from '../../records/account/users'
import { limitReached } from '../../records/calls/callLimits'
import { allocatedCalls, callsOf, type OrderCall } from '../../records/calls/orderCalls'
import { fits, isAmong, isMeant, shareOut } from '../../records/calls/sharing'
import { telephonists } from '../../records/calls/telephonists'
import { ownerNames } from '../../records/communities/households'
import { orderByCode } from '../../records/market/orders'
import { pageOf, service, type Call } from '../../service'

/**
 * The index is the status of the call, so the order of the texts matters.
 */
const statusTexts = ['', '未参会', '已参会未投票', '已投票']
const wrongNumber = 310
/** Results after which a house may be asked once more: it took no ballot, wanted a call later, or refused to prove its ownership. */
const openResults = [102, 305, 314]

/**
 * Counts by exact phone, so a house with two numbers has a separate count for each of them.
 * Contacts of another visit type than 1 don't count as calls.
 */
const timesCalled = ({ contacts, phone }: OrderCall) =>
  contacts.filter(({ visitType, calledPhone }) => visitType === 1 && calledPhone === phone).length
/**
 * The mark belongs to the number that was dialled: another number of the same house isn't wrong
 * because of it.
 */
const isWrong = ({ contacts, phone }: OrderCall) =>
  contacts.some(({ result, calledPhone }) => result === wrongNumber && calledPhone === phone)
/**
 * `limitReached` gives a refusal text, which becomes a plain flag here. A call without an elector
 * has no limit to reach.
 */
const isAtLimit = ({ elector, phone }: OrderCall) => Boolean(elector && limitReached(elector, phone))
/**
 * Reads the last contact whatever its phone or type, unlike `timesCalled`. A call without contacts
 * gives 0.
 */
const lastResult = ({ contacts }: OrderCall) => contacts.at(-1)?.result ?? 0

/**
 * Goods code, customer code and phone together identify an allocation. The stored record itself is
 * returned, and the allocation route relies on that to change its holder.
 */
const allocationOf = (goodsCode: string, { household, phone }: OrderCall) =>
  allocatedCalls.find((call) => call.goodsCode === goodsCode && call.custCode === household.custCode && call.phone === phone)

/**
 * A call must meet every condition; an empty remark, a missing area bound or an empty `callTime`
 * sets none. Both area bounds are inclusive. `callTime` asks for an exact number: 2 leaves out a
 * phone that was called three times. The `holder!` relies on the `allocationFlag` condition before
 * it, which has to turn away unassigned calls when the flag is 1, so keep that order.
 */
function matches(call: OrderCall, asked: CallAllocationSearch): boolean {
  const { household, phone, contacts, status, overseeNoPass } = call
  const holder = allocationOf(asked.assignCode, call)?.userCode
  return (
    isMeant(household, phone, asked) &&
    (!asked.remarks.trim() || contacts.some(({ remark = '' }) => remark.includes(asked.remarks.trim()))) &&
    household.buildArea >= Number(asked.minBuildArea ?? 0) &&
    household.buildArea <= Number(asked.maxBuildArea ?? Infinity) &&
    isAmong(asked.voterStatus, status) &&
    isAmong(asked.visitResultList, lastResult(call)) &&
    (asked.assignFlag !== 1 || openResults.includes(lastResult(call))) &&
    (asked.overseeStatus !== 2 || overseeNoPass) &&
    fits(asked.mistakePhoneFlag, !isWrong(call)) &&
    fits(asked.callLimit, !isAtLimit(call)) &&
    fits(asked.allocationFlag, Boolean(holder)) &&
    (asked.allocationFlag !== 1 || isAmong(asked.telUserCodeList, holder!)) &&
    fits(asked.callType, !timesCalled(call)) &&
    (!asked.callTime || timesCalled(call) === Number(asked.callTime))
  )
}

const found = (asked: CallAllocationSearch) => callsOf(orderByCode(asked.assignCode)).filter((call) => matches(call, asked))

/**
 * Looks up the holder for the order being shown. `telOpName` stays undefined while nobody holds
 * the call.
 */
function rowOf(call: OrderCall, goodsCode: string): AllocatedCallRow {
  const { household, phone, status } = call
  const holder = allocationOf(goodsCode, call)?.userCode
  return {
    house: household.houseName,
    buildArea: household.buildArea,
    name: ownerNames(household),
    phone: maskPhone(phone),
    statusMsg: statusTexts[status],
    callTimes: timesCalled(call),
    callLimitFlag: isAtLimit(call),
    telOpName: telephonists.find(({ userCode }) => userCode === holder)?.nick,
    lastVisitResultMsg: outcomeTexts[lastResult(call)],
  }
}

export default service({
  'GET /cs/assign/tel/user/get': ({ query }): TelephonistEntry[] => {
    const order = orderByCode(query.assignCode)
    const calls = callsOf(order)
    return telephonists.map((telephonist) => {
      const held = calls.filter((call) => allocationOf(order.code, call)?.userCode === telephonist.userCode)
      // A telephonist who holds five calls, two of them already made, gets a `noCallCount` of 3
      // and a `totalCount` of 5.
      return { ...telephonist, noCallCount: held.filter((call) => !timesCalled(call)).length, totalCount: held.length }
    })
  },

  'POST /cs/assign/allocation/count/get': ({ body }: Call<CallAllocationSearch>) => found(body).length,

  'POST /cs/assign/allocation/page': ({ body }: Call<CallAllocationSearch>): PageOfRows<AllocatedCallRow> => {
    // The page is cut before the rows are built, so names, limits and holders are worked out only
    // for the calls shown.
    const page = pageOf(found(body), body)
    return { ...page, data: page.data.map((call) => rowOf(call, body.assignCode)) }
  },

  // Calls that are already assigned get a new telephonist.
  'POST /cs/assign/call/allocation': ({ body }: Call<CallAllocation>) => {
    // `found` has finished its list before the first call is handed out, so a changed holder can't
    // alter which calls take part, even when the search filters by holder.
    shareOut(found(body), body.callerAllocationDetailList, (call, userCode) => {
      const held = allocationOf(body.assignCode, call)
      // Changing the record in place keeps one record for each call. `allocationOf` returns the
      // first match, so a second record for the same call would have no effect.
      if (held) held.userCode = userCode
      else allocatedCalls.push({ goodsCode: body.assignCode, custCode: call.household.custCode, phone: call.phone, userCode })
    })
  },
})
