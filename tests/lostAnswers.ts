import { type App, expect, test } from './support'

export interface SentForm {
  phone?: string
  /** Opens the form and fills it in, up to the tap that sends it. */
  fill: (app: App) => Promise<unknown>
  /** That tap. */
  send: (app: App) => Promise<unknown>
  /** The button that answers the question it raises. Without a network nothing is asked. */
  answer?: string
  /** The path that it is sent to. */
  path: string
  /** The call that tells after a lost answer whether it has arrived. Where there is none, the user is asked. */
  lookUp?: string
  /** Nothing is sent without an answer of that call. */
  looksFirst?: true
  /** What the app shows once it is done, wherever it leads. */
  shows: (app: App) => Promise<unknown>
  /** Changes what was typed. Left out where nothing is typed, as for a decision. */
  correct?: (app: App) => Promise<unknown>
  /** Something much like it is there already, or once a first try has arrived: it must not be taken for what never did. */
  hasTwin?: boolean
  /** The path that puts a correction into the record that has arrived, where there is one. */
  replacePath?: string
  /** Where the server takes the same twice, from a page that stays open: opens the form anew there, and fills it in as before. */
  again?: (app: App) => Promise<unknown>
}

/** What a server may say that doesn't show everybody everything. */
const littleToTell = [
  ['a refusal', { code: '9993', msg: '无查看权限' }],
  ['nothing', { code: '0000', msg: '', data: null }],
] as const

const askedAgain = '上次提交可能已成功，确定再次提交吗？'

/**
 * Whatever creates, pays or decides something, tried in one way: without a network nothing is sent; where the answer gets lost
 * and the server can't be asked, the form stays; the same tap then makes no second one; what was corrected is never dropped, nor
 * what is entered once more after the first one has shown.
 */
export function lostAnswers(name: string, forms: Record<string, SentForm>): void {
  test.describe(`${name}: lost answers`, () => {
    for (const [what, form] of Object.entries(forms)) {
      const { phone, fill, path, lookUp, looksFirst, shows, correct, hasTwin, replacePath = path, again } = form
      const sent = async (app: App, to = path) => (await app.requests(to)).filter(({ method }) => method === 'POST').length

      async function send(app: App) {
        await form.send(app)
        if (form.answer) await app.top.getByRole('dialog').last().getByRole('button', { name: form.answer, exact: true }).click()
      }

      /** The server has it, and the app can't know. */
      async function loseAnswer(app: App) {
        const route = await app.route()
        const unreachable = `**${lookUp}*`
        const isSending = (url: URL) => url.pathname.endsWith(path)
        // Before it was sent the server could still be asked: no decision goes without that.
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

      /** The server never gets it. */
      async function loseCall(app: App, to = path) {
        const isSending = (url: URL) => url.pathname.endsWith(to)
        await app.page.route(isSending, (call) => call.abort())
        await send(app)
        await app.saidUnanswered()
        await app.page.unroute(isSending)
      }

      const sendAnyway = (app: App) =>
        app.top.getByRole('dialog').filter({ hasText: askedAgain }).getByRole('button', { name: '确定' }).click()

      /** The user looks elsewhere, so that the page has loaded again. */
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

      test(`${what} is there once`, async ({ app, page }) => {
        await app.login(phone)
        await fill(app)
        await app.allLoaded()
        const offline = page.getByRole('status').getByText('网络连接不可用！')
        await page.evaluate(() => (window.phone.network = 'none'))
        // The app has said so by itself, and the tap has to say it again.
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
        test(`${what} goes out where the server answers the look before it with ${answer}`, async ({ app }) => {
          await app.login(phone)
          await fill(app)
          await app.allLoaded()
          await app.next({ path: lookUp!, body: reply })
          await send(app)
          await expect.poll(() => sent(app)).toBe(1)
        })
      }

      if (hasTwin) {
        test(`${what} that never arrived isn't there`, async ({ app }) => {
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
        test(`${what}, corrected after a lost answer, isn't dropped`, async ({ app }) => {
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
        })
      }

      if (again) {
        test(`${what}, entered once more after the first one has shown, is there twice`, async ({ app }) => {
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
