/*
 * Follows work logs from the editor to the lists, drafts and nodes where they show, mostly with
 * lost or failed responses on the way. A log is written, then published directly or linked by
 * choosing a project, a process and a node. The tests compare the cards on the page with the
 * bodies of the create, modify and release requests, which proves that a retry stores nothing
 * twice. `publishInVain` prepares the state that several tests start from: the log is stored, but
 * the app doesn't know it.
 */
import { choosePhotos, photos } from './choosePhotos'
import { colleagueOf } from './colleague'
import { habits } from './habits'
import { type App, expect, test } from './support'

const home = '/pages/workspace/teamwork/index'
const list = '/pages/workspace/teamwork/worklog/index'
const editor = '/pages/workspace/teamwork/worklog/modules/LogEdit'
const contents = '/teamwork/tk/node/content'
const drafts = '/teamwork/tk/user/draft'

/** Finds the visible cards. Hidden tabs stay in the document. */
const cards = (app: App) => app.top.locator('.card:visible')
const bodies = async (app: App, path: string) => (await app.requests(path)).map(({ body }) => body)
/**
 * Limits the search to the panel for choosing a node. A name given as text also matches a part of
 * a button's name.
 */
const line = (app: App, name: string | RegExp) => app.top.locator('.node-select').getByRole('button', { name })
const say = (app: App, text: string) => expect(app.page.getByText(text, { exact: true })).toBeVisible()

/**
 * Expects the panel to be open at the choice of the project. A click on a project leads to its
 * processes, and a click on a process leads to its nodes.
 */
async function chooseNode(app: App, project: string, process: string, node: string) {
  await line(app, project).click()
  await line(app, process).click()
  await line(app, node).click()
}

// The editor is listed in three forms: empty, with a published log and with a draft. The code in
// the address tells which log to load.
habits('work logs', {
  pages: [list, editor, `${editor}?type=publish&code=NR3022`, `${editor}?type=draft&code=NR3026`],
  loads: [
    [list, `${contents}/page`, /铲除空鼓 86 平方米/],
    [`${editor}?type=draft&code=NR3026`, `${drafts}/detail`, '存草稿'],
  ],
  changes: {
    'a new log': {
      below: home,
      async make(app) {
        await app.tap('写工作日志')
        await app.top.getByRole('textbox', { name: '服务地点' }).fill('南门岗亭')
        await app.top.getByLabel('服务内容').fill('已交接')
        await app.tap('发布')
        await app.tap('直接发布')
      },
      path: `${contents}/create`,
      shows: (app) => expect(cards(app).first()).toContainText('已交接'),
    },
  },
})

