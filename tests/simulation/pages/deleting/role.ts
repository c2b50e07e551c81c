/*
 * Simulates deleting the first custom role from the list of roles, passing the stored role itself
 * to `remove`.
 */
import { customRoles } from '../../../../backend/records/account/customRoles'
import RoleList from '@/pages/user/permission/roleList.vue'
import { deletes } from '../../deletes'
import { realPage } from '../../realPage'

const [role] = customRoles

export default deletes({
  ...realPage(RoleList, { changes: /custom\/delete$/ }),
  records: customRoles,
  record: role!,
  send: ({ remove }) => remove(role),
})
