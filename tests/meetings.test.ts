/*
 * Drives the list of votes and its detail page through the app fixture, and compares what the
 * screen shows with what the app asked of the server. openList logs in straight at the list, and
 * lastBody then reads the newest list request, so a test first waits for the screen or polls
 * before it relies on that body. Further tests bring about special states: a response that is held
 * back, a menu close to the bar, a phone of another kind.
 */
import type { VoteSubject } from '../src/common/api/poll'
import type { PageOfRows } from '../src/common/utils/request'
import { colleagueOf } from './colleague'
import { type App, expect, test } from './support'

const list = 'pages/workspace/vote/index/index'
const listPath = '/poll/manage/subject/page'

const openList = (app: App, phone?: string) => app.login(phone, `/#/${list}`)
/**
 * This reads once and throws if no list request has been sent yet, so call it after a wait or
 * inside a poll.
 */
const lastBody = async (app: App) => (await app.requests(listPath)).pop()!.body

test('the list is filtered by state and title, and loads again each time it shows', async ({ app }) => {
  await openList(app)
  await expect(app.top.locator('.card')).toHaveCount(10)
  expect(await lastBody(app)).toMatchObject({ status: null, title: '', communityId: null, pageNo: 1, pageSize: 10 })
  await app.top.getByRole('tab', { name: '已结束' }).click()
  await expect(app.card('业主大会议事规则修订')).toContainText('已结束')
  expect(await lastBody(app)).toMatchObject({ status: 7 })

  await app.top.getByRole('tab', { name: '全部' }).click()
  const search = app.top.getByPlaceholder('请输入活动名称')
  await search.fill('换届选举')
  await search.press('Enter')
  // Nothing on screen has been awaited since Enter, so the request itself is polled. The null also
  // shows that the tab 全部 has dropped the 7 of the tab before.
  await expect.poll(() => lastBody(app)).toMatchObject({ status: null, title: '换届选举' })
  await expect(app.top.locator('.card').first()).toContainText('换届选举')
  // Counted before the list is left, so that the way back must add one request, for example from 4
  // to 5.
  const before = (await app.requests(listPath)).length
  await app.top.locator('.card').first().getByRole('heading').click()
  await expect(app.title).toHaveText('活动详情')
  await app.pressBack()
  await expect.poll(async () => (await app.requests(listPath)).length).toBe(before + 1)
})

test("a card offers the actions that its state, the user's rights and the phone allow", async ({ app, page }) => {
  await openList(app)
  // A locator is looked up at each use, so it can be defined before the search brings its card
  // into the list.
  const running = app.card('关于选聘物业服务企业并签订服务合同的表决')
  const search = app.top.getByPlaceholder('请输入活动名称')
  await search.fill('关于')
  await search.press('Enter')
  await expect(running).toContainText(/距活动结束剩余\d+小时/)
  // allInnerTexts doesn't wait, so the card has to be on screen before this is called.
  const buttons = (card = running) => card.locator('.bottom-button-list__button').allInnerTexts()
  expect(await buttons()).toEqual(['项目服务', '投票情况', '数据统计'])

  // While the menu is open, a tap on the card only closes the menu.
  await running.getByText('更多').click()
  await expect(running.getByText('体验网投')).toBeVisible()
  await running.getByRole('heading').click()
  await expect(running.getByText('体验网投')).toBeHidden()
  expect(await app.route()).toBe(list)

  const waiting = app.top.locator('.card').filter({ hasText: '待发布' }).first()
  expect(await buttons(waiting)).toEqual(['项目服务', '高级设置', '体验网投'])
  await waiting.getByText('业主变更').click()
  await expect.poll(() => app.route()).toBe('pages/workspace/manage/owner/applyCheck/index')

  await openList(app, '13800000006')
  await app.top.locator('.card').first().getByText('项目服务').click()
  await expect(page.getByText('无权限', { exact: true })).toBeVisible()
  expect(await app.route()).toBe(list)
})

test('the menu of a card can be tapped even if the card is right below the bar', async ({ app }) => {
  await openList(app)
  await expect(app.top.locator('.card')).toHaveCount(10)
  const more = app.top.getByRole('button', { name: '更多' }).first()
  await more.evaluate((button) => {
    // Scrolls until the button is 120 pixels below the top of the window: one at 500 scrolls the
    // body by 380.
    button.closest('.app-page__body')!.scrollTop += button.getBoundingClientRect().top - 120
  })
  await more.click()
  const first = more.locator('xpath=..').getByRole('list').getByRole('button').first()
  const isOnTop = (button: Element) => {
    // A visibility check wouldn't notice a bar painted over the button. This takes the topmost
    // element 20 pixels inside its corner, which must be the button or something in it.
    const { left, top } = button.getBoundingClientRect()
    return button.contains(document.elementFromPoint(left + 20, top + 20))
  }
  await expect.poll(() => first.evaluate(isOnTop)).toBe(true)
})

test('a menu that is opened while the list loads again stays open, even if its card has changed', async ({ app }) => {
  await openList(app)
  const card = app.top.locator('.card').filter({ hasText: '更多' }).first()
  await card.getByRole('heading').click()
  await expect(app.title).toHaveText('活动详情')
  const page = await (await colleagueOf(app)).post<PageOfRows<VoteSubject>>(listPath, { pageNo: 1, pageSize: 10 })
  const data = page.data!.map((subject) => ({ ...subject, ownerModifyCount: 77 }))
  // Prepared before the way back, which starts the reload. The response then waits until release,
  // so the menu opens in between, and 77 on the card proves that the new data has arrived.
  await app.next({ path: listPath, hold: true, code: '0000', body: { ...page, data } })
  await app.pressBack()
  await card.getByText('更多').click()
  await app.release()
  await expect(card).toContainText('业主变更：77')
  await expect(card.getByText('体验网投')).toBeVisible()
})

test("a terminal can't draw charts, so it offers no statistics", async ({ app, page }) => {
  await app.login()
  await page.evaluate(() => void Object.assign(window.phone, { kind: 'pda' }))
  await app.open(`/${list}`)
  // The cards come first, because a page that is still empty would also have no 数据统计.
  await expect(app.top.locator('.card')).toHaveCount(10)
  await expect(app.top.getByText('数据统计')).toHaveCount(0)
})

test('the user calls a person in charge from the detail page, which also shows the rules for each topic', async ({ app }) => {
  await app.login(undefined, '/#/pages/workspace/vote/detail/index?code=VS1001')
  await app.top.getByText('沈嘉宁、方志平').click()
  // The anchor and the bracket leave out the line with both names, which begins with the other
  // person.
  await app.top.getByText(/^方志平（/).click()
  await expect.poll(async () => (await app.asked('dial')).length).toBe(1)
  await app.top.getByRole('tab', { name: '议题详情' }).click()
  await expect(app.top.getByText('党员范围：0 - 1')).toHaveCount(1)

  await app.open('/pages/workspace/vote/detail/index?code=VS1106')
  await app.top.getByRole('tab', { name: '议题详情' }).click()
  await expect(app.top.getByText('党员范围：0 - 不限')).toHaveCount(1)
})
