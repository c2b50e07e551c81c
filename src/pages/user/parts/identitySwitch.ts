import type { UserInfo } from '@/common/api/account'
import { storeUserApps } from '@/common/apps/rights'
import { clearWatermarkConfigCache } from '@/common/photos/watermarkConfigs'
import { expectOtherUser, expectSameUser, forgetUser, getUserInfo, identityOf, logoutLocally, readUser } from '@/common/utils/auth'
import { outcomeOf } from '@/common/utils/requestFailures'
import { doubtPerson, notePersonSwitch, samePerson } from '@/common/utils/session'
import { toast } from '@/runtime'

/** A switch of the login to another account or organisation, until it is known what came of it. */
interface Switch {
  /** Whom the app worked for before it. */
  former: string
  /** What was begun under that account goes on. */
  takeBack: () => void
  /** Shows the app to whoever the login stands for. */
  enter: () => void
  /** Nobody else has logged in since. */
  stillHere: () => boolean
}

/**
 * Whom the login stands for.
 * - `settled`: whom the app shows.
 * - `asked`: the server is asked to switch. `isSecond`: an earlier switch got no answer.
 * - `unknown`: no answer came, and the server may have switched. The app asks until it knows, wherever the user has gone on to.
 */
type State = { name: 'settled' } | ({ name: 'asked'; isSecond: boolean } & Switch) | ({ name: 'unknown' } & Switch)

const settled: State = { name: 'settled' }
let state: State = settled
let nextTry: ReturnType<typeof setTimeout> | undefined

const askAgainMs = 3000
export const switchedToast = { done: '切换成功', doneToast: { icon: 'none', mask: true } } as const

const identity = () => identityOf(getUserInfo())

/** The app never goes on with the former account: where it can't learn who the user is now, it wants a new login. */
export async function switchIdentity(call: () => Promise<unknown>, enter: () => void): Promise<void> {
  const takeBack = notePersonSwitch()
  const first = state.name === 'settled' ? { former: identity(), takeBack } : state
  state = { ...first, name: 'asked', isSecond: state.name === 'unknown', enter, stillHere: samePerson() }
  expectOtherUser()
  await call()
  leaveFormer()
  await readUser().catch(readUser).catch(endLogin)
}

/** Asks the server, after a lost answer, whether the login stands for whom the user has chosen. */
export async function wasSwitched(isChosen: (user: UserInfo) => boolean): Promise<boolean> {
  await readUser()
  const isMade = isChosen(getUserInfo()!)
  if (isMade) leaveFormer()
  return isMade
}

export function switchFailed(failure: unknown): void {
  if (state.name !== 'asked') return
  if (state.isSecond || outcomeOf(failure) === 'unknown') {
    state = { ...state, name: 'unknown' }
    doubtPerson(findOut)
    askLater()
  } else stay(state)
}

function stay({ takeBack }: Switch) {
  state = settled
  takeBack()
  expectSameUser()
}

/** Nothing of the former account stays. */
function leaveFormer() {
  state = settled
  notePersonSwitch()
  storeUserApps([])
  clearWatermarkConfigCache()
}

function askLater() {
  clearTimeout(nextTry)
  nextTry = setTimeout(() => findOut().catch((failure) => outcomeOf(failure) === 'unknown' && askLater()), askAgainMs)
}

let finding: Promise<void> | undefined
const findOut = () => (finding ??= askServer().finally(() => (finding = undefined)))

async function askServer(): Promise<void> {
  const doubted = state
  if (doubted.name !== 'unknown') return
  if (doubted.stillHere()) await readUser()
  // The user has chosen once more meanwhile.
  if (state !== doubted) return
  if (!doubted.stillHere()) state = settled
  else if (identity() === doubted.former) stay(doubted)
  else {
    leaveFormer()
    doubted.enter()
    void toast(switchedToast.done, switchedToast.doneToast)
  }
}

function endLogin(): never {
  void toast('请重新登录')
  logoutLocally(forgetUser)
  throw Object.assign(new Error('Nobody knows who the user is now'), { __toastHandled: true })
}
