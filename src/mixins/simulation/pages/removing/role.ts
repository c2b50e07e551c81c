/*
 * Deletes the first custom role from the role list.
 */
import { customRoles } from '../../../../../backend/records/account/customRoles'
import RoleList from '@/pages/user/permission/roleList.vue'
import { realPage } from '../../realPage'
import { removes } from '../../removes'

const [role] = customRoles

export default removes({
  ...realPage(RoleList, { changes: /custom\/delete$/ }),
  records: customRoles,
  isIt: ({ code }) => code === role!.code,
  send({ list, remove }) {
    // Set before `remove`: no real list is there to restart, so this `restart` does nothing.
    list.value = { restart: async () => undefined }
    return remove(role)
  },
})
