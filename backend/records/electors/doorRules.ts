import type { OfflineAdvancedConfig } from '@/common/api/channelSettings'
import { collection } from '../../collection'

/** How the owners of an activity are canvassed at their doors. */
export const doorRules = collection<OfflineAdvancedConfig & { activityCode: string }>(() => [
  { activityCode: 'VS1201', checkJoinCode: true, syncSubjectButton: 1 },
])