test('a log is written with photos and linked to a node, which then shows the log', async ({ app }) => {
  await app.login()
  await app.open(home)
  await app.tap('项目流程')
  // The starting point for the end of this test, where the same card must show 7 of 15.
  await expect(cards(app).first()).toContainText('已完成6/15')
  await app.tap('工作圈')
  await app.tap('写工作日志')
  // A log with neither text nor photos is refused before the choice between linking and publishing
  // appears.
  await app.tap('发布')
  await say(app, '请输入工作进度或上传图片')

  // The log isn't sent during an upload, but the user can already add the next photo.
  await app.next({ path: '/oss/upload', hold: true })
  await choosePhotos(app, '门厅.svg')
  await choosePhotos(app, '走廊.svg')
  await app.tap('发布')
  await say(app, '图片正在上传中，请稍后')
  // The held upload gets its response now. Both photos must then finish before the log can be
  // sent.
  await app.release()
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await expect(photos(app)).toHaveCount(2)
  await app.top.getByLabel('服务内容').fill('群里答复 12 个问题')

  await app.tap('发布')
  await app.tap('去关联节点')
  // Jumping ahead to the processes isn't possible before a project is chosen.
  await app.top.locator('.node-select').getByRole('tab', { name: '选流程' }).click()
  await say(app, '请先选择项目')
  await app.top.getByRole('searchbox').fill('楼道整治')
  await expect(line(app, /业主大会/)).toHaveCount(0)
  await line(app, /楼道整治/).click()
  await expect(line(app, '立项')).toBeVisible()
  await expect(line(app, '施工')).toHaveCount(0)
  // This process has no nodes: the panel says so instead of staying blank, and the way back still
  // works.
  await line(app, '回访').click()
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  await app.tap('上一步')
  await line(app, '立项').click()
  await line(app, '业主表决').click()
  // This node can be seen but not linked. Confirming afterwards sends nothing, because no node has
  // been chosen.
  await say(app, '当前节点类型无法关联')
  await app.tap('确认发布')
  expect(await app.requests(`${contents}/create`)).toEqual([])

  // The other project's processes fail to load: the page must not show the first project's processes instead.
  await app.tap('上一步')
  // The second step back leads from the processes to the projects.
  await app.tap('上一步')
  await app.top.getByRole('searchbox').fill('锦绣江南花园三期业主大会')
  await app.next({ path: '/teamwork/tk/process/list', status: 500 })
  await line(app, '锦绣江南花园三期业主大会').click()
  await app.tap('重新加载')
  await line(app, '宣传公告').click()
  await line(app, '业主群答疑').click()

  // The response gets lost, but the log is stored once.
  await app.next({ path: `${contents}/create`, drop: true })
  await app.tap('确认发布')
  await expect(app.title).toHaveText('发布成功')
  // One entry means that the log wasn't created again after the lost response. The place and the
  // member weren't entered in this test: the app fills them in. Status 2 also completes the node,
  // as the last lines of this test show.
  expect(await bodies(app, `${contents}/create`)).toMatchObject([
    {
      nodeCode: 'XM2001-2-3',
      status: 2,
      place: '锦绣江南花园三期',
      startDate: '',
      memberList: [{ name: '沈嘉宁' }],
      visibilityRequest: { type: 1 },
    },
  ])
  await app.pressBack()
  await expect(cards(app).first()).toContainText('群里答复 12 个问题')
  await cards(app)
    .first()
    .getByRole('button', { name: /业主群答疑/ })
    .click()
  await expect(app.title).toHaveText('业主群答疑')
  await expect(cards(app)).toContainText('群里答复 12 个问题')
  // The photos must have been stored with the log, not just shown in the editor.
  await expect(photos(app)).toHaveCount(2)

  // The log has completed its node.
  await app.pressBack()
  await app.tap('项目流程')
  await expect(cards(app).first()).toContainText('已完成7/15')
})

/** Loses the response to a log that the server has stored, and blocks the requests that could tell the outcome. */
async function publishInVain(app: App) {
  await app.login()
  await app.open(editor)
  await app.top.getByRole('textbox', { name: '服务地点' }).fill('南门岗亭')
  await app.top.getByLabel('服务内容').fill('群里答复 12 个问题')
  // The editor's own requests must be over, so that the failures queued next hit the requests that
  // follow the publishing.
  await app.allLoaded()
  await app.next({ path: `${contents}/create`, drop: true })
  await app.next({ path: `${contents}/page`, status: 500, times: 2 })
  await app.tap('发布')
  await app.tap('直接发布')
  await expect(app.page.getByText(/网络异常/)).toBeVisible()
}

test("a log that a colleague publishes meanwhile doesn't make another log show twice", async ({ app }) => {
  await app.login()
  await app.open(home)
  await expect(cards(app)).toHaveCount(10)
  // With ten logs loaded, this is the tenth. The colleague's new log moves it to place 11, so the
  // next ten logs from the server begin with it again.
  const last = (await cards(app).last().textContent())!
  const colleague = await colleagueOf(app)
  await colleague.post(`${contents}/create`, { describe: '已交接', place: '南门岗亭', visibilityRequest: { type: 1 } })
  // Reaching the end of the list makes the app load more.
  await cards(app).last().scrollIntoViewIfNeeded()
  await expect.poll(() => cards(app).count()).toBeGreaterThan(10)
  // Exactly one: the repeated log must be left out, but it must not vanish either.
  expect((await cards(app).allTextContents()).filter((text) => text === last)).toHaveLength(1)
})

