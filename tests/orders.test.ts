import { type App, expect, test } from './support'

const userTab = '/pages/main/tabbar/user/user'
const volunteer = '13800000002'

const entry = (app: App, name: string) => app.top.locator('.order-grid').getByRole('button', { name })
const chosenTab = (app: App) => app.top.getByRole('tab', { selected: true })

test('a service that waits for the user is accepted once, and the counts follow', async ({ app, page }) => {
  await app.login()
  await app.open(userTab)
  await expect(app.top.getByText('1200积分正在兑换')).toBeVisible()
  await expect(entry(app, '待我确认')).toContainText('1')
  await entry(app, '待我确认').click()
  await expect(chosenTab(app)).toHaveText('待确认')
  await app.top.getByRole('button', { name: '去确认' }).click()

  await app.top.getByRole('button', { name: '接受' }).click()
  const dialog = app.top.getByRole('dialog')
  await expect(dialog).toContainText('确认接受该服务')
  await app.next({ path: '/order/service/order/confirm', hold: true })
  await dialog.getByRole('button', { name: '确定' }).click()
  await app.top.getByRole('button', { name: '接受' }).dispatchEvent('click')
  await app.release()
  await expect(page.getByText('操作成功')).toBeVisible()
  // The app returns to the list by itself. No service is left to confirm.
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  expect((await app.requests('/order/service/order/confirm')).map(({ body }) => body)).toEqual([
    { applyCode: 'A1001002', status: 3, feedback: '' },
  ])

  await app.pressBack()
  await expect(entry(app, '待我确认')).not.toContainText('1')

  await app.open('/pages/main/tabbar/workspace/index')
  await app.card('运河上院业主大会投票上门引导与电话邀约').getByRole('button', { name: '去处理' }).click()
  await app.tap('开始服务')
  await expect(app.top.getByText('1幢1单元101室')).toBeVisible()
})

test('an application under review can be cancelled only on its detail page, after a question', async ({ app, page }) => {
  await app.login()
  await app.open('/pages/user/order/order?orderIndex=2')
  const cards = app.top.locator('.order-item')
  await expect(cards).toHaveCount(3)
  await cards.first().getByRole('button', { name: '取消订单' }).click()
  await expect(app.top.getByRole('heading', { name: '订单详情' })).toBeVisible()
  const cancel = app.top.getByRole('button', { name: '取消订单' })
  const dialog = app.top.getByRole('dialog')
  await cancel.click()
  await dialog.getByRole('button', { name: '返回' }).click()
  await expect(dialog).toHaveCount(0)
  await cancel.click()
  await dialog.getByRole('button', { name: '取消申请' }).click()
  await expect(page.getByText('取消成功')).toBeVisible()
  await expect(cards).toHaveCount(2)

  // A search stays active on the next tab.
  await app.top.getByRole('searchbox').fill('长乐苑')
  await app.top.getByRole('button', { name: '搜索' }).click()
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  await app.top.getByRole('tab', { name: '已通过' }).click()
  await expect(cards).toHaveCount(1)
  await cards.click()
  await expect(app.top.getByRole('heading', { level: 2 })).toHaveText([/长乐苑/, '已通过', '已驳回'])
  await expect(app.top.getByRole('textbox')).toHaveValue('电话岗位已满员，上门岗位欢迎您参加。')

  // The second of two taps neither closes the sheet nor opens another sheet.
  await app.top.getByRole('button', { name: '咨询' }).first().dblclick()
  await app.top.getByText('13800000004').click()
  await expect.poll(async () => (await app.asked('dial')).length).toBe(1)
})

test('a pay of a thousand points and more shows wherever a service is offered or applied for', async ({ app }) => {
  const channel = { type: 1, serviceStatus: 1, typeText: '线下服务', amount: '1,200.00', settleModeText: '天' }
  await app.login()
  for (const [address, path, data] of [
    ['/pages/main/tabbar/order/order?channel=1', '/order/good/market/list', { data: [channel], totalCount: 1 }],
    ['/pages/workspace/good/detail/apply?code=GO2001', '/order/good/service/channel/detail', { channels: [channel] }],
    ['/pages/user/order/detailNew?applyCode=A1001002&status=1', '/order/user/apply/order/detail', { channels: [channel] }],
  ] as const) {
    await app.next({ path, body: { code: '0000', data } })
    await app.open(address)
    await expect(app.top.getByText(/1,200.00\s*积分\/天/), address).toBeVisible()
  }
})

