/*
 * Plays an inspector who records results for public areas, floors and a lift, and checks both the
 * screen and the requests that reach the server. Most of the work lies in the forms: `start` opens
 * a kind of inspection, `choosePlace` and `choosePhoto` fill the form, and a tap on a verdict
 * saves it. `app.next` prepares an answer for a coming request, so it has to stand before the step
 * that sends this request. Changes by other users are direct calls through `colleagueOf`, and the
 * server's record of requests contains them too.
 */
import { colleagueOf } from './colleague'
import { type App, expect, test } from './support'

const inspection = '/pages/workspace/eval'
const enter = '/eval/app/assign/layer/enter'
const namePlace = '/eval/app/publicarea/point/create'

const picture = {
  name: '现场.svg',
  mimeType: 'image/svg+xml',
  buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><rect width="9" height="9"/></svg>'),
}

/**
 * Counts the photos first, so it also works on a form that already has some. The end of `上传中`
 * means only that the upload is over: a test below uses this helper while the server refuses the
 * upload, and the photo stays in the form.
 */
async function choosePhoto(app: App) {
  const before = await app.top.getByAltText('照片').count()
  await app.top.getByLabel('添加照片').click()
  // The wait starts before the tap and is awaited after it. If it started later, the event could
  // fire while nobody listens.
  const chooser = app.page.waitForEvent('filechooser')
  await app.page.getByText('从相册选择').click()
  await (await chooser).setFiles([picture])
  await expect(app.top.getByAltText('照片')).toHaveCount(before + 1)
  await expect(app.top.getByText('上传中')).toHaveCount(0)
}

async function start(app: App, kind: string) {
  await app.login()
  await app.open(`${inspection}/index?code=XC3001`)
  await app.top.getByText('流程查验').click()
  await app.page.getByText(kind, { exact: true }).click()
}

/**
 * Each text narrows the cards further, so `消火栓` and `大堂东侧` together match only a card that
 * contains both. The locator is evaluated anew at each use, so a variable like `added` still works
 * after the card has been edited or deleted.
 */
const card = (app: App, ...texts: string[]) => texts.reduce((cards, hasText) => cards.filter({ hasText }), app.top.locator('.result-card'))

async function choosePlace(app: App, item: string, suffix: string) {
  await app.top.getByText('请选择检查项').click()
  await app.top.getByText(item, { exact: true }).click()
  await app.top.getByText('选择位置', { exact: true }).click()
  for (const name of ['南苑组团', '3幢', '2单元']) await app.page.getByRole('menuitemradio', { name, exact: true }).click()
  await app.top.getByLabel('检查点描述').fill(suffix)
}

test('a public area is inspected at a new place, which is named only once, and corrected there', async ({ app, page }) => {
  await start(app, '公区查验')
  await app.tap('添加公区查验')
  await app.tap('合格')
  await expect(page.getByText('请先选择检查项')).toBeVisible()
  await choosePlace(app, '疏散指示', '非机动车库入口')
  await app.tap('不合格')
  await expect(page.getByText('请上传查验图片')).toBeVisible()
  // The two refused taps must not have created the place on the server. It is created only with a
  // form that is complete.
  expect(await app.requests(namePlace)).toEqual([])
  await app.top.getByLabel('问题描述').fill('指示灯不亮')
  await choosePhoto(app)

  // The place gets its name before the result is saved. The first complete tap therefore creates
  // the place and fails at the result, and the second tap has to reuse the place, which leaves one
  // request to `namePlace`.
  await app.next({ path: enter, status: 500 })
  await app.tap('不合格')
  await expect(page.getByText('服务调用失败')).toBeVisible()
  await expect(app.top.getByLabel('问题描述')).toHaveValue('指示灯不亮')
  await app.tap('不合格')
  await expect(page.getByText('提交成功')).toBeVisible()
  expect(await app.requests(namePlace)).toHaveLength(1)

  const added = card(app, '非机动车库入口')
  await expect(added).toContainText('指示灯不亮')
  await added.getByLabel('编辑').click()
  await expect(app.title).toHaveText('编辑公区查验')
  await app.top.getByLabel('问题描述').fill('指示灯已更换')
  await app.tap('合格')
  await expect(added).toContainText('指示灯已更换')
  await expect(card(app, '非机动车库入口')).toHaveCount(1)
  await added.getByLabel('删除').click()
  await expect(page.getByText('确定要删除【 疏散指示 】吗？')).toBeVisible()
  await app.tap('确定')
  await expect(added).toHaveCount(0)
})

