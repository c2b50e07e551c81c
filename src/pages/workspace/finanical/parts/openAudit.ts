import type { AuditDecision } from '@/common/api/finance'
import { $authFunc } from '@/common/apps/rights'
import { openPopup } from '@/runtime'
import type { AuditedApplication, AuditKind } from './auditKinds'
import { canBeDecided } from './decisions'

/** Opens the sheet for a decision. `asked`: moment at which the application was requested. */
export async function openAudit(
  kind: AuditKind,
  application: AuditedApplication,
  decision: AuditDecision,
  asked: number,
  reload: () => Promise<unknown>,
): Promise<void> {
  if (!$authFunc(kind.app, 'audit') || !canBeDecided(application.code, asked)) return
  await openPopup(() => import('./audit-popup.vue'), { kind, application, decision, reload }, undefined)
}
