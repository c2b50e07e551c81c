import { onScopeDispose } from 'vue'
import { $authFunc } from '@/common/apps/rights'
import { canGoOn } from '@/common/utils/canGoOn'
import { copy, same } from '@/common/utils/copy'
import { accountHasChanged, outcomeOf, type RequestFailure, sayFailure } from '@/common/utils/requestFailures'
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
import type { Renewal } from './renewal'
import { usePageLock } from './usePageLock'
import { usePageShown } from '../touch/usePageShown'
import { useRenewed } from './useRenewed'

export interface Change<Sent, Answer, Found = Answer> {
  /**
   * Right that the change needs: the code of the app or menu, and the code of the function. Without this right the tap ends with
   * "无权限".
   */
  right?: [code: string, funcCode: string]
  /** Content to send, copied at the tap: edits that the user makes while a question is open aren't sent. */
  send?: Sent
  /**
   * Returns the reason if the content can't be sent: the user is told this reason. Runs again if `renew` has brought in edits of
   * colleagues.
   */
  check?: (sent: Sent) => string | false | undefined
  /** Question to the user before the request. A function asks by itself and returns whether to go on. */
  ask?: string | Question | ((sent: Sent) => Promise<boolean>)
  /**
   * Looks at the present state right before the request, since colleagues may edit the same record. Returns the content to send. false:
   * nothing is sent and `reload` runs, since the user has to see a change first, or the record already is as wanted.
   *
   * `renew` may ask the user. Its loads are silent. If a load fails or takes too long, the known data is sent. A payment or a
   * decision, whose `renew` is `needed`, is then sent only if the server has refused the load or doesn't show the record.
   */
  renew?: Renewal<Sent>
  /** The change needs no network: it is made on this phone, or kept there until it can be sent. */
  onPhone?: boolean
  /** Text of the overlay. false: no overlay, for instance because the button itself spins. */
  busy?: string | false
  call: (sent: Sent) => Promise<Answer>
  /**
   * For changes that must not be made twice, or whose outcome must be known: creating, deleting, paying, deciding. After a lost
   * response, asks the server whether the change was made; see `LookUp`. If it was, the change counts as answered. 'askUser': no
   * request can tell, so the user is asked before the change is sent again. The form stays open until the outcome is known.
   */
  findOutcome?: 'askUser' | LookUp<Sent, Found>
  /** The change concerns the login itself, and is sent even if the account was switched since the page opened. */
  byAnyone?: boolean
  /**
   * Name of the changed record, on a page with several records. If a record has several buttons, the name also tells which one, as in
   * `${code} hide`. After a lost response, only later changes with the same `recordKey` check whether the change was already made.
   */
  recordKey?: string
  /**
   * Memory of earlier attempts, if it has to outlive the form. Otherwise each `useChange()` has a separate memory for each
   * `recordKey`.
   */
  attempts?: Attempts<Sent>
  /**
   * The change comes from a form that was opened for this change alone. On a stale page the tap goes on after the reload, as with a
   * `recordKey`.
   */
  hasOwnForm?: true
  /**
   * Corrects the record of an attempt whose response got lost, if the user has edited the content since. Without `replaces`, the
   * edited content is sent as a further record.
   */
  replaces?: (found: Found, sent: Sent, attempt: Attempt<Sent>) => Promise<Answer>
  /**
   * Only the latest record counts, as with the answers of a household or the results of a visit. Example: the user sends A, then B,
   * both responses get lost, and the user returns to A. If the server has B, A is sent again, because B would count otherwise.
   */
  latestCounts?: true
  /** Runs once the change was made, even if the page has closed meanwhile: for events, changed rows, and marks for other pages. */
  changed?: (answer: Answer | Found, sent: Sent) => void
  /** Text of the success toast. */
  done?: string
  /** Options of the success toast, if it differs from the usual toast. */
  doneToast?: ToastOptions
  /**
   * Reloads the page after the change, unless the page closes (`leave`) or opens another page (`open`). As long as the page
   * is stale, no other change with the same lock is sent. After a refusal or a lost response, the reload runs silently.
   */
  reload?: () => Promise<unknown>
  /**
   * Delay of the reload in ms, in which the user reads the toast. Some servers also take a moment until they return the new data:
   * without the delay, a list would show its old rows again. A form needs no delay (`useRecordForm`).
   */
  reloadIn?: number
  /**
   * Pages that close after the change:
   * - true: this page, once the user has read the toast.
   * - 3: this page and two pages below.
   * - A `PageBelow`: the way back leads to that page.
   * - A function is called after the response and returns true or false: the page may stay if the user has typed more meanwhile.
   *
   * Several pages close together, even if the user goes back earlier, or went back before the response: the pages below were filled in
   * for this change. Only a page that is still needed stays, with the pages below it (`endWaysBackHere`). If another page covers this
   * page, such as the page of a notification, all of them stay until the user returns to this page.
   */
  leave?: boolean | number | PageBelow | ((sent: Sent) => boolean)
  /** Delay of going back in ms, in which the user reads the toast. */
  leaveIn?: number
  /**
   * Opens the next page, such as a success page, above this page or in its place. This page then never sends again, and closes when
   * the user returns to it: alone, or with as many pages as `leave` says. If the user has already gone on to another page, nothing
   * opens.
   */
  open?: () => Promise<unknown>
  failed?: (failure: unknown) => void
  /** Text of the toast for a failure without a text of its own. */
  noReason?: string
}

