/*
 * Follows a canvasser's visit from the card of a house through the form and back, and checks the
 * request as well as what the card shows afterwards. `openCard` goes through the list, so the list
 * and the card lie below the form when it opens, and the checks after a save rely on this. In
 * between, the tests disturb the visit with a running upload, a lost response, a page reload or an
 * early step back. The last ones deal with changes of the owner, which start from the form or from
 * the card.
 */
import { inTheHand } from './inTheHand'
import { type App, expect, test } from './support'

const folder = '/pages/workspace/survey/server/offline'
const card = `${folder}/participant/detail`.slice(1)
const form = `${folder}/visit/index`.slice(1)
const save = '/wj/survey/offline/visit/add'
const houseName = '1幢1单元102室'

const facts = (app: App) => app.top.locator('.house-facts')
/**
 * The name has to match exactly, so that a button with a longer name isn't taken. `aria-pressed`
 * then tells whether the tag is chosen.
 */
const tag = (app: App, name: string) => app.top.getByRole('button', { name, exact: true })

async function openCard(app: App, house = houseName) {
  await app.open(`${folder}/index?code=WJ2001`)
  await app.top.locator('.house-card').filter({ hasText: house }).click()
  await app.top.getByText('我已知晓').click()
  await expect(facts(app)).toContainText(house)
}

async function addPhoto(app: App) {
  // The listener comes first, because the chooser may open as soon as the last click happens.
  // `once` serves a single chooser, so each photo needs its own call.
  app.page.once('filechooser', (chooser) => chooser.setFiles('public/static/images/photos/vote-success.png'))
  await app.tap('添加照片')
  await app.top.getByText('从相册选择').click()
}

test('a canvasser records a visit, and the card shows its result', async ({ app, page }) => {
  await app.login()
  await openCard(app)
  await app.tap('更新拜访记录')
  const code = app.top.getByLabel('参与码')
  await app.tap('确认更新')
  await expect(page.getByText('请输入参与码')).toBeVisible()
  await code.fill('z7')
  // Switching to another result and back has to drop the unfinished code.
  await app.tap('不参与')
  await app.tap('已领已投')
  await expect(code).toHaveValue('')
  // The blanks around the scanned code are removed, but its lower case stays in the field and in
  // the request. The card later shows Z70012.
  await page.evaluate(() => (window.phone.scan = ' z70012 '))
  await app.tap('点击扫码')
  await expect(code).toHaveValue('z70012')

  const remark = app.top.getByLabel('拜访备注')
  // Choosing a tag also tidies the remark: the blank, the empty entry between the two semicolons
  // and the repeated 女儿代填 go, and the tag's text is added at the end.
  await remark.fill('出租; 女儿代填;;女儿代填')
  await tag(app, '周末在家').click()
  await expect(remark).toHaveValue('出租;女儿代填;周末在家')
  await tag(app, '家有犬只').click()
  // The second click takes the tag back, so it must be missing from both the remark and `tagList`
  // in the request.
  await tag(app, '家有犬只').click()

  // The photo is still being uploaded at the first tap. Meanwhile the canvasser opens the questions, and the house loads again.
  await app.next({ path: '/oss/upload', hold: true })
  await addPhoto(app)
  await expect(app.top.getByText('上传中')).toBeVisible()
  await app.tap('确认更新')
  await app.tap('去填写问卷')
  await expect(app.title).toHaveText('问卷填写')
  await app.pressBack()
  await app.tap('确认更新')
  // Neither tap during the upload may send the visit, because the request has to contain the
  // address of the photo.
  expect(await app.requests(save)).toHaveLength(0)
  await app.release()
  await expect(app.top.getByText('上传中')).toBeHidden()
  // The house was loaded again in the meantime, and this must not reset the chosen tag.
  await expect(tag(app, '周末在家')).toHaveAttribute('aria-pressed', 'true')

  await app.next({ path: save, code: '2001', msg: '服务繁忙' })
  await app.tap('确认更新')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  await tag(app, '确认更新').dblclick()
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect.poll(() => app.route()).toBe(card)
  await expect(facts(app)).toContainText('Z70012')
  await expect(facts(app)).toContainText('最近拜访结果已填写')
  await expect(app.top.getByText('出租;女儿代填;周末在家')).toHaveCount(2)
  const sent = (await app.requests(save)).map(({ body }) => body)
  // One refused request and one for the double click make 2. The taps during the upload were not
  // made up for later.
  expect(sent).toHaveLength(2)
  expect(sent[1]).toEqual({
    surveyCode: 'WJ2001',
    custCode: expect.stringMatching(/^C3031/),
    visitResult: 100,
    joinCode: 'z70012',
    visitRemark: '出租;女儿代填;周末在家',
    visitImage: [expect.stringContaining('/3031/wj/WJ2001/visitImages/')],
    tagList: [{ code: '3', type: 1, text: '周末在家' }],
  })
  // The chosen tag is also chosen for the next visit.
  await app.tap('更新拜访记录')
  await expect(tag(app, '周末在家')).toHaveAttribute('aria-pressed', 'true')
})

