import { type Reactive, reactive, ref } from 'vue'
import { copy } from './copy'
import type { Merging } from './mergeLoaded'
import { createOwnWork } from './ownWork'
import type { RecordState } from '../loading/recordState'
import { type Change, useChange } from './useChange'
import { useRecord } from '../loading/useRecord'

interface LoadedForm<Form> {
  data?: Partial<Form> | null
  /** Sets what else the page shows of the record, such as its photos. Not called where it is loaded only to be saved. */
  show?: () => void
}

interface RecordFormOptions<Form> extends Merging<Form> {
  /** The fields of a new record. */
  blank: () => Form
  /** Left out for a record that is new; an answer without `data` means the same. */
  load?: () => Promise<LoadedForm<Form>>
  /** What the user saw is sent, whatever others have changed since. */
  asSeen?: boolean
}

type Saving<Form, Answer, Found> = Omit<Change<Form, Answer, Found>, 'send' | 'reload'> & {
  reload?: Change<Form, Answer>['reload'] | false
}

/**
 * The form of a stored record: it loads, edits a copy, saves and loads again. Nothing is sent before the record
 * has come, and an answer that comes late leaves alone what was typed meanwhile. What this user hasn't touched is sent as it
 * is on the server by then, so that no colleague's work is undone.
 */
export function useRecordForm<Form extends object>({ blank, load: fetchRecord, asSeen = false, ...merging }: RecordFormOptions<Form>) {
  const form = reactive(blank()) as Reactive<Form>
  const own = createOwnWork(blank(), merging)
  const { change, lock } = useChange()
  /** As it came last, with what texts that are being written haven't taken in. */
  let latest: Partial<Form> | null | undefined
  function merge(loaded: typeof latest, isSaving = false): void {
    latest = loaded
    if (loaded) own.take(form as Form, loaded, isSaving)
  }
  const loading =
    fetchRecord &&
    useRecord(async () => ({ data: await fetchRecord() }), {
      take(answer) {
        merge(answer?.data)
        answer?.show?.()
      },
    })
  const state = loading?.state ?? ref<RecordState>('ready')
  const load = loading?.load ?? (() => Promise.resolve(true))

  /** Sends a copy of the form. Unless the page leaves, opens another one or says `reload: false`, the record is loaded again. */
  async function save<Answer, Found = Answer>(options: Saving<Form, Answer, Found>): Promise<boolean> {
    if (state.value !== 'ready') return false
    if (lock.isStale) await lock.catchUp()
    return change<Form, Answer, Found>({
      ...options,
      renew:
        options.renew ??
        (fetchRecord && !asSeen
          ? own.renew(
              async () => (await fetchRecord()).data,
              (now) => merge(now, true),
            )
          : undefined),
      send: form as Form,
      changed(answer, sent) {
        own.saved(sent)
        latest = undefined
        options.changed?.(answer, sent)
      },
      reload: options.reload === false ? undefined : (options.reload ?? (loading && load)),
    })
  }

  /** Puts back what was last loaded or saved. */
  function reset(): void {
    Object.assign(form, copy(own.base))
    merge(latest)
  }

  const isChanged = () => state.value === 'ready' && own.isChanged(form as Form)

  return { form, state, load, save, reset, isChanged, saved: own.saved, wroteAnew: own.wroteAnew }
}
