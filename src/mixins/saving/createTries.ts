import { outcomeOf } from '@/common/utils/requestFailures'
import { type Attempts, createAttempts } from './attempts'
import { copy, same } from './copy'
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
 * For a form that opens again and again on its page, above the list of what it creates. Who enters the same after a lost answer
 * means that one, as long as the list doesn't show it: it may still be on its way. Anything else is new then, and no correction.
 */
export function createTries<Sent, Found extends object, Answer = unknown>(change: ReturnType<typeof useChange>['change']) {
  /** As they were opened. Those with nothing in doubt are done. */
  let forms: Form<Sent, Found, Answer>[] = []

  return {
    /** The form opens. `listed`: what the user sees by then; whoever enters that once more wants another one. */
    begin(creation: Creation<Sent, Found, Answer>, listed: Found[] = []): void {
      forms = forms.filter(({ attempts }) => attempts.inDoubt().length)
      for (const { findOutcome } of forms) if (findOutcome !== 'askUser') findOutcome.leaveOut(listed)
      forms.unshift({ ...creation, attempts: createAttempts<Sent>() })
    },

    /** Answers whether it was created. */
    async send(options: Sending<Sent, Found, Answer>): Promise<boolean> {
      const [now] = forms as [Form<Sent, Found, Answer>]
      const sent = copy(options.send)
      const isOf = ({ attempts }: Form<Sent, Found, Answer>) => attempts.inDoubt().some(({ typed }) => same(typed, sent))
      const form = (!now.attempts.inDoubt().length && forms.find(isOf)) || now
      const { findOutcome, replaces, attempts } = form
      return change<Sent, Answer, Found>({
        ...options,
        attempts,
        hasOwnForm: true,
        findOutcome,
        replaces,
        failed(failure) {
          // From now on the open form corrects that one. The user may have closed it, and opened it anew.
          if (outcomeOf(failure) === 'unknown' && forms[0] === now)
            forms = [form, ...forms.filter((other) => other !== form && other !== now)]
        },
      })
    },
  }
}
