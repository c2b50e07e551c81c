import { readBrowserFacts } from './browser/facts'
import type { DeviceFacts } from './contract'

let facts: DeviceFacts | undefined

/** Stores the facts that the phone's shell returns before the app is created. */
export const setDeviceFacts = (found: DeviceFacts) => (facts = found)

export const deviceFacts = (): DeviceFacts => (facts ??= readBrowserFacts())
