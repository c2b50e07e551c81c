/*
 * Runs the app in a browser while chosen replies are held back, fail or never come, and checks
 * what the user sees in the meantime. Most tests log in, arrange a reply with `app.next`, open a
 * page, check how it waits, and then call `app.release` and check the result. A reply must be
 * arranged before the step that requests it. Where scripts, pictures or altered data are
 * concerned, the tests intercept requests with `page.route` instead.
 */
import { type App, expect, test } from './support'

const hub = '/pages/workspace/eval/pat/index?code=XC3001&id=3001&name=锦绣江南花园三期&title=消防系统&assignDataCode=XF'

/** Signs that something loads: on the page or above it. */
const signs = (app: App) => app.top.locator('.loading-sign, .busy-layer__box')

test("requests of closed pages don't delay the next page", async ({ app }) => {
  await app.login()
  await app.allLoaded()
  // A browser opens at most six connections to a server.
  const path = '/sms/sign/manage/list'
  // Seven held requests are one more than the browser has connections. If closed pages kept
  // theirs, the next page couldn't load anything.
  await app.next({ path, times: 7, hold: true })
  for (let opened = 1; opened <= 7; opened++) {
    await app.open('/pages/workspace/sms/smsSignPage')
    // Waits until the page has sent its request, as going back sooner could leave nothing to
    // cancel.
    await expect.poll(() => app.requests(path)).toHaveLength(opened)
    await app.pressBack()
  }
  // The held replies haven't been released, so this page can load only over connections that the
  // closed pages gave up.
  await app.open('/pages/workspace/manage/community/index')
  await expect(app.card('运河上院')).toBeVisible()
})

test('a page loads few files: shared files were loaded while the home tab was open', async ({ app, page }) => {
  await app.login()
  // Lets the home tab finish first, so that its own files aren't counted for the first page.
  await app.allLoaded()
  const files = new Set<string>()
  page.on('request', (request) => /\.(js|css)$/.test(request.url()) && files.add(request.url()))
  for (const address of ['teamwork/index', 'vote/offline/index?code=VS1201', 'monitor/supervision/check-list/index?code=JH2001'] as const) {
    // The listener stays for all three pages, so the count starts anew for each. The set counts a
    // file once, even if it is requested twice.
    files.clear()
    await app.open(`/pages/workspace/${address}`)
    expect([...files].length, address).toBeLessThan(8)
  }
})

test("data that arrive while a notification's page is open are available to the next pages", async ({ app, page }) => {
  await app.login()
  const inspection = '/pages/workspace/eval'
  const places = ['南苑组团', '3幢', '1单元', '1层']
  // Each row has a page, the request to hold, the texts to tap after the return, the storage key
  // to check and a pattern for its value.
  for (const [address, path, taps, key, known] of [
    [`${inspection}/index?code=XC3001`, '/eval/assign/info', ['流程查验', '楼层查验'], 'evalCurrentCommunity', /"id":3001/],
    // The community comes from the previous page.
    [`${inspection}/selectAddress?itemId=1`, '/eval/assign/point/addr/tree', places, 'evalPointTree', /2单元/],
    [`${inspection}/pat/modules/evalPreInit?code=XC3001&id=3001`, '/eval/degree/level/list', ['电梯'], 'evalDegreeLevelList', /"value"/],
    [
      '/pages/workspace/vote/offline/index?code=VS1201',
      '/poll/manage/subject/total/detail',
      ['1幢1单元102室'],
      'currentVoteInfo',
      /"communityId":\d/,
    ],
  ] as const) {
    await app.next({ path, hold: true })
    await app.open(address)
    await expect.poll(async () => (await app.requests(path)).length, address).toBeGreaterThan(0)
    // Acts as a tap on a notification, which opens the settings above the page while its reply is
    // still held. The reply then arrives at a covered page.
    await page.evaluate(() => {
      const payload = { url: '/pages/user/settings/settings', urlType: 'navigateTo' }
      window.phone.push({ type: 'click', data: { payload } })
    })
    await expect(app.title).toHaveText('通用设置')
    await app.release()
    await app.allLoaded()
    await app.pressBack()
    const route = await app.route()
    for (const text of taps) await app.top.getByText(text, { exact: true }).first().click()
    // The taps must lead away from the page, which shows that it still works after its data came
    // while it was covered.
    await expect.poll(() => app.route(), address).not.toBe(route)
    // A value stored as JSON text has its quotes escaped by `stringify`: \"id\":3001 would not
    // match. Without the backslashes it reads "id":3001.
    expect(JSON.stringify(await app.stored(key)).replace(/\\/g, ''), address).toMatch(known)
  }
})

