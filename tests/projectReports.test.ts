/*
 * Tests the report page of a project with its settings, readers, meetings and calendar, and the
 * editor and list of its daily reports. Most tests set up a late, lost or refused answer, let the
 * user act, and then compare the stored request bodies with the page. Time and network belong to
 * the simulated phone: a test moves the clock or cuts the connection after the page has loaded, to
 * see whether old data is kept, dropped or loaded again. Projects with and without existing data
 * are chosen by the address.
 */
import { colleagueOf } from './colleague'
import { habits } from './habits'
import { type App, expect, test } from './support'

const items = '/pages/workspace/teamwork/items'
const folder = `${items}/report`
const about = 'projectCode=XM2001&projectName=锦绣江南花园三期业主大会&communityId=3001'
const report = `${folder}/index?${about}`
const list = `${folder}/daily-report-list/index?${about}`
const editor = `${folder}/edit-report/index?projectCode=XM2001`
const calls = `${folder}/external-call/index?subjectCode=VS1001&projectCode=XM2001&enabled=false`
/** Report page of a project without settings and reports. */
const newProject = `${folder}/index?projectCode=XM2003&projectName=学府雅居 A%26B 座&communityId=3003`

const tk = '/teamwork/tk/project'
const paths = {
  config: `${tk}/report/config`,
  set: `${tk}/report/config/set`,
  meetings: `${tk}/subject/relate`,
  today: `${tk}/today/report`,
  add: `${tk}/daily/report/add`,
  modify: `${tk}/daily/report/modify`,
}

/**
 * Looks for the text in a status message only, because a form may show the same words, as the row
 * for the sending time does.
 */
const says = (app: App, text: string) => expect(app.page.getByRole('status').getByText(text, { exact: true })).toBeVisible()
const turn = (app: App, name: string) => app.top.getByRole('switch', { name, exact: true })
/**
 * Takes the full path, as listed in `paths`, and returns the bodies in the order of sending.
 */
const sent = async (app: App, path: string) => (await app.requests(path)).map(({ body }) => body)
const summary = (app: App) => app.top.getByLabel('主要工作内容')
/**
 * With a string the whole name must match: "今天" doesn't find "今天，有日报", and "8日" doesn't find
 * "18日". With a regular expression, Playwright ignores `exact`.
 */
const day = (app: App, name: string | RegExp) => app.top.getByRole('button', { name, exact: true })

habits('project reports', {
  pages: [report, list, `${editor}&type=today`, `${editor}&code=RB1001`, calls],
  loads: [
    [report, paths.config, '业主大会会议'],
    [`${editor}&code=RB1001`, `${tk}/daily/report/detail`, /电话提醒未投票业主/],
    [list, `${tk}/daily/report/page`, '今天'],
  ],
  changes: {
    'a daily report': {
      below: list,
      async make(app) {
        await app.tap('编辑')
        await summary(app).fill('今日收票 12 户')
        await app.tap('保存')
      },
      path: paths.modify,
      shows: (app) => expect(app.top.getByText('今日收票 12 户')).toBeVisible(),
    },
  },
})

