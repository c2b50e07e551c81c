import type { SupervisionTimeCycle } from '@/common/api/supervisionPlans'
import { handOver } from '@/runtime'

/** Plan for the form that edits it. */
export const editedPlan = handOver<SupervisionTimeCycle>('workspacePropertySupervisionTimeCycleEditing')