test('a new log shows at once on all tabs, however far their lists were scrolled', async ({ app, page }) => {
  await app.login()
  await app.open(home)
  const scrollDown = async () => {
    await expect(cards(app).first()).toBeVisible()
    // The wheel scrolls what lies under the pointer, so the pointer has to be over the list first.
    await page.mouse.move(195, 500)
    await page.mouse.wheel(0, 1500)
    // Proves that the list has really moved, or the checks at the end would pass without testing
    // anything.
    await expect(cards(app).first()).not.toBeInViewport()
  }
  await scrollDown()
  await app.tap('我的')
  await app.top.getByRole('tab', { name: '发布' }).click()
  await scrollDown()
  await app.open(editor)
  await app.top.getByRole('textbox', { name: '服务地点' }).fill('南门岗亭')
  await app.top.getByLabel('服务内容').fill('已交接')
  await app.tap('发布')
  await app.tap('直接发布')
  await expect(app.title).toHaveText('发布成功')
  await app.pressBack()
  // A card above the scrolled area still counts as visible for Playwright. This check needs it on
  // the screen, so the list must have returned to its top.
  await expect(cards(app).filter({ hasText: '已交接' })).toBeInViewport()
  await app.tap('工作圈')
  await expect(cards(app).filter({ hasText: '已交接' })).toBeInViewport()
})

test('a log that is deleted at its node disappears from all tabs', async ({ app }) => {
  await app.login()
  await app.open(home)
  // A locator is evaluated anew at each use, so the same constant finds the log on the home page's
  // tabs and at its node.
  const log = cards(app).filter({ hasText: '楼道堆物 7 处' })
  await expect(log).toHaveCount(1)
  await app.tap('我的')
  await app.top.getByRole('tab', { name: '发布' }).click()
  await log.getByRole('button', { name: /现场勘查/ }).click()
  await expect(app.title).toHaveText('现场勘查')
  await log.getByRole('button', { name: '删除' }).click()
  await app.tap('确定')
  await say(app, '删除成功')
  await app.pressBack()
  // Waits for the list to show cards: in an empty list that is still loading, the deleted log
  // would be missing, too.
  await expect(cards(app).first()).toBeVisible()
  await expect(log).toHaveCount(0)
  await app.tap('工作圈')
  await expect(cards(app).first()).toBeVisible()
  await expect(log).toHaveCount(0)
})

test('a log whose response got lost is linked to the node that the user has chosen since', async ({ app }) => {
  await publishInVain(app)
  await app.tap('发布')
  await app.tap('去关联节点')
  await chooseNode(app, '锦绣江南花园三期业主大会', '宣传公告', '业主群答疑')
  await app.tap('确认发布')
  await expect(app.title).toHaveText('发布成功')
  // The second attempt finds the log already stored. It therefore changes this log to add the node
  // instead of creating another.
  expect(await bodies(app, `${contents}/create`)).toHaveLength(1)
  expect(await bodies(app, `${contents}/modify`)).toMatchObject([{ nodeCode: 'XM2001-2-3', status: 2, place: '南门岗亭' }])
})

test("a log isn't linked to a project that the search hides", async ({ app }) => {
  await app.login()
  await app.open(editor)
  await app.top.getByLabel('服务内容').fill('群里答复 12 个问题')
  await app.tap('发布')
  await app.tap('去关联节点')
  await line(app, '锦绣江南花园三期业主大会').click()
  await line(app, '宣传公告').click()
  const step = (name: string) => app.top.locator('.node-select').getByRole('tab', { name })
  await step('选项目').click()
  await app.top.getByRole('searchbox').fill('楼道整治')
  // The search must have taken effect before the next step is tried, since it is the hidden
  // project that blocks it.
  await expect(line(app, /业主大会/)).toHaveCount(0)
  await step('选节点').click()
  await say(app, '请先选择项目')
  await app.tap('下一步 选择流程')
  await app.top.getByRole('searchbox').fill('业主大会')
  await expect(line(app, '锦绣江南花园三期业主大会')).toBeVisible()
  // The project isn't clicked again. Its choice was kept while the search hid it, and it counts
  // again once it shows.
  await app.tap('下一步 选择流程')
  await expect(line(app, '宣传公告')).toBeVisible()
})

