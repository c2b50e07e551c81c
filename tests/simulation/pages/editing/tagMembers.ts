/*
 * Simulates removing members from staff tag BQ03. The page keeps its members and the phones to
 * remove apart; `setup` combines them into a form that shows who would be left. A change to the
 * form marks or unmarks a phone, while a change to the record edits its list of members.
 */
import { type StaffTagRecord, staffTags } from '../../../../backend/records/teamwork/staffTags'
import TagPage from '@/pages/workspace/teamwork/modules/tagManage/detail/index.vue'
import { edits } from '../../edits'
import { type Parts, realPage } from '../../realPage'

const code = 'BQ03'
const page = realPage(TagPage, { changes: /relate\/modify$/, query: { code } })

/** The form holds the members that are left while the user is removing members. */
function setup() {
  const { members, removed, ...parts } = page.setup()
  return {
    ...parts,
    form: {
      get members() {
        // While `removed` is unset, everybody stays.
        return members.value.filter(({ phone }: Parts) => !removed.value?.includes(phone))
      },
      toggle: (phone: string) => {
        removed.value ??= []
        // A second toggle takes the phone off the list again, which keeps the member.
        removed.value = removed.value.includes(phone) ? removed.value.filter((other: string) => other !== phone) : [...removed.value, phone]
      },
    },
  }
}

const member = ({ phone, name }: StaffTagRecord['members'][number]) => {
  const isIn = ({ members }: Parts) => members?.some((person: Parts) => person.phone === phone)
  return {
    read: isIn,
    change(fields: Parts) {
      // Only the form has `toggle`. In the record, a member who comes back is added at the end.
      if (fields.toggle) fields.toggle(phone)
      else
        fields.members = isIn(fields)
          ? fields.members.filter((person: Parts) => person.phone !== phone)
          : [...fields.members, { phone, name }]
    },
  }
}

const [first, second] = staffTags.find((tag) => tag.code === code)!.members

export default edits({
  ...page,
  setup,
  records: staffTags,
  code,
  parts: { 'the first': member(first!), 'the second': member(second!) },
  send: ({ saveRemoveChanges }) => saveRemoveChanges(),
})
