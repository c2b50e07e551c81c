/*
 * Drives the home tab and the pages reached from it: app tiles, cards, the activity market,
 * scanned and copied codes, an expired session and a start without a network. Each test logs in
 * through the `app` fixture, acts on the topmost page, and judges the outcome by visible text, the
 * stack of open pages or the requests sent. Delays and faults are queued with `app.next` before
 * the step that sends the request, and a held response stays back until `app.release`. Phone state
 * such as the network, the clipboard, the scanned code and the return to the foreground is set
 * through `window.phone`.
 */
import { type App, expect, test } from './support'

const home = 'pages/main/tabbar/index/index'
const login = 'pages/main/login/login'
const operator = '13800000001'
const volunteer = '13800000002'
const someApps = '13800000005'

/**
 * The route sits in the hash. Decoding lets the tests compare it with plain Chinese text, but it
 * also hides whether a character was escaped, so the tests about special characters look at the
 * raw address instead.
 */
const pathOf = async (app: App) => app.page.evaluate(() => decodeURIComponent(location.hash))

test('an operator finds apps and cards, and each opens its page', async ({ app }) => {
  await app.login(operator)
  const tiles = app.top.locator('.app-tile')
  // An array compares number, order and full text of the tiles, so an extra tile fails, too. The
  // badge "99+" is part of the text of its tile and stands before the name.
  await expect(tiles).toHaveText(['业主大会', '99+变更审核', '小区审核', '车位管理', '更多应用'])
  // The server has no picture for this app.
  await expect(tiles.filter({ hasText: '车位管理' }).locator('i')).toBeVisible()
  await expect(app.top.locator('.card h2')).toHaveText(['风险预警', '候选人报名', '预约回访(3)'])
  await expect(app.top.getByText('倒计时：18小时')).toBeVisible()
  await expect(app.top.getByText('距 66.67% 还差 127 票')).toBeVisible()
  // The apps are requested once for the whole tab. An operator sees cards in place of the market,
  // so the market list must not be requested at all.
  expect(await app.requests('/sec/ma/user/apps/component/list')).toHaveLength(1)
  expect(await app.requests('/order/good/market/list')).toHaveLength(0)

  await expect(app.top.getByLabel('消息')).toHaveText(/\d/)
  await tiles.getByText('业主大会').click()
  // The stack is polled because the new page opens some time after the tap. The home tab stays at
  // the bottom, which the way back relies on.
  await expect.poll(() => app.pages()).toEqual([home, 'pages/workspace/vote/index/index'])
  await app.pressBack()
  // The first request came with the login, the second comes from the return to the home tab, which
  // loads the warnings again.
  await expect.poll(async () => (await app.requests('/poll/subject/warning/page')).length).toBe(2)

  await tiles.getByText('车位管理').click()
  await app.top.getByText('和润物业湖墅片区运营中心').click()
  await expect.poll(() => app.pages()).toEqual([home, 'pages/user/organize/change'])
  expect(await pathOf(app)).toContain('?opId=1001&name=沈嘉宁')
})

test('the buttons at the top lie below the status line, also after the phone was turned', async ({ app, page }) => {
  await app.login(operator)
  // The test browser has no status line of its own, so the test sets the height; `!important`
  // beats the value that the app has set. The change comes after the login, so a height that was
  // read only once at the start would fail here.
  await page.addStyleTag({ content: ':root { --safe-top: 40px !important }' })
  await expect.poll(async () => (await app.top.getByLabel('消息').boundingBox())!.y).toBeGreaterThanOrEqual(40)
})

test('a tap on an app without the right shows a message, and the applications centre finds apps by name', async ({ app, page }) => {
  await app.login(someApps)
  await app.top.getByText('小区审核').click()
  await expect(page.getByText('无权限')).toBeVisible()
  await app.top.getByText('更多应用').click()

  await app.top.getByLabel('展开').click()
  await expect(app.top.locator('.app-page__bar .app-tile')).toHaveCount(5)
  // The blanks around the word are deliberate: the search has to ignore them.
  await app.top.getByPlaceholder('搜索应用').fill(' 问卷 ')
  // The same app is found twice, so the tap has to choose one of the two tiles; a locator that
  // matches several elements refuses a click.
  await expect(app.top.locator('.app-tile')).toHaveText(['问卷调查', '问卷调查'])
  await app.top.locator('.app-tile').last().click()
  // The stack has no page for 小区审核, which shows that the refused tap opened nothing.
  await expect.poll(() => app.pages()).toEqual([home, 'pages/main/tabbar/index/applications/index', 'pages/workspace/survey/index'])
})

