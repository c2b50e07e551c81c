import { createBackend } from '../app'
import { digest } from '../records/account/users'

export const backend = createBackend()

let token = ''

/** Makes a call as the app does, with the token of the last login. */
export async function call(method: 'GET' | 'POST', path: string, body?: unknown) {
  const response = await backend.request(path, {
    method,
    headers: { 'Content-Type': 'application/json', 'X-Token': token },
    body: JSON.stringify(body),
  })
  return { status: response.status, location: response.headers.get('location'), reply: await response.json() }
}

type Query = Record<string, string | number>

/** Returns the `data` of the reply. */
export const get = async (path: string, query: Query = {}) =>
  (await call('GET', `${path}?${new URLSearchParams(Object.entries(query).map(([key, value]) => [key, String(value)]))}`)).reply.data
export const post = async (path: string, body: unknown = {}) => (await call('POST', path, body)).reply.data
/** Returns the code of the reply, for calls that may be refused. */
export const codeOf = async (path: string, body: unknown) => (await call('POST', path, body)).reply.code

/** Returns the API calls of a path since the reset. */
export const sent = async (path: string) => (await call('GET', `/_backend/requests?path=${path}`)).reply
export const sentSms = async () => (await call('GET', '/_backend/sms')).reply

export const reset = () => post('/_backend/reset')

/** Logs a user in and returns the reply. After a successful login, all further calls are made by this user. */
export async function login(phone = '13800000001', password = 'abc12345') {
  const { reply } = await call('POST', '/sec/login/direct/ma', { phone, password: digest(password), clientCode: 'phone-1' })
  if (reply.code === '0000') token = reply.data
  return reply
}

export const useToken = (other: string) => void (token = other)
