import { isPdaTerminal } from '@/device/system'
import { navigateTo, onShow, usePageTimer } from '@/runtime'

/** The page itself comes first. */
const CHECK_AFTER_MS = 200

/** On a terminal the printer is looked for at every show: it may have been paired or switched off meanwhile. */
export function onPrinterCheck(check: () => Promise<unknown>): void {
  const wait = usePageTimer()
  let cancel = () => {}
  onShow(() => {
    cancel()
    if (isPdaTerminal()) cancel = wait(() => void check(), CHECK_AFTER_MS)
  })
}

export const openPrinterList = () => navigateTo('/pages/workspace/devices/bluetooth/list')
