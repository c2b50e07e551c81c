/*
 * Checks how a partner looks up money by month, confirms orders, and reads how a project's shares
 * were calculated. The tests prepare the server's next answers with `app.next` (an error, a held
 * or a dropped response), act on the page, and compare what it shows with the requests that were
 * recorded. The number of requests tells kept data from data loaded again, and one confirmation
 * from two. `openOrders` expects the list to be open, and `confirm` expects the page of an order.
 */
import { type App, expect, test } from './support'
import { habits } from './habits'

const folder = '/pages/user/projectSettle'
const list = `${folder}/index`
const order = `${folder}/confirm?title=第二期&partnerCode=QR1001`
const project = `${folder}/projectDetail?code=JS1001`
const months = '/settle/partner/month/project/list'
const confirmed = '/settle/project/settle/order/detail/confirm'
const changes = '/settle/project/settle/partner/result/log'

const openOrders = (app: App) => app.top.getByRole('tab', { name: '确认单' }).click()

async function confirm(app: App) {
  await app.tap('确认无误并提交')
  // The dialog's last button is the one that agrees.
  await app.top.getByRole('dialog').getByRole('button').last().click()
}

habits('settlement', {
  pages: [list, order, project, `${folder}/badAmountDetail?projectCode=JS1001&projectItemCode=JS1001-1`],
  loads: [
    [list, months, '37900.00'],
    [project, '/settle/partner/project/detail', '60980.50'],
  ],
  changes: {
    'a settlement is confirmed': {
      below: list,
      path: confirmed,
      async make(app) {
        await openOrders(app)
        await app.top.getByRole('button', { name: '去确认', exact: true }).last().click()
        await confirm(app)
      },
      // Two orders are open at the start, so one button must remain.
      shows: (app) => expect(app.top.getByRole('button', { name: '去确认', exact: true })).toHaveCount(1),
    },
  },
})

test('on a slow network a month never shows the money of another month', async ({ app, page }) => {
  const cards = app.top.getByRole('article')
  const choose = async (month: string) => {
    await app.top.getByRole('button', { name: '选择年月' }).click()
    // Splits a month such as 2024-05 into the wheel labels 2024年 and 05月, so the month needs its
    // leading zero.
    await app.turnWheels(`${month.slice(0, 4)}年`, `${month.slice(5)}月`)
  }
  await app.login()
  await app.open(list)
  await expect(cards).toHaveCount(3)
  // The current month is read from the page's own first request, so the test doesn't depend on a
  // date of its own.
  const now = String((await app.requests(months))[0].body.month)
  const [year, month] = now.split('-').map(Number) as [number, number]
  // 2025-03 gives 2025-02, and 2025-01 gives 2024-12.
  const before = month === 1 ? `${year - 1}-12` : `${year}-${String(month - 1).padStart(2, '0')}`

  // Holds the answer for the earlier month until the current month is shown again. When it arrives
  // late, it must not replace the three cards.
  await app.next({ path: months, hold: true })
  await choose(before)
  await expect(cards).toHaveCount(0)
  await expect(app.top.getByText('37900.00')).toHaveCount(0)
  await choose(now)
  await expect(cards).toHaveCount(3)
  // The wait starts before the release, or the response could pass unnoticed. Without waiting for
  // it, the checks below could succeed before the late answer has reached the page.
  const late = page.waitForResponse((response) => response.url().includes(months))
  await app.release()
  await late
  await expect(app.top.getByText('37900.00')).toBeVisible()
  await expect(cards).toHaveCount(3)

  // The same month loads again: after a failure the shown data stay.
  await app.next({ path: months, code: '9999', msg: '系统繁忙' })
  await app.tap('搜索')
  await expect(app.top.getByText('刷新失败')).toBeVisible()
  await expect(app.top.getByText('37900.00')).toBeVisible()

  // The list loads by itself when the user returns. A tap then shows the overlay, and doesn't start another request.
  const asked = (await app.requests(months)).length
  // Held, so that both taps on the reload text fall into the time in which the list is already
  // loading.
  await app.next({ path: months, hold: true })
  await app.open('/pages/user/info/info')
  await app.pressBack()
  await expect.poll(() => app.requests(months)).toHaveLength(asked + 1)
  await app.top.getByText('重新加载').click()
  await expect(app.top.locator('.busy-layer')).toBeVisible()
  await app.top.getByText('重新加载').click()
  await app.release()
  await expect(app.top.getByText('刷新失败')).toHaveCount(0)
  await expect(app.top.locator('.busy-layer')).toHaveCount(0)
  // One request more than before: the one made on return. Neither tap added another.
  expect(await app.requests(months)).toHaveLength(asked + 1)

  await choose(before)
  await expect(app.top.getByText('翠湖雅集')).toBeVisible()
  // The chosen month must survive leaving the list: after reopening, the earlier month's project
  // is still there.
  await app.pressBack()
  await app.open(list)
  await expect(app.top.getByText('翠湖雅集')).toBeVisible()
})

