/*
 * Walks through the management of communities in a browser: creating, auditing, sharing, hiding
 * and editing them, and choosing the contacts for their property rights. The tests log in straight
 * to the page they need, act on the cards of a list, and compare the screen with the requests that
 * the server has recorded. Many prepare a refused, late or lost response with `app.next` before
 * the tap that needs it, then check that nothing is sent twice and no input is lost. The record
 * also holds requests of a colleague, which matters wherever requests are counted or picked by
 * position.
 */
import { photos } from './choosePhotos'
import { colleagueOf } from './colleague'
import { type App, expect, test } from './support'

const folder = '/pages/workspace/manage/community'
const listPath = '/res/community/getListByAgent'

/** Confirms the question with this text. */
async function agree(app: App, text: string) {
  const question = app.top.getByRole('dialog').filter({ hasText: text })
  await question.getByRole('button', { name: '确定' }).click()
  // The next tap must not meet a question that is still closing.
  await expect(question).toBeHidden()
}

/**
 * Needs at least one recorded request for the path. Without one the index is -1, and reading
 * `query` throws.
 */
async function lastQuery(app: App, path = listPath) {
  const requests = await app.requests(path)
  return requests[requests.length - 1].query
}

test('a new community goes from the editor through the audit to the organisations that share it', async ({ app, page }) => {
  test.slow()
  await app.login('13800000001', `/#${folder}/index`)
  await expect(app.title).toHaveText('小区管理(27)')
  await app.tap('新增小区')

  const save = () => app.tap('保存')
  const says = (text: string) => expect(page.getByText(text, { exact: true })).toBeVisible()
  await app.top.getByText('选择地区').click()
  await app.top.getByText('西湖区').click()
  await app.tap('确定')
  await expect(app.top.getByText('浙江省/杭州市/西湖区')).toBeVisible()
  await save()
  await says('请选择街道社区')
  await app.top.getByText('街道社区').click()
  await app.top.getByText('文新街道').click()
  // The villages load after the street is chosen, and this one shows that they have arrived. The
  // second wheel isn't turned, so the request below holds `德加社区` and not this village.
  await expect(app.top.getByText('骆家庄社区')).toBeVisible()
  await app.tap('确定')
  // `%` and `&` have a meaning in addresses. The app searches for this name in a query, where an
  // unescaped `&` would cut the name off after `花园`.
  await app.top.getByLabel('小区名称').fill('湖畔100%花园&南区')
  await app.top.getByLabel('联系电话').fill('物业前台 8800')
  await app.top.getByLabel('详细地址').fill('文二西路 700 号')

  // The response gets lost. At first, more communities have this name than one page holds, so the app asks the user. At the next tap,
  // the app finds the new community on the list.
  await app.next({ path: '/vote/res/createCommunity.do', hold: true, drop: true })
  // The response is held back, so the second click comes while the first save is still under way.
  // It must not create a second community.
  await app.top.getByRole('button', { name: '保存' }).dblclick()
  await expect.poll(() => app.requests('/vote/res/createCommunity.do')).toHaveLength(1)
  // The list asks for 20 communities at a time. An empty page with a total of 21 therefore neither
  // shows the new community nor rules it out, and the app can't decide by itself whether the lost
  // save has succeeded.
  await app.next({ path: listPath, times: 2, body: { code: '0000', msg: '', data: { retLst: [], total: 21 } } })
  await app.release()
  await app.saidUnanswered()
  await save()
  await app.top.getByRole('dialog').filter({ hasText: '上次提交可能已成功' }).getByRole('button', { name: '取消' }).click()
  await save()
  await says('提交成功')
  await expect(app.title).toHaveText('小区管理(28)')
  const sought = (await app.requests(listPath)).map(({ query }) => query.communityName)
  // Two of the four searches by name get the prepared answers, and the later two get the real
  // list, which contains the new community. The last load has no name again and brings the title
  // to 28.
  expect(sought).toEqual(['', '', ...Array(4).fill('湖畔100%花园&南区'), ''])
  const created = await app.requests('/vote/res/createCommunity.do')
  expect(created).toHaveLength(1)
  expect(created[0].body).toMatchObject({
    fileId: -1,
    agentId: 0,
    streetName: '文新街道',
    villageName: '德加社区',
    contactPhone: '物业前台 8800',
  })
  // The server assigns the id, so a new community is sent without one.
  expect(created[0].body).not.toHaveProperty('communityId')
  await expect(app.card('湖畔100%花园&南区')).toContainText('未审核')

  await app.open(`${folder}/communityAuditPage`)
  await app.card('湖畔100%花园&南区').getByText('审核小区').click()
  await expect(app.top.getByLabel('小区名称')).toHaveValue('湖畔100%花园&南区')
  await app.tap('审核拒绝')
  await save()
  await says('请输入处理意见')
  await app.tap('审核通过')
  // The audit can also correct the name. From here on the card is found only by the new one.
  await app.top.getByLabel('小区名称').fill('湖畔花园南区')
  await save()
  await agree(app, '请确认是否审核 通过【湖畔花园南区】')
  await says('审核成功')

  const passed = app.card('湖畔花园南区')
  await expect(passed).toContainText('审核通过')
  await passed.getByText('共享小区').click()
  await app.tap('新增共享')
  await app.top.getByText('湖墅街道社会工作服务中心').click()
  await app.tap('确定')
  await agree(app, '确定要将【湖畔花园南区】的小区数据共享到【湖墅街道社会工作服务中心】吗？')
  await says('共享成功')
  await expect(app.card('湖墅街道社会工作服务中心').getByText('解绑')).toBeVisible()
  await app.tap('新增共享')
  // The community is already shared with this organisation, so it can't be chosen a second time.
  await expect(app.top.getByRole('button', { name: '湖墅街道社会工作服务中心' })).toHaveAttribute('aria-disabled', 'true')
})