test('a failed request affects only its own card of the home tab, and the card can be loaded again', async ({ app }) => {
  // The fault has to be queued before the login, because the home tab requests its cards as soon
  // as it opens.
  await app.next({ path: '/poll/subject/warning/page', code: '9999', msg: '服务繁忙' })
  await app.login(operator)
  await expect(app.top.getByText('服务繁忙')).toBeVisible()
  await expect(app.top.getByText('预约回访(3)')).toBeVisible()
  // A failed request must not be presented as "no warnings". An absence passes at once, so this
  // check is only meaningful after the error text has appeared.
  await expect(app.top.getByText('暂无风险预警信息')).toHaveCount(0)
  await app.top.getByText('重新加载').click()
  await expect(app.top.getByText('倒计时：18小时')).toBeVisible()
})

test('an empty response takes no rights away', async ({ app }) => {
  const apps = '/sec/ma/user/apps/list'
  await app.login(operator)
  await app.allLoaded()
  // The login may already have asked for the rights, so the later checks count from here and not
  // from zero.
  const asked = (await app.requests(apps)).length
  const granted = await app.stored('APP_USER_FUNC_INFO')
  // Two empty responses are needed: one for opening the applications centre and one for the return
  // to the home tab.
  await app.next({ path: apps, body: '', times: 2 })
  await app.top.getByText('更多应用').click()
  await expect.poll(() => app.requests(apps)).toHaveLength(asked + 1)
  // Comparing the stored rights doesn't wait by itself. Without this step the comparison could run
  // before the app has handled the empty response.
  await app.allLoaded()
  expect(await app.stored('APP_USER_FUNC_INFO')).toEqual(granted)
  await app.pressBack()
  await expect.poll(() => app.requests(apps)).toHaveLength(asked + 2)
  await app.allLoaded()
  expect(await app.stored('APP_USER_FUNC_INFO')).toEqual(granted)
})

test('a volunteer finds the market, and both its pages share channel and city', async ({ app }) => {
  await app.login(volunteer)
  const cards = app.top.locator('.good-item')
  await expect(cards).toHaveCount(10)
  await expect(app.top.getByText('周启航')).toBeVisible()
  await expect(app.top.locator('.app-tile')).toHaveCount(0)
  const [first] = await app.requests('/order/good/market/list')
  // The comparison is exact: the first request carries no `serviceChannel`, and the home tab asks
  // for 10 cards, while the market page asks for 20.
  expect(first.query).toEqual({ search: '', cityCode: '', pageNo: '1', pageSize: '10' })

  // The response for the previous tab arrives last and is ignored.
  await app.next({ path: '/order/good/market/list', hold: true })
  // The wait has to be set up before the response is released, or the response could pass
  // unnoticed. The held request is the one for channel 3; the next tab asks for channel 2 and is
  // answered first.
  const late = app.page.waitForResponse((answer) => answer.url().includes('serviceChannel=3'))
  await app.top.getByText('外呼监票', { exact: true }).first().click()
  // The cards of the previous tab disappear at once.
  await expect(cards).toHaveCount(0)
  // While the new tab is still loading, the list is empty but must not claim that there are no
  // activities.
  await expect(app.top.getByText('暂无活动')).toHaveCount(0)
  await app.top.getByRole('tab', { name: '电话外呼' }).click()
  await expect(cards.first()).toContainText('2.5积分/通话分钟')
  await app.release()
  await late
  await app.allLoaded()
  // The same check as before the release: cards from the late response would have replaced the
  // text by now.
  await expect(cards.first()).toContainText('2.5积分/通话分钟')

  await app.top.locator('.market-preview__city').click()
  // The same race in the city picker: the cities of 浙江省 are held back, those of 江苏省 arrive first,
  // and the late ones must not replace them.
  await app.next({ path: '/res/region/city/list', hold: true })
  const lateCities = app.page.waitForResponse((answer) => answer.url().includes('provId=330000'))
  await app.top.getByText('浙江省').click()
  await app.top.getByText('江苏省').click()
  await app.release()
  await lateCities
  await app.allLoaded()
  await expect(app.top.getByText('南京市').last()).toBeVisible()
  // No city was tapped. The picker has preselected 南京市 from the list of the chosen province, and
  // "确定" takes it over.
  await app.top.getByText('确定').click()
  await expect(app.top.locator('.market-preview__city')).toHaveText('南京市')

  await app.top.getByText('更多', { exact: true }).click()
  await expect(app.top.getByRole('tab', { selected: true })).toHaveText('电话外呼')
  await expect(app.top.locator('.market-city')).toHaveText('南京市')
  // Takes the latest request, because earlier ones belong to the home tab and to other tabs. The
  // poll goes on until the market page has sent its own, with channel 2, city 320100 and 20 cards
  // a page.
  const asked = async () => (await app.requests('/order/good/market/list')).pop()!.query
  await expect.poll(asked).toMatchObject({ serviceChannel: '2', cityCode: '320100', pageSize: '20' })

  // The reopened picker starts at all cities, however late the provinces load.
  await app.next({ path: '/res/region/province/list', wait: 600 })
  await app.top.locator('.market-city').click()
  await app.top.getByText('确定').click()
  await expect(app.top.locator('.market-city')).toHaveText('全部')

  // "确定" waits for the cities of the chosen province.
  let sendCities = () => {}
  // The function passed to a promise runs at once, so `sendCities` is already the real `resolve`
  // when the test calls it.
  const confirmed = new Promise<void>((resolve) => (sendCities = resolve))
  await app.page.route('**/res/region/city/list*', (route) => confirmed.then(() => route.continue()))
  await app.top.locator('.market-city').click()
  await app.top.getByText('浙江省').click()
  await app.top.getByText('确定').click()
  // The cities are let through only after "确定" was tapped. A picker that closed without waiting
  // would leave "全部" instead of 杭州市.
  sendCities()
  await expect(app.top.locator('.market-city')).toHaveText('杭州市')
})

