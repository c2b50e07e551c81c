/*
 * Exercises the schedule pages, where a strip of weekdays and a list of schedules grouped by day
 * have to stay in step. The helpers read the strip, its selected day and the headings of the list;
 * turn swipes the strip by weeks and showOneWeek compares the two. Responses to the list are held,
 * failed or altered before the action that asks for them, to check which week, day and title
 * remain on screen. Further tests cover series, private schedules and links to logs and nodes.
 */
import { colleagueOf } from './colleague'
import { habits } from './habits'
import { type App, expect, test } from './support'

const folder = '/pages/workspace/teamwork/schedule'
const [list, relate] = ['/teamwork/tk/work/schedule/list', '/teamwork/tk/content/schedule/relate/add']
const published = '/pages/workspace/teamwork/worklog/modules/publishSuccess?type=save&contentCode=NR3001'

const strip = (app: App) => app.top.getByRole('group', { name: '日期' })
const selected = (app: App) => strip(app).locator('[aria-current]')
const headings = (app: App) => app.top.getByRole('heading', { level: 2 })
/**
 * The name matches a part of the heading, so 今日安排 also finds 今日安排(5) and callers needn't know the
 * count.
 */
const day = (app: App, heading: string) => app.top.locator('section').filter({ has: app.page.getByRole('heading', { name: heading }) })
/** Finds a schedule of today by its title. */
const card = (app: App, title: string) => day(app, '今日安排').locator('.schedule-card').filter({ hasText: title })

/** Swipes to the Monday of a later or earlier week. */
async function turn(app: App, weeks: number) {
  // The strip has to be visible, as boundingBox gives null otherwise. Each week takes one swipe,
  // and a negative distance leads to later weeks: turn(app, -2) swipes twice by +120. The loop
  // itself doesn't wait for a week to load.
  const { y } = (await strip(app).boundingBox())!
  for (let turned = 0; turned < Math.abs(weeks); turned++) await app.swipe(weeks > 0 ? -120 : 120, y + 30)
}

/** Checks that the strip and the list start with the same day. */
async function showOneWeek(app: App) {
  // The number of the first day is read once, while the heading is waited for, so the strip must
  // already have turned. The 月 before the number prevents a partial match: for 1 the pattern finds
  // 月1日( but not 月21日(.
  const monday = await strip(app).getByRole('button').first().locator('b').innerText()
  await expect(headings(app).first()).toHaveText(new RegExp(`月${monday}日\\(`))
}

habits('schedules', {
  pages: [`${folder}/index`, `${folder}/relate?code=NR3001`, `${folder}/modules/publishSuccess?code=RC1001&batch=0`],
  loads: [[`${folder}/index`, list, '今日安排(5)']],
  changes: {
    'schedules linked to a log': {
      below: `${folder}/index`,
      async make(app) {
        await app.open(published)
        await app.tap('关联日程')
        await card(app, '新员工带看与礼仪培训').click()
        await app.tap('完成')
      },
      path: relate,
      shows: (app) => expect(card(app, '新员工带看与礼仪培训').getByLabel('已关联日志')).toBeVisible(),
    },
  },
})

test('after several quick swipes on a slow network the last week shows', async ({ app }) => {
  await app.login()
  await app.open(`${folder}/index`)
  await expect(app.top.getByText('今日安排(5)')).toBeVisible()
  await app.next({ path: list, hold: true })
  await turn(app, 3)
  await expect(selected(app)).toContainText('周一')
  await showOneWeek(app)
  // The late response belongs to a previous week.
  await app.release()
  // Three weeks ahead and two back leave the page one week after the start. The released response
  // must not replace that week's list.
  await turn(app, -2)
  await showOneWeek(app)

  // After a failed load a tap on a day of the strip loads its week again.
  await app.next({ path: list, status: 500 })
  await turn(app, 1)
  await expect(app.page.getByText('服务调用失败')).toBeVisible()
  // The first failure is an HTTP status and the second a refusal with code 9999; they lead to
  // different messages, so each can be told apart.
  await app.next({ path: list, code: '9999', msg: '' })
  await turn(app, 1)
  await expect(app.page.getByText('加载日程数据失败')).toBeVisible()
  await strip(app).getByRole('button', { name: '周三' }).click()
  await showOneWeek(app)
})