test('search and state filter the list; a search stays active after its box closes, and each new list keeps its filter', async ({
  app,
}) => {
  await app.login('13800000001', `/#${folder}/index`)
  await expect(app.title).toHaveText('小区管理(27)')
  await app.tap('审核通过')
  await expect(app.title).toHaveText('小区管理(20)')
  expect(await lastQuery(app)).toMatchObject({ checkStatus: '2', start: '0', size: '20' })
  // A tap on the active state lifts the filter. The request then has `-1` for all states, and the
  // total returns from 20 to 27.
  await app.tap('审核通过')
  await expect(app.title).toHaveText('小区管理(27)')
  expect(await lastQuery(app)).toMatchObject({ checkStatus: '-1' })

  // The new text is typed, but not searched for: the next page still belongs to the shown list.
  await app.tap('搜索')
  await app.top.getByPlaceholder('搜索小区').fill('苑')
  await app.tap('取消')
  await app.top.locator('.card').last().scrollIntoViewIfNeeded()
  // The first page holds 20 cards, and the next one, from `start` 20, adds the other 7.
  await expect(app.top.locator('.card')).toHaveCount(27)
  expect(await lastQuery(app)).toMatchObject({ communityName: '', start: '20', size: '20' })
  await expect(app.top.getByText('-- 人家是有底线的 --')).toBeVisible()

  // A change of state begins a new list, and only this list takes over the typed `苑`. If the next
  // page above had used it, cards of two different searches would stand in one list.
  await app.tap('审核通过')
  await expect.poll(() => lastQuery(app)).toMatchObject({ communityName: '苑', checkStatus: '2' })
  await expect(app.top.locator('.card').first()).toContainText('苑')
})

