/*
 * Checks the house lists that canvassers work through for meetings, surveys and questionnaires:
 * searching and filtering, swiping from house to house, and keeping rows up to date. Most tests
 * open a list, go into a house and come back, then compare the rows or the requests that reached
 * the server. Faults are arranged before the action they should hit, with `app.next` for a coming
 * request or `page.route` for every matching one. Several tests run once per activity from a
 * table, because the lists differ in addresses and labels but must behave alike.
 */
import { type App, expect, test } from './support'

const list = '/#/pages/workspace/vote/offline/index?code=VS1201'
const housePages = '/poll/visit/house/page'

const names = (app: App) => app.top.locator('.house-card h2')
/**
 * Gives the body of the latest request for a page of houses. It needs at least one such request,
 * so callers wait for the list first or poll.
 */
const asked = async (app: App) => (await app.requests(housePages)).pop()!.body

test('a canvasser finds houses by status, filter, order, part of the community and a scanned code', async ({ app, page }) => {
  await app.login(undefined, list)
  await expect(app.top.getByText('共 45 条')).toBeVisible()

  // A filter applies only once it is confirmed. If the user closes the filter, the former choice returns.
  await app.tap('已投票')
  await app.tap('已领已投')
  await app.tap('筛选')
  await app.tap('限制')
  await app.top.getByPlaceholder('输入房号/姓名/投票码查询').click()
  // The single request is the first load. Neither the two statuses nor the abandoned `限制` has sent
  // anything.
  expect(await app.requests(housePages)).toHaveLength(1)
  await app.tap('筛选')
  await expect(app.top.getByRole('button', { name: '限制' })).toHaveAttribute('aria-pressed', 'false')
  await app.tap('从未拜访过')
  const filter = app.top.getByRole('button', { name: '筛选' })
  await expect(filter).not.toHaveClass(/text-primary/)
  await app.tap('确定')
  // One confirmation sends the statuses tapped earlier together with the new filter, while the
  // part of the community and the order keep their initial value 1.
  await expect.poll(() => asked(app)).toMatchObject({ voteResult: [1, 2], visitAction: 1, addrLevel: 1, orderColumn: 1 })
  await expect(filter).toHaveClass(/text-primary/)
  // The choice that was given up by closing the filter mustn't slip into the confirmed request.
  expect(await asked(app)).not.toHaveProperty('rightsStatus')

  await app.tap('排序')
  // An order needs no confirmation: going back closes the panel, and the request still carries the
  // new order.
  await app.tap('按房号逆序排序')
  await app.pressBack()
  await expect.poll(() => asked(app)).toMatchObject({ orderColumn: 2 })

  await app.tap('区域范围')
  await app.tap('西苑')
  await app.tap('确定')
  await expect(app.top.getByRole('button', { name: '西苑' })).toBeVisible()
  await expect.poll(() => asked(app)).toMatchObject({ addrLevel: 2 })

  await app.tap('筛选')
  await app.tap('重置')
  await app.tap('确定')
  await expect(filter).not.toHaveClass(/text-primary/)
  await app.tap('已投票')
  await app.tap('已领已投')
  await app.tap('西苑')
  await app.top.getByText('小区', { exact: true }).click()
  await app.tap('确定')
  // The code comes with spaces and in lower case, and must still find the house with `K10322`.
  await page.evaluate(() => (window.phone.scan = ' k10322 '))
  await app.tap('扫码')
  await expect(names(app)).toHaveText(['1幢1单元201室（K10322）'])

  // A terminal reads codes also while the filter is open. Choices that weren't confirmed don't count.
  await page.evaluate(() => {
    Object.assign(window.phone, { kind: 'pda' })
    // With a connected printer, the list doesn't ask for a printer.
    localStorage.setItem('corvane-device:HMA300-bluetoothAddress', '"00:15:83:04:21:A0"')
  })
  // `slice(2)` cuts off `/#`, since `app.open` takes the page path, here `/pages/workspace/...`,
  // and not a browser address.
  await app.open(list.slice(2))
  await expect(app.top.getByText('共 45 条')).toBeVisible()
  await app.tap('筛选')
  await app.tap('从未拜访过')
  await page.evaluate(() => {
    // The code must be in place before the key press that makes the terminal read it.
    window.phone.scan = 'K10322'
    window.phone.pressKey(134)
  })
  await expect.poll(() => asked(app)).toMatchObject({ search: 'K10322' })
  expect(await asked(app)).not.toHaveProperty('visitAction')
})

