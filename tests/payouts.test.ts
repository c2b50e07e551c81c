/*
 * Follows points from the exchange through the audit to the payout, and covers the payee accounts,
 * which also serve when a user applies for a task. Pages, loads and a change with common
 * expectations are handed to `habits`, and the tests below cover the rest. They arrange failed,
 * held or lost responses before the tap that needs them, then compare the screen with the recorded
 * requests. The amounts depend on each other: a new exchange of 12860 points joins 1200 that
 * already wait, and the totals after a decision follow from that. Every test logs in before it
 * uses a page.
 */
import { addPhotos } from './choosePhotos'
import { habits } from './habits'
import { type App, expect, test } from './support'

const userTab = '/pages/main/tabbar/user/user'
const accounts = '/pages/order/account/index'
const payout = '/pages/user/points/pointsPayout?amount=12860'
const waiting = '/pages/user/amountAudit/amountApplyList'
const audit = '/pages/user/amountAudit/applyAuditPage'

const flow = '/ams/trade/flow/sideline'

/**
 * The positions follow the list, which the tests rely on: `nth(1)` is PO7002 and `nth(2)` is
 * PO7003.
 */
const ticks = (app: App) => app.top.getByRole('checkbox')
/**
 * Leaves out cards without a checkbox, so that the positions agree with those of `ticks`.
 */
const orders = (app: App) => app.top.locator('.card').filter({ has: app.page.getByRole('checkbox') })

/**
 * The tapped phrase becomes the remark in the dialog, and the confirmation sends it. This works
 * for a single payout as well as for a batch.
 */
async function confirmPayment(app: App, phrase = '支付宝已转账') {
  await app.tap('我已打款')
  await app.tap(phrase)
  await app.top.locator('.van-dialog').getByRole('button', { name: '确认' }).click()
}

habits('payouts', {
  pages: [
    accounts,
    '/pages/order/account/create?code=AC10013',
    payout,
    '/pages/user/points/pointsDetail?key=0',
    '/pages/user/points/pointsDetail?key=1',
    '/pages/order/goods/detail?code=G10005',
    '/pages/order/goods/apply?code=G10005',
    waiting,
    `${waiting}?key=1`,
    `${audit}?type=audit&payNo=PO7001`,
    `${audit}?type=detail&payNo=PO7028`,
  ],
  loads: [
    [accounts, '/ams/account/card/list', '中国工商银行'],
    [waiting, `${flow}/list`, '陈思远'],
  ],
  changes: {
    'a refused payout': {
      below: waiting,
      // Refuses the first payout, worth 1200 points. The total of the waiting payouts then falls
      // from 11450 to 10250, which `shows` expects.
      async make(app) {
        await orders(app).first().getByRole('button', { name: '审核打款' }).click()
        await app.tap('驳回申请')
        await app.tap('驳回')
      },
      path: `${flow}/check`,
      shows: (app) => expect(app.top.getByText('共 10250 积分')).toBeVisible(),
    },
  },
})

