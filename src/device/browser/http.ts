import type { Bodies, CallAnswer, SentCall } from '../contract'
import { phone } from './phone'

export async function sendFromBrowser<Form extends keyof Bodies>(form: Form, { url, method, headers, body }: SentCall): Promise<CallAnswer<Form>> {
  refuseWithoutNetwork()
  const answer = await fetch(url, { method, headers, body, redirect: 'manual', credentials: 'omit' })
  const content = (await answer[form]()) as Bodies[Form]
  refuseWithoutNetwork()
  return { statusCode: answer.type === 'opaqueredirect' ? 302 : answer.status, body: content }
}

function refuseWithoutNetwork() {
  if (phone.network === 'none') throw new Error('no network')
}
