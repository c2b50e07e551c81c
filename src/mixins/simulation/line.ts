import { vi } from 'vitest'

export const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const pause = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))

/** What may become of a call that loads something, … */
export const loadFates = ['ok', 'slow', 'refused', 'lost', 'hangs'] as const
/** … of the look right before a change, … */
export const lookFates = [...loadFates, 'empty'] as const
/** … and of the change. `late`: its line breaks, and it arrives before the user's next step all the same. */
export const changeFates = [...lookFates, 'done, lost', 'done, 502', 'late'] as const
export interface Weather {
  look: (typeof lookFates)[number]
  change: (typeof changeFates)[number]
  /** Of all other calls. */
  others: (typeof loadFates)[number]
}
export const fair: Weather = { look: 'ok', change: 'ok', others: 'ok' }

interface Reply {
  code: string
  msg?: string
  data?: unknown
}

/** Line and server of one history, and what has happened so far. */
export const world = {
  story: [] as string[],
  faults: [] as string[],
  /** What is still to come of it: a look and a change happen once. */
  weather: {} as Partial<Weather>,
  underWay: 0,
  late: [] as (() => unknown)[],
  changes: (method: string, _path: string) => method === 'POST',
  serve: (_path: string, _call: RequestInit): Reply | Promise<Reply> => ({ code: '0000' }),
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
  const changes = world.changes(call.method!, path)
  const { look, change, others = 'ok' } = world.weather
  const fate = (changes ? change : look) ?? others
  world.weather = changes ? { others } : { change, others }
  tell(`  ${path} ${changes ? `${String(call.body)} ` : ''}– ${fate}`)
  world.underWay++
  try {
    return await Promise.race([ending(call.signal), answer(fate, () => world.serve(path, call))])
  } finally {
    world.underWay--
  }
}

async function answer(fate: Weather['change'], serve: () => Reply | Promise<Reply>): Promise<Response> {
  const way = fate === 'slow' ? 4000 : 50
  await pause(way)
  if (fate === 'hangs') return new Promise(() => undefined)
  if (fate === 'refused') return Response.json({ code: '9999', msg: '系统繁忙' })
  if (fate === 'late') world.late.push(serve)
  if (fate === 'late' || fate === 'lost') throw new TypeError('Failed to fetch')
  const reply = await serve()
  // A refusal never comes without its reason.
  const response = fate === 'empty' && reply.code === '0000' ? new Response() : Response.json(reply)
  await pause(way)
  if (fate === 'done, lost') throw new TypeError('Failed to fetch')
  if (fate === 'done, 502') return new Response('', { status: 502 })
  return response
}

const ending = (signal?: AbortSignal | null) =>
  new Promise<never>((_, reject) => signal?.addEventListener('abort', () => reject(new TypeError('aborted'))))
