/*
 * Simulates editing a contact in a dialog that receives the contact and a reload function by
 * props.
 */
import { contacts } from '../../../../backend/records/communities/communityRights'
import ContactDialog from '@/pages/workspace/vote/setting/modules/parts/contact-dialog.vue'
import { navigateBack } from '@/runtime'
import { edits, text } from '../../edits'
import { realPage } from '../../realPage'

const [contact] = contacts

/**
 * The dialog gets a copy of the contact, so typing in it cannot change the stored record before a
 * save.
 */
export default edits({
  ...realPage(ContactDialog, { changes: /contact\/modify$/, props: { contact: { ...contact }, reload: async () => true } }),
  records: contacts,
  code: contact!.code,
  parts: { name: text('name'), phone: text('phone') },
  // The dialog closes.
  send: async ({ save }) => (await save()) && navigateBack().then(() => true),
})