test('points pass through the exchange and the audit, and show in the user tab as exchanged', async ({ app, page }) => {
  await app.login()
  await app.open(userTab)
  await expect(app.top.getByText('12860')).toBeVisible()
  // Arranged before the tap, because this response without data has to be the one from before the
  // exchange. The lost response further down relies on it.
  await app.next({ path: '/ams/trade/flow/user/page', code: '0000', body: {} })
  await app.tap('立即兑换')
  const chosen = app.top.locator('[aria-pressed="true"]')
  await expect(chosen).toContainText('13800000001')
  // Points can be paid to Alipay accounts only.
  await expect(app.top.locator('[aria-pressed]')).toHaveCount(2)
  // The account that the user has tapped stays chosen, even if another account becomes the default.
  await app.top.getByRole('button', { name: /jianing\.shen/ }).click()
  await app.tap('添加账户')
  await app.top.getByLabel('收款账户', { exact: true }).fill('shen@example.com')
  await app.top.getByLabel('联系人姓名').fill('沈嘉宁')
  // Makes the new account the default. The account tapped before must remain chosen in spite of
  // this.
  await app.top.getByRole('switch').click()
  await app.tap('保存')
  // The refusal keeps the form open with its data, so just the missing phone number has to be
  // added.
  await expect(page.getByText('请输入联系人电话')).toBeVisible()
  await app.top.getByLabel('联系人电话').fill('13800000001')
  // The account is stored once, though the response gets lost.
  await app.next({ path: '/ams/account/card/create', drop: true })
  await app.tap('保存')
  await expect(app.title).toHaveText('积分中心')
  await expect(app.top.getByRole('button', { name: '沈嘉宁 shen@example.com' })).toBeVisible()
  await expect(chosen).toContainText('jianing.shen')
  // Goes back to the account to which the waiting payout goes as well. The offer to copy one
  // account for both payouts depends on this.
  await app.top.getByRole('button', { name: /13800000001/ }).click()

  // A clear refusal by the server is shown as a message and leaves the page ready for another
  // attempt, unlike the lost response that follows.
  await app.next({ path: '/ams/integral/order/service/writeOff/apply', code: '9999', msg: '兑换通道维护中' })
  await app.tap('兑换')
  await expect(page.getByText('兑换通道维护中')).toBeVisible()
  // The exchange is found though the response gets lost: the list from before it was empty.
  await app.next({ path: '/ams/integral/order/service/writeOff/apply', drop: true })
  await app.tap('兑换')
  await expect(app.top.getByText('申请成功')).toBeVisible()
  await app.top.locator('footer').getByText('返回').click()
  // The 12860 points of this exchange and 1200 from an earlier one, hence two waiting rows in the
  // records.
  await expect(app.top.getByText('14060积分正在兑换')).toBeVisible()
  await app.top.getByText('查看兑换记录').click()
  await expect(app.top.getByText('待打款')).toHaveCount(2)

  // The next exchange starts with the new default account.
  await app.open(payout)
  await expect(chosen).toContainText('shen@example.com')

  // Both payouts go to the same account, so the app offers to copy it.
  await app.open(waiting)
  await ticks(app).nth(0).click()
  await ticks(app).nth(1).click()
  await app.tap('批量审核')
  await expect(app.top.getByText('14060')).toBeVisible()
  await app.tap('复制收款账户')
  await expect(page.getByText('收款账户已复制')).toBeVisible()
  expect(await page.evaluate(() => window.phone.clipboard)).toBe('13800000001')

  // No decision can be sent while the proof is being uploaded.
  await app.next({ path: '/oss/upload', hold: true })
  await app.tap('添加照片')
  // The wait has to begin before the tap that opens the chooser, or the event could pass
  // unnoticed. It is awaited two lines further down.
  const chooser = page.waitForEvent('filechooser')
  await app.top.getByText('从相册选择').click()
  await (await chooser).setFiles({ name: '转账.png', mimeType: 'image/png', buffer: Buffer.from('proof') })
  // Makes sure that the upload is under way when the decision is tapped.
  await expect.poll(() => app.requests('/oss/upload')).toHaveLength(1)
  await app.tap('驳回申请')
  await expect(page.getByText('图片上传中，请稍后')).toBeVisible()
  await app.release()
  // The payment can be confirmed once the upload has ended. Before that it could be turned away
  // like the refusal above.
  await expect(app.top.getByText('上传中', { exact: true })).toHaveCount(0)
  await confirmPayment(app)
  await expect(app.title).toHaveText('项目打款')
  expect((await app.requests(`${flow}/batch/check`)).pop()!.body.checkImageUrl).toContain('0/settle/13800000001/partTimeAuditImages')
  // 24310 points were waiting, namely 11450 and the new 12860. Without the 14060 of this batch,
  // 10250 remain.
  await expect(app.top.getByText('共 10250 积分')).toBeVisible()
  await app.open(userTab)
  await expect(app.top.getByText('您已兑换17660积分')).toBeVisible()
})