test('property rights of one community are never saved for another', async ({ app, page }) => {
  const settings = '/res/community/right/get'
  await app.login('13800000001', `/#${folder}/index`)
  await app.card('锦绣江南花园三期').getByText('产权认证').click()
  await expect(app.top.getByText('沈嘉宁（13800000001）、')).toBeVisible()

  // The contact picker marks the chosen contacts, and returns the new choice.
  await app.top.getByText('联系人').click()
  await expect(app.top.getByRole('checkbox', { checked: true })).toHaveCount(2)
  // A tap on a contact toggles it: `顾明远` was chosen and drops out, and `方志平` joins.
  await app.top.getByText('顾明远').click()
  await app.top.getByText('方志平').click()
  await app.tap('编辑沈嘉宁')
  // This contact is already chosen. The sheet must take over the corrected number, not the one
  // with which it opened the picker.
  await app.top.getByLabel('账号').fill('13800000003')
  await app.tap('确认')
  await expect(app.top.getByText('13800000003')).toBeVisible()
  await app.tap('确定')
  await expect(app.top.getByText('沈嘉宁（13800000003）、')).toBeVisible()
  await expect(app.top.getByText('方志平（13800000006）')).toBeVisible()
  await app.tap('保存')
  await expect(page.getByText('保存成功')).toBeVisible()
  await expect(app.top.getByText('产权认证设置')).toBeHidden()

  // Another community starts with an empty form, and can't be saved before its settings have loaded.
  await app.next({ path: settings, code: '2001', msg: '服务繁忙' })
  await app.card('运河上院').getByText('产权认证').click()
  await expect(app.top.getByText('重新加载')).toBeVisible()
  await expect(app.top.getByText('方志平（13800000006）')).toBeHidden()
  await expect(app.top.getByRole('button', { name: '保存' })).toHaveCount(0)
  await app.top.getByText('重新加载').click()
  // The form has a single switch while it is off. Once on, it shows more of them, so the tap that
  // turns it off again needs `first()`.
  await app.top.getByRole('switch').click()
  await expect(app.top.getByText('去选择')).toBeVisible()
  await app.tap('保存')
  await expect(page.getByText('请选择联系人')).toBeVisible()
  await app.top.getByRole('switch').first().click()
  await app.tap('保存')
  await expect(page.getByText('保存成功')).toBeVisible()

  const saved = (await app.requests('/res/community/right/change')).map(({ body }) => body)
  // `toEqual` compares the whole bodies. The second community has an empty `contact`, so nothing
  // chosen for the first has reached it, not even after the failed load.
  expect(saved).toEqual([
    {
      communityId: 3001,
      openRight: 1,
      showRight: true,
      inputPhoneNumSwitch: false,
      contact: [
        { contactCode: 'CT1001', contactName: '沈嘉宁', contactPhone: '13800000003' },
        { contactCode: 'CT1004', contactName: '方志平', contactPhone: '13800000006' },
      ],
    },
    { communityId: 3004, openRight: 0, showRight: false, inputPhoneNumSwitch: false, contact: [] },
  ])
})

test("contacts that were chosen for an earlier sheet don't appear in another sheet", async ({ app, page }) => {
  const openSheet = () => app.card('锦绣江南花园三期').getByText('产权认证').click()
  await app.login('13800000001', `/#${folder}/index`)
  await openSheet()
  await app.top.getByText('联系人').click()
  const chosen = app.top.getByRole('checkbox', { checked: true })
  await expect(chosen).toHaveCount(2)
  // After the reload the picker still marks the two contacts, but the sheet that opened it is
  // gone. The choice confirmed below thus belongs to no sheet that is still open.
  await page.reload()
  await expect(chosen).toHaveCount(2)
  await app.top.getByText('方志平').click()
  await app.tap('确定')
  await app.open(`${folder}/index`)
  await openSheet()
  await expect(app.top.getByText('顾明远（13800000005）')).toBeVisible()
  // The app goes to the background and returns. Even then, the sheet that was opened later must
  // not pick up the older choice.
  await page.evaluate(() => {
    window.phone.away = true
    window.phone.away = false
  })
  await expect(app.top.getByText('方志平（13800000006）')).toHaveCount(0)
})