/**
 * Sends the changes of a page to the server, and takes care of the right, the question, the look at the present state, the request,
 * the toast, and what follows. `README.md` lists the steps.
 * - A second tap does nothing while the first change is running.
 * - A tap on a stale page loads the page again and sends nothing: the user sees the present state first. Only a change that asks a
 *   question, has a `recordKey` or has a form of its own (`hasOwnForm`) goes on after the reload, unless it has just been made.
 * - After a lost response to a change with `findOutcome`, the app asks the server or the user, and never guesses.
 * - If the change succeeds after the user has left the page, or if its response gets lost, the page on top loads again: this page may
 *   show the changed data.
 * - A change that was begun under one account isn't sent under another, unless it is marked as `byAnyone`.
 * - A change with a `lock` of its own (`createChangeLock()`) leaves the other buttons of the page free.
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
  let stopWaiting = () => {}

  function loadAgain() {
    const load = reloadToCome
    reloadToCome = undefined
    load?.()
  }

  // A dialog that closes ends the timer of its reload, but the page below still has to load again.
  let closed = false
  onScopeDispose(() => {
    closed = true
    if (isOnTop()) loadAgain()
  })
  onShow((why) => {
    loadAgain()
    if (why === 'back') void lock.closePage()
  })
  onBackPress(() => lock.closePage())

  async function agreed<Sent>({ check, ask: question }: Pick<Change<Sent, unknown>, 'check' | 'ask'>, sent: Sent): Promise<boolean> {
    if (!canGoOn(check?.(sent))) return false
    if (!question) return true
    return typeof question === 'function' ? question(sent) : (await ask(question)) === 'confirm'
  }

  /**
   * Returns the memory of earlier attempts. A change without `findOutcome` does no harm if it is made twice, so it begins with an
   * empty memory each time.
   */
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

  /** Merges the edits of colleagues into the attempt. Returns whether the change can still be sent. */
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
   * Loads a stale page again at a tap, and lets no other tap come between. Returns whether the user is still on the page. `isDone`:
   * the tap repeats the last change.
   */
  async function catchUp(isDone = false): Promise<boolean> {
    if (!lock.isStale) return true
    // The success toast stays if the user has only tapped twice. After a tap for another change, the toast would read as if that
    // change were made.
    if (!isDone) endToast()
    endSilence()
    const overlay = busy('', { sparesArrow: true })
    // The user is told only if the second try fails, too.
    await quietly(lock.catchUp, { showsOverlay: true })
    if (lock.isStale) await lock.catchUp()
    overlay.end()
    return isOnTop()
  }

  /**
   * Loads a stale page again, and returns whether the tap goes on. A change that was just made isn't made again. Any other change goes
   * on if it asks a question, names its record or has its own form.
   */
  async function catchUpFor<Sent>({ ask: question, recordKey, hasOwnForm }: Wanted<Sent>, wish: string): Promise<boolean> {
    const isDone = wish === lock.latest()?.wish
    const isHere = await catchUp(isDone)
    return !isDone && (question ? isHere : hasOwnForm || recordKey !== undefined)
  }

  /**
   * Returns true if the change with this `recordKey` was just made, but the page doesn't show it yet. A further tap then means the
   * next record, which is about to take this place: the dialog must not open, and the page loads at once. For a button whose dialog
   * opens without `change`.
   */
  function wasJustMade(recordKey: string): boolean {
    const isDone = lock.isStale && lock.latest()?.recordKey === recordKey
    if (isDone) void catchUp(true)
    return isDone
  }

  /** Sends a change. Returns true if the change was made; false: it wasn't, or the outcome is unknown. */
  async function change<Sent, Answer, Found = Answer>(options: Change<Sent, Answer, Found>): Promise<boolean> {
    const { call, findOutcome, replaces, latestCounts, reload } = options
    if (options.right && !$authFunc(...options.right)) return false
    const typed = copy(options.send) as Sent
    const wish = wishOf(options)
    if (lock.isStale && !(await catchUpFor(options, wish))) return stopFor('the page was stale, and has been loaded again')
    if (!lock.tryLock()) return stopFor('another change of this page is running or done')
    const attempts = attemptsOf(options)
    const attempt = attempts.begin(typed)
    const target = targetOf(options.leave ?? 1)
    const ways = { close: wayBack(target), closeRest: wayBack(target, true) }
    const mayGoOn = () => needsOf(options, isAuthorHere)
    let overlay: Busy | undefined
    let wasAgreed = false
    try {
      // A load that still runs quietly would suppress the toasts and overlays of this tap.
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
      sayFailure(failure === accountHasChanged ? halfDone : failure, wasAgreed ? options.noReason : undefined)
      if (outcome !== 'never sent') loadQuietly(reload, outcome === 'unknown')
      options.failed?.(failure)
      return false
    }
  }

  /**
   * Loads the page again without a word: a colleague may have changed the record, or this change may have been made although its
   * response got lost. `othersToo`: if the page has no reload or isn't on top, the page on top loads again.
   */
  function loadQuietly(reload: Following['reload'], othersToo = false) {
    if (reload && isOnTop()) void quietly(reload).catch(() => undefined)
    else if (othersToo) void quietly(async () => refreshTopPage())
  }

  function follow(
    { done, doneToast, reload, reloadIn, leave, leaveIn = 1500, open, recordKey, wish }: Following,
    { close, closeRest }: Record<'close' | 'closeRest', () => Promise<void>>,
    tellOthers: () => void,
  ) {
    const userIsHere = isOnTop()
    if (leave || open) lock.finish(close)
    else if (reload) lock.holdUntilLoaded(reload, { recordKey, wish })
    else lock.free()
    // The change was made: an error in `changed` is only logged.
    try {
      tellOthers()
    } catch (error) {
      console.error('after a change:', error)
    }
    if (done) void toast(done, { icon: 'success', ...doneToast })
    if (!userIsHere) refreshTopPage()
    if (!userIsHere && leadsPastOthers(leave)) void closeRest()
    if (open && userIsHere) open().catch(() => lock.closePage())
    // `userIsHere` is also false while another page is opening. If that page never shows, because it fails to load or the user goes
    // back, this form still has to close.
    else if (leave || open) leaveAfter(open ? 0 : leaveIn, targetOf(leave || 1))
    if (reload && !leave && !open) {
      // The user is still reading the success toast.
      reloadToCome = () => void quietly(lock.catchUp, { showsOverlay: true })
      // Otherwise the reload of an earlier change would come too early for this one.
      stopWaiting()
      if (reloadIn && !closed) stopWaiting = wait(() => shown.value && loadAgain(), reloadIn)
      else loadAgain()
    }
  }

  return { change, catchUp, wasJustMade, lock }
}

