import { type Reactive, reactive, ref } from 'vue'
import { copy, shownText } from '@/common/utils/copy'
import type { Merging } from './mergeLoaded'
import { createOwnWork } from './ownWork'
import type { RecordState } from '../loading/recordState'
import { beginQuietly, useLatest, usePageTimer, useReads } from '@/runtime'
import { useBackQuestion } from './useBackQuestion'
import { type Change, useChange } from './useChange'
import { useRecord } from '../loading/useRecord'

/** Time in ms for which some servers still return the old record after a save. */
const lag = 1500

// A list of nothing but blank entries counts as empty: the schedule of a meeting leaves such a list out of a save, and the next load
// brings a blank entry back.
const looksSame = (one: unknown, other: unknown) => shownText(one, false) === shownText(other, false)

interface LoadedForm<Form> {
  data?: Partial<Form> | null
  /** Sets other data of the record that the page shows, such as photos. Not called if the record is loaded only for a save. */
  show?: () => void
}

interface RecordFormOptions<Form> extends Merging<Form> {
  /** The fields of a new record. */
  blank: () => Form
  /** Loads the record. Left out for a new record. A response without `data` also means a new record. */
  load?: () => Promise<LoadedForm<Form>>
  /** Sends the form as the user saw it, even if colleagues have edited the record since. */
  asSeen?: boolean
  /** Fields that the app sets, such as the tab that shows, or the button that sends the form. They don't count as changes of the user. */
  notEntered?: (keyof Form)[]
}

type Saving<Form, Answer, Found> = Omit<Change<Form, Answer, Found>, 'send' | 'reload'> & {
  reload?: Change<Form, Answer>['reload'] | false
}

/**
 * The form of a stored record: loads the record, edits a copy, saves the copy and loads again.
 * - Nothing is sent before the record has loaded, and a late response doesn't overwrite typed text.
 * - Right before a save the record is loaded once more, unless `asSeen` is set. Fields that this user hasn't edited are sent with the
 *   server's present values, so that no colleague's work is undone. If this load fails, they are sent as last loaded.
 * - Before the way back drops unsaved edits, the app asks.
 */
export function useRecordForm<Form extends object>({
  blank,
  load: fetchRecord,
  asSeen = false,
  notEntered,
  ...merging
}: RecordFormOptions<Form>) {
  const form = reactive(blank()) as Reactive<Form>
  const own = createOwnWork(blank(), merging)
  const { change, lock } = useChange()
  /** The record as it was last loaded, including new lines of colleagues, which an edited text takes in only at the save. */
  let latest: Partial<Form> | null | undefined
  /** Merges the server's record into the form: the user's edits stay. */
  function merge(loaded: typeof latest, isSaving = false): void {
    latest = loaded
    if (loaded) own.take(form as Form, loaded, isSaving)
  }
  const wait = usePageTimer()
  const read = useReads()
  const begin = useLatest()
  /** The record as it was before each of the last saves. Requests that are sent before `lagEnds` may still return it. */
  let formerly: Form[] = []
  let lagEnds = 0
  /**
   * Loads the record. Right after a save, a field that still has its old value gets the saved one. `isDoubtful`: the server has returned
   * other values than the saved ones, or no record yet.
   */
  async function fetchPresent() {
    const sentAt = Date.now()
    const { data, show } = await fetchRecord!()
    if (sentAt >= lagEnds) return { data, show, isDoubtful: false }
    if (!data) return { data, isDoubtful: true }
    // Fields that the last saves have changed, and that the server returns with another value.
    const unlikeSaved = (Object.keys(data) as (keyof Form)[]).filter(
      (field) => !looksSame(data[field], own.base[field]) && formerly.some((record) => !looksSame(record[field], own.base[field])),
    )
    const old = unlikeSaved.filter((field) => formerly.some((record) => looksSame(data[field], record[field])))
    const present = { ...data }
    for (const field of old) present[field] = own.base[field]
    return { data: present, show: old.length ? undefined : show, isDoubtful: unlikeSaved.length > 0 }
  }
  function take(answer: Awaited<ReturnType<typeof fetchPresent>>): void {
    const ends = lagEnds
    // After a further save, the load after that save counts.
    if (answer.isDoubtful) wait(() => ends === lagEnds && loadLate(), ends - Date.now())
    merge(answer.data)
    answer.show?.()
  }
  /**
   * Loads the record in silence. The loads of the page go on, and a failure changes nothing: the user may be in the middle of a tap. The
   * response is ignored during a save, and if the page has begun a newer load.
   */
  function loadLate(): void {
    const isLatest = begin()
    beginQuietly(() => read(fetchPresent)).then(
      (answer) => isLatest() && !lock.isSaving && beginQuietly(() => take(answer)),
      () => undefined,
    )
  }
  const loading =
    fetchRecord &&
    useRecord(
      async () => {
        begin()
        return { data: await fetchPresent() }
      },
      { take: (answer) => answer && take(answer) },
    )
  const state = loading?.state ?? ref<RecordState>('ready')
  const load = loading?.load ?? (() => Promise.resolve(true))

  /** Sends a copy of the form. Then loads the record again, unless the page closes, opens another page or passes `reload: false`. */
  async function save<Answer, Found = Answer>(options: Saving<Form, Answer, Found>): Promise<boolean> {
    if (state.value !== 'ready') return false
    if (lock.isStale) await lock.catchUp()
    return change<Form, Answer, Found>({
      ...options,
      renew:
        options.renew ??
        (fetchRecord && !asSeen
          ? own.renew(
              async () => (await fetchPresent()).data,
              (now) => merge(now, true),
            )
          : undefined),
      send: form as Form,
      changed(answer, sent) {
        formerly = [...(Date.now() < lagEnds ? formerly : []), copy(own.base)]
        lagEnds = Date.now() + lag
        own.saved(sent)
        latest = undefined
        options.changed?.(answer, sent)
      },
      reload: options.reload === false ? undefined : (options.reload ?? (loading && load)),
    })
  }

  /** Resets the form to the record as it was last loaded or saved. */
  function reset(): void {
    Object.assign(form, copy(own.base))
    merge(latest)
  }

  const isChanged = () => state.value === 'ready' && own.isChanged(form as Form, notEntered)
  useBackQuestion(isChanged)

  return { form, state, load, save, merge, reset, isChanged, saved: own.saved, wroteAnew: own.wroteAnew }
}
