import { type App, expect, test } from './support'

const workspace = '/pages/workspace'
const schedule = `${workspace}/teamwork/schedule/create`
const plan = `${workspace}/monitor/property-supervision/add-point/index?code=JL3002`
const order = 'goodsCode=GO2004&superCode=VS1201&goodsType=1000&cId=3031'

const row = (app: App, label: string) => app.top.locator('.form-row, .van-cell').filter({ hasText: label }).first()

/** Most entries of a wheel lie above or below the part that shows. */
const turn = (app: App, entry: string) =>
  app.top.locator('.van-picker-column__item').getByText(entry, { exact: true }).dispatchEvent('click')

/** Turns the wheels of a row, and returns the time that the row then shows. */
async function choose(app: App, label: string, ...turns: string[]) {
  await row(app, label).click()
  const wheels = app.top.getByRole('dialog').filter({ has: app.page.locator('.van-picker') })
  await expect(wheels).toBeVisible()
  for (const entry of turns) await turn(app, entry)
  await wheels.getByRole('button', { name: /^(确认|确定)$/ }).click()
  await expect(wheels).toHaveCount(0)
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
  ['what was done at a node', `${workspace}/teamwork/items/process/detail?contentCode=NR3001`],
  ['a schedule', schedule],
  [
    'a series of schedules',
    schedule,
    '开始时间',
    '结束重复',
    async (app) => {
      await app.tap('更多信息')
      await row(app, '重复频率').click()
      await app.tap('每天')
      await app.tap('确定')
    },
  ],
]

for (const [what, address, start = '开始时间', end = '结束时间', before] of periods)
  test(`${what}: an end opens at its start, and what was chosen stays as it is`, async ({ app }) => {
    await app.login('13800000001', `/#${address}`)
    await before?.(app)
    const from = await choose(app, start, '2028年', '07月', '03日')
    expect(from).toMatch(/^2028-07-03/)
    expect(await choose(app, end)).toBe(from)
    const until = await choose(app, end, '2029年')
    expect(until).toBe(from!.replace('2028', '2029'))
    expect(await choose(app, end)).toBe(until)
    expect(await choose(app, start)).toBe(from)
  })
