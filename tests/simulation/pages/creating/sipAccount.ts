/*
 * Simulates creating a SIP account through the edit page opened without a query, with the account
 * itself as the typed text that identifies the stored record.
 */
import { sipAccounts } from '../../../../backend/records/callSettings/sipAccounts'
import AccountForm from '@/pages/workspace/callSetting/pim/modules/editSipAccount.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

export default creates({
  ...realPage(AccountForm, { changes: /account\/(add|modify)$/ }),
  records: sipAccounts,
  textOf: ({ account }) => account,
  // Password and display number stay the same for each account; only `account` varies.
  fill: ({ form }) => Object.assign(form, { password: 'sip-secret', displayNum: '05718883102' }),
  type: ({ form }, text) => (form.account = text),
  send: ({ save }) => save(),
  hasNames: true,
})
