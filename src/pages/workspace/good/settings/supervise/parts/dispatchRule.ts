import type { SuperviseAutoDispatchConfig } from '@/common/api/channelSettings'

export const onePerson = 1
export const noRule = (): SuperviseAutoDispatchConfig => ({ autoDispatchSwitch: false, autoDispatchMode: onePerson, autoDispatchUsers: [] })

/** Others may have chosen people meanwhile: nobody stays chosen while it is off, and of several the last one is this user's. */
export function ruleToSave(rule: SuperviseAutoDispatchConfig): SuperviseAutoDispatchConfig {
  if (!rule.autoDispatchSwitch) return noRule()
  return rule.autoDispatchMode === onePerson ? { ...rule, autoDispatchUsers: rule.autoDispatchUsers.slice(-1) } : rule
}
