import { randomUUID } from 'node:crypto'

/** Login tokens. They outlive a reset of the demo records, so that a test stays logged in. */
const logins = new Map<string, number>()

export function startLogin(opId: number): string {
  const token = randomUUID().replaceAll('-', '')
  logins.set(token, opId)
  return token
}

/** Makes a token stand for another account. */
export const turnLogin = (token: string, opId: number) => void logins.set(token, opId)

export const loginOf = (token: string) => logins.get(token)
export const endLogin = (token: string) => void logins.delete(token)

/** Ends all logins with an account. */
export function endLoginsOf(opId: number): void {
  for (const [token, owner] of logins) if (owner === opId) logins.delete(token)
}

export const expireLogins = () => logins.clear()
