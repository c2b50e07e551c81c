/** Bluetooth address of the receipt printer that was paired last; '' when there is none. */
export function getPrinterAddress(): string { return '' }
export function setPrinterAddress(_address: string): void { }
export function clearPrinterAddress(): void { }