test('a visit whose response got lost is sent once, and the card replaces a form without a page below', async ({ app, page }) => {
  await app.login()
  await openCard(app)
  await app.tap('更新拜访记录')
  await expect(app.title).toHaveText('更新拜访记录')
  // After the reload only the home tab lies below the form, so there is no card to go back to.
  await page.reload()
  await expect(app.top.getByText(houseName)).toBeVisible()
  await app.tap('非自住')
  // The visit is accepted but its response gets lost. The app has to report success without
  // sending the visit a second time.
  await app.next({ path: save, drop: true })
  await app.tap('确认更新')
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect.poll(() => app.pages()).toEqual(['pages/main/tabbar/index/index', card])
  await expect(app.top.getByText('上门拜访-非自住')).toHaveCount(1)
  expect(await app.requests(save)).toHaveLength(1)
})

test('a visit waits for the tags noted before, and is sent although the user goes back meanwhile', async ({ app }) => {
  const tags = '/wj/participant/house/tag/list'
  await app.login()
  await openCard(app)
  await app.tap('更新拜访记录')
  // This first visit stores a tag, so that the later visits have something to wait for.
  await tag(app, '周末在家').click()
  await app.tap('非自住')
  await app.tap('确认更新')
  await expect(app.top.getByText('上门拜访-非自住')).toBeVisible()

  // Leaves the form with the visit confirmed but waiting for the held tags, which the mask shows.
  // The caller then decides what happens during the wait.
  const enter = async (result: string) => {
    await app.next({ path: tags, times: 2, hold: true })
    await app.tap('更新拜访记录')
    await app.tap(result)
    await app.tap('确认更新')
    await expect(app.top.locator('.busy-layer--mask')).toBeVisible()
  }
  await enter('没找到参与者')
  // The one request belongs to the first visit, so nothing was sent while the tags were missing.
  expect(await app.requests(save)).toHaveLength(1)
  await app.release()
  await expect(app.top.getByText('上门拜访-没找到参与者')).toBeVisible()
  // No tag was chosen in this form, yet the request contains the noted one. Without the wait it
  // would have been sent without it.
  expect((await app.requests(save))[1].body.tagList).toEqual([{ code: '3', type: 1, text: '周末在家' }])

  await enter('不参与')
  // The step back comes while the visit still waits. The card nevertheless has to show its result.
  await app.pressBack()
  await expect(app.top.getByText('上门拜访-不参与')).toBeVisible()
  expect(await app.route()).toBe(card)
})

