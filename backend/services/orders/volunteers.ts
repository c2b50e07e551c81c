/*
 * Manages who works on an order and in which service channels. Channels reach a person in two
 * ways: an application that is checked and granted, or a direct allotment, which is also noted as
 * a dispatch of the user who made it. A separate call sets a person's channels outright. The lists
 * join these rows with the accounts by `opId`, while the calls name people by `opCode`, so codes
 * are resolved first. The workload call stands apart and sums inspection results per person.
 */
import type { EvalWorkload } from '@/common/api/evalProjects'
import { goodsTypes } from '@/common/api/serviceChannelKinds'
import type {
  ApplyCheck,
  DispatchHistoryEntry,
  PersonChannel,
  ServiceWorkUser,
  VolunteerAccount,
  VolunteerApply,
} from '@/common/api/volunteers'
import type { PageOfRows } from '@/common/utils/request'
import { checkItemByCode } from '../../records/inspection/checkItems'
import { inspectionResults } from '../../records/inspection/results'
import { applications, applyStatusTexts, grantedIn } from '../../records/market/applications'
import { channelNames, orderByCode } from '../../records/market/orders'
import { work } from '../../records/market/work'
import { addChannels, setChannels } from '../../records/orders/assignments'
import { dispatches, noteDispatch } from '../../records/orders/dispatches'
import { accounts, type Volunteer } from '../../records/orders/volunteers'
import { fail, pageOf, service, type Call } from '../../service'

/**
 * Expects an account for each `opId` in the records. Without one the result is undefined, and
 * reading its name or phone throws.
 */
const accountOf = (opId: number) => accounts().find((account) => account.opId === opId)!
/**
 * For codes that come from a call, so an unknown one ends in a failure message.
 */
const accountByCode = (code: unknown) => accounts().find(({ opCode }) => opCode === code) ?? fail('用户不存在')
/**
 * An empty search matches everyone, because each text includes the empty text. Spaces around the
 * search are ignored.
 */
const isCalled = ({ name, phone }: Volunteer, search = '') => name.includes(search.trim()) || phone.includes(search.trim())

/**
 * Merges both lists into one ordered list: channels [3] with invalid [1] give 1 as not valid, then
 * 3 as valid. `sort()` without a comparator orders by text, which equals numeric order as long as
 * channel numbers have one digit. The spread makes a new array, so the stored lists keep their
 * order.
 */
const inWords = (channels: number[], invalid: number[] = []): PersonChannel[] =>
  [...channels, ...invalid].sort().map((value) => ({ value, label: channelNames[value], valid: !invalid.includes(value) }))

/**
 * Each channel must have a name in `channelNames`. An empty array passes, which the change call
 * needs in order to take all channels back.
 */
function checkChannels(channels: unknown): void {
  if (!Array.isArray(channels) || !channels.every((type) => channelNames[type])) fail('服务类型不存在')
}

