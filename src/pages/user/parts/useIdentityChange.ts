import { ref } from 'vue'
import type { UserInfo } from '@/common/api/account'
import { listUserApps } from '@/common/api/app'
import { storeGrant } from '@/common/apps/rights'
import { useChange } from '@/mixins/saving/useChange'
import { quietly, useOverlay, useRebuildPages } from '@/runtime'
import { switchedToast, switchFailed, switchIdentity, wasSwitched } from './identitySwitch'

interface IdentityChange {
  call: () => Promise<unknown>
  /** Returns true if `user` has the chosen account or organisation. */
  isChosen: (user: UserInfo) => boolean
}

/** Switches the login to another account or organisation. `identitySwitch.ts` handles switches with an unknown outcome. */
export function useIdentityChange() {
  const { change, lock } = useChange()
  const readyToRebuild = useRebuildPages()
  const isSwitching = ref(false)
  // Blocks the way back during the switch. On the page below, the user could otherwise open a form that begins under one account and
  // is saved under the other.
  useOverlay(isSwitching, () => undefined)

  return async ({ call, isChosen }: IdentityChange) => {
    if (!lock.isFree) return false
    isSwitching.value = true
    const renewPages = readyToRebuild()

    /** Loads the pages again for the new account. Failures show no toast, because a toast would hide the message "切换成功". */
    const enter = () =>
      void quietly(
        () => {
          void listUserApps().then(
            ({ data }) => storeGrant(data ?? {}),
            () => undefined,
          )
          return renewPages()
        },
        { showsOverlay: true },
      )

    return change({
      byAnyone: true,
      busy: '',
      call: () => switchIdentity(call, enter),
      findOutcome: () => wasSwitched(isChosen),
      changed: enter,
      failed: switchFailed,
      ...switchedToast,
      leave: true,
      leaveIn: 0,
    }).finally(() => (isSwitching.value = false))
  }
}