test('settings keep their hidden sections if the meetings fail to load; then the settings are saved and shared', async ({ app, page }) => {
  await app.login('13800000001', `/#${items}/index`)
  await app.next({ path: paths.config, status: 500 })
  await app.next({ path: paths.meetings, status: 500 })
  await app.card('锦绣江南花园三期业主大会').getByText('汇报').click()
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  // Without loaded settings there is nothing valid to save. A save at this point could replace the
  // stored settings with empty ones.
  await expect(app.top.getByRole('button', { name: '保存' })).toHaveCount(0)
  await app.tap('重新加载')
  await expect(app.top.getByText('沈嘉宁')).toBeVisible()

  // This turns the section off, which is the `status: false` of type 2 in the request below and is
  // checked again after the page is reopened.
  await turn(app, '工作日志').click()
  await app.next({ path: paths.meetings, status: 500 })
  await app.tap('保存')
  await says(app, '保存成功')
  const [first] = await sent(app, paths.set)
  expect(first).toMatchObject({ projectCode: 'XM2001', showFlag: true, showTargetPhone: '13800000007,13900005120' })
  // The lists must match in length, while further fields are ignored. The meeting keeps its two
  // inner switches although the page couldn't load the meetings, and `length: 6` counts the
  // children of the last section without naming them.
  expect(first!.switchList).toMatchObject([
    { type: 1, status: true },
    { type: 2, status: false },
    { type: 3, status: true },
    {
      type: 4,
      status: true,
      childSwitchList: [
        {
          targetCode: 'VS1024',
          switchList: [
            { type: 42, status: false },
            { type: 45, status: true },
          ],
        },
      ],
    },
    { type: 5, status: true, childSwitchList: { length: 6 } },
  ])

  await app.tap('重新加载')
  await expect(turn(app, '业主大会议事规则修订：表决进度')).not.toBeChecked()
  await turn(app, '业主大会议事规则修订：表决进度').click()
  await app.tap('显示许若溪的电话')
  // Sharing is refused while the report is off, and the switch is turned back on for the next
  // attempt. Neither tap has been saved yet.
  await turn(app, '开启汇报').click()
  await app.tap('分享')
  await says(app, '请开启汇报后进行分享')
  await turn(app, '开启汇报').click()
  await app.tap('分享')
  await says(app, '分享成功')
  // Sharing saves the settings first, which makes this the second request. Key 3 is the index of
  // the fourth entry, type 4: with the meetings loaded it has 2 children, where the first request
  // had 1.
  expect((await sent(app, paths.set))[1]).toMatchObject({ switchList: { 3: { childSwitchList: { length: 2 } } } })
  expect(await app.asked('share')).toMatchObject([
    {
      operation: 'card',
      data: {
        miniProgram: {
          id: 'gh_org2001',
          path: 'pages/report/subjectInfo/index?projectCode=XM2001&communityId=3001&projectName=锦绣江南花园三期业主大会',
        },
      },
    },
  ])
  // `void` keeps the assigned object from becoming the result of `evaluate`, which would be sent
  // back to the test.
  await page.evaluate(() => void (window.phone.answers['share.card'] = { fail: { errCode: -2 } }))
  await app.tap('分享')
  await says(app, '分享失败')

  // The files can be shared only once their switch is stored.
  await turn(app, '小区资料').click()
  await app.tap('保存')
  await says(app, '保存成功')
  await turn(app, '小区资料').click()
  await app.tap('分享小区资料')
  await says(app, '请先开启小区资料开关并保存后，再进行分享')

  await app.leaveUnsaved()
  await app.card('锦绣江南花园三期业主大会').getByText('汇报').click()
  // Reopening shows what was stored: the section turned off before the first save, and the
  // meeting's switch and the phone number that were saved by sharing.
  await expect(turn(app, '工作日志')).not.toBeChecked()
  await expect(turn(app, '业主大会议事规则修订：表决进度')).toBeChecked()
  await expect(app.top.getByRole('button', { name: '隐藏许若溪的电话' })).toBeVisible()
})

test('the numbers of a meeting are copied, and their switch is sent only with the settings', async ({ app }) => {
  await app.login()
  await app.open(report)
  const meeting = app.top.getByRole('article').filter({ hasText: '选聘物业服务企业' })
  await meeting.getByRole('button', { name: '外呼号码' }).click()
  await expect(app.top.getByText('057128801002')).toBeVisible()
  await app.tap('复制')
  await says(app, '复制成功')
  // One tap copies all the numbers of the meeting, joined by commas, and not just the one checked
  // above.
  expect(await app.page.evaluate(() => window.phone.clipboard)).toBe('057128801001,057128801002,057427701003')
  await turn(app, '外呼号码').click()
  await app.tap('确定')
  await expect(meeting).toContainText('已开启')
  // An empty list of requests proves something only once nothing is pending. Without this wait, a
  // request sent a little late would go unnoticed.
  await app.allLoaded()
  expect(await sent(app, paths.set)).toEqual([])
  await app.tap('保存')
  await expect.poll(() => sent(app, paths.set)).toHaveLength(1)
  await says(app, '保存成功')
  // The page is opened anew so that the state comes from the server and not from the page on which
  // it was set.
  await app.open(report)
  await expect(meeting).toContainText('已开启')

  await app.top.getByRole('article').filter({ hasText: '议事规则修订' }).getByRole('button', { name: '外呼号码' }).click()
  await expect(app.top.getByText('暂无外呼号码')).toBeVisible()
  await app.tap('复制')
  await says(app, '暂无号码可复制')
})

