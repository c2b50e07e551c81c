/*
 * Drives the pages on which changes of a budget and spendings are listed, opened, and approved or
 * rejected. A test opens a list, finds a card by its reason, decides in a popup, and compares the
 * screen and the recorded request bodies with what is expected. The app looks at an application
 * once more before it sends a decision, so the tests tell requests for details from the decisions
 * themselves. Failures, delays and changes by others are arranged before the tap they should meet,
 * and held answers wait for app.release.
 */
import { habits } from './habits'
import { type App, expect, test } from './support'

const finance = '/pages/workspace/finanical'
const budgets = `${finance}/budget/index`
const spendings = `${finance}/outcomeApply/index`
const budgetPath = '/ams/budget/adjustment/apply'
/**
 * Decisions on spendings go to this very path, while the list and the details lie below it.
 * Requests are counted by the whole path, so those for `/page` and `/query` don't count as
 * decisions.
 */
const spendingPath = '/ams/finance/spending/approve'
const communityPath = '/res/ma/auth/community/list'

const cards = (app: App) => app.top.locator('.paged-list .card')
/**
 * Part of the reason is enough, but it must fit one card only, as a click on several matches
 * fails.
 */
const cardOf = (app: App, reason: string) => cards(app).filter({ hasText: reason })
const sheet = (app: App) => app.top.locator('.audit-popup')
const remark = (app: App) => app.top.getByRole('textbox', { name: '审核备注' })
/**
 * Finds the value that belongs to a label. The inner locator starts from the page because
 * Playwright applies it within each `div`; one built from `app.top` would look for the whole page
 * inside the box.
 */
const figure = (app: App, name: string) =>
  app.top
    .locator('.figures > div')
    .filter({ has: app.page.getByText(name, { exact: true }) })
    .getByRole('definition')

/** Taps the button on the page of an application, not a button in the list. */
const decide = (app: App, word: '同意' | '驳回') => app.top.locator('.app-page__footer').getByRole('button', { name: word }).click()

async function attach(app: App, kind: '图片' | '文件', ...names: string[]) {
  // The wait starts before the tap and is awaited only later. Begun after the tap, it could miss
  // the file chooser.
  const chooser = app.page.waitForEvent('filechooser')
  await app.tap(kind)
  // Only images ask for their source first; files open the chooser directly.
  if (kind === '图片') await app.top.getByText('从相册选择').click()
  // The files exist in memory only, with their own name as content. The type follows from the
  // ending: 一.png is an image, and everything else counts as a PDF.
  await (
    await chooser
  ).setFiles(names.map((name) => ({ name, mimeType: name.endsWith('.png') ? 'image/png' : 'application/pdf', buffer: Buffer.from(name) })))
}

habits('audits', {
  pages: [
    budgets,
    `${finance}/budget/detail?code=YS1001`,
    `${finance}/budget/detail?code=YS1051`,
    spendings,
    ...['ZC1001', 'ZC1002', 'ZC1005'].map((code) => `${finance}/outcomeApply/detail?code=${code}`),
  ],
  loads: [
    [budgets, `${budgetPath}/list`, '陈慕华'],
    [spendings, `${spendingPath}/page`, '陈慕华'],
  ],
  changes: {
    'an approved budget': {
      below: budgets,
      async make(app) {
        await cards(app).first().click()
        await decide(app, '同意')
        await app.tap('确认同意')
      },
      path: `${budgetPath}/approval`,
      // The list starts with 45 applications waiting, so one approval must leave 44.
      shows: (app) => expect(app.top.getByText('共 44 条')).toBeVisible(),
    },
  },
})