test('another year shows its own orders', async ({ app, page }) => {
  await app.login()
  await app.open(list)
  await openOrders(app)
  await expect(app.top.getByText('学府雅居东苑物业满意度调查结算')).toBeVisible()
  // The year and its totals stay in view while the orders scroll.
  const { width, height } = page.viewportSize()!
  // A low window makes the orders overflow, so there is something to scroll.
  await page.setViewportSize({ width, height: 400 })
  await app.top.locator('.card').last().scrollIntoViewIfNeeded()
  // Proves that the list really scrolled; otherwise the next check would say nothing about the
  // totals staying in view.
  await expect(app.top.locator('.card').first()).not.toBeInViewport()
  await expect(app.top.getByText('应结')).toBeInViewport({ ratio: 1 })
  // A search scrolls back to the first order without covering it.
  await app.tap('搜索')
  // Cards that are being replaced have no position.
  const edge = async (part: string) => (await app.top.locator(part).first().boundingBox())?.y ?? 0
  // The first card must start more than 56 pixels below the top of the year line: with the line at
  // 100, a card at 150 fails and one at 160 passes. A card without a position counts as 0, so the
  // poll tries again.
  await expect.poll(async () => (await edge('.card')) > (await edge('.year-line')) + 56).toBe(true)
  await page.setViewportSize({ width, height })
  await app.top.getByRole('button', { name: '选择年份' }).click()
  // Reads the year from the latest request for orders, so it gives the shown year first and the
  // chosen one after the wheel has turned.
  const asked = async () => Number((await app.requests('/settle/project/settle/user/order/list')).pop()!.query.year)
  const year = await asked()
  await app.turnWheels(`${year - 1}年`)
  await expect(app.top.getByText('翠湖雅集第二次业主大会分幢上门服务结算')).toBeVisible()
  await expect(app.top.getByText('学府雅居东苑物业满意度调查结算')).toHaveCount(0)
  expect(await asked()).toBe(year - 1)
})

test('an order is confirmed once, also if the response gets lost', async ({ app }) => {
  await app.login()
  await app.open(list)
  await openOrders(app)
  // A locator searches anew at each use. The same constant therefore finds two buttons at first,
  // one after the first confirmation, and none at the end.
  const open = app.top.getByRole('button', { name: '去确认', exact: true })
  await open.first().click()
  await expect(app.top.getByRole('heading', { name: '上门收票&满意度调查 第二期结算' })).toBeVisible()
  await app.tap('确认无误并提交')
  await expect(app.top.getByRole('dialog')).toContainText('最终费用：12461.75元，确认无误并提交?')
  await app.top.getByRole('dialog').getByRole('button').last().click()
  await expect(app.top.getByRole('button', { name: '已确认' })).toBeVisible()
  await expect(app.top.getByText('有疑问？')).toHaveCount(0)
  await expect(open).toHaveCount(1)

  await open.click()
  // A confirmation that never reached the server doesn't count as made.
  await app.next({ path: confirmed, status: 504 })
  await confirm(app)
  await expect(app.page.getByText('服务调用失败')).toBeVisible()
  // Here the response is lost after the request. The page must still find out that the order is
  // confirmed and report success.
  await app.next({ path: confirmed, drop: true })
  await confirm(app)
  await expect(app.page.getByText('确认成功')).toBeVisible()
  await expect(open).toHaveCount(0)
  // One request for the first order, then two for the second: the one answered with 504 and the
  // one whose response was dropped. A fourth would mean that the page had sent the confirmation
  // again after the loss.
  expect(await app.requests(confirmed)).toHaveLength(3)
})

