import { Hono, type Context, type MiddlewareHandler } from 'hono'
import { cors } from 'hono/cors'
import { fieldsOnly, readBody, readQuery } from './body'
import { resetCollections } from './collection'
import { control, noteCall, obeyOrders } from './control'
import { storedFile } from './files'
import { localAddressIn } from './localAddresses'
import { codeAsNumber } from './numberCodes'
import { users } from './records/account/users'
import { Refusal, type Call, type Routes } from './service'
import { loginOf } from './sessions'

const services = import.meta.glob<Routes>(['./services/**/*.ts', '!./services/**/*.test.ts'], { eager: true, import: 'default' })
const routes = allRoutes(Object.entries(services))

function allRoutes(found: [file: string, routes: Routes][]): Routes {
  const all: Routes = {}
  for (const [file, own] of found) {
    const taken = Object.keys(own).find((path) => path in all)
    if (taken) throw new Error(`${file}: another service answers "${taken}" already`)
    Object.assign(all, own)
  }
  return all
}

/** Routes whose paths have named parts, such as "GET /chat/:chatId". */
const patterns = Object.keys(routes)
  .filter((route) => route.includes('/:'))
  .map((route) => ({
    handler: routes[route],
    pattern: new RegExp(`^${route.replace(/:(\w+)/g, '(?<$1>[^/]+)')}$`),
  }))

function routeOf(call: string): { handler?: Routes[string]; parts?: Record<string, string> } {
  if (call in routes) return { handler: routes[call] }
  const found = patterns.find(({ pattern }) => pattern.test(call))
  return { handler: found?.handler, parts: found?.pattern.exec(call)!.groups }
}

// First parts of the API's paths. Paths without a service yet are named here, too: their calls get a reply that says so, and aren't
// taken for files of the app.
const planned = 'advice ams api ballot crm cs eval material order oss poll res s sec settle sms teamwork vote votes wj'
const firstPart = (path: string) => path.split(/[/?]/)[1]
const apiParts = new Set(['_backend', ...planned.split(' '), ...Object.keys(routes).map(firstPart)])

/** Returns true if the first part of an address belongs to the API or to `/_backend`. */
export const isBackendPath = (url: string) => apiParts.has(firstPart(url))

interface BackendOptions {
  /** Serves the addresses that don't belong to the backend. */
  app?: MiddlewareHandler
}

export function createBackend({ app: staticApp }: BackendOptions = {}): Hono {
  resetCollections()
  const backend = new Hono()
  backend.route('/_backend', control)
  backend.use(
    cors({
      origin: '*',
      allowHeaders: ['X-Token', 'X-Requested-With', 'channel', 'mark', 'Content-Type', 'Authorization'],
      maxAge: 600,
    }),
  )
  backend.use(listCall)
  backend.use(obeyOrders)
  backend.get('/oss/group1/*', storedFile)
  backend.all('*', async (c, next) => (isBackendPath(c.req.path) ? answer(c) : next()))
  if (staticApp) backend.use(staticApp)
  // An unknown path without a file ending is a call to a service that doesn't exist yet.
  backend.all('*', (c) => (/\.\w+$/.test(c.req.path) ? c.notFound() : answer(c)))
  return backend
}

/**
 * Lists the API's calls for `/_backend/requests`, except for calls that fetch a stored file. Runs before `obeyOrders`, so that calls
 * with an ordered response are listed, too.
 */
const listCall: MiddlewareHandler = async (c, next) => {
  const { method, path } = c.req
  if (isBackendPath(path) && !path.startsWith('/oss/group')) {
    const body = fieldsOnly(await readBody(c.req))
    noteCall({ method, path, query: readQuery(c.req), body, headers: c.req.header(), at: Date.now() })
  }
  return next()
}

async function answer(c: Context): Promise<Response> {
  const { method, path } = c.req
  const { handler, parts } = routeOf(`${method} ${path}`)
  if (!handler) return envelope(c, '9999', '演示服务未提供此接口')

  const body = await readBody(c.req)
  const headers = c.req.header()
  const token = headers['x-token'] ?? ''
  const call = { query: { ...readQuery(c.req), ...parts }, body: body ?? {}, token, headers, origin: originOf(c) }
  try {
    const local = method === 'GET' ? undefined : localAddressIn(body)
    if (local) return envelope(c, '9999', `文件尚未上传：${local}`)
    if ('open' in handler) return reply(c, await handler.open(call))
    const user = users.find(({ opId }) => opId === loginOf(token))
    // No Location header: clients that follow redirects would never show the status.
    if (!user) return envelope(c, '9998', '账号已过期，请重新登录', null, 302)
    return reply(c, await handler({ ...call, user } satisfies Call))
  } catch (error) {
    if (error instanceof Refusal) return envelope(c, error.code, error.message, error.data)
    console.error(`${method} ${path}`, error)
    return envelope(c, '9999', '服务异常', null, 500)
  }
}

const reply = (c: Context, result: unknown) => (result instanceof Response ? result : envelope(c, '0000', '操作成功', result))

/** Writes empty texts and missing values as null, as most servers do, and the codes in `numberCodes.ts` as numbers. */
const nullForEmpty = (_key: string, value: unknown) => (value === '' || value === undefined ? null : codeAsNumber(value))

function envelope(c: Context, code: string, msg: string, data: unknown = null, status: 200 | 302 | 500 = 200): Response {
  // Demo records name stored files without a host: the host is only known from the request.
  const text = JSON.stringify({ code, msg, data }, nullForEmpty).replace(/(?<=[",;])\/oss\/group/g, `${originOf(c)}/oss/group`)
  return c.body(text, status, { 'Content-Type': 'application/json; charset=UTF-8' })
}

function originOf(c: Context): string {
  const { protocol, host } = new URL(c.req.url)
  return `${c.req.header('x-forwarded-proto') ?? protocol.slice(0, -1)}://${host}`
}
