/*
 * Tests how findings are taken, stored on the phone, uploaded and deleted while the network comes
 * and goes. take fills in the form, network switches the simulated connection, uploadAll sends
 * what is pending, and stored asks the server directly what has arrived. Tests usually begin with
 * open, which loads the project before anything is disturbed. Many then lose requests, block the
 * look at the server's list or restart the app, and check that a finding ends up on the server
 * once, with its photos.
 */
import { addPhotos, photos } from './choosePhotos'
import { colleagueOf } from './colleague'
import { habits } from './habits'
import { type App, expect, test } from './support'

const enter = '/eval/app/assign/waithandle/enter'
const list = '/eval/app/assign/waithandle/list'
const items = '/eval/assign/data/selected/tree'
const folder = '/pages/workspace/eval/pat'
const project = 'code=XC3001&id=3001&name=锦绣江南花园三期'
const hub = `${folder}/index?${project}&title=消防系统&assignDataCode=XF`
const part = `${folder}/modules/subitemList?code=XF01&assignCode=XC3001&id=3001&title=报警`

habits('findings', {
  pages: [hub, part, `${folder}/patAdd?${project}`],
  loads: [
    [hub, '/eval/assign/data/noleaf/selected/tree', '喷淋'],
    [part, '/eval/app/assign/nextlevel/result/list', '烟感探测器'],
  ],
  changes: {
    'a finding is taken': {
      below: hub,
      // Saves without photos, so the request that stores the finding is the one under observation
      // and no upload comes first.
      async make(app) {
        await take(app, '垃圾房门锁损坏')
        await app.tap('稍后整理')
      },
      path: enter,
      shows: (app) => expect(app.top.getByText('垃圾房门锁损坏')).toBeVisible(),
    },
  },
})

/**
 * Changes the state that the page reads as the phone's network. The browser itself stays online,
 * so requests can still be made to fail separately.
 */
const network = (app: App, type: string) => app.page.evaluate((state) => void (window.phone.network = state), type)
/**
 * An empty text matches every finding, which is how tests count them or wait for the first one.
 */
const finding = (app: App, text: string) => app.top.locator('.finding').filter({ hasText: text })
const waiting = (app: App) => app.top.getByText('条离线数据待上传')

/** Opens the form for a new finding of 环卫设施 by a tap on "随手拍", and fills in the form. */
async function take(app: App, text: string, ...names: string[]) {
  // The tabs aren't there in every state of the page, so a missing one is skipped.
  const drafts = app.top.getByRole('tab', { name: '草稿箱' })
  if (await drafts.count()) await drafts.click()
  await app.tap('随手拍')
  const picker = app.page.getByRole('button', { name: '环卫设施', exact: true })
  // The form first asks for the source of its photos.
  const sheet = app.page.getByText('从相册选择')
  // The form either asks for the subsystem first or goes straight to the source of the photos.
  // count doesn't wait, so one of the two has to be visible before it is used; first avoids an
  // error if both are.
  await picker.or(sheet).first().waitFor()
  if (await picker.count()) await picker.click()
  await sheet.waitFor()
  // The sheet would cover the form. Photos are added afterwards, through addPhotos.
  await app.page.getByText('取消', { exact: true }).last().click()
  if (names.length) await addPhotos(app, ...names)
  await app.top.getByLabel('问题描述').fill(text)
}

async function uploadAll(app: App) {
  await app.tap('立即上传')
  // Ticking everything in a list that is still empty would choose nothing.
  await finding(app, '').first().waitFor()
  await app.top.getByText('全选').click()
  await app.tap('上传')
}

/** Returns the findings of 环卫设施 on the server: text and number of photos that can be opened. */
async function stored(app: App) {
  // The request comes from the test process and not from the page, so blocked routes and the
  // simulated network don't affect it.
  const address = '/eval/app/assign/waithandle/list?assignCode=XC3001&communityId=3001&waitHandle=false'
  const { data } = await (await fetch(app.server + address, { headers: { 'X-Token': await app.stored('token') } })).json()
  const group: { dataLst: { content: string; imageLst: { url: string }[] }[] } | undefined = data.find(
    ({ assignDataCode }: { assignDataCode: string }) => assignDataCode === 'HW',
  )
  // A finding with the text 桶满溢出 and one working photo becomes "桶满溢出 1". Photos whose address
  // doesn't answer successfully aren't counted, and a missing group gives an empty list.
  return Promise.all(
    (group?.dataLst ?? []).map(
      async ({ content, imageLst }) =>
        `${content} ${(await Promise.all(imageLst.map(({ url }) => fetch(url)))).filter(({ ok }) => ok).length}`,
    ),
  )
}

