import { habits } from './habits'
import { type App, expect, test } from './support'

const task = '/pages/workspace/good/detail/index'
const inspections = '/pages/workspace/eval'

const stored = (app: App, key: string) => app.page.evaluate((name) => JSON.parse(localStorage.getItem(`corvane:${name}`) ?? 'null'), key)
const addressOf = (app: App) => decodeURIComponent(new URL(app.page.url()).hash)
/** Chooses the system camera, which prints no watermark. */
const useSystemCamera = (app: App) => app.page.evaluate(() => localStorage.setItem('corvane:cameraType', '"native"'))

habits('service tasks', {
  pages: [
    `${task}?goodsCode=GO2001&type=`,
    `${inspections}/manage/index`,
    `${inspections}/pat/modules/evalPreInit?code=XC3001&id=3001&title=承接查验`,
    `${inspections}/priceCalculate`,
  ],
  loads: [
    [`${task}?goodsCode=GO2001&type=`, '/order/good/service/channel/detail', '开始服务'],
    [`${inspections}/manage/index`, '/eval/assign/list', '项目服务'],
    [`${inspections}/pat/modules/evalPreInit?code=XC3001&id=3001`, '/eval/app/assigndata/root/list', '供配电'],
  ],
})

test('the workspace leads to the check items of an inspection, after a question about the watermark', async ({ app, page }) => {
  await app.login()
  await app.open('/pages/main/tabbar/workspace/index')
  await app.card('锦绣江南花园三期承接查验').getByRole('button', { name: '去处理' }).click()
  const start = app.top.getByRole('button', { name: '开始服务' })
  const prepare = app.top.locator('.bottom-sheet').filter({ hasText: '服务准备' })

  await start.dblclick()
  await expect(prepare).toHaveCount(1)
  await prepare.getByText('水印品牌logo').click()
  await page.getByText('不展示', { exact: true }).click()
  await expect(prepare).toContainText('不展示')
  await prepare.getByRole('button', { name: '取消' }).click()
  await expect(prepare).toHaveCount(0)

  // A cancelled choice is forgotten. After a failed load the inspection doesn't start.
  await app.next({ path: '/eval/assign/info', code: '9999', msg: '项目维护中' })
  await start.click()
  await expect(prepare).not.toContainText('不展示')
  await prepare.getByText('水印品牌logo').click()
  await page.getByText('不展示', { exact: true }).click()
  await prepare.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('项目维护中')).toBeVisible()
  expect(await stored(app, 'EvalCameraLogoDisplay')).toBe(false)

  await start.click()
  await expect(prepare).toContainText('不展示')
  await prepare.getByRole('button', { name: '确定' }).click()
  await expect(app.title).toHaveText('锦绣江南花园三期承接查验')
  await expect(app.top.locator('.item-tiles__tile')).toHaveCount(12)
  await app.tap('电梯')
  await expect.poll(() => addressOf(app)).toMatch(/lift\/addrSelectPage\?code=XC3001&id=3001&name=锦绣江南花园三期$/)
  expect([await stored(app, 'evalTopAssignDataCode'), await stored(app, 'evalCurrentProjectSelectItemDataType')]).toEqual(['DT', 1])
  await app.pressBack()
  await app.tap('资料移交')
  await expect.poll(() => addressOf(app)).toMatch(/pat\/index\?code=XC3001&id=3001&title=资料移交&assignDataCode=ZL&name=锦绣江南花园三期$/)
  expect(await stored(app, 'evalTopAssignDataCode')).toBe('DT')
})

test('the preset date of a service follows the current day, and a chosen date stays', async ({ app }) => {
  await app.login()
  await app.open(`${task}?goodsCode=GO3001&type=`)
  const date = app.top.locator('.van-cell').filter({ hasText: '水印服务时间' })
  await app.sleepUntil('2027-06-16T18:00')
  await app.tap('开始服务')
  await expect(date).toContainText('2027-06-16')
  await app.sleepUntil('2027-06-17T08:00')
  await expect(date).toContainText('2027-06-17')
  await date.click()
  await app.turnWheels('12日')
  await app.sleepUntil('2027-06-18T08:00')
  await expect(date).toContainText('2027-06-12')
  await date.click()
  await app.turnWheels('18日')
  await app.tap('确定')
  await expect(app.title).toHaveText('锦绣江南花园三期承接查验')
  expect(await stored(app, 'EvalWarkmaterDateInfo')).toBe('')
})