test('a change of the budget is approved with attachments, and shows under the decided applications', async ({ app, page }) => {
  await app.login()
  await app.top.getByText('更多应用').click()
  await app.top.getByText('预算审核').click()
  await expect(app.top.getByText('共 45 条')).toBeVisible()
  // One amount is a number and the other a string, and the page has to format both. The second
  // entry differs in its changeType and adds no amounts: only 0.00 and 86,000.00 are expected.
  const cut = { name: '苗木补种', changeType: 1, currentAmount: 0, amount: '86000' }
  await app.next({ path: '/ams/budget/adjustment/changed/items', code: '0000', body: [cut, { ...cut, name: '草坪', changeType: 3 }] })
  await cardOf(app, '绿化养护').click()
  await expect(app.top.getByText('-26,300.00')).toBeVisible()
  await expect(app.top.getByText('苗木补种')).toBeVisible()
  await expect(app.top.locator('.budget-lines b')).toHaveText(['0.00', '86,000.00'])
  await decide(app, '同意')
  await app.tap('业委会表决')

  // If the upload of one image fails, no image is added. If the upload of one file fails, the files uploaded before stay.
  await app.next({ path: '/oss/upload', wait: 1 })
  await app.next({ path: '/oss/upload', status: 500, times: 2 })
  await attach(app, '图片', '一.png', '二.png')
  await expect(page.getByText('图片上传错误，请重新上传')).toBeVisible()
  await expect(sheet(app).getByAltText('照片')).toHaveCount(0)
  await attach(app, '图片', '一.png', '二.png')
  // Two and not three: the image that was uploaded before the failure hasn't been kept from the
  // first attempt.
  await expect(sheet(app).getByAltText('照片')).toHaveCount(2)
  await app.next({ path: '/oss/upload', wait: 1 })
  await app.next({ path: '/oss/upload', status: 500, times: 2 })
  await attach(app, '文件', '表决.pdf', '报价.pdf', '合同.pdf')
  await expect(page.getByText('文件上传失败，请重试')).toBeVisible()
  // 表决.pdf was uploaded before the error and stays, so the approval below can include it without
  // another attempt.
  await expect(sheet(app).getByText(/\.pdf/)).toHaveText(['表决.pdf'])

  await remark(app).fill('同意')
  // An empty answer must not pass for success. No decision was made here, so the popup stays open
  // with its text and attachments, and the second tap completes the approval.
  await app.next({ path: `${budgetPath}/approval`, body: '' })
  await app.tap('确认同意')
  await expect(page.getByText('操作失败')).toBeVisible()
  await app.tap('确认同意')
  await expect(page.getByText('操作成功')).toBeVisible()
  await expect(app.top.getByText('审核详情')).toBeVisible()
  await expect(app.top.getByText('苗木补种')).toHaveCount(0)
  await expect(app.top.getByRole('button', { name: '同意' })).toHaveCount(0)
  await expect(app.top.getByRole('button', { name: '表决.pdf' })).toBeVisible()
  // Takes the last request, because the attempt with the empty answer may be recorded as well.
  const { body } = (await app.requests(`${budgetPath}/approval`)).pop()!
  expect(body).toMatchObject({
    code: 'YS1002',
    approvalStatus: 4,
    approvalMethod: 1,
    approvalRemark: '同意',
    communityId: 3001,
    applyYear: new Date().getFullYear(),
  })
  // Images come before files, and whatever failed to upload is left out.
  expect((body.attachments as { name: string; url: string }[]).map(({ name }) => name)).toEqual(['一.png', '二.png', '表决.pdf'])
  // The address of an attachment holds the community, 3001, and the code of the application it
  // belongs to, YS1002.
  expect((body.attachments as { url: string }[])[0].url).toContain('/3001/A001/financialBudget/YS1002/files/')

  await app.pressBack()
  await expect(app.top.getByText('共 44 条')).toBeVisible()
  await app.top.getByRole('tab', { name: '已处理' }).click()
  await expect(cardOf(app, '绿化养护')).toContainText('已通过')
})

test('a spending leads to its bank transactions', async ({ app, page }) => {
  await app.login()
  await app.open(spendings)
  await app.top.getByRole('tab', { name: '已处理' }).click()
  await cardOf(app, '曳引机更换').click()
  await expect(figure(app, '已登记总金额')).toHaveText('49,600.00')
  // The match is exact so that buttons whose label merely contains 详情 don't shift the positions
  // used below.
  const details = app.top.getByRole('button', { name: '详情', exact: true })
  await details.nth(1).click()
  // An entry without transactions gives a message, and the next entry can be tapped straight away.
  await expect(page.getByText('暂无交易记录')).toBeVisible()
  await details.nth(2).click()
  // Only one request fails, so tapping the same transaction again must load it; the failure may
  // not block the list of transactions.
  await app.next({ path: '/ams/public/transaction/detail', status: 500 })
  await app.top.getByRole('button', { name: /补助到账/ }).click()
  await expect(page.getByText('获取交易详情失败')).toBeVisible()
  await app.top.getByRole('button', { name: /补助到账/ }).click()
  await expect(app.top.getByText('+¥5,200.00')).toBeVisible()
  await expect(app.top.getByText('政府补助')).toBeVisible()
  // The back key closes one sheet at a time.
  await app.pressBack()
  await expect(app.top.getByText('+¥5,200.00')).toBeHidden()
  // The list of transactions is still open, as the back key closed only the sheet above it. It can
  // be tapped without opening the details again.
  await app.top.getByRole('button', { name: /更换尾款/ }).click()
  await expect(app.top.getByText('-¥16,400.00')).toBeVisible()
  // The amount is negative here. A type of income belongs to money received only, like the
  // 5,200.00 above.
  await expect(app.top.getByText('收入类型')).toHaveCount(0)
})

