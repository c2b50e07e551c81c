/*
 * Checks the canvasser's list of a survey's houses and the card that opens from it, where swipes
 * lead to the neighbouring houses. `names` and `facts` read what the list and the card show, and
 * `asked` reads the newest request for a page of the list. Held, delayed, dropped and failed
 * responses are prepared right before the step that needs them, so that the order of events is the
 * same in each run. The tests name houses and count rows, so they depend on the data and the order
 * of the list.
 */
import { type App, expect, test } from './support'

const list = '/#/pages/workspace/survey/server/offline/index?code=WJ2001'
const card = '/#/pages/workspace/survey/server/offline/participant/detail?code=WJ2001'
const housePages = '/wj/participant/offline/house/page'
const houseInfo = '/wj/participant/house/info'

const names = (app: App) => app.top.locator('.house-card h2')
const facts = (app: App) => app.top.locator('.house-facts')
/**
 * This returns just the newest body. Where a superfluous request would matter, the tests count the
 * requests as well.
 */
const asked = async (app: App) => (await app.requests(housePages)).pop()!.body

test('a canvasser finds the houses of a survey by status, filter, order, part of the community and a scanned code', async ({
  app,
  page,
}) => {
  await app.login(undefined, list)
  await expect(app.top.getByText('共 45 条')).toBeVisible()
  // Before any choice is made, the list asks for all four values of `voteResult`. The next step
  // narrows them to [1, 2].
  expect(await asked(app)).toMatchObject({
    surveyCode: 'WJ2001',
    voteResult: [1, 2, 3, 4],
    addrLevel: 1,
    orderColumn: 1,
    opCode: expect.any(String),
  })

  await app.tap('已填写')
  await app.tap('已领已投')
  await app.tap('筛选')
  await app.tap('没找到参与者')
  // The filter applies even if the sheet is closed with the back key.
  await app.pressBack()
  await expect.poll(() => asked(app)).toMatchObject({ voteResult: [1, 2], visitResult: [104] })
  await expect(names(app).first()).toHaveText('1幢1单元302室')

  await app.tap('筛选')
  await app.tap('重置')
  await app.tap('确定')
  await expect.poll(() => app.requests(housePages)).toHaveLength(3)
  await app.tap('区域范围')
  await app.tap('西苑')
  await app.tap('确定')
  await expect.poll(() => asked(app)).toMatchObject({ addrLevel: 2, visitResult: [] })
  // The count rises from 3 to 4, so opening the areas, choosing one and confirming it costs a
  // single request.
  expect(await app.requests(housePages)).toHaveLength(4)
  await app.tap('西苑')
  await app.top.getByText('小区', { exact: true }).click()
  await app.tap('确定')

  await app.tap('已领已投')
  // The scanned text is in lower case and has blanks around it. The request carries it unchanged,
  // and the list still has to show just the house with Q44007.
  await page.evaluate(() => (window.phone.scan = ' q44007 '))
  await app.tap('扫码')
  await expect(names(app)).toHaveText([/^1幢1单元101室（Q44007/])
  expect(await asked(app)).toMatchObject({ search: ' q44007 ' })
})

test('a survey whose details fail to load still lists its houses', async ({ app, page }) => {
  await app.next({ path: '/wj/survey/detail', status: 500 })
  await app.login(undefined, list)
  await expect(names(app)).toHaveCount(20)
  // Without the survey's details the request has to leave `addrId` out, and the choice of areas
  // has nothing to offer.
  expect(await asked(app)).not.toHaveProperty('addrId')
  await app.tap('区域范围')
  await expect(page.getByText('暂无可选区域')).toBeVisible()
})

test('swipes lead from house to house, past those that the list has loaded, and each house shows its own data', async ({ app, page }) => {
  await app.login(undefined, list)
  await expect(names(app)).toHaveCount(20)
  // Reduces a heading to the bare house name. One alternative cuts everything from （ on, the other
  // cuts leading text before the building number: 西苑1幢1单元101室（Q44007） would become 1幢1单元101室.
  const loaded = (await names(app).allTextContents()).map((name) => name.replace(/（.*|^\D+(?=\d幢)/, ''))
  // The card ignores text that is typed but not searched for. The list's own second page arrives only after the card has opened.
  await app.top.getByPlaceholder('输入房号/姓名/手机号/参与码查询').fill('商铺')
  await app.next({ path: housePages, hold: true })
  // The last of the 20 rows is `loaded[19]`. A swipe back therefore shows `loaded[18]`, and a
  // swipe forward from here needs the second page.
  await names(app).last().click()
  await app.top.getByText('我已知晓').click()

  // The detail of this house arrives while the next house already shows.
  await app.next({ path: houseInfo, hold: true })
  await app.swipe(200)
  await expect(facts(app)).toContainText(loaded[18])
  await app.swipe(-200)
  await expect(facts(app)).toContainText(loaded[19])
  await app.release()
  // The next page fails on the first swipe, so the card has to stay on `loaded[19]`. The second
  // swipe tries again.
  await app.next({ path: housePages, status: 500 })
  await app.swipe(-200)
  await expect(page.getByText('服务调用失败')).toBeVisible()
  await expect(facts(app)).toContainText(loaded[19])
  await app.swipe(-200)
  await expect(facts(app)).not.toContainText(loaded[19])
  const pages = (await app.requests(housePages)).map(({ body }) => body)
  // Both attempts ask for page 2, so the failure neither skips a page nor starts over. The empty
  // `search` shows that the typed 商铺 was not used.
  expect(pages.slice(-2)).toMatchObject([
    { pageNo: 2, search: '' },
    { pageNo: 2, search: '' },
  ])
})

