import { onScopeDispose } from 'vue'
import { $authFunc } from '@/common/apps/rights'
import { canGoOn } from '@/common/utils/canGoOn'
import { answeredToOther, outcomeOf, type RequestFailure, sayFailure } from '@/common/utils/requestFailures'
import { knowPerson, samePerson } from '@/common/utils/session'
import {
  ask,
  type Busy,
  endSilence,
  endToast,
  onBackPress,
  onShow,
  type PageBelow,
  type Question,
  quietly,
  refreshTopPage,
  toast,
  type ToastOptions,
  useBusy,
  useLeaveAfter,
  useOnTop,
  usePageTimer,
  useWayBack,
} from '@/runtime'
import { type Attempt, type Attempts, createAttempts, type LookUp, needNetwork, notSent } from './attempts'
import { copy, same } from './copy'
import type { Renewal } from './renewal'
import { usePageLock } from './usePageLock'
import { usePageShown } from '../touch/usePageShown'
import { useRenewed } from './useRenewed'

export interface Change<Sent, Answer, Found = Answer> {
  /** App or menu, and function: without this right the tap ends with "无权限". */
  right?: [code: string, funcCode: string]
  /** Copied at the tap: what is changed on the page while a question is open isn't sent. */
  send?: Sent
  /** What speaks against sending it is said. Asked again where `renew` has brought in what others have changed. */
  check?: (sent: Sent) => string | false | undefined
  /** A question before the call; a function may ask by itself and answers whether to go on. */
  ask?: string | Question | ((sent: Sent) => Promise<boolean>)
  /**
   * Runs right before the call, since others may work on the same record: gives what is to be sent now. false: the user has
   * to see first what has changed, or it is as wanted already; then nothing is sent, and the page loads again. It may ask the
   * user. Its loads are silent, and where one fails or takes too long, what is known holds; for a payment or a decision it is
   * `needed`, and nothing is sent.
   */
  renew?: Renewal<Sent>
  /** It is done on this phone, or keeps there what can't be sent: it needs no network. */
  onPhone?: boolean
  /** The overlay's text. false: none, where the button itself spins and the user may go on. */
  busy?: string | false
  call: (sent: Sent) => Promise<Answer>
  /**
   * For changes that must not be made twice, or whose outcome must be known: creating, deleting, paying, deciding. After a lost
   * response, asks the server whether the change was made; see `LookUp`. If it was, the change counts as answered. 'askUser': no
   * request can tell, so the user is asked before the change is sent again. The form stays open until the outcome is known.
   */
  findOutcome?: 'askUser' | LookUp<Sent, Found>
  /** It is about the login itself, and no matter of who opened the page. */
  byAnyone?: boolean
  /** Code of the changed record, on a page that changes several records: an attempt without a response concerns this record alone. */
  recordKey?: string
  /** Memory of earlier attempts, if it has to outlive the form. Otherwise the page keeps one for each `recordKey`. */
  attempts?: Attempts<Sent>
  /** It comes from a form that was opened for it alone: on a page that is still old it goes on like one that names its record. */
  hasOwnForm?: true
  /**
   * Puts what was changed since a lost answer into the record that came of it. Without this it is sent as well, and stands
   * beside that.
   */
  replaces?: (found: Found, sent: Sent, attempt: Attempt<Sent>) => Promise<Answer>
  /** Of what one person answers, or a visit comes to, the latest counts: what was sent before is sent again, should another one have arrived since. */
  latestCounts?: true
  /** Runs with the answer even if the page has gone meanwhile: events, changed rows, marks for other pages. */
  changed?: (answer: Answer | Found, sent: Sent) => void
  /** The toast of success. */
  done?: string
  /** Where that toast differs from the usual one. */
  doneToast?: ToastOptions
  /**
   * What the page shows is loaded again; until that has succeeded, nothing else can be changed. After a refusal, and where
   * nobody knows whether the change was made, it runs in silence.
   */
  reload?: () => Promise<unknown>
  /** How long the toast is read before that, in ms. */
  reloadIn?: number
  /**
   * Goes back one page, several, or to a certain one, once the toast has been read. Several go in any case, also where the
   * user turns back earlier or has done so before the answer: what lies below was filled in for this change. Below another
   * page, such as that of a notification, they stay until the user returns to them. A function is asked once it is done: the
   * page may stay where the user has typed more meanwhile.
   */
  leave?: boolean | number | PageBelow | ((sent: Sent) => boolean)
  /** How long the toast is read before that, in ms. */
  leaveIn?: number
  /**
   * Opens the page of success above this one, which then never sends again and closes when it is shown: by itself, or with as
   * many pages as `leave` says. Not above another page that the user has gone on to.
   */
  open?: () => Promise<unknown>
  failed?: (failure: unknown) => void
  /** The toast of a failure for which the server gives no reason. */
  noReason?: string
}

