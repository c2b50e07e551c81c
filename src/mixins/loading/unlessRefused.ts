import { isRefusedLook } from '@/common/utils/requestFailures'
import { beginQuietly } from '@/runtime'

/**
 * Loads the data with which a dialog opens, or on which a change builds. Returns undefined if the server refuses the request: the
 * dialog or the change then uses the data that the page has.
 */
export const unlessRefused = <Loaded>(load: () => Promise<Loaded>): Promise<Loaded | undefined> =>
  beginQuietly(load).catch((failure) => {
    if (!isRefusedLook(failure)) throw failure
    return undefined
  })
