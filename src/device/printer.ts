import { lastingStorage } from '@/runtime'
import type { PluginAnswer } from './contract'
import { loadNativePlugin } from './plugin'

const key = 'HMA300-bluetoothAddress'

/** Bluetooth address of the receipt printer that was connected last; '' when there is none. */
export const getPrinterAddress = (): string => lastingStorage.get<string>(key)
export const setPrinterAddress = (address: string) => lastingStorage.set(key, address)
export const clearPrinterAddress = (): void => lastingStorage.remove(key)

/** Runs an operation of a terminal's receipt printer: "init", "connectDevice", "startPrintContent" … */
export function askPrinter(operation: string, options: object = {}): Promise<PluginAnswer> {
  const plugin = loadNativePlugin('Vexa-Print')
  return new Promise((resolve) => (plugin ? plugin[operation](options, resolve) : resolve({ result: '-1', message: '未找到打印机' })))
}

/** Connects the printer with this address. Returns true if the printer is connected now. */
export const connectPrinter = async (bluetoothAddress: string): Promise<boolean> =>
  (await askPrinter('connectDevice', { bluetoothAddress })).result === '0'
