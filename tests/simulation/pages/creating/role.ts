/*
 * Creates roles in the dialog of the role list. `openDialog` catches the dialog's `save`, which
 * `send` then calls with the typed name.
 */
import { customRoles } from '../../../../backend/records/account/customRoles'
import RoleList from '@/pages/user/permission/roleList.vue'
import { creates } from '../../creates'
import { popup } from '../../popups'
import { type Parts, realPage } from '../../realPage'

let name = ''
let top: Parts
/** The `save` of the open dialog. */
let save: (name: string) => Promise<boolean>

function openDialog(page: Parts) {
  const { list, add } = (top = page)
  // Replaces the list, so that a restart loads nothing.
  list.value = { shown: () => ({ rows: [] }), restart: async () => undefined }
  // Has to be set before `add()`, which opens the dialog.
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
    // Opens the next dialog unless another page has been filled in meanwhile.
    if (isDone && page === top) openDialog(page)
    return isDone
  },
})
