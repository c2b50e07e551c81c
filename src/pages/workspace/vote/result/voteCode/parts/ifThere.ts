import type { RequestFailure } from '@/common/utils/requestFailures'

/**
 * Returns undefined if the server refuses to show a record, which may be deleted. Only for loading: a refusal doesn't prove that the
 * record is gone.
 */
export const ifThere = <Reply>(reply: Promise<Reply>): Promise<Reply | undefined> =>
  reply.catch((failure: RequestFailure) => {
    if (failure.code) return undefined
    throw failure
  })
