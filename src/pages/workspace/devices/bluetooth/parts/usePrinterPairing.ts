import { ref } from 'vue'
import { askPrinter, clearPrinterAddress, connectPrinter, getPrinterAddress, setPrinterAddress } from '@/device/printer'
import { toast, useLatest } from '@/runtime'
import { type BluetoothDevice, useDeviceSearch } from './useDeviceSearch'

/**
 * Lists the known printers of a terminal and the devices nearby, and connects one of them. The connected printer is used for printing.
 */
export function usePrinterPairing() {
  const paired = ref<BluetoothDevice[]>([])
  /** Addresses of the printer that has connected since the page opened, and of the printer that is connecting. */
  const connected = ref('')
  const connecting = ref('')
  const { found, isSearching, search, stop } = useDeviceSearch()
  const begin = useLatest()
  const isLatest = begin()
  let hasTriedSaved = false

  async function open(): Promise<void> {
    await askPrinter('init')
    if (!isLatest()) return
    void listPaired()
    void search()
  }

  async function listPaired(): Promise<void> {
    const { result, data } = await askPrinter('listBeforeDevice')
    if (!isLatest()) return
    if (result !== '0') return void toast('搜索我的设备失败')
    paired.value = (data ?? []) as BluetoothDevice[]
    if (paired.value.length && !hasTriedSaved) connectSaved()
  }

  function connectSaved(): void {
    hasTriedSaved = true
    const saved = getPrinterAddress()
    if (paired.value.some(({ address }) => address === saved)) void connect(saved)
    else clearPrinterAddress()
  }

  async function connect(address: string): Promise<void> {
    if (connecting.value) return
    connecting.value = address
    clearPrinterAddress()
    const answers = await connectPrinter(address)
    // Stores the address even if this page has closed meanwhile: the pages that print need the address.
    if (answers) setPrinterAddress(address)
    if (!isLatest()) return
    connecting.value = ''
    stop()
    if (!answers) return void toast('连接蓝牙失败')
    connected.value = address
    void listPaired()
    void search()
  }

  return { paired, found, isSearching, connected, connecting, open, search, connect }
}
