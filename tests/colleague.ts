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

/** What is sent: its fields, or pieces of the whole text. */
type Sent = Record<string, unknown> | (string | RegExp)[]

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
  /** Both people's changes are among what is sent. */
  holds: Sent
  /** What the colleague has taken away. */
  lacks?: string
  /** Something is changed by mistake, whose answer gets lost, and put back as it was. */
  takesBack?: TakenBack
}

interface TakenBack {
  mistake: (app: App) => Promise<unknown>
  /** The tap that sends what the form shows. */
  send: (app: App) => Promise<unknown>
  back: (app: App) => Promise<unknown>
  /** The colleague's work, and what was there before the mistake. */
  holds: Sent
  /** A piece of the mistake. */
  lacks?: string
  /** Tried only while the line is there, or away: then the page loads before it sends anything else, or shows what has arrived. */
  only?: 'online' | 'offline'
}

function expectSent(body: object, holds: Sent) {
  if (!Array.isArray(holds)) return expect(body).toMatchObject(holds)
  for (const piece of holds)
    expect(JSON.stringify(body)).toEqual(typeof piece === 'string' ? expect.stringContaining(piece) : expect.stringMatching(piece))
}

/** What a tap sends. */
async function sentBy(app: App, path: string, tap: (app: App) => Promise<unknown>) {
  const before = (await app.requests(path)).length
  await tap(app)
  await expect.poll(async () => (await app.requests(path)).length).toBe(before + 1)
  return (await app.requests(path)).pop()!.body
}

/** The server has it, but no answer comes, nor to anything that the app asks then. */
export async function withoutAnswers(app: App, path: string, send: () => Promise<unknown>) {
  const others = (url: URL) => url.origin === app.server && url.pathname !== path
  await app.page.route(others, (call) => (['fetch', 'xhr'].includes(call.request().resourceType()) ? call.abort() : call.continue()))
  await app.next({ path, drop: true })
  await send()
  await app.saidUnanswered()
  await app.page.unroute(others)
}

/**
 * Records that several people work on, tried in one way: whoever saves later sends only what he has touched himself, and can
 * take back what may have arrived without an answer.
 */
export function sharedForms(forms: Record<string, SharedForm>): void {
  for (const [what, { address, begins, meanwhile, colleague, save, path, holds, lacks = '-', takesBack }] of Object.entries(forms)) {
    async function begin(app: App) {
      await app.login()
      await app.open(address)
      await begins(app)
    }

    test(`${what}: what a colleague has changed meanwhile stays`, async ({ app }) => {
      await begin(app)
      await meanwhile(await colleagueOf(app, colleague))
      const body = await sentBy(app, path, save)
      expectSent(body, holds)
      expect(body).not.toHaveProperty(lacks)
    })

    if (takesBack) {
      const { mistake, send, back, only, holds: kept, lacks: gone } = takesBack

      if (only !== 'offline')
        test(`${what}: what got no answer is taken back`, async ({ app }) => {
          await begin(app)
          await mistake(app)
          await app.next({ path, drop: true })
          await send(app)
          await app.saidUnanswered()
          await takeBack(app)
        })

      if (only !== 'online')
        test(`${what}: what got no answer twice is taken back, though nothing could be loaded`, async ({ app }) => {
          await begin(app)
          await mistake(app)
          await app.allLoaded()
          await withoutAnswers(app, path, () => send(app))
          await withoutAnswers(app, path, () => send(app))
          await takeBack(app)
        })

      async function takeBack(app: App) {
        await app.allLoaded()
        await meanwhile(await colleagueOf(app, colleague))
        await back(app)
        const body = await sentBy(app, path, send)
        expectSent(body, kept)
        if (gone) expect(JSON.stringify(body)).not.toContain(gone)
      }
    }
  }
}
