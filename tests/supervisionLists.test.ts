/*
 * Drives the lists of supervision in a browser: groups of assets, the assets of a group, plans by
 * year and month, and reports. The shared habits go over the list pages first; the tests then
 * follow a user through filters, forms and deletions. A test gets its project either by
 * startProject, which taps through a service order, or by opening an address that names it or
 * relies on keepProjects. Replies set with app.next must be in place before the tap or load they
 * are meant for.
 */
import { date } from '../backend/time'
import { habits } from './habits'
import { colleagueOf } from './colleague'
import { type App, expect, test } from './support'

const order = (code: string) => `/pages/workspace/good/detail/index?goodsCode=${code}&type=`
const monitor = '/pages/workspace/monitor'
const groups = `${monitor}/supervision/check-list/index?code=JL3001`
/**
 * Unlike the two check lists, this address names no project, so the test that opens it directly
 * stores the projects with keepProjects first.
 */
const assets = `${monitor}/supervision/point-list/index?parentCode=DT&categoryCode=SB&title=电梯`
const plans = `${monitor}/property-supervision/check-list/index?code=JL3002`
/**
 * JH3001 is the code of a plan, whereas the check lists above take the code of a project.
 */
const points = `${monitor}/property-supervision/point-list/index?code=JH3001`
const items = '/eval/supervision/item/list'
const cycles = '/eval/supervision/time/cycle'

/**
 * The browser keeps localStorage per origin, so the page must already show the app when this runs.
 * The values are JSON texts.
 */
async function keepProjects({ page }: App) {
  await page.evaluate(() => {
    localStorage.setItem('corvane:workspaceSupervisionProjectInfo', '{"assignCode":"JL3001"}')
    localStorage.setItem('corvane:workspacePropertySupervisionProjectInfo', '{"assignCode":"JL3002"}')
  })
}

/** Opens the lists of a project from the task of its service order, as a user does. */
async function startProject(app: App, goodsCode: string) {
  await app.login()
  // The inner quotes belong to the value, which is the JSON form of a string.
  await app.page.evaluate(() => localStorage.setItem('corvane:cameraType', '"native"'))
  await app.open(order(goodsCode))
  await app.tap('开始服务')
  // Waiting for the title lets a caller use the lists at once, without racing the change of page.
  await expect(app.title).toHaveText('监理')
}

/**
 * The route is in the hash of the address. Decoding it lets the patterns below be written with
 * plain slashes.
 */
const addressOf = (app: App) => decodeURIComponent(new URL(app.page.url()).hash)
/**
 * Gives a locator, not texts, so each expectation reads the cards anew. Hidden cards are left out,
 * which keeps the counts to the list in view.
 */
const names = (app: App) => app.top.locator('.card:visible').getByRole('heading')
const search = async (app: App, text: string) => {
  await app.tap('搜索')
  await app.top.getByRole('searchbox').fill(text)
  await app.top.getByRole('searchbox').press('Enter')
}

// A load pairs a page with a request and a text of its list. A change tells how it is made, which
// request it sends and what the page below it must show afterwards.
habits('lists of supervision', {
  prepare: keepProjects,
  pages: [groups, assets, plans, points, `${monitor}/property-supervision/add-point/index`],
  loads: [
    [groups, '/eval/supervision/category/tree', '外立面'],
    [plans, `${cycles}/list`, '消防通道与地下车库专项监理'],
    [points, items, '东大门岗亭'],
  ],
  changes: {
    'an asset is deleted': {
      below: groups,
      // The card and the dialog both have a button 删除, so the second one is looked up inside the
      // dialog.
      async make(app) {
        await app.card('电梯').click()
        await app.card('1幢1单元客梯').getByRole('button', { name: '删除' }).click()
        await app.top.getByRole('dialog').getByRole('button', { name: '删除' }).click()
      },
      path: '/eval/supervision/item/del',
      shows: (app) => expect(app.card('电梯')).toContainText('共 3 个'),
    },
    'a plan is added': {
      below: plans,
      async make(app) {
        await app.tap('新增计划')
        await app.top.getByLabel('标题').fill('防汛检查')
        await app.tap('保存')
      },
      path: `${cycles}/create`,
      shows: (app) => expect(app.card('防汛检查')).toBeVisible(),
    },
  },
})

