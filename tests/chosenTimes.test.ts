/*
 * Chooses dates on the wheels of many forms and checks the rules that these forms share. `choose`
 * opens a row, turns its wheels, confirms, and returns what the row then shows, so the tests
 * compare what the user sees. Tables of addresses run the same check on different forms, and
 * entries without labels fall back to 开始时间 and 结束时间. Tests that depend on the current day set the
 * time with `app.sleepUntil`.
 */
import { type App, expect, test } from './support'

const workspace = '/pages/workspace'
const schedule = `${workspace}/teamwork/schedule/create`
const plan = `${workspace}/monitor/property-supervision/add-point/index?code=JL3002`
const order = 'goodsCode=GO2004&superCode=VS1201&goodsType=1000&cId=3031'

const row = (app: App, label: string) => app.top.locator('.form-row, .van-cell').filter({ hasText: label }).first()

/** Turns a wheel to an entry. Most entries lie above or below the visible part. */
const turn = (app: App, entry: string) =>
  app.top.locator('.van-picker-column__item').getByText(entry, { exact: true }).dispatchEvent('click')

/** Turns the wheels of a row. Returns the time that the row then shows. */
async function choose(app: App, label: string, ...turns: string[]) {
  // Without any turns, this confirms the time at which the wheels open, which reveals that preset
  // time.
  await row(app, label).click()
  const wheels = app.top.getByRole('dialog').filter({ has: app.page.locator('.van-picker') })
  await expect(wheels).toBeVisible()
  for (const entry of turns) await turn(app, entry)
  await wheels.getByRole('button', { name: /^(确认|确定)$/ }).click()
  // The row is read after the dialog has gone, so that the text is the confirmed one.
  await expect(wheels).toHaveCount(0)
  // Takes the date with its time, if the row shows one, and gives `undefined` for a row without a
  // date.
  return /\d{4}-\d\d-\d\d( [\d:]+)?/.exec(await row(app, label).innerText())?.[0]
}

const periods: [what: string, address: string, start?: string, end?: string, before?: (app: App) => Promise<unknown>][] = [
  ['an online voting', `${workspace}/vote/setting/index?code=VS1108`, '网络投票开始时间', '网络投票结束时间'],
  ['an online survey', `${workspace}/survey/setting/index?surveyCode=WJ2001`, '网络投票开始时间', '网络投票结束时间'],
  ['an older questionnaire', `${workspace}/wj/detail/index?key=WQ2001`],
  ['the phone service of an order', `${workspace}/good/settings/call/index?${order}`],
  ['the service of an order at the door', `${workspace}/good/settings/offline/index?${order}`],
  ['the notice of a meeting', `${workspace}/vote/detail/modules/subjectSchedule?subjectCode=VS1101`],
  ['a supervision plan', plan],
  ['a project', `${workspace}/teamwork/items/create`],
  ['a work log', `${workspace}/teamwork/worklog/modules/LogEdit`],
  ['the work at a node', `${workspace}/teamwork/items/process/detail?contentCode=NR3001`],
  ['a schedule', schedule],
  [
    'a series of schedules',
    schedule,
    '开始时间',
    '结束重复',
    async (app) => {
      // The row 结束重复 belongs to a repeated schedule, so a frequency is chosen first.
      await app.tap('更多信息')
      await row(app, '重复频率').click()
      await app.tap('每天')
      await app.tap('确定')
    },
  ],
]

for (const [what, address, start = '开始时间', end = '结束时间', before] of periods)
  test(`${what}: the end's wheels open at the start time, and a chosen time stays as it is`, async ({ app }) => {
    await app.login('13800000001', `/#${address}`)
    await before?.(app)
    // With the start on 2028-07-03, the untouched end must give the same value. The end then moves
    // to 2029, and opening either row again must change neither.
    const from = await choose(app, start, '2028年', '07月', '03日')
    expect(from).toMatch(/^2028-07-03/)
    expect(await choose(app, end)).toBe(from)
    const until = await choose(app, end, '2029年')
    expect(until).toBe(from!.replace('2028', '2029'))
    expect(await choose(app, end)).toBe(until)
    expect(await choose(app, start)).toBe(from)
  })

const stored: [address: string, button: string, start?: string, end?: string][] = [
  [`${workspace}/vote/setting/index?code=VS1108`, '保存设置', '网络投票开始时间', '网络投票结束时间'],
  [`${workspace}/survey/setting/index?surveyCode=WJ2001`, '保存设置', '网络投票开始时间', '网络投票结束时间'],
  [`${workspace}/wj/detail/index?key=WQ2001`, '确定修改'],
  [`${workspace}/good/settings/call/index?${order}`, '保存'],
  [`${workspace}/vote/detail/modules/subjectSchedule?subjectCode=VS1101`, '保存'],
  [`${workspace}/teamwork/items/create?projectCode=XM2001`, '提交'],
  [`${workspace}/teamwork/worklog/modules/LogEdit?type=publish&code=NR3022`, '保存'],
  [`${workspace}/teamwork/items/process/detail?contentCode=NR3001`, '保存'],
  [`${schedule}?mode=edit&code=RC1001`, '发布'],
]

