/*
 * Tests paying, refunding and declaring fees through the pages, as a user sees them. A test logs
 * in, opens a page, prepares answers or faults for coming requests with app.next or page.route,
 * acts, and then compares messages, figures and recorded requests. pay carries the common path
 * through the fee form, and payElsewhere changes the server's totals while a form is open. A fault
 * has to be prepared before the tap that triggers its request. Many tests count the payments,
 * because a lost response or a colleague's payment must not make the app pay the same points
 * twice.
 */
import { calendarDay } from './calendarDay'
import { chooseVouchers, receipts } from './chooseVouchers'
import { habits } from './habits'
import { type App, expect, test } from './support'

const balance = '/pages/workspace/good/balance'
const project = 'code=VS1201&type=offline'
const overview = `${balance}/parttimeFee/parttimeFee?${project}&gCode=GO2001`
const refund = `${balance}/parttimeFee/refundPage?${project}&userCode=OP1001&name=沈嘉宁`
const detail = `${balance}/parttimeFee/detailPage?tab=0&${project}&userCode=OP1001`
const declarations = `${balance}/otherFee/otherFee?code=VS1201`
const attendance = '/pages/workspace/sign/result/index?goodsCode=GO2001'

/**
 * Used in three ways: to prepare answers, to look up recorded requests, and, behind the server's
 * address, to post a payment directly.
 */
const paying = '/settle/server/amount/paying'

/** Fills in the fee form, whose type is preset, and confirms the payment. */
async function pay(app: App, points?: string) {
  // The first confirmation closes the date picker, the second answers the question about the
  // points. Without an argument the form keeps the points it proposes, so callers wait for that
  // proposal before they call this.
  await app.top.getByText('请选择服务日期').click()
  await app.tap('确认')
  if (points) await app.top.getByLabel('服务积分').fill(points)
  await app.tap('提交')
  await app.tap('确定')
}

async function payFirst(app: App) {
  await app.card('沈嘉宁').getByRole('button', { name: '结算' }).click()
  // The proposal arrives after the form has opened. Without this wait, pay could submit a form
  // that has no points yet.
  await expect(app.top.getByLabel('服务积分')).toHaveValue('286.5')
  await pay(app)
}

// The change pays the due 286.5 points on top of the 253.5 already settled, so the card has to
// show 540 afterwards.
habits('fees', {
  pages: [
    overview,
    `${balance}/parttimeFee/addFee?${project}&gCode=GO2001&uCode=`,
    refund,
    `${balance}/parttimeFee/successPage?amount=12.50`,
    detail,
    declarations,
    `${balance}/otherFee/addOtherFee?code=VS1201`,
    attendance,
  ],
  loads: [
    [overview, '/settle/server/amount/overview', '沈嘉宁'],
    [detail, '/settle/server/amount/page', '交通补贴'],
    [declarations, '/settle/server/expand/amount/page', '印刷制作费'],
  ],
  changes: {
    'a fee': { below: overview, make: payFirst, path: paying, shows: (app) => expect(app.card('沈嘉宁')).toContainText('已结 540 积分') },
  },
})

/** Pays points on the server, as a colleague would. */
const payElsewhere = async (app: App, amount: string) =>
  app.page.request.post(app.server + paying, {
    headers: { 'X-Token': await app.stored('token') },
    data: {
      userCodes: ['OP1001'],
      activityCode: 'VS1201',
      channel: 1,
      amountType: 1,
      amountTypeText: '',
      serviceDate: '2025-03-05',
      servicePeriod: '1',
      amount,
      remark: '',
    },
  })

