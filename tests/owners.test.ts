/*
 * Drives the list of households, a household's page and the editor of a person in a browser, as an
 * operator would. The small helpers find cards, buttons and tick lines in `app.top`, while short
 * messages are mostly looked up in the whole page. Responses that fail, come late or get lost are
 * arranged with `app.next` before the tap that causes the request. The tests then compare what the
 * screen shows with the requests recorded for a path, so a refused or cancelled step can be proved
 * to have sent nothing. Every test logs in before it opens a page.
 */
import { colleagueOf } from './colleague'
import { type App, expect, test } from './support'

const listPage = '/pages/workspace/manage/owner/index'
const detailPath = 'pages/workspace/manage/owner/detail'
const households = '/crm/dm/cust/list'

/**
 * Matches the whole heading, so a house or person whose name merely contains the text isn't found.
 * The inner locator starts at the page because Playwright looks for it inside each card, where a
 * container around the card can't be found.
 */
const card = (app: App, house: string) =>
  app.top.locator('.card').filter({ has: app.page.getByRole('heading', { name: house, exact: true }) })
/**
 * Without `exact`, Playwright would also accept buttons whose longer name contains the text.
 */
const button = (app: App, name: string) => app.top.getByRole('button', { name, exact: true })
/**
 * `hasText` accepts a part of the line. The text must still fit one line alone, since a click on
 * several matches fails.
 */
const tick = (app: App, text: string) => app.top.locator('.tick-list__line', { hasText: text }).click()
/**
 * Searches the sidebar alone, because the same word may also stand elsewhere in the filter sheet.
 */
const group = (app: App, name: string) => app.top.locator('.van-sidebar').getByText(name, { exact: true }).click()
/** Taps a button in the open dialog. */
const answer = (app: App, name: string) => app.top.locator('.van-dialog').getByRole('button', { name }).click()
/**
 * The body of the newest request for the list. At least one request must have been sent before, or
 * there is nothing to take the body from.
 */
const lastQuestion = async (app: App) => (await app.requests(households)).pop()!.body

async function search(app: App, text: string) {
  await app.top.getByLabel('搜索').first().click()
  // `fill` replaces the previous text, so a second search in the same test doesn't append to the
  // first.
  await app.top.getByPlaceholder('请输入房号/姓名/手机号').fill(text)
  await app.page.keyboard.press('Enter')
}

/** Opens the household of a house of the main community from the list. */
async function openHouse(app: App, house: string) {
  await app.open(listPage)
  await search(app, house)
  await card(app, house).getByText('查看详情').click()
  // Waits for a text of the household page. The callers go on with `card` for persons, and would
  // otherwise look while the list is still on top.
  await expect(app.top.getByText('号码颜色说明')).toBeVisible()
}

