/*
 * Drives a vote's settings pages in a browser and checks both what the user sees and what is sent.
 * The tests log in, change settings through the helpers below and then read the recorded requests.
 * Faults are queued with `app.next` just before the action whose request they should hit, so the
 * order of these calls matters. Bodies are read after a visible message or value has shown that
 * the app is done, because reading the requests doesn't wait for one.
 */
import { type App, expect, test } from './support'

/**
 * The end of the vote travels in the address, with `%20` for the space. The lock test relies on
 * it: it expects this time as the unlock time without entering one.
 */
const page = '/pages/workspace/vote/setting/index?code=VS1001&endTime=2999-05-01%2020:00'
const loads = '/poll/manage/subject/config/get'
const saves = '/poll/manage/online/config/modify'

const openSettings = (app: App, address = page) => app.login('13800000001', `/#${address}`)
/**
 * `hasText` also matches a part of a cell's text, so a cell is found by its title whatever value
 * follows. `first()` keeps the locator valid if several cells contain the name.
 */
const setting = (app: App, name: string) => app.top.locator('.van-cell').filter({ hasText: name }).first()
const choose = (app: App, tab: string) => app.top.getByRole('tab', { name: tab }).click()
const evidence = (app: App) => app.top.getByRole('switch', { name: '开启保全证据' })
/**
 * Takes the newest request to the path. It throws if none was sent, so wait for the outcome of a
 * save before calling it.
 */
const lastBody = async (app: App, path = saves) => (await app.requests(path)).pop()!.body

test('settings are changed, with a contact and a button text chosen on other pages, and saved together', async ({ app }) => {
  await app.login('13800000001', '/#/pages/workspace/vote/index/index')
  const card = app.card('关于选聘物业服务企业并签订服务合同的表决')
  await app.top.getByPlaceholder('请输入活动名称').fill('选聘')
  await app.top.getByPlaceholder('请输入活动名称').press('Enter')
  await card.getByText('更多').click()
  await card.getByText('高级设置').click()

  await app.top.getByRole('switch', { name: '房屋展示已投' }).click()
  await setting(app, '网络投票结束时间').click()
  await app.tap('确认')
  // The value ends the cell's text and shows minutes. The body further down carries seconds, too.
  await expect(setting(app, '网络投票结束时间')).toContainText(/\d{4}-\d\d-\d\d \d\d:\d\d$/)

  await setting(app, '风控次数限制').click()
  await app.top.getByLabel('一个手机号码每天可以投票次数').fill('6')
  await app.pressBack()

  await setting(app, '业主变更通知').click()
  await app.top.getByText('欧阳静怡').click()
  await app.tap('确定')
  // The click adds a second contact to the one already stored instead of replacing it.
  await expect(setting(app, '业主变更通知')).toContainText('顾明远（13800000005）、欧阳静怡（13800000007）')
  // This switch was turned before the visits to the other pages. It must still be on after the
  // return, though nothing has been saved yet.
  await expect(app.top.getByRole('switch', { name: '房屋展示已投' })).toBeChecked()

  await setting(app, '投票按钮设置').click()
  await app.top.getByText('2、选举第四届业主委员会委员').click()
  // `exact` is needed because the name of the switch below begins with the same word.
  await app.top.getByLabel('赞同', { exact: true }).fill('同意当选')
  await app.top.getByRole('switch', { name: '赞同未选满提示' }).click()
  // Two steps back: from the topic to the list of topics, then to the settings with the save
  // button.
  await app.pressBack()
  await app.pressBack()
  await app.tap('保存设置')
  await expect(app.page.getByText('保存成功')).toBeVisible()

  const body = await lastBody(app)
  // The test didn't touch the theme, the chain channel or the linked questionnaires: they must go
  // back as they were loaded. The limit was typed as text but has to arrive as the number 6.
  expect(body).toMatchObject({
    subjectCode: 'VS1001',
    showVoteSwitch: true,
    miniTheme: 'spring',
    chainChannel: '2',
    phoneDayVoteTime: 6,
    relateWjs: ['WQ2001', 'WQ2006'],
  })
  expect(body.endDate).toMatch(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/)

  await app.pressBack()
  await app.open(page)
  await expect(setting(app, '业主变更通知')).toContainText('欧阳静怡')
  await setting(app, '投票按钮设置').click()
  await app.top.getByText('2、选举第四届业主委员会委员').click()
  await expect(app.top.getByLabel('赞同', { exact: true })).toHaveValue('同意当选')
  await expect(app.top.getByRole('switch', { name: '赞同未选满提示' })).toBeChecked()
  // The new text must also reach the page on which the vote can be tried out.
  await app.open('/pages/workspace/vote/experience/index?code=VS1001')
  await expect(app.top.getByRole('button', { name: '同意当选' }).first()).toBeVisible()
})