test('the stored result of a place is shown before it is replaced, even if it failed to load at first', async ({ app, page }) => {
  await start(app, '公区查验')
  await app.tap('添加公区查验')
  await choosePlace(app, '消火栓', '大堂东侧')
  await app.top.getByLabel('问题描述').fill('仍未修复')
  await choosePhoto(app)
  await app.next({ path: '/eval/assign/point/assigndata/result', status: 500 })
  await app.tap('不合格')
  await expect(page.getByText('服务调用失败')).toBeVisible()
  await app.tap('不合格')
  await expect(app.top.getByText('查验图片/问题描述已修改,请注意查看!')).toBeVisible()
  // The first tap failed to load the stored result, and the second one loaded and merged it.
  // Neither has saved, because the user must see the merged form before a further tap replaces the
  // stored result.
  expect(await app.requests(enter)).toEqual([])

  // Two stored photos and the user's own one.
  await expect(app.top.getByAltText('照片')).toHaveCount(3)
  await app.tap('不合格')
  await expect(page.getByText('提交成功')).toBeVisible()
  const [sent] = await app.requests(enter)
  expect(sent!.body).toMatchObject({
    pointCode: 'GD0001',
    assignDataCode: 'GQ0101',
    buttonValue: 2,
    content: '消火栓箱门变形，无法完全关闭，箱内水带缺一条。\r\n仍未修复',
  })
  expect(sent!.body).not.toHaveProperty('handleCode')
  await expect(card(app, '消火栓', '大堂东侧')).toHaveCount(1)
})

test("text and photos merged from the result of a place or item don't move on to another place or item", async ({ app }) => {
  await start(app, '公区查验')
  await app.tap('添加公区查验')
  await choosePlace(app, '消火栓', '大堂东侧')
  const remark = app.top.getByLabel('问题描述')
  await remark.fill('仍未修复')
  await choosePhoto(app)
  // `[^]` also matches line breaks, which `.` doesn't. The pattern has no `$`, because the second
  // call finds the user's line with a `。` after it.
  const joined = async () => {
    await app.tap('不合格')
    await expect(remark).toHaveValue(/^消火栓箱门变形[^]*\n仍未修复/)
    await expect(app.top.getByAltText('照片')).toHaveCount(3)
  }
  const left = async (text: string) => {
    await expect(remark).toHaveValue(text)
    await expect(app.top.getByAltText('照片')).toHaveCount(1)
    await expect(app.top.getByText('查验图片/问题描述已修改,请注意查看!')).toHaveCount(0)
  }
  await joined()
  await remark.press('End')
  // Typed into the merged text, not filled in, since `fill` would replace the stored lines too.
  // When the stored part leaves the form, this edit has to stay with the user's own part: `仍未修复`
  // becomes `仍未修复。`.
  await remark.pressSequentially('。')
  await app.top.getByLabel('检查点描述').fill('大堂西侧')
  await left('仍未修复。')
  await app.top.getByLabel('检查点描述').fill('大堂东侧')
  await joined()
  await app.top.getByText('消火栓', { exact: true }).click()
  await app.top.getByText('疏散指示', { exact: true }).click()
  await left('仍未修复。')
  await app.tap('不合格')
  await expect.poll(() => app.requests(enter)).toHaveLength(1)
  // `[{}]` matches a list of exactly one image with whatever fields, so the two stored photos
  // haven't been sent along.
  expect((await app.requests(enter))[0].body).toMatchObject({ content: '仍未修复。', images: [{}] })
})