test('a new default account is chosen for the points, unless the user has tapped another account', async ({ app }) => {
  await app.login()
  await app.open(payout)
  await app.tap('添加账户')
  await app.top.getByLabel('收款账户', { exact: true }).fill('shen@example.com')
  await app.top.getByLabel('联系人姓名').fill('沈嘉宁')
  await app.top.getByLabel('联系人电话').fill('13800000001')
  // The counterpart of the test above: here no account has been tapped, so the new default takes
  // over the choice.
  await app.top.getByRole('switch').click()
  await app.tap('保存')
  await expect(app.title).toHaveText('积分中心')
  await expect(app.top.locator('[aria-pressed="true"]')).toContainText('shen@example.com')
})

test('a batch shows its own total, and can be decided only once all its payouts have loaded', async ({ app, page }) => {
  await app.login()
  await app.open(waiting)
  await ticks(app).nth(1).click()
  await ticks(app).nth(2).click()
  // Read before the list is left, to be compared with the names on the audit page.
  const names = await orders(app).locator('p:first-of-type > span:first-child').allTextContents()
  // The ticks stay when the list loads a further page.
  await ticks(app).last().scrollIntoViewIfNeeded()
  // Scrolling to the last row loads the next page. The batch is opened after that, still with the
  // two ticks made before.
  await expect(ticks(app)).toHaveCount(26)
  // One payout of the batch fails to load. The page must offer a reload then, not a total that
  // lacks this payout.
  await app.next({ path: `${flow}/detail`, status: 500 })
  await app.tap('批量审核')
  await app.tap('重新加载')
  // These payouts go to two accounts, so the app offers neither for copying.
  await expect(app.top.getByText('900', { exact: true })).toBeVisible()
  await expect(app.top.getByText(`${names[1]}、${names[2]}`, { exact: true })).toBeVisible()
  await expect(app.top.getByText('收款账户')).toHaveCount(0)

  // A cancelled remark is removed. After a refused payment the remark stays.
  await app.tap('我已打款')
  await app.tap('微信已转账')
  await app.top.locator('.van-dialog').getByRole('button', { name: '取消' }).click()
  await app.next({ path: `${flow}/batch/check`, code: '9999', msg: '账期已锁定' })
  await confirmPayment(app, '基本户已转账')
  await expect(page.getByText('账期已锁定')).toBeVisible()
  // The phrase of the cancelled attempt must not stand in front of this one. The dialog is still
  // open after the refusal, so it can be confirmed again without typing.
  await expect(app.top.getByRole('textbox', { name: '审核备注' })).toHaveValue('基本户已转账')
  await app.top.locator('.van-dialog').getByRole('button', { name: '确认' }).click()
  await expect(app.title).toHaveText('项目打款')
  // Compares the whole body, so an additional field or a third payout would fail the test.
  expect((await app.requests(`${flow}/batch/check`)).pop()!.body).toEqual({
    payOrderNos: ['PO7002', 'PO7003'],
    status: 1,
    remark: '基本户已转账',
    checkImageUrl: '',
  })

  // Opened by its address, the page has no batch to decide.
  await app.open(`${audit}?type=batch`)
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  // Without payouts there must be no button that could send an empty batch.
  await expect(app.top.getByRole('button', { name: '驳回申请' })).toHaveCount(0)
})

test('a payout that is ticked while the list reloads begins unticked on the new list', async ({ app, page }) => {
  await app.login()
  await app.open(waiting)
  await expect(ticks(app).first()).toBeVisible()
  // Holds the reload, so that the old rows stay on the screen long enough to be ticked.
  await app.next({ path: `${flow}/list`, hold: true })
  // Pulling the list down needs a moving touch, while Playwright's touchscreen can just tap. The
  // raw events go through the DevTools protocol, which ties this test to Chromium.
  const phone = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    phone.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 200, y }] : [] })
  await touch('touchStart', 300)
  // Eight moves from 320 to 600 pull the list 300 pixels down from the start of the touch. Small
  // steps make it a drag and not a jump.
  for (let y = 320; y <= 600; y += 40) await touch('touchMove', y)
  await touch('touchEnd')
  // The second request proves that the pull has started a reload. A tick made earlier would not
  // fall into the time of loading.
  await expect.poll(async () => (await app.requests(`${flow}/list`)).length).toBe(2)
  await ticks(app).first().click()
  await expect(ticks(app).first()).toBeChecked()
  await app.release()
  await expect(ticks(app).first()).not.toBeChecked()
})

