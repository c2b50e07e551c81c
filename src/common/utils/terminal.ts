import { submitTerminalRecord, type TerminalRecord } from '@/common/api/app'
import { isPdaTerminal, systemInfo } from '@/device/system'
import { getStorage, setStorage } from '@/runtime'
import { deviceConfigStore } from './io'
import { getToken } from './session'

const terminalFile = 'brindlewjConfig.json'

/**
 * Sends the data of this device to the server: once per login, or again with `force`. `then` runs when the server has stored them, or
 * at once if nobody is logged in.
 */
export async function recordTerminal(then?: () => void, force = false): Promise<void> {
  // The store holds the text "false", not the boolean.
  if (!force && getStorage('NeedSaveTerminalInfo') === 'false') return
  if (!getToken()) return then?.()
  const known = isPdaTerminal() ? await readTerminalFile() : {}
  try {
    const { data } = await submitTerminalRecord({ systemInfo: JSON.stringify({ ...systemInfo(), ...known }) })
    if (isPdaTerminal()) keepTerminal(data)
  } catch {
    return
  }
  setStorage('NeedSaveTerminalInfo', 'false')
  then?.()
}

/** Stores the record of this terminal, also in the terminal's own file: the next start reads the terminal's identity from there. */
export function keepTerminal(record: TerminalRecord | null | undefined): void {
  if (!isTerminal(record)) return
  setStorage('AppTerminalSerialNum', record)
  deviceConfigStore.storage(terminalFile, record).catch(() => {
    // `deviceConfigStore` has logged the reason, and the server knows the terminal all the same.
  })
}

export const keptTerminal = () => getStorage<TerminalRecord>('AppTerminalSerialNum') || undefined

async function readTerminalFile(): Promise<Partial<TerminalRecord>> {
  try {
    const record: unknown = JSON.parse(await deviceConfigStore.read(terminalFile))
    if (!isTerminal(record)) return {}
    const { code, orgId, orgName } = record
    return { code: code || undefined, orgId: orgId || undefined, orgName: orgName || undefined }
  } catch {
    return {}
  }
}

const isTerminal = (record: unknown): record is TerminalRecord =>
  typeof record === 'object' && record !== null && !Array.isArray(record) && Object.keys(record).length > 0
