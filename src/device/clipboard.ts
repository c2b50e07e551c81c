export async function readClipboard(): Promise<string> { return '' }
export async function writeClipboard(_text: string): Promise<void> { }
