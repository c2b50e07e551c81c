/*
 * Inspects the areas of a project: the user walks from a street through its tiles to an item, and
 * saves a result with a verdict or score, text and photos. Items of an area are tested as well as
 * those of its lifts, whose pages show a card for each item. Most of the later tests are about
 * saves that meet trouble: a colleague's edit in between, a lost response or a missing network.
 * They compare the cards on the page with the requests sent to `enter`, because a result stored
 * twice or overwritten may not show on the page.
 */
import { colleagueOf } from './colleague'
import { habits } from './habits'
import { inTheHand } from './inTheHand'
import { type App, expect, test } from './support'

/**
 * Stores new results and edited ones alike. An empty `handleCode` creates a result, and a filled
 * one changes the result it names.
 */
const enter = '/eval/app/assign/layer/enter'
const folder = '/pages/workspace/eval/pat/multiple'
/**
 * Query that names the project, the item and the street; both pages below need it.
 */
const place = 'code=XC3002&assignDataCode=DL0101&id=3001&pointCode=XC3002-QY02&pointName=沿河商业街'
const results = `${folder}/checkMultipleDetail?${place}&title=路面`

habits('areas', {
  pages: [results, `${folder}/multiplePatPage?type=add&${place}&assignDataName=路面`],
  loads: [[results, '/eval/assign/data/point/result/list', '49号商铺门前']],
})

/**
 * Built in memory, so the tests need no image file.
 */
const picture = {
  name: '一.svg',
  mimeType: 'image/svg+xml',
  buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><rect width="9" height="9"/></svg>'),
}

async function choosePhoto(app: App) {
  const photos = app.top.getByAltText('照片')
  // The form may already hold photos, so the check below expects one more than before.
  const before = await photos.count()
  await app.top.getByLabel('添加照片').click()
  // The waiting starts before the tap, because the event may come before the tap has returned.
  const chooser = app.page.waitForEvent('filechooser')
  await app.page.getByText('从相册选择').click()
  await (await chooser).setFiles([picture])
  await expect(photos).toHaveCount(before + 1)
  // Returns after the upload has finished, so that a save right afterwards includes the photo.
  await expect(app.top.getByText('上传中')).toHaveCount(0)
}

const card = (app: App, text: string) => app.top.locator('.result-card').filter({ hasText: text })

/**
 * Taps the texts one after the other. Each tap waits for its text to appear, so no separate wait
 * for the next page is needed.
 */
async function walk(app: App, ...names: string[]) {
  for (const name of names) await app.top.getByText(name, { exact: true }).click()
}

/** Opens the street's tiles from the areas of a project. */
async function start(app: App) {
  await app.login()
  await app.open('/pages/workspace/eval/pat/modules/evalGovInit?itemid=7&code=XC3002&title=多区域承接查验')
  await walk(app, '沿河商业街')
  await expect(app.top.getByText('道路与停车')).toBeVisible()
  await app.allLoaded()
}

/**
 * Fills in the form and submits it. It doesn't wait for the outcome, so callers can prepare a
 * failure beforehand and check the result themselves.
 */
async function save(app: App, verdict: string, text: string) {
  await app.top.getByLabel('问题描述').fill(text)
  await app.top.getByText(verdict, { exact: true }).click()
  await app.tap('提交')
}