test('the numbers of a meeting can be switched on even if its code arrives as a number', async ({ app }) => {
  // The code is the number 1024, whereas other answers use strings such as "VS1024". A strict
  // comparison of a number with a string would find no meeting.
  const meetings = [
    { subjectCode: 1024, subjectTitle: '业主大会', startDate: '2027-06-01', endDate: '2027-06-20', status: 4, statusText: '投票中' },
  ]
  await app.login()
  await app.next({ path: paths.meetings, body: { code: '0000', data: meetings } })
  await app.open(report)
  await app.tap('外呼号码 未开启')
  await turn(app, '外呼号码').click()
  await app.tap('确定')
  await expect(app.top.getByText('已开启')).toBeVisible()
})

/**
 * Builds the five sections with the same status: `switches(false)` gives types 1 to 5, all off.
 */
const switches = (status: boolean) => [1, 2, 3, 4, 5].map((type) => ({ type, status }))
/**
 * Each case gives the end of the test's title, the page to open, the request to answer
 * differently, that answer, and the settings expected in the request.
 */
const unseen: [what: string, address: string, path: string, body: object, sent: object][] = [
  [
    'has no settings yet',
    newProject,
    `${tk}/report/auth/list`,
    { code: '0000', data: [{ code: 'SQ1003', phone: '13800007422' }] },
    { showFlag: false, showTargetPhone: '13800007422', switchList: switches(false) },
  ],
  [
    'refuses to show the settings',
    report,
    paths.config,
    { code: '1001', msg: '暂无权限' },
    { showFlag: true, showTargetPhone: '13800000007,13900005120,13800007422', switchList: switches(true) },
  ],
]
for (const [what, address, path, body, settings] of unseen) {
  test(`a reader is approved even if the server ${what}`, async ({ app }) => {
    await app.login()
    await app.open(address)
    const readers = app.top.getByText('汇报给')
    // The page must have loaded before the answers change. In the second case it already holds the
    // settings when the server starts refusing them, and those have to be sent with the new reader
    // at the end.
    await expect(readers).toBeVisible()
    // The answer is repeated up to 9 times, so loading it again gives the same result.
    await app.next({ path, body, times: 9 })
    await readers.click()
    await app.top.getByRole('button', { name: '13800007422' }).click()
    await app.tap('通过')
    await app.tap('确定')
    await says(app, '操作成功')
    // The settings are sent whole, so approving a reader must carry the other values along.
    // Sending just the reader's number would lose the switches.
    expect(await sent(app, paths.set)).toMatchObject([settings])
    expect(await sent(app, `${tk}/report/auth/modify`)).toHaveLength(1)
  })
}

test("today's report is created once, even if the response gets lost, and can then be edited", async ({ app }) => {
  await app.login()
  await app.open(newProject)
  for (const section of ['业主大会会议', '服务团队']) await turn(app, section).click()
  await expect(app.top.getByText('加载中')).toHaveCount(0)
  await day(app, '今天').click()
  await expect(app.title).toHaveText('写日报')
  await app.tap('保存')
  await says(app, '请输入总结内容')
  await summary(app).fill('勘查东立面，空鼓 12 处')
  await app.next({ path: paths.add, drop: true })
  await app.tap('保存')
  // The user sees success although the response was lost: the report is stored, and an error would
  // invite a second one.
  await says(app, '保存成功')
  await day(app, '今天，有日报').click()
  await expect(app.title).toHaveText('编辑日报')
  await expect(summary(app)).toHaveValue('勘查东立面，空鼓 12 处')
  await expect(app.top.getByText('发布方式')).toHaveCount(0)
  await summary(app).fill('勘查东立面，空鼓 14 处')
  await app.tap('保存')
  await expect(app.title).toHaveText('工作汇报')
  // The first save created the report and the second changed it. Two entries here would mean two
  // reports for one day.
  expect(await sent(app, paths.add)).toHaveLength(1)
  await app.tap('查看更多')
  await expect(app.top.getByText('勘查东立面，空鼓 14 处')).toBeVisible()
  await app.tap('分享今天的日报')
  await says(app, '分享成功')
  // The "&" in the project name stays encoded as %26 in the shared path. Decoded, it would end the
  // parameter, and the name would be cut to "学府雅居 A".
  expect(await app.asked('share')).toMatchObject([
    {
      data: {
        miniProgram: {
          path: expect.stringMatching(
            /^pages\/report\/subjectReport\/index\?code=RB\d+&projectCode=XM2003&communityId=3003&projectName=学府雅居 A%26B 座$/,
          ),
        },
      },
    },
  ])
})

