import { customRoles } from '../../../../../backend/records/account/customRoles'
import RoleList from '@/pages/user/permission/roleList.vue'
import { creates } from '../../creates'
import { popup } from '../../popups'
import { realPage } from '../../realPage'

let name = ''

/** Its dialog opens anew for each tap; the list below shows none of them yet. */
export default creates({
  ...realPage(RoleList, { changes: /role\/custom\/(create|update)$/ }),
  records: customRoles,
  textOf: (role) => role.name,
  fill: ({ list }) => (list.value = { run: () => ({ rows: [] }), restart: async () => undefined }),
  type: (_, text) => (name = text),
  send: ({ add }) =>
    new Promise((resolve) => {
      popup.answer = async ({ save }) => resolve(await save(name))
      add()
    }),
  addsCorrections: true,
})
