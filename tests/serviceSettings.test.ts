import { habits } from './habits'
import { inTheHand } from './inTheHand'
import { type App, expect, test } from './support'

const order = 'goodsCode=GO2001&superCode=VS1201&goodsType=1000&goodsName=%E5%A4%A7%E4%BC%9A&cId=3031&cName=%E7%BF%A0%E6%B9%96'
const door = `/pages/workspace/good/settings/offline/index?${order}`
const checks = `/pages/workspace/good/settings/supervise/index?${order}`
const range = 'type=supervise&cId=3031&cName=%E7%BF%A0%E6%B9%96&gCode=GO2001'
const tree = `/pages/workspace/good/settings/houseSelect/batchSelectHouse?${range}`
const basicPath = '/order/content/config/basic'
const advancedPath = '/order/content/config/advanced'
const structurePath = '/vote/res/queryCommunityStructure.do'
const countPath = '/cs/assign/oversee/allocation/count'
const allocationPath = '/cs/assign/oversee/allocation'
const peoplePath = '/cs/assign/oversee/user/get'
const statisticsPath = '/poll/visit/offline/state'
const latestPath = '/poll/visit/offline/op'

const open = (app: App, address: string) => app.login('13800000001', `/#${address}`)
const choose = (app: App, tab: string) => app.top.getByRole('tab', { name: tab }).click()
const row = (app: App, name: string) => app.top.locator('.form-row, .van-cell').filter({ hasText: name })
const toggle = (app: App, name: string) => app.top.getByRole('switch', { name })
async function lastBody(app: App, path: string) {
  await expect.poll(() => app.requests(path)).not.toEqual([])
  return (await app.requests(path)).pop()!.body
}
const saved = (app: App) => expect(app.page.getByText('保存成功')).toBeVisible()
const waiting = (app: App, total: number) => expect(app.top.getByText(`待分配总数：${total}`, { exact: true })).toBeVisible()

habits('service settings', {
  pages: [
    door,
    checks,
    tree,
    tree.replace('batch', 'search'),
    '/pages/workspace/vote/statistics/achieve/index?code=VS1201&goodsCode=GO2001',
  ],
  loads: [
    [door, `${basicPath}/offline/get`, '基础信息'],
    [tree, structurePath, '东苑'],
  ],
})

test('the service at the door is set up, and volunteers see its settings', async ({ app }) => {
  await open(app, door)
  await app.top.getByLabel('小区位置').fill('东门 3 号岗亭')
  await app.tap('结束时间与活动同步')
  await expect(app.top.getByText('取消同步，服务结束时间与活动可不一致(确认后点击保存按钮生效)')).toBeVisible()
  await app.tap('确定')
  await app.tap('积分/天')
  await app.top.getByText('次', { exact: true }).click()
  await app.tap('保存')
  await saved(app)
  expect(await lastBody(app, `${basicPath}/offline/set`)).toMatchObject({
    serviceLocation: '东门 3 号岗亭',
    communityPosition: ['120.1551', '30.2741'],
    punchCardRange: 1000,
    syncProjectWorkEndTime: false,
    settleMode: 3,
    amount: '180.00',
    leaders: ['OP1001', 'OP1004'],
  })

  await choose(app, '高级设置')
  await toggle(app, '校验验证码').click()
  await row(app, '投票按钮').click()
  await app.top.getByRole('button', { name: '跟随活动的按钮配置' }).click()
  await app.tap('保存')
  await saved(app)
  await expect.poll(() => app.requests(`${advancedPath}/offline/set`)).toHaveLength(1)
  expect(await lastBody(app, `${advancedPath}/offline/set`)).toEqual({ goodsCode: 'GO2001', checkJoinCode: false, syncSubjectButton: 2 })
  await app.open('/pages/workspace/good/detail/index?goodsCode=GO2001')
  await expect(app.top.getByText('积分/次').first()).toBeVisible()
})

