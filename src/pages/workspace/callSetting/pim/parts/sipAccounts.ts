import { findSipAccounts, type SipAccount, type SipDisplayNumber } from '@/common/api/callSettings'
import { alike } from '@/common/utils/copy'
import { cannotTell } from '@/mixins/saving/attempts'

export const seats = [
  { label: '软件版坐席', value: 6 },
  { label: '网页版坐席', value: 8 },
]

interface SearchType {
  short: string
  name: string
  hint: string
  /** Marks the search by nickname, for which the request has a field of its own. */
  byNick?: boolean
}

export const searchTypes: SearchType[] = [
  { short: '按昵称', name: '话务员昵称', hint: '请输入话务员昵称', byNick: true },
  { short: '按外显', name: '外显号码', hint: '请输入外显号码' },
  { short: '按账号', name: 'SIP账号', hint: '请输入SIP账号' },
  { short: '按归属地', name: '归属地', hint: '请输入号码归属地' },
  { short: '按排班', name: '排班批次', hint: '请输入排班批次' },
]

export const textSearched = ({ byNick }: SearchType, text: string) =>
  byNick ? { telNick: text, search: '' } : { telNick: '', search: text }

/** Returns a line with the known details of a display number, such as its city and the calls of the day. */
export const aboutNumber = (number: SipDisplayNumber): string =>
  [
    number.exclusiveOrg && `【${number.exclusiveOrg}专属】`,
    number.cityName,
    number.phoneRelateAccountCount !== undefined && `关联话务员：${number.phoneRelateAccountCount}个`,
    number.dayCallTime !== undefined && `当日拨打次数：${number.dayCallTime}`,
    number.schedulingBatch && `号码批次：${number.schedulingBatch}`,
    number.sipLine && `号码线路：${number.companyName ?? ''}`,
    number.companyProvide && `归属运营商：${number.companyProvide}`,
    number.authInfo && `认证名称：${number.authInfo}`,
  ]
    .filter(Boolean)
    .join('　')

/** Loads the present state of an account. Returns undefined if the account doesn't exist. */
export async function presentAccount(account: string): Promise<SipAccount | undefined> {
  const { accounts, isWhole } = await findSipAccounts(account)
  const found = accounts.find((other) => alike(other.account, account))
  if (!found && !isWhole) throw cannotTell
  return found
}

/** Returns nickname and phone number of the telephonist to whom the account belongs now, or an empty text. */
export async function presentTelephonist(account: string): Promise<string | undefined> {
  const found = await presentAccount(account)
  if (!found) throw cannotTell
  return found.telOperInfo
}
