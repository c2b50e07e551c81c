/*
 * Drives the inspection pages under eval/pat: findings are combined into results, results are
 * merged with what the server has stored, and forms survive failed requests. `open`, `tidy` and
 * `record` bring the app to a starting point, `pick` and `addPhoto` fill in the form, and `stored`
 * asks the server itself, past the page. The tests set up a failure with `app.next` before the tap
 * that meets it. Their expected texts and counts build on the data the server starts with, such as
 * the two results in `atFirst`.
 */
import { colleagueOf } from './colleague'
import { habits } from './habits'
import { inTheHand } from './inTheHand'
import { type App, expect, test } from './support'

const enter = '/eval/app/assign/layer/enter'
/**
 * After a lost response the app looks here for the result it tried to save. Tests that want to
 * leave the outcome unknown therefore let this request fail as well.
 */
const list = '/eval/assign/data/point/result/list'
const folder = '/pages/workspace/eval/pat'
const hub = `${folder}/index?code=XC3001&id=3001&name=锦绣江南花园三期&title=消防系统&assignDataCode=XF`
const results = `${folder}/checkItemDetail?code=XC3001&id=3001&assignDataCode=ZL0101&title=竣工图&dataType=2`
const summary = `${folder}/gatherDetail?code=XC3001&assignDataCode=GD&title=供配电`

habits('tidying', {
  pages: [hub, results, summary, `${folder}/settings?code=XC3001`, `${folder}/settingsDetail?assignCode=XC3001&assignDataCode=ZN`],
  loads: [
    [results, '/eval/assign/data/point/result/list', '图纸移交清单'],
    [summary, '/eval/assign/data/gathercontent/detail', '柴油发电机'],
  ],
})

/**
 * An empty text filters nothing, so `finding(app, '')` means all findings. `result` below works
 * the same way.
 */
const finding = (app: App, text: string) => app.top.locator('.finding').filter({ hasText: text })
const result = (app: App, text: string) => app.top.locator('.result-card').filter({ hasText: text })
const description = (app: App) => app.top.getByLabel('问题描述')
const photos = (app: App) => app.top.getByAltText('照片')

async function open(app: App) {
  await app.login()
  await app.open(hub)
  await expect(app.top.getByText('喷淋')).toBeVisible()
  // Returns only when no request is under way, so that a response prepared by a test afterwards
  // meets the request it is meant for.
  await app.allLoaded()
}

/** Opens the form for two findings of 消防系统, with three photos. */
async function tidy(app: App) {
  await open(app)
  await app.top.getByRole('tab', { name: '草稿箱' }).click()
  for (const text of ['花箱挡住', '14:21']) await finding(app, text).getByRole('checkbox').click()
  await app.tap('整理')
  await expect(photos(app)).toHaveCount(3)
}

async function pick(app: App, field: string, way: string) {
  await app.top.getByText(field, { exact: true }).click()
  await app.page.getByPlaceholder('请输入搜索').fill(way)
  await app.tap(way)
}