test('lists load small copies of their pictures', async ({ app }) => {
  await app.login()
  for (const address of [
    'sign/result/index?goodsCode=GO2001',
    'vote/detail/activity/modules/detail?id=1106',
    'vote/experience/noticeDetail?id=3001',
  ]) {
    await app.open(`/pages/workspace/${address}`)
    const pictures = app.top.locator('img[src*="/oss/"]')
    // `evaluateAll` doesn't wait, so without this line a page that has no pictures yet would pass.
    await expect(pictures.first(), address).toBeVisible()
    // Collects pictures drawn less than 80 pixels wide whose address lacks the `!` of a small
    // copy. Returning their addresses makes a failure show which ones they are.
    const large = await pictures.evaluateAll((all) =>
      (all as HTMLImageElement[]).filter(({ src, offsetWidth }) => offsetWidth < 80 && !src.includes('!')).map(({ src }) => src),
    )
    expect(large, address).toEqual([])
  }
})

test('a loading page shows a single sign, and no total before the total is known', async ({ app }) => {
  await app.login()
  // The last page has no total to check, only its sign.
  for (const [address, path, total] of [
    ['/pages/workspace/vote/offline/index?code=VS1201', '/poll/manage/subject/total/detail', /共 \d+ 条/],
    ['/pages/workspace/ywh/index', '/wj/app/candidate/project/page', /活动列表\(\d+\)/],
    ['/pages/workspace/vote/detail/index?code=VS1001', '/poll/manage/subject/total/detail', undefined],
  ] as const) {
    await app.next({ path, hold: true })
    await app.open(address)
    // Counts the signs on the page and above it together, so one of each would fail.
    await expect(signs(app), address).toHaveCount(1)
    if (total) await expect(app.top.getByText(total)).toHaveCount(0)
    await app.release()
    await expect(signs(app)).toHaveCount(0)
    if (total) await expect(app.top.getByText(total)).toBeVisible()
  }
})

test('a tap that needs data waits until they have loaded', async ({ app, page }) => {
  await app.login()
  await app.allLoaded()
  // The balance is held before the tab opens, so the tap below comes too early. It must show a
  // sign and then go through by itself, without a second tap.
  await app.next({ path: '/ams/balance/user/all', hold: true })
  await page.getByText('我的', { exact: true }).click()
  await app.tap('立即兑换')
  await expect(signs(app)).toBeVisible()
  await app.release()
  await expect(app.top.getByText('12860')).toBeVisible()
  await expect(app.title).toHaveText('积分中心')

  // The same for a button that leads to a form: the early tap opens it after the release, with the
  // address of the house filled in.
  await app.next({ path: '/wj/participant/house/info', hold: true })
  await app.open(
    '/pages/workspace/survey/server/offline/participant/detail?code=WJ2001&participantCode=WJ2001-C303100014&custCode=C303100014',
  )
  await app.tap('业主变更')
  await app.release()
  await expect(app.title).toHaveText('业主变更')
  await expect(app.top.getByText(/\d+幢\d+单元/)).toBeVisible()

  // The address names A10086 first. A search entered while the replies are held must not be lost:
  // afterwards B30522, which begins with the text entered, comes first.
  await app.next({ path: '/votes/party/checkVoteCodeAndGetSelf.do', times: 2, hold: true })
  await app.open('/pages/workspace/vote/result/voteCode/uncaging?id=1001&voteCode=A10086|B30522')
  await app.top.getByPlaceholder('请输入投票码').fill('B30')
  await app.page.keyboard.press('Enter')
  await app.release()
  await expect(app.top.locator('.card h2')).toHaveText(['B30522', 'A10086'])
})

