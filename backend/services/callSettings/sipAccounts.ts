/*
 * Manages SIP seats, each tied to a display number and, if opCode is filled, to a telephonist. A
 * seat stores only these keys; rowOf and isFound look up the number and the user each time, so
 * changes to those records show at once. An empty opCode marks a free seat: new seats start with
 * it, and ending the relation restores it.
 */
import type { SipAccount, SipAccountQuery, SipDisplayNumber } from '@/common/api/callSettings'
import type { PageOfRows } from '@/common/utils/request'
import { remove } from '../../collection'
import { users } from '../../records/account/users'
import { displayNumbers } from '../../records/callSettings/displayNumbers'
import { type Seat, sipAccounts } from '../../records/callSettings/sipAccounts'
import { fail, pageOf, service, type Call } from '../../service'

const seatTexts = { 6: '软件版坐席', 8: '网页版坐席' }

/**
 * Returns the stored seat itself, so callers change the record by assigning to the result.
 */
const seatBy = (account: string) => sipAccounts.find((seat) => seat.account === account) ?? fail('SIP账号不存在')
const numberOf = ({ displayNum }: Seat) => displayNumbers.find((number) => number.displayNum === displayNum)
const telephonistOf = ({ opCode }: Seat) => users.find((user) => user.opCode === opCode)

/**
 * The displayNum of a row is a text for display, such as 100(杭州), while phone holds the bare
 * number. An unknown number leaves the brackets empty.
 */
function rowOf(seat: Seat): SipAccount {
  const [number, telephonist] = [numberOf(seat), telephonistOf(seat)]
  return {
    account: seat.account,
    password: seat.password,
    callChannelMsg: seatTexts[seat.callChannel],
    phone: seat.displayNum,
    displayNum: `${seat.displayNum}(${number?.cityName ?? ''})`,
    companyProvide: number?.companyProvide ?? '',
    telOperInfo: telephonist ? `${telephonist.nick}(${telephonist.phone})` : '',
  }
}

/**
 * The search text may be in any of the four texts, but the nick has to match as well. Blank inputs
 * match everything. A free seat counts as having an empty nick, so any real telNick leaves it out.
 */
const isFound = (seat: Seat, { search, telNick }: SipAccountQuery) => {
  const number = numberOf(seat)
  const texts = [seat.account, seat.displayNum, number?.cityName, number?.schedulingBatch]
  return texts.some((text) => text?.includes(search.trim())) && (telephonistOf(seat)?.nick ?? '').includes(telNick.trim())
}

export default service({
  'POST /cs/v2/sip/account/page': ({ body }: Call<SipAccountQuery>): PageOfRows<SipAccount> => {
    // A relateTeler of 1 keeps seats with a telephonist, another non-zero value keeps free seats,
    // and 0 or no value keeps both.
    const found = sipAccounts.filter(
      (seat) =>
        seat.callChannel === body.callChannel &&
        isFound(seat, body) &&
        (!body.relateTeler || (body.relateTeler === 1) === Boolean(seat.opCode)),
    )
    const page = pageOf(found, body, 20)
    return { ...page, data: page.data.map(rowOf) }
  },

  'POST /cs/v2/sip/account/add': ({ body }: Call<Omit<Seat, 'opCode'>>) => {
    // The account is the key by which seatBy finds a seat, so a second seat with the same account
    // could never be reached.
    if (sipAccounts.some(({ account }) => account === body.account)) fail('SIP账号已存在')
    sipAccounts.unshift({ ...body, opCode: '' })
  },

  'POST /cs/v2/sip/account/modify': ({ body }) => void (seatBy(body.account).displayNum = body.displayNum),
  'POST /cs/v2/sip/account/del': ({ body }) => remove(sipAccounts, (seat) => seat === seatBy(body.account)),

  'POST /cs/v2/sip/account/user/relate/modify': ({ body }) => {
    const telephonist = users.find(({ opCode }) => opCode === body.telUserCode) ?? fail('话务员不存在')
    // Replaces the telephonist that the seat had before, if any.
    seatBy(body.account).opCode = telephonist.opCode
  },
  'POST /cs/v2/sip/account/user/relate/del': ({ body }) => void (seatBy(body.account).opCode = ''),

  'GET /cs/v2/sip/display/num/page': ({ query }): PageOfRows<SipDisplayNumber> => {
    // Free seats don't count: a number with three seats, one of them free, gives 2.
    const usedBy = (displayNum: string) => sipAccounts.filter((seat) => seat.displayNum === displayNum && seat.opCode).length
    return pageOf(
      displayNumbers.map((number) => ({ ...number, phoneRelateAccountCount: usedBy(number.displayNum) })),
      query,
    )
  },
})
