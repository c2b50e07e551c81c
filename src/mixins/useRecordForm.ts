import { type Reactive, reactive, ref } from 'vue'
import { copy } from './copy'
import { mergeLoaded } from './mergeLoaded'
import type { RecordState } from './recordState'
import { type Change, useChange } from './useChange'
import { useRecord } from './useRecord'

interface RecordFormOptions<Form> {
  /** The fields of a new record. */
  blank: () => Form
  /** Left out for a record that is new; an answer without `data` means the same. */
  load?: () => Promise<{ data?: Partial<Form> | null }>
}

/**
 * The form of a stored record: it loads, edits a copy, saves and loads again. Nothing is sent before the record
 * has come, and an answer that comes late leaves alone what was typed meanwhile.
 */
export function useRecordForm<Form extends object>({ blank, load: ask }: RecordFormOptions<Form>) {
  const form = reactive(blank()) as Reactive<Form>
  const inStep = blank()
  const { change } = useChange()
  const loading = ask && useRecord(ask, { take: (loaded) => loaded && mergeLoaded(form as Form, inStep, loaded) })
  const state = loading?.state ?? ref<RecordState>('ready')
  const load = loading?.load ?? (() => Promise.resolve(true))

  /** Sends a copy of the form. Unless the page leaves, opens another one or says `reload: false`, the record is loaded again. */
  async function save<Answer>(options: Omit<Change<Form, Answer>, 'send' | 'reload'> & { reload?: Change<Form, Answer>['reload'] | false }): Promise<boolean> {
    if (state.value !== 'ready') return false
    const staysHere = !options.leave && !options.open
    return change<Form, Answer>({
      ...options,
      send: form as Form,
      changed(answer, sent) {
        Object.assign(inStep, copy(sent))
        options.changed?.(answer, sent)
      },
      reload: options.reload === false ? undefined : options.reload ?? (staysHere && loading ? load : undefined),
    })
  }

  /** Puts back what was last loaded or saved. */
  const reset = () => void Object.assign(form, copy(inStep))

  return { form, state, load, save, reset }
}
