import { $authFunc } from '@/common/apps/rights'
import { ask, navigateBack, onHide, onShow, type Question, toast, type ToastOptions, useBusy, useLeaveAfter, usePageTimer } from '@/runtime'
import { copy } from './copy'
import { usePageLock } from './usePageLock'

export interface Change<Sent, Answer> {
  /** App or menu, and function: without this right the tap ends with "无权限". */
  right?: [code: string, funcCode: string]
  /** Copied at the tap: what is changed on the page while a question is open isn't sent. */
  send?: Sent
  /** A question before the call; a function may ask by itself and answers whether to go on. */
  ask?: string | Question | ((sent: Sent) => Promise<boolean>)
  /** The overlay's text. */
  busy?: string
  call: (sent: Sent) => Promise<Answer>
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
  /** Goes back one page, or several, once the toast has been read. */
  leave?: boolean | number
  /** How long the toast is read before that, in ms. */
  leaveIn?: number
  /** Opens the page of success above this one, which then never sends again. */
  open?: () => Promise<unknown>
  failed?: (failure: unknown) => void
}

/**
 * Whatever a page changes on the server goes through here: the right, the question, the overlay, the call,
 * the toast, and what follows. A second tap does nothing while a first one is under way.
 */
export function useChange() {
  const lock = usePageLock()
  const busy = useBusy()
  const leaveAfter = useLeaveAfter()
  const wait = usePageTimer()
  /** A reload that came due while the page was covered. */
  let due: (() => void) | undefined
  let hidden = false
  onHide(() => void (hidden = true))
  onShow((why) => {
    hidden = false
    due?.()
    due = undefined
    if (why === 'back' && lock.mustClose()) void navigateBack()
  })

  async function agreed<Sent>(question: Change<Sent, unknown>['ask'], sent: Sent): Promise<boolean> {
    if (!question) return true
    return typeof question === 'function' ? question(sent) : (await ask(question)) === 'confirm'
  }

  /** Answers whether the change was made. */
  async function change<Sent, Answer>(options: Change<Sent, Answer>): Promise<boolean> {
    if (options.right && !$authFunc(...options.right)) return false
    if (!lock.take()) return false
    const sent = copy(options.send) as Sent
    let answer: Answer
    try {
      if (!(await agreed(options.ask, sent))) {
        lock.free()
        return false
      }
      const overlay = busy(options.busy)
      answer = await options.call(sent).finally(overlay.end)
    } catch (failure) {
      lock.free()
      options.failed?.(failure)
      return false
    }
    follow(options, answer, sent)
    return true
  }

  function follow<Sent, Answer>({ changed, done, doneToast, reload, leave, leaveIn = 1500, open, reloadIn }: Change<Sent, Answer>, answer: Answer, sent: Sent) {
    if (leave || open) lock.finish()
    else if (reload) lock.holdUntilLoaded()
    else lock.free()
    changed?.(answer, sent)
    if (done) void toast(done, { icon: 'success', ...doneToast })
    if (leave) leaveAfter(leaveIn, Number(leave))
    if (open) open().catch(() => leaveAfter(0))
    if (reload) {
      const load = () => {
        const loaded = lock.beginLoad()
        reload().then((came) => came !== false && loaded(), () => undefined)
      }
      if (reloadIn) wait(() => (hidden ? due = load : load()), reloadIn)
      else load()
    }
  }

  return { change, lock }
}
