/*
 * Checks the statistics of a vote: who may see them, how counting rules change the figures and how
 * buildings are sorted. The tests open a vote by its code, choose a tab and compare the figures on
 * the page before and after an action. Where something must not be loaded or sent, they look at
 * the recorded requests as well.
 */
import { colleagueOf } from './colleague'
import { type App, expect, test } from './support'

const open = (app: App, code: string, phone?: string) => app.login(phone, `/#/pages/workspace/vote/detail/activity/index?code=${code}`)
const tab = (app: App, name: string) => app.top.getByRole('tab', { name })

test('views without the right are disabled and show a message; without any right the page stays empty', async ({ app, page }) => {
  await open(app, 'VS1106', '13800000006')
  await expect(page.getByText('无权限', { exact: true })).toBeVisible()
  // The tab is disabled, and an ordinary click would wait for it to become enabled until the test
  // times out. `force` skips this check.
  await tab(app, '表决结果').click({ force: true })
  await expect(app.top.locator('.card')).toHaveCount(0)
  expect(await app.requests('/poll/manage/subject/vote/report')).toHaveLength(0)

  await open(app, 'VS1106')
  await expect(app.top.getByText('距离 66.67% 还差')).toHaveCount(1)
})

test('a locked report sends no further requests', async ({ app }) => {
  await open(app, 'VS1108')
  await tab(app, '表决结果').click()
  await expect(app.top.getByText('该数据暂未公开')).toBeVisible()
  expect(await app.requests('/poll/manage/subject/total/detail')).toHaveLength(0)
})

test('rules that exclude each other are refused, and saved rules bring new figures for each open topic', async ({ app, page }) => {
  const { post } = await colleagueOf(app)
  // The stored rules already exclude each other. The user doesn't have to correct them.
  const storedPair = { joinNotCycleFromMost: true, joinNotCycleToAbandon: true }
  // Stored before the page opens, so the page loads this pair as the existing rules.
  await post('/poll/vote/exec/config/update', { ...storedPair, topicCodes: ['VS1001-1', 'VS1001-2', 'VS1001-3'] })
  await open(app, 'VS1001')
  await tab(app, '表决结果').click()
  const first = app.top.locator('.card').first()
  const approvals = first.locator('.figures dd').first()
  await expect(approvals).toBeVisible()
  const before = await approvals.innerText()
  await first.getByText('计票设置').click()
  await expect(app.top.getByText('保存后，所有议题都按此计票')).toBeVisible()
  const rule = (name: string) => app.top.getByRole('switch', { name })
  await rule('整个议题未选计入已表决的多数票').click()
  await rule('整个议题未选计入弃权票').click()
  await expect(page.getByText('该选项与"整个议题未选计入已表决的多数票"选项互斥，请勿同时开启')).toBeVisible()
  // The refused switch goes back to off, while the rule turned on before it stays the user's
  // choice.
  await expect(rule('整个议题未选计入弃权票')).not.toBeChecked()
  await rule('弃权票计入赞同票').click()
  await app.tap('保存')
  // Waits until the card shows new figures without the page being opened again.
  await expect(approvals).not.toHaveText(before)
  const saved = (await app.requests('/poll/vote/exec/config/update')).pop()
  // The stored pair goes back unchanged, although its rules exclude each other, and the rules are
  // sent for all three topics.
  expect(saved!.body).toMatchObject({
    ...storedPair,
    abandonToAgree: true,
    passiveToAbandon: false,
    topicCodes: ['VS1001-1', 'VS1001-2', 'VS1001-3'],
  })
})

test("rules that failed to load can't be saved as if all nine were off", async ({ app }) => {
  await app.next({ path: '/poll/vote/exec/config/get', times: 2, status: 500 })
  await open(app, 'VS1001')
  await tab(app, '表决结果').click()
  const settings = app.top.getByText('计票设置')
  await settings.first().click()
  // Both queued failures must be used up before the next click, or that click would meet the
  // second one.
  await expect.poll(async () => (await app.requests('/poll/vote/exec/config/get')).length).toBe(2)
  // No switches at all may show: switches that are off would look like loaded rules and could be
  // saved.
  await expect(app.top.getByRole('switch')).toHaveCount(0)
  await settings.first().click()
  await expect(app.top.getByRole('switch').first()).toBeVisible()
})

test('new rules whose response got lost never show with the figures of the old rules', async ({ app }) => {
  await open(app, 'VS1001')
  await tab(app, '表决结果').click()
  const approvals = app.top.locator('.figures dd').first()
  const before = await approvals.innerText()
  await app.tap('计票设置')
  await app.top.getByRole('switch', { name: '弃权票计入赞同票' }).click()
  // The app gets no answer to its save, yet it has to load figures again.
  await app.next({ path: '/poll/vote/exec/config/update', drop: true })
  await app.tap('保存')
  await expect(approvals).not.toHaveText(before)
})

test('buildings are sorted by their rate: ascending, descending or unsorted', async ({ app }) => {
  await open(app, 'VS1106')
  await tab(app, '楼幢统计').click()
  const rates = app.top.locator('tbody tr td:nth-child(4)')
  // Reading the texts doesn't wait for rows, so the test first waits for all 30.
  await expect(rates).toHaveCount(30)
  const read = async () => (await rates.allInnerTexts()).map(parseFloat)
  const asSent = await read()
  const sort = () => app.top.getByRole('button', { name: '投票比例' }).click()
  await sort()
  // `sort` changes its array, so a copy keeps `asSent` intact for the last check. The comparison
  // by number matters: as text, 100 would come before 20.
  expect(await read()).toEqual([...asSent].sort((one, other) => one - other))
  await sort()
  expect(await read()).toEqual([...asSent].sort((one, other) => other - one))
  // The third click returns to the order in which the server sent the buildings.
  await sort()
  expect(await read()).toEqual(asSent)
})
