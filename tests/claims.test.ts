/*
 * Takes claims for costs from the form to the list and on to their withdrawal. A claim needs an
 * activity or a step of a project, a date, an amount and vouchers, which `choose` and `fillIn`
 * supply. With `app.next` the tests make the server fail, lose an answer or hold it back, and
 * `app.requests` then shows whether the app sent something twice. The order matters: a prepared
 * answer must precede the tap that it is meant for.
 */
import { chooseVouchers, receipts } from './chooseVouchers'
import { habits } from './habits'
import { type App, expect, test } from './support'

const centre = '/pages/workspace/reimbursement/index'
const form = '/pages/workspace/reimbursement/apply/index'
const detail = '/pages/workspace/reimbursement/detail/index'
const sending = '/settle/server/expand/amount/apply'
const listing = '/settle/server/expand/amount/apply/page'
const steps = '/settle/server/expand/project/item/list'

/**
 * Also finds the cards of activities, which look the same to this locator.
 */
const project = (app: App, name: string | RegExp) => app.top.locator('.card').filter({ hasText: name })
/**
 * Waits for the new title, so that the next tap lands on the page that was opened.
 */
const choose = async (app: App, row: string, title: string) => {
  await app.top.getByText(row, { exact: true }).click()
  await expect(app.title).toHaveText(title)
}

/**
 * Confirms the preset date as it is. The check for 2 pictures needs a form that has no pictures
 * yet.
 */
async function fillIn(app: App, amount: string) {
  await app.top.getByText('费用日期').click()
  await app.tap('确认')
  await app.top.getByLabel('费用金额').fill(amount)
  await chooseVouchers(app, '上传附件', '从相册选择', receipts(2))
  await expect(app.top.getByAltText('照片')).toHaveCount(2)
}

/**
 * Withdraws the first claim shown. The button in the dialog has the same name as the one on the
 * page, so it is looked up inside the dialog.
 */
async function withdraw(app: App, reason: string) {
  await app.top.getByRole('button', { name: '撤回' }).first().click()
  const dialog = app.top.locator('.van-dialog')
  await dialog.getByLabel('撤回备注').fill(reason)
  await dialog.getByRole('button', { name: '撤回' }).click()
}

habits('claims', {
  pages: [
    centre,
    `${form}?category=1000`,
    `${form}?category=1003`,
    '/pages/workspace/reimbursement/select-activity/index?category=1001&current=WJ2002',
    '/pages/workspace/reimbursement/select-project/index',
    `${detail}?applyCode=EX1501`,
    `${detail}?code=EX1505`,
  ],
  loads: [
    [centre, '/settle/server/expand/reimburse/category/query', '业主大会'],
    [`${detail}?applyCode=EX1505`, '/settle/server/expand/amount/apply/query', '住宿费'],
  ],
  changes: {
    'a claim that is withdrawn': {
      below: `${detail}?applyCode=EX1501`,
      make: (app) => withdraw(app, '重复申请'),
      path: '/settle/server/expand/amount/cancel',
      shows: (app) => expect(app.top.getByAltText('已撤回')).toBeVisible(),
    },
  },
})

