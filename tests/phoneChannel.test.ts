/*
 * Sets up the telephone service of an order through its tabs: basic and advanced settings, the
 * script, the Q&A and the statistics. Most tests open `page`, change something and compare the
 * last body sent to the path of that tab. `colleagueOf` writes to the same backend beside the app,
 * which shows how the tabs treat changes by others. Failures prepared with `app.next` are used up
 * by the following requests to their path, so their place in a test and their number matter.
 */
import { colleagueOf, withoutAnswers } from './colleague'
import { habits } from './habits'
import { inTheHand } from './inTheHand'
import { type App, expect, test } from './support'

/**
 * Address of the page with all its parameters. Tests replace single codes in this string to get
 * another order or type, so those parts must stay as literal text.
 */
const page =
  '/pages/workspace/good/settings/call/index?goodsCode=GO2001&superCode=VS1201&goodsType=1000&goodsName=%E5%A4%A7%E4%BC%9A&cId=3031&cName=%E7%BF%A0%E6%B9%96'
const allOperators = '/pages/workspace/good/settings/modules/totalOpServiceResult'
const basicPath = '/order/content/config/basic/voice'
const advancedPath = '/order/content/config/advanced/voice'
const wordsPath = '/cs/speed/craft'
const statisticsPath = '/cs/assign/tel/op/call/statistics'

/**
 * Logs in with the page as the start address, so the page is the first one that the app opens.
 */
const openChannel = (app: App, address = page) => app.login('13800000001', `/#${address}`)
const choose = (app: App, tab: string) => app.top.getByRole('tab', { name: tab }).click()
const row = (app: App, name: string) => app.top.locator('.form-row, .van-cell').filter({ hasText: name })
const toggle = (app: App, name: string) => app.top.getByRole('switch', { name })
/**
 * Takes the most recent request. Without one, `pop()` returns `undefined` and the access to `body`
 * throws, which a test notices at once.
 */
const lastBody = async (app: App, path: string) => (await app.requests(path)).pop()!.body
const saved = (app: App) => expect(app.page.getByText('保存成功')).toBeVisible()

habits('phone channel', {
  // The page of all operators gets their figures from the page below.
  async prepare(app) {
    await app.open(page)
    await choose(app, '服务情况')
    await app.tap('全部人员')
  },
  pages: [page, `${allOperators}?code=GO2001&superCode=VS1201`],
  loads: [[page, `${basicPath}/get`, '基础信息']],
})

test('leaders stay when another is added, though the settings hold their codes as numbers', async ({ app }) => {
  // Gives the staff the codes '0' and '1', while the settings above hold the number 0. A strict
  // comparison wouldn't match 0 with '0', and a test for truth would drop the leader with code 0.
  const staff = ['林初', '顾明远'].map((title, index) => ({ title, userCode: String(index) }))
  await app.next({ path: `${basicPath}/get`, code: '0000', body: { leaders: [{ code: 0, name: '林初' }] } })
  await app.next({ path: '/crm/dept/staff/user/list', code: '0000', body: staff })
  await openChannel(app)
  await row(app, '负责人员').click()
  await app.top.getByRole('button', { name: '顾明远' }).click()
  await app.pressBack()
  await expect(row(app, '负责人员')).toContainText('林初、顾明远')
})

