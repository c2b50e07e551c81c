import { ref } from 'vue'
import type { UserInfo } from '@/common/api/account'
import { listUserApps } from '@/common/api/app'
import { storeGrant, storeUserApps } from '@/common/apps/rights'
import { clearWatermarkConfigCache } from '@/common/photos/watermarkConfigs'
import { expectOtherUser, expectSameUser, forgetUser, getUserInfo, identityOf, logoutLocally, readUser } from '@/common/utils/auth'
import { doubtPerson, notePersonSwitch, samePerson } from '@/common/utils/session'
import { outcomeOf } from '@/common/utils/requestFailures'
import { useChange } from '@/mixins/useChange'
import { quietly, toast, useOverlay, useRenewal } from '@/runtime'

interface IdentityChange {
  call: () => Promise<unknown>
  /** Whether this is whom the app was to work for. */
  isChosen: (user: UserInfo) => boolean
}

/** A switch of which nobody knows yet whether the server has made it. */
interface OpenSwitch {
  former: string
  takeBack: () => void
  /** Nothing of the former account stays. */
  leaveFormer: () => void
  enter: () => void
  stillHere: () => boolean
}

let open: OpenSwitch | undefined
let settling: Promise<void> | undefined
let nextTry: ReturnType<typeof setTimeout> | undefined

const askAgainMs = 3000
const done = '切换成功'
const doneToast = { icon: 'none', mask: true } as const

const identity = () => identityOf(getUserInfo())

/**
 * The login stands for another account or organisation from then on. The app never goes on with the former one: where it
 * can't learn who the user is now, it wants a new login.
 */
export function useIdentityChange() {
  const { change, lock } = useChange()
  const renewal = useRenewal()
  const isSwitching = ref(false)
  // A form that is opened meanwhile would be begun as one person and saved as another.
  useOverlay(isSwitching, () => undefined)

  return async ({ call, isChosen }: IdentityChange) => {
    if (!lock.isFree) return false
    isSwitching.value = true
    const renewPages = renewal()
    const earlier = open

    function begin() {
      const { former, takeBack } = earlier ?? { former: identity(), takeBack: notePersonSwitch() }
      open = { former, takeBack, leaveFormer, enter, stillHere: samePerson() }
      expectOtherUser()
    }

    function leaveFormer() {
      open = undefined
      notePersonSwitch()
      storeUserApps([])
      clearWatermarkConfigCache()
    }

    /** What fails to load must not speak over the success. */
    const enter = () =>
      void quietly(
        () => {
          void listUserApps().then(
            ({ data }) => storeGrant(data ?? {}),
            () => undefined,
          )
          return renewPages()
        },
        { unseen: false },
      )

    return change({
      byAnyone: true,
      busy: '',
      async call() {
        begin()
        await call()
        leaveFormer()
        await readUser().catch(readUser).catch(endLogin)
      },
      async creates() {
        await readUser()
        const isMade = isChosen(getUserInfo()!)
        if (isMade) leaveFormer()
        return isMade
      },
      changed: enter,
      failed: (failure) => (earlier || outcomeOf(failure) === 'unknown' ? findOut() : takeBack()),
      done,
      doneToast,
      leave: true,
      leaveIn: 0,
    }).finally(() => (isSwitching.value = false))
  }
}

function takeBack() {
  open?.takeBack()
  expectSameUser()
  open = undefined
}

/** The app asks until it gets an answer, wherever the user has gone on to. */
function findOut(): void {
  doubtPerson(settle)
  clearTimeout(nextTry)
  nextTry = setTimeout(() => settle().catch((failure) => outcomeOf(failure) === 'unknown' && findOut()), askAgainMs)
}

const settle = () => (settling ??= askServer().finally(() => (settling = undefined)))

async function askServer(): Promise<void> {
  const asked = open
  if (!asked) return
  if (asked.stillHere()) await readUser()
  if (open !== asked) return
  if (!asked.stillHere()) open = undefined
  else if (identity() === asked.former) takeBack()
  else {
    asked.leaveFormer()
    asked.enter()
    void toast(done, doneToast)
  }
}

function endLogin(): never {
  void toast('请重新登录')
  logoutLocally(forgetUser)
  throw Object.assign(new Error('Nobody knows who the user is now'), { __toastHandled: true })
}
