/*
 * Tests the work at the door for a questionnaire: finding a household in a filtered list, opening
 * its card, and recording a visit, a filled-in questionnaire or a change of owner. The list, the
 * card and the forms lie above one another, so many checks go back and expect the lower page to
 * show the new result already. `openHouse` leads from the list to the card, and `fillSheet` goes
 * on to a questionnaire that is ready to submit. Request bodies show whether something was sent
 * twice or with wrong conditions.
 */
import { inTheHand } from './inTheHand'
import { type App, expect, test } from './support'

const door = '/pages/workspace/wj/offline'
const list = `${door}/index?code=WQ2001`
const housePages = '/wj/offline/partaker/house/page'
const saveVisit = '/wj/offline/visit/add'

const houseCard = (app: App, house: string) => app.top.locator('.house-card').filter({ hasText: house })
const names = (app: App) => app.top.locator('.house-card h2')
const facts = (app: App) => app.top.locator('.house-facts')

/**
 * Expects a user who is logged in. The notice has to be confirmed before the card can be used, so
 * a test that opens a card without this helper must do the same.
 */
async function openHouse(app: App, house: string, address = list) {
  await app.open(address)
  await houseCard(app, house).getByRole('heading').click()
  await app.top.getByText('我已知晓').click()
}

/**
 * Logs in by itself and stops before the questionnaire is submitted, so that a test can first
 * arrange how the server answers.
 */
async function fillSheet(app: App) {
  await app.login()
  await openHouse(app, '1幢1单元102室')
  await app.tap('更新拜访记录')
  await app.tap('去填写')
  await app.top.getByText('基本满意').click()
  await app.tap('确定')
}

test('a household is visited from its card, which shows the result at once', async ({ app, page }) => {
  // Neighbours may have the same code.
  await page.route(`**${housePages}`, async (call) => {
    // The real answer is fetched and then altered: the houses of a page all get the code of its
    // first one. A card that finds its house by this code would show or change the wrong
    // household.
    const response = await call.fetch()
    const reply = await response.json()
    for (const house of reply.data.data) house.partakerCode = reply.data.data[0].partakerCode
    await call.fulfill({ response, json: reply })
  })
  await app.login()
  await openHouse(app, '1幢1单元102室')
  await expect(facts(app)).toContainText('未填写')
  await app.tap('更新拜访记录')
  await app.tap('提交')
  await expect(page.getByText('请输入投票码')).toBeVisible()
  // The scanner returns the code with blanks around it, and the field must hold it without them.
  await page.evaluate(() => (window.phone.scan = ' WA990001 '))
  await app.tap('点击扫码')
  await expect(app.top.getByRole('textbox', { name: '投票码' })).toHaveValue('WA990001')
  // A second tap on a phrase takes it out of the remark again, so of these three taps only "装修" is
  // left.
  for (const phrase of ['父母住', '装修', '父母住']) await app.tap(phrase)
  await expect(app.top.getByLabel('拜访备注')).toHaveValue('装修')

  // A lost response leads to no second visit.
  await app.next({ path: saveVisit, drop: true })
  // The double click adds a second way to send twice, besides the lost response. The list of
  // requests below may still have just one entry.
  await app.top.getByRole('button', { name: '提交' }).dblclick()
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(app.title).toHaveText('参与者详情')
  await expect(facts(app)).toContainText('WA990001')
  await expect(facts(app)).toHaveCSS('background-color', 'rgb(255, 251, 213)')
  // Without photos or videos the fields are sent as null, not as empty lists.
  expect(await app.requests(saveVisit)).toMatchObject([
    { body: { projectKey: 'WQ2001', visitResult: 101, voteCode: 'WA990001', visitImages: null, visitVideos: null, remarks: '装修' } },
  ])

  // The result of the visit still shows after a swipe.
  await app.swipe(-200)
  await expect(facts(app)).toContainText('1幢1单元201室')
  await app.swipe(200)
  await expect(facts(app)).toContainText('WA990001')
  await app.tap('详情')
  // One entry in the details confirms that the server, too, has a single visit.
  await expect(app.top.getByText('已领未投')).toHaveCount(1)
  // The first step back closes the details and the second the card, which leaves the list. Its
  // card has to show the result as well.
  await app.pressBack()
  await app.pressBack()
  await expect(houseCard(app, '1幢1单元102室')).toContainText('已领未投')
})