test('data that are still loading never show as missing or as a blank page', async ({ app }) => {
  await app.login()
  await app.next({ path: '/ams/account/card/list', hold: true })
  await app.open('/pages/order/goods/apply?code=G10005')
  // The sign must be seen first. On a page that isn't drawn yet, the check for the missing message
  // would pass at once.
  await expect(signs(app)).toBeVisible()
  await expect(app.top.getByText('请选择收款账户')).toHaveCount(0)
  await app.release()
  await expect(app.top.getByText('收款账户', { exact: true })).toBeVisible()

  await app.next({ path: '/eval/assign/data/selected/tree', hold: true })
  await app.open(hub)
  await expect(signs(app)).toBeVisible()
  const choice = app.top.getByRole('button', { name: '选择查验子系统' })
  // A click waits for its button to become usable, so the rejection after half a second shows that
  // it can't be pressed yet.
  await expect(choice.click({ timeout: 500 }), 'there is nothing to choose from yet').rejects.toThrow()
  await app.release()
  await expect(app.top.getByText('喷淋')).toBeVisible()
  await expect(signs(app)).toHaveCount(0)
  await choice.click()
  await expect(app.page.getByRole('button', { name: '环卫设施', exact: true })).toBeVisible()

  await app.next({ path: '/res/region/province/list', hold: true })
  await app.open('/pages/workspace/manage/community/modifyCommunity')
  await app.top.getByText('选择地区').click()
  const wheels = app.top.getByRole('dialog')
  // The dialog opens without its data, but says that they are loading instead of showing empty
  // wheels.
  await expect(wheels).toContainText('加载中')
  await app.release()
  await expect(wheels).toContainText('浙江省')
})

test('a list that reloads on return covers its old rows but not the back button, and soon shows the rows if they may be needed offline', async ({
  app,
  page,
}) => {
  // The clock is installed before the app starts, so that the ten seconds below pass for the app's
  // timers without a real wait.
  await page.clock.install()
  await app.login()
  const mask = app.top.locator('.busy-layer--mask')
  // The third value marks the lists that must uncover their old rows while the reply is still on
  // its way.
  for (const [address, path, gives] of [
    ['workspace/wj/partaker/index?key=WQ2001', '/wj/partaker/page'],
    ['workspace/wj/result/index?key=WQ2001', '/wj/project/result/page'],
    ['workspace/wj/offline/index?code=WQ2001', '/wj/offline/partaker/house/page'],
    ['workspace/survey/participant/joinRecord?surveyCode=WJ2001&participantCode=WJ2001-C303100014', '/wj/participant/answer/list'],
    ['workspace/good/balance/otherFee/otherFee?code=VS1201', '/settle/server/expand/amount/page'],
    ['workspace/eval/pat/gov/checkItemInitPage?code=KH3001&pointId=3001', '/eval/app/assigndata/bycycle/list', true],
    ['workspace/eval/pat/multiple/multipleSubjectListPage?key=XC3002&code=XC3002-QY02', '/eval/app/point/assigndata/simple/tree', true],
    ['user/account/account', '/sec/ma/user/list'],
  ] as const) {
    await app.open(`/pages/${address}`)
    await app.allLoaded()
    // Another page is opened on top so that going back makes the list reload; the reply is held
    // only now, after the first load.
    await app.open('/pages/workspace/sms/smsSignPage')
    await app.next({ path, hold: true })
    await app.pressBack()
    await expect(mask, address).toBeVisible()
    await page.clock.runFor(10_000)
    // After ten seconds the mask is gone from marked lists and remains on the others. Both still
    // show one sign, because the reply hasn't come.
    await expect(mask, address).toHaveCount(gives ? 0 : 1)
    await expect(signs(app)).toHaveCount(1)
    await app.release()
    await expect(signs(app)).toHaveCount(0)

    // The second round leaves the list while it is still covered. The mask must let the tap on the
    // back button through, after which one page is left.
    await app.open('/pages/workspace/sms/smsSignPage')
    await app.next({ path, hold: true })
    await app.pressBack()
    await expect(mask).toBeVisible()
    await app.top.getByLabel('返回').click()
    await expect.poll(() => app.pages(), address).toHaveLength(1)
    // Ends the hold before the next row of the table arranges its own.
    await app.release()
  }
})

