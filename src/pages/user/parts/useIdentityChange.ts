import { listUserApps } from '@/common/api/app'
import { storeGrant } from '@/common/apps/rights'
import { getUserInfo, logoutLocally, readUser } from '@/common/utils/auth'
import { type Change, useChange } from '@/mixins/useChange'
import { toast } from '@/runtime'

interface IdentityChange extends Pick<Change<undefined, unknown>, 'right'> {
  call: () => Promise<unknown>
  /** Runs as soon as the server has switched. */
  switched?: () => void
}

const identity = () => {
  const { opId, orgId, orgName } = getUserInfo() ?? {}
  return [opId, orgId, orgName].join()
}

/**
 * The login stands for another account or organisation from then on. The app never goes on with the former one: where it
 * can't learn who the user is now, it wants a new login.
 */
export function useIdentityChange() {
  const { change } = useChange()

  return ({ right, call, switched }: IdentityChange) => change({
    right,
    busy: '',
    async call() {
      await call()
      switched?.()
      await readUser().catch(readUser).catch(endLogin)
    },
    async creates() {
      const before = identity()
      await readUser()
      const isMade = identity() !== before
      if (isMade) switched?.()
      return isMade
    },
    // The page below may go by rights that only the former identity had.
    changed: () => void listUserApps().then(({ data }) => storeGrant(data ?? {}, true), () => undefined),
    done: '切换成功',
    doneToast: { icon: 'none', mask: true },
    leave: true,
    leaveIn: 0,
  })
}

function endLogin(): never {
  void toast('请重新登录')
  logoutLocally()
  throw Object.assign(new Error('Nobody knows who the user is now'), { __toastHandled: true })
}