test('contact persons are added, renamed and deleted in the contact picker', async ({ app, page }) => {
  await app.login('13800000001', '/#/pages/workspace/vote/setting/modules/selectContactPersonPage')
  await app.tap('添加人员')
  await app.tap('确认')
  await expect(page.getByText('请输入Corvane账号', { exact: true })).toBeVisible()
  await app.top.getByLabel('姓名', { exact: true }).fill('林一舟')
  await app.top.getByLabel('账号').fill('13800000003')
  await app.next({ path: '/res/manage/contact/add', drop: true })
  await app.tap('确认')
  await expect(page.getByText('添加成功')).toBeVisible()
  // The contact was stored although its response got lost. The app has to find that out without a
  // second request, which could add the person twice.
  expect(await app.requests('/res/manage/contact/add')).toHaveLength(1)

  await app.tap('编辑林一舟')
  await app.top.getByLabel('姓名', { exact: true }).fill('林逸舟')
  await app.tap('确认')
  await expect(app.top.getByText('林逸舟')).toBeVisible()
  await app.top.getByRole('searchbox').fill('0003')
  await expect(app.top.getByRole('checkbox')).toHaveCount(1)
  await app.top.getByRole('checkbox').click()

  // A deleted contact is no longer chosen.
  await app.tap('删除林逸舟')
  await agree(app, '确定要删除【林逸舟(13800000003)】吗？')
  await expect(app.top.getByRole('checkbox')).toHaveCount(4)
  await app.tap('确定')
  await expect(page.getByText('请选择通知人员')).toBeVisible()

  // A contact may have no phone. The editor has to treat `null` like an empty field and ask for
  // the account.
  const withoutAccount = { code: 'CT1', name: '陈慕华', phone: null }
  await app.next({ path: '/res/manage/contact/list', body: { code: '0000', data: [withoutAccount] } })
  await app.open('/pages/workspace/vote/setting/modules/selectContactPersonPage')
  await app.tap('编辑陈慕华')
  await app.tap('确认')
  await expect(page.getByText('请输入Corvane账号', { exact: true })).toBeVisible()
})

test('a new contact person whose response arrives late shows on the page that was opened again meanwhile', async ({ app }) => {
  const contacts = '/pages/workspace/vote/setting/modules/selectContactPersonPage'
  const add = '/res/manage/contact/add'
  await app.login()
  await app.open(contacts)
  await app.tap('添加人员')
  await app.top.getByLabel('姓名', { exact: true }).fill('林一舟')
  await app.top.getByLabel('账号').fill('13800000003')
  await app.next({ path: add, hold: true })
  await app.tap('确认')
  // The request must have reached the server before the pages are closed. Otherwise the test might
  // leave the form before anything was sent.
  await expect.poll(() => app.requests(add)).toHaveLength(1)
  while ((await app.pages()).length > 1) await app.pressBack()
  await app.open(contacts)
  // The page that was opened again has its list by now. Only then does the held response go out,
  // so it arrives at a page other than the one that sent the request.
  await expect(app.top.getByText('沈嘉宁')).toBeVisible()
  await app.release()
  await expect(app.top.getByText('林一舟')).toBeVisible()
})