test('an owner found by filter gets a number and a tag in several houses at once', async ({ app, page }) => {
  await app.login()
  await app.open(listPage)
  await expect(app.top.getByText('业户管理(45)')).toBeVisible()
  await button(app, '筛选').click()
  await group(app, '组团')
  await tick(app, '商铺与车位')
  await button(app, '确定').click()
  // The group narrows the list from 45 households to 9, and the filled funnel icon then marks the
  // active filter.
  await expect(app.top.getByText('业户管理(9)')).toBeVisible()
  await expect(button(app, '筛选').locator('.i-ph-funnel-fill')).toBeVisible()
  const parking = '地下一层 B1-0316 车位'
  await card(app, parking).getByText('查看详情').click()

  await button(app, '添加').click()
  // The house at hand is ticked from the start. The next tick adds a second house, and the search
  // at the end expects the number in both.
  await expect(app.top.getByText('已选择：1个')).toBeVisible()
  await tick(app, '7幢1单元402室')
  await button(app, '确定').click()
  await expect(app.top.getByText('最多可添加1个未认证手机号')).toBeVisible()
  const numbers = app.top.getByPlaceholder('请输入手机号')
  // Two numbers joined by a slash exceed the limit of one, so the dialog stays open for a
  // correction.
  await numbers.fill('13900001234/13900001235')
  await answer(app, '确认')
  await expect(page.getByText('最多输入1个手机号')).toBeVisible()
  // Splitting at the slashes gives an empty part, the number and another empty part. The empty
  // parts don't count here, and the spaces are removed, so one number of 11 digits is added.
  await numbers.fill('/139 0000 1234/')
  await answer(app, '确认')
  await expect(page.getByText('添加成功')).toBeVisible()
  await expect(app.top.getByText('13900001234')).toBeVisible()

  await app.top.getByText('房屋标签').click()
  const isImportant = app.top.getByRole('checkbox', { name: '重点业主' })
  const remark = app.top.getByLabel('重点业主备注')
  // A first remark ticks its tag, and clearing the remark unticks it. A shortened remark doesn't tick it again.
  await remark.fill('每周五在家，可电话')
  await expect(isImportant).toBeChecked()
  await remark.clear()
  await expect(isImportant).not.toBeChecked()
  await remark.fill('每周五在家，可电话')
  await isImportant.click()
  await remark.fill('每周五在家')
  await expect(isImportant).not.toBeChecked()
  // The tag is off at this point although it has a remark. This tap turns it on, so it is saved
  // with the shortened remark that the list shows later.
  await isImportant.click()
  await button(app, '保存').click()
  await expect(app.top.getByText('同步修改全部标签')).toBeVisible()
  await expect(app.top.getByText('已选择：1个')).toBeVisible()
  // The sheet starts with one house again. Ticking all the houses offered spreads the tag beyond
  // the house at hand.
  await button(app, '全选').click()
  await button(app, '确定').click()
  await expect(page.getByText('保存成功')).toBeVisible()

  await app.pressBack()
  // The list was opened before the change, so the number on the card proves that the list has been
  // brought up to date on the way back.
  await expect(card(app, parking)).toContainText('13900001234')
  await card(app, parking).getByText('重点业主').click()
  await expect(page.getByText('每周五在家')).toBeVisible()
  await button(app, '筛选').click()
  await button(app, '重置').click()
  // The reset takes effect with this confirmation. It has to come before the search, or the group
  // filter would still hide the house that isn't in the group.
  await button(app, '确定').click()
  await expect(button(app, '筛选').locator('.i-ph-funnel-fill')).toHaveCount(0)
  // This number was copied from the phone's list of calls.
  await search(app, '\u202d139 0000 1234\u202c')
  // The anchors count just the elements whose whole text is one of the two names, not longer texts
  // that contain them.
  await expect(app.top.getByText(/^(7幢1单元402室|地下一层 B1-0316 车位)$/)).toHaveCount(2)
  await expect(app.top.getByText('每周五在家')).toHaveCount(0)
})

test('the list is filtered by group, tag and name; a change of community removes only the group', async ({ app }) => {
  await app.login()
  await app.open(listPage)
  await button(app, '筛选').click()
  await group(app, '组团')
  await tick(app, '南苑组团')
  await group(app, '标签')
  await tick(app, '重点业主')
  await button(app, '确定').click()
  await expect(app.top.getByText('业户管理(2)')).toBeVisible()
  // Kept for the comparison after the search, which must send the same group again.
  const { groupId } = await lastQuestion(app)
  expect(groupId).toBeTruthy()

  await search(app, '陈')
  await app.top.getByText('取消').click()
  // Leaving the search field doesn't drop the text: the newest request combines the name with both
  // filters. It is polled because the request may follow the tap with a delay.
  await expect.poll(() => lastQuestion(app)).toMatchObject({ name: '陈', groupId, tagCodeList: ['HT01'] })

  // The chosen group belongs to the previous community, and is removed. The late response for 学府雅居东苑 is ignored.
  await app.next({ path: households, wait: 500 })
  await button(app, '筛选').click()
  await group(app, '小区')
  await tick(app, '学府雅居东苑')
  await tick(app, '桂语听澜轩（一期）暨滨河商业街区')
  // Once the request for the second community has been recorded, the next two checks can read it
  // without polling.
  await expect.poll(async () => (await lastQuestion(app)).communityId).toBe(3002)
  expect(await lastQuestion(app)).toMatchObject({ name: '陈', tagCodeList: ['HT01'] })
  // The key itself must be absent. An id of the old community would match no household of the new
  // one.
  expect(await lastQuestion(app)).not.toHaveProperty('groupId')
  await group(app, '组团')
  await expect(app.top.getByText('一期住宅')).toBeVisible()
  // The groups on offer must change with the community, not just the filter that is sent.
  await expect(app.top.getByText('南苑组团')).toHaveCount(0)

  // The next page with a community filter starts with the chosen community.
  await app.pressBack()
  // The filter sheet is still open, so it takes one step back to close it and another to leave the
  // list.
  await app.pressBack()
  await app.open(listPage)
  await expect(app.top.locator('.community-filter')).toContainText('桂语听澜轩')
  await expect(app.top.getByText('业户管理(8)')).toBeVisible()
})

