import { entryPage } from '@/config/routes'
import { clearStorage, events, getStorage, pageStack, reLaunch, removeStorage, setStorage, toast } from '@/runtime'

export const loginPage = entryPage

export const getToken = () => getStorage<string>('token') || ''
export const setToken = (token: string) => setStorage('token', token)

/** Each switch of account begins a further turn. Where one was taken back, several turns are the same person's, from `firstTurn` on. */
let turn = 0
let firstTurn = 0

/**
 * Phones are passed on, and accounts are switched in the middle of work. To be called before whatever takes a while: what it
 * gives tells whether the app still works for the same person under the same account.
 */
export function samePerson(): () => boolean {
  const [token, own] = [getToken(), turn]
  return () => own >= firstTurn && getToken() === token
}

/** For words about what takes a while, called before it: gives a `toast` that whoever comes meanwhile doesn't see. */
export function personalToast(): typeof toast {
  const stillHere = samePerson()
  return (...words) => (stillHere() ? toast(...words) : Promise.resolve())
}

/**
 * The login stands for another account from now on, though its token stays. What this gives takes that back: nobody knows whose
 * a call is that is sent while the server switches, so it counts from before the switch is asked for, until that is refused.
 */
export function notePersonSwitch(): () => void {
  const before = firstTurn
  firstTurn = ++turn
  return () => void (firstTurn = before)
}

let findPerson: (() => Promise<unknown>) | undefined

/** A switch got no answer: before anybody's change is sent, `find` has to learn whom the login stands for. */
export const doubtPerson = (find: () => Promise<unknown>) => void (findPerson = find)

/** Rejects where the server can't be asked. */
export const knowPerson = async () => void (await findPerson?.())

export const isLoginPageOnTop = () => pageStack().slice(-1)[0]?.route === loginPage.slice(1)

/**
 * Every login session ends here: what the session left in the store goes, then the login page opens.
 * In this order, because the login page reads the store while it loads.
 */
export function endSession(forget: 'store' | 'token' = 'store'): Promise<void> {
  events.emit('sessionEnded')
  if (forget === 'store') clearStorage()
  else removeStorage('token')
  return reLaunch(loginPage)
}

/** After a call that was refused with this token, unless its session is over already: a newer login has nothing to do with it. */
export function endSessionOf(token: string): void {
  if (token === getToken() && (token || !isLoginPageOnTop())) void endSession()
}