// The group 外立面 has six assets at the start: one needs rectification, three are unchecked. The
// counts further down follow from these numbers.
test('an asset is found in its group and leads to its task, its result or a form', async ({ app, page }) => {
  await startProject(app, 'GO3007')
  await expect(names(app)).toHaveCount(11)
  await app.tap('全部分类')
  await app.tap('建筑本体')
  await expect(names(app)).toHaveText(['外立面', '屋面', '公共门窗'])
  await search(app, '面')
  await expect(names(app)).toHaveText(['外立面', '屋面'])
  // The search result stays until the list loads again. Then all groups of the chosen category show.
  await app.tap('取消')
  // Both names are already there before 取消 is tapped, so without this wait the next expectation
  // would pass at once, even with a load still under way.
  await app.allLoaded()
  await expect(names(app)).toHaveText(['外立面', '屋面'])
  await app.card('外立面').click()
  await expect(app.title).toHaveText('外立面')

  await app.top.getByRole('button', { name: '需整改 1' }).click()
  await expect(names(app)).toHaveText(['5幢东西山墙'])
  await app.top.getByRole('button', { name: '未检查 3' }).click()
  // Filters add up: one asset to be rectified plus three unchecked ones makes four.
  await expect(names(app)).toHaveCount(4)
  await app.card('会所外墙').getByRole('button', { name: '去监理' }).click()
  await expect(page.getByText('当前资产未关联监理表单')).toBeVisible()
  await app.tap('去关联')
  // An asset without a form leads to its own edit page, with the group as itemCode and the asset
  // as assetCode. The address changes some time after the tap, hence the poll.
  await expect.poll(() => addressOf(app)).toMatch(/supervision\/add-point\/index\?mode=edit&itemCode=WLM&assetCode=WLM06$/)
  await app.pressBack()

  await app.card('3幢南立面外墙').getByRole('button', { name: '去监理' }).click()
  await expect(app.title).toHaveText('3幢南立面外墙')
  // No poll is needed here, because the title has already shown that the page is open. The pattern
  // stops at the title and leaves its value open.
  expect(addressOf(app)).toMatch(/task\/index\?pointId=WLM01&itemCode=WLM01&projectCode=JL3001&formCode=JLB01&title=/)
  await expect(app.top.getByRole('heading', { name: '检查概况' })).toBeVisible()
  await app.pressBack()

  // Once no asset has the chosen state, its filter disappears and all remaining assets show.
  await app.top.getByRole('button', { name: '未检查 3' }).click()
  // The second tap on 未检查 took that filter away again, while 需整改 still applies after two visits to
  // other pages.
  await expect(names(app)).toHaveText(['5幢东西山墙'])
  await app.card('5幢东西山墙').getByRole('button', { name: '删除' }).click()
  await expect(app.top.getByRole('dialog')).toContainText('5幢东西山墙确认删除该资产？')
  await app.top.getByRole('dialog').getByRole('button', { name: '删除' }).click()
  await expect(page.getByText('已删除')).toBeVisible()
  // The pattern has no number, so a filter left behind with a count of zero would be found too.
  await expect(app.top.getByRole('button', { name: /需整改/ })).toHaveCount(0)
  await expect(names(app)).toHaveCount(5)
  await app.pressBack()
  // The page below must follow the deletion: six assets less one.
  await expect(app.card('外立面')).toContainText('共 5 个')
  await expect(names(app)).toHaveCount(3)
})

test('a new asset starts with the choice of a form if there are several forms', async ({ app, page }) => {
  await app.login()
  await keepProjects(app)
  await app.open(assets)
  await app.tap('添加资产')
  await page.getByRole('radio', { name: '消防电梯登记表' }).click()
  await app.tap('确定')
  // The address carries the code of the chosen form, and itemCode comes from the parentCode of the
  // list.
  await expect.poll(() => addressOf(app)).toMatch(/add-point\/index\?itemCode=DT&formCode=ZCBDT2$/)
  await app.pressBack()
  await app.tap('添加资产')
  // Going back to the list doesn't reset the choice made before.
  await expect(page.getByRole('radio', { name: '消防电梯登记表' })).toBeChecked()
  await app.pressBack()

  // This address gives the group as categoryId and has no title, yet the page must find its name.
  await app.open(`${monitor}/supervision/point-list/index?categoryId=PF&categoryCode=PT`)
  await expect(app.title).toHaveText('摄像头')
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  await app.tap('添加资产')
  await expect(app.top.getByRole('heading', { name: '选择资产信息表单' })).toBeVisible()
  await app.tap('确定')
  await expect(page.getByText('请选择', { exact: true })).toBeVisible()
  await app.pressBack()

  await app.open(`${monitor}/supervision/point-list/index?parentCode=WLM&categoryCode=JZ`)
  await app.tap('添加资产')
  // No form is chosen in between here: the tap leads straight to the page with its form code.
  await expect.poll(() => addressOf(app)).toMatch(/add-point\/index\?itemCode=WLM&formCode=ZCBWLM$/)
})