test('an order is cancelled with a reason', async ({ app, page }) => {
  await app.login()
  await app.open('/pages/user/order/modules/cancelOrder?code=O1001001')
  await app.top.getByText('距离太远，我无法到达').click()
  await app.top.getByRole('button', { name: '立即取消' }).click()
  await expect(page.getByText('已取消')).toBeVisible()
  await expect.poll(() => app.route()).toBe('pages/main/tabbar/index/index')
  expect((await app.requests('/order/user/order/cancel'))[0].body).toEqual({ orderCode: 'O1001001', cancelMsg: '距离太远，我无法到达' })
})

test('an order whose cancellation got no response is found cancelled, also if its code is a number', async ({ app, page }) => {
  await app.login()
  await app.open('/pages/user/order/modules/cancelOrder?code=1001001')
  await app.next({ path: '/order/user/order/cancel', status: 502 })
  const found = { code: '0000', data: { data: [{ orderCode: 1001001, applyStatus: 5 }], totalCount: 1 } }
  await app.next({ path: '/order/user/apply/order/list', body: found })
  await app.tap('立即取消')
  await expect(page.getByText('已取消')).toBeVisible()
})

test('the workspace counts the tasks and opens each task', async ({ app }) => {
  await app.login()
  await app.open('/pages/main/tabbar/workspace/index')
  await expect(app.top.locator('.work-counts')).toHaveText(/59\s*任务数\s*47\s*未完成\s*12\s*已完成/)
  await expect(app.top.getByRole('button', { name: '去处理' })).toHaveCount(20)
  // The buttons change their text at once, while the old rows still show.
  await app.next({ path: '/order/service/work/list', wait: 500 })
  await app.top.getByRole('tab', { name: '已结束' }).click()
  await expect(app.top.getByRole('button', { name: '去查看' })).toHaveCount(20)
  await expect(app.top.getByRole('button', { name: '去查看' })).toHaveCount(12)
  await expect(app.top.getByText('-- 人家是有底线的 --')).toBeVisible()
  await app.top.getByRole('button', { name: '去查看' }).first().click()
  await expect.poll(() => app.page.url()).toMatch(/good\/detail\/index\?goodsCode=G\d+&type=$/)
})

test('the user tab of a volunteer shows the points and offers customer service and the scanner', async ({ app, page }) => {
  await app.login(volunteer)
  await app.next({ path: '/ams/balance/user/all', body: { code: '0000', data: '1,234.50' } })
  await app.open(userTab)
  await expect(app.top.getByText('志愿者')).toBeVisible()
  await expect(app.top.getByText('1234.5', { exact: true })).toBeVisible()
  await expect(app.top.getByText('您已兑换300积分')).toBeVisible()

  const tabBar = page.getByText('工作台')
  await app.top.getByRole('button', { name: '联系客服' }).click()
  await expect(app.top.getByAltText('客服')).toBeVisible()
  await expect(tabBar).toBeHidden()
  await app.pressBack()
  await expect(app.top.getByAltText('客服')).toHaveCount(0)
  await expect(tabBar).toBeVisible()

  await page.evaluate(() => (window.phone.scan = 'S001'))
  await app.top.getByRole('button', { name: '扫一扫' }).click()
  await expect.poll(() => app.route()).toBe('pages/workspace/vote/experience/index')
})

test('a user without points sees the hint, and has nothing to exchange', async ({ app }) => {
  await app.login('13800000007')
  await app.open(userTab)
  await expect(app.top.getByText('每月 10 日前')).toBeVisible()
  await expect(app.top.getByRole('button', { name: '积分明细' })).toHaveText('')
  await app.top.getByRole('button', { name: '立即兑换' }).click()
  await expect.poll(() => app.page.url()).toMatch(/pointsPayout\?amount=$/)
})
