/*
 * Tests the pages around service orders: inviting people, auditing their applications, changing
 * their services, assigning work, and recording banners and materials. A project is turned into an
 * order on the invitation page, and the order's code then leads to the people, their work and the
 * records. Many tests compare the bodies of the sent requests, since the page alone wouldn't show
 * a second or a wrong one. Others lose a response or let a colleague act in the meantime, to check
 * that nothing is sent twice and that a colleague's change isn't overwritten or taken for the
 * user's own.
 */
import { addPhotos, choosePhotos, photos } from './choosePhotos'
import { colleagueOf, withoutAnswers } from './colleague'
import { habits } from './habits'
import { type App, expect, test } from './support'

const good = '/pages/workspace/good'
/**
 * This page is addressed by the project, not by an order. It requests the order itself, and the
 * pages opened from it get the order's code.
 */
const hub = `${good}/users/invite?title=翠湖雅集第二次业主大会&projectKey=VS1201&projectType=1000`
const people = `${good}/users/new/index?goodsCode=GO2001&type=1000`
const dispatch = `${good}/users/new/dispatch?code=GO2001&type=1000`
const order = 'goodsCode=GO2001&communityId=3031'
const notices = `${good}/service/notice/index?${order}`

const dialog = (app: App) => app.top.locator('.van-dialog')
const submit = (app: App) => app.tap('提交')

habits('service orders', {
  pages: [
    hub,
    `${good}/settings/notice/index?goodsCode=GO2001`,
    `${good}/settings/material/index?goodsCode=GO2001`,
    people,
    `${good}/users/new/index?goodsCode=GO3001&type=1002&assignCode=XC3001`,
    dispatch,
    `${good}/detail/apply?code=GO2001&type=&defaultSelect=3`,
    `${good}/detail/success`,
    notices,
    `${good}/service/notice/create?${order}`,
    `${good}/service/material/create?${order}`,
  ],
  loads: [
    [hub, '/order/good/ma/fast/create', /^二维码$/],
    [people, '/order/service/work/user/list', '陈思远'],
    [notices, '/order/user/service/execute/list', '西门'],
  ],
  changes: {
    'a record of a banner': {
      below: notices,
      async make(app) {
        await app.tap('添加服务记录')
        await app.tap('东区')
        await addPhotos(app, 'banner.svg')
        await submit(app)
      },
      path: '/order/user/service/execute/create',
      // One new record gives two headings, because the list already contains a record for 东区.
      shows: (app) => expect(app.top.getByRole('heading', { name: '东区' })).toHaveCount(2),
    },
  },
})

