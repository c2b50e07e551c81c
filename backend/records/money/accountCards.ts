import type { AccountCard } from '@/common/api/ams'
import { collection } from '../../collection'
import { accounts, type Volunteer } from '../orders/volunteers'

/** An account to which points are paid out. A user has at most one default account. */
export interface OwnAccountCard extends AccountCard {
  userCode: string
}

const card = ({ opCode: userCode, name: contactName, phone }: Volunteer, number: number, given: Partial<AccountCard>): OwnAccountCard => ({
  userCode,
  code: `AC${userCode.slice(2)}${number}`,
  cardType: 2,
  bankCode: '',
  bankName: '',
  openBank: '',
  cardNum: phone,
  isDefault: false,
  contactName,
  contactPhone: phone,
  ...given,
})

/** Accounts of all users. The first login has accounts of every kind; the second login and volunteers without a login have one. */
export const accountCards = collection<OwnAccountCard>(() =>
  accounts().flatMap((person) => {
    if (person.opCode === 'OP1001') {
      return [
        card(person, 1, { isDefault: true }),
        card(person, 2, { cardNum: 'jianing.shen@example.com' }),
        card(person, 3, {
          cardType: 3,
          bankCode: 'ICBC',
          bankName: '中国工商银行',
          openBank: '杭州湖墅支行',
          cardNum: '6222 0212 0200 1234 567',
        }),
        card(person, 4, { cardType: 1, cardNum: 'shenjianing_hz' }),
      ]
    }
    return person.opCode === 'OP1002' || person.opCode >= 'OP5' ? [card(person, 1, { isDefault: true })] : []
  }),
)