test('reports are listed by type, thirty at a time, next to the groups', async ({ app, page }) => {
  await startProject(app, 'GO3007')
  await search(app, '电梯')
  await expect(names(app)).toHaveText(['电梯'])
  await app.tap('统计')
  await expect(page.getByText('正在开发中')).toBeVisible()
  await app.tap('汇报')
  await expect(app.top.getByRole('heading', { level: 1 }).filter({ visible: true })).toHaveText('汇报')
  await expect(names(app)).toHaveCount(30)
  // Bringing the last card into view makes the list load its second page, which adds the last four
  // of 34 reports.
  await names(app).last().scrollIntoViewIfNeeded()
  await expect(names(app)).toHaveCount(34)
  await expect(names(app).filter({ hasText: '未命名汇报' })).toHaveCount(1)
  // With the response held, the old reports must vanish because of the tap on the tab, not because
  // new ones arrive.
  await app.next({ path: '/eval/supervision/report/page', hold: true })
  await app.top.getByRole('tab', { name: '月报' }).click()
  await expect(names(app)).toHaveCount(0)
  await app.release()
  await expect(names(app)).toHaveCount(3)
  // The offset startNum is the number of reports on earlier pages, so page 2 starts at 30. Another
  // type begins again at page 1 and offset 0.
  expect((await app.requests('/eval/supervision/report/page')).map(({ body }) => [body.reportType, body.pageNo, body.startNum])).toEqual([
    [1, 1, 0],
    [1, 2, 30],
    [3, 1, 0],
  ])
  await app.tap('监理')
  await expect(names(app)).toHaveText(['电梯'])
})

const years = (app: App) => app.top.locator('.plan-years').getByRole('button')

/** Opens the month of a day. The latest month of a year is already open. */
async function openMonthOf(app: App, daysAgo: number) {
  // The month loses its leading zero to match the titles, as in 03 and 3月. The exact match keeps
  // 1月 from also finding 11月.
  const [year, month] = date(-daysAgo).split('-')
  await years(app).filter({ hasText: year }).click()
  const title = app.top.locator('.section-title').filter({ has: app.page.getByText(`${Number(month)}月`, { exact: true }) })
  const fold = title.getByRole('button')
  // A tap on an open month would close it, so its state is read first.
  if ((await fold.getAttribute('aria-expanded')) === 'false') await fold.click()
}

