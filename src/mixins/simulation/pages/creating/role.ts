/*
 * Creates roles through the role list's dialog: the typed text waits in `name` until `send` passes
 * it to the `save` taken from the open dialog.
 */
import { customRoles } from '../../../../../backend/records/account/customRoles'
import RoleList from '@/pages/user/permission/roleList.vue'
import { creates } from '../../creates'
import { popup } from '../../popups'
import { type Parts, realPage } from '../../realPage'

let name = ''
/** Of the dialog that is open. */
let save: (name: string) => Promise<boolean>

function openDialog({ list, add }: Parts) {
  list.value = { run: () => ({ rows: [] }), restart: async () => undefined }
  popup.answer = async (dialog) => (save = dialog.save)
  add()
}

export default creates({
  ...realPage(RoleList, { changes: /role\/custom\/(create|update)$/ }),
  records: customRoles,
  textOf: (role) => role.name,
  fill: openDialog,
  type: (_, text) => (name = text),
  async send(page) {
    const isDone = await save(name)
    // A successful save opens a new dialog with its own `save`; after a failure the next try uses
    // the same one.
    if (isDone) openDialog(page)
    return isDone
  },
})
