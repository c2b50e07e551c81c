/*
 * Drives the app in a browser through changes of account and organisation, and checks what the
 * user sees, which requests were sent and what stayed in storage. A typical test logs in, sets the
 * fate of coming responses with `app.next`, makes the switch, and waits for a message before it
 * looks at requests or pages. That order matters: `app.next` has to come before the tap that sends
 * the request, and a check that something is absent needs an earlier sign that the app has got
 * that far. Two helpers prepare harder states: `loseSwitch` leaves the outcome of a switch
 * unknown, and `comeBackToOther` changes the organisation during an absence.
 */
import { colleagueOf } from './colleague'
import { type App, demoPassword, expect, test } from './support'

const home = 'pages/main/tabbar/index/index'
const login = 'pages/main/login/login'
const accounts = '/pages/user/account/account'
/**
 * Waits for the message, because `toBeVisible` retries until its timeout. The text has to match as
 * a whole, so a longer message that only contains it doesn't count.
 */
const says = (app: App, text: string) => expect(app.page.getByRole('status').getByText(text, { exact: true })).toBeVisible()

test('switching to another account brings its organisation and its apps to the home tab', async ({ app }) => {
  await app.login()
  await app.top.getByText('更多应用').click()
  await app.top.locator('.app-tile').filter({ hasText: '切换账号' }).click()
  const entries = app.top.locator('.card button')
  // An array makes `toHaveText` check the number and the order of the entries as well, which
  // `first()` and `last()` below rely on.
  await expect(entries).toHaveText([
    '138****0001(和润物业湖墅片区运营中心)',
    '138****0003(和润物业西湖片区运营中心)',
    '138****0010(邻里&乐业社区服务站（#3）)',
  ])
  await entries.first().click()

  // The app repeats a failed request for the new user.
  await app.next({ path: '/sec/ma/user/info', status: 500 })
  // The failure set above meets the first request for the new user, and its repetition succeeds.
  // So the switch still ends with the message of success.
  await entries.last().click()
  await says(app, '切换成功')
  await expect.poll(() => app.route()).toBe('pages/main/tabbar/index/applications/index')
  await expect(app.top.locator('.app-tile')).toHaveText(['切换账号'])
  // The single body also proves that the tap on the first entry, the account already in use, asked
  // for no change. Otherwise two bodies would be listed here.
  expect((await app.requests('/sec/ma/user/change')).map(({ body }) => body)).toEqual([{ phone: '13800000010', opId: 1010 }])
  await app.pressBack()
  await expect(app.top.getByText('邻里&乐业社区服务站（#3）')).toBeVisible()
  await expect(app.top.locator('.app-tile')).toHaveText(['切换账号', '更多应用'])
  // This account has no right to change the organisation.
  await expect(app.top.getByLabel('切换组织')).toHaveCount(0)
})

test('a volunteer finds the other accounts in the user tab', async ({ app }) => {
  const entry = app.top.getByRole('button', { name: '切换账号', exact: true })
  await app.login()
  await app.open('/pages/main/tabbar/user/user')
  // `toHaveCount(0)` passes at once on a page that is still empty. This text shows that the tab
  // has been drawn, so the missing entry below means something.
  await expect(app.top.getByText('扫一扫')).toBeVisible()
  await expect(entry).toHaveCount(0)
  await app.login('13800000002')
  await app.open('/pages/main/tabbar/user/user')
  await entry.click()
  await expect(app.top.getByText('138****0002')).toBeVisible()
})

test("if the user can't be loaded after a switch, the app leads to the login page", async ({ app }) => {
  await app.login('13800000001', `/#${accounts}`)
  // Two failures are needed: one for the request and one for its repetition. With a single one the
  // switch would succeed, as in the first test.
  await app.next({ path: '/sec/ma/user/info', times: 2, drop: true, status: 500 })
  await app.top.getByText('138****0003').click()
  await says(app, '请重新登录')
  // Compares the whole stack of pages, so no page of the former account may remain below the login
  // page.
  await expect.poll(() => app.pages()).toEqual([login])
  expect(await app.stored('token')).toBeNull()
})

test('a switch whose response got lost is recognised, and not made twice', async ({ app }) => {
  await app.login('13800000001', `/#${accounts}`)
  await app.next({ path: '/sec/ma/user/change', drop: true })
  await app.top.getByText('138****0003').click()
  await says(app, '切换成功')
  await expect(app.top.getByText('和润物业西湖片区运营中心')).toBeVisible()
  // The name of the new organisation is visible by now, so a second attempt made on the way there
  // would be counted.
  expect(await app.requests('/sec/ma/user/change')).toHaveLength(1)
})

