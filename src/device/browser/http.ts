import type { Bodies, CallAnswer, SentCall } from '../contract'
import { phone } from './phone'

export async function sendFromBrowser<Form extends keyof Bodies>(form: Form, call: SentCall): Promise<CallAnswer<Form>> {
  const answer = await fetchFromBrowser(call)
  const content = (await answer[form]()) as Bodies[Form]
  refuseWithoutNetwork()
  return { statusCode: statusOf(answer), body: content }
}

export async function fetchFromBrowser({ url, method, headers, body, signal }: SentCall): Promise<Response> {
  refuseWithoutNetwork()
  // Without `no-store`, a browser may send requests to the same address one after the other: a hanging request would block all later
  // ones.
  return fetch(url, { method, headers, body, signal, cache: 'no-store', redirect: 'manual', credentials: 'omit' })
}

export const statusOf = (answer: Response) => (answer.type === 'opaqueredirect' ? 302 : answer.status)

function refuseWithoutNetwork() {
  if (phone.network === 'none') throw new Error('no network')
}
