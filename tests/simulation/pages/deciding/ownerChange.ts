/*
 * Simulates the check of an owner change request, whose `submit` takes the new `checkStatus`, 2 or
 * 3, directly.
 */
import { ownerChanges } from '../../../../backend/records/communities/ownerChanges'
import ChangePage from '@/pages/workspace/manage/owner/applyCheck/detail.vue'
import { decides } from '../../decides'
import { realPage } from '../../realPage'

const request = ownerChanges.find(({ checkStatus }) => checkStatus === 1)!

export default decides({
  ...realPage(ChangePage, { changes: /change\/check$/, query: { id: String(request.id) } }),
  record: request,
  field: 'checkStatus',
  open: 1,
  // Read from the page's own copy of the request, so it tells what the user sees and not what the
  // server holds.
  shown: ({ change }) => change.checkStatus,
  decisions: [
    { to: 2, send: ({ submit }) => submit(2) },
    { to: 3, send: ({ submit }) => submit(3) },
  ],
})