for (const [tab, path, text] of [
  ['网络投票', loads, '投票前设置'],
  ['政府平台', loads, '授权码设置'],
  ['项目安全', '/poll/subject/security/config/get', '数据锁'],
]) {
  test(`settings that failed to load can't be saved: ${tab}`, async ({ app }) => {
    await openSettings(app)
    await expect(app.top.getByText('投票前设置')).toBeVisible()
    // The tab under test has to be closed first, so that choosing it loads its settings. The page
    // opens with the first of the three tabs, so that case moves away from it, while the other two
    // stay there.
    await choose(app, tab === '网络投票' ? '项目安全' : '网络投票')
    await app.next({ path, status: 500 })
    await choose(app, tab)
    await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
    // Checked after the retry button shows: while the tab is still loading, a missing save button
    // would prove nothing.
    await expect(app.top.getByText('保存设置')).toHaveCount(0)
    await app.tap('重新加载')
    await expect(app.top.getByText(text, { exact: true })).toBeVisible()
    await expect(app.top.getByText('保存设置')).toBeVisible()
  })
}

test('the switch for evidence returns after each cancelled or failed save', async ({ app }) => {
  await openSettings(app)
  await evidence(app).click()
  await expect(app.top.getByText('确定要关闭存证吗？')).toBeVisible()
  // The switch moves at the click, before the user has answered. That is why it has to return
  // after a cancelled or refused save.
  await expect(evidence(app)).not.toBeChecked()
  await app.pressBack()
  await expect(evidence(app)).toBeChecked()

  // A refusal by the server: the request is answered, but with an error code. Its message is shown
  // to the user.
  await app.next({ path: saves, code: '9999', msg: '活动已结束' })
  await evidence(app).click()
  await app.tap('确定')
  await expect(app.page.getByText('活动已结束')).toBeVisible()
  await expect(evidence(app)).toBeChecked()

  await evidence(app).click()
  await app.tap('确定')
  await expect(app.page.getByText('保存成功')).toBeVisible()
  await expect(evidence(app)).not.toBeChecked()
  // Switching off sends a save and nothing else. The request to store the evidence again belongs
  // to switching on.
  expect(await app.requests('/poll/evidence/reChain')).toHaveLength(0)

  // Here the save succeeds and the second request fails. The switch stays on, since the setting
  // itself is stored, and the message names both outcomes.
  await app.next({ path: '/poll/evidence/reChain', status: 500 })
  await evidence(app).click()
  await app.tap('确定')
  await expect(app.page.getByText('配置保存成功，重新存证失败，请前往存证记录页面重新存证')).toBeVisible()
  await expect(evidence(app)).toBeChecked()
  expect(await lastBody(app)).toMatchObject({ twcSwitch: true, chainChannel: '2' })
})

test('evidence whose activation got no response counts as active once the settings show it', async ({ app }) => {
  await openSettings(app, '/pages/workspace/vote/setting/index?code=VS1101')
  await expect(evidence(app)).not.toBeChecked()
  await app.next({ path: saves, drop: true })
  // The first request is the look before the save, the next request asks for the outcome.
  await app.next({ path: loads, wait: 1 })
  // The first question for the outcome fails as well, so the app has to ask again before it can
  // report success.
  await app.next({ path: loads, status: 500 })
  await evidence(app).click()
  await app.tap('确定')
  await expect(app.page.getByText('存证已开启')).toBeVisible()
  await expect(evidence(app)).toBeChecked()
  // The app finds out the outcome by reading the settings and must not send the save a second
  // time.
  expect(await app.requests(saves)).toHaveLength(1)
})

