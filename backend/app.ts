import { Hono, type Context, type MiddlewareHandler } from 'hono'
import { cors } from 'hono/cors'
import { resetCollections } from './collection'
import { control, noteCall, obeyOrders } from './control'
import { storedFile } from './files'
import { localAddressIn } from './localAddresses'
import { users } from './records/users'
import { Refusal, type Call, type Fields, type Routes } from './service'
import { loginOf } from './sessions'

const services = import.meta.glob<Routes>(['./services/*.ts', '!./services/*.test.ts'], { eager: true, import: 'default' })
const routes: Routes = Object.assign({}, ...Object.values(services))

// The services' path prefixes, so that a call that no service answers yet is told from a file of the app.
const prefixes =
  /^\/(_backend|advice|ams|api|ballot|captcha|crm|cs|eval|material|onlinePreview|order|oss|poll|res|s|sec|settle|sms|teamwork|votes?|wj)(\/|\?|$)/

/** Whether an address belongs to the backend; all others belong to the app's own files. */
export const isBackendPath = (url: string) => prefixes.test(url)

export interface BackendOptions {
  /** Answers the addresses that aren't the backend's. */
  app?: MiddlewareHandler
}

export function createBackend({ app: staticApp }: BackendOptions = {}): Hono {
  resetCollections()
  const backend = new Hono()
  backend.use(
    cors({
      origin: '*',
      allowHeaders: ['X-Token', 'X-Requested-With', 'channel', 'mark', 'Content-Type'],
      maxAge: 600,
    }),
  )
  backend.route('/_backend', control)
  backend.use(obeyOrders)
  backend.get('/oss/group1/*', storedFile)
  backend.all('*', async (c, next) => (isBackendPath(c.req.path) ? answer(c) : next()))
  if (staticApp) backend.use(staticApp)
  return backend
}

async function answer(c: Context): Promise<Response> {
  const { method, path } = c.req
  const query = c.req.query()
  const headers = c.req.header()
  const body = await readBody(c)
  noteCall({ method, path, query, body: withoutFiles(body), headers, at: Date.now() })

  const handler = routes[`${method} ${path}`]
  if (!handler) return envelope(c, '9999', '演示服务未提供此接口')

  const token = headers['x-token'] ?? ''
  const call = { query, body: body ?? {}, token, headers, origin: originOf(c) }
  try {
    const local = method === 'GET' ? undefined : localAddressIn(body)
    if (local) return envelope(c, '9999', `文件尚未上传：${local}`)
    if ('open' in handler) return reply(c, await handler.open(call))
    const user = users.find(({ opId }) => opId === loginOf(token))
    // No Location: clients that follow redirects would never show the status.
    if (!user) return envelope(c, '9998', '账号已过期，请重新登录', null, 302)
    return reply(c, await handler({ ...call, user } satisfies Call))
  } catch (error) {
    if (error instanceof Refusal) return envelope(c, error.code, error.message, error.data)
    console.error(`${method} ${path}`, error)
    return envelope(c, '9999', '服务异常', null, 500)
  }
}

const reply = (c: Context, result: unknown) => (result instanceof Response ? result : envelope(c, '0000', '操作成功', result))

function envelope(c: Context, code: string, msg: string, data: unknown = null, status: 200 | 302 | 500 = 200): Response {
  // Demo records name stored files without a host, since that is only known now.
  const text = JSON.stringify({ code, msg, data }).replace(/(?<=[",;])\/oss\/group/g, `${originOf(c)}/oss/group`)
  return c.body(text, status, { 'Content-Type': 'application/json; charset=UTF-8' })
}

function originOf(c: Context): string {
  const { protocol, host } = new URL(c.req.url)
  return `${c.req.header('x-forwarded-proto') ?? protocol.slice(0, -1)}://${host}`
}

async function readBody(c: Context): Promise<Fields | null> {
  if (c.req.method === 'GET') return null
  if (/multipart|urlencoded/.test(c.req.header('content-type') ?? '')) return c.req.parseBody()
  const text = await c.req.text()
  try {
    return text ? JSON.parse(text) : null
  } catch {
    return { text }
  }
}

function withoutFiles(body: Fields | null): Fields | null {
  if (!body || !Object.values(body).some((value) => value instanceof File)) return body
  const plain = ([key, value]: [string, unknown]) =>
    value instanceof File ? [key, { name: value.name, type: value.type, size: value.size }] : [key, value]
  return Object.fromEntries(Object.entries(body).map(plain))
}
