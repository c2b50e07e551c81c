export interface HardwareKeyEvent { keyCode: number; preventDefault?(): void }

export const BACK_KEY = 4

export function onHardwareKey(_handler: (event: HardwareKeyEvent) => void): () => void { return () => {} }
