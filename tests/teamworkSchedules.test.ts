import { habits } from './habits'
import { type App, expect, test } from './support'

const folder = '/pages/workspace/teamwork/schedule'
const [list, relate] = ['/teamwork/tk/work/schedule/list', '/teamwork/tk/content/schedule/relate/add']

const strip = (app: App) => app.top.getByRole('group', { name: '日期' })
const selected = (app: App) => strip(app).locator('[aria-current]')
const headings = (app: App) => app.top.getByRole('heading', { level: 2 })
const day = (app: App, heading: string) => app.top.locator('section').filter({ has: app.page.getByRole('heading', { name: heading }) })
/** One of today. */
const card = (app: App, title: string) => day(app, '今日安排').locator('.schedule-card').filter({ hasText: title })

/** To the Monday of a later week, or of an earlier one. */
async function turn(app: App, weeks: number) {
  const { y } = (await strip(app).boundingBox())!
  for (let turned = 0; turned < Math.abs(weeks); turned++) await app.swipe(weeks > 0 ? -120 : 120, y + 30)
}

/** Strip and list begin with the same day. */
async function showOneWeek(app: App) {
  const monday = await strip(app).getByRole('button').first().locator('b').innerText()
  await expect(headings(app).first()).toHaveText(new RegExp(`月${monday}日\\(`))
}

habits('schedules', {
  pages: [`${folder}/index`, `${folder}/relate?code=NR3001`, `${folder}/modules/publishSuccess?code=RC1001&batch=0`],
  loads: [[`${folder}/index`, list, '今日安排(5)']],
  changes: {
    'schedules that a log tells of': {
      below: `${folder}/index`,
      async make(app) {
        await app.open(`${folder}/relate?code=NR3001`)
        await card(app, '新员工带看与礼仪培训').click()
        await app.tap('完成')
      },
      path: relate,
      shows: (app) => expect(card(app, '新员工带看与礼仪培训').getByLabel('已关联日志')).toBeVisible(),
    },
  },
})

test('weeks that are changed quickly on a slow line end with the last one', async ({ app }) => {
  await app.login()
  await app.open(`${folder}/index`)
  await expect(app.top.getByText('今日安排(5)')).toBeVisible()
  await app.next({ path: list, hold: true })
  await turn(app, 3)
  await expect(selected(app)).toContainText('周一')
  await showOneWeek(app)
  // The answer that comes late belongs to a week that was left.
  await app.release()
  await turn(app, -2)
  await showOneWeek(app)

  // Nor does a load that fails leave the days of the strip without a way to load them.
  await app.next({ path: list, status: 500 })
  await turn(app, 1)
  await expect(app.page.getByText('服务调用失败')).toBeVisible()
  await strip(app).getByRole('button', { name: '周三' }).click()
  await showOneWeek(app)
})

test('the strip follows the list, and the list the strip', async ({ app, page }) => {
  await app.login()
  await app.open(`${folder}/index`)
  await expect(selected(app)).toContainText('今')
  await turn(app, -1)
  await showOneWeek(app)
  const before = (await app.requests(list)).length
  await strip(app).getByRole('button', { name: '周三' }).click()
  await page.mouse.move(195, 500)
  await page.mouse.wheel(0, -2000)
  await expect(selected(app)).toContainText('周一')
  expect(await app.requests(list)).toHaveLength(before)

  await app.top.getByRole('searchbox').fill('韩松涛')
  await expect(app.top.locator('.schedule-card').filter({ hasNotText: '韩松涛' })).toHaveCount(0)
})
