import type { PushNotificationSchema } from '@capacitor/push-notifications'
import { phoneMessages, tellPhone } from './browser/phone'
import type { PushMessage } from './contract'
import { deviceFacts } from './deviceFacts'
import { inShell, shellPlugins } from './shell/bridge'

/** Under which the push service reaches this phone. */
export async function pushClientId(): Promise<string> {
  if (!inShell) return `browser-${deviceFacts().deviceId}`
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
    Promise.all(listening).then(() => PushNotifications.register()).catch(reject)
  })
}

export function onPushMessage(handler: (message: PushMessage) => void): () => void {
  if (!inShell) {
    phoneMessages.on('push', handler)
    return () => phoneMessages.off('push', handler)
  }
  const pass = (type: string, { title, body, data }: PushNotificationSchema) =>
    handler({ type, data: { payload: data?.payload ?? data, title, content: body } })
  const listening = shellPlugins().then(({ PushNotifications }) => Promise.all([
    PushNotifications.addListener('pushNotificationReceived', (notification) => pass('receive', notification)),
    PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) => pass('click', notification)),
  ]))
  return () => void listening.then((listeners) => listeners.forEach((listener) => listener.remove()))
}

/** The number on the app's icon. */
export function setBadge(count: number): void {
  if (inShell) void shellPlugins().then(({ PhoneServices }) => PhoneServices.setBadge({ count }))
  else tellPhone('app', 'badge', { count })
}