test('pay and leaders that a colleague has changed meanwhile are kept', async ({ app, page }) => {
  await open(app, door)
  const stored = await page.request.get(`${app.server}${basicPath}/offline/get?goodsCode=GO2001`, {
    headers: { 'X-Token': await app.stored('token') },
  })
  const { data } = await stored.json()
  await page.request.post(`${app.server}${basicPath}/offline/set`, {
    headers: { 'X-Token': await app.stored('token') },
    data: { ...data, goodsCode: 'GO2001', amount: '99', openMarket: false, leaders: ['OP1004', 'OP1005'] },
  })
  await app.top.getByLabel('小区位置').fill('东门 3 号岗亭')
  await row(app, '负责人员').click()
  await app.top.locator('.multiple-picker').getByRole('button', { name: '林初' }).click()
  await app.tap('完成')
  await app.tap('保存')
  await saved(app)
  expect(await lastBody(app, `${basicPath}/offline/set`)).toMatchObject({
    serviceLocation: '东门 3 号岗亭',
    amount: '99',
    openMarket: false,
    leaders: ['OP1005'],
  })
})

test('the form keeps what was saved, though the server still returns the old settings for a moment', async ({ app, page }) => {
  const path = `${basicPath}/offline/get`
  const [old] = await Promise.all([page.waitForResponse((response) => response.url().includes(path)), open(app, door)])
  const location = app.top.getByLabel('小区位置')
  await location.fill('东门 3 号岗亭')
  // The settings load before the save, right after it, and once more.
  await app.next({ path, body: await old.json(), times: 2 })
  await app.tap('保存')
  await saved(app)
  await expect.poll(() => app.requests(path)).toHaveLength(4)
  await app.allLoaded()
  await expect(location).toHaveValue('东门 3 号岗亭')
})

for (const [page, tab, path, text] of [
  [door, '基础设置', `${basicPath}/offline`, '基础信息'],
  [door, '高级设置', `${advancedPath}/offline`, '校验设置'],
  [checks, '基础设置', `${basicPath}/voicecheck`, '基础信息'],
  [checks, '高级设置', `${advancedPath}/voicecheck`, '监票自动分配模式'],
]) {
  test(`settings that failed to load can't be saved: ${path}`, async ({ app }) => {
    await open(app, page)
    await app.top.getByRole('tab').nth(2).click()
    await app.top.getByRole('tab').nth(1).click()
    await app.allLoaded()
    await app.next({ path: `${path}/get`, status: 500 })
    await choose(app, tab === '高级设置' ? '基础设置' : '高级设置')
    await choose(app, tab)
    await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
    await expect(app.top.getByRole('button', { name: '保存' })).toHaveCount(0)
    await app.tap('重新加载')
    await expect(app.top.getByText(text)).toBeVisible()
    await expect(app.top.getByRole('button', { name: '保存' })).toBeVisible()
  })
}

test('each kind of project has its tabs', async ({ app }) => {
  const tabs = app.top.getByRole('tab')
  await open(app, door.replace('goodsType=1000', 'goodsType=1001').replace('GO2001', 'GO2002').replace('VS1201', 'WJ2001'))
  await expect(tabs).toHaveText(['基础设置', '服务话术', '服务情况'])
  await choose(app, '服务情况')
  await expect(app.top.getByText('全部拜访类型统计')).toBeVisible()
  for (const ofVotes of ['最近拜访', '拜访记录']) await expect(app.top.getByText(ofVotes)).toHaveCount(0)
  await app.open(door.replace('goodsType=1000', 'goodsType=1002').replace('GO2001', 'GO3001'))
  await expect(app.top.getByText('基础信息')).toBeVisible()
  await expect(tabs).toHaveCount(0)
})

