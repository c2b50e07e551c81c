import type { PushNotificationSchema } from '@capacitor/push-notifications'
import { settings } from '@/config/settings'
import { phoneMessages, tellPhone } from './browser/phone'
import type { PushMessage } from './contract'
import { deviceFacts } from './deviceFacts'
import { readJson } from './readJson'
import { inShell, listenToPlugin, shellPlugins, tryPlugin } from './shell/bridge'

/** Under which the push service reaches this phone; empty where there is none. */
export async function pushClientId(): Promise<string> {
  if (!inShell) return `browser-${deviceFacts().deviceId}`
  // Registering ends the process of a package that Firebase doesn't know.
  if (!settings.hasPush) return ''
  const { PushNotifications } = await shellPlugins()
  await PushNotifications.requestPermissions()
  return new Promise((resolve, reject) => {
    const listening = [
      PushNotifications.addListener('registration', ({ value }) => end(() => resolve(value))),
      PushNotifications.addListener('registrationError', ({ error }) => end(() => reject(new Error(error)))),
    ]
    const end = (settle: () => void) => {
      listening.forEach((listener) => listener.then(({ remove }) => remove()))
      settle()
    }
    Promise.all(listening)
      .then(() => PushNotifications.register())
      .catch(reject)
  })
}

export function onPushMessage(handler: (message: PushMessage) => void): () => void {
  if (!inShell) {
    phoneMessages.on('push', handler)
    return () => phoneMessages.off('push', handler)
  }
  const pass = (type: string, { title, body, data }: PushNotificationSchema) =>
    handler({ type, data: { payload: readPayload(data), title, content: body } })
  const endings = [
    listenToPlugin(({ PushNotifications }) =>
      PushNotifications.addListener('pushNotificationReceived', (notification) => pass('receive', notification)),
    ),
    listenToPlugin(({ PushNotifications }) =>
      PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) => pass('click', notification)),
    ),
  ]
  return () => endings.forEach((end) => end())
}

/** The fields of a message are texts, also a record among them. */
const readPayload = (data?: { payload?: unknown }) => {
  const payload = data?.payload ?? data
  return typeof payload === 'string' ? readJson(payload) : payload
}

/** The number on the app's icon. */
export function setBadge(count: number): void {
  if (!inShell) return tellPhone('app', 'badge', { count })
  // An iPhone would ask its user for notifications.
  void tryPlugin(async ({ Badge }) => (await Badge.checkPermissions()).display === 'granted' && Badge.set({ count }))
}