test('a payout that a colleague has decided has no buttons, and is left out of a batch', async ({ app, page }) => {
  // Decides on the server without the page knowing. The token is read from the app at the time of
  // the call, so the login has to come first.
  const decideElsewhere = async (payOrderNo: string) =>
    page.request.post(`${app.server}${flow}/check`, {
      headers: { 'X-Token': await app.stored('token') },
      data: { payOrderNo, status: 2, remark: '账号不符', checkImageUrl: '' },
    })
  await app.login()
  await app.open(waiting)
  // Ticks PO7002, PO7003 and PO7004. The first is refused elsewhere before the batch opens, which
  // leaves two to decide.
  for (const row of [1, 2, 3]) await ticks(app).nth(row).click()
  await decideElsewhere('PO7002')
  await app.tap('批量审核')
  await expect(app.top.getByText('有1笔申请已处理，不计入本次审核')).toBeVisible()
  await app.tap('驳回申请')
  await expect(page.getByText('确定驳回这2笔兑换申请吗？')).toBeVisible()
  // Goes back from the question without a decision. The total of 727.5 covers the two remaining
  // payouts.
  await app.tap('取消')
  await expect(app.top.getByText('727.5', { exact: true })).toBeVisible()
  // A colleague decides another payout while the user types the remark: the app shows this before sending.
  await decideElsewhere('PO7003')
  // The state is checked again at the confirmation. Since it has changed, the dialog closes and
  // nothing is sent, so the user sees the new total before confirming anew.
  await confirmPayment(app)
  await expect(app.top.getByText('有2笔申请已处理，不计入本次审核')).toBeVisible()
  await expect(app.top.getByRole('dialog')).toHaveCount(0)
  expect(await app.requests(`${flow}/batch/check`)).toEqual([])
  await confirmPayment(app)
  await expect(page.getByText('操作成功')).toBeVisible()
  // One request in all, with the one payout that nobody else has decided.
  expect((await app.requests(`${flow}/batch/check`)).map(({ body }) => body.payOrderNos)).toEqual([['PO7004']])

  // The way back doesn't ask about a picture that can't be sent any more.
  await app.open(`${audit}?type=audit&payNo=PO7005`)
  // Leaves a picture on the page that has not been sent with a decision.
  await addPhotos(app, '转账.svg')
  await decideElsewhere('PO7005')
  await confirmPayment(app)
  await expect(app.title).toHaveText('已驳回')
  await app.pressBack()
  // The title changes after a single step back, so no question has held the user on the page.
  await expect(app.title).not.toHaveText('已驳回')

  await app.open(`${audit}?type=audit&payNo=PO7002`)
  await expect(app.title).toHaveText('已驳回')
  await expect(app.top.getByRole('button', { name: /驳回申请|我已打款/ })).toHaveCount(0)
  // Nobody has paid a refused payout.
  for (const word of ['审核信息', '审核人', '审核时间']) await expect(app.top.getByText(word, { exact: true })).toBeVisible()
  await app.open(`${waiting}?key=1`)
  const refused = app.top.locator('.card').filter({ hasText: '已驳回' }).first()
  await expect(refused).toContainText(/审核人：.+审核时间：/)
  // The card of a refused payout names the auditor and the time of the audit, without words about
  // a payment.
  await expect(refused).not.toContainText('打款')
})