export default service({
  'GET /order/service/work/user/list': ({ query }): PageOfRows<ServiceWorkUser> => {
    const { code: goodsCode, goodsType, superCode } = orderByCode(query.goodsCode)
    // A channel of 0 or a missing one turns the filter off. With a channel given, only current
    // channels count, so a person who merely held it before is not found.
    const channel = Number(query.serviceChannel)
    const found = work.filter((row) => row.goodsCode === goodsCode && (!channel || row.channels.includes(channel)))
    // The account is attached before the search, because the work rows hold no name or phone.
    const people = found.map((row) => ({ ...row, account: accountOf(row.opId) })).filter(({ account }) => isCalled(account, query.search))
    return pageOf(
      people.map(({ account, channels, formerChannels, doneTime }) => ({
        userCode: account.opCode,
        userName: account.name,
        userPhone: account.phone,
        doneTime,
        channels: inWords(channels, formerChannels),
        assignCode: goodsType === goodsTypes.inspection ? superCode : undefined,
      })),
      query,
    )
  },

  'GET /order/service/apply/user/list': ({ query }): PageOfRows<VolunteerApply> => {
    const { code: goodsCode } = orderByCode(query.goodsCode)
    const status = Number(query.applyStatus)
    // Newest application first. `filter` has already made a new array, so the sort leaves the
    // shared `applications` in their own order.
    const found = applications
      .filter(
        (row) => row.goodsCode === goodsCode && (!status || row.applyStatus === status) && isCalled(accountOf(row.opId), query.search),
      )
      .sort((one, other) => other.applyTime.localeCompare(one.applyTime))
    // Refused channels are listed along with the granted ones but marked as not valid, so the
    // applicant's whole request stays visible.
    return pageOf(
      found.map(({ code, opId, applyStatus, applyTime, feedback, channels, refused }) => ({
        code,
        applyStatus,
        applyStatusText: applyStatusTexts[applyStatus],
        applyTime,
        feedback,
        userName: accountOf(opId).name,
        userPhone: accountOf(opId).phone,
        channels: inWords(grantedIn({ channels, refused }), refused),
      })),
      query,
      20,
    )
  },

  'POST /order/service/order/check': ({ body }: Call<ApplyCheck>) => {
    const application = applications.find(({ code }) => code === body.applyCode) ?? fail('申请不存在')
    // An application can be decided once: status 1 means that it still waits, and the assignment
    // below moves it on.
    if (application.applyStatus !== 1) fail('该申请已处理，请刷新后重试')
    const { opId, goodsCode, channels } = application
    // Only channels that were applied for can be granted. With [1, 3] applied for and [1, 2] sent
    // at `checkStatus` 3, `granted` is [1] and `refused` becomes [3]. Under another status nothing
    // is granted and all channels are refused.
    const granted = body.checkStatus === 3 ? channels.filter((type) => body.serviceChannels.includes(type)) : []
    // Runs before the application is changed, so after this failure it can still be checked again.
    if (body.checkStatus === 3 && !granted.length) fail('至少通过一个服务申请')
    Object.assign(application, {
      applyStatus: body.checkStatus,
      feedback: body.feedback,
      refused: channels.filter((type) => !granted.includes(type)),
    })
    if (granted.length) addChannels(opId, goodsCode, granted)
  },

  'POST /order/service/channel/change': ({ body }: Call<{ goodsCode: string; userCode: string; serviceChannels: number[] }>) => {
    checkChannels(body.serviceChannels)
    // The list sent is handed over as the person's complete set for this order, unlike
    // `addChannels`, which is given only the channels to add.
    setChannels(accountByCode(body.userCode).opId, orderByCode(body.goodsCode).code, body.serviceChannels)
  },

  'POST /order/service/order/allot': ({ body, user }: Call<{ goodsCode: string; userCodes: string[]; serviceChannels: number[] }>) => {
    checkChannels(body.serviceChannels)
    const { code: goodsCode } = orderByCode(body.goodsCode)
    // `map` resolves all codes before the loop starts, so one unknown code fails the call before
    // anyone has received a channel.
    for (const { opId, opCode } of body.userCodes.map(accountByCode)) {
      addChannels(opId, goodsCode, body.serviceChannels)
      // Notes one dispatch per person and channel: two people with three channels make six
      // entries.
      for (const channel of body.serviceChannels) noteDispatch(user.opId, channel, opCode)
    }
  },

  'GET /order/user/dispatchhistory/list': ({ query, user }): PageOfRows<DispatchHistoryEntry> => {
    // Shows a user only their own dispatches. The names are looked up here, before the search,
    // because the stored entries hold just the user's code.
    const own = dispatches
      .filter(({ opId }) => opId === user.opId)
      .map(({ channel, userCode }) => ({
        serviceChannel: channel,
        serviceChannelText: channelNames[channel],
        dispatchUserCode: userCode,
        dispatchUserName: accountByCode(userCode).name,
      }))
    return pageOf(
      own.filter(({ dispatchUserName }) => dispatchUserName.includes(query.search ?? '')),
      query,
    )
  },

  'GET /sec/ma/volunteer/get': ({ query }): VolunteerAccount[] =>
    accounts()
      .filter(({ name, phone }) => phone === query.search || name === query.search)
      .map(({ opCode, name, phone }) => ({ code: opCode, nick: name, phone })),

  'POST /eval/assign/workstatistic/list': ({ body }): EvalWorkload[] => {
    const results = inspectionResults.filter(({ assignCode }) => assignCode === body.assignCode)
    // The results name people by `doneUserName`, so the set yields one row per name, in the order
    // in which the names first appear.
    return [...new Set(results.map(({ doneUserName }) => doneUserName))].flatMap((name) => {
      const userCode = accounts().find((account) => account.name === name)?.opCode
      // `flatMap` drops the empty array, so a name without an account leaves no row.
      if (!userCode) return []
      const details: NonNullable<EvalWorkload['details']> = []
      for (const { assignDataCode } of results.filter(({ doneUserName }) => doneUserName === name)) {
        // An item without a score weighs 1. A score of 0 stays 0, as the default applies only to
        // undefined.
        const { name: assignDataName, score = 1 } = checkItemByCode(body.assignCode, assignDataCode)
        // Results are merged by item name, not by code. Two results for items of the same name
        // with scores 2 and 3 give one entry with `num` 2 and `weight` 5.
        const known = details.find((entry) => entry.assignDataName === assignDataName)
        if (known) Object.assign(known, { num: known.num + 1, weight: known.weight + score })
        else details.push({ assignDataName, num: 1, weight: score })
      }
      const sum = (field: 'num' | 'weight') => details.reduce((total, entry) => total + entry[field], 0)
      return [{ userCode, totalNum: sum('num'), totalWeight: sum('weight'), details }]
    })
  },
})
