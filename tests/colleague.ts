import { createHash } from 'node:crypto'
import { type App, demoPassword, expect, test } from './support'

/** A colleague who works on the same records, by direct calls to the server. */
export interface Colleague {
  get: <Stored>(address: string) => Promise<Stored>
  post: <Reply = unknown>(path: string, body: object) => Promise<Reply>
}

/** Logs a colleague in, beside the user of the app. */
export async function colleagueOf(app: App, phone = '13800000002'): Promise<Colleague> {
  const password = createHash('md5').update(demoPassword).digest('hex')
  const { data: token } = await app.call('/sec/login/direct/ma', { phone, password, clientCode: 'colleague' })
  async function request<Reply>(address: string, init?: RequestInit): Promise<Reply> {
    const reply = await fetch(app.server + address, { headers: { 'Content-Type': 'application/json', 'X-Token': token }, ...init })
    const { code, msg, data } = await reply.json()
    if (code !== '0000') throw new Error(`${address}: ${msg}`)
    return data
  }
  return { get: request, post: (path, body) => request(path, { method: 'POST', body: JSON.stringify(body) }) }
}

/** Expected content of a request: its fields, or pieces of the whole text. */
type Sent = Record<string, unknown> | (string | RegExp)[]

interface SharedForm {
  address: string
  /** Takes the user's first steps, such as opening the form, before the colleague changes the record. */
  begins: (app: App) => Promise<unknown>
  meanwhile: (colleague: Colleague) => Promise<unknown>
  /** Login of the colleague, if only some users may change the record. */
  colleague?: string
  /** Edits the form if necessary, and sends it. */
  save: (app: App) => Promise<unknown>
  /** Path of the request that saves the form. */
  path: string
  /** Content that the request must have after the merge with the colleague's changes. */
  holds: Sent
  /** Field that the colleague has removed. */
  lacks?: string
  /** A change by mistake whose response gets lost, and which the user then takes back. */
  takesBack?: TakenBack
}

interface TakenBack {
  mistake: (app: App) => Promise<unknown>
  /** Taps the button that sends the form. */
  send: (app: App) => Promise<unknown>
  back: (app: App) => Promise<unknown>
  /** Content that the request must have after the user has taken back the mistake. */
  holds: Sent
  /** Text of the mistake, which the request must not have. */
  lacks?: string
  /**
   * Limits the test to one case. `online`: the page needs the network to load before it sends again. `offline`: with a network the
   * page would already show the change that has arrived.
   */
  only?: 'online' | 'offline'
}

function expectSent(body: object, holds: Sent) {
  if (!Array.isArray(holds)) return expect(body).toMatchObject(holds)
  for (const piece of holds)
    expect(JSON.stringify(body)).toEqual(typeof piece === 'string' ? expect.stringContaining(piece) : expect.stringMatching(piece))
}

/** Taps and returns the body of the request that the tap sends. */
async function sentBy(app: App, path: string, tap: (app: App) => Promise<unknown>) {
  const before = (await app.requests(path)).length
  await tap(app)
  await expect.poll(async () => (await app.requests(path)).length).toBe(before + 1)
  return (await app.requests(path)).pop()!.body
}

/**
 * Loses the response to a change that the server has made. Other calls to the backend fail meanwhile, so the app can't ask for the
 * outcome.
 */
export async function withoutAnswers(app: App, path: string, send: () => Promise<unknown>) {
  const others = (url: URL) => url.origin === app.server && url.pathname !== path
  await app.page.route(others, (call) => (['fetch', 'xhr'].includes(call.request().resourceType()) ? call.abort() : call.continue()))
  await app.next({ path, drop: true })
  await send()
  await app.saidUnanswered()
  await app.page.unroute(others)
}

/**
 * Tests forms for records that several people edit: a save is merged with the changes of a colleague, and the user can take back a
 * change whose response got lost.
 */
export function sharedForms(forms: Record<string, SharedForm>): void {
  for (const [what, { address, begins, meanwhile, colleague, save, path, holds, lacks = '-', takesBack }] of Object.entries(forms)) {
    async function begin(app: App) {
      await app.login()
      await app.open(address)
      await begins(app)
    }

    test(`${what}: the changes of a colleague stay`, async ({ app }) => {
      await begin(app)
      await meanwhile(await colleagueOf(app, colleague))
      const body = await sentBy(app, path, save)
      expectSent(body, holds)
      expect(body).not.toHaveProperty(lacks)
    })

    if (takesBack) {
      const { mistake, send, back, only, holds: kept, lacks: gone } = takesBack

      if (only !== 'offline')
        test(`${what}: a change whose response got lost can be taken back`, async ({ app }) => {
          await begin(app)
          await mistake(app)
          await app.next({ path, drop: true })
          await send(app)
          await app.saidUnanswered()
          await takeBack(app)
        })

      if (only !== 'online')
        test(`${what}: a change with two lost responses can be taken back, even if nothing could be loaded`, async ({ app }) => {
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
