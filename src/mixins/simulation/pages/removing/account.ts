/*
 * Removes the first user's own account from the page for it.
 */
import { users } from '../../../../../backend/records/account/users'
import RemovalPage from '@/pages/user/info/modules/removeUser.vue'
import { setStorage } from '@/runtime'
import { realPage } from '../../realPage'
import { removes } from '../../removes'

const [user] = users
const page = realPage(RemovalPage, { changes: /user\/remove$/ })

export default removes({
  ...page,
  setup() {
    // Stored before the page is set up, so that the page can already find the user there.
    setStorage('userInfo', user)
    return page.setup()
  },
  records: users,
  isIt: ({ opId }) => opId === user!.opId,
  send: ({ remove }) => remove(),
})