test('a terminal films the visit, also while the questions are open, and reads codes with its scan keys', async ({ app, page }) => {
  await page.setViewportSize({ width: 360, height: 640 })
  await app.login()
  await openCard(app)
  await page.evaluate(() => void Object.assign(window.phone, { kind: 'pda' }))
  await app.tap('更新拜访记录')
  await app.tap('开启')
  // The time 00:01 shows that the recording is running and not just requested.
  await expect(app.top.getByRole('button', { name: '关闭录像 00:01' })).toBeVisible()
  expect((await app.asked('Vexa-Camera'))[0]).toMatchObject({
    operation: 'open',
    data: { communityId: 3031, communityName: '翠湖雅集', addrName: houseName },
  })
  // The scan result is set before the key press, because the key starts the scan that reads it.
  await page.evaluate(() => {
    window.phone.scan = 'Z70013'
    window.phone.pressKey(134)
  })
  await expect(app.top.getByLabel('参与码')).toHaveValue('Z70013')
  expect(await inTheHand(app)).toEqual([])
  await app.tap('去填写问卷')
  await expect(app.title).toHaveText('问卷填写')
  await app.pressBack()
  await expect(app.top.getByRole('button', { name: /^关闭录像/ })).toBeVisible()
  await app.tap('确认更新')
  await expect.poll(() => app.route()).toBe(card)
  await expect(page.getByText('录像已关闭')).toBeVisible()
  // One `open` and one `close` prove that the visit to the questions neither stopped nor restarted
  // the recording.
  expect((await app.asked('Vexa-Camera')).map(({ operation }) => operation)).toEqual(['open', 'close'])
})

test('new owners are requested at the door, and the office finds the request', async ({ app, page }) => {
  await app.login()
  await openCard(app, '1幢2单元302室')
  await app.tap('更新拜访记录')
  // The tag is chosen before the form is left for the owner change, and it has to be still chosen
  // after the return.
  await tag(app, '周末在家').click()
  await app.tap('业主变更')
  await expect(app.top.getByLabel('业主姓名', { exact: true })).toHaveValue('苏曼青')
  await app.tap('添加业主姓名')
  await app.top.getByLabel('业主姓名2', { exact: true }).fill('程远')
  await app.tap('提交')
  // The page and the sheet both have a button 提交, so the second one is looked up within the sheet.
  await app.top.locator('.sheet').getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect.poll(() => app.route()).toBe(form)
  await expect(tag(app, '周末在家')).toHaveAttribute('aria-pressed', 'true')
  expect((await app.requests('/wj/participant/modify'))[0].body).toMatchObject({
    surveyCode: 'WJ2001',
    totalName: ['苏曼青', '程远'],
    custList: [],
  })

  // The chosen tag was not saved with a visit, so the form is left with unsaved input.
  await app.leaveUnsaved()
  await expect(app.top.getByText('上门拜访-业主信息变更')).toBeVisible()
  await app.tap('变更信息')
  await expect(app.top.getByText('苏曼青/程远')).toBeVisible()
  await app.open('/pages/workspace/manage/owner/applyCheck/index?communityId=3031')
  await expect(app.top.locator('.card').filter({ hasText: '苏曼青/程远' })).toContainText('1幢2单元302室')
})

test("a change names its household even if the owner's data failed to load", async ({ app, page }) => {
  await app.next({ path: '/wj/participant/customer/get', code: '2001', msg: '服务繁忙' })
  await app.login()
  await openCard(app)
  await app.tap('业主变更')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  await app.top.getByLabel('业主姓名', { exact: true }).fill('程远')
  await app.top.getByLabel('手机号码', { exact: true }).fill('0571-88000268')
  await app.tap('提交')
  await expect.poll(() => app.route()).toBe(card)
  // The owner's data was refused, so the customer code and the area in the request have to come
  // from another source than that response.
  expect((await app.requests('/wj/participant/modify'))[0].body).toMatchObject({
    custCode: expect.stringMatching(/^C3031/),
    buildArea: expect.stringMatching(/^\d/),
  })
})

test("an owner change begins with the owner's data, also if the row of the list lacks the code of the house", async ({ app, page }) => {
  // Passes the real response on but empties the house codes in its text, so "houseCode":"A1"
  // becomes "houseCode":null. Giving `response` along keeps its status and headers.
  await page.route('**/wj/participant/offline/house/page', async (call) => {
    const response = await call.fetch()
    await call.fulfill({ response, body: (await response.text()).replace(/"houseCode":"[^"]*"/g, '"houseCode":null') })
  })
  await app.login()
  // The detail arrives two seconds late, so the owner's form can be opened while the house code is
  // still missing. The form has to fill in the owner nonetheless.
  await app.next({ path: '/wj/participant/house/info', wait: 2000 })
  await openCard(app, '1幢2单元302室')
  await app.tap('业主变更')
  await expect(app.top.getByLabel('业主姓名', { exact: true })).toHaveValue('苏曼青')
})
