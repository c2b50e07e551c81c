/*
 * Decides on one budget change of status 2: 4 agrees, 5 refuses with a remark. The decision is a
 * fixed prop of the popup, so each decision has its own popup.
 */
import { budgetChanges } from '../../../../../backend/records/money/budgetChanges'
import AuditPopup from '@/pages/workspace/finanical/parts/audit-popup.vue'
import { budgetAudit } from '@/pages/workspace/finanical/parts/auditKinds'
import { decides } from '../../decides'
import { realPage } from '../../realPage'

const change = budgetChanges.find(({ status }) => status === 2)!
const application = { code: change.code, communityId: change.communityId, applyYear: change.applyYear, amount: undefined }
const popup = (decision: 4 | 5) =>
  realPage(AuditPopup, { changes: /apply\/approval$/, props: { kind: budgetAudit, application, decision, reload: async () => true } })
const [agreement, refusal] = [popup(4), popup(5)]

export default decides({
  ...agreement,
  // Replaces the `setup` spread from `agreement`: both popups are set up together, and each `send`
  // picks its own. The spread `changes` pattern is the same for both.
  setup: () => ({ agreement: agreement.setup(), refusal: refusal.setup() }),
  record: change,
  field: 'status',
  open: 2,
  decisions: [
    { to: 4, send: (page) => page.agreement.confirm() },
    {
      to: 5,
      send({ refusal: { remark, confirm } }) {
        remark.value = '金额有误'
        return confirm()
      },
    },
  ],
})
