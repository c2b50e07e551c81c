/*
 * Adds and edits assets under supervision through the browser, and checks the messages on the page
 * as well as the bodies that reach the server. The tests first store a project, then open the form
 * by an address whose parameters decide between adding and editing. Responses queued with `next`
 * are used up in order, so a failure must be queued before the tap that causes the request. A held
 * response stays pending until `release`, which gives a test time to type or tap during a request.
 */
import { habits } from './habits'
import { inTheHand } from './inTheHand'
import { type App, expect, test } from './support'

const supervision = '/pages/workspace/monitor/supervision'
const form = `${supervision}/add-point/index`
const added = `${form}?itemCode=WLM&formCode=ZCBWLM`
/**
 * Editing takes the code of the asset but no form code, which the page has to get from the stored
 * results.
 */
const edited = `${form}?mode=edit&itemCode=WLM&assetCode=WLM01`
const ticket = '/eval/supervision/form/ticket'
const results = '/eval/supervision/item/results'
const submit = '/eval/supervision/item/form/submit'

/** Logs in and stores the project to which assets are added, as the project's order would. */
async function openProject(app: App) {
  await app.login()
  await app.page.evaluate(() => localStorage.setItem('corvane:workspaceSupervisionProjectInfo', JSON.stringify({ assignCode: 'JL3001' })))
}

habits('assets under supervision', { pages: [added] })

/** Returns the sent items, each as its code and its answer. */
const sent = (body: Record<string, unknown>) =>
  (body.dimensionFormDataList as { formItemDataList: { formItemCode: string; fieldValue: string }[] }[]).flatMap(({ formItemDataList }) =>
    formItemDataList.map(({ formItemCode, fieldValue }) => `${formItemCode}=${fieldValue}`),
  )

/**
 * The exact match matters: a copied row is called "养护记录2", and a loose search for "养护记录" would
 * find both rows.
 */
const row = (app: App, name: string) => app.top.getByRole('region', { name, exact: true })

test('an asset is added, and its supervision leads to a finding', async ({ app, page }) => {
  await openProject(app)
  await app.open(added)
  await expect(app.title).toHaveText('添加资产')
  await app.tap('保存')
  await expect(page.getByText('请选择监理信息表单')).toBeVisible()
  // A failed request leaves the picker empty, and confirming without a choice only gives a
  // message. Opening the picker again after going back requests the list anew.
  await app.next({ path: '/eval/supervision/item/forms/list', status: 503 })
  await app.top.getByRole('button', { name: '监理信息表单' }).click()
  await expect(page.getByText('暂无数据')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('status')).toHaveText('请选择')
  await app.pressBack()
  await app.top.getByRole('button', { name: '监理信息表单' }).click()
  await expect(page.getByRole('heading', { name: '选择监理信息表单' })).toBeVisible()
  await page.getByRole('radio', { name: '设施设备监理表' }).click()
  await app.pressBack()
  // The first form is chosen once the forms have loaded. A tap on another form counts only after a confirmation.
  await expect(app.top.getByRole('button', { name: '监理信息表单' })).toContainText('外墙与屋面监理表')

  await app.tap('保存')
  await expect(page.getByText('资产名称必填')).toBeVisible()
  await app.top.getByLabel('资产名称').fill('9幢南立面外墙')
  // The number is sent as it was typed: the body below holds "007.50", not 7.5.
  await app.top.getByLabel('数量').fill('007.50')
  await app.top.getByRole('radio', { name: '外包养护' }).click()
  await app.tap('保存')
  // The contractor is required only while outsourced upkeep is chosen. Choosing the other answer
  // removes the field, and its typed text is sent as an empty value, "ZC06=".
  await expect(page.getByText('外包单位必填')).toBeVisible()
  await app.top.getByLabel('外包单位').fill('广厦养护')
  await app.top.getByRole('radio', { name: '物业自管' }).click()
  await expect(app.top.getByLabel('外包单位')).toHaveCount(0)
  // The third tick exceeds the limit of two and is refused, so the answer stays ["1","2"].
  for (const standard of ['国家标准', '地方标准', '企业标准']) await app.top.getByRole('checkbox', { name: standard }).click()
  await expect(page.getByText('最多选择2项')).toBeVisible()
  await row(app, '养护记录').getByLabel('内容').fill('补漆')
  await row(app, '养护记录').getByRole('button', { name: '复制' }).click()
  // The copy starts with the text of the first row. Once emptied, it is left out of the request,
  // whose table then has a single row.
  await row(app, '养护记录2').getByLabel('内容').fill('')

  await app.next({ path: submit, hold: true })
  // The held response keeps the page open for the second click. `force` skips the checks that
  // would otherwise wait until the button can be clicked.
  await app.top.getByRole('button', { name: '保存' }).dblclick({ force: true })
  await expect.poll(async () => (await app.requests(submit)).length).toBe(1)
  await app.release()
  await expect(page.getByText('已保存')).toBeVisible()
  await expect.poll(() => app.route()).not.toContain('add-point')
  // The rest of the array takes any request beyond the first, so a late duplicate would show up
  // here even though the poll has already passed.
  const [{ body }, ...more] = await app.requests(submit)
  expect(more).toEqual([])
  expect(body).toMatchObject({ projectCode: 'JL3001', formCode: 'ZCBWLM', supervisionFormCode: 'JLB01', cycleCode: '' })
  // A new asset has no code yet. Sending one would mean a change, as in the test of the lost
  // response.
  expect(body).not.toHaveProperty('itemCode')
  expect(sent(body)).toEqual([
    'ZC01=9幢南立面外墙',
    'ZC04=007.50',
    'ZC05=1',
    'ZC06=',
    'ZL01=["1","2"]',
    'ZL04=[[{"formItemCode":"ZL12","fieldValue":"补漆","status":2}]]',
  ])

  // WLM07 is the code the server has given to the asset just added.
  await app.open(`${supervision}/task/index?itemCode=WLM07&formCode=JLB01&dimensionCode=MC-WLM07`)
  await app.top.getByRole('radio', { name: '开裂渗水' }).click()
  await app.top.getByRole('switch', { name: '外墙面层状况需整改' }).click()
  await app.top.getByLabel('裂缝长度').fill('2')
  await app.tap('下一条')
  // A wall without hollow spots leaves their table empty.
  await expect(app.top.getByLabel('位置')).toBeVisible()
  await app.tap('下一条')
  await expect(app.top.getByRole('heading', { level: 2 })).toHaveText('04、整改安排')
  await expect(app.top.locator('.progress-figures')).toContainText('需整改1')
  // Opening the task again reads the finding from the server, which shows that it was stored and
  // not merely kept on the page.
  await app.open(`${supervision}/task/index?itemCode=WLM07&formCode=JLB01&dimensionCode=MC-WLM07`)
  await expect(app.top.getByRole('switch', { name: '外墙面层状况需整改' })).toBeChecked()
})

