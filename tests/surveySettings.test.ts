/*
 * Checks how the tabs of a survey's settings are loaded, saved and left. A save sends the open
 * tab's settings, and changing the tab with unsaved input brings a question that the tests answer
 * with 不保存. Failed, empty and held responses show that input and stored settings don't get mixed
 * up.
 */
import { expect, test } from './support'

const page = '/#/pages/workspace/survey/setting/index?surveyCode=WJ2001'
const config = '/wj/survey/config/get'

test("the settings of a survey are saved tab by tab, and settings that failed to load can't be saved", async ({ app }) => {
  await app.login(undefined, '/')
  await app.next({ path: config, status: 500 })
  // `open` gets the path without the "/#" that `login` needs, so "/#/pages/…" becomes "/pages/…".
  await app.open(page.slice(2))
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  // While loading has failed, the stored values are unknown, and a save could replace them with
  // empty ones.
  await expect(app.top.getByText('保存设置')).toHaveCount(0)
  await app.tap('重新加载')

  await app.top.getByRole('switch', { name: '完成投票签名' }).click()
  await app.top.getByText('活动设置').click()
  // This discards the signature switch. The check for zero requests to the online settings below
  // proves that it was not saved along with the other tab.
  await app.tap('不保存')
  await app.tap('添加')
  await app.turnWheels('2026年')
  await expect(app.page.getByText('提醒时间已过，请重新选择')).toBeVisible()
  await app.top.getByRole('switch', { name: '新增填写提醒' }).click()
  await app.tap('保存设置')
  await expect(app.page.getByText('请先选择新增填写提醒人')).toBeVisible()
  await app.top.getByRole('button', { name: '请选择' }).last().click()
  await app.tap('欧阳静怡 13800000007')
  await app.tap('确定')
  await app.tap('保存设置')
  await expect(app.page.getByText('保存成功')).toBeVisible()
  const [{ body }] = await app.requests('/wj/survey/notice/config/modify')
  expect(body).toMatchObject({
    addNewAnswerNoticeRequest: { addNewAnswerNoticeFlag: true, addNewAnswerNoticeUserList: [{ name: '欧阳静怡' }] },
  })
  expect(await app.requests('/wj/survey/online/config/modify')).toHaveLength(0)

  // After the save each tab shows the stored settings.
  await expect.poll(async () => (await app.requests('/wj/survey/info')).length).toBe(2)
  // The wait for the request matters here, because before it the name on the screen could still be
  // the unsaved input.
  await expect(app.top.getByText('欧阳静怡')).toBeVisible()
  await app.top.getByText('网络填写').click()
  await expect(app.top.getByRole('switch', { name: '完成投票签名' })).toHaveAttribute('aria-checked', 'true')

  // A successful response without any settings has to give an empty choice, not an error.
  await app.next({ path: config, body: { code: '0000', data: {} } })
  await app.open(page.slice(2))
  await expect(app.top.locator('.van-cell').filter({ hasText: '业主变更通知' })).toContainText('请选择')
})

test('changes made after a save stay; changes discarded on another tab are gone', async ({ app }) => {
  await app.login(undefined, page)
  const row = (name: string) => app.top.locator('.van-cell').filter({ hasText: name })
  await expect(row('存证单位').getByRole('radio')).toHaveText(['互联网法院', '公证处'])
  const least = app.top.getByLabel('最小（且等于）：').first()
  await app.top.getByText('满意度设置').click()
  const stored = await least.inputValue()
  // If the stored value were already 9, the last check couldn't tell a discarded change from a
  // kept one.
  expect(stored).not.toBe('9')
  await least.fill('9')
  await app.top.getByText('网络填写').click()
  await app.tap('不保存')

  // The reload after the save is held, so that the switch and the open sheet are changed before
  // the stored settings arrive.
  await app.next({ path: '/wj/survey/info', hold: true })
  await app.tap('保存设置')
  await expect(app.page.getByText('保存成功')).toBeVisible()
  await app.top.getByRole('switch', { name: '完成投票签名' }).click()
  await row('业主变更通知').click()
  await app.tap('欧阳静怡 13800000007')
  await expect.poll(() => app.requests('/wj/survey/info')).toHaveLength(2)
  await app.release()
  await app.allLoaded()
  // The sheet was open while the settings arrived, and its choice still has to count when it is
  // confirmed now.
  await app.tap('确定')
  await expect(row('业主变更通知')).toContainText('欧阳静怡')
  // The switch was turned off after the save. If the late response replaced the input, it would
  // show the saved state again.
  await expect(app.top.getByRole('switch', { name: '完成投票签名' })).toHaveAttribute('aria-checked', 'false')
  await app.top.getByText('满意度设置').click()
  await app.tap('不保存')
  await expect(least).toHaveValue(stored)
})
