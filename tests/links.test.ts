/*
 * Checks where addresses that come from outside lead: hash links to inner pages, reloads of such
 * pages, and documents shown through the webview page. The link tests compare the whole list of
 * open pages, so a page hidden under the top one would fail them too. The document tests start to
 * wait for a new window before the tap or key press that opens it, since the event isn't repeated
 * for a late listener.
 */
import { expect, test } from './support'

const home = 'pages/main/tabbar/index/index'
/**
 * The order matters: the tests below use the first entry alone, and the check for 'bindPhone'
 * relies on it.
 */
const strangers = [
  'pages/main/register/bindPhone?type=wechat&bindId=W1',
  'pages/main/login/qrcode?code=PDA-7F',
  'pages/user/scancode/authscan?code=A001',
  'pages/user/webview/webview?src=https://example.com/login',
  'pages/user/settings/modules/changePassword',
  'pages/user/info/modules/removeUser',
  'pages/workspace/good/users/invite?projectKey=VS1004&projectType=1000',
]

test('no link opens a page that acts for the user or that lies behind a verification, neither at the start nor in the running app', async ({
  app,
  page,
}) => {
  for (const address of strangers) {
    await app.login(undefined, `/#/${address}`)
    await expect(app.top.getByText('更多应用')).toBeVisible()
    await app.allLoaded()
    // The exact list also rules out a stranger page below the home tab. The address is the
    // message, so that a failure in the loop names its link.
    expect(await app.pages(), address).toEqual([home])
  }
  await app.open('/pages/user/settings/settings')
  // A change of the hash doesn't reload the document, so here the running app handles the link and
  // not its start.
  await page.evaluate((address) => (location.hash = `/${address}`), strangers[0])
  await app.allLoaded()
  expect(await app.route()).not.toContain('bindPhone')
})

test('a reload of such a page leads to the home tab or to the login page; a link to it keeps the open page', async ({ app, page }) => {
  const faults: string[] = []
  // The listeners come before the start, because errors and warnings from before they are attached
  // would be lost.
  page.on('pageerror', (fault) => faults.push(fault.message))
  page.on('console', (line) => ['error', 'warning'].includes(line.type()) && faults.push(line.text()))
  const binding = `/${strangers[0]}`

  await app.start()
  await app.open(binding)
  await page.reload()
  await expect(page).toHaveURL(/#\/pages\/main\/login\/login$/)
  expect(await app.pages()).toEqual(['pages/main/login/login'])

  await app.login()
  await app.open(binding)
  await page.reload()
  // The `$` demands that the query with `type` and `bindId` is gone as well.
  await expect(page).toHaveURL(new RegExp(`#/${home}$`))
  expect(await app.pages()).toEqual([home])

  const settings = 'pages/user/settings/settings'
  await app.open(`/${settings}`)
  await page.evaluate((address) => void (location.hash = address), binding)
  await expect(page).toHaveURL(new RegExp(`#/${settings}$`))
  // One step back must reach the home tab. An entry that the refused link left in the history
  // would take up this step.
  await page.goBack()
  await expect.poll(() => app.pages()).toEqual([home])
  expect(faults).toEqual([])
})

test("a document that can't be framed opens in the browser, without access to the app", async ({ app, page }) => {
  await app.login()
  const document = `${app.server}/notice.pdf`
  // The route belongs to the context, since a route of `page` wouldn't cover the window that
  // opens.
  await page.context().route('**/notice.pdf', (route) => route.fulfill({ contentType: 'text/html', body: '<p>Notice</p>' }))
  await app.open(`/pages/user/webview/webview?src=${encodeURIComponent(document)}`)
  await expect(app.top.locator('iframe')).toHaveCount(0)
  for (const button of ['打开文件', '在浏览器中打开']) {
    const opened = page.context().waitForEvent('page')
    await app.tap(button)
    const other = await opened
    await expect(other.getByText('Notice')).toBeVisible()
    expect(await other.evaluate(() => window.opener)).toBeNull()
    await other.close()
  }
})

test('the preview of a document has a link to the document itself', async ({ app, page }) => {
  await app.login()
  const address = `${app.server}/oss/group1/demo/demo-notice.svg`
  // The inner encoding protects the characters `+`, `/` and `=` of the Base64 text in `url`, the
  // outer one keeps the whole preview address together in `src`.
  await app.open(
    `/pages/user/webview/webview?src=${encodeURIComponent(`${app.server}/onlinePreview?url=${encodeURIComponent(Buffer.from(address).toString('base64'))}`)}`,
  )
  const opened = page.context().waitForEvent('page')
  await app.top.frameLocator('iframe').getByText('打开原文件').press('Enter')
  await expect.poll(async () => (await opened).url()).toBe(address)
})

test("a file of an answer opens in a window that can't replace the app by a false login page", async ({ app, context }) => {
  await app.login()
  // The served page itself reports whether it has an opener. It is sent as HTML so that its script
  // runs.
  const body = '<p></p><script>document.querySelector("p").textContent = opener ? "leads the app" : "alone"</script>'
  await context.route(/\.pdf$/, (route) => route.fulfill({ contentType: 'text/html', body }))
  await app.open('/pages/workspace/wj/result/detail/index?id=80383')
  const opened = context.waitForEvent('page')
  await app.top.getByText('关于增设充电棚的联名意见').click()
  await expect((await opened).locator('p')).toHaveText('alone')
})