/** Loses the response to a switch that the server has made, and the responses that could tell the outcome. */
async function loseSwitch(app: App) {
  await app.login('13800000001', `/#${accounts}`)
  await app.next({ path: '/sec/ma/user/change', drop: true })
  // Uses up the question about the current user and its repetition. A third request for the user
  // gets through, and the tests below build on that.
  await app.next({ path: '/sec/ma/user/info', drop: true, times: 2 })
  await app.top.getByText('138****0003').click()
  await says(app, '网络异常，请检查网络后重试')
}

test('after a switch with an unknown outcome the app asks the server again, and the user can choose another account', async ({ app }) => {
  await loseSwitch(app)
  // Going back makes the app ask again. The lost responses are used up, so it now learns that the
  // switch to 138****0003 did take place.
  await app.pressBack()
  await expect(app.top.getByText('和润物业西湖片区运营中心')).toBeVisible()

  // Logs in and loses a switch once more, so that this choice also starts from an unknown outcome.
  await loseSwitch(app)
  await app.top.getByText('138****0010').click()
  await says(app, '切换成功')
  await expect(app.top.getByText('邻里&乐业社区服务站（#3）')).toBeVisible()
})

test("a restart after such a switch doesn't continue with the former account if the user can't be loaded", async ({ app, page }) => {
  await loseSwitch(app)
  // Covers one request only: the first reload can't load the user and ends at the login page,
  // while the second reload gets an answer.
  await app.next({ path: '/sec/ma/user/info', drop: true })
  await page.reload()
  await expect(app.top.getByText('登 录')).toBeVisible()
  // `app.pages()` is read just once below, without retries, so loading has to be over first.
  await app.allLoaded()
  expect(await app.pages()).toEqual([login])
  await page.reload()
  // Appears without a new login, so the failed reload must not have thrown the login away.
  await expect(app.top.getByText('和润物业西湖片区运营中心')).toBeVisible()
})

test("text typed while the outcome of a switch is unknown isn't saved for the other account", async ({ app }) => {
  await loseSwitch(app)
  await app.open('/pages/user/info/modules/updateNick')
  await app.top.getByRole('textbox', { name: '昵称' }).fill('沈小宁')
  await app.tap('确定')
  await says(app, '账号已变更，请重新打开此页面')
  // The refused text stays in the field, so the user doesn't lose what was typed.
  await expect(app.top.getByRole('textbox', { name: '昵称' })).toHaveValue('沈小宁')
  expect(await app.requests('/sec/ma/user/info/update')).toEqual([])
  await app.pressBack()
  await expect(app.top.getByText('和润物业西湖片区运营中心')).toBeVisible()
})

test('the user can log out while the outcome of a switch is unknown', async ({ app }) => {
  await loseSwitch(app)
  await app.open('/pages/user/system/setting')
  await app.tap('退出当前账号')
  await expect.poll(() => app.pages()).toEqual([login])
})

test('the user changes the organisation from its name on the home tab, and the communities change with it', async ({ app }) => {
  await app.login()
  await app.open('/pages/workspace/manage/owner/index')
  await expect(app.top.getByText('锦绣江南花园三期')).toBeVisible()
  await app.pressBack()
  await app.top.getByText('和润物业湖墅片区运营中心').click()
  await expect(app.top.getByText('安居第三方评估监理')).toBeVisible()
  await app.top.getByPlaceholder('请输入组织名称').fill('乐业')
  await app.top.getByPlaceholder('请输入组织名称').press('Enter')
  // Waits until the search has narrowed the list to one card before that card is tapped.
  await expect(app.top.locator('.card button')).toHaveCount(1)
  await app.top.getByText('邻里&乐业社区服务站（#3）').click()
  await says(app, '切换成功')
  await expect.poll(() => app.pages()).toEqual([home])
  await expect(app.top.getByText('邻里&乐业社区服务站（#3）')).toBeVisible()
  await app.open('/pages/workspace/manage/owner/index')
  // Returns the community of each recorded list request, in the order of sending and with
  // repetitions.
  const communities = async () => (await app.requests('/crm/dm/cust/list')).map(({ body }) => body.communityId)
  // The page may ask for the same community several times, so distinct values are counted: 3001
  // before the change and one other after it.
  await expect.poll(async () => new Set(await communities()).size).toBe(2)
  expect((await communities())[0]).toBe(3001)
})