test('a questionnaire filled in at the door leads back to the card', async ({ app, page }) => {
  await fillSheet(app)
  await app.tap('提交')
  await expect(page.getByText('录入成功')).toBeVisible()
  await expect(app.title).toHaveText('参与者详情')
  await expect(facts(app)).toContainText('已填写')
  // Once the questionnaire is filled in, the card no longer offers to update the visit.
  await expect(app.top.getByRole('button', { name: '更新拜访记录' })).toHaveCount(0)
})

test("before a questionnaire is filled in, a message says that the remark about the visit won't be saved", async ({ app }) => {
  await app.login()
  await openHouse(app, '1幢1单元102室')
  await app.tap('更新拜访记录')
  // The warning depends on a remark. `fillSheet` enters none and reaches the questionnaire without
  // being asked.
  await app.tap('装修')
  await app.tap('去填写')
  await expect(app.top.getByText('填写后，此处的备注和图片不会保存，是否继续？')).toBeVisible()
  // Cancelling must keep the remark, which is why it is checked before the second attempt.
  await app.tap('取消')
  await expect(app.top.getByLabel('拜访备注')).toHaveValue('装修')
  await app.tap('去填写')
  await app.tap('确定')
  await expect(app.top.getByText('基本满意')).toBeVisible()
})

test("a questionnaire accepted while a notification's page is open shows on the card, too", async ({ app, page }) => {
  await fillSheet(app)
  await app.next({ path: '/wj/project/recording', hold: true })
  await app.tap('提交')
  // The request must be under way before the notification opens its page. Otherwise the test would
  // leave the form before anything was submitted.
  await expect.poll(() => app.requests('/wj/project/recording')).toHaveLength(1)
  await page.evaluate(() => {
    const payload = { url: '/pages/user/settings/settings', urlType: 'navigateTo' }
    window.phone.push({ type: 'click', data: { payload } })
  })
  await expect.poll(() => app.route()).toBe('pages/user/settings/settings')
  await app.release()
  await expect(page.getByText('录入成功')).toBeVisible()
  // The answer arrives while another page is on top, and that page must stay: only the form below
  // it may go.
  await expect(app.title).toHaveText('通用设置')
  await app.pressBack()
  // One step back leads straight to the card, so the finished form no longer lies in between.
  await expect(app.title).toHaveText('参与者详情')
  await expect(facts(app)).toContainText('已填写')
})

test('swipes continue past the households that the list has loaded, also if a page fails on the way', async ({ app, page }) => {
  await app.login()
  await app.open(list)
  await expect(names(app)).toHaveCount(20)
  // The text from the full-width bracket on is cut off, as the card is searched for the name
  // alone.
  const last = (await names(app).last().textContent())!.replace(/（.*/, '')
  // Text that is typed but not searched for doesn't filter the next page.
  await app.top.getByRole('searchbox').fill('2幢')
  // The list's own request for page 2 is held, so the card can't rely on it and has to fetch the
  // page itself when the user swipes.
  await app.next({ path: housePages, hold: true })
  await names(app).last().click()
  await app.top.getByText('我已知晓').click()
  await app.next({ path: housePages, status: 500 })
  await app.swipe(-200)
  await expect(page.getByText('服务调用失败')).toBeVisible()
  // After the failed request the card stays on the last loaded household, and the next swipe tries
  // again.
  await expect(facts(app)).toContainText(last)
  await app.swipe(-200)
  await expect(facts(app)).not.toContainText(last)
  // Page 1 comes from opening the list. Page 2 is asked for three times: held, failed and
  // answered. The condition stays empty although text was typed.
  expect((await app.requests(housePages)).map(({ body }) => [body.pageNo, body.queryCondition])).toEqual([
    [1, ''],
    [2, ''],
    [2, ''],
    [2, ''],
  ])
  await app.release()
})

