/*
 * Holds back a response or a script, goes back while a tap is still waiting for it, then lets it
 * arrive and checks what the late arrival does. The outcome depends on the action: a list or page
 * no longer opens, an application is cancelled, but a recorded visit still asks its question. Each
 * test waits for the busy layer or the request before going back, since otherwise the tap might
 * not have begun to wait. Absences are checked only after the release and after all loading has
 * ended.
 */
import { colleagueOf } from './colleague'
import { expect, test } from './support'

// On a slow network the user may go back before the app has loaded all data for a tap.

const below = '/pages/user/aboutUs/aboutUs'

test('a list of choices never opens above the next page', async ({ app }) => {
  await app.login()
  await app.open(below)
  for (const [address, path, row] of [
    ['callSetting/tong/bindCallPhone', '/cs/v2/call/channel/display/list', '外呼渠道'],
    ['survey/setting/index?surveyCode=WJ2001', '/res/manage/contact/list', '业主变更通知'],
  ] as const) {
    await app.open(`/pages/workspace/${address}`)
    // The first visit runs without a hold, so that the page has loaded normally once before its
    // list is delayed.
    await app.allLoaded()
    await app.pressBack()
    await app.next({ path, times: 2, hold: true })
    await app.open(`/pages/workspace/${address}`)
    await app.top.getByText(row, { exact: true }).click()
    await expect(app.top.locator('.busy-layer__box'), address).toBeVisible()
    await app.pressBack()
    await app.release()
    await app.allLoaded()
    await expect(app.title).toHaveText('关于Corvane')
    await expect(app.top.getByRole('dialog'), address).toHaveCount(0)
  }
})

test('a page whose script never loads can be cancelled, and the form below keeps the typed text', async ({ app, page }) => {
  await app.login()
  await app.open(below)
  await app.open('/pages/order/goods/apply?code=G10005')
  const wish = app.top.getByPlaceholder('您有特殊需求请写在这里')
  await wish.fill('请带梯子')
  await app.allLoaded()
  // The promise runs its function at once, so arrive already releases the scripts when the route
  // is set up.
  let arrive = () => {}
  const held = new Promise<void>((resolve) => (arrive = resolve))
  // Set only after the form has loaded completely, so the hold affects just the script of the page
  // behind the tap.
  await page.route(/\.js$/, (script) => held.then(() => script.continue()))
  await app.top.getByText('支付宝').click()
  await expect(app.top.locator('.busy-layer__box')).toBeVisible()
  // This cancels only the opening of the next page. The form stays, and its text must survive the
  // script's late arrival.
  await app.pressBack()
  await expect(app.top.locator('.busy-layer__box')).toHaveCount(0)
  arrive()
  await app.allLoaded()
  await expect(app.title).toHaveText('填写订单')
  await expect(wish).toHaveValue('请带梯子')
  await app.leaveUnsaved()
  await expect(app.title).toHaveText('关于Corvane')
})

test('an application contains the account that was still loading at the tap', async ({ app }) => {
  const path = '/order/user/order/apply'
  await app.login()
  async function applyEarly() {
    // The hold must precede the opening of the form, which may ask for the account before the tap
    // does.
    await app.next({ path: '/ams/account/card/list', times: 2, hold: true })
    await app.open('/pages/order/goods/apply?code=G10005')
    await app.tap('立即申请')
    await expect(app.top.locator('.busy-layer__box')).toBeVisible()
  }
  // Going back before the account has loaded cancels the application, which would lack the account for the payment.
  await applyEarly()
  await app.pressBack()
  await expect(app.page.getByText('未能获取最新信息，本次操作未提交，请重试')).toBeVisible()
  await app.release()
  await app.allLoaded()
  // Meaningful only after the release, because a merely delayed application would have been sent
  // by now.
  expect(await app.requests(path)).toHaveLength(0)

  await applyEarly()
  await app.release()
  await expect.poll(() => app.requests(path)).toHaveLength(1)
  expect((await app.requests(path))[0].body.accountCode).toMatch(/^AC/)
})

test("a payout that a colleague has decided meanwhile isn't decided again", async ({ app }) => {
  const flow = '/ams/trade/flow/sideline'
  await app.login()
  await app.open('/pages/user/amountAudit/applyAuditPage?type=audit&payNo=PO7001')
  await app.tap('我已打款')
  await app.tap('支付宝已转账')
  await app.allLoaded()
  // The page has asked for the details before, so the wait below needs one request more than this
  // count to know that the confirmation is checking again.
  const asked = (await app.requests(`${flow}/detail`)).length
  await app.next({ path: `${flow}/detail`, hold: true })
  await app.top.locator('.van-dialog').getByRole('button', { name: '确认' }).click()
  await expect.poll(() => app.requests(`${flow}/detail`)).toHaveLength(asked + 1)
  // Leaves every page but the first while the check is still held.
  while ((await app.pages()).length > 1) await app.pressBack()
  const colleague = await colleagueOf(app)
  await colleague.post(`${flow}/check`, { payOrderNo: 'PO7001', status: 1, remark: '已转账', checkImageUrl: '' })
  await app.release()
  await app.allLoaded()
  // The single request is the colleague's. A second one would be the app's own decision on the
  // same payout.
  expect(await app.requests(`${flow}/check`)).toHaveLength(1)
})

test('a vote recorded at the door asks which vote counts, also if the house has voted meanwhile', async ({ app }) => {
  const [look, save] = ['/poll/vote/elector/detail', '/poll/visit/goHouse/save']
  await app.login()
  await app.open('/pages/workspace/vote/offline/index?code=VS1201')
  await app.top.locator('.card').filter({ hasText: '1幢1单元102室' }).getByRole('button', { name: '拜访记录' }).click()
  await app.tap('更新拜访记录')
  await expect(app.title).toHaveText('更新拜访记录')
  await app.allLoaded()
  await app.tap('已领已投')
  await app.top.getByRole('textbox', { name: '投票码' }).fill('k9001')
  await app.top.getByText('以此票为准').click()
  // The held response reports a state in which the house has voted, which the app learns only
  // after the release.
  await app.next({ path: look, hold: true, code: '0000', body: { joinStatus: 3 } })
  await app.tap('确定更新')
  await expect(app.top.locator('.busy-layer__box')).toBeVisible()
  await app.pressBack()
  await app.release()
  // Going back doesn't drop this question, and the record is saved with the user's answer.
  await app.tap('是')
  // The list holds one flag per save, so this also proves that the visit was saved exactly once.
  await expect.poll(async () => (await app.requests(save)).map(({ body }) => body.basisFlag)).toEqual([true])
})