test("a published log whose response got lost isn't saved as a draft, too", async ({ app }) => {
  await publishInVain(app)
  await app.tap('存草稿')
  // The app has found out by now that the log is published, so it explains this instead of storing
  // a draft.
  await say(app, '该日志已发布，如有修改请再次发布')
  expect(await bodies(app, `${drafts}/create`)).toEqual([])
  // The refusal must leave the text in the editor, so that the user can go on with it.
  await expect(app.top.getByLabel('服务内容')).toHaveValue('群里答复 12 个问题')
})

test("a schedule created for a new log shows on the log's card", async ({ app }) => {
  await app.login()
  await app.open(home)
  await app.tap('写工作日志')
  await app.top.getByLabel('服务地点').fill('南门岗亭')
  await app.top.getByLabel('服务内容').fill('已交接')
  await app.tap('发布')
  await app.tap('直接发布')
  await app.tap('新增日程')
  await app.top.getByLabel('日程标题').fill('南门值守')
  await app.top.getByLabel('地点').fill('南门岗亭')
  // The pattern checks just the beginning, so the button is found whatever follows its title.
  await app.top.getByRole('button', { name: /^日程类型/ }).click()
  await app.tap('值班')
  for (const time of ['开始时间', '结束时间']) {
    // Opens the picker for each time and confirms the value it proposes.
    await app.top.getByRole('button', { name: new RegExp(`^${time}`) }).click()
    await app.tap('确定')
  }
  await app.tap('发布')
  await expect(app.title).toHaveText('创建成功')
  await app.tap('返回')
  await expect(cards(app).filter({ hasText: '已交接' })).toContainText('南门值守')
})

