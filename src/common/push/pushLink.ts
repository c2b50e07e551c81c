import type { PushPayload } from '@/common/api/advice'
import { samePerson } from '@/common/utils/session'
import { findRoute } from '@/config/routes'
import { onPushMessage } from '@/device/push'
import { events, keepHandedOver, navigateTo, readAddress, uncheckedAddress } from '@/runtime'

export function openPushLink(payload?: PushPayload | null): void {
  if (!payload?.url || payload.urlType !== 'navigateTo') return
  const { route, fullPath } = readAddress(payload.url)
  if (findRoute(route)?.inside === 'behind a proof') return
  const stillHere = samePerson()
  navigateTo(uncheckedAddress(`/${fullPath}`), readParams(payload.urlParams), () => keepHandedOver(stillHere)).catch(() => {
    // The server may name a page that this version lacks.
  })
}

/** Reads parameters such as "eventCode:7|time:12:30". Only the first ":" of a pair separates: values may be times and addresses. */
function readParams(text = ''): Record<string, string> {
  const values: Record<string, string> = {}
  for (const pair of (text || '').split('|').filter(Boolean)) {
    const [key] = pair.split(':', 1)
    values[key] = pair.slice(key.length + 1)
  }
  return values
}

let listening = false

/**
 * While a user is logged in, opens the page of each notification that the user taps. If a notification is tapped after the logout, its
 * page opens after the next login.
 */
export function listenForPush(): void {
  if (listening) return
  listening = true
  const end = onPushMessage((message) => {
    console.info('收到监听消息:', message)
    if (message.type === 'click') openPushLink(message.data?.payload as PushPayload | undefined)
  })
  events.once('sessionEnded', () => {
    end()
    listening = false
  })
}