test("a row that can't be read doesn't hide the remaining rows of its tree", async ({ app }) => {
  await app.login()
  // An empty first value drops a step from the path: `noleaf` gives
  // /eval/assign/data/noleaf/selected/tree, the other row /eval/assign/data/selected/tree. Both
  // replies begin with null, the row that can't be read.
  for (const [path, code, assignDataName] of [
    ['noleaf', 'XF', '消防系统'],
    ['', 'HW', '环卫设施'],
  ] as const)
    await app.next({ path: `/eval/assign/data/${path && `${path}/`}selected/tree`, code: '0000', body: [null, { code, assignDataName }] })
  await app.open(hub)
  await expect(app.top.getByText('喷淋')).toBeVisible()
  await expect(signs(app)).toHaveCount(0)
  await app.top.getByRole('tab', { name: '草稿箱' }).click()
  await app.tap('随手拍')
  // This name follows the null in the second reply, so it shows only if that row was skipped.
  await expect(app.page.getByRole('button', { name: '环卫设施', exact: true })).toBeVisible()
})

test("if the records on the phone can't be opened, the page shows a message", async ({ app, page }) => {
  await app.login()
  // Without its worker script the phone's database can't start.
  await page.route(/sqliteWorker/, (script) => script.abort())
  for (const address of [hub, '/pages/workspace/eval/pat/house/preIndex?code=XC3001&id=3001&pointCode=DY0302&title=3幢/2单元']) {
    await app.open(address)
    await expect(app.top.getByText('获取本地数据错误'), address).toBeVisible()
  }
  // This page reports the failure in a toast, not in its own content.
  await app.open('/pages/workspace/eval/pat/lift/liftLocalPage?key=XC3001&code=DT03011')
  await expect(page.locator('.toast-layer')).toContainText('获取本地数据错误')
})

test("the app doesn't wait for the files of the phone's database while the server responds", async ({ app, page }) => {
  await app.login()
  // The handler neither answers nor aborts, so the files stay pending for the whole test. Unlike
  // an aborted request, this gives the app no error to react to.
  await page.route(/sqlite/, () => {})
  await app.open('/pages/workspace/eval/pat/house/preIndex?code=XC3001&id=3001&pointCode=DY0302&title=3幢/2单元')
  await expect(app.top.getByText('1302室')).toBeVisible()

  await app.open(hub)
  await expect(app.top.getByText('喷淋')).toBeVisible()
  // Adding a result must work without the database too, not just reading.
  await app.top.getByText('喷淋').click()
  await app.tap('添加查验结果')
  await app.tap('末端试水装置')
  await app.top.getByLabel('问题描述').fill('压力表损坏')
  await app.tap('不合格')
  await expect(page.getByText('整理成功')).toBeVisible()
  await expect(app.top.getByRole('link', { name: '末端试水装置 1' })).toBeVisible()
})

/** Returns the controls of the page, each with its vertical position. */
const targets = (app: App) =>
  app.top
    .getByRole('main')
    .locator('button, textarea')
    .evaluateAll((all) => all.map((one) => `${one.getAttribute('aria-label') ?? one.textContent} ${one.getBoundingClientRect().y}`))

