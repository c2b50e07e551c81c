import { networkErrorMessage, type RequestFailure } from '@/common/utils/requestFailures'

/** Loading for the first time; there; or not to be had: then the page says why and offers to load again. */
export type RecordState = 'loading' | 'ready' | FailedLoad

interface FailedLoad {
  reason: string
}

/** What is said of a load that failed: the server's own words, unless it was never reached. */
export function failedLoad(failure: unknown): FailedLoad {
  const { __isNetworkError, msg } = (failure ?? {}) as RequestFailure
  return { reason: __isNetworkError ? networkErrorMessage(failure) : msg || '加载失败' }
}
