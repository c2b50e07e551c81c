/*
 * Simulates editing the displayed number of the first SIP account, whose account and original
 * number are read once, at import, and passed in the page's query.
 */
import { sipAccounts } from '../../../../backend/records/callSettings/sipAccounts'
import AccountForm from '@/pages/workspace/callSetting/pim/modules/editSipAccount.vue'
import { edits, text } from '../../edits'
import { realPage } from '../../realPage'

const { account, displayNum: phone } = sipAccounts[0]

export default edits({
  ...realPage(AccountForm, { changes: /account\/modify$/, query: { type: 'edit', account, phone } }),
  records: sipAccounts,
  code: account,
  parts: { number: text('displayNum') },
  send: ({ save }) => save(),
})
