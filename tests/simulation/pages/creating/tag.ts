import { staffTags } from '../../../../backend/records/teamwork/staffTags'
import { tagCreation } from '@/features/teamwork/createTag'
import { useChange } from '@/mixins/saving/useChange'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

/** Stands in for the dialog that asks for the tag's name, and stays open until the server has the tag. */
function setup() {
  const { change } = useChange()
  const form = { name: '' }
  const { call, ...creation } = tagCreation()
  return { form, save: () => change({ send: form, call, ...creation, done: '创建成功', leave: true }) }
}

export default creates({
  ...realPage({ setup }, { changes: /tag\/(add|modify)$/ }),
  records: staffTags,
  textOf: ({ name }) => name,
  type: ({ form }, text) => (form.name = text),
  send: ({ save }) => save(),
})
