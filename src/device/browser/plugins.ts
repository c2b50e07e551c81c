/*
 * Plays a terminal's plugins in a browser: name and operation form a key such as
 * "Vexa-Print.listBeforeDevice", and the function under that key supplies the data.
 */
import type { PluginAnswer } from '../contract'
import { scanCode } from '../scan'

const printer = { name: 'HMA300-0421', address: '00:15:83:04:21:A0' }
const neighbour = { name: 'HMA300-0977', address: '00:15:83:09:77:B2' }

/** Simulated results of a terminal's plugins. Every other operation succeeds without data. */
const played: Record<string, () => Promise<unknown> | unknown> = {
  'Vexa-Scanner.open': async () => ({ scanCode: (await scanCode()) ?? '' }),
  'Vexa-Print.listBeforeDevice': () => [printer],
  'Vexa-Print.getDiscoveryDevices': () => [printer, neighbour],
}

export async function playPlugin(name: string, operation: string): Promise<PluginAnswer> {
  // A failure inside such a function rejects the call instead of changing `result`.
  return { result: '0', data: await played[`${name}.${operation}`]?.() }
}
