/** Text of the code; "" when nothing was read, null when the user cancelled. */
export async function scanCode(_options: { onlyQrCode?: boolean } = {}): Promise<string | null> { throw new Error('not built yet') }