test('a claim for other costs is assigned to a step of a settlement project, and can be withdrawn', async ({ app, page }) => {
  await app.login()
  await app.top.getByText('更多应用').click()
  await app.top.locator('.app-tile').getByText('报销中心').click()
  await app.top.getByText('其他费用').click()
  await expect(app.title).toHaveText('报销申请')
  await app.tap('上传附件')
  await expect(page.getByText('请先选择结算项目')).toBeVisible()

  // A project without steps can't be chosen, and neither can a project whose steps fail to load.
  await choose(app, '结算项目', '选择结算项目')
  await project(app, '沿河商业街').click()
  await expect(page.getByText('暂无流程节点')).toBeVisible()
  // Fails a single request: the first tap on the project shows the error, and the second one loads
  // the steps.
  await app.next({ path: steps, status: 500 })
  await project(app, '翠湖雅集').click()
  await expect(page.getByText('服务调用失败')).toBeVisible()
  await project(app, '翠湖雅集').click()
  const sheet = app.top.getByRole('radiogroup')
  await expect(sheet.getByRole('radio')).toHaveCount(25)
  await sheet.getByText('1 幢补访', { exact: true }).click()
  await app.tap('确定')
  await expect(app.title).toHaveText('报销申请')
  await expect(app.top.getByText('1 幢补访')).toBeVisible()

  // The sheet keeps the marked entry, the form keeps the confirmed entry.
  await app.top.getByText('归属流程', { exact: true }).click()
  await sheet.getByText('资料归档').click()
  // Going back closes the sheet without confirming, so the form keeps 1 幢补访 while the sheet
  // remembers 资料归档.
  await app.pressBack()
  await expect(sheet).toBeHidden()
  await expect(app.top.locator('.card--form')).toContainText('1 幢补访')
  await app.top.getByText('归属流程', { exact: true }).click()
  await expect(sheet.getByRole('radio', { name: '资料归档' })).toBeChecked()
  // With 25 entries the marked one can lie outside the visible part, so the sheet has to scroll to
  // it.
  await expect(sheet.getByText('资料归档')).toBeInViewport()
  // This confirms the remembered entry, which is why the claim is later sent and listed with 资料归档.
  await app.tap('确定')

  // A lone decimal point contains no digit and must count as a missing amount.
  await fillIn(app, '.')
  await app.tap('提交')
  await expect(page.getByText('请输入费用金额')).toBeVisible()
  await app.top.getByLabel('费用金额').fill('1075.50')
  // The response gets lost, and the claim exists once.
  await app.next({ path: sending, drop: true })
  await app.tap('提交')
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(app.title).toHaveText('发起申请')
  const sent = await app.requests(sending)
  // A list with one body proves that the lost answer didn't lead to a second request. The amount
  // stays a string, so 1075.50 keeps its last zero.
  expect(sent.map(({ body }) => body)).toEqual([
    expect.objectContaining({ activityCode: 'JS1004-N25', reimburseCategory: 1003, amount: '1075.50', desc: '' }),
  ])

  await app.tap('申请记录')
  const claim = app.top.locator('.card').filter({ hasText: '¥1075.50' })
  await expect(claim).toContainText('资料归档')
  await claim.getByRole('button', { name: '撤回' }).click()
  const dialog = app.top.locator('.van-dialog')
  await dialog.getByRole('button', { name: '撤回' }).click()
  await expect(page.getByText('请输入撤回备注').last()).toBeVisible()
  await dialog.getByLabel('撤回备注').fill('金额有误')
  // A withdrawal that never reached the server doesn't count as made.
  await app.next({ path: '/settle/server/expand/amount/cancel', status: 504 })
  await dialog.getByRole('button', { name: '撤回' }).click()
  await expect(page.getByText('服务调用失败')).toBeVisible()
  // Unlike the 504 before, this withdrawal reaches the server and loses just its answer, so the
  // claim must leave the list.
  await app.next({ path: '/settle/server/expand/amount/cancel', drop: true })
  await dialog.getByRole('button', { name: '撤回' }).click()
  await expect(claim).toHaveCount(0)
  await app.top.getByRole('tab', { name: '已处理' }).click()
  await claim.getByRole('button', { name: '查看' }).click()
  await expect(app.top.getByAltText('已撤回')).toBeVisible()
  await expect(app.top.getByText('¥1075.50')).toBeVisible()
  // A claim that is already withdrawn offers no further withdrawal.
  await expect(app.top.getByRole('button', { name: '撤回' })).toHaveCount(0)
})

test('costs of an activity are assigned to the activity that was tapped', async ({ app, page }) => {
  await app.login()
  await app.open(`${form}?category=1001`)
  await choose(app, '活动名称', '选择活动')
  await app.top.getByRole('searchbox').fill('停车')
  await page.keyboard.press('Enter')
  await expect(project(app, '满意度')).toHaveCount(0)
  await app.tap('确定')
  await expect(page.getByText('请选择活动', { exact: true })).toBeVisible()
  await project(app, '小区停车需求调查').click()
  // Clearing the search brings the other activities back and keeps the choice, which the next tap
  // confirms.
  await app.tap('清除')
  await expect(project(app, '满意度').first()).toBeVisible()
  await app.tap('确定')
  await expect(app.top.getByText('小区停车需求调查')).toBeVisible()
  await fillIn(app, '32')
  // Two pictures are there already. Of these eight files seven fit, which makes nine vouchers, and
  // the eighth causes the message.
  await chooseVouchers(
    app,
    '上传附件',
    '选择文件',
    receipts(8).map((file) => ({ ...file, name: file.name.replace('png', 'pdf') })),
  )
  await expect(page.getByText('已达到照片数量上限')).toBeVisible()
  await expect(app.top.getByText(/\.pdf$/)).toHaveCount(7)
  // The outcome is unknown, and the user corrects the amount. In the end a single claim is waiting, with the new amount.
  await app.next({ path: sending, drop: true })
  // The list is lost as well, so the app can't find out whether the first claim arrived and has to
  // report a network error.
  await app.next({ path: listing, drop: true, times: 2 })
  await app.tap('提交')
  await expect(page.getByText('网络异常，请检查网络后重试')).toBeVisible()
  await app.top.getByLabel('费用金额').fill('23')
  await app.tap('提交')
  await expect(page.getByText('提交成功')).toBeVisible()
  const claim = { activityCode: 'WJ2002', reimburseCategory: 1001 }
  // Both requests went out, with 32 and then 23. The list below must nevertheless contain one
  // claim, the one with 23.
  expect((await app.requests(sending)).map(({ body }) => body)).toMatchObject([
    { ...claim, amount: '32' },
    { ...claim, amount: '23' },
  ])
  await app.open(centre)
  await app.tap('申请记录')
  await expect(app.top.locator('.card').filter({ hasText: '小区停车需求调查' })).toHaveText([/¥23撤回/])
})

