import { type Locator } from '@playwright/test'
import { type App, expect, test } from './support'

const folder = '/pages/workspace'
const order = 'goodsCode=GO2001&superCode=VS1201&goodsType=1000&cId=3031'
const [meeting, survey, calls, door, checks, house] = [
  `${folder}/vote/setting/index?code=VS1001&endTime=2999-05-01%2020:00`,
  `${folder}/survey/setting/index?surveyCode=WJ2001`,
  `${folder}/good/settings/call/index?${order}`,
  `${folder}/good/settings/offline/index?${order}`,
  `${folder}/good/settings/supervise/index?${order}`,
  `${folder}/manage/owner/detail?code=C303100014&id=303100014&communityId=3031`,
] as const

const tab = (app: App, name: string) => app.top.getByRole('tab', { name, exact: true })
const question = (app: App) => app.top.getByRole('dialog').filter({ hasText: '当前页的修改还未保存，是否保存？' })
const isOpen = (app: App, name: string) => expect(tab(app, name)).toHaveAttribute('aria-selected', 'true')
/** Finds the first switch, checkbox or text field with this name. */
const fieldNamed = (app: App, name: string) =>
  app.top
    .locator('[role=switch], [role=checkbox], input, textarea')
    .and(app.top.getByLabel(name).or(app.top.getByRole('checkbox', { name })))
    .first()

const valueOf = (field: Locator) => field.evaluate((element: HTMLInputElement) => element.getAttribute('aria-checked') ?? element.value)

/** Types the text, or changes the switch. */
const change = (field: Locator, text?: string) => (text === undefined ? field.click() : field.fill(text))

/** Opens a tab that contains the field, and waits until the stored values have loaded. */
async function openTab(app: App, name: string, field: string) {
  await tab(app, name).click()
  await isOpen(app, name)
  await expect(fieldNamed(app, field)).toBeVisible()
  await app.allLoaded()
  return fieldNamed(app, field)
}

async function openPage(app: App, address: string, phone?: string) {
  await app.login(phone)
  await app.open(address)
  await app.allLoaded()
}

for (const [address, name, other, label, text, path] of [
  [meeting, '网络投票', '项目安全', '房屋展示已投', undefined, '/poll/manage/online/config/modify'],
  [meeting.replace('VS1001', 'VS1003'), '政府平台', '网络投票', '住建授权码', 'HZ-2', '/poll/manage/zf/config/modify'],
  [meeting.replace('VS1001', 'VS1108'), '项目安全', '政府平台', '是否开启数据锁', undefined, '/poll/subject/security/config/set'],
  [survey, '网络填写', '活动设置', '完成投票签名', undefined, '/wj/survey/online/config/modify'],
  [survey, '活动设置', '满意度设置', '问卷到期提醒', undefined, '/wj/survey/notice/config/modify'],
  [survey, '满意度设置', '网络填写', '最小（且等于）：', '1', '/wj/survey/satisfaction/config/modify'],
  [calls, '基础设置', '外呼分配', '服务要求', '请说普通话', '/order/content/config/basic/voice/set'],
  [calls, '高级设置', '服务话术', '投票完成自动发送投票码短信', undefined, '/order/content/config/advanced/voice/set'],
  [door, '高级设置', '服务情况', '校验验证码', undefined, '/order/content/config/advanced/offline/set'],
  [checks, '基础设置', '监票分配', '是否开通外呼监票服务', undefined, '/order/content/config/basic/voicecheck/set'],
  [house, '房屋标签', '房屋信息', '重点业主', undefined, '/crm/cust/ins/tag/modify'],
] as const) {
  test(`changes are saved or dropped before another tab opens: ${path}`, async ({ app }) => {
    await openPage(app, address)
    const field = await openTab(app, name, label)
    const stored = await valueOf(field)
    await change(field, text)
    const changed = await valueOf(field)
    expect(changed).not.toBe(stored)
    await change(field, text && stored)
    await tab(app, other).click()
    await isOpen(app, other)

    await openTab(app, name, label)
    await change(field, text)
    await tab(app, other).click()
    await expect(question(app)).toBeVisible()
    await app.page.mouse.click(195, 20)
    await expect(question(app)).toBeHidden()
    await isOpen(app, name)
    expect(await valueOf(field)).toBe(changed)
    await tab(app, other).click()
    await app.tap('不保存')
    await isOpen(app, other)
    await openTab(app, name, label)
    expect(await valueOf(field)).toBe(stored)
    expect(await app.requests(path)).toEqual([])

    await change(field, text)
    await tab(app, other).click()
    await question(app).getByRole('button', { name: '保存', exact: true }).click()
    await isOpen(app, other)
    expect(await app.requests(path)).toHaveLength(1)
    await openTab(app, name, label)
    expect(await valueOf(field)).toBe(changed)
  })
}