test('pulling up the end of the short list opens the market', async ({ app, page }) => {
  await app.login(volunteer)
  await expect(app.top.locator('.good-item')).toHaveCount(10)
  // The list has to be at its end first, as otherwise the pull would just scroll it.
  await app.top.evaluate((frame) => frame.scrollTo(0, frame.scrollHeight))
  // Playwright's own touchscreen can tap but not drag, so the touches are sent through the
  // DevTools protocol, which ties this test to Chromium.
  const phone = await page.context().newCDPSession(page)
  // Without `y` the list of touch points is empty, as the protocol demands for `touchEnd`.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    phone.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 200, y }] : [] })

  await touch('touchStart', 600)
  // Seven moves, from 580 down to 400 in steps of 30, make a pull of 200 pixels from the starting
  // point at 600.
  for (let y = 580; y >= 400; y -= 30) await touch('touchMove', y)
  await expect(app.top.getByText('上滑去更多活动看看')).toBeVisible()
  // A pull that ends within 300 ms counts as a flick, and opens nothing.
  await new Promise((resolve) => setTimeout(resolve, 300))
  await touch('touchEnd')
  await expect.poll(() => app.pages()).toEqual([home, 'pages/main/tabbar/order/order'])
})

test('the market loads further pages and can be searched; its search text stays active after the search box closes', async ({ app }) => {
  await app.login(volunteer)
  await app.open('/pages/main/tabbar/order/order')
  const cards = app.top.locator('.good-item')
  await expect(cards).toHaveCount(20)
  await cards.last().scrollIntoViewIfNeeded()
  await expect(cards).toHaveCount(40)

  await app.top.getByLabel('搜索').click()
  await app.top.getByPlaceholder('搜索活动').fill('甬江')
  // Typing alone doesn't search: the 40 cards stay, and they also stay after "取消". The text takes
  // effect with the next load, here the change of the tab.
  expect(await cards.count()).toBe(40)
  await app.top.getByText('取消').click()
  await app.allLoaded()
  expect(await cards.count()).toBe(40)
  await expect(app.top.getByLabel('搜索：甬江')).toHaveClass(/text-primary/)
  await app.top.getByRole('tab', { name: '线下服务' }).click()
  await expect(cards.first()).toContainText('甬江名邸')
  await expect(cards.first()).toContainText('180积分/天')
  // The checks above accept additional text around the name; this one requires the heading to be
  // exactly the name. Reading the texts doesn't wait, so it has to follow them.
  const [found] = await app.top.locator('.good-item h3').allTextContents()
  expect(found).toBe('甬江名邸')

  await cards.first().getByText('去报名').click()
  await expect.poll(() => pathOf(app)).toMatch(/good\/detail\/index\?type=market&goodsCode=G1\d+$/)
})

