import { type App, expect, test } from './support'

const script = 'document.getElementById("seen").textContent = localStorage.getItem("corvane:token")'
const thief = `<svg xmlns="http://www.w3.org/2000/svg" width="200" height="99"><text id="seen" y="20">Nothing</text><script>${script}</script></svg>`

/** Uploads the drawing as a user could. Returns its address. */
async function uploadThief(app: App): Promise<string> {
  const headers = { 'X-Token': await app.stored('token') }
  const { data: code } = await fetch(`${app.server}/sec/oss/temp/code`, { headers }).then((answer) => answer.json())
  const body = new FormData()
  for (const [key, value] of Object.entries({ code, path: '/date', filename: 'thief.svg' })) body.append(key, value)
  body.append('file', new Blob([thief]))
  const { domain, path } = await fetch(`${app.server}/oss/upload`, { method: 'POST', body }).then((answer) => answer.json())
  return domain + path
}

const elsewhere = 'http://elsewhere.example/page'
const openWebView = (app: App, address: string) => app.open(`/pages/user/webview/webview?src=${encodeURIComponent(address)}`)

test("an uploaded drawing can't read the session in the web view page, whatever address leads to the drawing", async ({ app, page }) => {
  await app.login()
  const file = await uploadThief(app)
  await page.route(elsewhere, (route) => route.fulfill({ status: 302, headers: { Location: file } }))
  for (const address of [file, file.replace('//', '///'), file.replace('localhost', '%6cocalhost'), elsewhere]) {
    await openWebView(app, address)
    await expect(app.top.frameLocator('iframe').locator('#seen'), address).toHaveText('Nothing')
  }
})

test("an uploaded drawing can't read the session in a window of its own, and still shows as a picture", async ({ app, page }) => {
  await app.login()
  const file = await uploadThief(app)
  const link = `<a style="display:block;height:80vh" target="_blank" href="${file}">Open</a>`
  await page.route(elsewhere, (route) => route.fulfill({ contentType: 'text/html', body: link }))
  await openWebView(app, elsewhere)
  const opened = page.context().waitForEvent('page')
  await app.top.frameLocator('iframe').getByText('Open').click()
  await expect((await opened).locator('#seen')).toHaveText('Nothing')
  expect(
    await page.evaluate(async (src) => {
      const image = Object.assign(new Image(), { src })
      await image.decode()
      return image.naturalWidth
    }, file),
  ).toBe(200)
})
