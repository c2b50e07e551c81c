/*
 * Tests the editor for the schedule of a meeting, which has a form with wheels and calendars and a
 * mode for free text. The tests enter data, save them, and read them again on the meeting, in the
 * preview or in the reopened editor. Prepared failures and held responses show what happens to
 * typed text when loading or saving goes wrong or takes long: what the user has typed must
 * survive, and a save must not be repeated.
 */
import { calendarDay } from './calendarDay'
import { expect, test } from './support'

const editor = '/pages/workspace/vote/detail/modules/subjectSchedule'
const saves = '/poll/subject/schedule/modify'
const detail = '/poll/manage/subject/total/detail'

test('a schedule is entered with wheels and a calendar, and shows on the meeting', async ({ app, page }) => {
  // The day is chosen for the wheels: turning the month from 31 January to February must shorten
  // the day, which gives 2025-02-28 09:30.
  await page.clock.install({ time: '2025-01-31T09:30:00+08:00' })
  await app.login('13800000001', '/#/pages/workspace/vote/detail/index?code=VS1101')
  await app.tap('立即设置')

  const notice = app.card('公告说明')
  await notice.getByText('开始时间').click()
  await app.top.getByText('02月', { exact: true }).click()
  await app.tap('确认')
  await expect(notice).toContainText('2025-02-28 09:30')
  await notice.getByText('结束时间').click()
  // Cancelling must not take over the time that the wheels have offered, so the end stays unset.
  await app.tap('取消')
  await expect(notice.getByText('未设置')).toHaveCount(1)
  await notice.getByLabel('地点').fill('东门')
  await notice.getByLabel('地点').press('End')
  await notice.getByLabel('地点').press('Enter')
  await notice.getByLabel('地点').pressSequentially('西门')

  const visits = app.card('上门投票')
  await visits.getByText('日期').click()
  await calendarDay(app, '2025年2月', 3).click()
  await calendarDay(app, '2025年2月', 5).click()
  await app.tap('确认')
  await visits.getByText('添加时间').click()
  // A new time is added at the end, so `last` finds its fields. Tapping the same day twice makes a
  // range of one day, which later shows as 2025-02-08 without a second date.
  await visits.getByText('日期').last().click()
  await calendarDay(app, '2025年2月', 8).click()
  await calendarDay(app, '2025年2月', 8).click()
  await app.tap('确认')
  for (const label of ['开始时间', '结束时间']) {
    await visits.getByText(label).last().click()
    await app.tap('确认')
  }
  // The third time is added and deleted again; it must leave no trace in the saved text.
  await visits.getByText('添加时间').click()
  await app.tap('删除时间3')

  await app.tap('保存')
  await expect(page.getByText('保存成功')).toBeVisible()
  await app.pressBack()
  // `toContainText` reads a line break as a blank, so the two lines of the place appear as 东门 西门.
  // Nothing follows the first ～ because the end was left unset.
  await expect(app.top).toContainText(
    '公告 时间：2025-02-28 09:30～；地点：东门 西门； 上门投票 时间：2025-02-03～2025-02-05；2025-02-08的09:30到09:30；',
  )
})