test('each kind of project starts on its own page, and without a watermark the app asks nothing', async ({ app }) => {
  await app.login()
  await useSystemCamera(app)
  const starts: [goodsCode: string, address: RegExp, assignType: number, project?: string][] = [
    ['GO3001', /evalPreInit\?code=XC3001&id=3001&title=.+承接查验&name=锦绣江南花园三期$/, 1],
    ['GO3002', /evalGovInit\?itemid=7&code=XC3002&title=.+多区域承接查验$/, 1, 'evalGovProjectInfo'],
    ['GO3003', /cycleSelectPage\?code=KH3001&id=3001&title=锦绣江南花园三期$/, 2, 'evalGovProjectInfo'],
    ['GO3005', /evalGovInit\?itemid=6&code=KH3003&title=.+项目考核$/, 2, 'evalGovProjectInfo'],
    ['GO3007', /\/supervision\/check-list\/index\?code=JL3001$/, 3, 'workspaceSupervisionProjectInfo'],
    ['GO3008', /property-supervision\/check-list\/index\?code=JL3002$/, 3, 'workspacePropertySupervisionProjectInfo'],
  ]
  for (const [goodsCode, address, assignType, project] of starts) {
    await app.open(`${task}?goodsCode=${goodsCode}&type=`)
    await app.tap('开始服务')
    await expect.poll(() => addressOf(app)).toMatch(address)
    expect(await stored(app, 'evalCurrentProjectAssignType')).toBe(assignType)
    if (project) expect(address.source).toContain((await stored(app, project)).assignCode)
  }
  expect(await stored(app, 'evalGovCurrentPoint')).toEqual({ pointName: '锦绣江南花园三期', pointCode: null })
})

test('a channel offers the actions that its state allows, to canvassers and to managers', async ({ app, page }) => {
  await app.login()
  const channel = (name: string) => app.top.locator('.channel-card').filter({ has: page.getByRole('heading', { name }) })
  await app.open(`${task}?goodsCode=GO2001&type=`)
  await expect(channel('电话外呼')).toContainText('请访问话务云平台进行服务，具体操作请咨询项目负责人')
  await expect(channel('挂横幅贴公告')).toContainText(/\d开始/)
  await channel('送物料').getByRole('button', { name: '地址' }).click()
  await app.top.getByText('小区东门岗亭').click()
  await expect(page.getByText('地址已复制')).toBeVisible()
  expect(await page.evaluate(() => window.phone.clipboard)).toBe('小区东门岗亭')
  await app.pressBack()
  // Only a manager can open a finished channel of a vote.
  await channel('送物料').getByRole('button', { name: '已结束' }).click()
  await channel('外呼监票').getByRole('button', { name: '申请服务' }).click()
  await expect.poll(() => addressOf(app)).toMatch(/apply\?code=GO2001&type=&defaultSelect=3$/)
  await app.open(`${task}?goodsCode=GO2001&type=master`)
  await channel('送物料').getByRole('button', { name: '已结束' }).click()
  // The channel has no record yet, so the form for a new record opens.
  await expect.poll(() => addressOf(app)).toMatch(/material\/create\?goodsCode=GO2001&communityId=3031$/)
  await app.pressBack()
  await expect(app.title).toHaveText('服务情况')
  await app.pressBack()
  await channel('线下服务').getByRole('button', { name: '开始服务' }).click()
  await expect(app.top.getByText('1幢1单元101室').first()).toBeVisible()
})

test('projects are found by state and name, and a quote is calculated', async ({ app, page }) => {
  await app.login()
  await app.open(`${inspections}/manage/index`)
  const states = app.top.locator('.activity-card .state-tag--dot')
  await expect(states.first()).toHaveText('进行中')
  await app.tap('筛选')
  await app.top.getByRole('button', { name: '已暂停' }).click()
  await expect(states.first()).toHaveText('已暂停')
  await app.top.getByRole('searchbox').fill('没有的项目')
  await page.keyboard.press('Enter')
  await expect(app.top.getByText('项目列表为空')).toBeVisible()

  await app.tap('报价')
  await app.tap('查询')
  await expect(page.getByText('请输入小区总面积')).toBeVisible()
  await app.top.getByLabel('小区总面积').fill('10')
  await app.tap('查询')
  const bill = app.top.locator('.bottom-sheet')
  await expect(bill).toContainText(/最终报价\s*31200 元/)
  await expect(bill).not.toContainText('优惠折扣')
  await app.tap('关闭')
  await app.tap('是')
  await app.top.getByLabel('优惠折扣').fill('85')
  await app.tap('查询')
  await expect(bill).toContainText(/报价金额\s*31200 元\s*优惠折扣\s*85%\s*最终报价\s*26520 元/)
  expect((await app.requests('/eval/app/item/fee/caculate')).map(({ body }) => body)).toEqual([
    { area: '10', elevatorCount: 0, fireControlRoom: 1, discountPercent: '100' },
    { area: '10', elevatorCount: 0, fireControlRoom: 1, discountPercent: '85' },
  ])
})
