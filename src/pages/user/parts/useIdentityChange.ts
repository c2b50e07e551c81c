import { ref } from 'vue'
import type { UserInfo } from '@/common/api/account'
import { listUserApps } from '@/common/api/app'
import { storeGrant } from '@/common/apps/rights'
import { useChange } from '@/mixins/saving/useChange'
import { quietly, useOverlay, useRenewal } from '@/runtime'
import { switchedToast, switchFailed, switchIdentity, wasSwitched } from './identitySwitch'

interface IdentityChange {
  call: () => Promise<unknown>
  /** Whether this is whom the app was to work for. */
  isChosen: (user: UserInfo) => boolean
}

/** The login stands for another account or organisation from then on; `identitySwitch.ts` keeps what is known of that. */
export function useIdentityChange() {
  const { change, lock } = useChange()
  const readyToRebuild = useRenewal()
  const isSwitching = ref(false)
  // A form that is opened meanwhile would be begun as one person and saved as another.
  useOverlay(isSwitching, () => undefined)

  return async ({ call, isChosen }: IdentityChange) => {
    if (!lock.isFree) return false
    isSwitching.value = true
    const renewPages = readyToRebuild()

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
