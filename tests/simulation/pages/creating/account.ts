/*
 * Fills in the account form, with the typed text as the contact name, and reads that name back
 * from the stored account cards. Card number and phone stay the same throughout.
 */
import { accountCards } from '../../../../backend/records/money/accountCards'
import AccountForm from '@/pages/order/account/create.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

export default creates({
  ...realPage(AccountForm, { changes: /card\/(create|update)/ }),
  records: accountCards,
  textOf: ({ contactName }) => contactName,
  fill: ({ form }) => Object.assign(form, { cardNum: '139', contactPhone: '139' }),
  type: ({ form }, text) => (form.contactName = text),
  send: ({ handleSave }) => handleSave(),
})