test("an address from before midnight doesn't save today's text in yesterday's report", async ({ app }) => {
  await app.login()
  await app.next({ path: paths.today, status: 500 })
  // The address names yesterday's report, RB1001, but also asks for today's. The report of today
  // has to win, which the expected code RB1000 shows.
  await app.open(`${editor}&code=RB1001&type=today&mode=edit`)
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  // While today's report is unknown, there must be no field to type in. Falling back to the code
  // in the address would change yesterday's report.
  await expect(summary(app)).toHaveCount(0)
  await app.tap('重新加载')
  await app.tap('立即发送')
  await summary(app).fill('今天的总结')
  await app.tap('保存')
  await says(app, '保存成功')
  expect(await sent(app, paths.modify)).toEqual([{ code: 'RB1000', summarize: '今天的总结', publishType: 1, publishScheduled: '' }])
})

// The colleague's report reaches the server either before the user taps save or while the user's
// own request is under way. Both must end with the same merged text.
for (const when of ['before a save', 'while a save gets lost']) {
  test(`a colleague's report that arrives ${when} is merged with the typed text, and the next tap saves both`, async ({ app }) => {
    await app.login()
    // XM2003 has no report for today yet, so the first save tries to add one, which is where it
    // meets the colleague's.
    await app.open(`${editor.replace('XM2001', 'XM2003')}&type=today`)
    await summary(app).fill('勘查西立面')
    const { post } = await colleagueOf(app)
    const write = () => post(paths.add, { projectCode: 'XM2003', summarize: '勘查东立面', publishType: 1, publishScheduled: '' })
    if (when === 'before a save') {
      await write()
      await app.tap('保存')
    } else {
      await app.next({ path: paths.add, hold: true, status: 502 })
      await app.tap('保存')
      // The colleague may write only after the user's request has been sent. Only then is the held
      // request released, and it fails with 502.
      await expect.poll(() => sent(app, paths.add)).toHaveLength(1)
      await write()
      await app.release()
    }
    await expect(summary(app)).toHaveValue('勘查东立面\n勘查西立面')
    await app.allLoaded()
    // The merged text is shown but not yet sent, so the user can read it first. Waiting for all
    // requests makes the empty list meaningful.
    expect(await sent(app, paths.modify)).toEqual([])
    await app.tap('保存')
    await says(app, '保存成功')
    expect(await sent(app, paths.modify)).toMatchObject([{ summarize: expect.stringMatching(/^勘查东立面\s+勘查西立面$/) }])
  })
}

test('a report that was opened before midnight is saved for the day on which it was opened', async ({ app }) => {
  await app.login()
  await app.open(`${editor}&type=today`)
  await summary(app).fill('收票 12 户')
  // From here on the server answers as on the next day, with another report as today's. The save
  // must use the code found when the editor opened, or it would overwrite the new report.
  await app.next({ path: paths.today, body: { code: '0000', data: { code: 'RB1001', summarize: '新的一天' } }, times: 9 })
  await app.tap('保存')
  await says(app, '保存成功')
  expect(await sent(app, paths.modify)).toMatchObject([{ code: 'RB1000', summarize: '收票 12 户' }])
})

test('a report left open overnight is sent at its time on the new day, never at a past time', async ({ app }) => {
  await app.login()
  await app.open(`${editor.replace('XM2001', 'XM2003')}&type=today`)
  await summary(app).fill('收票 12 户')
  await app.tap('定时发送')
  await app.tap('保存')
  await says(app, '请选择时间')
  // The message shown just before has the same text, so the search is limited to the form.
  await app.top.locator('.form-row').getByText('请选择时间').click()
  await app.turnWheels()
  // One minute after the chosen 20:00, that time is in the past on this day, so saving asks for a
  // time again and sends nothing.
  await app.sleepUntil('2027-06-17T20:01')
  await expect(app.top.getByText('06月17日')).toBeVisible()
  await app.tap('保存')
  await says(app, '请选择时间')
  expect(await sent(app, paths.add)).toEqual([])
  // At 20:00:30 the chosen minute is still running, and the report is accepted for 20:00:00 of the
  // new day. The time of day was kept while its date moved on.
  await app.sleepUntil('2027-06-18T20:00:30')
  await app.tap('保存')
  await says(app, '保存成功')
  expect(await sent(app, paths.add)).toMatchObject([{ publishType: 2, publishScheduled: '2027-06-18 20:00:00' }])

  // The stored time is given without seconds and is sent back as "09:00:00". The day isn't moved,
  // since this schedule belongs to a stored report.
  const stored = { code: 'RB1000', summarize: '收票', status: 2, publishType: 2, publishSchedule: '2027-06-16 09:00' }
  await app.next({ path: paths.today, body: { code: '0000', data: stored } })
  await app.next({ path: `${tk}/daily/report/detail`, body: { code: '0000', data: stored }, times: 9 })
  await app.open(`${editor}&type=today`)
  await summary(app).fill('收票 13 户')
  await app.tap('保存')
  await expect.poll(() => sent(app, paths.modify)).toMatchObject([{ publishScheduled: '2027-06-16 09:00:00' }])
})

