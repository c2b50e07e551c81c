import type { SupervisionTimeCycle } from '@/common/api/supervisionPlans'
import { handOver } from '@/runtime'

/** The plan that its editor opens with. */
export const editedPlan = handOver<SupervisionTimeCycle>('workspacePropertySupervisionTimeCycleEditing')
