/*
 * Polls the printer interface about once a second for devices nearby and shows the latest list.
 * `search` and `stop` both call `begin`, so late answers and timers of an ended search find
 * `isLatest` false and change nothing. Devices found earlier stay listed until a poll succeeds.
 */
import { onScopeDispose, ref, shallowReadonly } from 'vue'
import { askPrinter } from '@/device/printer'
import { toast, useLatest, usePageTimer } from '@/runtime'

export interface BluetoothDevice {
  name: string
  address: string
}

const POLL_MS = 1000
const RUN_MS = 30_000

/** Searches for devices nearby. A search ends by itself after half a minute. */
export function useDeviceSearch() {
  const found = ref<BluetoothDevice[]>([])
  const isSearching = ref(false)
  const begin = useLatest()
  const wait = usePageTimer()
  let cancelEnd = () => {}

  async function search(): Promise<void> {
    if (isSearching.value) return
    isSearching.value = true
    const isLatest = begin()
    const { result } = await askPrinter('startDiscoveryDevices')
    if (!isLatest()) return
    if (result !== '0') {
      isSearching.value = false
      return void toast('搜索设备失败')
    }
    // The half minute counts from the successful start, not from the call.
    cancelEnd = wait(stop, RUN_MS)
    const poll = async () => {
      if (!isLatest()) return
      const answer = await askPrinter('getDiscoveryDevices')
      if (isLatest() && answer.result === '0') found.value = (answer.data ?? []) as BluetoothDevice[]
      // Planned only after the answer, so the polls of one search don't overlap; a failed poll
      // keeps the list and goes on.
      pollSoon()
    }
    const pollSoon = () => wait(() => void poll(), POLL_MS)
    pollSoon()
  }

  function stop(): void {
    if (!isSearching.value) return
    begin()
    cancelEnd()
    isSearching.value = false
    void askPrinter('cancelDiscoveryDevices')
  }

  onScopeDispose(stop)
  return { found: shallowReadonly(found), isSearching: shallowReadonly(isSearching), search, stop }
}