async function open(app: App) {
  await app.login()
  await app.open(hub)
  await expect(app.top.getByText('喷淋')).toBeVisible()
  // Tests cut the network right after this, and offline work needs the project's data to have
  // arrived.
  await app.allLoaded()
}

test('of several findings taken without a network some are uploaded and some deleted', async ({ app, page }) => {
  await open(app)
  await network(app, 'none')
  await expect(app.title).toHaveText('[离线]消防系统')
  // Three kinds of finding: quotes in the text with two photos, one photo, and neither text nor
  // photo.
  for (const [text, ...names] of [["桶边'污水'横流", '一.svg', '二.svg'], ['分类标识脱落', '三.svg'], ['']]) {
    await take(app, text!, ...names)
    await app.tap('稍后整理')
    // An empty finding is saved only after a question, whose last button agrees.
    if (!text) await page.getByRole('dialog').getByRole('button').last().click()
    await expect(page.getByText('保存成功')).toBeVisible()
    await expect(app.title).toHaveText('[离线]消防系统')
  }
  await expect(finding(app, '')).toHaveCount(3)

  await network(app, 'wifi')
  await expect(waiting(app)).toContainText('3')
  await app.tap('立即上传')
  await app.tap('上传')
  await expect(page.getByText('请先选择上传的内容')).toBeVisible()
  await network(app, 'none')
  // Losing the network must not close the upload page, only keep it from sending.
  await expect(app.title).toHaveText('[数据上传]消防系统')
  await finding(app, '污水').getByRole('checkbox').click()
  await app.tap('上传')
  await expect(page.getByText('请等待联网后进行上传同步')).toBeVisible()
  await network(app, 'wifi')
  // The tick has survived the refused attempt, so exactly one finding is sent.
  await app.tap('上传')
  await expect(page.getByText('共上传1条数据,成功1条,失败0条')).toBeVisible()
  // Of the three findings the uploaded one has left the list.
  await expect(finding(app, '')).toHaveCount(2)
  await app.top.getByText('全选').click()
  await app.tap('删除')
  await page.getByRole('dialog').getByText('删除', { exact: true }).click()
  await expect(page.getByText('删除成功')).toBeVisible()
  await expect(finding(app, '')).toHaveCount(0)

  await app.pressBack()
  await expect(finding(app, '污水')).toBeVisible()
  await expect(waiting(app)).toHaveCount(0)
  // The two deleted findings never reached the server, and the quotes and both photos arrived
  // intact.
  expect(await stored(app)).toEqual(["桶边'污水'横流 2"])
  await finding(app, '污水').getByRole('checkbox').click()
  await app.tap('删除')
  await page.getByRole('dialog').getByText('删除', { exact: true }).click()
  await expect(finding(app, '污水')).toHaveCount(0)
})

test('a new finding shows at once, and no other finding is missing', async ({ app }) => {
  const colleague = await colleagueOf(app)
  for (let count = 1; count <= 7; count++)
    await colleague.post(enter, { assignCode: 'XC3001', communityId: 3001, assignDataCode: 'HW', content: `第${count}处`, images: [] })
  await open(app)
  await app.top.getByRole('tab', { name: '草稿箱' }).click()
  // Brings the tenth finding into view, so that a list loaded in portions goes on to the rest.
  await finding(app, '').nth(9).scrollIntoViewIfNeeded()
  // 7 findings by the colleague and 5 that were there before.
  await expect(finding(app, '')).toHaveCount(12)
  await take(app, '垃圾房渗水')
  await app.tap('稍后整理')
  await expect(finding(app, '垃圾房渗水')).toBeVisible()
  await expect(finding(app, '')).toHaveCount(13)
})

