/**
 * Random histories of one user, one colleague, one server and one bad line. At each "done" of the app, and at the end, it has to
 * be true: the server holds what it said, once; what the user didn't touch is as others left it; no overlay stays, no tap is dead.
 *
 * A further page is one file in `pages/creating`, `editing`, `deciding` or `deleting`, some ten lines like those beside it: the
 * page, the calls that change something, the backend's records, and how a user fills it in and sends it. `creates.ts`, `edits.ts`,
 * `decides.ts` and `deletes.ts` say what each kind may tell besides. `PAGE=` takes it alone, by the name of its file.
 *
 * What fails is told as the shortest history: what the user does, below it each call with what became of it, and ✗ where it
 * stopped being true. What no app can know is left out here, and never asked of the app: what a colleague does between a look and
 * the call right after it, the same content entered twice on purpose, a call that arrives after a later one was answered.
 */

import fc from 'fast-check'
import { test, vi } from 'vitest'
import { phone } from '@/device/browser/phone'
import { clearStorage, navigateBack, pageStack, useIsCovered } from '@/runtime'
import { useLoaders } from '@/runtime/stack'
import { openPage } from '@/runtime/testing/openPage'
import { shownToast } from '@/runtime/toast'
import { carry, changeFates, fault, loadFates, lookFates, pass, tell, type Weather, world } from './line'
import { type Agrees, user } from './questions'

/** What a history is about: one page, one user, one colleague, and what is true of it. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- whatever its setup gives
export interface Play<Page = any> {
  /** The page's own setup: it runs anew whenever the user opens it. */
  setup: () => Page
  query?: Record<string, string>
  /** Before each step, once the page has loaded. */
  prepare?: (page: Page) => unknown
  /** Whether there is anything to tap. */
  offers?: (page: Page) => boolean
  /** What the user may do before he taps. */
  user: Record<string, (page: Page) => unknown>
  colleague?: Record<string, () => unknown>
  /** Answers whether the app says that it is done. What isn't true then is a `fault`. */
  tap: (page: Page) => Promise<boolean>
  /** All is quiet, and he has tapped once more. undefined: there was nothing to tap. */
  end: (page: Page, isDone: boolean | undefined) => unknown
}

type Step =
  | { does: string }
  | { colleague: string }
  | { taps: Weather; agrees: Agrees; /** After so many seconds, whether there is an answer or not. */ goesOnAfter: number }
  | 'taps without a network'
/** With what becomes of the calls that a page makes as it opens. */
type History = [Step, Weather['others']][]

const fair: Weather = { look: 'ok', change: 'ok', others: 'ok' }
/** Faults need the same thing twice. The shortest history that fails has the usual in as many places as may be. */
const mostly = <Value>(usual: Value, others: readonly Value[]) =>
  fc.oneof({ withCrossShrink: true }, { weight: 3, arbitrary: fc.constant(usual) }, { weight: 2, arbitrary: fc.constantFrom(...others) })
const load = mostly<Weather['others']>('ok', loadFates)
const weather = fc.oneof(
  { withCrossShrink: true },
  { weight: 2, arbitrary: fc.constant(fair) },
  // It breaks as the change is under way, and may stay away for a while.
  {
    weight: 3,
    arbitrary: fc.record({
      look: fc.constant<Weather['look']>('ok'),
      change: fc.constantFrom<Weather['change'][]>('lost', 'done, lost', 'late'),
      others: fc.constantFrom<Weather['others'][]>('ok', 'lost'),
    }),
  },
  {
    weight: 2,
    arbitrary: fc.record({
      look: mostly<Weather['look']>('ok', lookFates),
      change: mostly<Weather['change']>('ok', changeFates),
      others: load,
    }),
  },
)
const taps = fc.record({ taps: weather, agrees: mostly<Agrees>('always', ['once', 'never']), goesOnAfter: mostly(1, [10, 70]) })

/** The answer gets lost, and often the look after it, too. */
const tapsInDoubt = fc.record({
  taps: fc.record({
    look: fc.constant<Weather['look']>('ok'),
    change: fc.constantFrom<Weather['change'][]>('done, lost', 'lost', 'late'),
    others: fc.constantFrom<Weather['others'][]>('lost', 'ok'),
  }),
  agrees: fc.constant<Agrees>('always'),
  goesOnAfter: fc.constant(10),
})

const histories = (does: string[], colleagues: string[]): fc.Arbitrary<History> => {
  const steps: fc.WeightedArbitrary<Step>[] = [
    { weight: 4, arbitrary: fc.record({ does: mostly(does[0], [...does, 'leaves']) }) },
    { weight: 4, arbitrary: taps },
    { weight: 1, arbitrary: fc.constant('taps without a network') },
  ]
  if (colleagues.length) steps.push({ weight: 2, arbitrary: fc.record({ colleague: mostly(colleagues[0], colleagues) }) })
  const usual = fc.array(fc.tuple(fc.oneof(...steps), load), { maxLength: 10 })
  // Who tries one thing after another on a line that stays bad.
  const stubborn: fc.Arbitrary<Step> = fc.oneof(tapsInDoubt, fc.record({ does: fc.constantFrom(...does) }))
  const persistent = fc.array(fc.tuple(stubborn, fc.constant<Weather['others']>('ok')), { maxLength: 10 })
  return fc.oneof({ weight: 2, arbitrary: usual }, { weight: 1, arbitrary: persistent })
}

/** The page of `openPage`. */
const formRoute = 'pages/user/info/info'

/** Whether the app says that it is done: by its answer, in words, or by the page that it leads to. */
export async function saysDone(send: () => unknown): Promise<boolean> {
  const answer = await send()
  // A page of success is on its way.
  await new Promise((resolve) => setTimeout(resolve, 20))
  const top = pageStack().slice(1).pop()
  return answer === true || /成功$/.test(shownToast.value?.text ?? '') || (top !== undefined && top.route !== formRoute)
}