test('the filter keeps order and results, and "全选" also chooses the hidden results', async ({ app }) => {
  await app.login()
  await app.open(list)
  // Gives the body of the latest request, so polling it waits until the list has been loaded with
  // the new filter.
  const asked = async () => (await app.requests(housePages)).pop()!.body
  const filter = app.top.getByRole('button', { name: '筛选' })
  await app.tap('筛选')
  await app.tap('按房号逆序排序')
  await app.tap('确定')
  await expect.poll(asked).toMatchObject({ sortType: 4 })
  // A sort order hides no house, so the filter doesn't count as active.
  await expect(filter).not.toHaveClass(/text-primary/)
  await app.tap('筛选')
  await app.tap('排除')
  await expect(app.top.getByRole('button', { name: '非自住' })).toHaveCount(0)
  await app.tap('全选')
  await app.tap('确定')
  // "全选" was tapped while some results were hidden, and they must be in the list all the same. The
  // sort order chosen earlier is still sent.
  await expect.poll(asked).toMatchObject({ sortType: 4, noOwnerLive: 1, visitResultList: expect.arrayContaining([-1, 105]) })
  await expect(filter).toHaveClass(/text-primary/)
  await app.tap('筛选')
  await app.tap('重置')
  await app.tap('未拜访')
  await app.tap('确定')
  // The reset clears the chosen results, so only 0 is left, but it keeps the sort order and the
  // exclusion.
  await expect.poll(asked).toMatchObject({ sortType: 4, noOwnerLive: 1, visitResultList: [0] })
  await app.tap('筛选')
  await app.tap('重置')
  // Going back without confirming drops the reset, so the request below still has the result 0.
  await app.pressBack()
  for (const status of ['未投票', '已领未投', '线上投票', '已领已投', '确认']) await app.tap(status)
  await expect.poll(asked).toMatchObject({ partakeStatuses: [], visitResultList: [0] })
})

test('the user chooses one of several communities, then a part of it, or none', async ({ app }) => {
  await app.login()
  await app.open(`${door}/index?code=WQ2005`)
  const asked = async () => (await app.requests(housePages)).pop()!.body
  await app.tap('区域范围')
  await app.tap('锦绣江南花园三期')
  await app.tap('确定')
  await expect.poll(asked).toMatchObject({ addrId: 3001, addrType: 1 })
  // The button now bears the name of the chosen community instead of "区域范围".
  await app.tap('锦绣江南花园三期')
  await app.top.getByRole('tab', { name: '锦绣江南花园三期' }).click()
  // The second tap on the chosen community takes the choice back. The button on the page has the
  // same name, so the search is limited to the sheet.
  await app.top.locator('.sheet').getByRole('button', { name: '锦绣江南花园三期' }).click()
  await app.tap('确定')
  await expect(app.top.getByRole('button', { name: '区域范围' })).toBeVisible()
  // Without a choice the field is left out of the request altogether.
  await expect.poll(asked).not.toHaveProperty('addrId')
})