/** Puts the app in the background, changes the organisation on another phone, and returns to the app. */
async function comeBackToOther(app: App, organisation: number, minutes = 2) {
  const { opId } = await app.stored('userInfo')
  await app.page.evaluate(() => void (window.phone.away = true))
  // Sent between leaving and returning, and not through the page, so the app can learn of the
  // change only by asking after its return.
  await (await colleagueOf(app, '13800000001')).get(`/sec/organize/change?agentId=${organisation}&operatorId=${opId}`)
  // Moves the page's clock instead of waiting: the default of 2 minutes becomes 120,000 ms, and
  // 0.5 becomes 30,000 ms.
  await app.page.clock.fastForward(minutes * 60_000)
  await app.page.evaluate(() => void (window.phone.away = false))
}

test('a message tells that the organisation was changed on another phone, and the user may stay on the page', async ({ app, page }) => {
  const user = '/sec/ma/user/info'
  const question = app.top.getByRole('dialog').filter({ hasText: '组织已变更' })
  // Has to come before the login, so that the app starts with the clock that `comeBackToOther`
  // moves forward later.
  await page.clock.install()
  await app.login(undefined, '/#/pages/user/info/modules/updateNick')
  const nick = app.top.getByRole('textbox', { name: '昵称' })
  await nick.fill('沈小宁')
  await app.allLoaded()

  // The message doesn't show after a short absence, after a failed request or with an expired login.
  await comeBackToOther(app, 2005, 0.5)
  for (const fate of [{ status: 500 }, { status: 302 }]) {
    await app.next({ path: user, ...fate })
    // Counted before the absence, so that the poll below can expect exactly one more request,
    // whatever was sent earlier.
    const asked = (await app.requests(user)).length
    await comeBackToOther(app, 2005)
    await expect.poll(async () => (await app.requests(user)).length).toBe(asked + 1)
    // The poll only shows that the request was sent. The app must also have dealt with the answer
    // before a missing message proves anything.
    await app.allLoaded()
    expect(await app.page.getByRole('status').count()).toBe(0)
  }
  await expect(question).toHaveCount(0)

  // The organisation is 2005 as before, but this time the absence is long enough and the request
  // succeeds, so the message appears.
  await comeBackToOther(app, 2005)
  await expect(question).toContainText('当前组织：安居第三方评估监理')
  await app.tap('留在此页')
  await expect(nick).toHaveValue('沈小宁')
  await comeBackToOther(app, 2001)
  await app.tap('返回首页')
  await expect.poll(() => app.pages()).toEqual([home])
  await expect(app.top.getByText('和润物业湖墅片区运营中心')).toBeVisible()
})

test('another account shows the residents of its own organisation, also on the page that was open', async ({ app }) => {
  // A set keeps the order of first appearance, so 3001, 3001, 3005 becomes [3001, 3005]. Repeated
  // requests don't matter, but a wrong order or a third community does.
  const communities = async () => [...new Set((await app.requests('/crm/dm/cust/list')).map(({ body }) => body.communityId))]
  await app.login()
  await app.open('/pages/workspace/manage/owner/index')
  await expect(app.top.getByText('锦绣江南花园三期')).toBeVisible()
  await app.open(accounts)
  await app.top.getByText('138****0003').click()
  await says(app, '切换成功')
  await expect(app.top.getByText('大关西六苑')).toBeVisible()
  await app.allLoaded()
  expect(await communities()).toEqual([3001, 3005])
})

test('a server that repeats its last page lists no organisation twice', async ({ app }) => {
  const organisations = Array.from({ length: 20 }, (_, index) => ({ id: index, name: `第${index + 1}分公司` }))
  // Whichever page the app asks for, it gets the same 20 entries, so a list that simply appended
  // each response would show 第20分公司 twice.
  await app.next({ path: '/sec/organize/page/list', times: 9, body: { code: '0000', data: { data: organisations, total: 20 } } })
  await app.login('13800000001', '/#/pages/user/organize/change?opId=3002&name=许若溪')
  await app.top.getByText('第20分公司').scrollIntoViewIfNeeded()
  // The closing line shows that the list has stopped loading. Counting earlier could miss a
  // repeated page.
  await expect(app.top.getByText('-- 人家是有底线的 --')).toBeVisible()
  await expect(app.top.getByText('第20分公司')).toHaveCount(1)
})