// Defines the same test for a meeting and a survey. Each row has the list page and the paths for
// the details of a house, its visits and its tags.
for (const [activity, list, detail, visits, tags] of [
  [
    'a meeting',
    '/pages/workspace/vote/offline/index?code=VS1201',
    '/poll/vote/elector/detail',
    '/poll/elector/visit/record',
    '/poll/elector/house/tag/list',
  ],
  [
    'a survey',
    '/pages/workspace/survey/server/offline/index?code=WJ2001',
    '/wj/participant/house/info',
    '/wj/survey/participant/visit/list',
    '/wj/participant/house/tag/list',
  ],
] as const)
  test(`at the door, for ${activity}, a late response doesn't move the controls`, async ({ app, page }) => {
    await app.login()
    await app.open(list)
    await app.next({ path: detail, hold: true })
    // Listens before the tap, because a response that came earlier would be missed.
    const visited = page.waitForResponse((answer) => answer.url().includes(visits))
    await app.top.locator('.house-card').filter({ hasText: '1幢1单元201室' }).getByRole('heading').click()
    await app.top.getByText('我已知晓').click()
    await visited
    // The visits have arrived and the details are held, so only the late details can move anything
    // after this.
    const onCard = await targets(app)
    // An empty list of controls would pass the comparison below, so this makes sure that there is
    // something to compare.
    expect(onCard.join()).toContain('拨打电话')
    await app.release()
    await expect(app.top.getByRole('heading', { name: '拜访记录' })).toBeVisible()
    // Controls may be added, but each earlier one must be at the same height: a text with its
    // position, such as "拨打电话 300", has to occur again unchanged.
    expect(await targets(app)).toEqual(expect.arrayContaining(onCard))

    await app.next({ path: tags, times: 2, hold: true })
    await app.tap('更新拜访记录')
    await expect.poll(async () => (await app.requests(tags)).length).toBeGreaterThan(0)
    const onForm = await targets(app)
    expect(onForm.join()).toContain('业主变更')
    await app.release()
    const remark = app.top.getByLabel('拜访备注')
    await expect(remark).toBeVisible()
    expect(await targets(app)).toEqual(expect.arrayContaining(onForm))

    // Once the form has been shown in full, neither a failure nor a missing reply for the tags may
    // keep the remark field away.
    for (const order of [{ status: 500 }, { hold: true }]) {
      await app.pressBack()
      await app.next({ path: tags, times: 2, ...order })
      await app.tap('更新拜访记录')
      await expect(remark, 'nor is anything kept back for good').toBeVisible()
    }
  })

test('the remark field at the door shows only after the tags above it, also if these load at the second attempt', async ({ app, page }) => {
  await app.login()
  await app.open('/pages/workspace/survey/server/offline/index?code=WJ2001')
  await app.top.locator('.house-card').filter({ hasText: '1幢1单元201室' }).getByRole('heading').click()
  await app.top.getByText('我已知晓').click()
  await app.allLoaded()
  // The first request for the tags fails while the details are held. The field must not show in
  // between, as tags that came later would push it down.
  await app.next({ path: '/wj/participant/house/tag/list', status: 500 })
  await app.next({ path: '/wj/participant/house/info', hold: true })
  const failed = page.waitForResponse((answer) => answer.url().includes('/house/tag/list'))
  await app.tap('更新拜访记录')
  await (await failed).finished()
  // Two frames give the page time to draw after the failure. Otherwise the field might be absent
  // only because nothing had been drawn yet.
  await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))))
  const remark = app.top.getByLabel('拜访备注')
  await expect(remark).toHaveCount(0)
  await app.release()
  await expect(remark).toBeVisible()
  await expect(app.top.getByRole('button', { name: '周末在家' })).toBeVisible()
})

test('questions show only after the pictures above them', async ({ app, page }) => {
  // Fetches the real reply and changes only its description, so the questions themselves are those
  // of the backend.
  await page.route('**/wj/answer/ticket/get', async (call) => {
    const answer = await call.fetch()
    const { data, ...reply } = await answer.json()
    await call.fulfill({ json: { ...reply, data: { ...data, description: '<img src="/notice.svg">请先看公告' } } })
  })
  let arrive = () => {}
  // The function passed to a promise runs at once, so `arrive` is set before the route below can
  // need it. The picture is sent only when the test calls it.
  const held = new Promise<void>((resolve) => (arrive = resolve))
  const picture = '<svg xmlns="http://www.w3.org/2000/svg" width="90" height="90"/>'
  await page.route('**/notice.svg', (call) => held.then(() => call.fulfill({ contentType: 'image/svg+xml', body: picture })))
  await app.login()
  await app.open('/pages/workspace/survey/server/offline/visit/answer?surveyCode=WJ2001')
  // The text beside the picture shows without waiting; only the questions below are held back.
  await expect(app.top.getByText('请先看公告')).toBeVisible()
  await expect(app.top.locator('.question-card')).toHaveCount(0)
  arrive()
  await expect(app.top.locator('.question-card').first()).toBeVisible()
})