test('losing and regaining the network changes the list and the form, and closes neither', async ({ app, page }) => {
  await open(app)
  await take(app, '垃圾房渗水')
  await network(app, 'none')
  await expect(app.title).toHaveText('[离线]随手拍')
  // The project fails to load again and again after the network returns, while the form is open.
  await app.next({ path: items, code: '9999', msg: '服务繁忙', times: 9 })
  await network(app, 'wifi')
  await expect(app.title).toHaveText('随手拍')
  // That the form stays open can't be waited for as an event, so the test allows time for a
  // delayed closing.
  await page.waitForTimeout(3500)
  await expect(app.top.getByLabel('问题描述')).toHaveValue('垃圾房渗水')
  await network(app, 'none')
  await app.tap('稍后整理')
  await expect(finding(app, '垃圾房渗水')).toBeVisible()

  // A request that fails just before the network is lost again doesn't close the list.
  await network(app, 'wifi')
  await expect(page.getByText('获取检查项失败，请尝试重新进入')).toBeVisible()
  // Goes offline while the message about the failure is still showing, before anything that
  // follows it can happen.
  await network(app, 'none')
  await expect(finding(app, '垃圾房渗水')).toBeVisible()
  await page.waitForTimeout(3500)
  await expect(finding(app, '垃圾房渗水')).toBeVisible()
})

test('a project that never finishes loading blocks neither new findings nor the offline mode', async ({ app }) => {
  await open(app)
  await network(app, 'none')
  await expect(app.title).toHaveText('[离线]消防系统')
  // The project's request stays pending for the rest of the test, through both the new finding and
  // the next loss of the network.
  await app.next({ path: items, hold: true })
  await network(app, 'wifi')
  await expect(app.title).toHaveText('消防系统')
  await take(app, '垃圾房渗水')
  await app.leaveUnsaved()
  await network(app, 'none')
  await expect(app.title).toHaveText('[离线]消防系统')
  // A pending request must not leave the page covered.
  await expect(app.top.locator('.busy-layer')).toHaveCount(0)
})

test('a single lost response of a project closes no page and shows no message', async ({ app, page }) => {
  // Prepared before the login, so that it hits the first loading of the project.
  await app.next({ path: items, drop: true })
  await open(app)
  expect(await page.getByText(/网络异常|请尝试重新进入/).count()).toBe(0)
  // The lost request and its silent repetition.
  expect(await app.requests(items)).toHaveLength(2)
  await take(app, '垃圾房渗水')
})

test('a subsystem can be chosen even if the server sends no type for it', async ({ app, page }) => {
  // The only subsystem in this answer has null as its type, which the list of choices must cope
  // with.
  await app.next({ path: items, body: { code: '0000', data: [{ code: 'HW', assignDataName: '环卫设施', dataType: null }] } })
  await open(app)
  await app.tap('选择查验子系统')
  await page.getByRole('button', { name: '环卫设施', exact: true }).click()
  await expect(app.title).toHaveText('环卫设施')
})

test('a result asks for a degree only if the subsystem chosen last needs one, and a finding tells its degree in the text', async ({
  app,
}) => {
  await app.login()
  await app.open(`${folder}/modules/evalPreInit?${project}&title=承接查验`)
  await app.top.getByText('消防系统').click()
  // The number says how often the degree field appears: once for the pump, not at all for the
  // drawing.
  for (const [group, item, degrees] of [
    ['喷淋', '喷淋泵', 1],
    ['竣工资料', '竣工图', 0],
  ] as const) {
    await app.top.getByText(group, { exact: true }).click()
    await app.tap('添加查验结果')
    await app.top.getByRole('dialog').getByRole('button', { name: item }).click()
    await expect(app.top.getByLabel('问题描述')).toBeVisible()
    await expect(app.top.getByText('程度', { exact: true })).toHaveCount(degrees)
    // The first step back leaves the form, the second the page of the group, where the subsystem
    // can be changed.
    await app.pressBack()
    await app.pressBack()
    await app.tap('选择查验子系统')
    // Prepares the second round, which looks for a group of this subsystem. After the second round
    // it has no further effect.
    await app.top.getByRole('button', { name: '资料移交', exact: true }).click()
  }
  // Each finding has its own subsystem.
  await take(app, '垃圾房渗水')
  await expect(app.top.getByText('程度', { exact: true })).toBeVisible()
  await app.top.getByText('检查项', { exact: true }).click()
  await app.top.getByRole('button', { name: '资料移交', exact: true }).click()
  // The field follows the check item chosen in the form, not the one the form started with.
  await expect(app.top.getByText('程度', { exact: true })).toHaveCount(0)
  await app.top.getByText('检查项', { exact: true }).click()
  await app.top.getByRole('button', { name: '环卫设施', exact: true }).click()
  await app.top.getByText('程度', { exact: true }).click()
  await app.tap('严重')
  await app.top.getByLabel('数量').fill('3')
  await app.tap('保存并整理')
  await expect(app.title).toHaveText('项目查验')
  await expect(app.top.getByLabel('问题描述')).toHaveValue('垃圾房渗水')
  await expect(app.top.getByText('严重')).toBeVisible()
  // Degree 严重 and quantity 3 are appended to the stored text, while the form above still shows the
  // text without them. The 0 counts the photos.
  expect(await stored(app), 'the server stores no degree with a finding').toContain('垃圾房渗水（严重，3项） 0')
})

