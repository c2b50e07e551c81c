import { onScopeDispose, type Ref, ref } from 'vue'
import { $db } from '@/device/database'
import { isGoodNetwork, networkType, onNetworkChange } from '@/device/network'
import { ask, endToast, onReturn, useOnTop, useWayBack } from '@/runtime'

interface NetworkWatch {
  /** Changes go by the connection alone; its type counts for the first state only. */
  byConnection?: boolean
  /** For each change, with whether the network is good then; not while another page covers this one, unless `whileCovered`. */
  changed?: (isGood: boolean) => void
  whileCovered?: boolean
}

/**
 * Whether a page works online. It may be set by hand; the next change of the network decides anew. A page that takes
 * another road without a network awaits `known` before its first load. Where nothing can be kept on this phone, there is
 * only the road online.
 */
export function useNetworkWatch({ byConnection = false, changed, whileCovered = false }: NetworkWatch = {}) {
  const online = ref(true)
  const isOnTop = useOnTop()
  let hasChanged = false

  const known = networkType().then(
    (type) => {
      if (!hasChanged && $db) online.value = isGoodNetwork({ networkType: type })
    },
    () => undefined,
  )

  onScopeDispose(
    onNetworkChange((status) => {
      if (!$db) return
      hasChanged = true
      online.value = byConnection ? status.isConnected : isGoodNetwork(status)
      if (whileCovered || isOnTop()) changed?.(online.value)
    }),
  )

  return { online, known }
}

/**
 * For a page that needs a network: when the network turns poor, the page offers to go back to where one can work without, so
 * many pages below. A form with something entered (`isChanged`) stays open instead, and saves to this phone from then on.
 * Returns whether the page works online.
 */
export function useWayOffline(pages: number, isChanged?: () => boolean): Readonly<Ref<boolean>> {
  const wayBack = useWayBack()
  const isOnTop = useOnTop()
  const online = ref(true)
  /** The network went while the camera lay above the form. */
  let asksOnReturn = false

  async function offer() {
    asksOnReturn = false
    // The question says it too, and is not to be covered.
    endToast()
    const answer = await ask({ title: '温馨提示', content: '当前网络不佳，是否返回切换离线模式' })
    if (answer !== 'confirm') online.value = true
    else if (!isChanged?.()) await wayBack(pages)()
  }

  useNetworkWatch({
    whileCovered: isChanged !== undefined,
    changed(isGood) {
      if (isGood && asksOnReturn) {
        asksOnReturn = false
        online.value = true
      }
      if (isGood || !online.value) return
      // Already while the user reads the question: photos whose upload fails now are kept on this phone.
      online.value = false
      asksOnReturn = !isOnTop()
      if (!asksOnReturn) void offer()
    },
  })
  onReturn(() => void (asksOnReturn && offer()))
  return online
}