test('payouts can be decided only with the right to do so', async ({ app, page }) => {
  await app.login('13800000007')
  await app.open(waiting)
  await expect(app.top.getByText('陈思远').first()).toBeVisible()
  // Checked after a row is visible, as the button would also be missing on a list that hasn't
  // loaded.
  await expect(app.top.getByText('审核打款')).toHaveCount(0)
  await app.login('13800000006')
  await app.open(waiting)
  await ticks(app).first().click()
  await app.tap('批量审核')
  await expect(page.getByText('无权限')).toBeVisible()
  // Waits until the message has gone. Otherwise the same words, expected again below, could still
  // come from this first attempt.
  await expect(page.getByText('无权限')).toBeHidden()
  // The right is checked in the app before the batch is calculated, so no request goes out.
  expect(await app.requests(`${flow}/batch/calculate`)).toEqual([])
  await app.open(`${audit}?type=audit&payNo=PO7001`)
  await app.tap('驳回申请')
  await expect(page.getByText('无权限')).toBeVisible()
  expect(await app.requests(`${flow}/check`)).toEqual([])
})

test('figures and rows of a previous filter never stay, and a chosen day can be reset', async ({ app, page }) => {
  await app.login()
  await app.open(waiting)
  await expect(app.top.getByText('共 11450 积分')).toBeVisible()
  // On a slow network the next request doesn't wait, and the response to the previous request is ignored.
  await app.next({ path: `${flow}/list`, hold: true })
  await app.top.getByRole('tab', { name: '已处理' }).click()
  // The request for the other tab is still held. The total below must come from a new request that
  // doesn't wait for it.
  await app.top.getByRole('tab', { name: '待打款' }).click()
  await expect(app.top.getByText('共 11450 积分')).toBeVisible()
  // Starts to listen before the release, as the response could otherwise arrive unnoticed.
  const late = page.waitForResponse((response) => response.url().includes(`${flow}/list`))
  await app.release()
  // The check that follows has a meaning only when the outdated response has really arrived.
  await late
  await expect(app.top.getByText('共 11450 积分')).toBeVisible()

  // A search clears the ticks: a ticked payout may no longer be on the list.
  await ticks(app).first().click()
  await app.top.getByRole('searchbox').press('Enter')
  await expect(app.top.getByRole('button', { name: '批量审核' })).toHaveCount(0)
  await expect(ticks(app).first()).not.toBeChecked()

  await ticks(app).first().click()
  // If the new filter fails to load, the rows and the total of the old one must go, because they
  // would seem to belong to the new tab.
  await app.next({ path: `${flow}/list`, status: 500 })
  await app.top.getByRole('tab', { name: '已处理' }).click()
  await expect(app.top.getByText('共 - 积分')).toBeVisible()
  await expect(app.top.getByText('陈思远')).toHaveCount(0)
  await app.top.getByRole('tab', { name: '待打款' }).click()
  // The tick was made before the tab changed and must not come back with the rows.
  await expect(ticks(app).first()).not.toBeChecked()
  await app.top.getByRole('button', { name: /选择日期/ }).click()
  // Confirms the day that the picker shows on opening. No payout falls on it, so the list is empty
  // until the reset.
  await app.tap('确认')
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  await app.top.getByRole('button', { name: /选择日期/ }).click()
  await app.tap('重置')
  await expect(app.top.getByText('共 11450 积分')).toBeVisible()
})

test('an edited payee account keeps the typed data, and never becomes a new account', async ({ app, page }) => {
  await app.login()
  await app.open(accounts)
  // A successful response without an account. The page must say that it doesn't exist and offer no
  // saving, since an empty form could otherwise be stored as another account.
  await app.next({ path: '/ams/account/card/detail', body: { code: '0000', msg: '', data: null } })
  await app.top.getByRole('button', { name: /修改中国工商银行/ }).click()
  await expect(app.top.getByText('收款账户不存在')).toBeVisible()
  await expect(app.top.getByRole('button', { name: '保存' })).toHaveCount(0)
  await app.tap('重新加载')
  await app.top.getByLabel('开户行').fill('杭州武林支行')
  await app.top.getByRole('switch').click()
  // Sends the app to the background and back. The bank branch and the switch, changed just before,
  // must survive the return.
  await page.evaluate(() => void (window.phone.away = true))
  await page.evaluate(() => void (window.phone.away = false))
  await app.tap('保存')
  await expect(app.title).toHaveText('收款账户')
  // The check accepts just one matching card, so the previous default account must have lost its
  // mark.
  await expect(app.top.locator('.card').filter({ hasText: '默认' })).toHaveText(/中国工商银行/)
  // The change goes to the update path with the code of the account, so it is stored as the same
  // account.
  expect((await app.requests('/ams/account/card/update')).pop()!.body).toMatchObject({
    code: 'AC10013',
    cardType: 3,
    openBank: '杭州武林支行',
    isDefault: true,
  })
})