async function live(play: Play, history: History): Promise<void> {
  let page!: { state?: { value: unknown }; load?: () => unknown }
  let isCovered = { value: false }
  let tapsUnderWay = 0

  const isLoaded = () => !page.state || page.state.value === 'ready'
  const isFree = () => !isCovered.value && isLoaded() && (play.offers?.(page) ?? true)

  async function comeTo(others: Weather['others'] = 'ok') {
    world.weather = { others }
    await Promise.all(world.late.splice(0).map((arrive) => arrive()))
    // He comes back from the page of success.
    if (pageStack().length > 2) await Promise.all([navigateBack(), pass(100)])
    if (pageStack()[1]?.route !== formRoute) {
      await leave()
      tell('opens the page')
      const opening = openPage(() => {
        isCovered = useIsCovered()
        return play.setup()
      }, play.query)
      await pass(1000)
      page = await opening
      useLoaders({}, async () => ({ default: () => null }))
    }
    if (isCovered.value) return
    // "重新加载"; a page that offers none closes by itself.
    if (typeof page.state?.value === 'object') void page.load?.()
    await pass(200)
    if (!isLoaded() || !play.prepare) return
    play.prepare(page)
    // Nobody taps as a dialog opens.
    await pass(200)
  }

  async function tap(goesOnAfter: number, weather: Partial<Weather> = {}): Promise<boolean> {
    Object.assign(world, { weather, unanswered: new Set(), isSilent: false })
    shownToast.value?.gone()
    const { length } = world.story
    let isDone = false
    tapsUnderWay++
    void play
      .tap(page)
      .then(
        (answer) => {
          isDone = answer
          if (!isDone && world.story.length === length && !shownToast.value) fault('a tap does nothing')
          tell(`  ${isDone ? 'done' : 'not done'}${shownToast.value ? `: ${shownToast.value.text}` : ''}`)
        },
        (error) => fault(`a tap fails: ${error}`),
      )
      .finally(() => tapsUnderWay--)
    await pass(goesOnAfter * 1000)
    // He reads that it is done, and the page leaves.
    if (isDone) await pass(2000)
    return isDone
  }

  async function take(step: Step) {
    if (step === 'taps without a network') {
      tell(step)
      phone.network = 'none'
      if (isFree()) await tap(1)
      phone.network = 'wifi'
    } else if ('colleague' in step) {
      // What is done between a look and the call that follows it nobody can know.
      if (tapsUnderWay || world.underWay) return
      tell(`a colleague ${step.colleague}`)
      await play.colleague![step.colleague]()
    } else if ('does' in step) {
      if (step.does !== 'leaves' && !isFree()) return
      tell(step.does)
      if (step.does === 'leaves') await leave()
      else await play.user[step.does](page)
    } else if (isFree()) {
      tell(`taps and waits ${step.goesOnAfter} s${step.agrees === 'always' ? '' : `, agrees ${step.agrees}`}`)
      user.agrees = step.agrees
      await tap(step.goesOnAfter, step.taps)
    }
  }

  // A history that has failed leaves its page open.
  await leave()
  for (const [step, opening] of history) {
    await comeTo(opening)
    await take(step)
  }
  tell('the line is good again')
  user.agrees = 'always'
  await comeTo()
  await pass(130_000)
  if (isCovered.value) fault('an overlay stays')
  if (tapsUnderWay) fault('a tap never ends')
  let isDone: boolean | undefined
  for (let taps = 0; taps < 2 && !isDone; taps++) {
    await comeTo()
    isDone = isFree() ? await tap(5) : undefined
  }
  play.end(page, isDone)
  await leave()
}

const leave = () => Promise.all([navigateBack(99), pass(100)])

const { RUNS, SEED = 1, PAGE } = process.env
vi.setConfig({ testTimeout: RUNS ? 0 : 300_000 })

/** Lives through random histories, the same in each run, and reports the shortest one in which something isn't true. */
async function prove(begin: () => Play, runs: number): Promise<void> {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  vi.stubGlobal('fetch', carry)
  for (const level of ['warn', 'debug'] as const) vi.spyOn(console, level).mockReturnValue()
  const { user: does, colleague = {} } = begin()
  const property = fc.asyncProperty(histories(Object.keys(does), Object.keys(colleague)), async (history) => {
    Object.assign(world, { story: [], faults: [], late: [], underWay: 0, onChange: () => () => undefined })
    user.sentAgain = 0
    clearStorage()
    localStorage.clear()
    vi.clearAllTimers()
    await live(begin(), history)
    if (world.faults.length) throw new Error([...new Set(world.faults), '', ...world.story].join('\n'))
  })
  const { failed, numRuns, errorInstance } = await fc.check(property, { numRuns: Number(RUNS ?? runs), seed: Number(SEED) })
  vi.useRealTimers()
  // The next page finds the records as they were.
  begin()
  if (!failed) return
  const { message, stack } = errorInstance as Error
  throw Object.assign(new Error(`${message}\n\nSEED=${SEED}, history ${numRuns}`), { stack: message.includes('\n') ? '' : stack })
}

const ifChosen = (name: string) => test.runIf(!PAGE || PAGE === name)

export const simulate = (name: string, begin: () => Play) => ifChosen(name)(name, () => prove(begin, 300))

/** The same for pages, each in a file of its own. */
export function simulatePages(files: Record<string, () => Promise<unknown>>): void {
  for (const [file, load] of Object.entries(files)) {
    const name = file.replace(/.*\/|\.ts$/g, '')
    ifChosen(name)(name, async () => prove(((await load()) as { default: () => Play }).default, 10))
  }
}