test('a scanned or copied code opens its page', async ({ app, page }) => {
  await app.login(operator)
  const scan = async (code: string) => {
    await page.evaluate((text) => void (window.phone.scan = text), code)
    await app.top.getByLabel('扫一扫').click()
    const agree = page.getByRole('dialog').getByText(/同意|确定|允许/)
    // Works with and without a question for agreement, since `isVisible` answers at once and
    // doesn't wait for a dialog.
    if (await agree.isVisible()) await agree.click()
  }
  await scan('P001')
  await expect(page.getByText('功能维护中')).toBeVisible()
  await scan('X001')
  await expect(page.getByText('跳转类型未定义')).toBeVisible()
  await scan('S001')
  await expect.poll(() => pathOf(app)).toContain('experience/preIndex?subjectCode=S001')
  // Closes the message on the opened page and goes back, so that the copied invitation below is
  // read on the home tab.
  await app.tap('知道了')
  await app.pressBack()

  // The app reads the copied invitation once, when it returns to the foreground.
  await page.evaluate(() => {
    // The order matters: the clipboard has to be filled while the app is in the background,
    // because the return to the foreground triggers the reading.
    window.phone.away = true
    window.phone.clipboard = '邀请您参与小区活动vexa//G001'
    window.phone.away = false
  })
  // The opened page has the code G10001, not the G001 from the text, so the copied code is
  // resolved before the page opens.
  await expect.poll(() => pathOf(app)).toMatch(/good\/detail\/index\?type=&goodsCode=G10001$/)
  // The app empties the clipboard, so the next return doesn't open the same invitation again.
  expect(await page.evaluate(() => window.phone.clipboard)).toBe('')
})

test('an invitation whose check takes long opens nothing above the page that the user has opened meanwhile', async ({ app, page }) => {
  await app.login(operator)
  await app.next({ path: '/order/share/type', hold: true })
  await page.evaluate(() => {
    window.phone.away = true
    window.phone.clipboard = '邀请您参与小区活动vexa//S001'
    window.phone.away = false
  })
  await expect.poll(() => app.requests('/order/share/type')).toHaveLength(1)
  const answered = page.waitForResponse(/share\/type/)
  await app.open('/pages/workspace/manage/community/modifyCommunity')
  await app.release()
  // `waitForResponse` already resolves when the headers have arrived; `finished` also waits for
  // the body, which the app needs to decide.
  await (await answered).finished()
  await app.allLoaded()
  await expect(app.title).toHaveText('新增小区')
  // The two pages are the home tab and the form. A third one would be the page of the invitation.
  expect(await app.pages()).toHaveLength(2)
})

