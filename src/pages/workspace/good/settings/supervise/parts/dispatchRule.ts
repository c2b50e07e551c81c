import type { SuperviseAutoDispatchConfig } from '@/common/api/channelSettings'

export const onePerson = 1
export const noRule = (): SuperviseAutoDispatchConfig => ({ autoDispatchSwitch: false, autoDispatchMode: onePerson, autoDispatchUsers: [] })

/**
 * Returns the rule to save. A merge with a colleague's edits may leave too many people. If the rule is off, no people are saved. If
 * the rule is for one person, only the last person on the list is saved, whom this user has chosen.
 */
export function ruleToSave(rule: SuperviseAutoDispatchConfig): SuperviseAutoDispatchConfig {
  if (!rule.autoDispatchSwitch) return noRule()
  return rule.autoDispatchMode === onePerson ? { ...rule, autoDispatchUsers: rule.autoDispatchUsers.slice(-1) } : rule
}