test("the proposed points take a colleague's payments into account, also for an old address; typed points stay", async ({ app, page }) => {
  const points = app.top.getByLabel('服务积分')
  await app.login()
  // The address carries figures of its own, 826.5 and 0, but the form has to propose what the
  // server says is due: 286.5.
  await app.open(`${balance}/parttimeFee/addFee?${project}&gCode=GO2001&uCode=OP1001&sPay=826.5&sAmount=0&time=4.5`)
  await expect(points).toHaveValue('286.5')
  // The form already shows 286.5 at this moment. The payment that follows must therefore carry
  // 286.5 - 86.5 = 200.
  await payElsewhere(app, '86.5')
  await pay(app)
  await expect(page.getByText('添加成功')).toBeVisible()
  // The colleague's payment is recorded under the same path, so the user's own is the last entry.
  expect((await app.requests(paying)).pop()!.body.amount).toBe('200')

  // No points are due any more, so the form proposes none. After a refusal the typed points stay.
  await app.open(`${balance}/parttimeFee/addFee?${project}&gCode=GO2001&uCode=OP1001&sPay=540&sAmount=253.5&time=3`)
  await app.top.getByText('请选择服务日期').click()
  await app.tap('确认')
  await app.top.getByLabel('服务天数').fill('1')
  // The address still suggests 540 - 253.5 = 286.5, but the payments now add up to 253.5 + 86.5 +
  // 200 = 540. An empty field shows that the form followed the server.
  await expect(points).toHaveValue('')
  await app.tap('提交')
  await expect(page.getByText('请输入服务积分', { exact: true })).toBeVisible()
  await points.fill('60.5')
  await payElsewhere(app, '10')
  // Prepared after the colleague's payment, which goes to the same path and could otherwise use up
  // this refusal.
  await app.next({ path: paying, code: '9999', msg: '结算周期已关闭' })
  await app.tap('提交')
  // The typed 60.5 isn't reduced by the colleague's 10, unlike a proposed value.
  await expect(app.top.getByRole('dialog')).toContainText('是否向沈嘉宁添加60.5积分')
  await app.tap('确定')
  await expect(page.getByText('结算周期已关闭')).toBeVisible()
  await expect(points).toHaveValue('60.5')
})

/** Loses the response to a payment that the server has made, and blocks the requests for the totals. */
async function losePayment(app: App, points?: string) {
  const { page } = app
  const figures = '**/settle/server/amount/overview*'
  await app.next({ path: paying, drop: true })
  // The totals are blocked only once the payment is on its way, because the form still needs them
  // before it pays. The inner route is awaited before fallback passes the payment on, so no look
  // at the totals can slip through in between.
  await page.route(`**${paying}`, async (call) => {
    await page.route(figures, (look) => look.abort())
    await call.fallback()
  })
  await pay(app, points)
  // The blocks may go only after the app has reported the missing answer. Lifted earlier, they
  // would let the app find the payment in the totals.
  await app.saidUnanswered()
  await page.unroute(`**${paying}`)
  await page.unroute(figures)
}

test('after a lost response the app names the points already paid before the user adds more', async ({ app, page }) => {
  await app.login()
  await app.open(`${balance}/parttimeFee/addFee?${project}&gCode=GO2001&uCode=OP1001`)
  await expect(app.top.getByLabel('服务积分')).toHaveValue('286.5')
  await losePayment(app)

  // The amount differs from the lost 286.5, so this is a further payment and not a repetition of
  // the first.
  await app.top.getByLabel('服务积分').fill('300')
  await app.tap('提交')
  await app.tap('确定')
  // Submitting already opens a dialog with a simpler question. The full text makes sure that the
  // buttons below belong to the question that mentions the earlier payment.
  const question = app.top.getByRole('dialog').filter({ hasText: '上次已向沈嘉宁添加286.5积分，是否再向沈嘉宁添加300积分？' })
  await question.getByRole('button', { name: '取消' }).click()
  // The one request is the lost payment; cancelling has sent nothing.
  expect(await app.requests(paying)).toHaveLength(1)
  await app.tap('提交')
  await app.tap('确定')
  // The same question appears a second time, so cancelling hasn't made the app forget the lost
  // payment.
  await question.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('添加成功')).toBeVisible()
  expect((await app.requests(paying)).map(({ body }) => body.amount)).toEqual(['286.5', '300'])
})

test('a fee for a person who has left the channel names this person', async ({ app }) => {
  await app.login()
  await app.open(overview)
  // Prepared before the form opens. With an empty list of people, the name in the question has to
  // come from somewhere else.
  await app.next({ path: '/order/service/work/user/list', body: { code: '0000', msg: '', data: { data: [] } } })
  await app.card('沈嘉宁').getByRole('button', { name: '结算' }).click()
  await expect(app.top.getByLabel('服务积分')).toHaveValue('286.5')
  await app.top.getByText('请选择服务日期').click()
  await app.tap('确认')
  await app.tap('提交')
  await expect(app.top.getByRole('dialog')).toContainText('是否向沈嘉宁添加286.5积分')
})