test('a changed asset first shows its stored values, and only the items of its form are sent', async ({ app, page }) => {
  await openProject(app)
  await page.setViewportSize({ width: 360, height: 640 })
  await app.open(edited)
  await expect(app.title).toHaveText('编辑资产')
  const name = app.top.getByLabel('资产名称')
  await expect(name).toHaveValue('3幢南立面外墙')
  await expect(app.top.getByRole('checkbox', { name: '国家标准' })).toBeChecked()
  await expect(app.top.getByAltText('照片')).toHaveCount(1)
  await expect(row(app, '养护记录').getByLabel('内容')).toHaveValue('全面检查，清理并补漆')
  expect(await inTheHand(app)).toEqual([])

  await app.top.getByRole('button', { name: '监理信息表单' }).click()
  await page.getByRole('radio', { name: '设施设备监理表' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // The two responses serve two taps: the first save is refused, the second stays pending while
  // the name is typed again.
  await app.next({ path: submit, code: '9999', msg: '服务繁忙' })
  await app.next({ path: submit, hold: true })
  await name.fill('3幢南立面')
  await app.tap('保存')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  await app.tap('保存')
  await expect.poll(async () => (await app.requests(submit)).length).toBe(2)
  // The next tap saves the text that is typed during the request.
  await name.fill('3幢南立面（含连廊）')
  await app.release()
  // The page stays open after this save, because the name no longer matches what was sent. Only
  // the third save, with nothing typed since, closes it.
  await expect(page.getByText('已保存')).toBeVisible()
  await app.tap('保存')
  await expect.poll(() => app.route()).not.toContain('add-point')
  const bodies = (await app.requests(submit)).map(({ body }) => body)
  // The name is the first item of the form, so index 0 picks "ZC01=…" from each body. The asset
  // code and the new form code must be the same in all three.
  expect(bodies.map((body) => [body.itemCode, body.supervisionFormCode, sent(body)[0]])).toEqual([
    ['WLM01', 'JLB02', 'ZC01=3幢南立面'],
    ['WLM01', 'JLB02', 'ZC01=3幢南立面'],
    ['WLM01', 'JLB02', 'ZC01=3幢南立面（含连廊）'],
  ])

  await app.open(edited)
  await expect(name).toHaveValue('3幢南立面（含连廊）')
  await expect(app.top.getByRole('button', { name: '监理信息表单' })).toContainText('设施设备监理表')
})

test('a new asset whose response got lost is changed, not added a second time', async ({ app, page }) => {
  await openProject(app)
  await app.open(added)
  await app.top.getByRole('button', { name: '监理信息表单' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  const name = app.top.getByLabel('资产名称')
  await name.fill('9幢南立面')
  // The server stores the asset, but the page never hears of it. With two lookups in the list lost
  // as well, the page can't learn the new code during the first save and reports the network.
  await app.next({ path: submit, drop: true })
  await app.next({ path: '/eval/supervision/item/list', drop: true, times: 2 })
  await app.tap('保存')
  await expect(page.getByText(/^网络/)).toBeVisible()
  await name.fill('9幢南立面外墙')
  await app.tap('保存')
  await expect.poll(() => app.route()).not.toContain('add-point')
  // The first body has no code. The second carries WLM07, so the retry changes the asset that the
  // lost request had added.
  expect((await app.requests(submit)).map(({ body }) => [body.itemCode, sent(body)[0]])).toEqual([
    [undefined, 'ZC01=9幢南立面'],
    ['WLM07', 'ZC01=9幢南立面外墙'],
  ])
})

test("without its form or its stored values an asset can't be saved, and a message names a missing code", async ({ app, page }) => {
  await openProject(app)
  // Either of the two requests alone is enough to block the form. Each failure is used up by the
  // first load, so the reload succeeds.
  for (const path of [results, ticket]) {
    await app.next({ path, status: 503 })
    await app.open(edited)
    await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
    await expect(app.top.getByRole('button', { name: '保存' })).toHaveCount(0)
    await app.tap('重新加载')
    await expect(app.top.getByLabel('资产名称')).toHaveValue('3幢南立面外墙')
  }

  // A page that lacks a code closes itself after its message, which brings the number of open
  // pages back to this one.
  const before = (await app.pages()).length
  for (const [address, said] of [
    [form, '缺少分类编码'],
    [`${form}?itemCode=WLM`, '缺少资产表单编码'],
    [`${form}?itemCode=WLM&mode=edit`, '缺少资产编码'],
  ]) {
    await app.open(address)
    await expect(page.getByText(said)).toBeVisible()
    await expect.poll(async () => (await app.pages()).length).toBe(before)
  }
  // The address for editing has no form code, so empty results leave the page without one.
  await app.next({ path: results, body: { code: '0000', data: null } })
  await app.open(edited)
  await expect(page.getByText('未获取到资产表单编码')).toBeVisible()
  await expect.poll(async () => (await app.pages()).length).toBe(before)

  await page.evaluate(() => localStorage.removeItem('corvane:workspaceSupervisionProjectInfo'))
  await app.open(added)
  await expect(page.getByText('缺少项目编码')).toBeVisible()
  // Waiting until the first message is gone ensures that the next check sees a new message, raised
  // by the tap.
  await expect(page.getByText('缺少项目编码')).toHaveCount(0)
  await app.tap('保存')
  await expect(page.getByText('缺少项目编码')).toBeVisible()
  expect(await app.requests(submit)).toEqual([])
})

test('an asset gets photos and documents', async ({ app, page }) => {
  await openProject(app)
  await app.open(edited)
  const choose = async (open: () => Promise<unknown>, name: string, mimeType: string, text = '内容') => {
    // The wait has to begin before the tap that opens the chooser, or the event could pass
    // unnoticed.
    const chooser = page.waitForEvent('filechooser')
    await open()
    await (await chooser).setFiles({ name, mimeType, buffer: Buffer.from(text) })
  }
  const paper = app.top.getByRole('button', { name: '上传文件' })
  await choose(() => paper.click(), '说明.txt', 'text/plain')
  await expect(page.getByText('仅支持pdf、docx')).toBeVisible()
  // The ending is compared without regard to case: "PDF" is accepted although the message lists
  // "pdf".
  await choose(() => paper.click(), '说明书.PDF', 'application/pdf')
  await expect(app.top.getByText('说明书.PDF')).toBeVisible()

  await app.next({ path: '/oss/upload', hold: true })
  await app.top.getByLabel('添加照片').click()
  await choose(
    () => page.getByText('从相册选择').click(),
    '外墙.svg',
    'image/svg+xml',
    '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><rect width="9" height="9"/></svg>',
  )
  await expect(app.top.getByText('上传中')).toBeVisible()
  // Saving is refused until the upload ends, since the photo has no address to send before then.
  await app.tap('保存')
  await expect(page.getByText('有文件上传中，请稍候')).toBeVisible()
  await app.release()
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await app.tap('保存')
  await expect(page.getByText('已保存')).toBeVisible()
  const [{ body }] = await app.requests(submit)
  // Cuts the code and the equals sign off the item and parses the rest: for "ZL03=[…]" the slice
  // starts at index 5.
  const filesOf = (code: string) =>
    JSON.parse(
      sent(body)
        .find((item) => item.startsWith(code))!
        .slice(code.length + 1),
    ) as { title: string; url: string }[]
  expect(filesOf('ZL03')).toMatchObject([
    { title: '说明书.PDF', url: expect.stringMatching(/\/date\/\d{6}\/0\/eval\/JL3001\/asset\/files\//) },
  ])
  // The stored photo comes first and lies in another folder; the new one follows in the folder of
  // the project.
  expect(filesOf('ZL02').map(({ url }) => url.includes('/0/eval/JL3001/asset/images/'))).toEqual([false, true])
})
