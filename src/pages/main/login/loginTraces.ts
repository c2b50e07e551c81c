import type { RequestFailure } from '@/common/utils/request'
import { appendStoredLog } from '@/common/utils/storedLog'

/** Ways to log in, as the traces name them. */
export type LoginFlow = 'password' | 'wechat' | 'apple' | 'qrcode'

/** Records a step of a login, such as "password:tap", so that a failure in the field can be traced. */
export function recordLoginTrace(stage: `${LoginFlow}:${string}`, extra: object = {}): void {
  appendStoredLog('login_diagnostic_logs', { time: new Date().toISOString(), stage, extra })
  console.info('[login-diagnostic]', stage, extra)
}

/** Returns the parts of a failure that a trace may hold: never the data that was sent. */
export function getSafeLoginError(error?: unknown): object {
  if (!error) return {}
  const failure = error as RequestFailure & { errCode?: number }
  return {
    code: failure.code ?? failure.errCode,
    msg: failure.msg,
    errMsg: failure.errMsg,
    statusCode: failure.statusCode,
    requestId: failure.__requestId,
    networkType: failure.__networkType,
  }
}