async function addPhoto(app: App) {
  const before = await photos(app).count()
  await app.top.getByLabel('添加照片').click()
  // The wait must start before the click and without `await`, or the event could pass before
  // anyone listens.
  const chooser = app.page.waitForEvent('filechooser')
  await app.page.getByText('从相册选择').click()
  await (
    await chooser
  ).setFiles([
    { name: '一.svg', mimeType: 'image/svg+xml', buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>') },
  ])
  await expect(photos(app)).toHaveCount(before + 1)
  // The note also goes away when an upload fails, so this tells that the upload has ended, not
  // that the server has the photo.
  await expect(app.top.getByText('上传中')).toHaveCount(0)
}

/** Returns the results of 烟感探测器 on the server: place, text and number of photos. */
async function stored(app: App) {
  const address = '/eval/assign/data/point/result/list?assignCode=XC3001&communityId=3001&assignDataCode=XF0101&pageNo=1&pageSize=20'
  const { data } = await (await fetch(app.server + address, { headers: { 'X-Token': await app.stored('token') } })).json()
  // Each result becomes one string: a result at 1层 with two photos starts with the place and ends
  // in ' 2', one without a place starts with a space, and no photos count as 0. Sorting makes the
  // order independent of the server's.
  return data.data
    .map(
      ({ pointName, content, imageLst }: { pointName: string | null; content: string; imageLst: object[] | null }) =>
        `${pointName ?? ''} ${content} ${imageLst?.length ?? 0}`,
    )
    .sort()
}

const atFirst = ['1层 5幢大堂烟感被防尘罩封住，未拆除。 2', '1层 烟感报警测试正常，主机显示位置与现场一致。 1']
/**
 * The leading space stands for the empty place and sorts this entry before those of `atFirst`. The
 * 3 at the end counts the photos of the two findings, and `&` and `#` show that special characters
 * survive the way to the server.
 */
const tidied = ' 商铺A&B#1 门前消火栓被花箱挡住，箱门只能开到一半。 3'

test('several findings are combined into a single result', async ({ app, page }) => {
  await page.setViewportSize({ width: 360, height: 640 })
  await tidy(app)
  expect(await inTheHand(app)).toEqual([])
  await app.tap('不合格')
  await expect(page.getByText('请先选择检查项', { exact: true })).toBeVisible()
  await pick(app, '检查项', '报警/烟感探测器')
  // The way back would drop the chosen check item.
  await app.pressBack()
  await page.getByRole('dialog').filter({ hasText: '您还未保存是否直接退出？' }).getByText('取消').click()
  await app.tap('不合格')
  await expect(page.getByText('整理成功')).toBeVisible()
  await expect(finding(app, '喷淋头')).toBeVisible()
  await expect(finding(app, '花箱挡住')).toHaveCount(0)
  expect(await stored(app)).toEqual([tidied, ...atFirst])
})

/** Opens the form for a result of 烟感探测器, with reference points. */
async function record(app: App) {
  await open(app)
  await app.tap('设置')
  await app.top.locator('.van-cell').filter({ hasText: '消防系统' }).click()
  await app.top.getByRole('switch').click()
  await app.pressBack()
  await expect(app.top.getByText('到楼层')).toBeVisible()
  await app.pressBack()
  await app.top.getByText('报警').click()
  await app.top.getByText('烟感探测器').click()
  await expect(result(app, '防尘罩')).toBeVisible()
  await app.tap('新增查验结果')
  await expect(app.top.getByText('楼层结构/到楼层')).toBeVisible()
}

test('after a change from place A to B and back, the result contains the stored data of A once, with the typed text', async ({
  app,
  page,
}) => {
  await record(app)
  await description(app).fill('复查：')

  const [a, b] = ['南苑组团/3幢/1单元/1层', '南苑组团/5幢/1单元/1层']
  const atA = '复查：\n烟感报警测试正常，主机显示位置与现场一致。'
  await pick(app, '参照物', a)
  await expect(page.getByText('查验图片/问题描述已补充,请注意查看!')).toBeVisible()
  await expect(description(app)).toHaveValue(atA)
  await pick(app, '参照物', b)
  await expect(description(app)).toHaveValue('复查：\n5幢大堂烟感被防尘罩封住，未拆除。')
  // The 2 photos are those of the result at B. The 1 from A must have gone together with its text,
  // or there would be 3.
  await expect(photos(app)).toHaveCount(2)
  await expect(app.top.getByLabel('删除无法正常使用')).toBeVisible()
  await pick(app, '参照物', a)
  await expect(description(app)).toHaveValue(atA)
  await expect(photos(app)).toHaveCount(1)
  await expect(app.top.getByLabel('删除无法正常使用')).toHaveCount(0)

  // The form keeps the user's shortened text.
  await description(app).fill('复查：一致。')
  await pick(app, '参照物', b)
  await expect(photos(app)).toHaveCount(2)
  await pick(app, '参照物', a)
  await expect(photos(app)).toHaveCount(1)
  // Coming back to A brings its stored photo again but not its stored text, since the user has
  // already edited that text here.
  await expect(description(app)).toHaveValue('复查：一致。')
  await app.tap('合格')
  await expect(result(app, '复查')).toContainText('3幢/1单元/1层')
  // The save replaced the stored result of A instead of adding a third one, so B's entry stays as
  // it was and A's still has 1 photo.
  expect(await stored(app)).toEqual([atFirst[0], '1层 复查：一致。 1'])
})

test("a colleague's result at the same place is merged before the save, but the form's own saved result isn't merged again", async ({
  app,
  page,
}) => {
  const look = '/eval/assign/point/assigndata/result'
  await record(app)
  await pick(app, '参照物', '南苑组团/3幢/2单元/1层')
  await description(app).fill('面板松动')
  await addPhoto(app)
  // The form has to look at the place while it's still empty. If the colleague's result came
  // first, the form would show it at once and the merge before the save would go untested.
  await expect.poll(() => app.requests(look)).toHaveLength(1)
  const { query } = (await app.requests(look))[0]
  // The copied `query` puts the result at the same place, and the empty `handleCode` makes it a
  // new one.
  await (await colleagueOf(app)).post(enter, { ...query, content: '电池盖缺失', images: [], buttonValue: 2, scoreValue: 0, handleCode: '' })

  await app.next({ path: look, status: 503, times: 2 })
  await app.tap('不合格')
  await expect(page.getByText('未能获取最新信息，本次操作未提交，请重试')).toBeVisible()
  await page.getByRole('dialog').getByText('取消').click()
  // The look works again and finds the colleague's text, so the form adds it and stops for the
  // user to read. The one request to `enter` so far is the colleague's.
  await app.tap('不合格')
  await expect(app.top.getByText('查验图片/问题描述已修改,请注意查看!')).toBeVisible()
  await expect(description(app)).toHaveValue('面板松动\n电池盖缺失')
  expect(await app.requests(enter)).toHaveLength(1)

  await app.next({ path: enter, drop: true })
  await app.next({ path: list, status: 503, times: 2 })
  await app.tap('不合格')
  await page.getByRole('dialog').getByText('取消').click()
  // After a change to another place and back, the form shows the same text again.
  await pick(app, '参照物', '南苑组团/5幢/1单元/1层')
  await expect(description(app)).toHaveValue(/^面板松动\n5幢/)
  await pick(app, '参照物', '南苑组团/3幢/2单元/1层')
  await expect(description(app)).toHaveValue('面板松动\n电池盖缺失')
  await app.tap('不合格')
  await expect(page.getByText('整理成功')).toBeVisible()
  // The text occurs once although the server had the form's own result since the lost response.
  // Merged again, its lines would appear twice.
  expect(await stored(app)).toEqual([...atFirst, '1层 面板松动\n电池盖缺失 1'])
})

test('an issue that a colleague adds to a result with the same photos is shown before the result is replaced', async ({ app }) => {
  const look = '/eval/assign/point/assigndata/result'
  await record(app)
  await pick(app, '参照物', '南苑组团/3幢/2单元/1层')
  await addPhoto(app)
  await expect.poll(() => app.requests(look)).toHaveLength(1)
  const { query } = (await app.requests(look))[0]
  const colleague = await colleagueOf(app)
  const own = { ...query, content: '电池盖缺失', buttonValue: 2, scoreValue: 0 }
  await colleague.post(enter, { ...own, images: [{ url: '/oss/group1/demo-lift-door.svg' }], handleCode: '' })
  await app.tap('不合格')
  await expect(description(app)).toHaveValue('电池盖缺失')
  await description(app).fill('电池盖松动')

  // The colleague reads the code and photos of the stored result, so that the next request changes
  // this result and leaves its photos alone. Only the text and the issue differ.
  const { code: handleCode, imageLst } = await colleague.get<{ code: string; imageLst: object[] }>(`${look}?${new URLSearchParams(query)}`)
  await colleague.post(enter, { ...own, content: '电池盖缺失\n面板发黄', images: imageLst, handleCode, issueLst: ['XF0101-2-1'] })
  await app.tap('不合格')
  // The pattern takes the labels that start with 删除 except those for photos, which leaves the
  // button of the one new issue.
  await expect(app.top.getByLabel(/^删除(?!照片)/)).toHaveCount(1)
  await expect(description(app)).toHaveValue('电池盖松动\n面板发黄')
  // Both requests are the colleague's: each of the two taps stopped to show news and sent nothing.
  expect(await app.requests(enter)).toHaveLength(2)
})

test('an issue that the office has added since the houses were opened can be chosen for a result', async ({ app, page }) => {
  await app.login()
  // This page comes first so that the issues have been loaded once. The changed tree is prepared
  // after that, so the new issue can only show if the app asks again.
  await app.open(`${folder}/house/addrBasicPage?code=XC3001&id=3001&name=锦绣江南花园三期`)
  await app.allLoaded()
  const issues = [{ issueId: 'N', name: '外观', subNodes: [{ issueId: 'N1', name: '电池盖缺失', leaf: true }] }]
  await app.next({ path: '/eval/issues/assign/tree', body: { code: '0000', data: [{ assignDataCode: 'XF0101', issues }] }, times: 2 })
  await app.open(hub)
  await app.top.getByText('报警').click()
  await app.top.getByText('烟感探测器').click()
  await app.tap('新增查验结果')
  await app.top.getByText('请选择常见问题').click()
  await page.getByText('电池盖缺失').click()
  await app.tap('确定')
  await expect(app.top.getByLabel('删除电池盖缺失')).toBeVisible()
})

test("findings that were combined into a result aren't added to the next result", async ({ app }) => {
  await tidy(app)
  await pick(app, '检查项', '报警/烟感探测器')
  // The new list of findings never arrives in this test, so the page has to take the used ones off
  // by itself.
  await app.next({ path: '/eval/app/assign/waithandle/list', hold: true })
  await app.tap('不合格')
  await expect(app.title).toHaveText('消防系统')
  await expect(finding(app, '花箱挡住'), 'not with the next answer').toHaveCount(0)
  await finding(app, '喷淋头').getByRole('checkbox').click()
  await app.tap('整理')
  await expect(description(app)).toHaveValue(/喷淋头/)
  await expect(description(app)).not.toHaveValue(/花箱挡住/)
})

test('a result whose response got lost is stored once when the user saves again', async ({ app, page }) => {
  await tidy(app)
  await pick(app, '检查项', '报警/烟感探测器')
  await app.next({ path: enter, drop: true })
  await app.next({ path: list, status: 503, times: 2 })
  await app.tap('不合格')
  await expect(page.getByText('保存出错啦，是否切换至离线模式进行存储？')).toBeVisible()
  await page.getByRole('dialog').getByText('取消').click()
  await app.tap('不合格')
  await expect(page.getByText('整理成功')).toBeVisible()
  expect(await stored(app)).toEqual([tidied, ...atFirst])
  // One request is enough: the second tap finds the stored result in the list and doesn't send it
  // again.
  expect(await app.requests(enter)).toHaveLength(1)
})

// The last number is how many findings are left at the end. With a lost response the server has
// stored the result, so fewer remain than after a refusal, where the form's content comes back as
// a finding.
for (const [what, order, drafts] of [
  ['with a lost response', { drop: true }, 3],
  ['refused by the server', { code: '9999', msg: '服务繁忙' }, 6],
] as const) {
  test(`a form ${what} is saved on the phone, closes with its page and is sent once`, async ({ app, page }) => {
    await tidy(app)
    await pick(app, '检查项', '报警/烟感探测器')
    await app.tap('西北')
    await app.top.getByText('请选择常见问题').click()
    await page.getByText('破损或缺失').click()
    await app.tap('确定')
    // In this case the upload of the photo fails as well, yet the photo must reach the result in
    // the end: 3 from the findings and this one make 4.
    if ('drop' in order) await app.next({ path: '/oss/upload', status: 503, times: 2 })
    await addPhoto(app)
    await app.next({ path: enter, ...order })
    if ('drop' in order) await app.next({ path: list, drop: true, times: 2 })
    await app.tap('不合格')
    await page.getByRole('dialog').getByRole('button').last().click()
    await expect(app.title).toHaveText('[离线]随手拍')
    await app.pressBack()
    await expect(description(app)).toHaveValue(/花箱挡住/)
    await app.next('drop' in order ? { path: list, drop: true, times: 2 } : { ...order, path: enter })
    await app.tap('不合格')
    await page.getByRole('dialog').getByRole('button').last().click()
    await expect(app.title).toHaveText('[离线]随手拍')
    await expect(description(app)).toHaveValue(/^烟感探测器，西北，破损或缺失\n.*花箱挡住/)
    await app.tap('稍后整理')
    await expect(page.getByText('保存成功')).toBeVisible()
    await expect(app.title).toHaveText('消防系统')
    expect(await app.pages()).toHaveLength(2)

    await app.tap('立即上传')
    await finding(app, '花箱挡住').getByRole('checkbox').click()
    await app.tap('上传')
    await expect(page.getByText('共上传1条数据,成功1条,失败0条')).toBeVisible()
    await app.pressBack()
    await expect(finding(app, '')).toHaveCount(drafts)
    expect(await stored(app)).toEqual(drafts === 3 ? [tidied.replace(/3$/, '4'), ...atFirst] : atFirst)
  })
}

test('a place changed after a lost response is sent with the finding', async ({ app, page }) => {
  await tidy(app)
  await pick(app, '检查项', '报警/烟感探测器')
  await app.tap('西北')
  await app.next({ path: enter, drop: true })
  await app.next({ path: list, drop: true, times: 2 })
  await app.tap('不合格')
  await page.getByRole('dialog').getByText('取消').click()
  await app.tap('东北')
  await app.next({ path: list, drop: true, times: 2 })
  await app.tap('不合格')
  await page.getByRole('dialog').getByRole('button').last().click()
  await app.tap('稍后整理')
  await app.tap('立即上传')
  await finding(app, '花箱挡住').getByRole('checkbox').click()
  await app.tap('上传')
  await expect(page.getByText('共上传1条数据,成功1条,失败0条')).toBeVisible()
  await app.pressBack()
  // The stored result has the old place, so the upload can't count as already done. The finding
  // stays with the new place, while an unchanged form leaves none in the test above.
  await expect(finding(app, '烟感探测器，东北')).toBeVisible()
})

test('a finding that the user completes at once leads back past the page where it was taken', async ({ app, page }) => {
  await open(app)
  const takeNoPhoto = () => page.locator('.van-action-sheet').getByText('取消').click()
  await app.top.getByRole('tab', { name: '草稿箱' }).click()
  await app.tap('随手拍')
  await page.getByRole('button', { name: '消防系统', exact: true }).click()
  await takeNoPhoto()
  await description(app).fill('烟感常亮')
  await app.tap('保存并整理')
  await expect(app.title).toHaveText('项目查验')
  // Back goes straight to 消防系统, because the page where the finding was taken isn't kept below the
  // form.
  await app.pressBack()
  await expect(app.title).toHaveText('消防系统')
  await finding(app, '烟感常亮').getByRole('checkbox').click()
  await app.tap('整理')
  await app.pressBack()
  await app.tap('随手拍')
  await takeNoPhoto()
  await description(app).fill('烟感失联')
  await app.tap('保存并整理')
  await expect(app.title).toHaveText('项目查验')
  await pick(app, '检查项', '报警/烟感探测器')
  await app.next({ path: enter, code: '9999', msg: '服务繁忙' })
  await app.tap('不合格')
  await page.getByRole('dialog').getByRole('button').last().click()
  await expect(app.title).toHaveText('[离线]随手拍')
  await app.pressBack()
  await app.tap('不合格')
  await expect(page.getByText('整理成功')).toBeVisible()
  await expect(app.title).toHaveText('消防系统')
  await expect(finding(app, '烟感常亮')).toBeVisible()
  await expect(finding(app, '烟感失联')).toHaveCount(0)
})

test('a stored result is corrected, gets a further file and is deleted', async ({ app, page }) => {
  await page.setViewportSize({ width: 360, height: 640 })
  await open(app)
  await app.open(results)
  await app.top.getByLabel('编辑').click()
  await expect(app.title).toHaveText('结果编辑')
  await expect(app.top.getByText('图纸移交清单.pdf')).toBeVisible()
  expect(await inTheHand(app)).toEqual([])
  await description(app).fill('图纸已补齐。')
  const chooser = page.waitForEvent('filechooser')
  await app.tap('请选择文件')
  await (await chooser).setFiles([{ name: '第12张.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') }])
  await expect(app.top.getByText('第12张.pdf')).toBeVisible()
  await app.tap('合格')
  await expect(page.getByText('修改成功')).toBeVisible()
  // The `s` flag lets the dot match line breaks between the two names, and the pattern also
  // demands the old file before the new one.
  await expect(result(app, '图纸已补齐。')).toContainText(/图纸移交清单\.pdf.*第12张\.pdf/s)
  await app.top.getByLabel('删除').click()
  await page.getByRole('dialog').getByRole('button').last().click()
  await expect(page.getByText('删除成功')).toBeVisible()
  await expect(result(app, '')).toHaveCount(0)
})

