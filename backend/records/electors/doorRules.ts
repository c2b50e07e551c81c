import type { OfflineAdvancedConfig } from '@/common/api/channelSettings'
import { collection } from '../../collection'

/** Rules for canvassing the owners of an activity at their doors. */
export const doorRules = collection<OfflineAdvancedConfig & { activityCode: string }>(() => [
  { activityCode: 'VS1201', checkJoinCode: true, syncSubjectButton: 1 },
])
