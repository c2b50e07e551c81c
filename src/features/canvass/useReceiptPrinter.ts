import dayjs from 'dayjs'
import { reactive, ref } from 'vue'
import type { BallotTopic } from '@/common/api/pollBallot'
import { askPrinter, connectPrinter, getPrinterAddress } from '@/device/printer'
import { isPdaTerminal, isR860sTerminal } from '@/device/system'
import { busy, toast, useLatest } from '@/runtime'
import { onPrinterCheck } from './printerCheck'

/** Data of a receipt. The time of the print is added. */
export interface Receipt {
  subjectName: string
  communityName: string
  houseName: string
  voteCode: string
  /** Choices of the voter; only on the stub. */
  topicList?: BallotTopic[]
  /** Choices of a ballot that staff filled in for an owner, with `useVotePanel`. */
  kindLst?: object[]
  /** 2: a survey. */
  projectType?: 2
}

/** `startPrintContent` prints the stub (存根联) with the voter's choices, `startPrintRetention` the retention copy (留存联) without them. */
export type ReceiptKind = 'startPrintContent' | 'startPrintRetention'

/** Connects the receipt printer of a terminal whenever the page shows. `printer-button` tells whether the printer is connected. */
export function useReceiptPrinter() {
  const isConnected = ref(false)
  /** This model has a built-in printer. */
  const printsByItself = isR860sTerminal()
  const begin = useLatest()

  onPrinterCheck(async () => {
    const isLatest = begin()
    await askPrinter('init')
    if (!isLatest()) return
    isConnected.value = false
    const address = getPrinterAddress()
    const answers = Boolean(address) && (await connectPrinter(address))
    if (isLatest()) isConnected.value = answers
  })

  /** Prints a receipt. If the data for the receipt is missing (undefined), the user is told that nothing can be printed. */
  async function print(kind: ReceiptKind, receipt: Receipt | undefined): Promise<void> {
    if (!printsByItself && !isConnected.value) return void toast('请先连接打印机')
    if (!receipt) return void toast('无法打印')
    const data = { ...receipt, voteTime: dayjs().format('YYYY-MM-DD HH:mm:ss') }
    const overlay = busy('正在打印中', { mask: false })
    const { result, message } = await askPrinter(kind, { bluetoothAddress: getPrinterAddress(), data })
    overlay.end()
    void toast(result === '0' ? '打印成功' : message || '打印失败')
  }

  return reactive({ isConnected, needsPairing: isPdaTerminal() && !printsByItself, print })
}

export type ReceiptPrinter = ReturnType<typeof useReceiptPrinter>