test('a plan is added, renamed without a change of its hours, and served', async ({ app, page }) => {
  await startProject(app, 'GO3008')
  await app.tap('新增计划')
  await app.tap('保存')
  await expect(page.getByText('请输入标题').last()).toBeVisible()
  await app.top.getByLabel('标题').fill(' 防汛检查 ')
  // The response gets lost, but the plan is stored once.
  await app.next({ path: `${cycles}/create`, drop: true })
  await app.tap('保存')
  await expect(page.getByText('保存成功')).toBeVisible()
  // A repeated request that stored the plan again would show up as a second card.
  await expect(app.card('防汛检查')).toHaveCount(1)
  const [{ body: created }] = await app.requests(`${cycles}/create`)
  // The blanks around the typed title are gone, and a new plan covers whole days, from 00:00 to
  // 23:59.
  expect(created).toEqual({
    projectCode: 'JL3002',
    title: '防汛检查',
    startTime: expect.stringMatching(/^\d{4}-\d\d-\d\d 00:00$/),
    endTime: expect.stringMatching(/ 23:59$/),
    type: 99,
  })

  await openMonthOf(app, 2)
  await app.card('消防通道与地下车库专项监理').getByRole('button', { name: '编辑' }).click()
  await app.top.getByLabel('标题').fill('消防通道专项监理')
  await app.tap('保存')
  await app.card('消防通道专项监理').getByRole('button', { name: '去服务' }).click()
  const [{ body: renamed }] = await app.requests(`${cycles}/edit`)
  // The hours 08:30 and 18:00 must survive, since a form that knows just days could turn them into
  // 00:00 and 23:59.
  expect(renamed).toEqual({
    code: 'JH3002',
    title: '消防通道专项监理',
    startTime: expect.stringMatching(/ 08:30$/),
    endTime: expect.stringMatching(/ 18:00$/),
  })

  await expect(app.title).toHaveText('消防通道专项监理')
  await app.top.getByRole('tab', { name: '环境保洁' }).click()
  await app.card('客服中心').getByRole('button', { name: '去监理' }).click()
  // Without a form the tap gives a message and the page stays, so the next card can be tapped
  // right away.
  await expect(page.getByText('未关联监理表单')).toBeVisible()
  await app.card('垃圾分类点').getByRole('button', { name: '去监理' }).click()
  await expect(app.title).toHaveText('垃圾分类点')
  // The code of the point joins the plan and the place: JH3002 and WY08 give JH3002WY08.
  expect(addressOf(app)).toMatch(
    /task\/index\?pointId=JH3002WY08&itemCode=JH3002WY08&projectCode=JL3002&formCode=WYB01&cycleCode=JH3002&title=/,
  )
  await expect(app.top.getByRole('heading', { name: '秩序维护' })).toBeVisible()
})

test('plans are grouped by year and month, and an opened group stays open', async ({ app, page }) => {
  await app.login()
  await app.open(plans)
  const shown = years(app).and(page.locator('[aria-pressed=true]'))
  // The year depends on the day of the run, so it is read from the page before the colleague adds
  // a plan.
  const year = await shown.innerText()
  const next = String(Number(year) + 1)
  // The user hasn't chosen the shown year, but it stays when a colleague adds a plan for another year.
  const plan = { projectCode: 'JL3002', title: '年度监理', startTime: `${next}-05-01 00:00`, endTime: `${next}-05-31 23:59`, type: 99 }
  await (await colleagueOf(app)).post(`${cycles}/create`, plan)
  // Opening the form and going back gives the list a reason to load again and learn of the new
  // plan.
  await app.tap('新增计划')
  await expect(app.top.getByLabel('标题')).toBeVisible()
  await app.pressBack()
  await expect(years(app).first()).toHaveText(next)
  await expect(shown).toHaveText(year)
  await openMonthOf(app, 76)
  await expect(app.card('秩序维护监理')).toHaveClass(/plan-over/)
  await openMonthOf(app, 400)
  await expect(app.card('年度服务质量监理')).toBeVisible()
  // Chooses the year alone, without openMonthOf: the card can be tapped because its month is still
  // open from before.
  await years(app)
    .filter({ hasText: date(-76).slice(0, 4) })
    .click()
  await app.card('秩序维护监理').getByRole('button', { name: '删除' }).click()
  await expect(app.top.getByRole('dialog')).toContainText('秩序维护监理')
  await app.top.getByRole('dialog').getByRole('button', { name: '删除' }).click()
  await expect(page.getByText('删除成功')).toBeVisible()
  await expect(app.card('秩序维护监理')).toHaveCount(0)
})

test("a plan opened by its address is loaded, and can't be changed if it fails to load", async ({ app }) => {
  await app.login()
  await app.next({ path: `${cycles}/list`, status: 503 })
  await app.open(`${monitor}/property-supervision/add-point/index?pointId=JH3005&code=JL3002`)
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  // Without the loaded plan there is nothing to save, so the button must be absent and not merely
  // fail.
  await expect(app.top.getByRole('button', { name: '保存' })).toHaveCount(0)
  await app.tap('重新加载')
  await expect(app.top.getByLabel('标题')).toHaveValue('年度服务质量监理')

  // The code is the number 31 here but text in the address, and the plan must be found all the
  // same.
  const groups = [{ month: 6, cycles: [{ code: 31, title: '防汛检查' }] }]
  await app.next({ path: `${cycles}/list`, body: { code: '0000', data: [{ year: 2024, groups }] } })
  await app.open(`${monitor}/property-supervision/add-point/index?pointId=31&code=JL3002`)
  await expect(app.top.getByLabel('标题')).toHaveValue('防汛检查')
})