test('the phone service of an order is opened, with its period, its leaders and its pay', async ({ app }) => {
  await openChannel(app, page.replace('GO2001', 'GO2004'))
  // The order isn't open for calls yet, so the switch for the market must fall back. It works
  // after the service has been switched on.
  await toggle(app, '是否发布到活动市场').click()
  await expect(app.page.getByText('请先开通电话外呼服务')).toBeVisible()
  await expect(toggle(app, '是否发布到活动市场')).not.toBeChecked()
  await toggle(app, '是否开通电话外呼服务').click()
  await toggle(app, '是否发布到活动市场').click()

  await row(app, '开始时间').click()
  await app.tap('确认')
  await app.tap('结束时间与活动同步')
  await expect(app.top.getByText('开启同步，服务时间与活动保持一致（确认后点击保存按钮生效）')).toBeVisible()
  await app.tap('确定')
  await row(app, '负责人员').click()
  await app.top.getByRole('button', { name: '顾明远' }).click()
  // Clicked last but displayed first: the names don't follow the order of the clicks.
  await app.top.getByRole('button', { name: '林初' }).click()
  await app.pressBack()
  await expect(row(app, '负责人员')).toContainText('林初、顾明远')

  await app.top.getByLabel('结算金额').tap()
  // The keys go to whatever has the focus, so the tap on the field has to come first.
  await app.page.keyboard.type('2.5')
  await app.tap('积分/投票数')
  await app.top.getByText('通话分钟').click()
  await expect(app.top.getByText('积分/通话分钟')).toBeVisible()
  await app.next({ path: `${basicPath}/set`, code: '9999', msg: '设置服务繁忙' })
  // Counted before the save, so that the poll below can recognise the new load that follows the
  // refusal.
  const loads = (await app.requests(`${basicPath}/get`)).length
  await app.tap('保存')
  await expect(app.page.getByText('设置服务繁忙')).toBeVisible()
  await expect.poll(async () => (await app.requests(`${basicPath}/get`)).length).toBeGreaterThan(loads)
  await app.allLoaded()
  // The reload must not overwrite what the user hasn't saved yet. The unit chosen above has to be
  // there still, and the next save sends it as `settleMode` 5.
  await expect(app.top.getByText('积分/通话分钟')).toBeVisible()
  await app.tap('保存')
  await saved(app)
  const body = await lastBody(app, `${basicPath}/set`)
  expect(body).toMatchObject({
    goodsCode: 'GO2004',
    openChannel: true,
    openMarket: true,
    syncProjectWorkEndTime: true,
    amount: '2.5',
    settleMode: 5,
    leaders: ['OP1004', 'OP1005'],
  })
  expect(body.workStartTime).toMatch(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/)
  await expect(app.top.getByText('积分/通话时间')).toBeVisible()

  await app.open('/pages/main/tabbar/order/order?showSearch=true')
  await app.top.getByPlaceholder('搜索活动').fill('东门改造')
  await app.top.getByPlaceholder('搜索活动').press('Enter')
  await expect(app.top.getByText('小区东门改造方案表决')).toBeVisible()
})

test('channels, numbers, templates and limits of the calls are saved; settings that failed to load stay unchanged', async ({ app }) => {
  await openChannel(app)
  // The two failures hit the load with the tab and the first '重新加载' further down. The second
  // '重新加载' then gets the list.
  await app.next({ path: '/sms/template/list', status: 500, times: 2 })
  await choose(app, '高级设置')
  await expect(row(app, '外呼渠道')).toContainText('已选择 1 个')
  await app.top.getByRole('tab', { name: '通呼叫' }).click()
  await expect(app.top.getByRole('button', { name: '057188003031' })).toHaveAttribute('aria-pressed', 'true')
  await app.top.getByRole('button', { name: '057188003032' }).click()
  await app.top.getByRole('tab', { name: '每日' }).click()
  await app.top.getByLabel('单票权次数', { exact: true }).tap()
  await app.page.keyboard.type('0')
  // Zero is refused, since a limit must be a positive integer. An empty field is accepted and sent
  // as `null`.
  await app.tap('保存')
  await expect(app.page.getByText('每日拨打次数限制须为大于0的整数')).toBeVisible()
  await app.top.getByLabel('单票权次数', { exact: true }).fill('')
  await app.tap('保存')
  await saved(app)
  // The list of templates hasn't loaded, so their codes must go back just as the settings held
  // them, as strings. Of the two phone numbers, the first was already chosen and the second was
  // added by the click.
  expect(await lastBody(app, `${advancedPath}/set`)).toMatchObject({
    goodsCode: 'GO2001',
    callChannels: [2],
    smsTemplateCodes: ['5101', '5102'],
    dayVoterCount: null,
    dayCalledCount: 2,
    phones: [{ provider: 2, phones: ['057188003031', '057188003032'] }],
  })

  await app.tap('选择模板')
  await app.tap('重新加载')
  await app.tap('重新加载')
  await app.top.getByRole('button', { name: '您的纸质选票已寄出' }).click()
  await app.tap('确定')
  await expect(app.top.getByRole('paragraph').filter({ hasText: '您的纸质选票已寄出' })).toBeVisible()
  await app.tap('保存')
  // The list is loaded now and the choice confirmed, so the codes are sent as numbers. Polling is
  // necessary because the last request at this path may still be the one from the earlier save.
  await expect.poll(async () => (await lastBody(app, `${advancedPath}/set`)).smsTemplateCodes).toEqual([5101, 5102, 5103])
})