test('a returned spending is rejected with a reason, and its money can be registered again', async ({ app, page }) => {
  await app.login()
  await app.open(spendings)
  await cardOf(app, '屋面防水').getByRole('button', { name: '驳回' }).click()
  // The popup names the application and its amount, written with separators and two decimals, as
  // in ¥13,000.00.
  await expect(sheet(app)).toContainText(/屋面防水.*¥[\d,]+\.\d\d/)
  await app.tap('确认驳回')
  // The popup stays open after this refusal, so the reason can be filled in and the same button
  // used again.
  await expect(page.getByText('请填写驳回原因')).toBeVisible()
  await remark(app).fill('工程量尚未核定')
  // The server makes the change and sends an empty response.
  await page.route(`**${spendingPath}`, async (call) => {
    await call.fetch()
    await call.fulfill({ body: '' })
  })
  await app.tap('确认驳回')
  await expect(app.top.getByText('共 3 条')).toBeVisible()
  // One request only: though the answer was empty, the app has found that the rejection took
  // effect and hasn't sent it again. The exact comparison allows no further fields in the body.
  expect((await app.requests(spendingPath)).map(({ body }) => body)).toEqual([
    { code: 'ZC1002', auditStatus: 5, auditRemark: '工程量尚未核定', handleType: 2 },
  ])
  await app.top.getByRole('tab', { name: '已处理' }).click()
  // After the rejection the whole 13,000.00 counts as not registered again, in the list as well as
  // on the page of the application.
  await expect(cardOf(app, '屋面防水')).toContainText(/未登记金额\s*¥13,000\.00/)
  await cardOf(app, '屋面防水').click()
  await expect(figure(app, '未登记总金额')).toHaveText('13,000.00')
  await expect(app.top.getByText('工程量尚未核定')).toBeVisible()
})

test('an application is decided once; meanwhile its popup can be closed, and the next popup keeps its text', async ({ app, page }) => {
  await app.login()
  await app.open(spendings)
  const approve = (reason: string) => cardOf(app, reason).getByRole('button', { name: '同意' }).click()
  // Holding the answer keeps the decision running while the popup is closed and the same
  // application is tried again.
  await app.next({ path: spendingPath, hold: true })
  await approve('楼道照明')
  await app.top.getByRole('button', { name: '确认同意' }).dblclick()
  await expect.poll(() => app.requests(spendingPath)).toHaveLength(1)
  await app.pressBack()
  await expect(sheet(app)).toHaveCount(0)
  // A second decision on the same application is refused while the first is running, both from its
  // card and from its page. No popup may open in either case.
  await approve('楼道照明')
  await cardOf(app, '楼道照明').click()
  await decide(app, '同意')
  await expect(sheet(app)).toHaveCount(0)
  await app.pressBack()

  // Another application isn't blocked by the running decision.
  await approve('南门岗亭')
  await remark(app).fill('价格合理')
  await app.release()
  await expect(page.getByText('操作成功')).toBeVisible()
  await expect(cardOf(app, '楼道照明')).toHaveCount(0)
  // The first decision ends while the second popup is open. Its success may remove its own card,
  // but must neither close this popup nor clear the text.
  await expect(remark(app)).toHaveValue('价格合理')
  await app.tap('确认同意')
  await expect(app.top.getByText('共 2 条')).toBeVisible()
  // Three attempts on 楼道照明, one of them a double click, have led to a single request, followed by
  // the one for 南门岗亭.
  expect((await app.requests(spendingPath)).map(({ body }) => body.code)).toEqual(['ZC1003', 'ZC1004'])
})

