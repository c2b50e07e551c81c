import type { StaffTag } from '@/common/api/nodeContents'
import type { MemberRef } from '@/common/api/teamworkProjects'
import { handBack, handOver } from '@/runtime'
import type { ChosenScope } from './visibility'

/**
 * A page on which something is chosen: it starts from the present choice and gives back the new one, both under one key.
 * Left without a choice, it answers nothing.
 */
function choicePage<Choice>(key: string) {
  const present = handOver<Choice>(key)
  const answer = handBack<Choice>(key)
  return {
    /** Just before the page is opened. */
    ask(choice?: Choice): void {
      answer.ask()
      present.put(choice)
    },
    /** For the setup of the page that asks. */
    onAnswer: answer.onAnswer,
    /** For the setup of the page itself. */
    take: present.take,
    /** As a further record, since that which the page has taken goes with it. */
    answer: present.put,
  }
}

export const scopeChoice = choicePage<ChosenScope>('visibility_selection')
export const memberChoice = choicePage<MemberRef[]>('MemberSelectData')
export const tagChoice = choicePage<StaffTag[]>('TagSelectData')

/** Whose scope is changed at once: a published log or a schedule. */
export type ScopedKind = 'logItem' | 'schedule'
export const recordToScope = {
  logItem: handOver<{ code: string }>('visibility_action_form_logItem'),
  schedule: handOver<{ code: string }>('visibility_action_form_schedule'),
}