test('a draft is saved, continued and published; a published log may leave its node open', async ({ app, page }) => {
  await app.login()
  await app.open(home)
  await app.top.getByRole('button', { name: '我的' }).click()
  await app.top.getByRole('tab', { name: '草稿箱' }).click()
  // Three drafts at the start, four after saving and three again once the draft is published.
  await expect(cards(app)).toHaveCount(3)
  await app.open(editor)
  await app.top.getByLabel('服务内容').fill('待补照片')
  await app.top.getByRole('button', { name: /^文件/ }).click()
  // The wait has to begin before the tap, or the event could pass unnoticed. It is awaited
  // afterwards, together with the file.
  const chooser = page.waitForEvent('filechooser')
  await app.tap('上传文件')
  await (await chooser).setFiles({ name: '平面图.png', mimeType: 'image/png', buffer: Buffer.from('PNG') })
  await expect(app.top.getByText('平面图.png')).toBeVisible()
  await app.tap('确定')
  await app.next({ path: `${drafts}/create`, drop: true })
  await app.tap('存草稿')
  await say(app, '保存成功')
  await expect(cards(app)).toHaveCount(4)
  // The response was lost, yet the draft must be stored once and reported as saved.
  expect(await bodies(app, `${drafts}/create`)).toHaveLength(1)

  await app.next({ path: `${drafts}/detail`, status: 500 })
  await cards(app).first().getByRole('button', { name: '编辑' }).click()
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  // Without the loaded draft there is no button to save, so an empty form can't replace its
  // contents.
  await expect(app.top.getByRole('button', { name: '存草稿' })).toHaveCount(0)
  await app.tap('重新加载')
  await expect(app.top.getByLabel('服务内容')).toHaveValue('待补照片')
  await app.tap('发布')
  await app.tap('直接发布')
  // A log without a node needs a place, which is checked when the user chooses to publish
  // directly.
  await say(app, '请填写服务地点')
  await app.top.getByRole('textbox', { name: '服务地点' }).fill('东门')
  await app.tap('发布')
  await app.next({ path: `${drafts}/release`, code: '9999', msg: '' })
  await app.tap('直接发布')
  await say(app, '发布失败')
  await app.tap('发布')
  await app.tap('直接发布')
  await expect(app.title).toHaveText('发布成功')
  // Skips the refused first attempt and takes the second. Without a node, the body must carry
  // neither a node nor a status for one.
  const [, released] = await bodies(app, `${drafts}/release`)
  expect(released).not.toHaveProperty('nodeCode')
  expect(released).not.toHaveProperty('status')
  await app.allLoaded()
  const lists = async () => (await app.requests(`${contents}/page`)).length
  // Counted after all requests are over, so a higher number later can only come from loading the
  // list again.
  const before = await lists()
  await app.tap('返回')
  await expect(cards(app)).toHaveCount(3)
  // Right after the response, a server may not list the log yet.
  await expect.poll(lists).toBeGreaterThan(before)

  await app.top.getByRole('tab', { name: '发布' }).click()
  await cards(app).filter({ hasText: '待补照片' }).getByRole('button', { name: '编辑' }).click()
  await app.tap('选择节点')
  await chooseNode(app, '锦绣江南花园三期业主大会', '宣传公告', '业主群答疑')
  await app.tap('确认发布')
  // Closing the question without an answer sends nothing.
  await expect(app.top.getByText('请确认是否需要完成当前节点')).toBeVisible()
  await app.pressBack()
  await expect(app.top.getByText('请确认是否需要完成当前节点')).toHaveCount(0)
  // Without an answer the app can't know whether to complete the node, so it must not send the
  // log.
  expect(await app.requests(`${contents}/modify`)).toEqual([])
  // The chosen node is no entry: the way back asks nothing.
  await app.pressBack()
  await cards(app).filter({ hasText: '待补照片' }).getByRole('button', { name: '编辑' }).click()
  await app.tap('选择节点')
  await chooseNode(app, '锦绣江南花园三期业主大会', '宣传公告', '业主群答疑')
  await app.tap('确认发布')
  await app.tap('仅发布')
  await expect(app.title).toHaveText('发布成功')
  // Status 1 leaves the node open, in contrast to the 2 sent when the log completes it. The place
  // from the draft must be kept.
  expect(await bodies(app, `${contents}/modify`)).toMatchObject([{ nodeCode: 'XM2001-2-3', status: 1, place: '东门' }])
})

test("users without the right can't publish a log without a node or at another project's node", async ({ app }) => {
  // The number tells how often the button for publishing directly shows. The first user sees it
  // but is refused at the tap, the second doesn't get it at all.
  for (const [phone, entries] of [
    ['13800000006', 1],
    ['13800000007', 0],
  ] as const) {
    await app.login(phone)
    await app.open(editor)
    await app.top.getByLabel('服务内容').fill('巡查')
    await app.tap('发布')
    await expect(app.top.getByRole('button', { name: '去关联节点' })).toBeVisible()
    await expect(app.top.getByRole('button', { name: '直接发布' })).toHaveCount(entries)
    // The second user is the last one, so the steps after the loop run with this login and the
    // panel still open.
    if (!entries) continue
    await app.tap('直接发布')
    await say(app, '无权限')
  }
  // The log isn't linked to the node either, even if the first response gets lost.
  await app.tap('去关联节点')
  // Losing the response for the node's details must not count as permission: the app still has to
  // learn that this user can't change the node.
  await app.next({ path: '/teamwork/tk/node/detail/get', drop: true })
  await chooseNode(app, '锦绣江南花园三期业主大会', '宣传公告', '业主群答疑')
  await app.tap('确认发布')
  await say(app, '您没有权限修改该节点')
  expect(await app.requests(`${contents}/create`)).toEqual([])
})
