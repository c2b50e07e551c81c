import { isRefusedLook } from '@/common/utils/requestFailures'
import { beginQuietly } from '@/runtime'

/**
 * Loads the data with which a dialog opens. Returns undefined if the server refuses the request: the dialog then opens with the data
 * that the page shows.
 */
export const unlessRefused = <Loaded>(load: () => Promise<Loaded>): Promise<Loaded | undefined> =>
  beginQuietly(load).catch((failure) => {
    if (!isRefusedLook(failure)) throw failure
    return undefined
  })