test('a shared task is applied for once, with the chosen account', async ({ app, page }) => {
  await app.login()
  // Opened first to lie beneath the shared task. The app has to come back to it after the
  // application.
  await app.open(userTab)
  await app.open('/pages/order/goods/detail?code=G002&type=share')
  await app.top.getByRole('button', { name: '地址' }).click()
  await expect(page.getByText('地址已复制')).toBeVisible()
  await app.tap('立即申请')
  await app.card('收款账户').getByRole('button').click()
  await app.top.getByRole('button', { name: /^微信/ }).click()
  await expect(app.title).toHaveText('填写订单')
  await app.top.getByLabel('特殊需求').fill('可自带工具')
  // Choosing the account leads to another page and back. Both the account and the request typed
  // afterwards must reach the order.
  await expect(app.top.getByText('微信 (shenjianing_hz)')).toBeVisible()
  // Delays the response by 300 ms, so the second tap of the double click falls into the time of
  // sending.
  await app.next({ path: '/order/user/order/apply', wait: 300 })
  await app.top.getByRole('button', { name: '立即申请' }).dblclick()
  await expect(page.getByText('申请成功')).toBeVisible()
  await expect.poll(() => app.route()).toBe(userTab.slice(1))
  // The address has G002, but the order must carry G10002, the code of the task itself. A single
  // entry proves that the double click was sent once.
  expect((await app.requests('/order/user/order/apply')).map(({ body }) => body)).toEqual([
    { goodsCode: 'G10002', accountCode: 'AC10014', applyMsg: '可自带工具' },
  ])
})

test('a user who may not see the accounts applies without an account', async ({ app }) => {
  await app.login()
  // The refusal is repeated up to nine times, so loading the accounts again doesn't help either.
  await app.next({ path: '/ams/account/card/list', code: '9993', msg: '无查看权限', times: 9 })
  await app.open('/pages/order/goods/apply?code=G10002')
  await app.tap('立即申请')
  // The missing account must not block the application. The request is polled, as it leaves some
  // time after the tap.
  await expect.poll(() => app.requests('/order/user/order/apply')).toHaveLength(1)
})

test('an account chosen before the default account has loaded stays chosen', async ({ app }) => {
  await app.login()
  // Keeps the default account unknown while the user chooses another one.
  await app.next({ path: '/ams/account/card/list', hold: true })
  await app.open('/pages/order/goods/apply?code=G10002')
  await app.top.getByRole('button', { name: '请选择收款账户' }).click()
  await app.top.getByRole('button', { name: /^微信/ }).click()
  await expect(app.title).toHaveText('填写订单')
  await app.release()
  // Waits until the late accounts have been processed. Without this the check could pass before
  // the default account had a chance to replace the choice.
  await app.allLoaded()
  await expect(app.top.getByText('微信 (shenjianing_hz)')).toBeVisible()
})

test("the wheel of banks opens at the account's own bank", async ({ app }) => {
  await app.login(undefined, '/#/pages/order/account/create?code=AC10013')
  const bank = app.top.locator('.form-row').filter({ hasText: '收款银行' })
  await bank.click()
  await app.turnWheels('招商银行')
  await expect(bank).toContainText('招商银行')
  await bank.click()
  // Confirms the wheel without turning it, so the result is the bank at which it opened. A wheel
  // that started at its first row would replace the chosen bank.
  await app.turnWheels()
  await expect(app.top.locator('.van-picker')).toHaveCount(0)
  await expect(bank).toContainText('招商银行')
})