test("unconfirmed ticks of templates take a colleague's choice into account", async ({ app }) => {
  await openChannel(app)
  await choose(app, '高级设置')
  await app.tap('选择模板')
  await app.top.getByRole('button', { name: '您的纸质选票已寄出' }).click()
  // Leaves the list without confirming, so the tick on the third template stays a mere draft.
  await app.pressBack()
  const { get, post } = await colleagueOf(app)
  const stored = await get<object>(`${advancedPath}/get?goodsCode=GO2001`)
  // The colleague keeps all stored settings except the templates, of which only 5102 remains.
  await post(`${advancedPath}/set`, { ...stored, goodsCode: 'GO2001', smsTemplateCodes: [5102] })
  await app.tap('保存')
  await saved(app)
  await app.allLoaded()
  // The save must neither bring back 5101, which the colleague removed, nor include 5103, which
  // was ticked but not confirmed.
  expect((await lastBody(app, `${advancedPath}/set`)).smsTemplateCodes).toEqual([5102])
  await app.tap('选择模板')
  await app.tap('确定')
  await app.tap('保存')
  // Confirming now adds the kept tick to the colleague's choice: 5102 from the server and 5103
  // from the draft.
  await expect.poll(async () => (await lastBody(app, `${advancedPath}/set`)).smsTemplateCodes).toEqual([5102, 5103])
})

test("the telephonists' script is edited, and their Q&A starts with an empty editor", async ({ app }) => {
  await openChannel(app)
  await choose(app, '服务话术')
  const editor = app.top.getByRole('textbox', { name: '服务话术' })
  await app.tap('编辑')
  await editor.fill('改到一半')
  // A click on the tab that is already open must not throw away the text being edited.
  await choose(app, '服务话术')
  await expect(editor).toHaveText('改到一半')
  await app.tap('取消编辑')
  await expect(app.top.getByText('您好，这里是翠湖雅集业主大会筹备组')).toBeVisible()
  await app.tap('编辑')
  await editor.fill('您好，请问现在方便吗？')
  await app.tap('保存')
  await saved(app)
  await expect(editor).toHaveCount(0)
  await expect(app.top.getByText('您好，请问现在方便吗？')).toBeVisible()

  await choose(app, 'Q&A')
  // The time of the last change belongs to a stored text, so its absence shows that there is none
  // yet.
  await expect(app.top.getByText('更新时间')).toHaveCount(0)
  await app.top.getByRole('textbox', { name: 'Q&A' }).pressSequentially('问：要多久？')
  await app.tap('保存')
  await expect(app.top.getByText('更新时间')).toBeVisible()
  // `toEqual` permits no additional fields. The editor wraps the typed line in a paragraph, and
  // `contentType` 3 marks the text as Q&A.
  expect(await lastBody(app, `${wordsPath}/add`)).toEqual({ projectKey: 'VS1201', contentType: 3, csSupportContent: '<p>问：要多久？</p>' })

  // A deleted text doesn't return.
  await app.tap('编辑')
  await app.top.getByRole('textbox', { name: 'Q&A' }).fill('')
  await app.tap('保存')
  await expect(app.top.getByText('更新时间')).toHaveCount(0)
  await expect(app.top.getByRole('textbox', { name: 'Q&A' })).toHaveText('')
})

test("a text typed into an empty editor stays, and a colleague's text is replaced only after a question", async ({ app }) => {
  await openChannel(app)
  await choose(app, 'Q&A')
  const editor = app.top.getByRole('textbox', { name: 'Q&A' })
  await editor.pressSequentially('问：要多久？')
  const colleague = await colleagueOf(app)
  await colleague.post(`${wordsPath}/add`, { projectKey: 'VS1201', contentType: 3, csSupportContent: '问：在哪里？' })
  const question = app.top.getByRole('dialog').filter({ hasText: '内容已被他人修改' })
  // After '取消' the colleague's text stays on the server and the user's text in the editor, so the
  // next save must ask again. After '确定' the user's text replaces the other.
  for (const answer of ['取消', '确定']) {
    await app.tap('保存')
    await question.getByRole('button', { name: answer }).click()
    await expect(question).toHaveCount(0)
    // Lets a reload finish first. Otherwise the check could pass just before the colleague's text
    // replaced the user's.
    await app.allLoaded()
    await expect(app.top.getByText('问：要多久？')).toBeVisible()
  }
  await expect(editor).toHaveCount(0)

  // The user's own text, whose response got lost, doesn't count as a colleague's.
  await app.tap('编辑')
  await editor.fill('问：找谁？')
  // The server stores this text, but the app doesn't hear of it. At the next save the server's
  // text differs from the one the app loaded, and the app has to recognise it as its own.
  await withoutAnswers(app, `${wordsPath}/add`, () => app.tap('保存'))
  await editor.fill('问：找谁？答：物业。')
  await app.tap('保存')
  // Success without an answer to a dialog shows that no question was asked.
  await saved(app)
})

