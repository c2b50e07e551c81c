import type { SuperviseAutoDispatchConfig } from '@/common/api/channelSettings'
import { storedValues } from '@/features/orders/storedValues'

export const onePerson = 1
export const severalPeople = 2
export const noRule = (): SuperviseAutoDispatchConfig => ({ autoDispatchSwitch: false, autoDispatchMode: onePerson, autoDispatchUsers: [] })

/** Turns the server's rule into the form. A missing field gets its default; a missing mode follows from the number of people. */
export function readRule(stored: Partial<SuperviseAutoDispatchConfig> | null | undefined): SuperviseAutoDispatchConfig {
  const { autoDispatchSwitch, autoDispatchUsers } = storedValues(noRule(), stored ?? {})
  return {
    autoDispatchSwitch,
    autoDispatchMode: stored?.autoDispatchMode || (autoDispatchUsers.length > 1 ? severalPeople : onePerson),
    autoDispatchUsers,
  }
}

/**
 * Returns the rule to save. If the rule is off, no people are saved. If the rule is for one person, only the last person on the list
 * is saved. Example: a colleague has replaced 甲 by 乙, and this user has replaced 甲 by 丙. The merged list is 乙, 丙; 丙 is saved.
 */
export function ruleToSave(rule: SuperviseAutoDispatchConfig): SuperviseAutoDispatchConfig {
  if (!rule.autoDispatchSwitch) return noRule()
  return rule.autoDispatchMode === onePerson ? { ...rule, autoDispatchUsers: rule.autoDispatchUsers.slice(-1) } : rule
}