test("an administrator changes a colleague's organisation and keeps the own organisation", async ({ app }) => {
  await app.login('13800000001', '/#/pages/user/organize/operator')
  const people = app.top.locator('.staff-row')
  await expect(people).toHaveCount(60)
  await app.top.getByPlaceholder('请输入姓名').fill('若')
  // Typing alone must not filter, so the count is read at once. The search starts with the button
  // below.
  expect(await people.count()).toBe(60)
  await app.tap('搜索')
  await expect(people).toHaveText(['许若溪13800002008和润物业湖墅片区运营中心'])
  await people.click()
  await app.top.getByText('安居第三方评估监理').click()
  await says(app, '切换成功')
  await expect(people).toHaveCount(60)
  await expect(people.filter({ hasText: '许若溪' })).toContainText('安居第三方评估监理')
  // `toEqual` tells numbers from strings: `agentId` is sent as a number, while `operId` is sent as
  // the text "3002" that stands in the address.
  expect((await app.requests('/vote/oper/changeOrganize.do'))[0].body).toEqual({
    agentId: 2005,
    agentName: '安居第三方评估监理',
    operId: '3002',
    operName: '许若溪',
  })
  await app.pressBack()
  await expect(app.top.getByText('和润物业湖墅片区运营中心')).toBeVisible()
})

test("tabs load again for another account, and the page can't be left during the switch", async ({ app }) => {
  await app.login('13800000001', '/#/pages/main/tabbar/user/user')
  await expect(app.top.getByText('12860')).toBeVisible()
  await app.open(accounts)
  await app.next({ path: '/sec/ma/user/change', hold: true })
  // With the balance failing for the new account, the old 12860 would stay visible if the tab
  // didn't clear it.
  await app.next({ path: '/ams/balance/user/all', status: 500, times: 9 })
  await app.top.getByText('138****0003').click()
  // The switch has to be under way before the user presses back. Its response is held until
  // `release`, so the press surely falls into the switch.
  await expect.poll(() => app.requests('/sec/ma/user/change')).toHaveLength(1)
  await app.pressBack()
  // Routes are reported without the leading slash that addresses have, so `slice(1)` removes it.
  expect(await app.route()).toBe(accounts.slice(1))
  await app.release()
  await says(app, '切换成功')
  await expect.poll(() => app.pages()).toEqual(['pages/main/tabbar/user/user'])
  await expect(app.top.getByText('和润物业西湖片区运营中心')).toBeVisible()
  await expect(app.top.getByText('12860')).toHaveCount(0)
})

test('apps and unread messages of the former account disappear even if those of the new account fail to load', async ({ app }) => {
  await app.login('13800000001', `/#${accounts}`)
  // Makes sure that there is a count to clear. Without it, the empty badge at the end would prove
  // nothing.
  await expect.poll(() => app.stored('noReadCount')).toBeGreaterThan(0)
  await app.next({ path: '/advice/event/user/noread/count', status: 500, times: 9 })
  await app.next({ path: '/sec/ma/user/apps/list', status: 500, times: 9 })
  await app.top.getByText('138****0010').click()
  await says(app, '切换成功')
  await expect.poll(() => app.pages()).toEqual([home])
  expect(await app.stored('APP_USER_FUNC_INFO')).toBeNull()
  await expect(app.top.getByLabel('消息')).toHaveText('')
})

test('a picture whose upload takes long is never saved for the next user who logs in', async ({ app, page }) => {
  await app.login('13800000001', '/#/pages/user/info/info')
  await app.next({ path: '/oss/upload', hold: true })
  await app.top.getByText('头像').click()
  // Starts listening before the tap, since the event could otherwise pass unnoticed. It is awaited
  // only afterwards.
  const chooser = page.waitForEvent('filechooser')
  await page.getByText('从相册选择').click()
  await (
    await chooser
  ).setFiles({
    name: 'avatar.svg',
    mimeType: 'image/svg+xml',
    buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>'),
  })
  await expect.poll(() => app.requests('/oss/upload')).toHaveLength(1)
  await app.pressBack()
  await app.open('/pages/user/system/setting')
  await app.tap('退出当前账号')
  await expect.poll(() => app.pages()).toEqual([login])
  // The next user logs in through the form while the upload is still held, so its response arrives
  // in the new user's session.
  await app.top.getByRole('textbox', { name: '手机号', exact: true }).fill('13800000004')
  await app.top.getByLabel('密码', { exact: true }).fill(demoPassword)
  await app.top.getByText('登 录').click()
  await page.getByText('同意并继续').click()
  await expect.poll(() => app.pages()).toEqual([home])
  await app.release()
  await says(app, '账号已变更，未完成的上传没有保存')
  // Read after the message, when the app has already decided what to do with the finished upload.
  expect(await app.requests('/sec/ma/user/info/update')).toEqual([])
})

