/*
 * Simulates a user who accepts or refuses an offered service, moving the application from
 * `applyStatus` 2 to 3 or 4.
 */
import { applications } from '../../../../backend/records/market/applications'
import ApplyPage from '@/pages/user/order/detailNew.vue'
import { decides } from '../../decides'
import { realPage } from '../../realPage'

/**
 * The user's application must exist in the stored records with status 2, as the page is opened by
 * its code.
 */
const application = applications.find(({ opId, applyStatus }) => opId === 1001 && applyStatus === 2)!

export default decides({
  ...realPage(ApplyPage, { changes: /order\/confirm$/, query: { applyCode: application.code, status: '2' } }),
  record: application,
  field: 'applyStatus',
  open: 2,
  shown: ({ status }) => status.value,
  decisions: [
    { to: 3, send: ({ handleAccept }) => handleAccept() },
    { to: 4, send: ({ handleRefuse }) => handleRefuse() },
  ],
})
