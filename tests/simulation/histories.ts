/**
 * Random histories of one user, one colleague, one server and one bad line. These rules must hold: the server has made each change
 * that the app reports as done, exactly once; fields that the user hasn't edited are as colleagues left them; no overlay stays; every
 * tap does something.
 *
 * To add a page, write one file in `pages/creating`, `editing`, `deciding` or `deleting`, some ten lines like the files beside it: the
 * page, the requests that change something, the backend's records, and how a user fills in the page and sends it. `creates.ts`,
 * `edits.ts`, `decides.ts` and `deletes.ts` describe the further options of each kind. `PAGE=` runs only the files with this name.
 *
 * A failure is printed as the shortest history: the steps of the user, below each step the requests with their fates, and ✗ where a
 * rule was broken. Cases that no app can notice are left out, or don't count as a fault. Examples: an edit by a colleague between a
 * look and the request right after it, the same content entered twice on purpose, a request that arrives after a later request was
 * answered.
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

/** Subject of a history: one page, the steps of the user and of a colleague, and the checks. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each page's setup returns another type
export interface Play<Page = any> {
  /** Setup of the page. Runs each time the user opens the page. */
  setup: () => Page
  query?: Record<string, string>
  /** Runs before a step if the page has loaded and no overlay covers the page. */
  prepare?: (page: Page) => unknown
  /** Returns whether the page offers anything to tap. */
  offers?: (page: Page) => boolean
  /** Steps that the user may take before a tap. */
  user: Record<string, (page: Page) => unknown>
  colleague?: Record<string, () => unknown>
  /** Taps, and returns whether the app reports a success. Reports a `fault` if the success isn't true. */
  tap: (page: Page) => Promise<boolean>
  /** Checks the end of a history, after up to two last taps on a good line. `isDone` is undefined if there was nothing to tap. */
  end: (page: Page, isDone: boolean | undefined) => unknown
}

type Step =
  | { does: string }
  | { colleague: string }
  | { taps: Weather; agrees: Agrees; /** Seconds until the user's next step, with or without a response. */ goesOnAfter: number }
  | 'taps without a network'
/** Steps, each with the fate of the requests that a page makes as it opens. */
type History = [Step, Weather['others']][]

const fair: Weather = { look: 'ok', change: 'ok', others: 'ok' }
/**
 * Returns the usual value most of the time: many faults need the same value twice. The shortest history that fails has the usual value
 * in as many places as possible.
 */
const mostly = <Value>(usual: Value, others: readonly Value[]) =>
  fc.oneof({ withCrossShrink: true }, { weight: 3, arbitrary: fc.constant(usual) }, { weight: 2, arbitrary: fc.constantFrom(...others) })
const load = mostly<Weather['others']>('ok', loadFates)
const weather = fc.oneof(
  { withCrossShrink: true },
  { weight: 2, arbitrary: fc.constant(fair) },
  // The line breaks while the change is under way, and may stay broken for a while.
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

/** A tap whose response gets lost, often together with the response of the look-up after it. */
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
  // A user who tries one thing after another on a line that stays bad.
  const stubborn: fc.Arbitrary<Step> = fc.oneof(tapsInDoubt, fc.record({ does: fc.constantFrom(...does) }))
  const persistent = fc.array(fc.tuple(stubborn, fc.constant<Weather['others']>('ok')), { maxLength: 10 })
  return fc.oneof({ weight: 2, arbitrary: usual }, { weight: 1, arbitrary: persistent })
}

/**
 * Returns one short history for each edit of the user after each step of a colleague, then a save. Random histories of a page are so few
 * that they may contain none of these.
 */
const meetings = (does: string[], colleagues: string[]): [History][] =>
  colleagues.flatMap((colleague) =>
    does.map((edit): [History] => [
      [
        [{ colleague }, 'ok'],
        [{ does: edit }, 'ok'],
        [{ taps: fair, agrees: 'always', goesOnAfter: 1 }, 'ok'],
      ],
    ]),
  )

/** Route of the page that `openPage` opens. */
const formRoute = 'pages/user/info/info'

/** Sends a change, and returns whether the app reports a success: by the result, by a toast, or by opening another page. */
export async function saysDone(send: () => unknown): Promise<boolean> {
  const answer = await send()
  // A success page needs a moment to open.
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
    // The user comes back from the success page.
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
    // The user taps "重新加载". A page without this button closes by itself.
    if (typeof page.state?.value === 'object') void page.load?.()
    await pass(200)
    if (!isLoaded() || !play.prepare) return
    play.prepare(page)
    // The user doesn't tap while a dialog is opening.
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
    // The user reads the success toast, and the page may close.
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
      // No app can know of an edit between a look and the request that follows.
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

  // An earlier history may have ended with an error and left its page open.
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
    // The page may show an old state, in which there is nothing to tap: the user opens the page again.
    if (isDone === undefined) await leave()
  }
  play.end(page, isDone)
  await leave()
}

const leave = () => Promise.all([navigateBack(99), pass(100)])

const { RUNS, SEED = 1, PAGE } = process.env
vi.setConfig({ testTimeout: RUNS ? 0 : 300_000 })

/** Runs random histories, the same histories for the same `SEED`, and reports the shortest history that breaks a rule. */
async function prove(begin: () => Play, runs: number): Promise<void> {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  vi.stubGlobal('fetch', carry)
  for (const level of ['warn', 'debug'] as const) vi.spyOn(console, level).mockReturnValue()
  const play = begin()
  const [does, colleagues] = [Object.keys(play.user), Object.keys(play.colleague ?? {})]
  const property = fc.asyncProperty(histories(does, colleagues), async (history) => {
    Object.assign(world, { story: [], faults: [], late: [], underWay: 0, onChange: () => () => undefined })
    user.sentAgain = 0
    clearStorage()
    localStorage.clear()
    vi.clearAllTimers()
    await live(begin(), history)
    if (world.faults.length) throw new Error([...new Set(world.faults), '', ...world.story].join('\n'))
  })
  const examples = meetings(does, colleagues)
  const settings = { numRuns: examples.length + Number(RUNS ?? runs), seed: Number(SEED), examples }
  const { failed, numRuns, errorInstance } = await fc.check(property, settings)
  vi.useRealTimers()
  // Resets the records for the next page.
  begin()
  if (!failed) return
  const { message, stack } = errorInstance as Error
  throw Object.assign(new Error(`${message}\n\nSEED=${SEED}, history ${numRuns}`), { stack: message.includes('\n') ? '' : stack })
}

const ifChosen = (name: string) => test.runIf(!PAGE || PAGE === name)

export const simulate = (name: string, begin: () => Play) => ifChosen(name)(name, () => prove(begin, 300))

/** Simulates pages, each described by a file of its own. */
export function simulatePages(files: Record<string, () => Promise<unknown>>): void {
  for (const [file, load] of Object.entries(files)) {
    const name = file.replace(/.*\/|\.ts$/g, '')
    ifChosen(name)(name, async () => prove(((await load()) as { default: () => Play }).default, 10))
  }
}
