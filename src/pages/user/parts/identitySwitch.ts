import type { UserInfo } from '@/common/api/account'
import { storeUserApps } from '@/common/apps/rights'
import { clearWatermarkConfigCache } from '@/common/photos/watermarkConfigs'
import { expectOtherUser, expectSameUser, forgetUser, getUserInfo, identityOf, logoutLocally, readUser } from '@/common/utils/auth'
import { outcomeOf } from '@/common/utils/requestFailures'
import { doubtPerson, notePersonSwitch, samePerson } from '@/common/utils/session'
import { toast } from '@/runtime'

/** A switch of the login to another account or organisation whose outcome isn't known yet. */
interface Switch {
  /** Account or organisation before the switch. */
  former: string
  /** Lets work that was begun under the former account go on. */
  takeBack: () => void
  /** Opens the app for the new account. */
  enter: () => void
  /** Returns false once the user has logged out, or logged in again. */
  stillHere: () => boolean
}

/**
 * Tells whether the app knows the account to which the login belongs.
 * - `settled`: it does.
 * - `asked`: a switch is being sent. `isSecond`: the outcome of an earlier switch is unknown.
 * - `unknown`: the response got lost, and the server may have switched. The app asks for the account until the server responds, on
 *   whichever page the user is.
 */
type State = { name: 'settled' } | ({ name: 'asked'; isSecond: boolean } & Switch) | ({ name: 'unknown' } & Switch)

const settled: State = { name: 'settled' }
let state: State = settled
let nextTry: ReturnType<typeof setTimeout> | undefined

const askAgainMs = 3000
export const switchedToast = { done: '切换成功', doneToast: { icon: 'none', mask: true } } as const

const identity = () => identityOf(getUserInfo())

/**
 * Switches the login to another account or organisation. If the new account can't be loaded afterwards, the user has to log in again:
 * the app never goes on with the former account.
 */
export async function switchIdentity(call: () => Promise<unknown>, enter: () => void): Promise<void> {
  const takeBack = notePersonSwitch()
  const first = state.name === 'settled' ? { former: identity(), takeBack } : state
  state = { ...first, name: 'asked', isSecond: state.name === 'unknown', enter, stillHere: samePerson() }
  expectOtherUser()
  await call()
  leaveFormer()
  await readUser().catch(readUser).catch(endLogin)
}

/** Asks the server, after a lost response, whether the login has switched to the chosen account. */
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

/** Clears the rights and watermark settings of the former account. Work that was begun under this account doesn't go on. */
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
  // The user has started another switch meanwhile.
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