test('an invitation leads to an application, its audit, and the service', async ({ app, page }) => {
  await app.login()
  await app.open(hub)
  await expect(app.top.getByAltText('二维码')).toBeVisible()
  await app.tap('二维码邀请')
  await expect(page.getByText('分享成功')).toBeVisible()
  // The shared image is filed under the community and the key of the project; photos of a service
  // go under the code of the order instead.
  expect(JSON.stringify(await app.asked('share'))).toMatch(/\/date\/\d{6}\/3031\/good\/VS1201\/shareImages\/[^"]+\.png/)
  await app.tap('短链接邀请')
  await expect(page.getByText('复制成功，快去邀请吧')).toBeVisible()
  const invitation = await page.evaluate(() => window.phone.clipboard)
  // The clipboard is filled while the app is away, so the app meets the text on its return, as
  // after copying in another app.
  const returnWithInvitation = () =>
    page.evaluate((text) => {
      window.phone.away = true
      window.phone.clipboard = text
      window.phone.away = false
    }, invitation)
  // The home tab leaves the user's own invitation on the clipboard, also after the app was closed.
  await app.pressBack()
  for (const isClosed of [false, true]) {
    if (isClosed) await app.login()
    await returnWithInvitation()
    await expect(app.top.getByText('更多应用')).toBeVisible()
    // An invitation page that opens by mistake would need a moment. Waiting for the loads keeps
    // the count of pages from being taken too early.
    await app.allLoaded()
    expect(await app.pages()).toHaveLength(1)
    expect(await page.evaluate(() => window.phone.clipboard)).toBe(invitation)
  }

  // A colleague gets the invitation on another phone.
  await page.evaluate(() => localStorage.clear())
  // The storage was cleared before this login, so nothing that the first user's app remembered
  // about its own invitation can hold back this one.
  await app.login('13800000002')
  await returnWithInvitation()
  await expect(app.title).toHaveText('任务内容')
  await app.top.getByRole('button', { name: '申请服务' }).first().click()
  const channel = (name: string) => app.top.getByRole('checkbox', { name })
  await expect(channel('线下服务')).toBeChecked()
  // The service whose button was tapped is already chosen. Releasing it leaves an empty
  // application, which must be refused.
  await channel('线下服务').click()
  await app.tap('提交审核')
  await expect(page.getByText('请先选择申请服务')).toBeVisible()
  // The services are ticked in reverse, first 3 and then 1, but the request has them as [1, 3].
  await channel('外呼监票').click()
  await channel('线下服务').click()
  // The response gets lost, but the server has stored the application: the app doesn't send it again.
  await app.next({ path: '/order/service/order/apply', drop: true })
  // The double tap and the lost response are two separate chances for a second request; the list
  // of bodies below must still have one entry.
  await app.top.getByRole('button', { name: '提交审核' }).dblclick()
  await expect(app.top.getByText('申请成功')).toBeVisible()
  expect((await app.requests('/order/service/order/apply')).map(({ body }) => body)).toEqual([
    { goodsCode: 'GO2001', serviceChannels: [1, 3] },
  ])
  await app.tap('查看订单')
  await expect(app.top.getByText('翠湖雅集第二次业主大会')).toBeVisible()
  // The way back leads past the filled form, to the present state of the services.
  await app.pressBack()
  await expect(app.title).toHaveText('任务内容')
  await expect(app.top.getByRole('button', { name: '待审核' })).toHaveCount(2)

  await app.login()
  await app.open(people)
  await app.top.getByRole('tab', { name: '申请记录' }).click()
  const card = (name: string) => app.top.locator('.card').filter({ hasText: name })
  await card('白露').getByRole('button', { name: '审核' }).click()
  await dialog(app).getByLabel('审核反馈').fill('岗位已满')
  // Rejecting asks for a confirmation. 取消 there must send nothing, which the single body of the
  // later approval proves.
  await app.tap('全部驳回')
  await app.tap('取消')
  await card('周启航').getByRole('button', { name: '审核' }).click()
  // The feedback typed for the previous applicant must not appear in this dialog, or it would be
  // sent to the wrong person.
  await expect(dialog(app).getByLabel('审核反馈')).toHaveValue('')
  await expect(dialog(app)).toContainText(/周启航1\d{10}/)
  await dialog(app).getByRole('checkbox', { name: '外呼监票' }).click()
  await dialog(app).getByRole('button', { name: '通过' }).click()
  // The word 服务 stands twice because the question adds it to the name 线下服务, which already ends
  // with it.
  await expect(dialog(app)).toContainText(/周启航 1\d{10}\s*请确认是否通过线下服务服务/)
  await app.tap('通过')
  await expect(card('周启航')).toContainText('已通过')
  expect((await app.requests('/order/service/order/check')).map(({ body }) => body)).toEqual([
    { applyCode: expect.any(String), serviceChannels: [1], checkStatus: 3, feedback: '' },
  ])

  await app.login('13800000002')
  await app.open('/pages/main/tabbar/workspace/index')
  await app.card('翠湖雅集第二次业主大会').getByRole('button', { name: '去处理' }).click()
  // Of the two services applied for, only 线下服务 was approved, so one service can be started.
  await expect(app.top.getByRole('button', { name: '开始服务' })).toHaveCount(1)
})

test('the invitation page offers what the rights and the project allow, and can load again after a failure', async ({ app, page }) => {
  await app.login()
  await app.next({ path: '/order/goods/share/qrcode', code: '9999', msg: '系统繁忙' })
  // A project without an order gets an order.
  await app.open(`${good}/users/invite?title=100%公共收益&projectKey=VS1004&projectType=1000`)
  // A lone % is no valid escape in an address, and strict decoding would fail on it. The title
  // must show as it was given.
  await expect(app.top.getByRole('heading', { name: '100%公共收益' })).toBeVisible()
  await expect(app.top.getByText('系统繁忙')).toBeVisible()
  await app.tap('短链接邀请')
  await app.allLoaded()
  // The request for the code failed, so there is no link to copy, and the clipboard must stay
  // empty.
  expect(await page.evaluate(() => window.phone.clipboard)).toBe('')
  await app.next({ path: '/order/goods/share/qrcode', body: { code: '0000', data: { code: 330188 } } })
  await app.tap('刷新二维码')
  await expect(app.top.getByAltText('二维码')).toBeVisible()
  // Refreshing the code must load the code alone; a second request for an order would show here.
  expect(await app.requests('/order/good/ma/fast/create')).toHaveLength(1)

  // Reads the tiles once, without the retries of an assertion. An empty result proves something
  // only after `allLoaded`, because tiles that are merely late would look the same.
  const names = () => app.top.locator('.app-tile__name').allTextContents()
  await app.open(`${good}/users/invite?title=承接查验&projectKey=XC3001&projectType=1002`)
  expect(await names()).toEqual(['二维码邀请', '短链接邀请', '手动派单', '查看人员', '线下服务', '兼职费用', '费用申报'])
  await app.tap('兼职费用')
  await app.top.locator('.multiple-picker').getByText('线下服务').click()
  await expect(page).toHaveURL(/parttimeFee\?code=XC3001&type=offline&gCode=GO3001$/)
  await app.open(`${good}/users/invite?title=x&projectKey=x&projectType=1003`)
  await app.allLoaded()
  expect(await names()).toEqual([])
})

test('a project whose order got no response requests the order again before it opens the next page', async ({ app, page }) => {
  await app.login()
  await app.next({ path: '/order/good/ma/fast/create', drop: true })
  await app.open(hub)
  await expect(app.top.getByText('网络异常')).toBeVisible()
  // The server has made the order, but the app doesn't know its code. The tap must first request
  // the order again, and the code from that answer appears in the next address.
  await app.tap('查看人员')
  await expect(app.top.getByText(/^\s*共\s*26\s*人\s*$/)).toBeVisible()
  await expect(page).toHaveURL(/goodsCode=GO2001/)
})

test('a project without an order gets an order, and a service once the service is set up', async ({ app }) => {
  await app.login()
  await app.open(`${good}/users/invite?title=公共收益使用方案表决&projectKey=VS1004&projectType=1000`)
  await app.tap('挂横幅贴公告')
  // The service has to be switched on for the order first; 去服务 then lists exactly this one.
  await app.top.getByRole('switch', { name: '是否开通挂横幅/贴公告服务' }).click()
  await app.tap('保存')
  await expect(app.page.getByText('保存成功')).toBeVisible()
  await app.pressBack()
  await app.tap('去服务')
  await expect(app.top.getByRole('heading', { level: 3 })).toHaveText(['挂横幅贴公告'])
  await app.tap('开始服务')
  await expect(app.title).toHaveText('服务情况')
})

test('people are found by channel and name, and their channels are changed', async ({ app }) => {
  await app.login()
  await app.open(people)
  const total = app.top.getByText(/^\s*共\s*\d+\s*人\s*$/)
  // The total follows the filters: 26 people, 2 of them with 外呼监票, 1 of these with the name. Once
  // this person's services are removed, the filter no longer fits and the total falls to 0.
  await expect(total).toContainText('26')
  await app.tap('全部')
  await app.top.getByRole('button', { name: '外呼监票' }).click()
  await expect(total).toContainText('2')
  await app.top.getByRole('searchbox').fill('陆承泽')
  await app.page.keyboard.press('Enter')
  await expect(total).toContainText('1')
  await app.tap('服务变更')
  const ticks = dialog(app).getByRole('checkbox')
  await expect(dialog(app).getByRole('checkbox', { checked: true })).toHaveCount(2)
  await ticks.nth(1).click()
  await submit(app)
  await expect(dialog(app)).toContainText('是否确认将陆承泽的服务内容变更为外呼监票')
  await app.tap('取消')
  await app.tap('服务变更')
  // The cancelled dialog must have forgotten its change. If the second tick were still released,
  // this click would set it again, and the services wouldn't end up empty.
  await ticks.nth(1).click()
  await ticks.nth(2).click()
  await submit(app)
  await expect(dialog(app)).toContainText('是否确认将陆承泽的服务内容清空')
  await app.tap('确定')
  await expect(total).toContainText('0')
  expect((await app.requests('/order/service/channel/change')).map(({ body }) => body)).toEqual([
    { goodsCode: 'GO2001', userCode: 'OP5003', serviceChannels: [] },
  ])
  // Another tab starts without filters.
  await app.top.getByRole('tab', { name: '申请记录' }).click()
  await expect(app.top.getByText(/^\s*共\s*24\s*条\s*$/)).toBeVisible()
  await expect(app.top.getByRole('searchbox')).toHaveValue('')
})

test("a person's changed services show at once, before the list has loaded them", async ({ app, page }) => {
  await app.login()
  await app.open(people)
  const card = app.top.locator('.card').filter({ hasText: '陆承泽' })
  // Counts ticked boxes at the time of use, so the same locator serves for both openings of the
  // dialog.
  const ticks = dialog(app).getByRole('checkbox', { checked: true })
  await card.getByRole('button', { name: '服务变更' }).click()
  await expect(ticks).toHaveCount(2)
  await ticks.first().click()
  await submit(app)
  await app.tap('确定')
  await expect(page.getByText('操作成功')).toBeVisible()
  await card.getByRole('button', { name: '服务变更' }).click()
  await expect(ticks).toHaveCount(1)
  // Ticks the service again that was just removed. The second request must build on the first,
  // [3], and becomes [3, 1]; based on the old list it would be wrong.
  await dialog(app).getByRole('checkbox').first().click()
  await submit(app)
  await app.tap('确定')
  await expect
    .poll(() => app.requests('/order/service/channel/change').then((sent) => sent.map(({ body }) => body.serviceChannels)))
    .toEqual([[3], [3, 1]])
})

test('a service that a colleague has given to a person meanwhile stays', async ({ app, page }) => {
  await app.login()
  await app.open(people)
  await app.top.getByRole('searchbox').fill('陆承泽')
  await page.keyboard.press('Enter')
  await expect(app.top.getByText(/^\s*共\s*1\s*人\s*$/)).toBeVisible()
  const served = ['服务变更', '送物料']
  // Posts straight to the server, past the app, so the open list knows nothing of the new service
  // 5.
  await page.request.post(`${app.server}/order/service/order/allot`, {
    headers: { 'X-Token': await app.stored('token') },
    data: { goodsCode: 'GO2001', userCodes: ['OP5003'], serviceChannels: [5] },
  })
  await app.tap(served[0])
  await dialog(app).getByRole('checkbox').nth(1).click()
  await submit(app)
  await app.tap('确定')
  await expect(page.getByText('操作成功')).toBeVisible()
  // The request replaces the whole list of services; an empty list clears them. Service 5
  // therefore has to be included, although the user's dialog was opened from older data, or the
  // colleague's assignment would be lost.
  expect((await app.requests('/order/service/channel/change')).pop()!.body.serviceChannels).toEqual([3, 5])
  await expect(app.top.locator('.card')).toContainText(served[1])
})

test("services that a colleague approves while a response gets lost don't count as approved by this user", async ({ app, page }) => {
  const check = '/order/service/order/check'
  await app.login()
  await app.open(people)
  await app.top.getByRole('tab', { name: '申请记录' }).click()
  const colleague = await colleagueOf(app)
  // The colleague approves service 1, then the user's own request is cut off before it reaches the
  // server. The application now counts as approved, but not for the services that the user chose.
  await page.route(`**${check}`, async (call) => {
    await colleague.post(check, { applyCode: 'A5035', serviceChannels: [1], checkStatus: 3, feedback: '' })
    await call.abort()
  })
  await app.top.locator('.card').filter({ hasText: '郝建平' }).getByRole('button', { name: '审核' }).click()
  await dialog(app).getByRole('checkbox', { name: '线下服务' }).click()
  await app.tap('通过')
  await expect(dialog(app)).toContainText('请确认是否通过挂横幅贴公告、送物料服务')
  await app.tap('通过')
  // The app must not take the new state for its own success. It reports the error and still shows
  // the colleague's approval on the card.
  await expect(page.getByText('网络异常，请检查网络后重试')).toBeVisible()
  await expect(app.top.locator('.card').filter({ hasText: '郝建平' })).toContainText('已通过')
})

test('work is assigned to people found by name, by number and in the history', async ({ app, page }) => {
  await app.login()
  await app.open(people)
  await app.tap('派单')
  const chosen = app.top.getByRole('button', { name: /^移除/ })
  const look = async (text: string) => {
    await app.top.getByPlaceholder('请输入用户昵称/账号').fill(text)
    await page.keyboard.press('Enter')
  }
  await look('陈思远')
  await page.getByText('13900012889').click()
  await expect(chosen).toHaveCount(1)
  // The same person is found by number this time. The app must recognise the person, not the
  // search text, to refuse the second entry.
  await look('13900012889')
  await expect(page.getByText('请勿重复添加')).toBeVisible()
  await look('诸葛无人')
  await expect(page.getByText('未查询到相关用户')).toBeVisible()

  const group = app.top.getByRole('heading', { level: 3 })
  await expect(group).toHaveText(['线下服务', '挂横幅贴公告', '电话外呼'])
  const filter = async (name: string) => {
    // The placeholder of the upper search field begins with the same words, so without `exact` the
    // locator would match both fields.
    await app.top.getByPlaceholder('请输入用户昵称', { exact: true }).fill(name)
    await page.keyboard.press('Enter')
  }
  // This person was sent to the doors twice.
  await filter('戴云舒')
  await expect(app.top.locator('.name-pills').last().getByRole('button')).toHaveText(['戴云舒', '戴云舒'])
  await filter('陆承泽')
  await expect(group).toHaveText(['挂横幅贴公告'])
  // Choosing from the history adds the person to those found by the search. The service must still
  // be chosen, so the first submission is refused.
  await app.tap('陆承泽')
  await submit(app)
  await expect(page.getByText('请先选择服务类型')).toBeVisible()
  await app.tap('电话监票')
  await app.top.getByRole('button', { name: '提交' }).dblclick()
  await expect(page.getByText('派单成功')).toBeVisible()
  await expect(app.title).toHaveText('服务人员')
  // Two people were assigned but the total rises by one, from 26 to 27, because 陆承泽 was already on
  // the list.
  await expect(app.top.getByText(/^\s*共\s*27\s*人\s*$/)).toBeVisible()
  expect((await app.requests('/order/service/order/allot')).map(({ body }) => body)).toEqual([
    { serviceChannels: [3], goodsCode: 'GO2001', userCodes: ['OP5025', 'OP5003'] },
  ])

  // Two people of the history have the same name: their phone numbers tell them apart.
  const namesakes = ['OP5025', 'OP5001'].map((dispatchUserCode) => ({ serviceChannel: 1, dispatchUserCode, dispatchUserName: '陈思远' }))
  await app.next({ path: '/order/user/dispatchhistory/list', body: { code: '0000', data: { data: namesakes, totalCount: 2 } } })
  await app.open(dispatch)
  // The name stands for two people here, so the tap leads to a choice between their numbers
  // instead of adding one of them at once.
  await app.top.getByRole('button', { name: '陈思远' }).first().click()
  await app.top.getByText('13900012889').click()
  await expect(chosen).toHaveText('陈思远')
  // A person whom the search doesn't list can be chosen, too.
  await app.next({ path: '/sec/ma/volunteer/get', body: { code: '0000', data: null } })
  // `exact` leaves out the button 移除陈思远, which belongs to the person already chosen and would
  // remove them.
  await app.top.getByRole('button', { name: '陈思远', exact: true }).last().click()
  await expect(chosen).toHaveCount(2)
})

test("a person who may already have the work after a lost response can't be removed without a question", async ({ app }) => {
  const path = '/order/service/order/allot'
  await app.login('13800000001', `/#${dispatch}`)
  for (const name of ['陆承泽', '电话监票']) await app.tap(name)
  // The history contains this person twice.
  await app.top.getByRole('button', { name: '戴云舒', exact: true }).first().click()
  // The first attempt gets no answer, so the app can't know whether the work was assigned. Sending
  // a shorter list afterwards wouldn't take the work back from the removed person.
  await withoutAnswers(app, path, () => submit(app))
  await app.tap('移除陆承泽')
  await submit(app)
  await expect(app.top.getByRole('dialog')).toContainText('上次提交可能已成功')
  // The question must come before the second request, so the count is still one while it is open.
  expect(await app.requests(path)).toHaveLength(1)
})

test('on a slow network a banner record is saved with all its photos', async ({ app, page }) => {
  await app.login()
  await app.open(notices)
  await app.top.getByRole('tab', { name: '贴公告' }).click()
  await app.tap('添加服务记录')
  await expect(app.top.getByText('贴公告')).toBeVisible()
  // The watermark contains the place, so the user has to enter the place first.
  await app.tap('添加照片')
  await page.getByText('拍摄').click()
  await expect(page.getByText('请先输入服务点')).toBeVisible()
  await app.next({ path: '/oss/upload', hold: true })
  // Unlike taking a picture, choosing existing photos is possible before the place is entered.
  await choosePhotos(app, '1.svg', '2.svg')
  await expect.poll(() => app.requests('/oss/upload')).toHaveLength(1)
  // Submitting is refused in two stages: first for the unfinished photos and, after `release`, for
  // the missing place.
  await submit(app)
  await expect(page.getByText('请先等待图片处理完成')).toBeVisible()
  await app.release()
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await submit(app)
  await expect(page.getByText('请先填写服务点')).toBeVisible()
  await app.top.getByPlaceholder('可输入楼栋、方位等描述').fill('5幢门厅')
  // The server has stored the record, but the response gets lost.
  await app.next({ path: '/order/user/service/execute/create', drop: true })
  await submit(app)
  await expect(page.getByText('添加成功')).toBeVisible()
  const card = app.card('5幢门厅')
  await expect(card.getByAltText('照片')).toHaveCount(2)
  // Taking the first request is enough here; its body must hold the kind of record from the tab
  // 贴公告, not from the tab that was open at first.
  const [{ body }] = await app.requests('/order/user/service/execute/create')
  expect(body).toMatchObject({ serviceChannel: 4, serviceType: 2, pointName: '5幢门厅' })
  for (const url of body.images as string[]) expect(url).toMatch(/\/date\/\d{6}\/3031\/good\/GO2001\/serviceImages\//)

  // A long press on a photo asks whether to delete the record, and doesn't open the photo.
  const { x, y } = (await card.getByAltText('照片').first().boundingBox())!
  // Playwright's `tap` lifts the finger at once. Raw touch events, which need a Chromium browser,
  // hold it down until the question appears.
  const phone = await page.context().newCDPSession(page)
  await phone.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 20, y: y + 20 }] })
  await expect(dialog(app)).toContainText('是否删除5幢门厅服务记录')
  // Lifting the finger could still count as a tap on the photo. The next step needs the dialog to
  // be on top, so an opened photo would get in its way.
  await phone.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await app.tap('删除')
  await expect(page.getByText('删除成功')).toBeVisible()
  await expect(card).toHaveCount(0)
})