test('each visited house shows its result, even if the detail of another house fails to load', async ({ app, page }) => {
  await app.login(undefined, list)
  const house = (name: string) => app.top.locator('.house-card').filter({ hasText: name })
  const visited = ['1幢1单元102室', '1幢1单元201室', '1幢1单元202室']
  await house(visited[0]).getByRole('heading').click()
  await app.top.getByText('我已知晓').click()
  // The three houses follow each other in the list, so one swipe after each of the first two
  // reaches the next. After the third the card stays where it is.
  for (const [index, name] of visited.entries()) {
    await expect(facts(app)).toContainText(name)
    await app.tap('更新拜访记录')
    await app.tap('没找到参与者')
    await app.tap('确认更新')
    await expect(app.title).toHaveText('参与者详情')
    if (index < 2) await app.swipe(-200)
  }
  // A request that is still running could otherwise take one of the faults prepared below.
  await app.allLoaded()

  // The list requests the three houses at the same time, so any of them may get the refusal, and any the lost response.
  const withResult = app.top
    .locator('.house-card')
    .filter({ hasText: /1幢1单元(102|201|202)室/ })
    .filter({ hasText: '没找到参与者' })
  await app.next({ path: houseInfo, drop: true })
  // The refusal comes last, because the toast about the lost response would replace a toast about the refusal.
  await app.next({ path: houseInfo, code: '9999', msg: '参与者不存在', wait: 500 })
  await app.pressBack()
  await expect(withResult).toHaveCount(1)
  await app.allLoaded()
  // The absence is checked after loading has ended, because an earlier check would pass before the
  // refusal arrived.
  expect(await page.getByText('参与者不存在').count()).toBe(0)
  // This number hides the helper of the same name within the test. Returning from the records has
  // to load one house again, not all three.
  const asked = (await app.requests(houseInfo)).length
  await house(visited[2]).getByLabel('拜访记录').click()
  await expect(app.title).toHaveText('拜访记录')
  await app.pressBack()
  await expect(withResult).toHaveCount(2)
  expect(await app.requests(houseInfo)).toHaveLength(asked + 1)
})

test('a tap waits for the data that it needs: numbers, rights, and notes for the visit', async ({ app, page }) => {
  await app.login(undefined, list)
  const open = (house: string) => names(app).filter({ hasText: house }).click()
  const dialled = async () => (await app.asked('dial')).map(({ data }) => data)

  // The household has two numbers. Only the detail tells which number is wrong.
  await app.next({ path: houseInfo, hold: true })
  await open('1幢2单元102室')
  await app.top.getByText('我已知晓').click()
  await app.top.getByRole('button', { name: '拨打电话' }).click()
  // The detail has been requested but is held, so the empty list of calls checked next shows that
  // the tap waits instead of dialling a number that may be wrong.
  await expect.poll(() => app.requests(houseInfo)).toHaveLength(1)
  expect(await dialled()).toEqual([])
  await app.release()
  // The tap made before the release is carried out now, once and with the right number, without a
  // second tap.
  await expect.poll(dialled).toEqual([{ phoneNumber: '13800007722' }])

  await app.pressBack()
  await open('1幢1单元302室')
  await app.tap('更新拜访记录')
  await expect(page.getByText('该参与者票权被限制，无法拜访')).toBeVisible()

  await app.pressBack()
  // Here the detail fails, yet the note for the visitor still has to appear, and the visit can go
  // on from it.
  await app.next({ path: houseInfo, status: 500 })
  await open('1幢2单元201室')
  await app.tap('更新拜访记录')
  await expect(page.getByText('上门时请出示工作证')).toBeVisible()
  await page.getByRole('button', { name: '立即拜访' }).click()
  await expect.poll(() => app.route()).toBe('pages/workspace/survey/server/offline/visit/index')
})

test('the card shows the house of its address, also after a page reload', async ({ app, page }) => {
  await app.login(undefined, list)
  await names(app).nth(2).click()
  await expect(facts(app)).toContainText('1幢1单元201室')
  await page.reload()
  await expect(facts(app)).toContainText('1幢1单元201室')
  await app.top.getByText('我已知晓').click()
  // After the reload the card has to know the next house as well, not just the one in its address.
  await app.swipe(-200)
  await expect(facts(app)).toContainText('1幢1单元202室')

  // The page knows nothing about this house, and its detail fails to load at first.
  await app.allLoaded()
  await app.next({ path: houseInfo, status: 500 })
  await app.login(undefined, `${card}&participantCode=WJ2001-C303100044&custCode=C303100044`)
  await app.tap('重新加载')
  await expect(facts(app)).toContainText('参与者姓名')
  await app.swipe(-200)
  // Nothing follows this house, which was opened by its address, so the swipe has to end in a
  // message.
  await expect(page.getByText('再怎么滑也没有了')).toBeVisible()
})