test("an approval that is answered after a switch of account doesn't count as failed", async ({ app }) => {
  const approval = '/ams/finance/spending/approve'
  await app.login('13800000001', '/#/pages/workspace/finanical/outcomeApply/detail?code=ZC1001&communityId=3001')
  await app.next({ path: approval, hold: true })
  await app.top.locator('.app-page__footer').getByRole('button', { name: '同意' }).click()
  await app.tap('确认同意')
  await expect.poll(() => app.requests(approval)).toHaveLength(1)
  await app.open(accounts)
  await app.top.getByText('138****0003').click()
  await says(app, '切换成功')
  // The approval is answered only now, after the switch. The app then asks the user to check the
  // outcome instead of reporting a failure.
  await app.release()
  await says(app, '账号已变更，请确认之前的操作是否完成')
})

test('pending responses and downloads of the former account neither show messages nor save files after a switch', async ({ app, page }) => {
  const kept: unknown[] = []
  page.on('download', (file) => kept.push(file))
  let deliver = () => {}
  // The function given to a promise runs at once, so `deliver` is already the real one when the
  // route below is set.
  const isAwaited = new Promise((resolve) => (deliver = () => resolve(undefined)))
  await page.route(/\.pdf$/, (route) => isAwaited.then(() => route.continue()))
  await app.login('13800000001', '/#/pages/workspace/finanical/outcomeApply/detail?code=ZC1001&communityId=3001')
  const file = page.waitForRequest(/\.pdf$/)
  await app.top.getByLabel(/下载/).first().click()
  // The download has to be on its way before the account changes. The route then holds it until
  // `deliver` is called.
  await file

  const setting = '/sec/ma/user/app/config/set'
  await app.open('/pages/user/settings/settings')
  await app.next({ path: setting, hold: true })
  await app.top.getByRole('switch').first().click()
  await expect.poll(() => app.requests(setting)).toHaveLength(1)

  await app.open(accounts)
  await app.top.getByText('138****0003').click()
  // Only status elements with some text count, so an empty one that stays on the page doesn't
  // disturb the check.
  const words = page.getByRole('status').filter({ hasText: /./ })
  await says(app, '切换成功')
  // Waits until the message of success has gone, so that a message found later can only come from
  // the responses let through below.
  await expect(words).toHaveCount(0)
  deliver()
  await app.release()
  await app.allLoaded()
  expect(await words.count()).toBe(0)
  expect(kept).toEqual([])
})

/**
 * Each entry gives a page's address, the tap that would save there, and the path that must receive
 * no request. The key becomes part of the test's title.
 */
const closed: Record<string, { address: string; save: (app: App) => Promise<unknown>; path: string }> = {
  "a role's apps": {
    address: '/pages/user/permission/roleAppList?code=CR1001',
    save: (app) => app.tap('保存'),
    path: '/sec/ma/role/custom/content/save',
  },
  'a community': {
    address: '/pages/workspace/manage/community/modifyCommunity?id=3001',
    save: (app) => app.tap('保存'),
    path: '/vote/res/updateResCommunity.do',
  },
  "a colleague's organisation": {
    address: '/pages/user/organize/change?opId=3002&name=许若溪',
    save: (app) => app.top.getByText('安居第三方评估监理').click(),
    path: '/vote/oper/changeOrganize.do',
  },
  'the own organisation': {
    address: '/pages/user/organize/change?opId=1004',
    // The same page and tap as for a colleague, but this `opId` leads to a different path for the
    // change, so it needs its own entry.
    save: (app) => app.top.getByText('安居第三方评估监理').click(),
    path: '/sec/organize/change',
  },
}

for (const [what, { address, save, path }] of Object.entries(closed)) {
  test(`without the right, ${what} can't be changed on a page opened by its address`, async ({ app }) => {
    await app.login('13800000004', `/#${address}`)
    await save(app)
    await says(app, '无权限')
    // The refusal has to come before sending: the message alone would also fit a request that the
    // server turned down.
    expect(await app.requests(path)).toEqual([])
  })
}
