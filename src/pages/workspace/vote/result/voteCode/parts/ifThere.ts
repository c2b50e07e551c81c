import type { RequestFailure } from '@/common/utils/requestFailures'

/**
 * Returns the response with a record, or undefined if the server refuses to show the record. Only for loading: a refusal doesn't prove
 * that the record was deleted.
 */
export const ifThere = <Reply>(reply: Promise<Reply>): Promise<Reply | undefined> =>
  reply.catch((failure: RequestFailure) => {
    if (failure.code) return undefined
    throw failure
  })