test('a payment whose response got lost is recognised, even if the next attempt finds no network', async ({ app, page }) => {
  await app.login()
  await app.open(`${balance}/parttimeFee/addFee?${project}&gCode=GO2001&uCode=OP1001`)
  await expect(app.top.getByLabel('服务积分')).toHaveValue('286.5')
  await app.top.getByLabel('服务天数').fill('2')
  await losePayment(app, '300')
  await app.tap('提交')
  await expect(app.top.getByRole('dialog')).toBeVisible()
  // The network goes only after the question is open, so it is the confirmed attempt that fails,
  // not the submission before it.
  await page.context().setOffline(true)
  await app.tap('确定')
  await expect(page.getByText('网络连接不可用！')).toBeVisible()
  await page.context().setOffline(false)
  await app.tap('提交')
  await app.tap('确定')
  await expect(page.getByText('添加成功')).toBeVisible()
  // The points are the same 300 as in the lost payment. The app reports success without sending
  // them again, and the offline attempt in between hasn't erased what it knew.
  expect(await app.requests(paying)).toHaveLength(1)
})

test('a form that is opened again names the points whose response got lost', async ({ app }) => {
  const form = `${balance}/parttimeFee/addFee?${project}&gCode=GO2001&uCode=OP1001`
  await app.login()
  await app.open(form)
  await expect(app.top.getByLabel('服务积分')).toHaveValue('286.5')
  await losePayment(app, '300')
  await app.pressBack()

  await app.open(form)
  // The reopened form has to finish loading first, so that no late answer changes the fields
  // filled in below.
  await app.allLoaded()
  await app.top.getByText('请选择服务日期').click()
  await app.tap('确认')
  await app.top.getByLabel('服务天数').fill('2')
  await app.top.getByLabel('服务积分').fill('300')
  await app.tap('提交')
  // In a form opened anew even the same amount leads to a question, whereas the form that lost the
  // response recognises the repetition by itself.
  await expect(app.top.getByRole('dialog')).toContainText('上次已向沈嘉宁添加300积分，是否再向沈嘉宁添加300积分？')
  expect(await app.requests(paying)).toHaveLength(1)
})

/** Fills in the form up to the question whether to pay the due points. */
async function fillAndSubmit(app: App) {
  await app.login()
  await app.open(`${balance}/parttimeFee/addFee?${project}&gCode=GO2001&uCode=OP1001`)
  await expect(app.top.getByLabel('服务积分')).toHaveValue('286.5')
  await app.top.getByText('请选择服务日期').click()
  await app.tap('确认')
  await app.tap('提交')
  // Returns with the question still open, so that a test can change the server or the network
  // before the user answers.
  await expect(app.top.getByRole('dialog')).toContainText('是否向沈嘉宁添加286.5积分')
}

test("if the user goes back during the look at the due points, the payment isn't made, and a message says so", async ({ app, page }) => {
  await fillAndSubmit(app)
  // Hides the page address of the same name: inside this test it is the path of the request for
  // the totals.
  const overview = '/settle/server/amount/overview'
  const asked = (await app.requests(overview)).length
  await app.next({ path: overview, hold: true })
  await app.tap('确定')
  // The look must be under way before the user goes back, or the test would pass without touching
  // the case it is about. The count is relative because loading the form has asked for the totals
  // too.
  await expect.poll(async () => (await app.requests(overview)).length).toBe(asked + 1)
  await app.pressBack()
  await expect(page.getByText('未能获取最新信息，本次操作未提交，请重试')).toBeVisible()
  // The held answer arrives only now, after the page has closed. Waiting until everything has
  // loaded gives a wrongly continued payment the time to show up in the count below.
  await app.release()
  await app.allLoaded()
  expect(await app.requests(paying)).toHaveLength(0)
})

test('points that a colleague pays while the question is open are shown before the payment', async ({ app, page }) => {
  await fillAndSubmit(app)
  await payElsewhere(app, '86.5')
  await app.tap('确定')
  await expect(page.getByText('应得积分已变更，请重新确认')).toBeVisible()
  // 286.5 - 86.5 = 200: the form replaces its proposal instead of paying the amount in the old
  // question.
  await expect(app.top.getByLabel('服务积分')).toHaveValue('200')
  // This request is the colleague's. The user's confirmation has sent none.
  expect(await app.requests(paying)).toHaveLength(1)
})

