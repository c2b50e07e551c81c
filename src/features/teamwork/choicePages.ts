import type { StaffTag } from '@/common/api/nodeContents'
import type { MemberRef } from '@/common/api/teamworkProjects'
import { handBack, handOver } from '@/runtime'
import type { ChosenScope } from './visibility'

/**
 * Connects a page on which the user chooses something with the page that asks for the choice. The chooser starts with the present
 * choice and returns the new one, both under the same key. If the user leaves the chooser without a choice, nothing is returned.
 */
function choicePage<Choice>(key: string) {
  const present = handOver<Choice>(key)
  const answer = handBack<Choice>(key)
  return {
    /** Asks for a choice. Call right before the chooser opens. */
    ask(choice?: Choice): void {
      answer.ask()
      present.put(choice)
    },
    /** Receives the new choice. For the setup of the page that asks. */
    onAnswer: answer.onAnswer,
    /** Returns the present choice. For the setup of the chooser. */
    take: present.take,
    /**
     * Returns the new choice to the page that asks. Uses `put`, because a choice stored by `update` would be removed when the chooser
     * closes.
     */
    answer: present.put,
  }
}

export const scopeChoice = choicePage<ChosenScope>('visibility_selection')
export const memberChoice = choicePage<MemberRef[]>('MemberSelectData')
export const tagChoice = choicePage<StaffTag[]>('TagSelectData')

/** Kinds of records whose scope is saved as soon as the user has chosen it, without a form: a published log, or a schedule. */
export type ScopedKind = 'logItem' | 'schedule'
export const recordToScope = {
  logItem: handOver<{ code: string }>('visibility_action_form_logItem'),
  schedule: handOver<{ code: string }>('visibility_action_form_schedule'),
}