test('an operator without any community sees an empty list, once the communities have loaded', async ({ app }) => {
  await app.login()
  const communities = '/res/ma/auth/community/list'
  await app.next({ path: communities, code: '9999' })
  // The two responses are used in the order in which they are arranged: the first load fails, and
  // the reload gets an empty list.
  await app.next({ path: communities, body: { code: '0000', data: [] } })
  await app.open(listPage)
  await app.top.getByText('重新加载').click()
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  await expect(app.title).toHaveText('业户管理')
  // Without a community there is nothing to ask for, so the empty list must appear without a
  // request for households.
  expect(await app.requests(households)).toHaveLength(0)
})

test('a person is deleted in the chosen houses, and only after the question', async ({ app, page }) => {
  await app.login()
  await openHouse(app, '3幢2单元1702室')
  const remove = () => card(app, '欧阳文博').getByText('删除').click()
  // The response with the person's houses gets lost, and the sheet must open nevertheless.
  await app.next({ path: '/ballot/prediction/multiple/house', drop: true })
  await remove()
  await expect(app.top.getByText('同步修改')).toBeVisible()
  await button(app, '全选').click()
  // Leaves the sheet with all houses ticked. The next sheet must start with one tick again, or a
  // person could be deleted in houses chosen in an abandoned attempt.
  await app.pressBack()
  await expect(app.top.getByText('同步修改')).toBeHidden()

  // If the houses fail to load, the sheet offers the houses that it showed before, without the ticks made then.
  await app.next({ path: '/ballot/prediction/multiple/house', code: '9999' })
  // The running activities are asked for after the houses are confirmed. If that fails, the
  // deletion stops with the server's message, since the user can't be warned.
  await app.next({ path: '/crm/modify/involve/activity/list', code: '9999', msg: '服务繁忙' })
  await remove()
  await expect(app.top.getByText('已选择：1个')).toBeVisible()
  await button(app, '确定').click()
  await expect(page.getByText('服务繁忙')).toBeVisible()

  await remove()
  await button(app, '确定').click()
  await expect(page.getByText(/当前删除业户：欧阳文博，该房屋正在参与【关于选聘物业/)).toBeVisible()
  await answer(app, '取消')
  // Neither the failed attempt nor the cancelled question may have sent a deletion. The last
  // attempt then sends exactly one.
  expect(await app.requests('/crm/dm/house/owner/delete')).toHaveLength(0)

  await remove()
  await button(app, '确定').click()
  await answer(app, '确认')
  await expect(page.getByText('删除成功')).toBeVisible()
  await expect(app.top.getByText('欧阳文博')).toHaveCount(0)
  expect(await app.requests('/crm/dm/house/owner/delete')).toHaveLength(1)
})

test('the editor changes a person in all houses, and sends no empty number', async ({ app, page }) => {
  await app.login()
  await openHouse(app, '3幢2单元1702室')
  await card(app, '陈慕华').getByText('编辑').click()
  await expect(app.top.getByText('编辑业主信息')).toBeVisible()
  const [name, numbers] = [app.top.getByLabel('住户姓名'), app.top.getByLabel('手机号码')]
  await expect(numbers).toHaveValue('13800006027/0571-88000268')
  await app.top.getByText('快速填入').click()
  // The quick fill appends a number after a slash and keeps the two that were there.
  await expect(numbers).toHaveValue('13800006027/0571-88000268/13800007316')
  // The slash at the end opens a fourth, empty entry. The editor counts it, so the limit of three
  // is exceeded although three numbers are typed.
  await numbers.fill('13800006027/0571-88000268/13800007316/')
  await button(app, '保存').click()
  await expect(page.getByText('最多输入三个手机号')).toBeVisible()
  // The numbers still have four entries here. That the message is about the name shows that the
  // name is checked first.
  await name.fill('陈慕华2')
  await button(app, '保存').click()
  await expect(page.getByText('请输入正确的姓名')).toBeVisible()
  // A middle dot, a space and Latin letters are allowed in a name, unlike the digit before.
  await name.fill('陈·慕 Hua')
  await numbers.fill('138 0000 60270571-88000268')
  // The second number has 13 characters, so 13 steps to the left put the cursor exactly between
  // the two numbers. The two separators typed there enclose an empty entry, which counts as the
  // third but must not be sent.
  for (let digit = 0; digit < 13; digit++) await numbers.press('ArrowLeft')
  await numbers.pressSequentially('，、')
  await button(app, '保存').click()
  await button(app, '全选').click()
  await button(app, '确定').click()
  await expect(page.getByText('温馨提示')).toBeVisible()
  await answer(app, '确定')
  await expect(page.getByText('提交成功')).toBeVisible()
  // The first recorded change already holds the final values, so the refused attempts before it
  // sent nothing.
  const [{ body }] = await app.requests('/crm/dm/house/owner/modify')
  expect(body).toMatchObject({ name: '陈·慕 Hua', phoneNums: ['13800006027', '0571-88000268'], roleType: 1, code: 'P1001' })
  // All houses were ticked, and the person is changed in three of them with one request.
  expect(body.custCodes).toHaveLength(3)
  await expect.poll(() => app.route()).toBe(detailPath)
  await expect(app.top.getByText('陈·慕 Hua')).toBeVisible()
  expect(await app.stored('ModifyOwnerInfo')).toBeNull()
})

