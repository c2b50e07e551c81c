import AuditPopup from '@/pages/workspace/finanical/parts/audit-popup.vue'
import type { AuditKind } from '@/pages/workspace/finanical/parts/auditKinds'
import { decides } from '../decides'
import { type Parts, realPage } from '../realPage'

/** Simulates an auditor who agrees to an application or refuses it, each in a popup of its own. */
export function audits<Field extends string>(kind: AuditKind, changes: RegExp, record: Record<Field, unknown>, field: Field) {
  const popup = (decision: 4 | 5) =>
    realPage(AuditPopup, { changes, props: { kind, application: record, decision, reload: async () => true } })
  const [agreement, refusal] = [popup(4), popup(5)]
  return decides<Parts, Field, unknown>({
    ...agreement,
    setup: () => ({ agreement: agreement.setup(), refusal: refusal.setup() }),
    record,
    field,
    open: 2,
    // While a button spins, there is nothing to tap.
    shown: (page) => !page.agreement.sending.value && !page.refusal.sending.value && 2,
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
}
