import { clearPrinterAddress, connectPrinter, getPrinterAddress } from '@/device/printer'
import { isR860sTerminal } from '@/device/system'
import { ask, useOnTop } from '@/runtime'
import { onPrinterCheck, openPrinterList } from './printerCheck'

/** Offers to pair a printer if a list of houses shows on a terminal without a built-in printer, and no printer responds. */
export function usePrinterQuestion(): void {
  const isOnTop = useOnTop()
  let isAsking = false

  onPrinterCheck(async () => {
    const address = getPrinterAddress()
    if (address && (await connectPrinter(address))) return
    // The user may have paired another printer meanwhile.
    if (address === getPrinterAddress()) clearPrinterAddress()
    if (isR860sTerminal() || isAsking || !isOnTop()) return
    isAsking = true
    const answer = await ask({ title: '打印机连接', content: '检测到该设备未连接打印机，是否连接？', confirmText: '连接' })
    isAsking = false
    if (answer === 'confirm') await openPrinterList()
  })
}
