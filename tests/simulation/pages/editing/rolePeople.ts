import { reactive, ref } from 'vue'
import { customRoles } from '../../../../backend/records/account/customRoles'
import RoleList from '@/pages/user/permission/roleList.vue'
import { edits } from '../../edits'
import { popup } from '../../popups'
import { type Parts, realPage } from '../../realPage'

const [role] = customRoles
const page = realPage(RoleList, { changes: /user\/relate$/ })

const person = (phone: string) => ({
  read: ({ userPhones }: Parts) => userPhones?.includes(phone),
  change: (fields: Parts) =>
    (fields.userPhones = fields.userPhones.includes(phone)
      ? fields.userPhones.filter((other: string) => other !== phone)
      : [...fields.userPhones, phone]),
})

/** The form is the picker, which opens again if the server hasn't saved the chosen people. */
function setup() {
  const { openPicker } = page.setup()
  const form = reactive({ userPhones: [] as string[] })
  const state = ref<unknown>('loading')
  let confirm: (answer: { choice: string[] }) => void
  let hear = (): void => undefined
  popup.answer = ({ chosen }) => {
    form.userPhones = [...chosen]
    state.value = 'ready'
    hear()
    return new Promise((resolve) => (confirm = resolve))
  }
  async function load() {
    state.value = 'loading'
    await openPicker({ ...role, appsCount: 1 })
    // If the picker hasn't opened, the load has failed. Otherwise the people were saved, or the user has left the page.
    if (state.value === 'loading') return (state.value = {})
    hear()
    void load()
  }
  void load()
  const send = () =>
    new Promise<void>((resolve) => {
      hear = resolve
      confirm({ choice: [...form.userPhones] })
    })
  return { form, state, load, send }
}

export default edits({
  ...page,
  setup,
  records: customRoles,
  code: role!.code,
  parts: { 'the first': person(role!.userPhones[0]), 'the second': person(role!.userPhones[1]), 'a new one': person('13900000001') },
  send: ({ send }) => send(),
})
