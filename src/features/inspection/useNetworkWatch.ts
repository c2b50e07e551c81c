import { onScopeDispose, type Ref, ref } from 'vue'
import { $db } from '@/device/database'
import { isGoodNetwork, networkType, onNetworkChange } from '@/device/network'
import { ask, endToast, onReturn, useUncovered, useWayBack } from '@/runtime'

interface NetworkWatch {
  /** Once the network has changed, any connection counts as online. When the page opens, a poor one still counts as offline. */
  byConnection?: boolean
  /**
   * Called when the network changes, with the new value of `online`. Never called without a local database. While another page covers
   * this one, called only if `whileCovered` is set.
   */
  changed?: (isGood: boolean) => void
  whileCovered?: boolean
}

/**
 * Returns `online`, which tells whether the page works online, and `known`, a promise that resolves once the network has been checked.
 * A page that loads other data without a network awaits `known` before its first load. The page may also set `online` itself, until the
 * next change of the network. Without a local database, pages always work online.
 */
export function useNetworkWatch({ byConnection = false, changed, whileCovered = false }: NetworkWatch = {}) {
  const online = ref(true)
  const isUncovered = useUncovered()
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
      if (whileCovered || isUncovered()) changed?.(online.value)
    }),
  )

  return { online, known }
}

/**
 * For a page that needs a network: asks the user to go back when the network turns poor. `pages`: number of pages to close; the page
 * below them also works offline. If the user agrees, but the form has unsaved entries (`isChanged`), the page stays open and saves to
 * this phone from then on.
 *
 * Returns whether the page works online. The page may also set this value to false itself, for instance while it asks another
 * question: as long as the value is false, a change of the network opens no further question.
 */
export function useWayOffline(pages: number, isChanged?: () => boolean): Ref<boolean> {
  const wayBack = useWayBack()
  const isUncovered = useUncovered()
  const online = ref(true)
  /** The network turned poor while another page covered the form: the user is asked on return. */
  let asksOnReturn = false

  async function offer() {
    asksOnReturn = false
    // A toast about the network would cover the question, which says the same.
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
      // Set before the user answers: new photos are kept on this phone at once.
      online.value = false
      asksOnReturn = !isUncovered()
      if (!asksOnReturn) void offer()
    },
  })
  onReturn(() => void (asksOnReturn && offer()))
  return online
}