test('a changed schedule never shows its former data, even if it fails to reload', async ({ app }) => {
  const detail = '/teamwork/tk/work/schedule/detail'
  const title = '业主大会筹备组例会'
  // Sets away and clears it at once, which the page takes as a return to the app, and it loads its
  // data again.
  const comeBack = () => app.page.evaluate(() => ((window.phone.away = true), (window.phone.away = false)))
  await app.login()
  await app.open(`${folder}/index`)
  await card(app, title).click()
  await expect(app.title).toHaveText('日程详情')
  await expect(app.top.getByText(title)).toBeVisible()
  // Without a change the shown data stay after a failed reload.
  await app.next({ path: detail, status: 500 })
  await comeBack()
  await expect(app.page.getByText('服务调用失败')).toBeVisible()
  await expect(app.top.getByText(title)).toBeVisible()

  await app.tap('编辑')
  await app.top.getByLabel('日程标题').fill('筹备组碰头会')
  // The change makes the list load again as well. This failure and the one for the detail are each
  // queued before the step that triggers the load, and on either page 重新加载 must appear, not the
  // old title.
  await app.next({ path: list, status: 500 })
  await app.tap('发布')
  await expect(app.title).toHaveText('修改成功')
  await app.next({ path: detail, status: 500 })
  await app.tap('返回')
  await app.tap('重新加载')
  await expect(app.top.getByText('筹备组碰头会')).toBeVisible()
  await app.pressBack()
  await app.tap('重新加载')
  await expect(card(app, '筹备组碰头会')).toBeVisible()

  const search = app.top.getByRole('searchbox')
  await app.next({ path: list, status: 500 })
  await search.fill('筹')
  // The failed search must be over before the list is checked, or the old cards would show merely
  // because the response is still missing. 公告张贴情况复查 doesn't contain 筹, so it proves that the old
  // list has stayed.
  await app.allLoaded()
  await expect(card(app, '公告张贴情况复查')).toBeVisible()
  await search.press('Enter')
  await expect(app.top.locator('.schedule-card')).toHaveText([/筹/, /筹/])
})

test('a schedule page left open overnight moves on to the new day', async ({ app }) => {
  await app.login()
  await app.open(`${folder}/index`)
  await expect(selected(app)).toContainText('今')
  await app.sleepUntil('2027-06-21T08:00')
  await expect(selected(app)).toHaveText('周一今')
  // Weeks start on Monday, so on a Monday today's heading is the first of the list; one day later
  // it is the second, nth(1).
  await expect(headings(app).first()).toHaveText(/^今日安排/)

  // A chosen day stays.
  await strip(app).getByRole('button', { name: '周四' }).click()
  await app.sleepUntil('2027-06-22T08:00')
  await expect(strip(app).getByRole('button', { name: '周二' })).toContainText('今')
  await expect(selected(app)).toContainText('周四')
  await expect(headings(app).nth(1)).toHaveText(/^今日安排/)
})

test('the strip follows the list, and the list follows the strip', async ({ app, page }) => {
  await app.login()
  await app.open(`${folder}/index`)
  await expect(app.top.getByText('今日安排(5)')).toBeInViewport()
  // The earlier days are above the visible part.
  await expect(headings(app).first()).not.toBeInViewport()
  await expect(selected(app)).toContainText('今')
  await turn(app, -1)
  await showOneWeek(app)
  const before = (await app.requests(list)).length
  await strip(app).getByRole('button', { name: '周三' }).click()
  // The wheel acts on what lies under the pointer, so the pointer is moved onto the list first.
  // Scrolling up by 2000 reaches Monday and must not ask the server again.
  await page.mouse.move(195, 500)
  await page.mouse.wheel(0, -2000)
  await expect(selected(app)).toContainText('周一')
  expect(await app.requests(list)).toHaveLength(before)

  // Text that is typed during a load is searched for after the load.
  await app.next({ path: list, hold: true })
  for (const text of ['公告', '韩松', '韩松涛']) await app.top.getByRole('searchbox').fill(text)
  // Of the three texts only the first is sent while its response is held: one request more than
  // before. After the release the last text, 韩松涛, decides what is shown.
  await expect.poll(() => app.requests(list)).toHaveLength(before + 1)
  await app.release()
  await expect(app.top.locator('.schedule-card')).toHaveText([/韩松涛/])
})