test('material has a single record, which is created at once and changed later', async ({ app, page }) => {
  await app.login()
  // Without a record this page leads straight to the form. Going back must then show the empty
  // list and not lead to the form again.
  await app.open(`${good}/service/material/index?${order}`)
  await expect(app.title).toHaveText('创建服务记录')
  await app.pressBack()
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  await app.tap('添加服务记录')
  await addPhotos(app, '1.svg')
  await submit(app)
  await expect(app.top.getByText(/^更新时间：/)).toBeVisible()
  // With the one record present there must be no way to add another, only to edit it.
  await expect(app.top.getByRole('button', { name: '添加服务记录' })).toHaveCount(0)

  // A record that failed to load can't be sent.
  await app.next({ path: '/order/user/service/execute/detail', code: '9999', msg: '系统繁忙' })
  await app.tap('编辑')
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  await expect(app.top.getByRole('button', { name: '提交' })).toHaveCount(0)
  await app.tap('重新加载')
  // The stored photo is loaded into the form. The two new ones are added to it, so three show
  // after saving; sending the new ones alone would lose the first.
  await expect(photos(app)).toHaveCount(1)
  await choosePhotos(app, '2.svg', '3.svg')
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await submit(app)
  await expect(page.getByText('编辑成功')).toBeVisible()
  await expect(app.title).toHaveText('服务情况')
  await expect(photos(app)).toHaveCount(3)
})