test('a household that has voted gets its gift once, also if the response gets lost', async ({ app }) => {
  await app.login(undefined, list)
  const gift = app.card('1幢1单元201室（K10322）').getByLabel('领取礼品')
  // The server records the gift but its response is dropped. The app must still report success
  // after one confirmation. The second attempt then shows that the gift was stored, because it is
  // answered with the time it was handed over.
  await app.next({ path: '/poll/vote/prize/finish', drop: true })
  await gift.click()
  await app.tap('确定')
  await expect(app.page.getByText('领取成功')).toBeVisible()
  await gift.click()
  await app.tap('确定')
  await expect(app.page.getByText(/该户已于 .* 领取礼品/)).toBeVisible()
})

test('swipes continue past the houses that the list has loaded, also if a page fails on the way', async ({ app }) => {
  await app.login(undefined, list)
  await expect(names(app)).toHaveCount(20)
  const loaded = await names(app).allTextContents()
  // The list's own second page doesn't arrive.
  await app.next({ path: housePages, hold: true })
  // Opens the twentieth house, the last one loaded, so the next swipe forward needs a house that
  // the list doesn't have yet.
  await names(app).last().click()
  await app.top.getByText('我已知晓').click()
  const shown = app.top.locator('.house-facts')

  // A positive distance goes to the previous house and a negative one to the next. The path is
  // `loaded[18]`, back to `loaded[19]`, a failed step that stays at `loaded[19]`, then a house
  // from page 2.
  await app.swipe(200)
  // Cuts the name at the full-width bracket, so that `1幢1单元201室（K10322）` is compared as
  // `1幢1单元201室`.
  await expect(shown).toContainText(loaded[18].replace(/（.*/, ''))
  await app.swipe(-200)
  await app.next({ path: housePages, status: 500 })
  await app.swipe(-200)
  await expect(app.page.getByText('服务调用失败')).toBeVisible()
  await expect(shown).toContainText(loaded[19].replace(/（.*/, ''))
  await app.swipe(-200)
  await expect(shown).not.toContainText(loaded[19].replace(/（.*/, ''))
  // Page 1 is the first load. The three requests for page 2 are the list's held one, the one that
  // failed and its repetition. A failure mustn't make the app skip to page 3.
  const pages = (await app.requests(housePages)).map(({ body }) => body.pageNo)
  expect(pages).toEqual([1, 2, 2, 2])
  await app.release()
})

// Each row holds the activity's name, the address of its list, the path that loads its houses, a
// code to hand out and the label of the button that sends the visit.
for (const [activity, address, pages, code, send] of [
  ['a meeting', list, housePages, 'K90017', '确定更新'],
  ['a survey', '/#/pages/workspace/survey/server/offline/index?code=WJ2001', '/wj/participant/offline/house/page', 'Z70012', '确认更新'],
  ['a questionnaire', '/#/pages/workspace/wj/offline/index?code=WQ2001', '/wj/offline/partaker/house/page', 'WA990001', '提交'],
] as const) {
  test(`after a visit to a house without a code, swipes and the list of ${activity} still reach every other house`, async ({ app }) => {
    // Reduces a row to the address of its house, because the visit adds a code to the name. A name
    // that matches neither pattern makes the test fail here.
    const houses = async () => (await names(app).allTextContents()).map((name) => name.match(/\d+幢\d+单元\d+室|商铺./)![0])
    const scrollOn = async () => {
      // The list may replace its rows at this moment.
      await names(app)
        .last()
        .evaluate((name) => name.scrollIntoView())
      // Counts the rows after scrolling, so that polling this function keeps loading until enough
      // houses are there.
      return (await houses()).length
    }
    await app.login(undefined, address)
    await app.tap('已领未投')
    await app.tap('确认')
    // The list loads 20 houses at a time, so more than 30 means that a second page has arrived.
    await expect.poll(scrollOn).toBeGreaterThan(30)
    await app.allLoaded()
    const all = await houses()
    // Confirming the same filter again starts over with the first 20 rows. `all` keeps the full
    // order for comparison.
    await app.tap('确认')
    await expect(names(app)).toHaveCount(20)
    // A name without a bracket has no code yet. The last such house among the first 20 is visited,
    // which leaves few houses to swipe before the end of the loaded rows.
    const place = (await names(app).allTextContents()).findLastIndex((name) => !name.includes('（'))

    // The list's own second page is still loading.
    await app.next({ path: pages, hold: true })
    await names(app).nth(place).click()
    await app.top.getByText('我已知晓').click()
    await app.tap('更新拜访记录')
    await app.top.getByRole('textbox', { name: /投票码|参与码/ }).fill(code)
    await app.tap(send)
    await expect(app.title).toHaveText(/详情$/)
    // Goes up to index 21, two houses past the first page. Giving out a code can change which
    // houses match the filter and so shift the server's pages; none may be passed over because of
    // that.
    for (const house of all.slice(place + 1, 22)) {
      await app.swipe(-200)
      await expect(app.top.locator('.house-facts')).toContainText(house)
    }

    await app.pressBack()
    await app.release()
    // Leaves out the visited house, whose place in the filtered list may have changed. Sorting
    // makes the order irrelevant, while a missing or doubled house still shows.
    const others = (found: string[]) => found.filter((house) => house !== all[place]).sort()
    // Each attempt scrolls first and then compares, so the list keeps loading until it is
    // complete.
    await expect.poll(async () => (await scrollOn()) && others(await houses())).toEqual(others(all))
  })
}

