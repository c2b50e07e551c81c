/*
 * Simulates a user who removes their own account.
 */
import { users } from '../../../../backend/records/account/users'
import RemovalPage from '@/pages/user/info/modules/removeUser.vue'
import { setStorage } from '@/runtime'
import { deletes } from '../../deletes'
import { realPage } from '../../realPage'

const [user] = users
const page = realPage(RemovalPage, { changes: /user\/remove$/ })

export default deletes({
  ...page,
  setup() {
    // The page takes no query, so the user is stored before its setup, again at each opening.
    setStorage('userInfo', user)
    return page.setup()
  },
  records: users,
  record: user!,
  send: ({ remove }) => remove(),
})
