import { settings } from '@/config/settings'
import { createEventBus, openAddress, pageStack, pressBackKey, setAppInFront } from '@/runtime'
import type { AppleAnswer, PushMessage, PlatformFailure, WechatAnswer } from '../contract'

const kinds = ['android', 'ios', 'harmonyos', 'pda', 'r860s'] as const
export type PhoneKind = (typeof kinds)[number]

export interface PhoneCall {
  service: string
  operation: string
  data: unknown
}

export interface SignInPlay<Answer> {
  installed?: boolean
  /** "silent": the other side never answers. */
  answer?: Answer | Partial<PlatformFailure> | 'silent'
}

/** The phone that a browser plays, as `window.phone`: a person at a desk, or a test, holds it in the hand. */
export interface BrowserPhone {
  readonly kind: PhoneKind
  /** The routes of the open pages from the bottom. */
  pages(): string[]
  /** Opens a page above the others, or switches to a tab. */
  open(address: string): Promise<void>
  /** What the next scan reads, once; null cancels it. Unset, it can be typed. */
  scan?: string | null
  clipboard: string
  network: string
  wechat?: SignInPlay<WechatAnswer>
  apple?: SignInPlay<AppleAnswer>
  pressKey(code: number): void
  away: boolean
  push(message: PushMessage): void
  /** What was asked of the phone. */
  calls: PhoneCall[]
  /** What such calls answer, by "service.operation"; `{fail: …}` makes them fail with that record. */
  answers: Record<string, unknown>
}

export const BACK_KEY = 4

/** "network" and "key": what happens to the phone from outside. */
export const phoneEvents = createEventBus()
/** "push": a message waits until the app listens, as it does on a phone. */
export const phoneMessages = createEventBus({ keepUnheard: true })

// Only changes count: on a machine that reaches nothing but itself a browser calls itself offline, and the app runs there too.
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

/** Notes what the app tells the phone without waiting for an answer. */
export function tellPhone(service: string, operation: string, data: unknown = {}): void {
  phone.calls.push({ service, operation, data })
}

/** Notes what the app asks of the phone and answers as `phone.answers` says, else with `usual`. */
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