test('if the server proposes no points, only typed points are paid', async ({ app, page }) => {
  await app.login()
  await app.open(`${balance}/parttimeFee/addFee?${project}&gCode=GO2001&uCode=OP1001`)
  await expect(app.top.getByLabel('服务积分')).toHaveValue('286.5')
  // Set up only after the first proposal has arrived, so the form holds 286.5 points that it can
  // no longer confirm with the server.
  await page.route('**/settle/server/amount/workload/calculate', (call) => call.abort())
  await app.top.getByText('请选择服务日期').click()
  await app.tap('确认')
  await app.tap('提交')
  await expect(page.getByText('未能获取最新信息，本次操作未提交，请重试')).toBeVisible()
  // Typed points don't depend on the calculation, which still fails here, so they can be paid.
  await app.top.getByLabel('服务积分').fill('300')
  await app.tap('提交')
  await app.tap('确定')
  await expect(page.getByText('添加成功')).toBeVisible()
  expect((await app.requests(paying)).map(({ body }) => body.amount)).toEqual(['300'])
})

test('several people get the same fee under a name of its own', async ({ app, page }) => {
  await app.login()
  await app.open(overview)
  await app.tap('批量结算')
  await app.top.getByText('服务费').click()
  await app.top.getByRole('button', { name: '自定义费用' }).click()
  await app.tap('提交')
  await expect(page.getByText('请输入费用名称')).toBeVisible()
  await app.top.getByLabel('费用名称').fill('高温补贴')
  await app.top.getByText('请选择服务人员').click()
  await app.top.getByRole('button', { name: /阿依古丽/ }).click()
  await app.top.getByRole('button', { name: /戴云舒/ }).click()
  await app.tap('完成')
  await app.top.getByLabel('服务天数').fill('1')
  await app.top.getByText('请选择服务日期').click()
  await app.tap('确认')
  // A lone decimal point isn't a number, and has to count as a missing amount.
  await app.top.getByLabel('服务积分').fill('.')
  await app.tap('提交')
  await expect(page.getByText('请输入服务积分', { exact: true })).toBeVisible()
  // A Chinese keyboard types in the middle of the number.
  await app.top.getByLabel('服务积分').fill('10')
  // Puts the cursor between the digits of 10, so that the following input lands after the 1.
  await page.keyboard.press('ArrowLeft')
  const keyboard = await page.context().newCDPSession(page)
  await keyboard.send('Input.imeSetComposition', { text: '２', selectionStart: 1, selectionEnd: 1 })
  // The composed full-width 2 is committed, followed by a Chinese full stop and a 5. The field
  // must turn 1, ２, 。, 5, 0 into 12.50 without moving the cursor to the end, which would give
  // 102.5.
  for (const text of ['２', '。', '5']) await keyboard.send('Input.insertText', { text })
  await app.tap('提交')
  await expect(app.top.locator('.van-dialog')).toContainText('是否向阿依古丽·买买提...等添加12.50积分')
  await app.tap('确定')
  await expect(page.getByText('添加成功')).toBeVisible()
  await expect(app.card('阿依古丽·买买提')).toContainText('已结 282.5 积分')
  // One request covers both people. The amount stays a string with both decimals, and
  // objectContaining leaves out fields such as the date, which depends on the day of the run.
  expect((await app.requests(paying)).map(({ body }) => body)).toEqual([
    expect.objectContaining({
      userCodes: ['OP5002', 'OP5005'],
      activityCode: 'VS1201',
      channel: 1,
      amountType: 9,
      amountTypeText: '高温补贴',
      servicePeriod: '1',
      amount: '12.50',
      remark: '',
    }),
  ])
})

