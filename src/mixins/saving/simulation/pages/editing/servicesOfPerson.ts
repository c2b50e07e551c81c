/*
 * Turns two services of one person on and off, by the user in a popup and by a colleague in the
 * backend. `run` loads the list, `showPerson` takes the valid channels into `form.shown`, and
 * ticks wait in `form.wanted` until a send succeeds.
 */
import { reactive, ref } from 'vue'
import { work } from '../../../../../../backend/records/market/work'
import { addChannels, takeBackChannels } from '../../../../../../backend/records/orders/assignments'
import { createListRun } from '@/components/paged-list/listRun'
import PeoplePage from '@/pages/workspace/good/users/new/index.vue'
import { edits } from '../../edits'
import { saysDone } from '../../histories'
import { popup } from '../../popups'
import { type Parts, realPage } from '../../realPage'

const [opId, goodsCode] = [5001, 'GO2001']
const page = realPage(PeoplePage, { changes: /channel\/change$/, query: { goodsCode } })

/** The dialog is the form: whenever it opens, he ticks once more what he wants to be otherwise. */
function setup() {
  const { list, loadPeople, ofPeople, handleServiceChange } = page.setup()
  const form = reactive({ shown: [] as number[], wanted: {} as Record<number, boolean> })
  const state = ref<unknown>('loading')
  const run = createListRun<Parts, unknown>({ load: loadPeople, conditions: ofPeople, pageSize: () => 20, replaced: showPerson })
  const person = () => run.read().rows.find(({ userCode }) => userCode === `OP${opId}`)
  function showPerson() {
    form.shown = person()!.channels.filter(({ valid }: Parts) => valid).map(({ value }: Parts) => value)
  }
  async function load() {
    state.value = 'loading'
    // An object as state means that loading failed: the history then calls `load` again before its
    // next step.
    state.value = (await run.restart()) ? 'ready' : {}
  }
  list.value = { reload: run.restart, run: run.read }
  void load()

  async function send() {
    // `shown` is renewed first, so a service without a tick stays as the dialog brings it.
    // Channels [1, 3] with wanted {1: false, 2: true} give [2, 3].
    popup.answer = async ({ channels }) => {
      form.shown = channels
      return [1, 2, 3, 4, 5].filter((code) => isServed(form, code))
    }
    // After a failure the ticks stay, and the form still reads as the user left it.
    if (await saysDone(() => handleServiceChange(person()))) form.wanted = {}
  }
  return { form, state, load, send }
}

const isServed = ({ wanted, shown, channels = shown }: Parts, code: number) => wanted?.[code] ?? channels?.includes(code)
const service = (code: number) => ({
  read: (fields: Parts) => isServed(fields, code),
  change(fields: Parts) {
    // A record has no `wanted`, so its change goes through the backend's functions.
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
