import { createHash } from 'node:crypto'
import { type App, demoPassword, expect, test } from './support'

/** Works on the same records, by calls of the server. */
export interface Colleague {
  get: <Stored>(address: string) => Promise<Stored>
  post: <Reply = unknown>(path: string, body: object) => Promise<Reply>
}

/** Somebody else of the staff. */
export async function colleagueOf(app: App, phone = '13800000002'): Promise<Colleague> {
  const password = createHash('md5').update(demoPassword).digest('hex')
  const { data: token } = await app.call('/sec/login/direct/ma', { phone, password, clientCode: 'colleague' })
  async function ask<Reply>(address: string, init?: RequestInit): Promise<Reply> {
    const reply = await fetch(app.server + address, { headers: { 'Content-Type': 'application/json', 'X-Token': token }, ...init })
    const { code, msg, data } = await reply.json()
    if (code !== '0000') throw new Error(`${address}: ${msg}`)
    return data
  }
  return { get: ask, post: (path, body) => ask(path, { method: 'POST', body: JSON.stringify(body) }) }
}

export interface SharedForm {
  address: string
  /** Leads to the form, and waits until it shows what is stored. */
  begins: (app: App) => Promise<unknown>
  meanwhile: (colleague: Colleague) => Promise<unknown>
  /** The colleague's number, where not everybody may change it. */
  colleague?: string
  /** Changes something else, and saves it. */
  save: (app: App) => Promise<unknown>
  /** The path that it is sent to. */
  path: string
  /** What is sent, both people's changes among it: its fields, or pieces of the whole text. */
  holds: Record<string, unknown> | (string | RegExp)[]
  /** What the colleague has taken away. */
  lacks?: string
}

/** Records that several people work on, tried in one way: whoever saves later sends only what he has touched himself. */
export function sharedForms(forms: Record<string, SharedForm>): void {
  for (const [what, { address, begins, meanwhile, colleague, save, path, holds, lacks = '-' }] of Object.entries(forms)) {
    test(`${what}: what a colleague has changed meanwhile stays`, async ({ app }) => {
      await app.login()
      await app.open(address)
      await begins(app)
      await meanwhile(await colleagueOf(app, colleague))
      const before = (await app.requests(path)).length
      await save(app)
      await expect.poll(async () => (await app.requests(path)).length).toBe(before + 1)
      const { body } = (await app.requests(path)).pop()!
      if (Array.isArray(holds))
        for (const piece of holds)
          expect(JSON.stringify(body)).toEqual(typeof piece === 'string' ? expect.stringContaining(piece) : expect.stringMatching(piece))
      else expect(body).toMatchObject(holds)
      expect(body).not.toHaveProperty(lacks)
    })
  }
}