test('fees can be refunded unless their points were exchanged, and then show among the refunds', async ({ app, page }) => {
  await app.login()
  await app.open(overview)
  await app.card('沈嘉宁').getByRole('button', { name: '退款' }).click()
  await expect(app.top.getByText('可退总积分：253.5')).toBeVisible()
  await app.tap('提交')
  await expect(page.getByText('请先选择退款内容')).toBeVisible()
  const rows = app.top.locator('[aria-pressed]')
  await rows.nth(1).click()
  await rows.nth(2).click()
  // The two rows are worth 12.50 and 3.00 points.
  await expect(app.top.getByText('预计退回积分：15.50')).toBeVisible()

  // The refusal sits inside the data of an answer whose outer code reports success, so the app has
  // to look at both.
  await app.next({ path: '/settle/server/amount/refund', body: { code: '0000', msg: '', data: { success: false, msg: '所选积分已兑换' } } })
  await app.tap('提交')
  await expect(page.getByText('所选积分已兑换')).toBeVisible()
  await expect(app.top.getByText('预计退回积分：15.50')).toBeVisible()

  // The rows are still chosen after the refusal, so submitting again is enough.
  await app.tap('提交')
  await expect(app.top.getByText('本次共退款 15.50 积分')).toBeVisible()
  await app.pressBack()
  // 253.5 - 15.5 = 238 points are left.
  await expect(app.top.getByText('可退总积分：238')).toBeVisible()
  await rows.nth(0).click()
  await app.tap('提交')
  await app.tap('查看退款详情')
  await expect(app.title).toHaveText('费用明细')
  await app.top.getByRole('tab', { name: '退款' }).click()
  // The row refunded last was worth 180 points. With the 15.5 before it that makes 195.5, so 90
  // points had been refunded earlier.
  await expect(app.top.getByText('已退款积分：285.5')).toBeVisible()
  // The totals of one view never show in another view.
  await app.next({ path: '/settle/server/amount/page', status: 500 })
  await app.top.getByRole('tab', { name: '发放' }).click()
  // The request for this view failed, so a dash has to replace the figure instead of a number left
  // over from the refunds.
  await expect(app.top.getByText('已兑换积分：-')).toBeVisible()
  await app.pressBack()
  // 238 - 180 = 58.
  await expect(app.card('沈嘉宁')).toContainText('已结 58 积分')
})

test('fees whose refund has an unknown outcome stay chosen until the server can be asked', async ({ app, page }) => {
  await app.login()
  await app.open(refund)
  await app.top.locator('[aria-pressed]').nth(1).click()
  await app.next({ path: '/settle/server/amount/refund', drop: true })
  // After the lost answer the app can't find out from the list whether the refund went through,
  // because that request fails twice as well.
  await app.next({ path: '/settle/server/amount/page', status: 500, times: 2 })
  await app.tap('提交')
  await expect(page.getByText('网络异常，请检查网络后重试')).toBeVisible()
  await app.allLoaded()
  await app.tap('提交')
  await expect(app.top.getByText('本次共退款 12.50 积分')).toBeVisible()
  // The second submission reports the 12.50 points as refunded, though the server has received a
  // single refund: the app looked before sending again.
  expect(await app.requests('/settle/server/amount/refund')).toHaveLength(1)
})