test('an area is inspected with its lift', async ({ app, page }) => {
  await app.login()
  await app.open('/pages/workspace/good/detail/index?goodsCode=GO3002')
  await app.tap('开始服务')
  await app.tap('确定')
  // The list of degrees fails to load at first. Without this list the form wouldn't ask for a degree.
  await app.next({ path: '/eval/degree/level/list', drop: true })
  await walk(app, '沿河商业街', '道路与停车', '停车', '道闸')
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  await app.tap('新增查验结果')
  await expect(app.top.getByText('现场核对道闸')).toBeVisible()
  await choosePhoto(app)
  await app.top.getByText('程度').click()
  await app.tap('严重')
  // A new result can lose its degree again, and the quantity must go with it.
  await app.top.getByLabel('清除').click()
  await expect(app.top.getByText('严重')).toBeHidden()
  await expect(app.top.getByText('数量')).toBeHidden()
  await app.top.getByText('程度').click()
  await app.tap('轻微')
  await save(app, '良好', '抬杆偏慢')
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(card(app, '抬杆偏慢')).toContainText('良好')
  await card(app, '抬杆偏慢').getByLabel('编辑').click()
  await expect(app.top.getByText('轻微')).toBeVisible()
  await expect(app.top.getByLabel('清除'), 'the server keeps a stored degree').toBeHidden()
  await save(app, '优秀', '抬杆正常')
  await expect(page.getByText('修改成功')).toBeVisible()
  await expect(card(app, '抬杆正常')).toContainText('优秀')
  // The photo was added before the first save and must survive the edit.
  await expect(app.top.getByAltText('照片')).toHaveCount(1)
  await app.pressBack()
  // The item has one result after two saves: the second one changed the first.
  await expect(app.top.locator('.item-rows')).toHaveText('道闸1')
  await app.swipe(100)
  await expect(app.top.getByText('道路', { exact: true })).toBeVisible()
  await app.pressBack()

  await walk(app, '电梯', '商铺货梯')
  await app.tap('立即完善')
  // This lift lacks its device code and can't be completed without it, so the test leaves it and
  // goes on with another one.
  await app.tap('提交')
  await expect(page.getByText('请先输入电梯设备代码')).toBeVisible()
  await app.pressBack()
  await walk(app, '西侧无障碍电梯')
  await expect(app.title).toHaveText('沿河商业街/西侧无障碍电梯')
  await walk(app, '轿厢')
  expect(await inTheHand(app)).toEqual([])
  await card(app, '紧急呼叫').click()
  await expect(app.top.getByText('现场核对紧急呼叫')).toBeVisible()
  await save(app, '较差，立即整改', '无人应答')
  await expect(card(app, '无人应答')).toContainText('较差，立即整改')
  await app.pressBack()
  await expect(app.top.getByText('1 / 3')).toBeVisible()
  await walk(app, '轿厢')
  await card(app, '无人应答').getByLabel('删除').click()
  await expect(page.getByRole('dialog')).toContainText('紧急呼叫确定要删除该查验结果吗？')
  await page.getByRole('dialog').getByText('删除', { exact: true }).click()
  // Deleting removes the result but not the item, whose card offers a new entry again.
  await expect(card(app, '紧急呼叫')).toContainText('录入')
})

test('a score stays if the user corrects only the text, also after a page reload', async ({ app, page }) => {
  // With this project the form asks for a score. The other tests save the same item, "曳引机", with a
  // verdict.
  await app.next({ path: '/eval/assign/info', body: { code: '0000', data: { assignCode: 'XC3002', assignType: 2, evalType: 12 } } })
  await start(app)
  await walk(app, '电梯', '西侧无障碍电梯', '机房')
  await card(app, '曳引机').click()
  const score = app.top.getByRole('textbox', { name: '分数' })
  await expect(score).toHaveValue('0')
  await score.fill('3.5')
  await app.top.getByLabel('问题描述').fill('渗油')
  await app.tap('提交')
  await expect(card(app, '渗油')).toContainText('分数:3.5')
  await card(app, '渗油').click()
  await expect(app.top.getByLabel('问题描述')).toHaveValue('渗油')
  // The reload discards what the form holds in memory. It must get the score back before the next
  // save, or 3.5 would be lost though the user touched only the text.
  await page.reload()
  await app.top.getByLabel('问题描述').fill('轻微渗油')
  await app.tap('提交')
  await expect(page.getByText('修改成功')).toBeVisible()
  // Requests come oldest first: the new result, then its correction.
  const [first, second] = await app.requests(enter)
  expect(first!.body).toMatchObject({ handleCode: '', scoreValue: 3.5, isMultiData: true })
  expect(second!.body).toMatchObject({ handleCode: expect.stringMatching(/./), scoreValue: 3.5, content: '轻微渗油' })
})