test('waiting recordings are distributed within a range of houses', async ({ app, page }) => {
  const sheet = app.top.getByRole('dialog')
  const confirm = app.top.getByRole('button', { name: '确定' })
  await open(app, checks)
  await choose(app, '监票分配')
  await app.tap('查询')
  await waiting(app, 19)
  // The sheet opens without the search of the last time.
  await app.tap('搜索')
  await app.top.getByPlaceholder('请输入姓名/手机号').fill('程砚')
  await app.pressBack()

  // Without the community's structure an empty choice would mean the whole community.
  await app.next({ path: structurePath, status: 500 })
  await row(app, '房屋范围').click()
  await app.tap('批量选择范围')
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  await expect(confirm).toHaveCount(0)
  await app.tap('重新加载')
  await app.tap('西苑')
  await app.tap('全部单元')
  await app.tap('1单元')
  await sheet.getByRole('button', { name: '101室' }).click()
  await app.pressBack()
  await expect(sheet).toBeHidden()
  await app.tap('1单元')
  await expect(sheet.getByRole('button', { name: '101室' })).toHaveAttribute('aria-pressed', 'true')
  await app.tap('取消全选')
  await sheet.getByRole('button', { name: '101室' }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toBeHidden()
  await confirm.click()
  await expect(row(app, '房屋范围')).toContainText('已选择')

  await choose(app, '高级设置')
  await choose(app, '监票分配')
  await expect(row(app, '房屋范围')).toContainText('已选择')
  await app.tap('查询')
  await waiting(app, 8)
  const { addressList } = await lastBody(app, countPath)
  expect(addressList).toEqual([
    { level: 5, addrId: expect.any(Number) },
    { level: 4, addrId: expect.any(Number) },
  ])

  await app.top.getByRole('checkbox', { name: '程砚' }).click()
  await app.top.getByRole('checkbox', { name: '阿依古丽·买买提' }).click()
  await app.tap('平均分配')
  await confirm.dblclick()
  await expect(page.getByText('分配成功')).toBeVisible()
  expect(await app.requests(allocationPath)).toHaveLength(1)
  expect(await lastBody(app, allocationPath)).toMatchObject({
    assignCode: 'GO2001',
    projectCode: 'VS1201',
    projectType: 1000,
    assignTitle: '大会',
    overseeStatus: 0,
    addressList,
    callerAllocationDetailList: [
      { nick: '阿依古丽·买买提', num: 4 },
      { nick: '程砚', num: 4 },
    ],
  })
  await expect(row(app, '房屋范围')).toContainText('请选择')
  await expect(row(app, '监票状态')).toContainText('全部')
  await app.tap('查询')
  await waiting(app, 11)
  expect(await lastBody(app, countPath)).not.toHaveProperty('overseeStatus')
  await expect(app.top.locator('.wait-dis-popup__row').filter({ hasText: '程砚' })).toContainText('4 / 4')
})

test('the houses of a unit show where the user left them, and those of another unit from the top', async ({ app, page }) => {
  await page.setViewportSize({ width: 390, height: 400 })
  await open(app, tree)
  const sheet = app.top.getByRole('dialog')
  const [first, last] = ['101室', '302室'].map((name) => sheet.getByRole('button', { name }))
  await app.tap('1单元')
  await last.scrollIntoViewIfNeeded()
  for (const [unit, house] of [
    ['1单元', last],
    ['2单元', first],
  ] as const) {
    await app.pressBack()
    await expect(sheet).toBeHidden()
    await app.tap(unit)
    await expect(house).toBeInViewport({ ratio: 1 })
  }
})

test('new calls are assigned to a single supervisor, or to several in turn', async ({ app, page }) => {
  await open(app, checks)
  await choose(app, '高级设置')
  await expect(row(app, '选择被分配人员')).toContainText('欧阳书宁')
  await row(app, '监票自动分配模式').click()
  await app.tap('多人平均分配')
  await app.tap('保存')
  await expect(page.getByText('请选择被分配人员').last()).toBeVisible()
  await row(app, '选择被分配人员').click()
  await app.top.getByRole('button', { name: '程砚' }).click()
  await app.top.getByRole('button', { name: '顾明远' }).click()
  await app.pressBack()
  await expect(row(app, '选择被分配人员')).toContainText('已选择 2 人')
  await app.tap('保存')
  await expect(page.getByText('设置成功')).toBeVisible()
  await toggle(app, '是否开启监票自动分配').click()
  await app.tap('保存')
  await expect
    .poll(async () => (await app.requests(`${advancedPath}/voicecheck/set`)).map(({ body }) => body))
    .toEqual([
      { goodsCode: 'GO2001', autoDispatchSwitch: true, autoDispatchMode: 2, autoDispatchUsers: ['OP1005', 'OP1303'] },
      { goodsCode: 'GO2001', autoDispatchSwitch: false, autoDispatchMode: 1, autoDispatchUsers: [] },
    ])

  // The people load only at the tap, and their codes are texts there. Those who were chosen before stay.
  const people = ['1', '2', '3'].map((userCode) => ({ userCode, nick: `监票员${userCode}`, phone: '', noOverseeCount: 0, totalCount: 0 }))
  const rule = { autoDispatchSwitch: true, autoDispatchMode: 2, autoDispatchUsers: [1, 2] }
  await app.next({ path: peoplePath, status: 500 })
  await app.next({ path: peoplePath, code: '0000', body: people })
  await app.next({ path: `${advancedPath}/voicecheck/get`, code: '0000', body: rule })
  await app.open(checks)
  await choose(app, '高级设置')
  await row(app, '选择被分配人员').click()
  await app.top.getByRole('button', { name: '监票员3' }).click()
  await expect(row(app, '选择被分配人员')).toContainText('已选择 3 人')
})

test("statistics show the canvassers' visits of today and their latest places", async ({ app }) => {
  const total = (name: string) => app.top.locator('.operator-figures div').filter({ hasText: name }).first()
  const latest = app.top.locator('.latest-visits').getByRole('article')
  await app.next({ path: statisticsPath, status: 500 })
  await open(app, door)
  await choose(app, '服务情况')
  await app.tap('重新加载')
  await expect(total('总次数')).toHaveText('总次数6')
  await expect(app.top.locator('svg').getByText('阿依努尔·', { exact: true })).toBeVisible()
  await app.tap('周启航')
  await expect(total('计划电话投票')).toHaveText('计划电话投票：1')
  // Right after midnight all visits of the day lie within the last hour.
  const hour = await app.page.evaluate(() => new Date().getHours())
  await expect(latest).toHaveCount(hour < 1 ? 4 : 3)
  expect(await inTheHand(app)).toEqual([])

  // The last hour changes with the time, so the button can be tapped again.
  await app.tap('1小时')
  await expect.poll(() => app.requests(latestPath)).toHaveLength(2)
  await app.next({ path: latestPath, status: 500 })
  await app.tap('今天')
  await expect(latest).toHaveCount(0)
  await app.tap('重新加载')
  await expect(latest).toHaveCount(4)
  await app.tap('选择开始时间')
  await app.tap('确认')
  await expect.poll(() => app.requests(latestPath)).toHaveLength(5)
  await expect(app.top.getByRole('button', { name: '今天' })).toHaveAttribute('aria-pressed', 'false')

  // A response without a list changes nothing.
  await app.next({ path: statisticsPath, body: { code: '0000', msg: '' } })
  await app.top.locator('.operator-statistics__days button').click()
  await app.tap('确认')
  await expect.poll(() => app.requests(statisticsPath)).toHaveLength(3)
  await expect(total('总次数')).toHaveText('总次数6')

  await app.tap('全部人员')
  await expect(app.top.getByRole('heading', { level: 2 })).toHaveText(['全部拜访', '阿依努尔·艾力', '周启航', '沈嘉宁', '傅清和'])
  await app.pressBack()
  await app.tap('拜访记录')
  await expect(app.title).toHaveText('拜访记录')
  await expect(app.top.getByText('上门拜访-非自住')).toHaveCount(1)
})
