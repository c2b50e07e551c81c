import { onScopeDispose } from 'vue'
import { $authFunc } from '@/common/apps/rights'
import { sayFailure } from '@/common/utils/requestFailures'
import { ask, onBackPress, onShow, type PageBelow, type Question, refreshTopPage, toast, type ToastOptions, useBusy, useLeaveAfter, useOnTop, usePageTimer, useWayBack } from '@/runtime'
import { copy } from './copy'
import { createSendOnce, gotNoAnswer } from './sendOnce'
import { usePageLock } from './usePageLock'
import { usePageShown } from './usePageShown'

export interface Change<Sent, Answer> {
  /** App or menu, and function: without this right the tap ends with "无权限". */
  right?: [code: string, funcCode: string]
  /** Copied at the tap: what is changed on the page while a question is open isn't sent. */
  send?: Sent
  /** A question before the call; a function may ask by itself and answers whether to go on. */
  ask?: string | Question | ((sent: Sent) => Promise<boolean>)
  /** The overlay's text. false: none, where the button itself spins and the user may go on. */
  busy?: string | false
  call: (sent: Sent) => Promise<Answer>
  /**
   * The call creates a record, which would be there twice if it were sent again after its answer got lost. The function
   * asks the server whether such a record is there; then all goes on as after an answer, which is undefined. `true` where
   * no list can tell: the toast says that it may have been saved, and the page reloads or leaves. "unsaid": it does so with
   * no word but that of the failure, as for payments, where the next page shows what was paid.
   */
  creates?: true | 'unsaid' | ((sent: Sent) => Promise<boolean>)
  /** Runs with the answer even if the page has gone meanwhile: events, changed rows, marks for other pages. */
  changed?: (answer: Answer, sent: Sent) => void
  /** The toast of success. */
  done?: string
  /** Where that toast differs from the usual one. */
  doneToast?: ToastOptions
  /** What the page shows is loaded again; until that has succeeded, nothing else can be changed. */
  reload?: () => Promise<unknown>
  /** How long the toast is read before that, in ms. */
  reloadIn?: number
  /**
   * Goes back one page, several, or to a certain one, once the toast has been read. Several go in any case, also where the
   * user turns back earlier or has done so before the answer: what lies below was filled in for this change.
   */
  leave?: boolean | number | PageBelow
  /** How long the toast is read before that, in ms. */
  leaveIn?: number
  /**
   * Opens the page of success above this one, which then never sends again and closes when it is shown: by itself, or with as
   * many pages as `leave` says. Not above another page that the user has gone on to.
   */
  open?: () => Promise<unknown>
  failed?: (failure: unknown) => void
}

/**
 * Whatever a page changes on the server goes through here: the right, the question, the overlay, the call,
 * the toast, and what follows. A second tap does nothing while a first one is under way. Where the user has left the page
 * before the answer comes, or the answer got lost, the page on top loads again: it may show what has changed.
 * With a `lock` of its own (`createChangeLock()`) a change leaves the other buttons of the page free.
 */
export function useChange(lock = usePageLock()) {
  const busy = useBusy()
  const leaveAfter = useLeaveAfter()
  const wait = usePageTimer()
  const isOnTop = useOnTop()
  const wayBack = useWayBack()
  const shown = usePageShown()
  const sendOnce = createSendOnce()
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

  async function agreed<Sent>(question: Change<Sent, unknown>['ask'], sent: Sent): Promise<boolean> {
    if (!question) return true
    return typeof question === 'function' ? question(sent) : (await ask(question)) === 'confirm'
  }

  /** Answers whether the change was made. */
  async function change<Sent, Answer>(options: Change<Sent, Answer>): Promise<boolean> {
    const { creates } = options
    if (options.right && !$authFunc(...options.right)) return false
    if (!lock.take()) return false
    const sent = copy(options.send) as Sent
    const close = wayBack(targetOf(options.leave ?? 1))
    let wasSent = false
    let answer: Answer | undefined
    try {
      if (!(await agreed(options.ask, sent))) {
        lock.free()
        return false
      }
      wasSent = true
      const overlay = options.busy === false ? undefined : busy(options.busy)
      const call = () => options.call(sent)
      answer = await (typeof creates === 'function' ? sendOnce(call, () => creates(sent)) : call()).finally(overlay?.end)
    } catch (failure) {
      const mayBeMade = wasSent && gotNoAnswer(failure)
      if (mayBeMade && (creates === true || creates === 'unsaid')) {
        if (creates === 'unsaid') sayFailure(failure)
        follow(creates === 'unsaid' ? { ...options, done: undefined } : inDoubt(options), close)
        return true
      }
      lock.free()
      if (wasSent) sayFailure(failure)
      if (mayBeMade) refreshTopPage()
      options.failed?.(failure)
      return false
    }
    follow(options, close, () => options.changed?.(answer as Answer, sent))
    return true
  }

  function follow({ done, doneToast, reload, reloadIn, leave, leaveIn = 1500, open }: Following, close: () => Promise<void>, tellOthers?: () => void) {
    const userIsHere = isOnTop()
    if (leave || open) lock.finish(close)
    else if (reload) lock.holdUntilLoaded()
    else lock.free()
    tellOthers?.()
    if (done) void toast(done, { icon: 'success', ...doneToast })
    if (!userIsHere) refreshTopPage()
    if (!userIsHere && leadsPastOthers(leave)) void lock.close()
    if (leave && !open) leaveAfter(leaveIn, targetOf(leave))
    if (open && userIsHere) open().catch(() => lock.close())
    if (reload) {
      reloadToCome = () => {
        const loaded = lock.beginLoad()
        reload().then((came) => came !== false && loaded(), () => undefined)
      }
      if (reloadIn && !closed) wait(() => shown.value && loadAgain(), reloadIn)
      else loadAgain()
    }
  }

  return { change, lock }
}

type Leave = NonNullable<Following['leave']>
const targetOf = (leave: Leave) => (typeof leave === 'object' ? leave : Number(leave))
const leadsPastOthers = (leave: Leave = false) => typeof leave === 'object' || Number(leave) > 1

type Following = Pick<Change<unknown, unknown>, 'done' | 'doneToast' | 'reload' | 'reloadIn' | 'leave' | 'leaveIn' | 'open'>

/** What follows a creation of which nobody knows whether it was made: the user looks at the list. */
const inDoubt = ({ reload, leave, open }: Following): Following => ({
  done: '网络异常，可能已保存，请在列表中确认',
  doneToast: { icon: 'none', duration: 2500 },
  reload,
  leave: leave || Boolean(open),
  leaveIn: 2500,
})
