import type { RequestFailure } from '@/common/utils/requestFailures'

/** The server's answer about a record that may be gone; undefined where it refuses to give one. */
export const ifThere = <Reply>(reply: Promise<Reply>): Promise<Reply | undefined> =>
  reply.catch((failure: RequestFailure) => {
    if (failure.code) return undefined
    throw failure
  })
