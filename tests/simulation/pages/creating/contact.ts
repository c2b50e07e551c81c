/*
 * Saves contacts through the contact dialog and tells them apart by phone number, since the name
 * is always the same. After a successful save it also navigates back; a failed save returns its
 * own result and stays.
 */
import { contacts } from '../../../../backend/records/communities/communityRights'
import ContactDialog from '@/pages/workspace/vote/setting/modules/parts/contact-dialog.vue'
import { navigateBack } from '@/runtime'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

const props = { contact: { code: '', name: '', phone: '' }, reload: async () => true }

export default creates({
  ...realPage(ContactDialog, { changes: /contact\/(add|modify)$/, props }),
  records: contacts,
  textOf: ({ phone }) => phone,
  fill: ({ form }) => (form.name = '程远'),
  type: ({ form }, text) => (form.phone = text),
  // The dialog closes.
  send: async ({ save }) => (await save()) && navigateBack().then(() => true),
})