test('a change of tab clears the ticks: the next deletion spares a finding that was ticked before', async ({ app, page }) => {
  await open(app)
  const tab = (name: string) => app.top.getByRole('tab', { name })
  await tab('草稿箱').click()
  await finding(app, '花箱挡住').getByRole('checkbox').click()
  await tab('汇总').click()
  await tab('草稿箱').click()
  // Only this finding is ticked after the return. If the earlier tick had survived unseen, the
  // deletion would remove both.
  await finding(app, '14:21').getByRole('checkbox').click()
  await app.tap('删除')
  await page.getByRole('dialog').getByText('删除', { exact: true }).click()
  await expect(finding(app, '14:21')).toHaveCount(0)
  await expect(finding(app, '花箱挡住')).toBeVisible()
})

test('ticks survive a short loss of the network, but not the way to the upload and back', async ({ app }) => {
  const tick = (text: string) => finding(app, text).getByRole('checkbox')
  await open(app)
  await app.top.getByRole('tab', { name: '草稿箱' }).click()
  await tick('花箱挡住').click()
  await network(app, 'none')
  await take(app, '垃圾房渗水')
  await app.tap('稍后整理')
  await tick('垃圾房渗水').click()
  // Makes the server's list fail when the network returns, so the ticked finding can't be shown
  // for a while.
  await app.next({ path: list, status: 503 })
  await network(app, 'wifi')
  await expect(app.top.getByText('重新加载')).toBeVisible()
  await app.tap('删除')
  // A tick on a finding that isn't shown doesn't count: nothing may be deleted that the user can't
  // see.
  await expect(app.page.getByText('请先选择需要删除的内容')).toBeVisible()
  await app.tap('重新加载')
  // The tick comes back together with the reloaded list.
  await expect(tick('花箱挡住')).toBeChecked()

  await app.tap('立即上传')
  // It was ticked on the offline page, but the upload page starts without ticks, and so does each
  // later visit.
  await expect(tick('垃圾房渗水')).not.toBeChecked()
  await tick('垃圾房渗水').click()
  await app.pressBack()
  await expect(tick('花箱挡住')).not.toBeChecked()
  await app.tap('立即上传')
  await expect(tick('垃圾房渗水')).not.toBeChecked()
})

test('after a start without a network the page shows the pending findings and takes new ones', async ({ app, page }) => {
  await open(app)
  await network(app, 'none')
  await take(app, '分类桶缺盖', '一.svg')
  await app.tap('稍后整理')
  await expect(finding(app, '分类桶缺盖')).toBeVisible()

  // Runs before the page's own scripts at the next load, so the app finds no network from its very
  // start.
  await page.addInitScript(() => Object.assign(window, { phone: { network: 'none' } }))
  await app.login(undefined, `/#${hub}`)
  await expect(finding(app, '分类桶缺盖')).toBeVisible()
  // A width above 0 proves that the picture itself was restored from the phone, and not just an
  // empty image element.
  await expect.poll(() => photos(app).evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)
  await take(app, '垃圾未清运')
  await app.tap('稍后整理')
  await expect(finding(app, '')).toHaveCount(2)
  await network(app, 'wifi')
  // The project wasn't loaded at the start and has to be fetched once the network is back.
  await expect(app.top.getByText('喷淋')).toBeVisible()
})