test('an owner change requested at the door shows there, and is pending in the office', async ({ app, page }) => {
  // A small screen is set before the page loads, so the later checks of the layout run under tight
  // conditions.
  await page.setViewportSize({ width: 360, height: 640 })
  await app.login()
  await openHouse(app, '1幢2单元302室')
  expect(await inTheHand(app)).toEqual([])
  await app.tap('更新拜访记录')
  await expect(app.title).toHaveText('更新拜访记录')
  expect(await inTheHand(app)).toEqual([])
  // The owner's other houses show even if the first response gets lost.
  await app.next({ path: '/ballot/prediction/multiple/house', drop: true })
  await app.tap('业主变更')
  await expect(app.top.getByText('同步修改')).toBeVisible()
  expect(await inTheHand(app)).toEqual([])
  // A name with a blank inside is refused, and the message quotes it, so the user sees what was
  // wrong.
  await app.top.getByLabel('业主姓名', { exact: true }).fill('苏 曼青')
  await app.tap('提交')
  await expect(page.getByText('【苏 曼青】不正确，请输入正确的姓名')).toBeVisible()
  await app.top.getByLabel('业主姓名', { exact: true }).fill('程远')
  // The house itself is always included: a tap doesn't untick it.
  await app.top.getByText('1幢2单元302室').last().click()
  await app.top.getByText('商铺A&B').click()
  await app.tap('提交')
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(app.title).toHaveText('更新拜访记录')
  await expect(app.top.getByText('程远')).toBeVisible()
  await app.pressBack()
  await expect(facts(app)).toContainText('程远')
  const [{ body }] = await app.requests('/crm/cust/vt/owner/modify')
  // The house itself comes first in `custCodes`, followed by the one ticked shop. The certificate
  // number has 18 digits although the test typed only a name.
  expect(body).toMatchObject({
    channel: 13,
    projectKey: 'WQ2001',
    custCodes: [body.custCode, expect.any(String)],
    ownerInfo: { ownerItem: { names: ['程远'], certCodes: [expect.stringMatching(/^\d{18}$/)] } },
  })

  await app.open('/pages/workspace/manage/owner/applyCheck/index?communityId=3031')
  // One request covers both houses, so the office must list the new owner for each of them.
  for (const house of ['1幢2单元302室', '商铺A&B'])
    await expect(app.top.locator('.card').filter({ hasText: house }).first()).toContainText('程远')
})

test('two questionnaires of the same community keep their households apart', async ({ app, page }) => {
  await app.login()
  await openHouse(app, '1幢1单元102室')
  await app.tap('更新拜访记录')
  await app.tap('已领已投')
  await app.top.getByRole('textbox', { name: '投票码' }).fill('WA990002')
  await app.tap('提交')
  await expect(page.getByText('提交成功')).toBeVisible()
  await openHouse(app, '1幢1单元102室', `${door}/index?code=WQ2003`)
  // The card must show the house before the next line can prove anything: a missing code on an
  // empty card would mean nothing.
  await expect(facts(app)).toContainText('1幢1单元102室')
  await expect(facts(app)).not.toContainText('WA990002')
})

test("on a terminal a recording that the user has stopped doesn't start again", async ({ app, page }) => {
  await app.login()
  // The kind of device and the stored address must be set before the card opens. The stored value
  // is JSON, hence the quotes within the string.
  await page.evaluate(() => {
    Object.assign(window.phone, { kind: 'pda' })
    localStorage.setItem('corvane-device:HMA300-bluetoothAddress', '"00:15:83:04:21:A0"')
  })
  const opened = async () => (await app.asked('Vexa-Camera')).filter(({ operation }) => operation === 'open').length
  await openHouse(app, '1幢1单元102室')
  await app.tap('更新拜访记录')
  await app.tap('开启')
  await expect(app.top.getByRole('button', { name: /关闭录像/ })).toBeVisible()
  await app.tap('业主变更')
  await expect(app.title).toHaveText('业主变更')
  await app.pressBack()
  // The first opening came from the button and the second from returning to the page, where a
  // running recording continues by itself.
  await expect.poll(opened).toBe(2)
  await app.top.getByRole('button', { name: /关闭录像/ }).click()
  await app.tap('关闭')
  await expect(page.getByText('录像已关闭')).toBeVisible()
  await app.tap('业主变更')
  await expect(app.title).toHaveText('业主变更')
  await app.pressBack()
  // A restart that doesn't happen gives no sign to wait for, and polling for 2 would pass at once.
  // The fixed pause leaves time for an unwanted third opening.
  await page.waitForTimeout(700)
  expect(await opened()).toBe(2)
})