test('a week that loads while another tab or page shows starts at today once the user returns', async ({ app }) => {
  await app.login()
  await app.open('/pages/workspace/teamwork/index')
  await app.next({ path: list, hold: true })
  await app.tap('日程安排')
  await expect.poll(async () => (await app.requests(list)).length).toBe(1)
  await app.tap('项目流程')
  await app.release()
  await app.allLoaded()
  await app.tap('日程安排')
  await expect(app.top.getByText('今日安排(5)')).toBeInViewport()
  await expect(headings(app).first()).not.toBeInViewport()

  await app.next({ path: list, hold: true })
  await turn(app, 1)
  await strip(app).getByRole('button', { name: '周日' }).click()
  await app.tap('新增日程')
  await expect(app.title).toHaveText('新建日程')
  await app.release()
  await app.allLoaded()
  await app.pressBack()
  // 周日 was chosen before its week had loaded. The last heading in view shows that the list
  // scrolled there and didn't stay at the first day.
  await expect(headings(app).last()).toBeInViewport()
  await expect(selected(app)).toContainText('周日')

  // Two quick taps load the tab again and scroll to its top. On a busy machine the pause between the taps may be too long.
  await expect(async () => {
    await app.top.getByRole('button', { name: '日程安排' }).dblclick()
    await expect(headings(app).first()).toBeInViewport({ timeout: 3000 })
    await expect(selected(app)).toContainText('周一', { timeout: 3000 })
  }).toPass()
})

test('a part of a repeating schedule can be changed and deleted', async ({ app, page }) => {
  await app.login()
  await app.open(`${folder}/index`)
  // No other schedule of the week has this time.
  const ofSeries = app.top.locator('.schedule-card').filter({ hasText: '19:00' })
  // Needs exactly one schedule of the series in the shown week, since the click on 删除 fails with
  // several matches, and none may be left afterwards.
  async function deletePart(part: string, question: string) {
    await ofSeries.getByRole('button', { name: '删除' }).click()
    await app.tap(part)
    await expect(app.top.getByText(question)).toBeVisible()
    await app.tap('确定')
    await expect(page.getByText('操作成功')).toBeVisible()
    await expect(ofSeries).toHaveCount(0)
    // The question blocks all touches until it has faded out.
    await expect(app.top.getByText(question)).toHaveCount(0)
  }
  await deletePart('删除此日程', '确定要删除此日程吗？')

  await turn(app, 1)
  await ofSeries.click()
  await app.tap('编辑')
  await app.top.getByLabel('日程标题').fill('接待礼仪复训')
  await app.tap('发布')
  await app.tap('修改此日程及后续日程')
  await expect(app.title).toHaveText('修改成功')
  await app.tap('返回')
  await app.pressBack()
  await expect(ofSeries).toContainText('接待礼仪复训')
  await turn(app, 1)
  await showOneWeek(app)
  await expect(ofSeries).toContainText('接待礼仪复训')
  await deletePart('删除此日程及后续日程', '确定要删除此日程及后续日程吗？')
  await turn(app, 1)
  await showOneWeek(app)
  await expect(ofSeries).toHaveCount(0)
  // Two weeks back is the week in which the series was renamed. It lies before the deleted part,
  // so its schedule is still there.
  await turn(app, -2)
  await expect(ofSeries).toHaveCount(1)

  // The response gets lost, but the server has deleted the schedule.
  const first = app.top.locator('.schedule-card').first()
  // count() doesn't wait, so it is read only after the check above has seen the week's schedules.
  // The lost response must still lead to one card less.
  const before = await app.top.locator('.schedule-card').count()
  await app.next({ path: '/teamwork/tk/work/schedule/del', drop: true })
  await first.getByRole('button', { name: '删除' }).click()
  await app.tap('确定')
  await expect(app.top.locator('.schedule-card')).toHaveCount(before - 1)
})