for (const [activity, address, save, visits, send] of [
  ['a meeting', list, '/poll/visit/goHouse/save', '/poll/elector/visit/record', '确定更新'],
  [
    'a survey',
    '/#/pages/workspace/survey/server/offline/index?code=WJ2001',
    '/wj/survey/offline/visit/add',
    '/wj/survey/participant/visit/list',
    '确认更新',
  ],
] as const) {
  test(`the list of ${activity} shows a visit whose response got lost, so that the household isn't visited twice`, async ({
    app,
    page,
  }) => {
    await app.login(undefined, address)
    const house = app.top.locator('.house-card').filter({ hasText: '1幢1单元102室' })
    await house.getByRole('heading').click()
    await app.top.getByText('我已知晓').click()
    await app.tap('更新拜访记录')
    await app.top.getByLabel(/投票码|参与码/).fill('K90017')
    // Blocks the request for the visits of the house, through which the app could learn that the
    // visit was stored.
    await page.route(`**${visits}*`, (call) => call.abort())
    // The server stores the visit, but the app doesn't hear of it and can only report a network
    // error.
    await app.next({ path: save, drop: true })
    await app.tap(send)
    await expect(page.getByText(/网络异常/)).toBeVisible()
    await app.pressBack()
    await app.pressBack()
    // The form couldn't tell the outcome, so the list has to show it: the row carries the new code
    // and another colour, after a single save.
    await expect(house).toContainText('K90017')
    await expect(house).toHaveCSS('background-color', 'rgb(248, 242, 216)')
    expect(await app.requests(save)).toHaveLength(1)
  })
}

for (const [activity, address, pages, voted] of [
  ['a meeting', list, housePages, '1幢1单元201室'],
  ['a survey', '/#/pages/workspace/survey/server/offline/index?code=WJ2001', '/wj/participant/offline/house/page', '1幢1单元101室'],
] as const) {
  test(`the list of ${activity} shows that a house has voted since, once the canvasser has looked at the house`, async ({ app, page }) => {
    // Rewrites each page of houses on its way to the app, so the row looks as if the house hadn't
    // voted. The details aren't touched and still tell the truth.
    await page.route(`**${pages}`, async (call) => {
      const response = await call.fetch()
      const reply = await response.json()
      for (const house of reply.data.data) if (house.houseName === voted) house.joinStatus = 1
      await call.fulfill({ response, json: reply })
    })
    await app.login(undefined, address)
    const house = app.top.locator('.house-card').filter({ hasText: voted })
    await expect(house).toHaveCSS('background-color', 'rgb(255, 255, 255)')
    await house.getByRole('heading').click()
    await app.top.getByText('我已知晓').click()
    // The row can only learn of the vote from the details, so their response has to arrive before
    // the page closes.
    await app.allLoaded()
    await app.pressBack()
    await expect(house).toHaveCSS('background-color', 'rgb(204, 245, 199)')
  })
}

for (const [activity, address, pages, field, detail] of [
  ['a meeting', list, housePages, 'custCode', '/poll/vote/elector/detail'],
  [
    'a questionnaire',
    '/#/pages/workspace/wj/offline/index?code=WQ2001',
    '/wj/offline/partaker/house/page',
    'partakerCode',
    '/wj/single/partaker/info/get',
  ],
] as const) {
  test(`a neighbour with the same code counts as another house of ${activity}`, async ({ app, page }) => {
    await page.route(`**${pages}`, async (call) => {
      const response = await call.fetch()
      const reply = await response.json()
      // Gives every house on the page the code of the first one, so the code no longer tells
      // neighbours apart.
      for (const house of reply.data.data) house[field] = reply.data.data[0][field]
      await call.fulfill({ response, json: reply })
    })
    await app.login(undefined, address)
    await names(app).first().click()
    await app.top.getByText('我已知晓').click()
    // One request belongs to the opened house, the second to its neighbour. If the app recognised
    // houses by this code, the swipe would seem to stay on the same house and load nothing.
    await expect.poll(() => app.requests(detail)).toHaveLength(1)
    await app.swipe(-200)
    await expect.poll(() => app.requests(detail)).toHaveLength(2)
  })
}
