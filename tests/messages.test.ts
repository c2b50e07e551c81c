/*
 * Follows messages from the message centre to the pages they lead to: the dots and counts of
 * unread ones, the groups, the text of a single message and the decision about a batch of SMS. row
 * and dots search within app.top at each use, so the same helper serves before and after a page
 * opens or closes. Some tests hold or replace the next response for a path, which must be arranged
 * before the tap that sends the request. Where something must be absent, a test first waits for
 * something that must be present, as an empty page would pass too.
 */
import { type App, expect, test } from './support'

const centre = '/pages/main/tabbar/message/index'
const volunteer = '13800000002'

/**
 * A title can occur in several rows, and Playwright refuses to act on a locator that matches more
 * than one element, hence first.
 */
const row = (app: App, title: string) => app.top.locator('.message-row', { hasText: title }).first()
const dots = (app: App) => app.top.locator('.van-badge--dot')

test('a read message loses its dot, and the counts of its group and of the badge follow', async ({ app }) => {
  await app.login(volunteer)
  await app.top.getByRole('button', { name: '消息' }).click()
  await expect(row(app, '业主信息变更待审核')).toContainText('刚刚')
  // One dot on the message, another on its group.
  await expect(dots(app)).toHaveCount(2)

  await row(app, '业主信息变更待审核').click()
  await expect.poll(() => app.route()).toBe('pages/workspace/manage/owner/applyCheck/index')
  await app.pressBack()
  // The row must be back before the dots are counted, or a centre that isn't shown yet would pass
  // with 0.
  await expect(row(app, '业主信息变更待审核')).toBeVisible()
  await expect(dots(app)).toHaveCount(0)
  // pop looks at the latest call alone, so badges set earlier with other counts don't matter.
  expect((await app.asked('app')).pop()).toEqual({ service: 'app', operation: 'badge', data: { count: 0 } })

  await app.pressBack()
  await expect(app.top.getByRole('button', { name: '消息' })).not.toContainText(/\d/)
})

test('a form of a notification closes after its save, and never the record that the user is writing below it', async ({ app, page }) => {
  await app.login()
  await app.open('/pages/workspace/teamwork/index')
  await app.tap('写工作日志')
  const text = app.top.getByLabel('服务内容')
  await text.fill('南门岗亭已交接')
  // The click on the notification comes while the record is half written, so its form opens above
  // unsaved text.
  await page.evaluate(() => {
    const payload = { url: '/pages/order/goods/apply', urlType: 'navigateTo', urlParams: 'code:G10002' }
    window.phone.push({ type: 'click', data: { payload } })
  })
  await app.tap('立即申请')
  await expect(page.getByText('申请成功')).toBeVisible()
  // text is looked up again here. It isn't found if the save has closed the record as well, or has
  // left the form on top.
  await expect(text).toHaveValue('南门岗亭已交接')
})

test('an hour later a new message shows its time of day, also without a network', async ({ app, page }) => {
  await app.login(volunteer)
  await app.open(centre)
  await expect(row(app, '业主信息变更待审核')).toContainText('刚刚')
  // The phone is away while the clock moves on by an hour (3,600,000 ms), so the app meets the new
  // time only when it returns.
  await page.evaluate(() => void (window.phone.away = true))
  const later = await page.evaluate(() => Date.now() + 3_600_000)
  await page.clock.setSystemTime(later)
  // The order counts: the network is gone before the app comes back, so the return itself happens
  // offline.
  await page.evaluate(() => ((window.phone.network = 'none'), (window.phone.away = false)))
  await expect(row(app, '业主信息变更待审核').getByRole('time')).toHaveText(/^\d\d:\d\d$/)
})

test('all messages are marked as read at once; a second tap sends nothing', async ({ app, page }) => {
  await app.login()
  await app.open(centre)
  // nth counts from 0, so this waits for at least three dots, which gives the later count of 0 its
  // meaning.
  await expect(dots(app).nth(2)).toBeVisible()
  await app.next({ path: '/advice/event/user/all/read', hold: true })
  const readAll = app.top.getByRole('button', { name: '全部标为已读' })
  await readAll.click()
  // click would wait until the button can be used. dispatchEvent doesn't, so the second tap lands
  // while the first response is still held.
  await readAll.dispatchEvent('click')
  await app.release()
  await expect(page.getByText('已将所有消息标为已读')).toBeVisible()
  await expect(dots(app)).toHaveCount(0)
  expect(await app.requests('/advice/event/user/all/read')).toHaveLength(1)
})