test('a community with a new region asks for its street again, and keeps all other data', async ({ app, page }) => {
  const update = '/vote/res/updateResCommunity.do'
  await app.login('13800000001', `/#${folder}/modifyCommunity?id=3004`)
  await expect(app.top.getByText('浙江省杭州市拱墅区小河街道桥弄街 15 号')).toBeVisible()
  await expect(app.top.getByLabel('小区名称')).toHaveCount(0)

  async function addPicture() {
    // Registered before the taps, because the chooser opens as a result of them. `once` keeps the
    // listener from answering the chooser of a later call too.
    page.once('filechooser', (chooser) => chooser.setFiles('public/static/images/photos/vote-success.png'))
    await app.tap('添加照片')
    await app.top.getByText('从相册选择').click()
  }
  await app.tap('删除照片')
  await app.next({ path: '/oss/upload', status: 500, times: 2 })
  await addPicture()
  await expect(page.getByText('图片上传错误，请重新上传')).toBeVisible()
  // A picture whose upload failed blocks the save, so the community can't lose its picture
  // unnoticed.
  await app.tap('保存')
  await expect(page.getByText('图片未上传完成，请重新上传')).toBeVisible()

  // The form sends nothing while the new picture is uploaded.
  await app.next({ path: '/oss/upload', hold: true })
  await addPicture()
  await expect(app.top.getByText('上传中')).toBeVisible()
  await app.tap('保存')
  await app.release()
  await expect(app.top.getByText('上传中')).toBeHidden()
  expect(await app.requests(update)).toHaveLength(0)

  await app.top.getByLabel('联系电话').fill('0571-1')
  // The refusal keeps the form open with its changes. The request is recorded all the same, and
  // the end of the test reads its content.
  await app.next({ path: update, code: '2001', msg: '服务繁忙' })
  await app.tap('保存')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  // The page has loaded a colleague's possible changes, and still shows the picture that will be sent.
  await app.allLoaded()
  await expect(photos(app)).toHaveAttribute('src', /\/communityImages\//)
  await app.tap('修改地区')

  // The districts of Wenzhou load once the city is chosen. Until they have loaded, the user can't choose a district.
  await app.top.getByText('温州市').click()
  // The districts of the old city disappear at once, so `拱墅区` can't be combined with `温州市`. The
  // tap on `确定` meanwhile has no effect, and the wheels stay open.
  await expect(app.top.getByText('拱墅区', { exact: true })).toBeHidden()
  await app.tap('确定')
  await expect(app.top.getByText('鹿城区')).toBeVisible()
  await app.tap('确定')
  await expect(app.top.getByText('浙江省/温州市/鹿城区')).toBeVisible()
  // The old street belongs to the old region, so the form has dropped it and sends nothing until a
  // new one is chosen.
  await app.tap('保存')
  await expect(page.getByText('请选择街道社区')).toBeVisible()

  // This is the refused save from before the change of region, hence still `小河街道`. Fields that the
  // form doesn't edit, such as `applyDate`, go back as they were loaded.
  const [sent] = await app.requests(update)
  expect(sent!.body.headImg).toMatch(/\/meta\/community\/0\/images\/communityImages\/\w+\.png$/)
  expect(sent!.body).toMatchObject({
    communityId: '3004',
    applyDate: null,
    streetName: '小河街道',
    villageName: '桥弄街社区',
    contactPhone: '0571-1',
  })
})

test('a removed picture is replaced by the default; after a refused save the way back asks only about changes', async ({ app, page }) => {
  const update = '/vote/res/updateResCommunity.do'
  await app.login('13800000001', `/#${folder}/modifyCommunity?id=3004`)
  await app.next({ path: update, code: '2001', msg: '服务繁忙' })
  await app.tap('保存')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  await app.pressBack()
  // The form was sent but nothing was changed in it, so the way back leads out without a question.
  await expect.poll(() => app.pages()).toHaveLength(1)
  await app.open(`${folder}/modifyCommunity?id=3004`)
  await app.tap('删除照片')
  await app.tap('保存')
  await expect.poll(() => app.requests(update)).toHaveLength(2)
  expect((await app.requests(update))[1].body.headImg).toMatch(/demo-community\.svg$/)
})

test('the wheels of a community open at its own region, and change nothing until they are turned', async ({ app }) => {
  const update = '/vote/res/updateResCommunity.do'
  await app.login('13800000001', `/#${folder}/modifyCommunity?id=3004`)
  await app.tap('修改地区')
  for (const [label, place] of [
    ['选择地区', '浙江省/杭州市/拱墅区'],
    ['街道社区', '小河街道/桥弄街社区'],
  ] as const) {
    // The wheels for the region are already open from the tap above. Only the second round has to
    // open its own.
    if (label === '街道社区') await app.top.getByText(label, { exact: true }).click()
    for (const name of place.split('/')) await expect(app.top.locator('.van-picker-column__item--selected').getByText(name)).toBeVisible()
    await app.tap('确定')
    // The first wheels must be gone before the others open, or the selected names of both could be
    // found at once.
    await expect(app.top.locator('.van-picker')).toHaveCount(0)
    await expect(app.top.getByText(place)).toBeVisible()
  }
  await app.tap('保存')
  await expect.poll(() => app.requests(update)).toHaveLength(1)
  const { get } = await colleagueOf(app)
  const stored = await get<Record<string, unknown>>('/vote/res/getRescommunityDtlInfo.do?communityId=3004')
  // The stored record calls the village's id `districtId`, and the request calls it `villageId`.
  // The ids are compared because a wrong one could hide behind the right name.
  const { provId, cityId, regionId, streetId, districtId: villageId } = stored
  expect((await app.requests(update))[0].body).toMatchObject({ provId, cityId, regionId, streetId, villageId })
})

test('an audited community is shown or hidden once, however often the button is tapped', async ({ app, page }) => {
  const enable = '/res/community/enable/change'
  await app.login('13800000001', `/#${folder}/communityAuditPage`)
  const main = app.card('锦绣江南花园三期')
  await main.getByText('隐藏小区').click()
  await agree(app, '确定要隐藏【锦绣江南花园三期】吗？')
  await expect(page.getByText('操作成功')).toBeVisible()
  // The card still has the button. A second request would show the community again.
  await main.getByText('隐藏小区').click()
  await expect(main.getByText('已隐藏')).toBeVisible()
  expect(await app.requests(enable)).toHaveLength(1)

  // A single tap hides the next community, however soon the tap follows.
  await app.card('运河上院').getByText('隐藏小区').click()
  await agree(app, '确定要隐藏【运河上院】吗？')
  await expect(page.getByText('操作成功')).toBeVisible()
  expect(await lastQuery(app, '/res/community/page')).not.toHaveProperty('checkStatus')

  await app.card('湖墅南路 258 号院').getByText('小程序隐藏').click()
  await agree(app, '请确认是否在小程序中隐藏【湖墅南路 258 号院】小区。')
  await expect(app.card('湖墅南路 258 号院').getByText('小程序展示')).toBeVisible()
  // `toEqual` also rules out further fields. This request carries the wanted state in `showFlag`,
  // unlike the one for `隐藏小区`, which would undo itself if it were sent twice.
  expect((await app.requests('/res/community/show/channel/change'))[0].body).toEqual({ communityId: 3011, showFlag: false, channel: 2 })

  // The warning arrives late.
  await app.next({ path: '/vote/res/guessDupCommunity.do', hold: true })
  // The check for duplicates is held back, so the page must stay covered until it answers. The
  // question has to name the possible duplicate, and must not appear without this warning.
  await app.card('湖滨花园小区').getByText('审核小区').click()
  await app.tap('保存')
  await expect(app.top.locator('.busy-layer--mask')).toBeVisible()
  await app.release()
  await expect(app.top.getByText('检测到当前小区与1个小区可能重复,请确认是否审核 通过【湖滨花园小区】')).toBeVisible()
})

test("a colleague's changes to a community are kept", async ({ app, page }) => {
  const update = '/vote/res/updateResCommunity.do'
  const { post: change } = await colleagueOf(app)
  const moved = { regionId: 330106, regionName: '西湖区', streetId: 9, streetName: '文新街道', villageId: 10, villageName: '德加社区' }
  const place = { provId: 33, provName: '浙江省', cityId: 3301, cityName: '杭州市', ...moved }
  await app.login('13800000001', `/#${folder}/modifyCommunity?id=3004`)
  // `fill` waits for the field, so the form has loaded the old record before the colleague changes
  // it. The merge needs this order to tell whose change is whose.
  await app.top.getByLabel('联系电话').fill('0571-1')
  await change(update, {
    ...place,
    communityId: 3004,
    communityName: '运河上院',
    addrInfo: '文二西路 7 号',
    contactPhone: '0571-2',
    headImg: '/new-gate.png',
  })
  await app.tap('保存')
  await expect(page.getByText('提交成功')).toBeVisible()
  // The first request on record is the colleague's. In the second, the user's phone number wins
  // because the user has edited this field, and the other fields take the colleague's new values.
  const [, sent] = await app.requests(update)
  expect(sent!.body).toMatchObject({ ...place, addrInfo: '文二西路 7 号', contactPhone: '0571-1', headImg: '/new-gate.png' })

  // A colleague has hidden the community: the same request would show it again.
  const enable = '/res/community/enable/change'
  await app.open(`${folder}/communityAuditPage`)
  await expect(app.card('运河上院')).toBeVisible()
  await change(enable, { communityId: 3004 })
  await app.card('运河上院').getByText('隐藏小区').click()
  await agree(app, '确定要隐藏【运河上院】吗？')
  await expect(app.card('运河上院').getByText('启用小区')).toBeVisible()
  // The one recorded request is the colleague's. The app has noticed the new state and sent none
  // of its own.
  expect(await app.requests(enable)).toHaveLength(1)
})

test('the QR code is shown and sent to a chat, whatever its format in the response', async ({ app, page }) => {
  await app.login('13800000001', `/#${folder}/index`)
  for (const name of ['锦绣江南花园三期', '运河上院']) {
    await app.card(name).getByText('查看').click()
    // The prefix must stand in front of the image data exactly once, whether or not the response
    // brings it along.
    await expect(page.locator('img[src^="data:image/png;base64,iVBOR"]')).toBeVisible()
    await app.pressBack()
    await expect(page.locator('img[src^="data:image/png;base64,"]')).toHaveCount(0)
  }
  // The wait has to start before the tap, or the message could be logged unnoticed.
  const logged = page.waitForEvent('console', (message) => message.text().startsWith('微信分享成功:'))
  await app.card('锦绣江南花园三期').getByText('分享').click()
  expect((await logged).text()).toBe('微信分享成功: {"errMsg":"share:ok"}')
  await expect(page.getByText('分享成功')).toBeVisible()
  const shared = await app.asked('share')
  expect(shared).toHaveLength(1)
  expect(JSON.stringify(shared)).toMatch(/\/date\/\d{6}\/3001\/shareImages\/[^"]+\.png/)

  await page.evaluate(() => void (window.phone.answers['share.image'] = { fail: { errCode: -2 } }))
  await app.card('锦绣江南花园三期').getByText('分享').click()
  await expect(page.getByText('分享失败')).toBeVisible()
  await expect(page.getByText('加载中')).toHaveCount(0)
})

test('on a weak network a closed sheet releases its page, and the next load shows data that failed or got lost before', async ({
  app,
  page,
}) => {
  await app.login('13800000001', `/#${folder}/index`)
  // The settings take 30 seconds. After the sheet is closed, the page must not stay blocked for
  // that long, so the QR code of the same community has to open at once.
  await app.next({ path: '/res/community/right/get', wait: 30_000 })
  await app.card('运河上院').getByText('产权认证').click()
  await expect(app.top.getByText('产权认证设置')).toBeVisible()
  await app.pressBack()
  await app.card('运河上院').getByText('查看').click()
  await expect(page.locator('img[src^="data:image/png;base64,"]')).toBeVisible()
  await app.pressBack()

  await app.next({ path: '/sec/organize/list', status: 500 })
  await app.next({ path: '/res/community/agent/relate', status: 500 })
  await app.open(`${folder}/shareCommunityPage?cId=3001&name=锦绣江南花园三期`)
  // Both lists of this page have failed. One tap loads them again: the shared organisations on the
  // page, and those offered under `新增共享`.
  await app.tap('重新加载')
  await expect(app.card('拱墅区物业行业协会')).toBeVisible()
  await app.tap('新增共享')
  await expect(app.top.getByText('湖墅街道社会工作服务中心')).toBeVisible()

  // The server has made the change, but the response got lost.
  await app.open(`${folder}/communityAuditPage`)
  await app.next({ path: '/res/community/enable/change', drop: true })
  await app.card('运河上院').getByText('隐藏小区').click()
  await agree(app, '确定要隐藏【运河上院】吗？')
  await expect(app.card('运河上院').getByText('启用小区')).toBeVisible()
})

test('users without the right see no buttons, or a message refuses their tap', async ({ app, page }) => {
  await app.login('13800000007', `/#${folder}/index`)
  await expect(app.card('锦绣江南花园三期')).toBeVisible()
  await expect(app.top.getByText(/^(修改|产权认证)$/)).toHaveCount(0)
  await expect(app.top.getByRole('button', { name: '新增小区' })).toHaveCount(0)

  // This user sees the buttons but may not use them, whereas the user above doesn't get them at
  // all.
  await app.login('13800000006', `/#${folder}/index`)
  for (const text of ['修改', '产权认证']) {
    await app.card('锦绣江南花园三期').getByText(text).click()
    await expect(page.getByText('无权限')).toBeVisible()
    // Without this wait, the message for `修改` could still be visible and pass as the answer to
    // `产权认证`.
    await expect(page.getByText('无权限')).toBeHidden()
  }
  // Still the list and the page below it: neither of the refused taps has opened another page.
  expect(await app.pages()).toHaveLength(2)
})
