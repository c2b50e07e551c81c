import { habits } from './habits'
import { type App, expect, test } from './support'

const monitor = '/pages/workspace/monitor'
const result = (itemCode: string) => `${monitor}/supervision/result/index?itemCode=${itemCode}&projectCode=JL3001&formCode=JLB01`
const point = `${monitor}/property-supervision/result/index?itemCode=WY03&projectCode=JL3002&formCode=WYB01`
const records = `${monitor}/supervision/records/index?itemCode=WM02&formCode=JLB01`
const record = `${monitor}/supervision/records/detail?itemCode=WM02&formCode=JLB01&batchCode=PCWM02A`

const resultPath = '/eval/supervision/dimension/result/list'
const detailPath = '/eval/supervision/dimension/detail'
const processPath = '/eval/supervision/item/process'
const rulesPath = '/eval/supervision/form/logic/list'

habits('supervision results', {
  pages: [result('WM02'), records, record, `${point}&cycleCode=JH3001`],
  loads: [
    [result('WM02'), resultPath, '检查概况'],
    [records, '/eval/supervision/records', '欧阳静怡'],
    [record, '/eval/supervision/detail/date', '检查概况'],
  ],
})

const dimension = (app: App, title: string) => app.top.locator('.supervision-result__row').filter({ hasText: title })
/** Sheet with the results of a dimension. */
const sheet = (app: App) => app.page.locator('.result-sheet')

test('an asset is supervised: its result shows the findings and leads back to the task, and each visit is kept', async ({ app, page }) => {
  await app.login()
  await app.open(result('WLM01'))
  await expect(dimension(app, '外墙面层与保温')).toContainText('未填写')
  await dimension(app, '外墙面层与保温').click()
  await app.allLoaded()
  await expect(sheet(app)).toHaveCount(0)

  await app.open(`${monitor}/supervision/task/index?itemCode=WLM01&projectCode=JL3001&formCode=JLB01&dimensionCode=MC-WLM01`)
  await app.top.getByRole('radio', { name: '细微裂缝' }).click()
  await app.top.getByRole('switch', { name: '外墙面层状况需整改' }).click()
  await app.top.getByLabel('裂缝长度').fill('2.5')
  await app.tap('下一条')
  await expect(page.getByText('已保存')).toBeVisible()
  await app.pressBack()

  await expect(dimension(app, '外墙面层与保温')).toContainText('02.需整改外墙面层与保温细微裂缝')
  await expect(app.top.getByText('需整改1')).toBeVisible()
  await dimension(app, '外墙面层与保温').click()
  await expect(sheet(app).getByText('2.5 m')).toBeVisible()
  await sheet(app).getByRole('button', { name: '去监理' }).click()
  await expect(app.title).toHaveText('外墙面层与保温')
  await expect(app.top.getByLabel('裂缝长度')).toHaveValue('2.5')
  // Answers hidden by the second visit disappear from the result, but stay in the first record.
  await app.top.getByRole('radio', { name: '面层完好' }).click()
  await app.top.getByRole('switch', { name: '外墙面层状况需整改' }).click()
  await app.tap('下一条')
  // The message about the first save may still show, so the test waits for the next dimension.
  await expect(app.top.getByRole('radio', { name: '面层完好' })).toHaveCount(0)
  await app.pressBack()
  await expect(sheet(app)).toHaveCount(0)
  await expect(dimension(app, '外墙面层与保温')).toContainText('已填写')
  await dimension(app, '外墙面层与保温').click()
  await expect(sheet(app).getByText('面层完好')).toBeVisible()
  await expect(sheet(app).getByText('裂缝长度')).toHaveCount(0)
  await app.pressBack()

  await app.tap('监理记录')
  await expect(app.top.getByRole('link')).toHaveCount(2)
  await app.top.getByRole('link').filter({ hasText: '需整改' }).click()
  await expect(app.title).toHaveText('监理详情')
  await expect(app.top.getByText('2.5 m')).toBeVisible()
})