test('a finding whose response got lost is stored once, though it was changed and then saved on the phone', async ({ app, page }) => {
  await open(app)
  await take(app, '桶满', '一.svg')
  await app.next({ path: enter, drop: true })
  // With the list failing too, the app can't find out whether the lost save has succeeded, and
  // offers to store the finding on the phone.
  await app.next({ path: list, status: 503, times: 4 })
  await app.tap('稍后整理')
  await page.getByRole('dialog').getByRole('button').last().click()
  // The form works offline by the user's choice, though the network was never switched off.
  await expect(app.title).toHaveText('[离线]随手拍')
  await app.top.getByLabel('问题描述').fill('桶满溢出')
  await app.tap('稍后整理')
  await expect(waiting(app)).toContainText('1')
  await uploadAll(app)
  await expect(page.getByText('共上传1条数据,成功1条,失败0条')).toBeVisible()
  // The first version had reached the server. The upload leaves one finding with the new text, not
  // two.
  expect(await stored(app)).toEqual(['桶满溢出 1'])
})

test('a finding without a photo that never arrived is uploaded without a question, though the look before its save got lost', async ({
  app,
  page,
}) => {
  await open(app)
  await take(app, '桶满')
  await app.allLoaded()
  // Blocks the saving as well as the look at the list, so the finding never gets to the server.
  await page.route(/waithandle/, (request) => request.abort())
  await app.tap('稍后整理')
  await page.getByRole('dialog').getByRole('button').last().click()
  await app.tap('稍后整理')
  await page.unroute(/waithandle/)
  await expect(waiting(app)).toContainText('1')
  await uploadAll(app)
  // Success without any dialog in between: uploadAll answers no question and would get stuck.
  await expect(page.getByText('共上传1条数据,成功1条,失败0条')).toBeVisible()
  expect(await stored(app)).toEqual(['桶满 0'])
})

test("a finding without a photo whose outcome is unknown isn't sent again without a question", async ({ app, page }) => {
  await open(app)
  await take(app, '桶满')
  await app.allLoaded()
  // Only the look is blocked. The save gets through and loses its answer, so the server has the
  // finding but the app can't know.
  await page.route(/waithandle\/list/, (look) => look.abort())
  await app.next({ path: enter, drop: true })
  await app.tap('稍后整理')
  await page.getByRole('dialog').getByRole('button').last().click()
  await app.tap('稍后整理')
  await page.unroute(/waithandle\/list/)
  await expect(waiting(app)).toContainText('1')
  await uploadAll(app)
  // Without a photo the app asks the user, unlike with the finding with a photo above, which was
  // uploaded without a question.
  await expect(page.getByText('“桶满”上次提交可能已成功，确定再次提交吗？')).toBeVisible()
  await page.getByRole('dialog').getByText('取消').click()
  await expect(finding(app, '桶满')).toBeVisible()
  // The finding stays pending after the refusal, and the server still has it once.
  expect(await stored(app)).toEqual(['桶满 0'])
})

test("a finding that was just deleted isn't deleted again with the remaining findings", async ({ app, page }) => {
  await open(app)
  await app.top.getByRole('tab', { name: '草稿箱' }).click()
  async function remove() {
    await app.tap('删除')
    await page.getByRole('dialog').getByText('删除', { exact: true }).click()
  }
  await finding(app, '').first().getByRole('checkbox').click()
  const before = await finding(app, '').count()
  // Holds back the list that is fetched after the deletion, so the page has to remove the finding
  // by itself.
  await app.next({ path: list, hold: true })
  await remove()
  await expect(page.getByText('删除成功')).toBeVisible()
  await expect(finding(app, '')).toHaveCount(before - 1)
  // The delayed list arrives before everything is ticked, and must not bring the deleted finding
  // into the choice.
  await app.release()
  await app.top.getByText('全选').click()
  await remove()
  await expect(finding(app, '')).toHaveCount(0)
  const [first, others] = (await app.requests('/eval/app/assign/waithandle/delete')).map(({ body }) => (body as { codes: string[] }).codes)
  // The first request names the one deleted finding, the second the remaining ones without it.
  expect(others).not.toContain(first![0])
})

