import { createBackend } from '../app'
import { digest } from '../records/account/users'

export const backend = createBackend()

let token = ''

/** A call of the app, with the token of the last login. */
export async function call(method: 'GET' | 'POST', path: string, body?: unknown) {
  const response = await backend.request(path, {
    method,
    headers: { 'Content-Type': 'application/json', 'X-Token': token },
    body: JSON.stringify(body),
  })
  return { status: response.status, location: response.headers.get('location'), reply: await response.json() }
}

type Query = Record<string, string | number>

/** The `data` of the reply. */
export const get = async (path: string, query: Query = {}) =>
  (await call('GET', `${path}?${new URLSearchParams(Object.entries(query).map(([key, value]) => [key, String(value)]))}`)).reply.data
export const post = async (path: string, body: unknown = {}) => (await call('POST', path, body)).reply.data
/** The reply's code, for calls that may be refused. */
export const codeOf = async (path: string, body: unknown) => (await call('POST', path, body)).reply.code

/** The API calls of a path since the reset. */
export const sent = async (path: string) => (await call('GET', `/_backend/requests?path=${path}`)).reply
export const sentSms = async () => (await call('GET', '/_backend/sms')).reply

export const reset = () => post('/_backend/reset')

/** The reply to a login; the calls after a successful one are that user's. */
export async function login(phone = '13800000001', password = 'abc12345') {
  const { reply } = await call('POST', '/sec/login/direct/ma', { phone, password: digest(password), clientCode: 'phone-1' })
  if (reply.code === '0000') token = reply.data
  return reply
}

export const useToken = (other: string) => void (token = other)
