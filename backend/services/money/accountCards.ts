/*
 * Manages the accounts on which a user receives money. Lookups go through `own`, so a card of
 * another user counts as not found. Creating and updating share `store`, which checks the input
 * and then writes it.
 */
import type { AccountCard, Bank } from '@/common/api/ams'
import { accountCards } from '../../records/money/accountCards'
import { banks } from '../../records/money/banks'
import { fail, service, type Call } from '../../service'

const own = ({ user }: Pick<Call, 'user'>) => accountCards.filter(({ userCode }) => userCode === user.opCode)
const cardOf = (call: Call, code: unknown) => own(call).find((card) => card.code === code) ?? fail('收款账户不存在')

/**
 * Fails before anything is changed if a required field is empty. Only the listed fields are
 * copied, so an update can't move a card to another code or user.
 */
function store(call: Call<AccountCard>, card: AccountCard) {
  const { cardType, bankCode, bankName, openBank, cardNum, isDefault, contactName, contactPhone } = call.body
  if (!cardNum || !contactName || !contactPhone) fail('请填写完整的收款账户信息')
  // This must come before the assignment: on an update `card` is among the own cards too and would
  // lose its mark again.
  if (isDefault) for (const other of own(call)) other.isDefault = false
  Object.assign(card, { cardType, bankCode, bankName, openBank, cardNum, isDefault, contactName, contactPhone })
}

let lastCard = 0

export default service({
  'GET /ams/bank/list': (): Bank[] => banks,
  'GET /ams/account/card/list': (call): AccountCard[] => own(call),
  'GET /ams/account/card/detail': (call): AccountCard => cardOf(call, call.query.code),
  'POST /ams/account/card/update': (call: Call<AccountCard>) => store(call, cardOf(call, call.body.code)),

  'POST /ams/account/card/create': (call: Call<AccountCard>) => {
    // `code` and `userCode` follow the spread and so win over the body. The first card of a user
    // with `opId` 7 could be AC7N1; the counter is shared by all users.
    const card = { ...call.body, code: `AC${call.user.opId}N${++lastCard}`, userCode: call.user.opCode }
    // Storing comes before pushing, so refused input leaves no card in the list.
    store(call, card)
    accountCards.push(card)
  },
})