test("data that couldn't load without a network load once there is a network", async ({ app, page }) => {
  await app.login()
  await app.open(report)
  const [marks, waiting] = [app.top.getByRole('button', { name: /有日报/ }), app.top.getByText('有 9 个申请待审核')]
  await expect(waiting).toBeVisible()
  await expect(marks).not.toHaveCount(0)
  // Counted while the network still works, to check at the end that all marks return.
  const marked = await marks.count()
  await app.open(list)
  await page.evaluate(() => void (window.phone.network = 'none'))
  await app.pressBack()
  // Going back loads the data again, which fails here. The page shows no old marks or requests in
  // the meantime.
  await expect(marks).toHaveCount(0)
  await expect(waiting).toHaveCount(0)
  await page.evaluate(() => void (window.phone.network = 'wifi'))
  // No tap comes between the return of the network and this check, so the page must load the data
  // by itself.
  await expect(marks).toHaveCount(marked)
  await expect(waiting).toBeVisible()
})

test('a calendar left open over the end of a month moves on to the new month', async ({ app }) => {
  await app.login()
  await app.open(report)
  await expect(app.top.getByRole('button', { name: /有日报/ })).not.toHaveCount(0)
  await app.sleepUntil('2027-07-01T08:00')
  await expect(app.top.getByRole('button', { name: '2027年7月' })).toBeVisible()
  // `pop` takes the latest request: the calendar must also ask for the reports of July, not just
  // change its heading.
  await expect.poll(async () => (await app.requests(`${tk}/daily/report/view`)).pop()!.query.month).toBe('2027-07')
  await app.top.getByRole('button', { name: '2027年7月' }).click()
  await app.turnWheels('06月')
  // A month picked by the user stays. Only a calendar that showed the current month follows the
  // clock, so June remains on the 1st of August.
  await app.sleepUntil('2027-08-01T08:00')
  await expect(app.top.getByRole('button', { name: '2027年6月' })).toBeVisible()
})

test('a month shows its own reports only, and the search finds text in reports', async ({ app, page }) => {
  const lastYear = `${new Date().getFullYear() - 1}年`
  await app.login()
  await app.open(report)
  await expect(app.top.getByRole('button', { name: /有日报/ })).not.toHaveCount(0)
  await app.next({ path: `${tk}/daily/report/view`, hold: true })
  await app.top.getByRole('button', { name: /年\d+月/ }).click()
  await page.locator('.van-picker-column').getByText(lastYear).click()
  await app.tap('确认')
  await expect(app.top.getByRole('button', { name: new RegExp(`^${lastYear}\\d+月`) })).toBeVisible()
  // The reports of the new month are still held, so marks seen now could only belong to the month
  // shown before.
  await expect(app.top.getByRole('button', { name: /有日报/ })).toHaveCount(0)
  await app.release()
  await day(app, '8日').click()
  await says(app, '该日期暂无日报')

  await app.open(list)
  const [found, other] = [app.top.getByText(/各设一个固定投票点/).first(), app.top.getByText('电话提醒未投票业主')]
  await expect(other).not.toHaveCount(0)
  await app.top.getByRole('searchbox').fill('固定投票点')
  await app.tap('搜索')
  // The other report disappears after the tap on search, which shows that the list was filtered
  // and not just added to.
  await expect(other).toHaveCount(0)
  await found.click()
  await expect(app.title).toHaveText('查看日报')
  await expect(found).toBeVisible()
  // A report opened from the list is for reading, so there is nothing to save.
  await expect(app.top.getByRole('button', { name: '保存' })).toHaveCount(0)
})
