import { isRefusedLook, networkErrorMessage, type RequestFailure } from '@/common/utils/requestFailures'

/** State of a record or of a part of a page: loading, loaded, or failed with a reason for the user. */
export type RecordState = 'loading' | 'ready' | FailedLoad

interface FailedLoad {
  reason: string
  /** A further try may help. Left out if the server has refused the request, or if its reply lacks the needed data. */
  isLost?: true
}

/** Returns the state after a failed load. The reason is the `msg` of the failure, such as the server's text, or a general text. */
export function failedLoad(failure: unknown): FailedLoad {
  const { __isNetworkError, msg } = (failure ?? {}) as RequestFailure
  const reason = __isNetworkError ? networkErrorMessage(failure) : msg || '加载失败'
  return isRefusedLook(failure) ? { reason } : { reason, isLost: true }
}
