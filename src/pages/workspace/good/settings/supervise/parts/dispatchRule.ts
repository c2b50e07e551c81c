import type { SuperviseAutoDispatchConfig } from '@/common/api/channelSettings'

export const onePerson = 1
export const noRule = (): SuperviseAutoDispatchConfig => ({ autoDispatchSwitch: false, autoDispatchMode: onePerson, autoDispatchUsers: [] })

/**
 * Returns the rule to save. A merge with a colleague's edits may leave too many people: if the rule is off, none are saved; if it is
 * for one person, only the last one, whom this user has chosen.
 */
export function ruleToSave(rule: SuperviseAutoDispatchConfig): SuperviseAutoDispatchConfig {
  if (!rule.autoDispatchSwitch) return noRule()
  return rule.autoDispatchMode === onePerson ? { ...rule, autoDispatchUsers: rule.autoDispatchUsers.slice(-1) } : rule
}