test('a linked questionnaire can be unlinked, though its key comes as a number', async ({ app }) => {
  // The settings hold the number 2001, the list holds the text '2001'. If the two weren't
  // recognised as equal, the click below would add a third key. As they are, it removes 2001 and
  // leaves 2002, hence a count of 1.
  await app.next({ path: loads, code: '0000', body: { relateWjs: [2001, 2002] } })
  await app.next({ path: '/wj/project/not/end/list', code: '0000', body: [{ projectKey: '2001', name: '停车意见' }] })
  await openSettings(app)
  await setting(app, '关联问卷设置').click()
  await app.top.getByText('停车意见').click()
  await app.pressBack()
  await expect(setting(app, '关联问卷设置')).toContainText('已选 1 份')
})

test('"全选" chooses only the questionnaires of the search, and the limit of a phone number can be reset', async ({ app }) => {
  await openSettings(app)
  await setting(app, '关联问卷设置').click()
  await app.top.getByPlaceholder('请输入名称搜索').fill('意见')
  await app.tap('全选')
  await expect(app.top.getByRole('button', { name: '取消全选' })).toBeVisible()
  await app.pressBack()
  await expect(setting(app, '关联问卷设置')).toContainText('已选 4 份')

  await app.tap('重置风控限制')
  // Confirming without a number shows a message and keeps the dialog open, so the next step can
  // fill in the field.
  await app.tap('确认')
  await expect(app.page.getByText('请输入手机号', { exact: true })).toBeVisible()
  await app.top.getByRole('textbox', { name: '手机号' }).fill('13800006027')
  await app.tap('确认')
  await expect(app.page.getByText('风控限制已重置')).toBeVisible()
  expect(await lastBody(app, '/poll/vote/limit/reset')).toEqual({ subjectCode: 'VS1001', phone: '13800006027' })
})

test('a lock applies until the end of the meeting and hides its results', async ({ app }) => {
  await openSettings(app)
  await choose(app, '项目安全')
  await app.top.getByRole('switch', { name: '是否开启数据锁' }).click()
  await app.top.getByRole('switch', { name: '议题结果报表' }).click()
  await expect(setting(app, '自动解锁时间')).toContainText('2999-05-01 20:00')
  await app.tap('保存设置')
  await expect(app.page.getByText('保存成功')).toBeVisible()
  // `toEqual` allows no further fields. The unlock time is the one from the address, '2999-05-01
  // 20:00', sent with ':00' for the seconds.
  expect(await lastBody(app, '/poll/subject/security/config/set')).toEqual({
    subjectCode: 'VS1001',
    lockConfig: { open: true, lockAuthBusiCodes: ['100020117'], unlockTime: '2999-05-01 20:00:00' },
  })
  await app.open('/pages/workspace/vote/detail/activity/index?code=VS1001')
  await choose(app, '表决结果')
  await expect(app.top.getByText('该数据暂未公开')).toBeVisible()
})

test("each code for the government's platform is sent with its topics", async ({ app }) => {
  await openSettings(app)
  await choose(app, '政府平台')
  await app.tap('保存设置')
  await expect(app.page.getByText('请完善政府平台授权码')).toBeVisible()
  // The last field belongs to the second group of topics. Until it is filled, the page refuses to
  // save.
  await app.top.getByLabel('住建授权码：').last().fill('HZ-2')
  await app.tap('保存设置')
  await expect(app.page.getByText('保存成功')).toBeVisible()
  // The list must have exactly two entries, and the new code must come with topics 2 and 3.
  expect(await lastBody(app, '/poll/manage/zf/config/modify')).toMatchObject({
    zfRegion: 'hangzhou',
    relateList: [{ targetCodes: ['VS1001-1'] }, { targetCodes: ['VS1001-2', 'VS1001-3'], authCode: 'HZ-2' }],
  })
})

test("a user who may only read the settings can't open the contact persons, who can be deleted there", async ({ app }) => {
  await app.login('13800000007', `/#${page}`)
  await setting(app, '业主变更通知').click()
  await expect(app.page.getByText('无权限')).toBeVisible()
  // The tap on the contacts must leave the user on the settings page, besides showing the message.
  expect(await app.route()).toBe('pages/workspace/vote/setting/index')
})
