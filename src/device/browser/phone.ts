import { settings } from '@/config/settings'
import { createEventBus, openAddress, pageStack, pressBackKey, setAppInFront } from '@/runtime'
import type { AppleAnswer, PushMessage, PlatformFailure, WechatAnswer } from '../contract'

const kinds = ['android', 'ios', 'harmonyos', 'pda', 'r860s'] as const
export type PhoneKind = (typeof kinds)[number]

interface PhoneCall {
  service: string
  operation: string
  data: unknown
}

export interface SignInPlay<Answer> {
  installed?: boolean
  /** "silent": the provider never answers. */
  answer?: Answer | Partial<PlatformFailure> | 'silent'
}

/** Phone that the browser simulates. Developers and tests control this phone by `window.phone`. */
export interface BrowserPhone {
  readonly kind: PhoneKind
  /** Returns the routes of the open pages, from the bottom to the top page. */
  pages(): string[]
  /** Opens a page above the others, or switches to a tab. */
  open(address: string): Promise<void>
  /** Text for the next scan only; null cancels the scan. If unset, the user types the text. */
  scan?: string | null
  clipboard: string
  network: string
  wechat?: SignInPlay<WechatAnswer>
  apple?: SignInPlay<AppleAnswer>
  pressKey(code: number): void
  away: boolean
  push(message: PushMessage): void
  /** Calls that the app has made to the phone. */
  calls: PhoneCall[]
  /** Answers to these calls, by "service.operation". An answer `{ fail: reason }` makes the call fail with `reason`. */
  answers: Record<string, unknown>
}

export const BACK_KEY = 4

/** Events that come from outside the app: "network" and "key". */
export const phoneEvents = createEventBus()
/** Events of the type "push". A message waits until the app listens, as on a real phone. */
export const phoneMessages = createEventBus({ keepUnheard: true })

// The simulated phone starts online, even if the browser is offline: the app must also run on a machine without any network.
let online = true
addEventListener('online', () => (online = true))
addEventListener('offline', () => (online = false))

export function createPhone(address: string, given: Partial<BrowserPhone> = {}): BrowserPhone {
  const asked = new URLSearchParams(address).get('phone')?.toLowerCase()
  let network: string | undefined
  let away = false
  const phone: BrowserPhone = {
    kind: kinds.find((kind) => kind === (asked ?? given.kind)) ?? 'android',
    pages: () => pageStack().map(({ route }) => route),
    open: openAddress,
    clipboard: '',
    get network() {
      return network ?? (online ? 'wifi' : 'none')
    },
    set network(type) {
      network = type
      phoneEvents.emit('network')
    },
    pressKey(code) {
      if (code === BACK_KEY) pressBackKey()
      else phoneEvents.emit('key', { keyCode: code })
    },
    get away() {
      return away
    },
    set away(left) {
      away = left
      setAppInFront(!left)
    },
    push: (message) => phoneMessages.emit('push', message),
    calls: [],
    answers: {},
  }
  const { kind: _kind, ...members } = given
  return Object.assign(phone, members)
}

type PhoneWindow = Window & { phone?: Partial<BrowserPhone> }

export const phone = createPhone(settings.isTried ? location.search : '', (window as PhoneWindow).phone)

export function showPhone(): void {
  ;(window as PhoneWindow).phone = phone
}

const hasFailed = (answer: unknown): answer is { fail: unknown } => typeof answer === 'object' && answer !== null && 'fail' in answer

/** Records a call to the phone that needs no answer. */
export function tellPhone(service: string, operation: string, data: unknown = {}): void {
  phone.calls.push({ service, operation, data })
}

/** Records a call to the phone. Returns the answer set in `phone.answers`, or else the result of `usual`. */
export async function askPhone<Answer>(
  service: string,
  operation: string,
  data: unknown,
  usual: () => Answer | Promise<Answer>,
): Promise<Answer> {
  tellPhone(service, operation, data)
  const key = `${service}.${operation}`
  if (!(key in phone.answers)) return usual()
  const answer = phone.answers[key]
  if (hasFailed(answer)) throw answer.fail
  return answer as Answer
}