test("an order that failed to load can't be confirmed", async ({ app }) => {
  await app.login()
  const detail = '/settle/project/settle/order/partner/detail'
  const button = app.top.getByRole('button', { name: '确认无误并提交' })
  // A successful answer without an order must hide the button just as a failed one does.
  await app.next({ path: detail, code: '0000', body: null })
  await app.open(order)
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  await expect(button).toHaveCount(0)
  await app.next({ path: detail, code: '9999', msg: '系统繁忙' })
  await app.open(order)
  await expect(app.top.getByText('重新加载')).toBeVisible()
  await expect(button).toHaveCount(0)
  // The prepared failure was used up by the first load, so this one gets the regular answer and
  // the button appears.
  await app.top.getByText('重新加载').click()
  await expect(button).toBeVisible()
})

test('a recalculated amount is shown before the confirmation', async ({ app }) => {
  await app.login()
  await app.open(order)
  await expect(app.top.getByRole('button', { name: '确认无误并提交' })).toBeVisible()
  // Prepared after the page has loaded, so the user still sees the old amount while tapping. The
  // next two answers for this order carry the amount 5.
  await app.next({
    path: '/settle/project/settle/order/partner/detail',
    times: 2,
    body: { code: '0000', msg: '', data: { confirmStatus: 0, lastAmount: 5 } },
  })
  await confirm(app)
  await expect(app.page.getByText('最终费用已变更，请重新确认')).toBeVisible()
  await expect(app.top.getByText('最终费用(元)')).toHaveText('最终费用(元)5')
  // The changed amount must stop the confirmation before a request is sent, even though the user
  // agreed in the dialog.
  expect(await app.requests(confirmed)).toEqual([])
})

test('a project shows its money by event, and how each share was calculated', async ({ app }) => {
  await app.login()
  await app.open(project)
  await app.tap('第三场')
  await expect(app.top.getByText('结果公示与资料归档')).toBeVisible()
  await app.tap('重新计算')
  await app.top.getByRole('dialog').getByRole('button').last().click()
  await expect(app.top.getByText('3、5、8 幢上门收票')).toBeVisible()

  const tab = (name: string) => app.top.getByRole('tab', { name }).click()
  await app.next({ path: changes, code: '0000', body: [] })
  await tab('结算变更')
  await expect(app.top.getByText('暂无结算变更记录')).toBeVisible()
  // The empty answer must not be kept: the first return to the tab loads again and gets the
  // records. The second return shows them without a request, which makes two requests in total.
  for (let visit = 0; visit < 2; visit++) {
    await tab('项目文件')
    await tab('结算变更')
    await expect(app.top.getByText('29160.00元')).toBeVisible()
  }
  expect(await app.requests(changes)).toHaveLength(2)

  await tab('项目文件')
  // The quotation stands for a file whose link can't be used, the tax file for one that downloads.
  await app.top.getByRole('listitem').filter({ hasText: '服务报价单' }).getByText('下载').click()
  await expect(app.page.getByText('文件链接无效')).toBeVisible()
  await app.top.getByRole('listitem').filter({ hasText: '增值税' }).getByText('下载').click()
  await expect(app.page.getByText('下载成功')).toBeVisible()

  await tab('费用明细')
  await app.tap('查看明细')
  await app.top.getByRole('tab', { name: '本场临时成本' }).click()
  const tip = app.top.getByRole('tooltip')
  await app.tap('540')
  await expect(tip).toHaveText('1200*45%=540')
  // A tap outside the explanation only closes it.
  await app.top.getByRole('button', { name: '240' }).click({ force: true })
  await expect(tip).toHaveCount(0)
  await app.tap('240')
  await expect(tip).toHaveText('1200*20%=240')
})
