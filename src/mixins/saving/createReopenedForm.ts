import { copy, same } from '@/common/utils/copy'
import { outcomeOf } from '@/common/utils/requestFailures'
import { type Attempts, createAttempts } from './attempts'
import type { Change, useChange } from './useChange'
import type { ListLookUp } from './useLookUp'

interface Creation<Sent, Found, Answer = unknown> extends Pick<Change<Sent, Answer, Found>, 'replaces'> {
  /** 'askUser': no request can tell whether the record was created. */
  findOutcome: 'askUser' | ListLookUp<Sent, Found>
}

interface Form<Sent, Found, Answer> extends Creation<Sent, Found, Answer> {
  attempts: Attempts<Sent>
}

type Sending<Sent, Found, Answer> = Omit<
  Change<Sent, Answer, Found>,
  keyof Creation<Sent, Found> | 'recordKey' | 'attempts' | 'hasOwnForm' | 'failed'
> & {
  send: Sent
}

/**
 * Sends the records of a form that opens again and again on its page, above the list of these records.
 *
 * Example: the response to "甲" gets lost, and the user enters "甲" again in a newly opened form. As long as the list doesn't show "甲",
 * this is a further attempt to create the same record, since the first request may still be on its way. Once the list shows "甲", or if
 * the user enters "乙", the user means a second record.
 */
export function createReopenedForm<Sent, Found extends object, Answer = unknown>(change: ReturnType<typeof useChange>['change']) {
  /** The open form, then earlier forms with pending attempts. */
  let forms: Form<Sent, Found, Answer>[] = []

  return {
    /**
     * Starts a form. Call when the form opens. `listed`: the records that the list shows at that time. If the user enters the content
     * of a listed record again, this means a further record.
     */
    begin(creation: Creation<Sent, Found, Answer>, listed: Found[] = []): void {
      forms = forms.filter(({ attempts }) => attempts.pending().length)
      for (const { findOutcome } of forms) if (findOutcome !== 'askUser') findOutcome.leaveOut(listed)
      forms.unshift({ ...creation, attempts: createAttempts<Sent>() })
    },

    /** Sends the form. Returns true if the record was created; false: it wasn't, or the outcome is unknown. */
    async send(options: Sending<Sent, Found, Answer>): Promise<boolean> {
      const [now] = forms as [Form<Sent, Found, Answer>]
      const sent = copy(options.send)
      const isOf = ({ attempts }: Form<Sent, Found, Answer>) => attempts.pending().some(({ typed }) => same(typed, sent))
      const form = (!now.attempts.pending().length && forms.find(isOf)) || now
      const { findOutcome, replaces, attempts } = form
      return change<Sent, Answer, Found>({
        ...options,
        attempts,
        hasOwnForm: true,
        findOutcome,
        replaces,
        failed(failure) {
          // After a lost response, the next tap in the open form is a further attempt of `form`, unless the user has opened a new form
          // meanwhile.
          if (outcomeOf(failure) === 'unknown' && forms[0] === now)
            forms = [form, ...forms.filter((other) => other !== form && other !== now)]
        },
      })
    },
  }
}
