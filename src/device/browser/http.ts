import type { Bodies, CallAnswer, SentCall } from '../contract'
import { phone } from './phone'

export async function sendFromBrowser<Form extends keyof Bodies>(form: Form, { url, method, headers, body, signal }: SentCall): Promise<CallAnswer<Form>> {
  refuseWithoutNetwork()
  // Calls that the browser may keep wait for one another: one that hangs would hold up all later ones of its address.
  const answer = await fetch(url, { method, headers, body, signal, cache: 'no-store', redirect: 'manual', credentials: 'omit' })
  const content = (await answer[form]()) as Bodies[Form]
  refuseWithoutNetwork()
  return { statusCode: answer.type === 'opaqueredirect' ? 302 : answer.status, body: content }
}

function refuseWithoutNetwork() {
  if (phone.network === 'none') throw new Error('no network')
}
