import { isRefusedLook } from '@/common/utils/requestFailures'
import { beginQuietly } from '@/runtime'

/** For what a dialog begins with: undefined where the server refuses to tell, so that it begins with what the page shows. */
export const unlessRefused = <Loaded>(load: () => Promise<Loaded>): Promise<Loaded | undefined> =>
  beginQuietly(load).catch((failure) => {
    if (!isRefusedLook(failure)) throw failure
    return undefined
  })
