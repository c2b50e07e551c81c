import type { RequestFailure } from '@/common/utils/requestFailures'

/** For a load: the server's answer about a record that may be gone; undefined where it refuses to give one. That proves nothing. */
export const ifThere = <Reply>(reply: Promise<Reply>): Promise<Reply | undefined> =>
  reply.catch((failure: RequestFailure) => {
    if (failure.code) return undefined
    throw failure
  })