test('a change of tab, year or search clears the list at once, and a card keeps the year of its request', async ({ app }) => {
  await app.login()
  await app.open(budgets)
  await expect(cards(app).first()).toBeVisible()
  // While the answer is held, nothing can refill the list. Cards seen now would be those of the
  // old tab.
  await app.next({ path: `${budgetPath}/list`, hold: true })
  await app.top.getByRole('tab', { name: '已处理' }).click()
  await expect(cards(app)).toHaveCount(0)
  await app.release()
  await app.top.getByRole('tab', { name: '待处理' }).click()

  await app.top.getByRole('button', { name: '选择年份' }).click()
  // Last year is chosen so that the year of the list differs from the current one, which the check
  // of applyYear at the end relies on.
  await app.top.getByText(`${new Date().getFullYear() - 1}年`).click()
  await app.tap('确认')
  await expect(app.top.getByText('共 3 条')).toBeVisible()
  await app.tap('搜索')
  await app.top.getByRole('searchbox').fill('景观水池')
  await app.top.getByRole('searchbox').press('Enter')
  await expect(app.top.getByText('共 1 条')).toBeVisible()
  await cards(app).first().click()
  await decide(app, '驳回')
  // A remark of one space doesn't stop the rejection of a budget change, whereas the spending test
  // expects an empty reason to be refused.
  await remark(app).fill(' ')
  // The response gets lost, and the page finds the decision on the server.
  await app.next({ path: `${budgetPath}/approval`, drop: true })
  await app.tap('确认驳回')
  await expect(app.top.getByText('审核详情')).toBeVisible()
  // The decision must carry the year the list was requested for. With the current year the number
  // would be one too high.
  expect((await app.requests(`${budgetPath}/approval`)).pop()!.body.applyYear).toBe(new Date().getFullYear() - 1)
})

test('an auditor of several communities sees which one the list shows, and can choose another', async ({ app }) => {
  await app.login()
  await app.open(budgets)
  await expect(cards(app).first()).toBeVisible()
  const community = app.top.getByRole('button', { name: /^选择小区/ })
  await community.click()
  // Arranged once the choice of communities is open, so it holds the list request that the new
  // choice causes.
  await app.next({ path: `${budgetPath}/list`, hold: true })
  await app.top.getByRole('button', { name: /^桂语听澜轩/ }).click()
  await expect(cards(app)).toHaveCount(0)
  await app.release()
  await expect(cards(app)).toContainText(['商业街区路面修补'])
  await expect(community).toContainText('桂语听澜轩')
})

test('the list offers to load again if its community fails to load, and is empty if there is no community', async ({ app }) => {
  await app.login()
  await app.next({ path: communityPath, status: 500 })
  await app.open(budgets)
  // The list can't load without a community, so this one tap has to repeat the request for the
  // communities and then fetch the list.
  await app.tap('重新加载')
  await expect(app.top.getByText('共 45 条')).toBeVisible()
  const end = app.top.getByText('-- 没有更多了 --')
  // Each scroll to the last card can bring one more page, which moves the end further down. The
  // block is repeated until the closing text shows, and the short timeout keeps each attempt
  // quick.
  await expect(async () => {
    await cards(app).last().scrollIntoViewIfNeeded()
    await expect(end).toBeVisible({ timeout: 200 })
  }).toPass()
  await expect(cards(app)).toHaveCount(45)
  // The 45 applications come in three pages, each requested once and in order.
  expect((await app.requests(`${budgetPath}/list`)).map(({ body }) => body.pageNo)).toEqual([1, 2, 3])

  // The community 0 exists for spendings only.
  const before = (await app.requests(`${budgetPath}/list`)).length
  // Needed twice, as spendings and budgets are opened one after the other. The id 0 counts as
  // false in JavaScript, so a plain truth test would take this community for none.
  await app.next({ path: communityPath, times: 2, body: { code: '0000', msg: '', data: [{ id: 0, name: '平台' }] } })
  await app.open(spendings)
  await expect(cardOf(app, '平台公共活动')).toBeVisible()
  await app.open(budgets)
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  await app.top.getByRole('tab', { name: '已处理' }).click()
  await expect(app.top.getByText('共 0 条')).toBeVisible()
  // Without a community no list may be requested at all, not even after the change of tab, so the
  // number stays where it was.
  expect(await app.requests(`${budgetPath}/list`)).toHaveLength(before)
})

