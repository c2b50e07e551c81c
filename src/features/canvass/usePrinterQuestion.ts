import { clearPrinterAddress, connectPrinter, getPrinterAddress } from '@/device/printer'
import { isR860sTerminal } from '@/device/system'
import { ask, useOnTop } from '@/runtime'
import { onPrinterCheck, openPrinterList } from './printerCheck'

/** For the list of houses on a terminal: without a printer that answers, it offers to pair one. */
export function usePrinterQuestion(): void {
  const isOnTop = useOnTop()
  let isAsking = false

  onPrinterCheck(async () => {
    const address = getPrinterAddress()
    if (address && (await connectPrinter(address))) return
    // Another one may have been paired meanwhile.
    if (address === getPrinterAddress()) clearPrinterAddress()
    if (isR860sTerminal() || isAsking || !isOnTop()) return
    isAsking = true
    const answer = await ask({ title: '打印机连接', content: '检测到该设备未连接打印机，是否连接？', confirmText: '连接' })
    isAsking = false
    if (answer === 'confirm') await openPrinterList()
  })
}
