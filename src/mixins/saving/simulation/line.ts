import { vi } from 'vitest'

export const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const pause = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))

/** What may become of a call that loads something, … */
export const loadFates = ['ok', 'slow', 'refused', 'lost', 'hangs'] as const
/** … of the look right before a change, which is asked for twice, … */
export const lookFates = [...loadFates, 'empty', 'lost once'] as const
/** … and of the change. `late`: its line breaks, and it arrives before the user's next step all the same. */
export const changeFates = [...loadFates, 'empty', 'done, lost', 'done, 502', 'late'] as const
export interface Weather {
  look?: (typeof lookFates)[number]
  change: (typeof changeFates)[number]
  /** Of all other calls. */
  others: (typeof loadFates)[number]
}

export interface Reply {
  code: string
  msg?: string
  data?: unknown
}
export interface Server {
  /** The paths of the calls that change something. */
  changes: RegExp
  /** Those that ask what the user may choose: without an answer he can't have chosen it. */
  choices?: RegExp
  serve: (path: string, call: RequestInit) => Reply | Promise<Reply>
}

/** Line and server of one history, and what has happened so far. */
export const world = {
  story: [] as string[],
  faults: [] as string[],
  /** What is still to come of it: a look and a change happen once. */
  weather: {} as Partial<Weather>,
  server: {} as Server,
  /** Runs as a change is sent. What it gives runs as that arrives, and what that gives once the server has it. */
  onChange: (): (() => (() => void) | undefined) => () => undefined,
  underWay: 0,
  /** Of the calls since the last tap: then the app can't know what others have done. */
  unanswered: new Set<string>(),
  /** Since then it has refused a look, or told nothing: it judges by itself what is sent. */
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

/** Takes the place of `fetch`. */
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
  // A refusal never comes without its reason.
  const response = fate === 'empty' && reply.code === '0000' ? new Response() : Response.json(reply)
  await pause(way)
  if (fate === 'done, lost') throw new TypeError('Failed to fetch')
  if (fate === 'done, 502') return new Response('', { status: 502 })
  return response
}

const ending = (signal?: AbortSignal | null) =>
  new Promise<never>((_, reject) => signal?.addEventListener('abort', () => reject(new TypeError('aborted'))))