test('a result that a colleague saves at the place between two attempts is shown before it is replaced', async ({ app, page }) => {
  await start(app, '公区查验')
  await app.tap('添加公区查验')
  await choosePlace(app, '疏散指示', '非机动车库入口')
  await app.top.getByLabel('问题描述').fill('指示灯不亮')
  // The photo goes up with the first save.
  await app.next({ path: '/oss/upload', status: 503, times: 2 })
  await choosePhoto(app)
  await app.next({ path: enter, code: '1001', msg: '查验服务繁忙' })
  await app.tap('不合格')
  await expect(page.getByText('查验服务繁忙')).toBeVisible()
  // The refused request still tells which place and item the form stands for. The colleague's
  // request reuses these fields, and so saves at the same place.
  const [refused] = await app.requests(enter)
  await (await colleagueOf(app)).post(enter, { ...refused!.body, content: '面板缺失', images: [] })
  await app.tap('不合格')
  await expect(app.top.getByLabel('问题描述')).toHaveValue(/^面板缺失\s+指示灯不亮$/)

  // A line that the user has deleted stays deleted, even if a colleague adds another line.
  await app.top.getByLabel('问题描述').fill('指示灯不亮')
  await (await colleagueOf(app)).post(enter, { ...refused!.body, content: '面板缺失\n螺丝松动', images: [] })
  await app.tap('不合格')
  // The form was last shown `面板缺失`. Compared with that, the user has removed this line and the
  // colleague has added `螺丝松动`, so only the added line joins the user's text.
  await expect(app.top.getByLabel('问题描述')).toHaveValue('指示灯不亮\n螺丝松动')

  // The user has rewritten a line whose save is pending. The old line doesn't return together with a colleague's line.
  await app.next({ path: enter, drop: true })
  await app.tap('不合格')
  await app.saidUnanswered()
  // The server has stored `指示灯不亮` and `螺丝松动`, but the app doesn't know this. The body has to be
  // read before the colleague's request, which would otherwise be the last one on record.
  const lost = (await app.requests(enter)).pop()!.body
  await (await colleagueOf(app)).post(enter, { ...lost, content: `${lost.content}\n灯罩发黄` })
  await app.top.getByLabel('问题描述').fill('指示灯已拆除\n螺丝松动')
  await app.tap('不合格')
  await expect(app.top.getByLabel('问题描述')).toHaveValue('指示灯已拆除\n螺丝松动\n灯罩发黄')

  // Text that this form itself has saved needs no notice.
  await app.next({ path: enter, drop: true })
  await app.tap('不合格')
  await expect(page.getByText('网络异常，请检查网络后重试')).toBeVisible()
  await app.top.getByLabel('问题描述').fill('面板缺失，指示灯不亮')
  await app.tap('不合格')
  await expect(page.getByText('提交成功')).toBeVisible()
  expect((await app.requests(enter)).pop()!.body).toMatchObject({ content: '面板缺失，指示灯不亮', images: [{}] })
})

test('if the server refuses to show the stored result of a place, the second tap saves', async ({ app, page }) => {
  await start(app, '公区查验')
  await app.tap('添加公区查验')
  await choosePlace(app, '疏散指示', '非机动车库入口')
  await choosePhoto(app)
  // Nine refusals also cover the second tap, should it ask again. A failure with status 500, as in
  // a test above, makes the user wait for the stored result, but a refusal by code must not block
  // the save for good.
  await app.next({ path: '/eval/assign/point/assigndata/result', code: '1001', msg: '无权查看', times: 9 })
  await app.tap('不合格')
  await expect(page.getByText('无权查看')).toBeVisible()
  await app.tap('不合格')
  await expect(page.getByText('提交成功')).toBeVisible()
})

test('a floor is reached through its building, and its items keep their unchanged data', async ({ app }) => {
  await start(app, '楼层查验')
  // Each tap goes one level down, and the way back from a unit leads to its building, where
  // another unit can be chosen.
  for (const name of ['南苑组团', '3幢', '1单元']) await app.tap(name)
  await app.pressBack()
  await app.tap('2单元')
  await app.pressBack()
  await app.tap('1单元')
  await app.tap('1层')
  await expect(app.top.getByText('南苑组团/3幢/1单元/1层')).toBeVisible()
  await expect(app.top.getByText('(3/7)')).toBeVisible()
  // The project no longer has the button with which this result was recorded.
  await expect(card(app, '喷淋泵').locator('.result-card__verdict')).toHaveText('')

  await app.next({ path: '/eval/app/point/assigndata/list', status: 500 })
  await card(app, '手动报警按钮').getByLabel('编辑').click()
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  // Without the stored data there is no verdict to tap, so a save can't replace photos and text
  // that the form has never loaded.
  await expect(app.top.getByRole('button', { name: '合格', exact: true })).toHaveCount(0)
  await app.tap('重新加载')
  await expect(app.top.getByAltText('照片')).toHaveCount(6)
  await app.tap('合格')
  await expect(card(app, '手动报警按钮').locator('.result-card__verdict')).toHaveText('合格')
  await expect(card(app, '手动报警按钮')).toContainText('手动报警按钮面板缺失。')

  await card(app, '末端试水装置').click()
  await app.tap('不合格')
  // Two items have been saved, but the count rises only from 3 to 4: a new verdict on an item that
  // already has a result doesn't count again.
  await expect(app.top.getByText('(4/7)')).toBeVisible()

  await app.top.getByText('南苑组团/3幢/1单元/1层').click()
  await app.page.getByRole('menuitemradio', { name: '2层' }).click()
  await expect(app.top.getByText('(0/7)')).toBeVisible()
})