/**
 * Whatever a page changes on the server goes through here: the right, the question, the look at what others have done, the
 * call, the toast, and what follows. A second tap does nothing while a first one is under way. One on a page that is still old
 * loads it first, and goes on where the change asks a question or names its record (`about`), unless that has just been done.
 * After a lost answer the app asks, and never guesses. Where the user has left the page before the answer comes, or the answer
 * got lost, the page on top loads again: it may show what has changed. What was begun under one account isn't sent under
 * another.
 * With a `lock` of its own (`createChangeLock()`) a change leaves the other buttons of the page free.
 */
export function useChange(lock = usePageLock()) {
  const busy = useBusy()
  const leaveAfter = useLeaveAfter()
  const wait = usePageTimer()
  const isOnTop = useOnTop()
  const wayBack = useWayBack()
  const shown = usePageShown()
  const renewed = useRenewed()
  const isAuthorHere = samePerson()
  const attemptsByKey = new Map<string, Attempts<never>>()
  /** The reload that waits until the toast has been read, or until the page is shown again. */
  let reloadToCome: (() => void) | undefined

  function loadAgain() {
    const load = reloadToCome
    reloadToCome = undefined
    load?.()
  }

  // A dialog that closes takes the timer along, but its page still has to load.
  let closed = false
  onScopeDispose(() => {
    closed = true
    if (isOnTop()) loadAgain()
  })
  onShow((why) => {
    loadAgain()
    if (why === 'back') void lock.close()
  })
  onBackPress(() => lock.close())

  async function agreed<Sent>({ check, ask: question }: Pick<Change<Sent, unknown>, 'check' | 'ask'>, sent: Sent): Promise<boolean> {
    if (!canGoOn(check?.(sent))) return false
    if (!question) return true
    return typeof question === 'function' ? question(sent) : (await ask(question)) === 'confirm'
  }

  /** What may be done twice is remembered by nobody: a later deletion on this page has nothing to do with it. */
  function attemptsOf<Sent>({
    findOutcome,
    recordKey = '',
    attempts,
  }: Pick<Change<Sent, unknown>, 'findOutcome' | 'recordKey' | 'attempts'>) {
    if (!findOutcome) return createAttempts<Sent>()
    if (attempts) return attempts
    if (!attemptsByKey.has(recordKey)) attemptsByKey.set(recordKey, createAttempts<never>())
    return attemptsByKey.get(recordKey) as unknown as Attempts<Sent>
  }

  /** Brings in what others have changed. Answers whether it can still be sent. */
  async function takeInOthers<Sent>(
    { renew, check }: Pick<Change<Sent, unknown>, 'renew' | 'check'>,
    attempt: Attempt<Sent>,
  ): Promise<boolean> {
    const now = renew ? await renewed(renew, attempt) : attempt.typed
    if (now === false) return false
    attempt.sent = now
    return same(now, attempt.typed) || canGoOn(check?.(now))
  }

  /**
   * For a tap on a page that still shows what was there before the last change: loads it, and lets no other tap come between.
   * Answers whether the user is still there.
   */
  async function catchUp(isDone = false): Promise<boolean> {
    if (!lock.isStale) return true
    // Its word stays for whoever has only tapped twice. Over the next wish it would read as if that were done.
    if (!isDone) endToast()
    endSilence()
    const overlay = busy('')
    // Only a second failure is told.
    await quietly(lock.catchUp, { unseen: false })
    if (lock.isStale) await lock.catchUp()
    overlay.end()
    return isOnTop()
  }

  /** Answers whether a tap on such a page goes on: what has just been done isn't done again, nor what neither asks nor names its record. */
  async function catchUpFor<Sent>({ ask: question, recordKey, hasOwnForm }: Wanted<Sent>, wish: string): Promise<boolean> {
    const isDone = wish === lock.latest()
    const isHere = await catchUp(isDone)
    return !isDone && (question ? isHere : hasOwnForm || recordKey !== undefined)
  }

  /** Answers whether the change was made. */
  async function change<Sent, Answer, Found = Answer>(options: Change<Sent, Answer, Found>): Promise<boolean> {
    const { call, findOutcome, replaces, latestCounts, reload } = options
    if (options.right && !$authFunc(...options.right)) return false
    const typed = copy(options.send) as Sent
    const wish = wishOf(options)
    if (lock.isStale && !(await catchUpFor(options, wish))) return stopFor('the page was stale, and has been loaded again')
    if (!lock.take()) return stopFor('another change of this page is running or done')
    const attempts = attemptsOf(options)
    const attempt = attempts.begin(typed)
    const target = targetOf(options.leave ?? 1)
    const ways = { close: wayBack(target), closeRest: wayBack(target, true) }
    const mayGoOn = () => needsOf(options, isAuthorHere)
    let overlay: Busy | undefined
    let wasAgreed = false
    try {
      // A load that still runs quietly would keep words and overlays of this tap away.
      endSilence()
      await mayGoOn()
      if (!(await agreed(options, attempt.typed))) {
        lock.free()
        return stopFor('a field is missing, or the user declined the question')
      }
      wasAgreed = true
      endSilence()
      overlay = options.busy === false ? undefined : busy(options.busy)
      if (!(await takeInOthers(options, attempt))) {
        overlay?.end()
        lock.free()
        loadQuietly(reload)
        return false
      }
      await mayGoOn()
      const { sent } = attempt
      const answer = await attempts.send(attempt, { call, findOutcome, replace: replaces, latestCounts })
      overlay?.end()
      follow({ ...options, leave: typeof options.leave === 'function' ? options.leave(sent) : options.leave, wish }, ways, () =>
        options.changed?.(answer, sent),
      )
      return true
    } catch (failure) {
      const outcome = outcomeOf(failure)
      overlay?.end()
      lock.free()
      if (failure === notSent) return false
      sayFailure(failure === answeredToOther ? halfDone : failure, wasAgreed ? options.noReason : undefined)
      if (outcome !== 'never sent') loadQuietly(reload, outcome === 'unknown')
      options.failed?.(failure)
      return false
    }
  }

  /** The page may be old: others have changed something, or this change was made although nobody knows. */
  function loadQuietly(reload: Following['reload'], othersToo = false) {
    if (reload && isOnTop()) void quietly(reload).catch(() => undefined)
    else if (othersToo) void quietly(async () => refreshTopPage())
  }

  function follow(
    { done, doneToast, reload, reloadIn, leave, leaveIn = 1500, open, wish }: Following,
    { close, closeRest }: Record<'close' | 'closeRest', () => Promise<void>>,
    tellOthers: () => void,
  ) {
    const userIsHere = isOnTop()
    if (leave || open) lock.finish(close)
    else if (reload) lock.holdUntilLoaded(reload, wish)
    else lock.free()
    // The change is made, whatever its page fails to do with it.
    try {
      tellOthers()
    } catch (error) {
      console.error('after a change:', error)
    }
    if (done) void toast(done, { icon: 'success', ...doneToast })
    if (!userIsHere) refreshTopPage()
    if (!userIsHere && leadsPastOthers(leave)) void closeRest()
    if (open && userIsHere) open().catch(() => lock.close())
    // Another page may be on its way: if that is taken back, the form is done all the same.
    else if (leave || open) leaveAfter(open ? 0 : leaveIn, targetOf(leave || 1))
    if (reload && !leave && !open) {
      // The user is still reading that it was done.
      reloadToCome = () => void quietly(lock.catchUp, { unseen: false })
      if (reloadIn && !closed) wait(() => shown.value && loadAgain(), reloadIn)
      else loadAgain()
    }
  }

  return { change, catchUp, lock }
}

