import { entryPage } from '@/config/routes'
import { clearStorage, events, getStorage, pageStack, reLaunch, removeStorage, setStorage, toast } from '@/runtime'

export const loginPage = entryPage

export const getToken = () => getStorage<string>('token') || ''
export const setToken = (token: string) => setStorage('token', token)

/** `turn` counts the calls of `notePersonSwitch`. Work begun in a turn before `firstTurn` belongs to another account. */
let turn = 0
let firstTurn = 0

/**
 * Returns a function that tells whether the app still works for the same person under the same account. Call `samePerson` before
 * work that takes a while: phones are passed on, and accounts are switched in the middle of work.
 */
export function samePerson(): () => boolean {
  const [token, own] = [getToken(), turn]
  return () => own >= firstTurn && getToken() === token
}

/** Returns a `toast` for the end of work that takes a while. Call before the work: after a change of account no toast is shown. */
export function personalToast(): typeof toast {
  const stillHere = samePerson()
  return (...words) => (stillHere() ? toast(...words) : Promise.resolve())
}

/**
 * Notes that the login belongs to another account from now on, although its token stays. Call before the request for the switch, and
 * again when the server has made the switch, as requests sent meanwhile may belong to either account. If the server refuses the
 * switch, call the returned function: the work begun before goes on.
 */
export function notePersonSwitch(): () => void {
  const before = firstTurn
  firstTurn = ++turn
  return () => void (firstTurn = before)
}

let findPerson: (() => Promise<unknown>) | undefined

/** Notes that a switch of account got no response. Before a change is sent, `find` then asks to which account the login belongs. */
export const doubtPerson = (find: () => Promise<unknown>) => void (findPerson = find)

/** Resolves when the account of the login is known. Rejects if the server can't be asked. */
export const knowPerson = async () => void (await findPerson?.())

export const isLoginPageOnTop = () => pageStack().slice(-1)[0]?.route === loginPage.slice(1)

/**
 * Ends the login session: first clears the store, or only the token, then opens the login page.
 * The order matters, because the login page reads the store while it loads.
 */
export function endSession(forget: 'store' | 'token' = 'store'): Promise<void> {
  events.emit('sessionEnded')
  if (forget === 'store') clearStorage()
  else removeStorage('token')
  return reLaunch(loginPage)
}

/** Ends the session whose token the server has refused. Does nothing if a newer login has replaced this session. */
export function endSessionOf(token: string): void {
  if (token === getToken() && (token || !isLoginPageOnTop())) void endSession()
}