for (const [approvalStatus, state] of [
  [4, '已通过'],
  [5, '已驳回'],
] as const) {
  test(`an application that a colleague has decided first shows the decision, and isn't decided again: ${state}`, async ({ app, page }) => {
    await app.login()
    await app.open(budgets)
    await cards(app).first().click()
    // The popup opens before the other decision is made, so the page still regards the application
    // as undecided and must notice the change when the user confirms.
    await decide(app, '同意')
    const token = await app.stored('token')
    const body = { code: 'YS1001', approvalStatus, approvalMethod: 1, approvalRemark: '', attachments: [] }
    // Sent straight to the server, past the app, so the page isn't told of it.
    await page.request.post(`${app.server}${budgetPath}/approval`, { headers: { 'X-Token': token }, data: body })
    await app.tap('确认同意')
    await expect(page.getByText('该申请已处理')).toBeVisible()
    await expect(sheet(app)).toHaveCount(0)
    // The user wanted to approve in both cases, so with status 5 the page must show 已驳回, the
    // decision on the server, and not the one just tapped.
    await expect(app.top.getByText(state)).toBeVisible()
    await expect(app.top.getByRole('button', { name: '同意' })).toHaveCount(0)
    expect(await app.requests(`${budgetPath}/approval`)).toHaveLength(1)
  })
}

test('an amount that has changed meanwhile is shown before the approval', async ({ app, page }) => {
  await app.login()
  await app.open(`${finance}/budget/detail?code=YS1001&communityId=3001`)
  await decide(app, '同意')
  const change = { code: 'YS1001', approvalStatus: 2, budgetAmountChange: 99999 }
  // Arranged after the page has loaded, so it still shows the old amount when the look before the
  // decision gets 99999. The approval must then stop and show the new amount.
  await app.next({ path: `${budgetPath}/detail`, times: 2, body: { code: '0000', msg: '', data: change } })
  await app.tap('确认同意')
  await expect(page.getByText('申请金额已变更，请重新审核')).toBeVisible()
  await expect(sheet(app)).toHaveCount(0)
  await expect(app.top.getByText('99,999.00')).toBeVisible()
  // Nothing was sent: the user has to see the new amount and decide again.
  expect(await app.requests(`${budgetPath}/approval`)).toEqual([])
})

test('the look before a decision ignores the requests of other pages', async ({ app, page }) => {
  const look = `${spendingPath}/query`
  await app.login()
  await app.open(spendings)
  await cardOf(app, '楼道照明更换').click()
  await decide(app, '同意')
  // The page's own request for details has to be finished first, or it would be the one that is
  // held instead of the look.
  await app.allLoaded()
  await app.next({ path: look, hold: true })
  await app.tap('确认同意')
  // The first request loaded the page, the second is the look before the decision.
  await expect.poll(() => app.requests(look)).toHaveLength(2)
  // The list loads again. The decision isn't sent, because its look was interrupted.
  await app.pressBack()
  await expect(sheet(app)).toHaveCount(0)
  // The first press closed the popup, this one leaves the page while the look is still held. The
  // decision is given up, and the user is told that nothing was sent.
  await app.pressBack()
  await expect(page.getByText('未能获取最新信息，本次操作未提交，请重试')).toBeVisible()
  await expect.poll(() => app.requests(`${spendingPath}/page`)).toHaveLength(2)
  await app.allLoaded()
  // The interrupted look belongs to the decision, so the list must not report it as its own
  // failure to refresh.
  await expect(app.top.getByText('刷新失败')).toHaveCount(0)
  expect(await app.requests(spendingPath)).toEqual([])

  await cardOf(app, '楼道照明更换').click()
  await decide(app, '同意')
  await app.allLoaded()
  await app.next({ path: look, hold: true })
  await app.tap('确认同意')
  // Two requests from the first round, one for opening the page again and one for the new look
  // make four.
  await expect.poll(() => app.requests(look)).toHaveLength(4)
  // This failure belongs to an unrelated page opened while the look is held. It must not stop the
  // decision, which succeeds once the look is released.
  await app.next({ path: '/ballot/wm/subject/about/us', status: 503 })
  await app.open('/pages/user/aboutUs/aboutCompany')
  await expect(app.top.getByText('服务调用失败')).toBeVisible()
  await app.release()
  await expect(page.getByText('操作成功')).toBeVisible()
})

test('only users with the right can decide', async ({ app, page }) => {
  await app.login('13800000007')
  await app.open(budgets)
  // This user gets a button for viewing on the card, and the page behind it offers no approval
  // either.
  await cards(app).first().getByRole('button', { name: '查看' }).click()
  await expect(app.top.getByText('申请详情')).toBeVisible()
  await expect(app.top.getByRole('button', { name: '同意' })).toHaveCount(0)
  await app.login('13800000006')
  await app.open(spendings)
  // This user does see the button on a spending, so the right is checked on the tap: a message
  // appears and no popup opens.
  await cards(app).first().getByRole('button', { name: '同意' }).click()
  await expect(page.getByText('无权限')).toBeVisible()
  await expect(sheet(app)).toHaveCount(0)
})