test('costs are declared with vouchers, and withdrawn; a failed upload shows a message', async ({ app, page }) => {
  await app.login()
  await app.open(declarations)
  await app.tap('申报费用')
  await app.top.getByText('请选择费用日期').click()
  await app.tap('确认')
  await app.top.getByLabel('费用金额').fill('88.80')
  await app.top.getByRole('textbox', { name: '费用说明' }).fill('横幅加急制作')
  await app.tap('提交')
  await expect(page.getByText('请上传费用凭证')).toBeVisible()

  const images = app.top.getByAltText('照片')
  // One failure for each of the two chosen pictures, so neither may remain in the form.
  await app.next({ path: '/oss/upload', status: 500, times: 2 })
  await chooseVouchers(app, '上传凭证', '从相册选择', receipts(2))
  await expect(page.getByText('图片上传错误，请重新上传')).toBeVisible()
  await expect(images).toHaveCount(0)
  await chooseVouchers(app, '上传凭证', '从相册选择', receipts(7))
  await expect(images).toHaveCount(7)
  await app.tap('上传凭证')
  await app.top.getByText('拍照').click()
  // The width is 0 until the camera delivers a picture, and a photo taken before that would have
  // no content.
  await expect.poll(() => app.top.locator('video').evaluate((video: HTMLVideoElement) => video.videoWidth)).toBeGreaterThan(0)
  await app.tap('拍照')
  await app.top.getByRole('button', { name: '✓' }).click()
  await expect(images).toHaveCount(8)
  // Files count towards the same limit as photos: 8 photos and this one make 9, and the next
  // attempt is turned down.
  await chooseVouchers(app, '上传凭证', '选择文件', [{ name: '送货单.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') }])
  await expect(app.top.getByText('送货单.pdf')).toBeVisible()
  await app.tap('上传凭证')
  await app.top.getByText('选择文件').click()
  await expect(page.getByText('已达到照片数量上限')).toBeVisible()
  await app.top.getByRole('button', { name: '删除照片' }).first().click()
  await app.tap('提交')
  await expect(app.title).toHaveText('申报费用列表')
  const card = app.top.locator('.card').filter({ hasText: '横幅加急制作' })
  await expect(card).toContainText('88.80元')
  // Of the 8 photos one was deleted. The PDF isn't shown as a photo.
  await expect(card.getByAltText('照片')).toHaveCount(7)

  await card.getByRole('button', { name: '撤回' }).click()
  const dialog = app.top.locator('.van-dialog')
  await expect(dialog).toContainText('¥88.80')
  await dialog.getByRole('button', { name: '撤回' }).click()
  await expect(page.getByText('请输入撤回备注').last()).toBeVisible()
  await dialog.getByLabel('撤回备注').fill('金额有误')
  await app.next({ path: '/settle/server/expand/amount/cancel', status: 500 })
  await dialog.getByRole('button', { name: '撤回' }).click()
  await expect(page.getByText('服务调用失败')).toBeVisible()
  // A failed withdrawal keeps the dialog and the remark, so the user can simply press the button
  // again.
  await expect(dialog.getByLabel('撤回备注')).toHaveValue('金额有误')
  await dialog.getByRole('button', { name: '撤回' }).click()
  await expect(card).toContainText('已撤回')
  await expect(card.getByRole('button', { name: '撤回' })).toHaveCount(0)
})

test('attendance shows a single person, another day, or the searched person', async ({ app }) => {
  await app.login()
  await app.open(`${attendance}&userCode=OP5002`)
  const names = app.top.getByRole('heading', { level: 2 })
  await expect(names).toHaveText(['阿依古丽·买买提 (13900012038)'])
  await app.top.getByRole('searchbox').fill('陆承泽')
  await app.page.keyboard.press('Enter')
  await expect(names).toHaveText([/陆承泽/])
  // An empty search returns to the person named in the address, not to a list of everybody.
  await app.top.getByRole('searchbox').fill('')
  await app.page.keyboard.press('Enter')
  await expect(names).toHaveText([/阿依古丽/])
  // Tomorrow can be chosen, and has no attendance yet.
  await app.top.getByRole('button', { name: /选择日期/ }).click()
  // Building the label from a real date also works at the end of a month: the day after 31 March
  // gives month 4 and day 1. getMonth counts from 0, hence the + 1.
  const tomorrow = new Date(Date.now() + 24 * 3600_000)
  await calendarDay(app, `${tomorrow.getFullYear()}年${tomorrow.getMonth() + 1}月`, tomorrow.getDate()).click()
  await app.tap('确认')
  await expect(app.top.getByText('未打卡')).toHaveCount(2)
})

test('a person who newly serves is paid by the manager, and gets the points', async ({ app, page }) => {
  await app.login()
  await app.open('/pages/workspace/good/users/new/dispatch?code=GO2001&type=1000')
  await app.top.getByPlaceholder('请输入用户昵称/账号').fill('周启航')
  await page.keyboard.press('Enter')
  await app.tap('线下服务')
  await app.tap('提交')
  await expect(page.getByText('派单成功')).toBeVisible()
  await app.open(overview)
  await app.card('周启航').getByRole('button', { name: '结算' }).click()
  await expect(app.top.getByLabel('服务积分')).toHaveValue('180')
  // The payment's response gets lost, but the totals stay reachable, unlike in losePayment. The
  // app can thus report success after a single request.
  await app.next({ path: paying, drop: true })
  await pay(app)
  await expect(page.getByText('添加成功')).toBeVisible()
  expect(await app.requests(paying)).toHaveLength(1)

  await app.login('13800000002')
  await app.open('/pages/main/tabbar/user/user')
  // The exact match keeps 1040 from being found inside a longer text.
  await expect(app.top.getByText('1040', { exact: true })).toBeVisible()
})