test("statistics show each telephonist's calls today, on other days, and for all telephonists together", async ({ app }) => {
  const days = app.top.locator('.operator-statistics__days button')
  const total = (name: string) => app.top.locator('.operator-figures div').filter({ hasText: name })
  const turnBackAYear = async (end: 'first' | 'last') => {
    // `parseInt` stops at the first character that isn't a digit, so it reads just the year from
    // the start of the date.
    const year = parseInt((await days[end]().textContent())!)
    await days[end]().click()
    await app.top.getByRole('button', { name: `${year - 1}年` }).click()
    await app.tap('确认')
  }
  await app.next({ path: statisticsPath, status: 500 })
  await openChannel(app)
  await choose(app, '服务情况')
  await app.tap('重新加载')
  await expect(total('总次数')).toHaveText('总次数5')
  // The chart has room for a short label only: the first five characters of the name that the list
  // below shows in full.
  await expect(app.top.locator('svg').getByText('迪丽娜尔·', { exact: true })).toBeVisible()
  await app.tap('沈嘉宁')
  await expect(total('总通话时长')).toHaveText('总通话时长13分钟')
  expect(await inTheHand(app)).toEqual([])

  await app.tap('全部人员')
  await expect(app.top.getByRole('heading', { level: 2 })).toHaveText(['全部拜访', '迪丽娜尔·艾山', '沈嘉宁', '未填写姓名', '陶然'])
  await app.top.getByRole('button', { name: '拜访记录' }).last().click()
  await expect(app.top.getByText('电话拜访-未接通')).toHaveCount(1)
  await app.pressBack()
  await app.pressBack()
  // Back from the list, the figures are still those of the chosen telephonist, 4 calls, and not
  // the 5 of all together.
  await expect(total('总次数')).toHaveText('总次数4')

  // Moving the end back alone would put it before the start, so the picker refuses it and stays
  // open until it is cancelled.
  await turnBackAYear('last')
  await expect(app.page.getByText('结束时间不能早于开始时间')).toBeVisible()
  await app.tap('取消')
  await app.next({ path: statisticsPath, status: 500 })
  await turnBackAYear('first')
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  // Figures of the previous period must not remain beside dates to which they don't belong.
  await expect(total('总次数')).toHaveCount(0)
  // With the start already a year back, the same change of the end is now valid.
  await turnBackAYear('last')
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  const [start, end] = await days.allTextContents()
  // The end of the period reaches to the last second of its day, so both chosen days count in
  // full.
  expect(await lastBody(app, statisticsPath)).toEqual({ assignCode: 'GO2001', start: `${start} 00:00:00`, end: `${end} 23:59:59` })
  await choose(app, '服务情况')
  await expect(total('总次数')).toHaveText('总次数5')
})

test('telephonists of a survey have no visit records, and an inspection has no statistics', async ({ app }) => {
  await openChannel(app, page.replace('GO2001', 'GO2002').replace('VS1201', 'WJ2001').replace('goodsType=1000', 'goodsType=1001'))
  await choose(app, '服务情况')
  await app.tap('全部人员')
  // Waiting for a name first ensures that the list is loaded; on an empty page the check below
  // would prove nothing. The tab 'Q&A' serves the same purpose for the inspection.
  await expect(app.top.getByRole('heading', { name: '陶然' })).toBeVisible()
  await expect(app.page.getByText('拜访记录')).toHaveCount(0)
  await app.open(page.replace('goodsType=1000', 'goodsType=1002'))
  await expect(app.top.getByRole('tab', { name: 'Q&A' })).toBeVisible()
  await expect(app.top.getByRole('tab', { name: '服务情况' })).toHaveCount(0)
})

for (const [tab, path, text] of [
  ['基础设置', basicPath, '基础信息'],
  ['高级设置', advancedPath, '投票设置'],
  ['服务话术', wordsPath, '更新时间'],
]) {
  test(`a tab that failed to load can't be saved: ${tab}`, async ({ app }) => {
    await openChannel(app)
    // Moves to another tab first, so that the tab under test loads anew. The Q&A uses `wordsPath`,
    // too, so its load must be finished before the failure is prepared, or it would use that
    // failure up.
    await choose(app, 'Q&A')
    await app.allLoaded()
    await app.next({ path: `${path}/get`, status: 500 })
    await choose(app, tab)
    await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
    // A save from here would replace the stored settings by a form that was never filled.
    await expect(app.top.getByRole('button', { name: '保存' })).toHaveCount(0)
    await app.tap('重新加载')
    await expect(app.top.getByText(text)).toBeVisible()
  })
}