/** Ends a tap that changes nothing. In development the console says why. */
function stopFor(reason: string): false {
  if (import.meta.env.MODE === 'development') console.debug('nothing sent:', reason)
  return false
}

const notTheirs: RequestFailure = { msg: '账号已变更，请重新打开此页面' }
/**
 * Failure if the account was switched during a change: the server has responded, but further requests of the change can't be sent
 * under another account.
 */
const halfDone: RequestFailure = { msg: '账号已变更，请确认之前的操作是否完成' }

/** Rejects if there is no network, or if the account was switched since the page opened, unless the change allows it. */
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
/** Returns a text that tells one change of a page apart from the next. */
const wishOf = <Sent>({ recordKey, send, done }: Wanted<Sent>) => JSON.stringify([recordKey, send, done])

type Leave = boolean | number | PageBelow
const targetOf = (leave: NonNullable<Change<never, never>['leave']>) =>
  typeof leave === 'object' ? leave : typeof leave === 'function' ? 1 : Number(leave)
const leadsPastOthers = (leave: Leave = false) => typeof leave === 'object' || Number(leave) > 1

type Following = Pick<Change<never, never>, 'done' | 'doneToast' | 'reload' | 'reloadIn' | 'leaveIn' | 'open' | 'recordKey'> & {
  leave?: Leave
  wish: string
}
