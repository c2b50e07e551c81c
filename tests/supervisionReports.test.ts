import { choosePhotos } from './choosePhotos'
import { habits } from './habits'
import { type App, expect, test } from './support'

const report = '/pages/workspace/monitor/supervision/report'
const list = `${report}/index?projectCode=JL3001`
const added = `${report}/add?projectCode=JL3001&reportType=1`
const create = '/eval/supervision/report/create'

habits('reports on a project', { pages: [list, added, `${report}/detail?reportCode=HB1001`, `${report}/edit?reportCode=HB1001`] })

const row = (app: App, name: string) => app.top.getByRole('region', { name, exact: true })
async function submit(app: App) {
  await app.tap('提交')
  await app.top.getByRole('dialog').getByRole('button', { name: '确定' }).click()
}

test('a report is written with a table and photos, changed and deleted', async ({ app, page }) => {
  await app.login()
  await app.open(list)
  await app.tap('写汇报')
  await expect(app.title).toHaveText('新增汇报')
  await app.top.getByLabel('到场人数').fill('250')
  await app.tap('提交')
  await expect(page.getByText('工作内容必填')).toBeVisible()
  await expect(app.top.getByLabel('到场人数')).toHaveValue('200')
  await app.top.getByLabel('工作内容').fill('巡查屋面')
  await app.tap('提交')
  await expect(page.getByText('检查明细必填')).toBeVisible()
  await row(app, '检查明细').getByLabel('部位').fill('2幢屋面')
  await app.tap('新增明细')
  await row(app, '检查明细2').getByLabel('发现的问题').fill('排水口堵塞')
  await app.tap('提交')
  await expect(page.getByText('部位必填')).toBeVisible()
  await row(app, '检查明细2').getByLabel('部位').fill('3幢屋面')
  // The camera opens without the watermark of an inspection.
  await app.top.getByLabel('添加照片').first().click()
  await page.getByText('拍照').click()
  await expect(page).toHaveURL(/camera\?maxCount=3\b/)
  await app.pressBack()
  await choosePhotos(app, '屋面.svg')
  await expect(row(app, '检查明细1').getByAltText('照片')).toHaveCount(1)
  await expect(app.top.getByText('上传中')).toHaveCount(0)

  // The response gets lost, but the server has the report: the app doesn't send it again.
  await app.next({ path: create, drop: true })
  await submit(app)
  await expect(app.title).toHaveText('汇报记录')
  const cards = app.top.locator('.card').filter({ hasText: '监理日报' })
  await cards.first().click()
  await expect(app.top).toContainText('排水口堵塞')
  await expect(app.top.getByAltText('照片')).toHaveCount(1)

  await app.tap('编辑')
  await expect(app.top.getByLabel('工作内容')).toHaveValue('巡查屋面')
  await row(app, '检查明细1').getByRole('button', { name: '删除', exact: true }).click()
  await app.top.getByLabel('工作内容').fill('巡查屋面与天沟')
  await submit(app)
  await expect(app.title).toHaveText('汇报详情')
  await expect(app.top).toContainText('巡查屋面与天沟')
  await expect(app.top).not.toContainText('2幢屋面')
  await expect(app.top).toContainText('3幢屋面')

  await app.tap('删除')
  await app.top.getByRole('dialog').getByRole('button', { name: '删除' }).click()
  await expect(app.title).toHaveText('汇报记录')
  await expect(page.getByText('删除成功')).toBeVisible()
})

test("if a changed report fails to load, the page doesn't show its former text", async ({ app }) => {
  const content = '/eval/supervision/report/content'
  await app.login()
  await app.open(`${report}/detail?reportCode=HB1001`)
  await expect(app.top).toContainText('多云')
  await app.tap('编辑')
  await expect(app.top.getByLabel('天气')).toHaveValue(/多云/)
  await app.next({ path: content, status: 503 })
  await app.pressBack()
  await app.allLoaded()
  await expect(app.top).toContainText('多云')

  await app.tap('编辑')
  await app.top.getByLabel('天气').fill('大雨')
  await app.next({ path: '/eval/supervision/report/edit', hold: true })
  await submit(app)
  await expect.poll(async () => (await app.requests('/eval/supervision/report/edit')).length).toBe(1)
  await app.next({ path: content, status: 503 })
  await app.release()
  await expect(app.title).toHaveText('汇报详情')
  await app.tap('重新加载')
  await expect(app.top).toContainText('大雨')
})

test('a report with a file opens the file, and keeps it after a change', async ({ app, page }) => {
  await app.login()
  await app.open(`${report}/detail?reportCode=HB1005`)
  await app.tap('编辑')
  await row(app, '检查明细').getByLabel('部位').fill('屋面')
  await submit(app)
  await expect(app.title).toHaveText('汇报详情')
  await expect(app.top.getByRole('heading', { name: '监理工作' })).toBeVisible()
  // A browser without a PDF viewer downloads the file.
  const shows = await page.evaluate(() => navigator.pdfViewerEnabled)
  const opened = shows ? page.waitForEvent('popup') : page.waitForEvent('download')
  await app.tap('业主大会公告.pdf')
  expect((await opened).url()).toContain('blob:')
})