test('the form is converted into a text that can be edited, and the preview shows the saved text', async ({ app, page }) => {
  await app.login('13800000001', `/#${editor}?subjectCode=VS1105`)
  const text = app.top.getByRole('textbox', { name: '活动安排' })
  await expect(text).toHaveValue(/3#楼门厅/)
  await app.top.getByText('模板模式').click()
  await app.card('公告说明').getByLabel('地点').fill('东门\n西门')
  await app.top.getByText('文本模式').click()
  await app.tap('将模板内容填入')
  await app.tap('确定')
  await expect(text).toHaveValue(/^公告\n地点：东门\n西门；\n\n电话投票\n/)

  // Without a text, the owners would read nothing.
  await text.fill(' ')
  for (const save of ['保存', '保存并预览']) {
    await app.tap(save)
    await expect(page.getByRole('status').getByText('请输入内容描述')).toBeVisible()
    // The message must be gone before the next round, or the second button would pass on the
    // message of the first.
    await expect(page.getByRole('status')).toBeHidden()
  }
  expect(await app.requests(saves)).toEqual([])
  await text.fill('　　各位业主：\n\n请  准时')
  await app.tap('保存并预览')
  const preview = app.top.locator('.schedule-preview .rich-text')
  // Playwright's text assertions fold whitespace. Comparing `innerText` exactly shows that the
  // wide blanks, the empty line and the double blank are preserved.
  await expect.poll(() => preview.innerText()).toBe('　　各位业主：\n\n请  准时')
  await app.pressBack()
  await expect(preview).toBeHidden()
  await expect(text).toHaveValue('　　各位业主：\n\n请  准时')
})

test("a schedule that failed to load can't be saved, and the typed text stays after a failed reload", async ({ app }) => {
  // The failure is prepared before the login, because the login opens the editor directly and
  // loads its data.
  await app.next({ path: detail, status: 500 })
  await app.login('13800000001', `/#${editor}?subjectCode=VS1001`)
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  await expect(app.top.getByText('保存')).toHaveCount(0)
  await app.tap('重新加载')
  const place = app.card('封箱说明').getByLabel('地点')
  await expect(place).toHaveValue('物业服务中心一楼大厅')

  await app.next({ path: saves, code: '9999', msg: '活动已结束' })
  await place.fill('门岗')
  await app.tap('保存并预览')
  await expect(app.page.getByText('活动已结束')).toBeVisible()
  await expect(place).toHaveValue('门岗')

  // After a successful save the editor loads the data again. These loads fail, yet the typed place
  // must stay and the preview must wait for the reload.
  await app.next({ path: detail, status: 500, times: 3 })
  await app.tap('保存并预览')
  await expect(app.page.getByText('保存成功')).toBeVisible()
  await app.tap('重新加载')
  await expect(place).toHaveValue('门岗')
  // The preview opens once its data have loaded.
  await expect(app.top.locator('.schedule-preview')).toBeVisible()
  // One request was refused and one succeeded; loading again must not save again.
  expect(await app.requests(saves)).toHaveLength(2)
})

test('on a slow network a schedule is sent once, and shows on the meeting after the user has gone back', async ({ app, page }) => {
  await page.setViewportSize({ width: 360, height: 640 })
  await app.login('13800000001', '/#/pages/workspace/vote/detail/index?code=VS1001')
  await app.tap('修改活动安排')
  await app.card('封箱说明').getByLabel('地点').fill('门岗')
  await app.next({ path: saves, hold: true })
  await app.tap('保存')
  // Going back makes sense only after the request has left, so that the response arrives while the
  // meeting is on top.
  await expect.poll(() => app.requests(saves)).toHaveLength(1)
  await app.pressBack()
  await expect(app.title).toHaveText('活动详情')
  await app.release()
  await expect(app.top).toContainText('地点：门岗')
  expect(await app.requests(saves)).toHaveLength(1)
})

test('a schedule opened again before the response to its save shows the saved data and keeps the typed text', async ({ app }) => {
  await app.login('13800000001', '/#/pages/workspace/vote/detail/index?code=VS1001')
  await app.tap('修改活动安排')
  const sealBox = app.card('封箱说明').getByLabel('地点')
  await sealBox.fill('门岗')
  await app.next({ path: saves, hold: true })
  await app.tap('保存')
  await expect.poll(() => app.requests(saves)).toHaveLength(1)
  await app.pressBack()
  await app.tap('修改活动安排')
  // The save is still held, so the reopened editor loads the old place. After `release` the
  // untouched field takes the saved value, while the field with typed text keeps its own.
  await expect(sealBox).toHaveValue('物业服务中心一楼大厅')
  const notice = app.card('公告说明').getByLabel('地点')
  await notice.fill('东门')
  await app.release()
  await expect(sealBox).toHaveValue('门岗')
  await expect(notice).toHaveValue('东门')
})

test('the calendar opens at the days of a past schedule', async ({ app, page }) => {
  // Moves the clock 60 days ahead, so that the stored days lie in the past.
  await page.clock.install({ time: Date.now() + 60 * 24 * 3600_000 })
  await app.login('13800000001', `/#${editor}?subjectCode=VS1001`)
  const days = app.card('固定点').getByText('～')
  const chosen = await days.innerText()
  await days.click()
  await expect(app.top.getByRole('gridcell', { name: '开始' })).toBeInViewport()
  await app.tap('确认')
  // Confirming without a tap must give back the same days, not a range based on the present date.
  await expect(days).toHaveText(chosen)
})