test("a colleague's private schedule can't be opened by other users, and the page shows the reason", async ({ app }) => {
  const { post } = await colleagueOf(app)
  const code = await post<string>('/teamwork/tk/work/schedule/add', {
    title: '体检',
    place: '市一医院',
    memberList: [{ phone: '13800000002', name: '周启航' }],
    type: 2,
    desc: '',
    startDate: '2027-01-05 09:00:00',
    endDate: '2027-01-05 10:00:00',
    visibilityRequest: { type: 2 },
  })
  await app.login()
  await app.open(`${folder}/detail?code=${code}`)
  await expect(app.top.getByText('该日程未对您公开')).toBeVisible()
  await expect(app.top.getByText('体检')).toHaveCount(0)
})

test('if the user leaves before the week has loaded, no error shows', async ({ app, page }) => {
  await app.login()
  await app.open(published)
  await app.next({ path: list, hold: true })
  await app.tap('关联日程')
  await expect.poll(() => app.requests(list)).toHaveLength(1)
  await app.pressBack()
  await expect(app.top.getByRole('button', { name: '关联日程' })).toBeVisible()
  await app.allLoaded()
  // count() looks once. An awaited toHaveCount(0) would wait until a message has faded out and so
  // pass even if one had been shown.
  expect(await page.getByText('获取日程列表失败').count()).toBe(0)
  await app.release()
})

test('schedules of two weeks are linked to a log, and a schedule to a node', async ({ app, page }) => {
  await app.login()
  await app.open(published)
  await app.tap('关联日程')
  await expect(app.top.getByRole('button', { name: '完成' })).toBeDisabled()
  const [later, gone] = [card(app, '消防通道巡查及维保单位约谈'), card(app, '公告张贴情况复查')]
  await later.click()
  await gone.click()
  await gone.click()
  await app.next({ path: list, status: 500 })
  await turn(app, 2)
  await expect(page.getByText('获取日程列表失败')).toBeVisible()
  // The reply lacks the chosen day. The list then begins with the first day of the reply.
  await page.route(
    `**${list}`,
    async (call) => {
      const reply = await (await call.fetch()).json()
      await call.fulfill({ json: { ...reply, data: reply.data.slice(1) } })
    },
    { times: 1 },
  )
  await turn(app, -1)
  await expect(headings(app).getByText('今日安排')).toHaveCount(0)
  await expect(headings(app).first()).toBeInViewport()
  await expect(selected(app)).toContainText('周一')
  // Choices outlast a change of week: together with the one from today this makes two codes, with
  // today's first.
  await app.top.locator('.schedule-card').first().click()
  await app.next({ path: relate, code: '9999', msg: '日志正在更新' })
  await app.tap('完成')
  await expect(page.getByText('日志正在更新')).toBeVisible()
  await app.tap('完成')
  await expect(page.getByText('关联成功')).toBeVisible()
  await expect.poll(() => app.route()).toBe('pages/main/tabbar/index/index')
  // The first request was refused, so the second one is examined. It repeats the whole choice,
  // which the user didn't have to make again.
  const [, { body }] = await app.requests(relate)
  expect(body).toMatchObject({ code: 'NR3001', scheduleCodeList: ['RC1004', expect.any(String)] })

  await app.open(`${folder}/modules/publishSuccess?code=RC1003&batch=0`)
  await app.tap('关联节点')
  await app.top.getByText('锦绣江南花园三期业主大会').click()
  await app.top.getByText('宣传公告').click()
  await app.top.getByText('业主群答疑').click()
  await app.tap('确认关联')
  await expect(page.getByText('关联成功')).toBeVisible()
  await app.open(`${folder}/index`)
  await expect(card(app, '业主大会筹备组例会')).toContainText('锦绣江南花园三期业主大会')
  // A schedule of a series can't be linked to a node.
  await app.open(`${folder}/modules/publishSuccess?code=RC1005&batch=2`)
  // An array with one text demands exactly one button, so the button 关联节点 must be missing.
  await expect(app.top.getByRole('button')).toHaveText(['返回'])
})