test('a copied code is passed to the opened page as a single value, whatever characters it contains', async ({ app, page }) => {
  await app.login(operator)
  await page.getByText('我的').click()
  // Unescaped, the "&type=login" in this code would turn into a second parameter of the opened
  // page. Here the switch back to the home tab triggers the reading, not a return to the
  // foreground.
  await page.evaluate(() => void (window.phone.clipboard = '登录终端vexa//PDA-7F&type=login'))
  await page.getByText('首页', { exact: true }).click()
  // The code would log in another device. The app asks first: only then does it open the page and tell the server about this user.
  await expect(app.top.getByText('请确认是否为本人操作')).toBeVisible()
  expect(await app.requests('/sec/login/qrcode/preconfirm')).toEqual([])
  await app.tap('继续')
  await expect(page).toHaveURL(/#\/pages\/main\/login\/qrcode\?code=PDA-7F%26type%3Dlogin$/)
})

for (const [request, code, announcement, address] of [
  ['log in', 'PDA-7F&type=login', '/sec/login/qrcode/preconfirm', /#\/pages\/main\/login\/qrcode\?code=PDA-7F%26type%3Dlogin$/],
  ['be authorised', 'A001', '/sec/auth/qrcode/preconfirm', /#\/pages\/user\/scancode\/authscan\?code=A001$/],
] as const) {
  test(`a copied request to ${request} that the user refuses isn't reported to the server; a scanned request opens at once`, async ({
    app,
    page,
  }) => {
    await app.login(operator)
    // The code is passed as an argument, because the function runs in the browser and can't see
    // the variables of the test.
    await page.evaluate((text) => {
      window.phone.away = true
      window.phone.clipboard = `点此参与vexa//${text}`
      window.phone.away = false
    }, code)
    const question = page.getByRole('dialog').filter({ hasText: '请确认是否为本人操作' })
    await question.getByRole('button', { name: '取消' }).click()
    await expect(question).toBeHidden()
    // An absence proves something only after all requests have settled.
    await app.allLoaded()
    expect(await app.pages()).toHaveLength(1)
    expect(await app.requests(announcement)).toEqual([])

    // The same code is now scanned instead of copied: the page opens without a question, and the
    // server is told exactly once.
    await page.evaluate((text) => void (window.phone.scan = text), code)
    await app.top.getByLabel('扫一扫').click()
    await expect(page).toHaveURL(address)
    await expect.poll(() => app.requests(announcement)).toHaveLength(1)
  })
}

test('an expired session leads to a single login page, however many requests report it', async ({ app, page }) => {
  await app.login(operator)
  await expect(app.top.getByText('预约回访(3)')).toBeVisible()
  await page.evaluate((route) => {
    // Each login page added to the document puts a "!" behind the title. This also catches a
    // second page that is closed again at once, which a look at the final stack would miss.
    new MutationObserver((changes) => {
      for (const { addedNodes } of changes) {
        addedNodes.forEach((node) => {
          if ((node as HTMLElement).dataset?.route === route) document.title += '!'
        })
      }
    }).observe(document.body, { childList: true, subtree: true })
    document.title = 'login'
  }, login)
  // The home tab requests this count without `useReads`, so the request isn't cancelled when the tab closes.
  await app.next({ path: '/advice/event/user/noread/count', hold: true })
  await app.call('/_backend/expire')
  await page.evaluate(() => {
    window.phone.away = true
    window.phone.away = false
  })
  await expect.poll(() => app.pages()).toEqual([login])
  const late = page.waitForResponse((answer) => answer.url().includes('noread/count'))
  await app.release()
  await late
  await app.allLoaded()
  // One mark stands for one login page, even after the last held response has reported the expired
  // session as well.
  await expect(page).toHaveTitle('login!')
  expect(await app.pages()).toEqual([login])
})

test('started without a network, the home tab offers to load again, and loads by itself once there is a network', async ({ app, page }) => {
  await app.login(operator)
  await expect(app.top.getByText('预约回访(3)')).toBeVisible()
  // Leaving for an empty page ends the running app but keeps its storage, so the start below is a
  // real restart of a logged-in user.
  await page.goto('about:blank')
  // The script runs before the scripts of the page, so the app finds no network from its very
  // first step.
  await page.addInitScript(() => Object.assign(window, { phone: { network: 'none' } }))
  // `window.phone` only tells the app about the network, while the browser still has one. The
  // picture of the user therefore has to be blocked separately.
  await page.route('**/*!100!100', (route) => route.abort())
  await app.start()
  const avatar = app.top.locator('.home-header__user img')
  await expect(avatar).toHaveAttribute('src', /^\/static\//)
  const apps = app.top.locator('.app-tiles')
  await expect(apps.getByRole('button')).toHaveText('重新加载')
  await apps.getByRole('button').click()
  // The button is there again after a vain attempt, so the user can repeat it.
  await expect(apps.getByRole('button')).toHaveText('重新加载')
  // The block has to go before the network is announced, because that announcement makes the tab
  // load at once.
  await page.unroute('**/*!100!100')
  await page.evaluate(() => void (window.phone.network = 'wifi'))
  await expect(avatar).toHaveAttribute('src', /!100!100$/)
  await expect(apps.getByText('更多应用')).toBeVisible()
  await expect(apps.getByText('99+')).toBeVisible()
  await expect(app.top.getByText('预约回访(3)')).toBeVisible()
})