test('a person whose stored name breaks the rules can still get a new number', async ({ app, page }) => {
  const { post } = await colleagueOf(app)
  const person = { code: 'P20090', custCodes: ['C300100046'], roleType: 1, headImg: '', phoneNums: [] }
  // Sent straight to the server, which accepts a digit in the name. The editor would refuse to
  // enter such a name.
  await post('/crm/dm/house/owner/modify', { ...person, name: '徐国栋2' })
  await app.login()
  await openHouse(app, '11幢1单元201室')
  await card(app, '徐国栋2').getByText('编辑').click()
  await app.top.getByLabel('手机号码').fill('139 0000 1234')
  // A changed name must follow the rules, even if the stored one breaks them. Once the stored name
  // is typed again it counts as unchanged, and the number can be saved.
  await app.top.getByLabel('住户姓名').fill('徐国栋3')
  await button(app, '保存').click()
  await expect(page.getByText('请输入正确的姓名')).toBeVisible()
  await app.top.getByLabel('住户姓名').fill('徐国栋2')
  await button(app, '保存').click()
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(card(app, '徐国栋2')).toContainText('13900001234')
})

test('numbers and tags that a colleague has added meanwhile are kept', async ({ app, page }) => {
  const [custCode, modify, setTags] = ['C300100046', '/crm/dm/house/owner/modify', '/crm/cust/ins/tag/modify']
  const { post: change } = await colleagueOf(app)
  await app.login()
  await openHouse(app, '11幢1单元201室')
  await card(app, '徐国栋').getByText('编辑').click()
  const numbers = app.top.getByLabel('手机号码')
  await expect(numbers).toHaveValue('13810000210')
  await change(modify, {
    code: 'P20090',
    custCodes: [custCode],
    name: '徐国梁',
    roleType: 1,
    headImg: '',
    phoneNums: ['13810000210', '13900000001'],
  })
  // The editor loaded one number before the colleague added another and changed the name. The user
  // adds a third number and leaves the name alone, so the request must carry all three numbers and
  // the colleague's name.
  await numbers.fill('13810000210/13900000002')
  await button(app, '保存').click()
  await expect(page.getByText('提交成功')).toBeVisible()
  // Index 0 is the colleague's own change, which is recorded under the same path.
  expect((await app.requests(modify))[1].body).toMatchObject({ name: '徐国梁', phoneNums: ['13810000210', '13900000001', '13900000002'] })

  await app.top.getByText('房屋标签').click()
  await app.top.getByText('重点业主', { exact: true }).click()
  // The user has ticked HT01 but not saved yet. The colleague's HT02 arrives in between, and must
  // be sent along with its remark.
  await change(setTags, { code: custCode, custList: [custCode], tagList: [{ tagCode: 'HT02', remark: '周末在家' }] })
  await button(app, '保存').click()
  await expect(page.getByText('保存成功')).toBeVisible()
  expect((await app.requests(setTags))[1].body.tagList).toEqual([
    { tagCode: 'HT01', remark: '' },
    { tagCode: 'HT02', remark: '周末在家' },
  ])
})