test('a team shares its pending findings: a colleague sees the author, confirms before deleting, and can upload them', async ({
  app,
  page,
}) => {
  await open(app)
  await network(app, 'none')
  for (const text of ['分类桶缺盖', '垃圾未清运']) {
    await take(app, text)
    await app.tap('稍后整理')
    await expect(finding(app, text)).toContainText('沈嘉宁')
  }

  // Another user logs in on the same phone, where the pending findings are kept.
  await app.login('13800000002', `/#${hub}`)
  await expect(waiting(app)).toContainText('2')
  await app.tap('立即上传')
  await finding(app, '分类桶缺盖').getByRole('checkbox').click()
  await app.tap('删除')
  await expect(page.getByText('其中有沈嘉宁的记录，确定要删除选中的内容吗？')).toBeVisible()
  await page.getByRole('dialog').getByText('取消').click()
  // Cancelling the deletion keeps the tick, so one of the two findings is uploaded.
  await app.tap('上传')
  await expect(page.getByText('共上传1条数据,成功1条,失败0条')).toBeVisible()
  expect(await stored(app)).toEqual(['分类桶缺盖 0'])
})

/**
 * Both keep a request pending while the app is killed. When released, this one ends in status 503,
 * the other in the normal answer.
 */
const lost = { hold: true, status: 503 }
const late = { hold: true }

// After each restart the inspector uploads the pending findings, and takes the finding again if it is missing.
for (const [step, path, order] of [
  ['with the photos taken'],
  ['before the finding has reached the server', enter, lost],
  ['before the server has answered', enter, late],
  ['after a save that failed, before the finding is stored on the phone', enter, { drop: true }],
  ['once the finding is stored on the phone'],
  ['while a photo is uploaded', '/oss/upload', lost],
  ['before the upload has reached the server', enter, lost],
  ['before the upload was answered', enter, late],
  ['once the upload was answered', enter, {}],
] as const) {
  test(`a finding is stored once on the server though the app is killed ${step}`, async ({ app, page }) => {
    test.slow()
    await open(app)
    // True for the steps in which the finding is first stored offline and then uploaded. The
    // failed save also ends in "phone", but happens online, hence the exception.
    const waits = /phone$|upload/.test(step) && !step.startsWith('after')
    if (waits) {
      await network(app, 'none')
      await expect(app.title).toHaveText('[离线]消防系统')
    }
    await take(app, '桶盖破损', '一.svg', '二.svg')
    if (waits) {
      await app.tap('稍后整理')
      await expect(finding(app, '桶盖破损')).toBeVisible()
      await network(app, 'wifi')
    }
    // Steps without a path kill the app right after the finding was taken or stored.
    if (path) {
      const before = (await app.requests(path)).length
      await app.next({ path, ...order })
      // Keeps the app from finding the saved finding in the list, so it has to ask about the
      // offline mode.
      if (step.startsWith('after')) await app.next({ path: list, status: 503, times: 4 })
      if (waits) await uploadAll(app)
      else await app.tap('稍后整理')
      // The request must have left the app before the kill; a count relative to earlier requests
      // proves it.
      await expect.poll(async () => (await app.requests(path)).length).toBeGreaterThan(before)
      if (step.startsWith('after')) await expect(page.getByText('保存结果出错啦，是否切换至离线模式进行存储？')).toBeVisible()
    }

    // Leaving the page ends the running app with all it holds in memory, while the phone's storage
    // remains.
    await page.goto('about:blank')
    // Lets the held requests finish only after the app is gone, so it can't react to their
    // outcome.
    await app.release()
    await open(app)
    await app.top.getByRole('tab', { name: '草稿箱' }).click()
    await finding(app, '').first().waitFor()
    // If the phone's database opens slowly, the notice about waiting findings comes later than the page.
    if (waits && step !== 'once the upload was answered') await waiting(app).waitFor()
    // Three outcomes are possible: the finding is pending and gets uploaded, it is nowhere and is
    // taken again, or it is already on the server and nothing is left to do.
    if (await waiting(app).count()) {
      await uploadAll(app)
      await expect(page.getByText('共上传1条数据,成功1条,失败0条')).toBeVisible()
      await app.pressBack()
    } else if (!(await finding(app, '桶盖破损').count())) {
      await take(app, '桶盖破损', '一.svg', '二.svg')
      await app.tap('稍后整理')
    }
    await expect(finding(app, '桶盖破损')).toBeVisible()
    await expect(waiting(app)).toHaveCount(0)
    // Whatever the path, the server ends up with one finding and both photos.
    expect(await stored(app)).toEqual(['桶盖破损 2'])
  })
}
