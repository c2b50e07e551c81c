import type { UserInfo } from '@/common/api/account'
import { listUserApps } from '@/common/api/app'
import { storeGrant } from '@/common/apps/rights'
import { forgetUser, getToken, getUserInfo, logoutLocally, readUser } from '@/common/utils/auth'
import { gotNoAnswer } from '@/mixins/sendOnce'
import { useChange } from '@/mixins/useChange'
import { refreshTopPage, toast } from '@/runtime'

interface IdentityChange {
  call: () => Promise<unknown>
  /** Whether this is whom the app was to work for. */
  isChosen: (user: UserInfo) => boolean
  /** Runs as soon as the server has switched. */
  switched?: () => void
}

const askAgainMs = 3000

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

  return ({ call, isChosen, switched }: IdentityChange) => change({
    busy: '',
    async call() {
      await call()
      switched?.()
      await readUser().catch(readUser).catch(endLogin)
    },
    async creates() {
      await readUser()
      const isMade = isChosen(getUserInfo()!)
      if (isMade) switched?.()
      return isMade
    },
    changed: renewGrant,
    failed: (failure) => gotNoAnswer(failure) && findOut(getToken(), switched),
    done: '切换成功',
    doneToast: { icon: 'none', mask: true },
    leave: true,
    leaveIn: 0,
  })
}

/** The page below may go by rights that only the former identity had. */
const renewGrant = () => void listUserApps().then(({ data }) => storeGrant(data ?? {}, true), () => undefined)

/** Nobody knows whether the server has switched: the app asks until it gets an answer, wherever the user has gone on to. */
async function findOut(token: string, switched?: () => void): Promise<void> {
  await new Promise((resolve) => setTimeout(resolve, askAgainMs))
  if (getToken() !== token) return
  const before = identity()
  try {
    await readUser()
  } catch (failure) {
    return gotNoAnswer(failure) ? findOut(token, switched) : undefined
  }
  if (getToken() !== token || identity() === before) return
  switched?.()
  renewGrant()
  refreshTopPage()
}

function endLogin(): never {
  void toast('请重新登录')
  logoutLocally(forgetUser)
  throw Object.assign(new Error('Nobody knows who the user is now'), { __toastHandled: true })
}