test('the activity that was chosen before is marked, also if its code is a number', async ({ app }) => {
  await app.login()
  // The address carries the code as text and the server sends a number, so 2002 has to match
  // "2002".
  const activities = [{ projectCode: 2002, projectName: '小区停车需求调查' }]
  await app.next({ path: '/settle/server/expand/reimburse/project/query', body: { code: '0000', msg: '', data: activities } })
  await app.open('/pages/workspace/reimbursement/select-activity/index?category=1001&current=2002')
  const chosen = project(app, '小区停车需求调查')
  await expect(chosen).toHaveAttribute('aria-current', 'true')
  await expect(chosen.locator('.text-primary')).toBeVisible()
})

test("an activity that the search hides isn't chosen", async ({ app, page }) => {
  await app.login()
  await app.open('/pages/workspace/reimbursement/select-activity/index?category=1001')
  await project(app, '小区停车需求调查').click()
  await app.top.getByRole('searchbox').fill('满意度')
  await app.top.getByRole('searchbox').press('Enter')
  await expect(project(app, '小区停车需求调查')).toHaveCount(0)
  // The chosen activity is filtered out at this moment, so confirming must not send the user back
  // with an entry that isn't visible.
  await app.tap('确定')
  await expect(page.getByText('请选择活动')).toBeVisible()
})

test("a claim is withdrawn even if the list can't load again, and the next tap loads the list first", async ({ app, page }) => {
  await app.login()
  await app.open(centre)
  await app.tap('申请记录')
  await expect(app.top.locator('.card')).toHaveCount(3)
  // Hits the reload after the withdrawal. The first request came from opening the tab, which makes
  // 2 in total.
  await app.next({ path: listing, status: 500 })
  await withdraw(app, '重复申请')
  await expect(page.getByText('撤回成功')).toBeVisible()
  await expect.poll(() => app.requests(listing)).toHaveLength(2)
  // A message about a failure would follow the message of success.
  await expect(page.getByText('撤回成功')).toBeHidden()
  // `count()` doesn't wait, so the message of success must have gone before this single look.
  expect(await page.getByText('服务调用失败').count()).toBe(0)
  // The outdated list still shows the withdrawn claim. This attempt brings it up to date, from 3
  // cards to 2, and sends no second withdrawal.
  await withdraw(app, '重复申请')
  await expect(app.top.locator('.card')).toHaveCount(2)
  expect(await app.requests('/settle/server/expand/amount/cancel')).toHaveLength(1)
})

test('records load when their tab opens, and a search stays active until it is cancelled', async ({ app }) => {
  await app.login()
  await app.open(centre)
  await expect(app.top.getByText('问卷调查')).toBeVisible()
  // Opening the centre alone must not request the records.
  expect(await app.requests(listing)).toEqual([])
  await app.tap('申请记录')
  await expect(app.top.locator('.card')).toHaveCount(3)
  expect((await app.requests(listing)).map(({ body }) => body)).toEqual([
    { pageNo: 1, pageSize: 20, checkStatus: [1], search: '', beginDate: '', endDate: '' },
  ])

  await app.tap('搜索')
  await app.top.getByRole('searchbox').fill('满意度')
  await app.page.keyboard.press('Enter')
  await expect(app.top.locator('.card')).toHaveCount(1)
  // Leaving the tab hides the search field but not the search: the list is still filtered on
  // return, and the button shows the term.
  await app.tap('发起申请')
  await expect(app.top.getByRole('searchbox')).toHaveCount(0)
  await app.tap('申请记录')
  await expect(app.top.locator('.card')).toHaveCount(1)
  await app.tap('搜索：满意度')
  await app.tap('取消')
  await expect(app.top.locator('.card')).toHaveCount(3)

  // When the user returns from a claim, an overlay shows until the list has loaded. When the user returns to the app, the list loads
  // without an overlay.
  const overlay = app.top.locator('.busy-layer')
  // Requests that are still open would change the count that is taken next.
  await app.allLoaded()
  const asked = (await app.requests(listing)).length
  // One held answer is for the return to the app, the other for the return from the claim.
  await app.next({ path: listing, times: 2, hold: true })
  await app.page.evaluate(() => (window.phone.away = true))
  await app.page.evaluate(() => (window.phone.away = false))
  await expect.poll(() => app.requests(listing)).toHaveLength(asked + 1)
  // The request is open at this point, so an overlay for it would be visible.
  await expect(overlay).toHaveCount(0)
  await app.open(`${detail}?applyCode=EX1501`)
  await app.pressBack()
  await expect(overlay).toBeVisible()
  await app.release()
  await expect(overlay).toHaveCount(0)
})
