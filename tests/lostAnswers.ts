import { type App, expect, test } from './support'

export interface SentForm {
  phone?: string
  /** Opens the form and fills it in, up to the tap that sends it. */
  fill: (app: App) => Promise<unknown>
  /** Taps the button that sends the form. */
  send: (app: App) => Promise<unknown>
  /** Button that answers the question after the tap. Without a network there is no question. */
  answer?: string
  /** Path of the request that sends the form. */
  path: string
  /** Path of the request that tells after a lost response whether the change was made. If there is none, the user is asked. */
  lookUp?: string
  /** True if the app sends nothing before it has a response to the request `lookUp`. */
  looksFirst?: true
  /** Checks what the app shows after the change, on whatever page. */
  shows: (app: App) => Promise<unknown>
  /** Changes the content of the form after a lost response. */
  correct?: (app: App) => Promise<unknown>
  /**
   * True if a similar record exists, already at the start or after a first attempt. The app must not take this record for an attempt
   * that never arrived.
   */
  hasTwin?: boolean
  /** Path of the request that corrects the record that has arrived, if there is such a request. */
  replacePath?: string
  /** Path of the request that withdraws the record that has arrived, before the corrected record is sent as a new one. */
  withdrawPath?: string
  /**
   * Prepares a second entry with the same data, such as by opening and filling in the form again. Only for forms that may send the
   * same data twice from a page that stays open.
   */
  again?: (app: App) => Promise<unknown>
}

/** Replies of a server that doesn't show all records to all users. */
const littleToTell = [
  ['a refusal', { code: '9993', msg: '无查看权限' }],
  ['nothing', { code: '0000', msg: '', data: null }],
] as const

const askedAgain = '上次提交可能已成功，确定再次提交吗？'

/**
 * Tests changes that create, pay, decide or delete something. Without a network nothing is sent. If the response gets lost and the
 * server can't be asked, the form stays, and the same tap doesn't make the change twice. A correction is never dropped, nor is a
 * second entry after the first has shown.
 */
export function lostAnswers(name: string, forms: Record<string, SentForm>): void {
  test.describe(`${name}: lost responses`, () => {
    for (const [what, form] of Object.entries(forms)) {
      const { phone, fill, path, lookUp, looksFirst, shows, correct, hasTwin, replacePath = path, withdrawPath, again } = form
      const bodies = async (app: App, to = path) =>
        (await app.requests(to)).filter(({ method }) => method === 'POST').map(({ body }) => body)
      const sent = async (app: App, to = path) => (await bodies(app, to)).length

      async function send(app: App) {
        await form.send(app)
        if (form.answer) await app.top.getByRole('dialog').last().getByRole('button', { name: form.answer, exact: true }).click()
      }

      /** Loses the response to a change that the server has made, and blocks the request that could tell the outcome. */
      async function loseAnswer(app: App) {
        const route = await app.route()
        const unreachable = `**${lookUp}*`
        const isSending = (url: URL) => url.pathname.endsWith(path)
        // Before the change is sent, the app can still ask the server: a decision needs this look.
        await app.page.route(isSending, async (call) => {
          if (lookUp) await app.page.route(unreachable, (look) => look.abort())
          await call.fallback()
        })
        await app.next({ path, drop: true })
        await send(app)
        await expect.poll(() => sent(app)).toBe(1)
        await app.saidUnanswered()
        await expect(app.top.locator('.busy-layer__box'), 'nothing hides the form').toHaveCount(0)
        expect(await app.route(), 'the form stays').toBe(route)
        await app.page.unroute(isSending)
        if (lookUp) await app.page.unroute(unreachable)
      }

      /** Loses the request before it reaches the server. */
      async function loseCall(app: App, to = path) {
        const isSending = (url: URL) => url.pathname.endsWith(to)
        await app.page.route(isSending, (call) => call.abort())
        await send(app)
        await app.saidUnanswered()
        await app.page.unroute(isSending)
      }

      const sendAnyway = (app: App) =>
        app.top.getByRole('dialog').filter({ hasText: askedAgain }).getByRole('button', { name: '确定' }).click()

      /** Closes an open dialog, then opens another page and comes back, so that the page loads again. */
      async function closeForm(app: App) {
        const dialog = app.top.getByRole('dialog')
        const cancel = dialog.getByRole('button', { name: '取消', exact: true })
        if (await cancel.count()) await cancel.click()
        else if (await dialog.count()) await app.page.mouse.click(195, 20)
        await expect(dialog).toHaveCount(0)
        await app.open('/pages/user/info/info')
        await app.pressBack()
        await app.allLoaded()
      }

      test(`${what} is made only once`, async ({ app, page }) => {
        await app.login(phone)
        await fill(app)
        await app.allLoaded()
        const offline = page.getByRole('status').getByText('网络连接不可用！')
        await page.evaluate(() => (window.phone.network = 'none'))
        // The app has shown this toast by itself, and the tap has to show it again.
        await expect(offline).toBeHidden()
        await form.send(app)
        await expect(offline).toBeVisible()
        expect(await sent(app)).toBe(0)
        await page.evaluate(() => (window.phone.network = 'wifi'))

        await loseAnswer(app)
        await send(app)
        if (lookUp) await shows(app)
        else {
          await expect(app.top.getByText(askedAgain)).toBeVisible()
          await expect(app.top.locator('.busy-layer__box'), 'nothing shows around the question').toBeHidden()
        }
        expect(await sent(app)).toBe(1)
      })

      for (const [answer, reply] of lookUp && looksFirst ? littleToTell : []) {
        test(`${what} is sent if the server answers the look before it with ${answer}`, async ({ app }) => {
          await app.login(phone)
          await fill(app)
          await app.allLoaded()
          await app.next({ path: lookUp!, body: reply })
          await send(app)
          await expect.poll(() => sent(app)).toBe(1)
        })
      }

      if (hasTwin) {
        test(`${what} that never arrived doesn't count as made`, async ({ app }) => {
          await app.login(phone)
          await fill(app)
          await app.allLoaded()
          await loseCall(app)
          await send(app)
          await shows(app)
          expect(await sent(app)).toBe(1)
        })
      }

      if (correct) {
        test(`${what}, corrected after a lost response, isn't dropped`, async ({ app }) => {
          await app.login(phone)
          await fill(app)
          await app.allLoaded()
          await loseAnswer(app)
          await correct(app)
          if (hasTwin) await loseCall(app, replacePath)
          const before = await sent(app, replacePath)
          await send(app)
          if (!lookUp) await sendAnyway(app)
          await expect.poll(() => sent(app, replacePath)).toBe(before + 1)
          if (withdrawPath) expect(await sent(app, withdrawPath)).toBe(1)
          const [first] = await bodies(app)
          const last = (await bodies(app, replacePath)).pop()!
          // A correction may also leave out fields that never change, and add the code that the server has given to the record.
          const isCorrected = (field: string) =>
            (first[field] || !/(code|id)s?$/i.test(field)) && JSON.stringify(last[field] ?? null) !== JSON.stringify(first[field] ?? null)
          expect(Object.keys(last).filter(isCorrected), 'the corrected fields').not.toEqual([])
        })
      }

      if (again) {
        test(`${what}, entered again after the first has shown, is made twice`, async ({ app }) => {
          await app.login(phone)
          await fill(app)
          await app.allLoaded()
          await loseAnswer(app)
          await closeForm(app)
          await again(app)
          await send(app)
          if (!lookUp) await sendAnyway(app)
          await expect.poll(() => sent(app)).toBe(2)
        })
      }
    }
  })
}