test('a summary is written', async ({ app, page }) => {
  await open(app)
  await app.top.getByRole('tab', { name: '汇总' }).click()
  const row = app.top.locator('.item-rows__row').filter({ hasText: '园林绿化' })
  await expect(row).toContainText('未填写')
  await row.click()
  await app.tap('保存')
  await expect(page.getByText('请输入汇总内容').last()).toBeVisible()
  await app.tap('重置')
  await page.getByRole('dialog').getByRole('button').last().click()
  const text = app.top.getByLabel('汇总内容')
  await expect(text).toHaveValue(/支撑架松动/)
  // Text typed after a lost response doesn't show as saved.
  await text.fill('乔木支撑架松动。')
  await app.next({ path: '/eval/assign/data/gathercontent/update', drop: true })
  await app.next({ path: '/eval/assign/data/gathercontent/detail', wait: 1 })
  // The first request for the details passes and the second waits. The user can thus type while
  // the page is still finding out what the server has stored.
  await app.next({ path: '/eval/assign/data/gathercontent/detail', hold: true })
  await app.tap('保存')
  await app.saidUnanswered()
  await text.fill('乔木支撑架需加固。')
  // The response carries the text from before the last edit. It must not overwrite the field or
  // close the form, as the newer text still has to be saved.
  await app.release()
  await expect(app.top.getByText('沈嘉宁')).toBeVisible()
  await app.tap('保存')
  await expect(page.getByText('保存成功')).toBeVisible()
  await expect(app.top.getByText('乔木支撑架需加固。')).toBeVisible()
  await expect(app.top.getByText('沈嘉宁')).toBeVisible()
  await app.pressBack()
  await expect(row).toContainText('已填写')
})