test('a group lists all of its own messages and no others; HTML in a message shows as text', async ({ app }) => {
  await app.login()
  await app.open(centre)
  await app.top.locator('.message-groups').getByText('系统消息').click()
  await expect(app.top.getByRole('heading', { name: '系统消息' })).toBeVisible()
  await expect(row(app, '账号在新设备登录')).toBeVisible()
  await expect(row(app, '业主大会即将截止')).toHaveCount(0)

  // Rendered as HTML, the image would fail to load and change the title of the document. Shown as
  // text, its source can be read on the page.
  const content = '<img src=x onerror="document.title=1"> 停水\n通知'
  await app.next({
    path: '/advice/event/message/detail',
    body: { code: '0000', msg: '', data: { title: '<b>停水</b>', sendTime: '2025-03-07 09:00:00', content } },
  })
  await row(app, '系统升级通知').click()
  await expect(app.top.getByText('<b>停水</b>')).toBeVisible()
  await expect(app.top.getByText('<img src=x')).toBeVisible()

  // Opened without parameters, the page has no message to load and must say so.
  await app.open('/pages/main/tabbar/message/modules/msgDetail')
  await expect(app.top.getByText('暂无消息内容')).toBeVisible()
})

test('a message leads to a batch of SMS, which can be decided once', async ({ app, page }) => {
  await app.login()
  await app.open(centre)
  await row(app, '短信批量推送待确认').click()
  await expect(app.top.getByText('注意:页面选择小区与实际发送小区不一致')).toBeVisible()
  await expect(app.top.getByText('2条/号码')).toBeVisible()

  await app.top.getByRole('button', { name: '确认发送' }).click()
  const question = app.top.getByRole('dialog')
  await expect(question).toContainText('确定要发送到桂语听澜轩')
  // After a failure the user can send again.
  await app.next({ path: '/advice/check/message/sms', code: '9999', msg: '短信通道繁忙' })
  // The prepared failure answers this first attempt. The question stays open, so the same button
  // can be tapped again for the second.
  await question.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('短信通道繁忙')).toBeVisible()
  await question.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('确认成功')).toBeVisible()
  await expect(app.top.getByText('发送中')).toBeVisible()
  await expect(app.top.getByRole('button', { name: '确认发送' })).toHaveCount(0)
})

test("a batch of SMS that a colleague has decided meanwhile can't be decided again", async ({ app, page }) => {
  await app.login()
  await app.open('/pages/message/sms/confirm/batch/index?adviceCode=SMSJOB2')
  await expect(app.top.getByText('立即发送')).toBeVisible()
  await expect(app.top.getByText('注意:')).toHaveCount(0)

  // The decision is sent past the page with the user's own token, so the page still offers a batch
  // that is already decided.
  const token = await app.stored('token')
  await fetch(`${app.server}/advice/check/message/sms`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', 'X-Token': token },
    body: JSON.stringify({ adviceCode: 'SMSJOB2', isReconfirmPass: true }),
  })
  await app.top.getByRole('button', { name: '取消发送' }).click()
  await expect(app.top.getByText('确定要取消此次发送吗')).toBeVisible()
  await app.top.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('该短信任务已处理')).toBeVisible()
})

test('after going back during a decision the user can use the page below, and the closed page loads nothing more', async ({
  app,
  page,
}) => {
  const detail = '/advice/check/message/detail'
  await app.login()
  await app.open('/pages/message/sms/confirm/batch/index?adviceCode=SMSJOB2')
  await expect(app.top.getByText('立即发送')).toBeVisible()
  await app.next({ path: '/advice/check/message/sms', hold: true })
  await app.tap('取消发送')
  await app.top.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  // The first tap on the back key closes the question.
  await app.pressBack()
  // This one leaves the page while the response to the decision is still held.
  await app.pressBack()
  await expect.poll(() => app.route()).toBe('pages/main/tabbar/index/index')
  const asked = (await app.requests(detail)).length
  // The wait begins before release, since a response that arrives earlier would go unnoticed. It
  // is awaited further down.
  const decided = page.waitForResponse(/check\/message\/sms/)
  await app.release()
  await decided
  await app.allLoaded()
  await expect(app.top.locator('.busy-layer')).toHaveCount(0, { timeout: 1000 })
  // The count from before the release must not grow: if the closed page reloaded its batch after
  // the decision, it would be one higher.
  expect(await app.requests(detail)).toHaveLength(asked)
})