test("if a result fails to load after a visit, the page doesn't show the former result", async ({ app, page }) => {
  await app.login()
  await app.next({ path: processPath, body: { code: '0000', data: null } })
  await app.open(result('WLM01'))
  await expect(dimension(app, '空鼓与脱落')).toContainText('未填写')
  await expect(app.top.getByText('0/0')).toBeVisible()
  await app.open(`${monitor}/supervision/task/index?itemCode=WLM01&projectCode=JL3001&formCode=JLB01&dimensionCode=KG-WLM01`)
  await app.top.getByLabel('位置').fill('东侧窗角')
  await app.tap('提交')
  await expect(page.getByText('已提交')).toBeVisible()
  for (const path of [processPath, resultPath]) await app.next({ path, status: 503 })
  await app.tap('重新加载')
  await expect(dimension(app, '空鼓与脱落')).toContainText('已填写')
  await expect(app.top.getByText('1/3')).toBeVisible()
})

test('rules that load late hide the same answers as during the visit', async ({ app }) => {
  await app.login()
  await app.next({ path: rulesPath, hold: true })
  await app.open(record)
  await expect(app.top.getByText('裂缝长度')).toBeVisible()
  await expect(app.top.getByRole('heading', { level: 2 })).toHaveCount(4)
  await app.release()
  await expect(app.top.getByText('裂缝长度')).toHaveCount(0)
  await expect(app.top.getByRole('heading', { level: 2 })).toHaveText(['检查概况', '外墙面层与保温'])
})

test('a result that failed to load can be loaded again, and a missing file shows a message', async ({ app, page }) => {
  await app.login()
  await app.next({ path: resultPath, status: 503 })
  await app.open(result('WM02'))
  await app.tap('重新加载')
  await app.next({ path: detailPath, status: 503 })
  await dimension(app, '整改安排').click()
  await sheet(app).getByRole('button', { name: '重新加载' }).click()
  await sheet(app).getByRole('button', { name: '整改通知书（盖章版）.pdf' }).click()
  await expect(page.getByText('下载失败')).toBeVisible()
  await app.pressBack()

  // A response that arrives after its sheet has closed doesn't show in the next sheet.
  await app.next({ path: detailPath, hold: true })
  await dimension(app, '整改安排').click()
  await expect(sheet(app).getByText('加载中...')).toBeVisible()
  await app.pressBack()
  await expect(sheet(app)).toHaveCount(0)
  await dimension(app, '通知住户').click()
  await expect(sheet(app).getByText('通知方式')).toBeVisible()
  await app.release()
  await app.allLoaded()
  await expect(sheet(app).getByText('责任单位')).toHaveCount(0)

  await app.open(records)
  await expect(app.top.getByRole('link')).toHaveCount(2)
  await app.next({ path: '/eval/supervision/detail/date', status: 503 })
  await app.top.getByRole('link').first().click()
  await app.tap('重新加载')
  await expect(app.top.getByText('女儿墙根部', { exact: true })).toBeVisible()
})

test('a point is supervised as a part of its plan, with all its dimensions', async ({ app, page }) => {
  await app.login()
  await app.open(`${point}&cycleCode=JH3001`)
  await dimension(app, '环境卫生').click()
  await sheet(app).getByRole('button', { name: '去监理' }).click()
  await expect(app.title).toHaveText('环境卫生')
  await expect(app.top.getByRole('heading', { name: '秩序维护' })).toBeVisible()
  await app.pressBack()
  await app.tap('监理记录')
  await app.top.getByRole('link').first().click()
  await expect(app.top.getByText('01.')).toBeVisible()

  await app.open(`${monitor}/property-supervision/records/index?itemCode=WY03`)
  await expect(page.getByText('缺少周期编码')).toBeVisible()
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  await app.open(`${monitor}/supervision/result/index`)
  await expect(page.getByText('缺少资产编码')).toBeVisible()
  await expect(app.title).toHaveText('监理记录')
})