test('a new person in a house without running activities is added without a question', async ({ app, page }) => {
  await app.login()
  await openHouse(app, '11幢1单元201室')
  await app.top.getByText('新增住户').click()
  await expect(app.top.getByText('新增业户')).toBeVisible()
  await button(app, '保存').click()
  await expect(page.getByText('请输入业户名称')).toBeVisible()
  await app.top.getByLabel('住户姓名').fill('沈知远')
  await button(app, '租客').click()
  // The second tap comes before the page has closed, and must not add the person twice.
  await button(app, '保存').dblclick()
  await expect(app.top.getByText('沈知远')).toBeVisible()
  await expect(card(app, '沈知远')).toContainText('租客')
  expect(await app.requests('/crm/dm/house/owner/add')).toHaveLength(1)
})

test('on a slow network a new person shows in the household after the user has gone back, and a lost response adds no second person', async ({
  app,
}) => {
  const add = '/crm/dm/house/owner/add'
  await app.login()
  await openHouse(app, '11幢1单元201室')
  await app.next({ path: add, hold: true })
  await app.top.getByText('新增住户').click()
  await app.top.getByLabel('住户姓名').fill('沈知远')
  await button(app, '保存').click()
  // Going back must happen while the request is under way, so the test first waits until it has
  // been sent.
  await expect.poll(() => app.requests(add)).toHaveLength(1)
  await app.pressBack()
  await expect(app.top.getByText('号码颜色说明')).toBeVisible()
  await app.release()
  // The person appears without a reload by the user, although the editor that sent the request is
  // gone.
  await expect(app.top.getByText('沈知远')).toBeVisible()

  await app.next({ path: add, drop: true })
  await app.top.getByText('新增住户').click()
  await app.top.getByLabel('住户姓名').fill('沈知行')
  await button(app, '保存').click()
  await expect(card(app, '沈知行')).toHaveCount(1)
  // One request for each of the two persons: after the lost response the app finds the person and
  // doesn't send the request again.
  expect(await app.requests(add)).toHaveLength(2)
})

test('the editor finds the person if only its address is opened, and keeps the numbers', async ({ app, page }) => {
  const editor = '/pages/workspace/manage/owner/modifyOwnerPage'
  await app.login()
  await openHouse(app, '3幢2单元1702室')
  // The route and its query stand behind the `#`, where `searchParams` doesn't look. Without the
  // `#` they become an ordinary path and query.
  const custCode = new URL(page.url().replace('#', '')).searchParams.get('code')
  await app.next({ path: '/crm/dm/house/owner/list', code: '2001', msg: '服务繁忙' })
  await app.open(`${editor}?custCode=${custCode}&ownerCode=P1001`)
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  // While the person is unknown there must be no way to save, or an empty form could replace the
  // stored numbers.
  await expect(app.top.getByRole('button', { name: '保存' })).toHaveCount(0)
  await button(app, '重新加载').click()
  await expect(app.top.getByLabel('手机号码')).toHaveValue('13800006027/0571-88000268')

  // Some servers send codes as numbers.
  const owners = [{ code: 1001, name: '陈慕华', role: 1, phoneNums: [] }]
  await app.next({ path: '/crm/dm/house/owner/list', body: { code: '0000', msg: '', data: { owners } } })
  // The address carries the code as text and the response as the number 1001, so the two match
  // only if their types are made equal.
  await app.open(`${editor}?custCode=${custCode}&ownerCode=1001`)
  await expect(app.top.getByLabel('住户姓名')).toHaveValue('陈慕华')
})

test('operators without the right see no buttons or get a message', async ({ app, page }) => {
  await app.login('13800000006')
  await app.open(listPage)
  await app.top.getByText('查看详情').first().click()
  await expect(page.getByText('无权限')).toBeVisible()
  // The refusal leaves the operator on the list.
  expect(await app.route()).toBe('pages/workspace/manage/owner/index')

  await app.login('13800000007')
  await openHouse(app, '3幢2单元1702室')
  // Waits for the persons first. Otherwise the count of zero buttons would also hold for a page
  // that is still empty.
  await expect(app.top.getByText('13800007316')).toBeVisible()
  await expect(app.top.getByRole('button', { name: /编辑|删除|新增|添加/ })).toHaveCount(0)
  await app.top.getByText('房屋标签').click()
  await button(app, '保存').click()
  await expect(page.getByText('无权限')).toBeVisible()
  // The tags can be looked at, but saving them is refused before a request is sent.
  expect(await app.requests('/crm/cust/ins/tag/modify')).toHaveLength(0)
})
