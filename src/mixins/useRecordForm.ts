import { type Reactive, reactive, ref } from 'vue'
import { copy } from './copy'
import { type EntryKeys, mergeLoaded } from './mergeLoaded'
import type { RecordState } from './recordState'
import { type Change, useChange } from './useChange'
import { useRecord } from './useRecord'

interface LoadedForm<Form> {
  data?: Partial<Form> | null
  /** Sets what else the page shows of the record, such as its photos. Not called where it is loaded only to be saved. */
  show?: () => void
}

interface RecordFormOptions<Form> {
  /** The fields of a new record. */
  blank: () => Form
  /** Left out for a record that is new; an answer without `data` means the same. */
  load?: () => Promise<LoadedForm<Form>>
  /** Lists that several people fill: each adds and takes away entries of his own. */
  lists?: EntryKeys<Form>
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
export function useRecordForm<Form extends object>({ blank, load: ask, lists, asSeen = false }: RecordFormOptions<Form>) {
  const form = reactive(blank()) as Reactive<Form>
  const inStep = blank()
  const { change, lock } = useChange()
  const merge = (loaded?: Partial<Form> | null) => loaded && mergeLoaded(form as Form, inStep, loaded, lists)
  const loading =
    ask &&
    useRecord(async () => ({ data: await ask() }), {
      take(answer) {
        merge(answer?.data)
        answer?.show?.()
      },
    })
  const state = loading?.state ?? ref<RecordState>('ready')
  const load = loading?.load ?? (() => Promise.resolve(true))

  async function renew(sent: Form): Promise<Form> {
    const { data } = await ask!()
    if (!data) return sent
    mergeLoaded(sent, copy(inStep), data, lists)
    merge(data)
    return sent
  }

  /** Sends a copy of the form. Unless the page leaves, opens another one or says `reload: false`, the record is loaded again. */
  async function save<Answer, Found = Answer>(options: Saving<Form, Answer, Found>): Promise<boolean> {
    if (state.value !== 'ready') return false
    if (lock.isStale) await lock.catchUp()
    return change<Form, Answer, Found>({
      renew: ask && !asSeen ? renew : undefined,
      ...options,
      send: form as Form,
      changed(answer, sent) {
        Object.assign(inStep, copy(sent))
        options.changed?.(answer, sent)
      },
      reload: options.reload === false ? undefined : (options.reload ?? (loading && load)),
    })
  }

  /** Puts back what was last loaded or saved. */
  const reset = () => void Object.assign(form, copy(inStep))

  return { form, state, load, save, reset }
}
