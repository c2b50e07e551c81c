import type { PushNotificationSchema } from '@capacitor/push-notifications'
import { settings } from '@/config/settings'
import { phoneMessages, tellPhone } from './browser/phone'
import type { PushMessage } from './contract'
import { deviceFacts } from './deviceFacts'
import { readJson } from './readJson'
import { inShell, listenToPlugin, shellPlugins, tryPlugin } from './shell/bridge'

/** Returns the id under which the push service reaches this phone; empty if there is no push service. */
export async function pushClientId(): Promise<string> {
  if (!inShell) return `browser-${deviceFacts().deviceId}`
  // Without Firebase's settings, registering would crash the Android app.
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

/** Returns the payload of a message. A payload that was sent as text is parsed. */
const readPayload = (data?: { payload?: unknown }) => {
  const payload = data?.payload ?? data
  return typeof payload === 'string' ? readJson(payload) : payload
}

/** Sets the number on the app's icon. */
export function setBadge(count: number): void {
  if (!inShell) return tellPhone('app', 'badge', { count })
  // Without this check an iPhone would ask the user to allow notifications.
  void tryPlugin(async ({ Badge }) => (await Badge.checkPermissions()).display === 'granted' && Badge.set({ count }))
}

/** Removes the number on the app's icon, and the notifications that the phone still shows. */
export function clearNotifications(): void {
  setBadge(0)
  if (inShell && settings.hasPush) void tryPlugin(({ PushNotifications }) => PushNotifications.removeAllDeliveredNotifications())
}
