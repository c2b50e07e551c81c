import { vi } from 'vitest'

export const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const pause = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))

/** Fates of a request that loads something. */
export const loadFates = ['ok', 'slow', 'refused', 'lost', 'hangs'] as const
/**
 * Fates of the look right before a change. The app repeats a look without a response: 'lost' and 'empty' fail both times, 'lost
 * once' only the first time.
 */
export const lookFates = [...loadFates, 'empty', 'lost once'] as const
/** Fates of the change. `late`: the line breaks, but the change still arrives before the user's next step. */
export const changeFates = [...loadFates, 'empty', 'done, lost', 'done, 502', 'late'] as const
export interface Weather {
  look?: (typeof lookFates)[number]
  change: (typeof changeFates)[number]
  /** Fate of all other requests. */
  others: (typeof loadFates)[number]
}

export interface Reply {
  code: string
  msg?: string
  data?: unknown
}
export interface Server {
  /** Paths of the requests that change something. */
  changes: RegExp
  /**
   * Paths of the requests that load the user's choices. These requests always get a response, or else the user couldn't have chosen.
   */
  choices?: RegExp
  serve: (path: string, call: RequestInit) => Reply | Promise<Reply>
}

/** Line and server of one history, and what has happened so far. */
export const world = {
  story: [] as string[],
  faults: [] as string[],
  /**
   * Fates of the next requests. `change` counts for one change, `look` for one request of a look and its repetition, `others` until
   * the next step.
   */
  weather: {} as Partial<Weather>,
  server: {} as Server,
  /**
   * Runs when a change is sent. Returns a function that runs when the change arrives; this function may return another function, which
   * runs once the server has handled the change.
   */
  onChange: (): (() => (() => void) | undefined) => () => undefined,
  underWay: 0,
  /**
   * Requests since the last tap whose response is missing, empty or a refusal. If there are any, the app may not know the edits of
   * colleagues.
   */
  unanswered: new Set<string>(),
  /** The server has refused a look since the last tap, or returned nothing. Then the server judges the change itself. */
  isSilent: false,
  late: [] as (() => unknown)[],
}

export function tell(event: string) {
  world.story.push(event)
}
export function fault(what: string) {
  world.faults.push(what)
  tell(`  ✗ ${what}`)
}

/** Replaces `fetch`. */
export async function carry(url: string, call: RequestInit): Promise<Response> {
  const path = url.replace(/^https?:\/\/[^/]+/, '')
  const { changes, choices, serve } = world.server
  if (choices?.test(path)) return Response.json(await serve(path, call))
  const isChange = changes.test(path)
  const { look, change, others = 'ok' } = world.weather
  const fate = (isChange ? change : look) ?? others
  const isStillBad = look === 'lost' || look === 'empty'
  world.weather = isChange ? { others } : { look: isStillBad ? 'lost once' : undefined, change, others }
  tell(`  ${path} ${isChange ? `${String(call.body)} ` : ''}– ${fate}`)
  const arrives = isChange ? world.onChange() : undefined
  async function arrive() {
    const changed = arrives?.()
    const reply = await serve(path, call)
    changed?.()
    return reply
  }
  world.isSilent ||= !isChange && (fate === 'refused' || fate === 'empty')
  world.underWay++
  const question = path + String(call.body)
  world.unanswered.add(question)
  try {
    const response = await Promise.race([ending(call.signal), answer(fate, arrive)])
    if (fate === 'ok' || fate === 'slow') world.unanswered.delete(question)
    return response
  } finally {
    world.underWay--
  }
}

async function answer(fate: Weather['look'] | Weather['change'], arrive: () => Promise<Reply>): Promise<Response> {
  const way = fate === 'slow' ? 4000 : 50
  await pause(way)
  if (fate === 'hangs') return new Promise(() => undefined)
  if (fate === 'refused') return Response.json({ code: '9999', msg: '系统繁忙' })
  if (fate === 'late') world.late.push(arrive)
  if (fate === 'late' || fate === 'lost' || fate === 'lost once') throw new TypeError('Failed to fetch')
  const reply = await arrive()
  // Only a success can arrive as an empty response: a refusal always has its reason.
  const response = fate === 'empty' && reply.code === '0000' ? new Response() : Response.json(reply)
  await pause(way)
  if (fate === 'done, lost') throw new TypeError('Failed to fetch')
  if (fate === 'done, 502') return new Response('', { status: 502 })
  return response
}

const ending = (signal?: AbortSignal | null) =>
  new Promise<never>((_, reject) => signal?.addEventListener('abort', () => reject(new TypeError('aborted'))))
