import { ref } from 'vue'
import type { UserInfo } from '@/common/api/account'
import { getUserInfo } from '@/common/utils/auth'
import { getStorage, onReturn, onShow } from '@/runtime'

/** Returns the user who is logged in, read again whenever the page is shown. */
export function useUser() {
  const info = ref<Partial<UserInfo>>({})
  /** True if the user works for an organisation; false: the user is a volunteer. */
  const opMode = ref(false)

  function read() {
    info.value = getUserInfo() ?? {}
    opMode.value = getStorage('opMode') === true
  }

  read()
  onShow(read)
  onReturn(read)
  return { info, opMode }
}
