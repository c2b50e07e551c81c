import { outcomeOf } from '@/common/utils/requestFailures'
import { type Attempts, createAttempts } from './attempts'
import { copy, same } from './copy'
import type { Change, useChange } from './useChange'
import type { ListLookUp } from './useLookUp'

interface Creation<Sent, Found, Answer = unknown> extends Pick<Change<Sent, Answer, Found>, 'replaces'> {
  /** `true`: no call of the server can tell. */
  creates: true | ListLookUp<Sent, Found>
}

interface Form<Sent, Found, Answer> extends Creation<Sent, Found, Answer> {
  about: Attempts<Sent>
}

type Sending<Sent, Found, Answer> = Omit<Change<Sent, Answer, Found>, keyof Creation<Sent, Found> | 'about' | 'hasOwnForm' | 'failed'> & {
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
      forms = forms.filter(({ about }) => about.inDoubt().length)
      for (const { creates } of forms) if (creates !== true) creates.leaveOut(listed)
      forms.unshift({ ...creation, about: createAttempts<Sent>() })
    },

    /** Answers whether it was created. */
    async send(options: Sending<Sent, Found, Answer>): Promise<boolean> {
      const [now] = forms as [Form<Sent, Found, Answer>]
      const sent = copy(options.send)
      const isOf = ({ about }: Form<Sent, Found, Answer>) => about.inDoubt().some(({ typed }) => same(typed, sent))
      const form = (!now.about.inDoubt().length && forms.find(isOf)) || now
      const { creates, replaces, about } = form
      return change<Sent, Answer, Found>({
        ...options,
        about,
        hasOwnForm: true,
        creates,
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
