/*
 * Simulates changing which services a person provides, from a list of people and a dialog.
 * `wanted` holds the user's unsaved ticks, which take precedence over the channels in the loaded
 * list until a send reports that it is done. A colleague's change skips the page and goes straight
 * to the backend's assignments.
 */
import { computed } from 'vue'
import { work } from '../../../../backend/records/market/work'
import { addChannels, takeBackChannels } from '../../../../backend/records/orders/assignments'
import { createListRun } from '@/components/paged-list/listRun'
import PeoplePage from '@/pages/workspace/good/users/new/index.vue'
import { useBusy } from '@/runtime'
import { usePageLock } from '@/mixins/saving/usePageLock'
import { edits } from '../../edits'
import { saysDone } from '../../histories'
import { popup } from '../../popups'
import { type Parts, realPage } from '../../realPage'

const [opId, goodsCode] = [5001, 'GO2001']
const page = realPage(PeoplePage, { changes: /channel\/change$/, query: { goodsCode } })

/**
 * The user taps a person on the list, and ticks the services to change in the dialog. After a failure, the user does both once more.
 */
function setup() {
  const { list, loadPeople, ofPeople, handleServiceChange } = page.setup()
  const [lock, busy] = [usePageLock(), useBusy()]
  const run = createListRun<Parts, unknown>({ load: loadPeople, conditions: ofPeople, pageSize: () => 20 })
  // Nothing is drawn, so the page gets its list handle from here. A reload keeps the app busy
  // until it ends, even if it fails.
  list.value = { reload: () => run.restart().finally(busy('').end), shown: run.read }
  const person = () => run.read().rows.find(({ userCode }) => userCode === `OP${opId}`)
  const form = {
    wanted: {} as Record<number, boolean>,
    get channels(): number[] {
      return person()?.channels.flatMap(({ value, valid }: Parts) => (valid ? [value] : []))
    },
  }
  async function load() {
    const loaded = lock.beginLoad()
    if (await run.restart()) loaded()
  }
  void load()

  async function send() {
    // Ticks override what the dialog was given: channels 1 and 2 with `wanted` of 2 off and 3 on
    // make the answer [1, 3].
    popup.answer = async ({ channels }) => [1, 2, 3, 4, 5].filter((code) => isServed({ ...form, channels }, code))
    // The ticks survive a failed send, so that the next attempt can repeat them.
    if (await saysDone(() => handleServiceChange(person()))) form.wanted = {}
  }
  // A loaded list without the person still counts as loading, because there is nobody to tap.
  const state = computed(() => (run.state.failure ? {} : person() ? 'ready' : 'loading'))
  return { form, state, load, send }
}

const isServed = ({ wanted, channels }: Parts, code: number) => wanted?.[code] ?? channels?.includes(code)
const service = (code: number) => ({
  read: (fields: Parts) => isServed(fields, code),
  change(fields: Parts) {
    if (fields.wanted) fields.wanted[code] = !isServed(fields, code)
    else (isServed(fields, code) ? takeBackChannels : addChannels)(opId, goodsCode, [code])
  },
})

export default edits({
  ...page,
  setup,
  records: work,
  code: opId,
  parts: { 'the first': service(1), 'the second': service(2) },
  outlives: true,
  send: ({ send }) => send(),
})