for (const [address, button, start = '开始时间', end = '结束时间'] of stored)
  test(`an end before its start is not saved: ${address}`, async ({ app }) => {
    await app.login('13800000001', `/#${address}`)
    // Different years put the end before the start whatever month and day the forms preset.
    await choose(app, start, '2029年')
    await choose(app, end, '2028年')
    await app.tap(button)
    await expect(app.page.getByText('结束时间不能早于开始时间')).toBeVisible()
  })

test('around New Year a plan made in December continues into the next year, and a plan made in January stays in its year', async ({
  app,
}) => {
  const plans: [address: string, label: string][] = [
    [`${workspace}/visitSchedule/modules/addNewAppoint`, '预约时间'],
    [schedule, '开始时间'],
    [plan, '结束时间'],
  ]
  await app.login()
  await app.sleepUntil('2026-12-31T10:40')
  for (const [address, label] of plans) {
    await app.open(address)
    // From 31 December 2026, February lies in the next year, and the day drops to 28 because
    // February 2027 has no 31st. The following turn to December stays in 2027.
    expect(await choose(app, label, '02月')).toMatch(/^2027-02-28/)
    expect(await choose(app, label, '12月', '04日')).toMatch(/^2027-12-04/)
  }
  // A turn from December to January moves on to the next year. Only the user turns the year back.
  await row(app, '结束时间').click()
  // The last form of the loop is still open with 2027-12-04. January moves the year to 2028, and
  // turning the year back leaves 2027-01-04.
  const year = app.top.locator('.van-picker-column__item--selected').first()
  await expect(year).toHaveText('2027年')
  await turn(app, '01月')
  await expect(year).toHaveText('2028年')
  await turn(app, '2027年')
  await expect(year).toHaveText('2027年')
  await app.tap('确认')
  await expect(row(app, '结束时间')).toContainText('2027-01-04')
  await app.sleepUntil('2027-01-02T10:40')
  await app.open(schedule)
  expect(await choose(app, '开始时间', '12月')).toMatch(/^2027-12-02/)
})

test("costs and claims can't have a date after today", async ({ app }) => {
  await app.login()
  await app.sleepUntil('2027-01-02T10:40')
  for (const [address, label] of [
    [`${workspace}/reimbursement/apply/index?category=1003`, '费用日期'],
    [`${workspace}/good/balance/parttimeFee/addFee?code=VS1201&gCode=GO2001`, '服务日期'],
  ] as const) {
    await app.open(address)
    await row(app, label).click()
    // On 2 January the wheels end at the current day: one month and two days. The filter leaves
    // out the entries for years.
    await expect(app.top.locator('.van-picker-column__item').filter({ hasText: /月|日/ })).toHaveText(['01月', '01日', '02日'])
    await app.tap('取消')
    // In the past year the limit is gone, so 31 December can be chosen as well.
    expect(await choose(app, label, '2026年')).toBe('2026-01-02')
    expect(await choose(app, label, '12月', '31日')).toBe('2026-12-31')
  }
})

test('the preset dates of a new record follow the current day until the user changes them', async ({ app }) => {
  const presets: [address: string, start: string, end?: string][] = [
    [plan, '开始时间', '结束时间'],
    [`${workspace}/teamwork/items/create`, '开始时间', '结束时间'],
    [`${workspace}/process/create`, '开始日期'],
  ]
  await app.login()
  for (const [address, start, end] of presets) {
    // Every round goes back to the same evening, since the round before ended two days later.
    await app.sleepUntil('2027-06-15T18:00')
    await app.open(address)
    await expect(row(app, start)).toContainText('2027-06-15')
    // The form stays open overnight, and its preset date has to move on with the day.
    await app.sleepUntil('2027-06-16T18:00')
    await expect(row(app, start)).toContainText('2027-06-16')
    const route = await app.route()
    // The way back asks nothing: preset dates don't count as entries.
    await app.pressBack()
    await expect.poll(() => app.route()).not.toBe(route)
    await app.open(address)
    await expect(row(app, start)).toContainText('2027-06-16')
    // From here the end belongs to the user and must stay, while the untouched start keeps
    // following the day. The form for a process has no end.
    if (end) await choose(app, end, '2028年')
    const chosen = end && (await row(app, end).innerText())
    await app.sleepUntil('2027-06-17T08:00')
    await expect(row(app, start)).toContainText('2027-06-17')
    if (end) expect(await row(app, end).innerText()).toBe(chosen)
  }
})