/** Ends a tap that changes nothing. In development the console says why. */
function stopFor(reason: string): false {
  if (import.meta.env.MODE === 'development') console.debug('nothing sent:', reason)
  return false
}

const notTheirs: RequestFailure = { msg: '账号已变更，请重新打开此页面' }
/** The server has answered, but what may have been left to do can't be done in another name. */
const halfDone: RequestFailure = { msg: '账号已变更，请确认之前的操作是否完成' }

/** Rejects where nothing can be sent, or not in the name of who is here. */
async function needsOf(
  { onPhone, byAnyone }: Pick<Change<never, never>, 'onPhone' | 'byAnyone'>,
  isAuthorHere: () => boolean,
): Promise<void> {
  if (!onPhone) await needNetwork()
  if (byAnyone) return
  if (!onPhone) await knowPerson()
  if (!isAuthorHere()) throw notTheirs
}

type Wanted<Sent> = Pick<Change<Sent, unknown>, 'recordKey' | 'send' | 'done' | 'ask' | 'hasOwnForm'>
/** Tells one change of a page from the next. */
const wishOf = <Sent>({ recordKey, send, done }: Wanted<Sent>) => JSON.stringify([recordKey, send, done])

type Leave = boolean | number | PageBelow
const targetOf = (leave: NonNullable<Change<never, never>['leave']>) =>
  typeof leave === 'object' ? leave : typeof leave === 'function' ? 1 : Number(leave)
const leadsPastOthers = (leave: Leave = false) => typeof leave === 'object' || Number(leave) > 1

type Following = Pick<Change<never, never>, 'done' | 'doneToast' | 'reload' | 'reloadIn' | 'leaveIn' | 'open'> & {
  leave?: Leave
  wish: string
}