/** A colleague edits the text of the lift's result that the app has just sent. Returns the code of the result. */
async function editedByColleague(app: App, content: string): Promise<string> {
  // The app's own first save serves as a template for the colleague's.
  const { body } = (await app.requests(enter))[0]
  const { get, post } = await colleagueOf(app)
  const tree = '/eval/app/point/assigndata/tree'
  // Repeats the app's latest query, so the colleague looks at the same place.
  const { query } = (await app.requests(tree)).pop()!
  const groups = await get<{ subList: { code: string; handleCode: string }[] }[]>(`${tree}?${new URLSearchParams(query)}`)
  // The app's request had no `handleCode` yet, as the server assigns it. The stored result is
  // found by the code of its item instead.
  const { handleCode } = groups.flatMap(({ subList }) => subList).find(({ code }) => code === body.assignDataCode)!
  // The filled `handleCode` makes this an edit of the same result rather than a second one.
  await post(enter, { ...body, handleCode, content })
  return handleCode
}

test("a colleague's addition to the result of an area's lift stays", async ({ app, page }) => {
  await start(app)
  await walk(app, '电梯', '西侧无障碍电梯', '机房')
  await card(app, '曳引机').click()
  await save(app, '良好', '渗油')
  await card(app, '渗油').click()
  // The form must be open before the colleague's edit, so that it still starts from the old text.
  const handleCode = await editedByColleague(app, '渗油\n异响')
  await app.top.getByLabel('问题描述').fill('渗油\n铭牌缺失')
  await app.tap('提交')
  await expect(page.getByText('修改成功')).toBeVisible()
  // Both started from "渗油". The colleague added "异响" and the user "铭牌缺失", so the save must contain
  // all three lines, under the same `handleCode`.
  expect((await app.requests(enter)).pop()!.body).toMatchObject({ handleCode, content: '渗油\n异响\n铭牌缺失' })
})

/** Saves a result whose response gets lost. The look right after it fails, too: only the next tap finds the result. */
async function loseResponse(app: App) {
  await app.next({ path: enter, drop: true })
  // Must cover two loads: if one of them succeeded, the app would find the result before the next
  // tap.
  await app.next({ path: '/eval/app/point/assigndata/tree', drop: true, times: 2 })
  await save(app, '良好', '渗油')
  await app.saidUnanswered()
}

test("a result at an area's lift is stored once, though the response to its save got lost", async ({ app }) => {
  await start(app)
  await walk(app, '电梯', '西侧无障碍电梯', '机房')
  await card(app, '曳引机').click()
  await loseResponse(app)
  await app.tap('提交')
  await expect(card(app, '渗油')).toBeVisible()
  // The second tap finds the stored result equal to the form and sends nothing more.
  expect(await app.requests(enter)).toHaveLength(1)
})

test("a result at an area's lift that a colleague has edited after the lost response isn't stored again without a question", async ({
  app,
}) => {
  await start(app)
  await walk(app, '电梯', '西侧无障碍电梯', '机房')
  await card(app, '曳引机').click()
  await loseResponse(app)
  // The stored text now differs from the form, so the app can't tell whether its own save arrived.
  // It has to ask, as sending again might store a second result.
  await editedByColleague(app, '渗油严重')
  await app.tap('提交')
  await expect(app.page.getByText('上次提交可能已成功，确定再次提交吗？')).toBeVisible()
})

test('a save whose response got lost leaves one result; without a network the form stays as it is', async ({ app, page }) => {
  await start(app)
  await walk(app, '道路与停车', '停车', '道闸')
  await app.tap('新增查验结果')
  // Only the response to the save is lost here. The look after it succeeds, so the card appears
  // without a second tap.
  await app.next({ path: enter, drop: true })
  await save(app, '良好', '抬杆偏慢')
  await expect(card(app, '抬杆偏慢')).toHaveCount(1)
  expect(await app.requests(enter)).toHaveLength(1)

  await app.tap('新增查验结果')
  await app.top.getByLabel('问题描述').fill('遥控失灵')
  // Tells the app that the phone is offline.
  await page.evaluate(() => void (window.phone.network = 'none'))
  await app.tap('提交')
  await expect(page.locator('.toast-layer')).toBeVisible()
  // Offline, a message is enough: the question about a possibly successful save must not appear.
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await page.evaluate(() => void (window.phone.network = 'wifi'))
  // Back online, the same text is saved and must give exactly one card, with nothing left over
  // from the attempt without a network.
  await save(app, '良好', '遥控失灵')
  await expect(card(app, '遥控失灵')).toHaveCount(1)
})
