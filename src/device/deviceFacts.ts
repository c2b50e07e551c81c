import { readBrowserFacts } from './browser/facts'
import type { DeviceFacts } from './contract'

let facts: DeviceFacts | undefined

/** A phone's shell is asked once, before the app is created. */
export const setDeviceFacts = (found: DeviceFacts) => (facts = found)

export const deviceFacts = (): DeviceFacts => (facts ??= readBrowserFacts())
