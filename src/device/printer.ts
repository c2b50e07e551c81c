import { lastingStorage } from '@/runtime'

const key = 'HMA300-bluetoothAddress'

/** Bluetooth address of the receipt printer that was connected last; '' when there is none. */
export const getPrinterAddress = (): string => lastingStorage.get<string>(key)
export const setPrinterAddress = (address: string): void => lastingStorage.set(key, address)
export const clearPrinterAddress = (): void => lastingStorage.remove(key)