/** Changes a code on the tab "政府平台", taps another tab and answers the question with "保存". */
async function saveOnTheWay(app: App) {
  await (await openTab(app, '政府平台', '住建授权码')).fill('HZ-2')
  await tab(app, '网络投票').click()
  await question(app).getByRole('button', { name: '保存', exact: true }).click()
}

for (const [what, order, reason, next] of [
  ['refused by the server', { code: '9999', msg: '设置服务繁忙' }, '设置服务繁忙', 'asks again'],
  ['without a response', { drop: true }, '网络异常，请检查网络后重试', 'opens'],
] as const) {
  test(`a tab whose save is ${what} stays open`, async ({ app }) => {
    await openPage(app, meeting.replace('VS1001', 'VS1003'))
    await app.next({ path: '/poll/manage/zf/config/modify', ...order })
    await saveOnTheWay(app)
    await expect(app.page.getByRole('status').getByText(reason)).toBeVisible()
    await isOpen(app, '政府平台')
    await expect(fieldNamed(app, '住建授权码')).toHaveValue('HZ-2')
    await app.allLoaded()
    // The server shows the save whose response was lost: nothing is left to save.
    await tab(app, '网络投票').click()
    if (next === 'asks again') await expect(question(app)).toBeVisible()
    else await isOpen(app, '网络投票')
  })
}

test('a tab with a missing value shows a message and stays open, also after the back key', async ({ app }) => {
  await openPage(app, meeting)
  await saveOnTheWay(app)
  await expect(app.page.getByText('请完善政府平台授权码')).toBeVisible()
  await isOpen(app, '政府平台')
  await tab(app, '网络投票').click()
  await expect(question(app)).toBeVisible()
  await app.pressBack()
  await expect(question(app)).toBeHidden()
  await tab(app, '政府平台').click()
  await expect(question(app)).toHaveCount(0)
  await isOpen(app, '政府平台')
  await expect(fieldNamed(app, '住建授权码')).toHaveValue('HZ-2')
})

test('no other tab opens during a save, and the next tab can be saved at once', async ({ app }) => {
  const path = '/poll/manage/online/config/modify'
  await openPage(app, meeting.replace('VS1001', 'VS1108'))
  await change(await openTab(app, '网络投票', '房屋展示已投'))
  await app.next({ path, hold: true })
  await app.tap('保存设置')
  await expect.poll(() => app.requests(path)).toHaveLength(1)
  await tab(app, '项目安全').dispatchEvent('click')
  await expect(question(app)).toHaveCount(0)
  await isOpen(app, '网络投票')
  // The reload after the save is still running when the user continues.
  await app.next({ path: '/poll/manage/subject/config/get', hold: true })
  await app.release()
  await expect(app.page.getByText('保存成功')).toBeVisible()
  await change(await openTab(app, '项目安全', '是否开启数据锁'))
  await app.tap('保存设置')
  await expect.poll(() => app.requests('/poll/subject/security/config/set')).toHaveLength(1)
})

test('text in an editor is saved or discarded, too; an unchanged text raises no question', async ({ app }) => {
  await openPage(app, calls)
  // The browser writes this text with "&amp;".
  await app.next({ path: '/cs/speed/craft/get', body: { code: '0000', data: { csSupportContent: '您好 & 请问\r\n现在方便吗？' } } })
  await tab(app, '服务话术').click()
  await app.tap('编辑')
  await tab(app, 'Q&A').click()
  await isOpen(app, 'Q&A')
  const editor = app.top.getByRole('textbox', { name: 'Q&A' })
  await editor.fill('问：要多久？')
  await tab(app, '服务话术').click()
  await app.tap('不保存')
  await expect(app.top.getByText('您好，这里是翠湖雅集业主大会筹备组')).toBeVisible()
  await tab(app, 'Q&A').click()
  await expect(editor).toHaveText('')
  await editor.fill('问：在哪里？')
  await tab(app, '外呼分配').click()
  await question(app).getByRole('button', { name: '保存', exact: true }).click()
  await isOpen(app, '外呼分配')
  await tab(app, 'Q&A').click()
  await expect(app.top.getByText('问：在哪里？')).toBeVisible()
})

for (const [address, name, other, label] of [
  [meeting, '网络投票', '项目安全', '房屋展示已投'],
  [house, '房屋标签', '房屋信息', '重点业主'],
] as const) {
  test(`users without the right to save get no question: ${name}`, async ({ app }) => {
    await openPage(app, address, '13800000007')
    await change(await openTab(app, name, label))
    await tab(app, other).click()
    await isOpen(app, other)
  })
}

test('changed tags of a house stay while another page is open above them', async ({ app }) => {
  await openPage(app, house)
  const field = await openTab(app, '房屋标签', '重点业主')
  await change(field)
  const changed = await valueOf(field)
  await app.open(survey)
  await app.pressBack()
  await isOpen(app, '房屋标签')
  expect(await valueOf(field)).toBe(changed)
})
