import { isPdaTerminal } from '@/device/system'
import { navigateTo, onShow, usePageTimer } from '@/runtime'

/** Delay of the check, so that the page itself loads first. */
const CHECK_AFTER_MS = 200

/** Runs `check` whenever the page shows on a terminal: the printer may have been paired or switched off meanwhile. */
export function onPrinterCheck(check: () => Promise<unknown>): void {
  const wait = usePageTimer()
  let cancel = () => {}
  onShow(() => {
    cancel()
    if (isPdaTerminal()) cancel = wait(() => void check(), CHECK_AFTER_MS)
  })
}

export const openPrinterList = () => navigateTo('/pages/workspace/devices/bluetooth/list')