test('the code on a result opens it, whatever the kind of inspection', async ({ app, page }) => {
  await app.login()
  await app.open(`${inspection}/resultEdit?assignQrCode=CY0001`)
  await expect(app.title).toHaveText('3幢/2单元/2号电梯')
  await expect(app.top.getByLabel('问题描述')).toHaveValue('机房通风良好，照明正常。')

  const at = { assignCode: 'XC3001', assignDataCode: 'DT0101', pointCode: 'DT0102' }
  await (await colleagueOf(app)).post(enter, { ...at, content: '机房通风良好，照明正常。\n门锁已换。', buttonValue: 1, scoreValue: 0 })
  await app.top.getByLabel('问题描述').fill('机房通风良好，照明正常。\n灭火器过期。')
  await app.tap('不合格')
  await expect(page.getByText('提交成功')).toBeVisible()
  // Both sides added a line to the same first line, and the request holds all three. Here a single
  // tap merges and saves, while the form for public areas shows the merged text first.
  expect((await app.requests(enter)).pop()!.body).toMatchObject({ content: '机房通风良好，照明正常。\n门锁已换。\n灭火器过期。' })

  await app.open(`${inspection}/resultEdit?assignQrCode=CY0001`)
  await expect(app.title).toHaveText('3幢/2单元/2号电梯')
  await app.open(`${inspection}/resultEdit?assignQrCode=nothing`)
  // The message may be on the page more than once, and Playwright refuses an expectation of
  // visibility for several matches, hence `first()`.
  await expect(page.getByText('二维码无效').first()).toBeVisible()
  // The invalid code leaves the user on the page that was open before.
  await expect(app.title).toHaveText('3幢/2单元/2号电梯')
})

test('a long summary is saved, survives a phone call, and can be found again', async ({ app, page }) => {
  const long = Array.from({ length: 300 }, (_line, index) => `${index + 1}. 轿厢照明完好，紧急呼叫应答及时。`).join('\n')
  const address = `${inspection}/pat/lift/liftSummaryPage?key=XC3001&code=DT0102&title=2号电梯`
  await app.login()
  await app.open(address)
  await expect(app.title).toHaveText('2号电梯汇总')
  const text = app.top.getByLabel('汇总内容')
  await app.tap('保存')
  await expect(page.getByText('请先输入汇总内容')).toBeVisible()
  await app.tap('重置')
  await app.tap('确认')
  await expect(text).toHaveValue(/通风与照明：机房通风良好/)

  await text.fill(long)
  await page.evaluate(() => void (window.phone.away = true))
  await page.evaluate(() => void (window.phone.away = false))
  await expect(text).toHaveValue(long)
  await app.tap('保存')
  // The first tap on `保存` only asks how to save. Going back closes that question and must send
  // nothing.
  await app.pressBack()
  expect(await app.requests('/eval/assign/point/gathercontent/update')).toEqual([])
  // The summary goes out in the address, and some gateways refuse long addresses.
  await app.next({ path: '/eval/assign/point/gathercontent/update', status: 414 })
  await app.tap('保存')
  await app.tap('仅保存')
  await expect(page.getByText('内容过长，请删减后重试')).toBeVisible()
  await app.tap('保存')
  await app.tap('仅保存')
  await expect(page.getByText('已完成', { exact: true })).toBeVisible()
  const [sent] = await app.requests('/eval/assign/point/gathercontent/update')
  expect(sent!.query).toMatchObject({ isFinish: 'false', content: long })
  await expect.poll(() => app.route()).not.toContain('liftSummaryPage')

  await app.open(address)
  await expect(app.top.getByText('300. 轿厢照明完好')).toBeVisible()
  await expect(app.top.getByText('汇总人: ')).toBeVisible()
  // A stored summary opens as plain text. The box exists only after `编辑`.
  await expect(text).toHaveCount(0)
  await app.tap('编辑')
  await expect(text).toHaveValue(long)

  // After "取消" the unsaved text doesn't show as stored, and stays for the next "编辑".
  await text.fill('轿厢异响')
  await app.tap('取消')
  await expect(app.top.getByText('300. 轿厢照明完好')).toBeVisible()
  await expect(app.top.getByText('轿厢异响')).toHaveCount(0)
  await app.tap('编辑')
  await expect(text).toHaveValue('轿厢异响')
})
