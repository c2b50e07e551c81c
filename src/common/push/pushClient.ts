/*
 * Gets the phone's push client ID, stores it as `cid` and registers it for the logged-in user,
 * except on PDA terminals. Registration and retry call each other: without a network, a timer
 * starts the next attempt, which checks the token and the network again. A registration request
 * that fails is only logged, not repeated.
 */
import { registerPushDevice } from '@/common/api/account'
import { getToken } from '@/common/utils/session'
import { networkType } from '@/device/network'
import { pushClientId } from '@/device/push'
import { isPdaTerminal, systemInfo } from '@/device/system'
import { setStorage } from '@/runtime'

const maxRetries = 5
let retryTimer: ReturnType<typeof setTimeout> | undefined

/** Registers this phone for push messages to the logged-in user. */
export async function initPushClient(): Promise<void> {
  if (isPdaTerminal()) return
  try {
    const clientId = await pushClientId()
    console.info('publish client id cid', clientId)
    setStorage('cid', clientId)
    await registerPushClient(clientId)
  } catch (error) {
    console.error('[push-register] no client id', error)
  }
}

export async function registerPushClient(clientId: string, attempt = 0): Promise<void> {
  if (!clientId) return
  if (!getToken()) return console.info('[push-register] skip register without token')
  const network = await networkType().catch(() => 'none')
  if (network === 'none') return schedulePushRetry(clientId, attempt)
  try {
    await registerPushDevice({ pushClientId: clientId, uniDeviceId: systemInfo().deviceId })
  } catch (failure) {
    console.warn('[push-register] register failed', failure)
  }
}

export function schedulePushRetry(clientId: string, attempt: number): void {
  // The first attempt is number 0, so a phone that stays offline checks the network six times, 1.5
  // s or more apart, before it gives up.
  if (attempt >= maxRetries) return console.info('[push-register] skip register after network retry')
  clearTimeout(retryTimer)
  retryTimer = setTimeout(() => registerPushClient(clientId, attempt + 1), 1500)
}
