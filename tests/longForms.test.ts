/*
 * Submits forms that lack a required value and checks that the empty field comes into view along
 * with its message. The small screen makes the forms longer than the view, so each test can scroll
 * the field away before it submits.
 */
import { expect, test } from './support'

test('a required field that is empty scrolls into view', async ({ app, page }) => {
  // A keyboard leaves about this much of the screen.
  await page.setViewportSize({ width: 360, height: 440 })
  await app.login()
  // The message doesn't always contain the name of the field: 请输入名称 belongs to 小区名称. Hence the
  // table gives both.
  for (const [address, button, request, name] of [
    ['workspace/teamwork/schedule/create', '发布', '请输入日程标题', '日程标题'],
    ['user/settle/settlePage?type=tolva', '申请入驻', '请输入名称', '小区名称'],
    ['workspace/monitor/supervision/report/add?projectCode=JL3001&reportType=1', '提交', '到场人数必填', '到场人数'],
    ['workspace/teamwork/items/rate/add/index?projectCode=XM2001', '提交', '请完善必填信息', '姓名'],
  ] as const) {
    await app.open(`/pages/${address}`)
    const field = app.top.locator('[data-names-field]').filter({ hasText: name }).first()
    await expect(field).toBeVisible()
    await app.allLoaded()
    await app.top.locator('[data-page-scroll]').evaluate((area) => area.scrollTo(0, area.scrollHeight))
    // Makes sure that the tap has something to do; a field in view all along would pass the last
    // check anyway.
    await expect(field, address).not.toBeInViewport()
    await app.tap(button)
    await expect(page.getByText(request)).toBeVisible()
    await expect(field, address).toBeInViewport()
  }
})

test('of several fields with the same name the empty field scrolls into view', async ({ app, page }) => {
  await page.setViewportSize({ width: 360, height: 440 })
  await app.login()
  await app.open('/pages/workspace/monitor/supervision/report/add?projectCode=JL3001&reportType=1')
  // `exact` is needed because 检查明细 is also the beginning of 检查明细2.
  const place = (row: string) => app.top.getByRole('region', { name: row, exact: true }).getByLabel('部位')
  await app.top.getByLabel('到场人数').fill('20')
  await app.top.getByLabel('工作内容').fill('巡查屋面')
  await place('检查明细').fill('2幢屋面')
  await app.tap('新增明细')
  // Fills another field of the second row, so that its 部位 is the one left empty while the first
  // row has a value.
  await app.top.getByRole('region', { name: '检查明细2' }).getByLabel('发现的问题').fill('排水口堵塞')
  await app.top.locator('[data-page-scroll]').evaluate((area) => area.scrollTo(0, 0))
  await app.tap('提交')
  await expect(page.getByText('部位必填')).toBeVisible()
  await expect(place('检查明细2')).toBeInViewport()
})
