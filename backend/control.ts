import { Hono, type MiddlewareHandler } from 'hono'
import { resetCollections } from './collection'
import { expireLogins } from './sessions'

/** Calls below "/_backend", with which tests steer the backend and try failures. */

interface SeenCall {
  method: string
  path: string
  query: Record<string, string>
  body: unknown
  headers: Record<string, string>
  at: number
}

/** Order for the next calls of a path: a delay, a failure or a given response. Several orders for one path are carried out in turn. */
interface Order {
  path: string
  method?: string
  times?: number
  /** Milliseconds to wait first. An order with nothing but `wait` only delays the call. */
  wait?: number
  /** Holds the call until `/_backend/release` or a reset, so that a test has time for its steps on the slowest machine. */
  hold?: boolean
  /** Carries out the call and loses the response. */
  drop?: boolean
  /** `status`, `body`, `code` and `msg` form the response, and the call isn't carried out. `code` and `msg` make a reply envelope. */
  status?: number
  body?: unknown
  code?: string
  msg?: string
}

const seenCalls: SeenCall[] = []
const sentSms: { phone: string; validCode: string }[] = []
const orders: Order[] = []
let heldCalls: (() => void)[] = []
/** Number of resets so far. A call that was held or delayed during a reset must not change the new records. */
let round = 0

const releaseCalls = () => {
  heldCalls.forEach((goOn) => goOn())
  heldCalls = []
}

export const noteCall = (call: SeenCall) => void seenCalls.push(call)
export const noteSms = (phone: string, validCode: string) => void sentSms.push({ phone, validCode })

/** Refuses pages of other origins, and foreign host names that lead to this machine: the responses contain login tokens. */
const fromHereOnly: MiddlewareHandler = async (c, next) => {
  const { host, hostname } = new URL(c.req.url)
  const origin = c.req.header('origin')
  const isNamed = hostname !== 'localhost' && /[a-z]/i.test(hostname) && !hostname.startsWith('[')
  return isNamed || (origin && origin.replace(/^https?:\/\//, '') !== host) ? c.text('', 403) : next()
}

export const control = new Hono()
  .use(fromHereOnly)
  .post('/reset', (c) => {
    resetCollections()
    for (const list of [seenCalls, sentSms, orders]) list.length = 0
    round++
    releaseCalls()
    return c.json({ ok: true })
  })
  .get('/requests', (c) => {
    const path = c.req.query('path')
    return c.json(path ? seenCalls.filter((call) => call.path === path) : seenCalls)
  })
  .post('/next', async (c) => {
    orders.push(await c.req.json<Order>())
    return c.json({ ok: true })
  })
  .post('/release', (c) => {
    // Orders from before the release don't hold calls that arrive later: nothing would release these calls.
    for (const order of orders) order.hold = false
    releaseCalls()
    return c.json({ ok: true })
  })
  .post('/expire', (c) => {
    expireLogins()
    return c.json({ ok: true })
  })
  .get('/sms', (c) => c.json(sentSms))

/** Carries out the order that `/_backend/next` has stored for this call. */
export const obeyOrders: MiddlewareHandler = async (c, next) => {
  const order = takeOrder(c.req.method, c.req.path)
  if (!order) return next()
  const begun = round
  if (order.wait) await new Promise((resolve) => setTimeout(resolve, order.wait))
  if (order.hold) await new Promise<void>((resolve) => heldCalls.push(resolve))
  if (begun !== round) return c.body(null, 503)
  const ready = orderedAnswer(order)
  if (ready) c.res = ready
  else await next()
  if (order.drop) c.res = cutOff(c.res)
}

function takeOrder(method: string, path: string): Order | undefined {
  const index = orders.findIndex((order) => order.path === path && (!order.method || order.method.toUpperCase() === method))
  const order = orders[index]
  if (!order) return undefined
  const left = (order.times ?? 1) - 1
  if (left > 0) orders[index] = { ...order, times: left }
  else orders.splice(index, 1)
  return order
}

function orderedAnswer({ status, body, code, msg }: Order): Response | undefined {
  const given = [status, body, code, msg].some((value) => value !== undefined)
  if (!given) return undefined
  const reply = code === undefined && msg === undefined ? body : { code: code ?? '9999', msg: msg ?? '', data: body ?? null }
  const text = reply === undefined ? '' : typeof reply === 'string' ? reply : JSON.stringify(reply)
  const bare = status === 204 || status === 304
  return new Response(bare ? null : text, { status: status ?? 200, headers: { 'Content-Type': 'application/json' } })
}

/** Breaks the connection after the first byte of the response's body. A browser would repeat a request that got no byte at all. */
function cutOff(answer: Response): Response {
  const headers = new Headers(answer.headers)
  headers.set('Content-Length', '1000')
  const body = new ReadableStream({
    async start(stream) {
      stream.enqueue(new TextEncoder().encode('{'))
      await new Promise((resolve) => setTimeout(resolve, 50))
      // The server prints the stack of every error, except for errors with this code.
      stream.error(Object.assign(new Error('cut off as ordered'), { code: 'ERR_STREAM_PREMATURE_CLOSE' }))
    },
  })
  return new Response(body, { status: 200, headers })
}
