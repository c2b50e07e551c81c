/*
 * Takes the inspection of a lift through the pages of the app and then reads from the server what
 * was stored. `walk` leads from the tiles of a project to the check items of one lift, `record`
 * fills in and submits the form of an item, and `network` changes the phone's connection between
 * such steps. Orders given with `app.next` shape coming answers for a path, so they must precede
 * the tap that sends the request. To kill the app, a test leaves for `about:blank` and calls
 * `app.release()` afterwards, so that a held answer finds no page.
 */
import { choosePhotos, photos } from './choosePhotos'
import { colleagueOf } from './colleague'
import { habits } from './habits'
import { type App, expect, test } from './support'

const enter = '/eval/app/assign/layer/enter'
const folder = '/pages/workspace/eval/pat/lift'
const units = `${folder}/addrSelectPage?code=XC3001&id=3001`
const lifts = `${folder}/liftListPage?code=XC3001&id=3001&pointCode=DY0301&title=3幢/1单元`
const lift = 'key=XC3001&code=DT03011'
const items = `${folder}/liftSubListPage?${lift}&title=1单元/1号电梯&parentCode=DT01`

habits('lifts', {
  // These pages are opened by their address, without the tap on 电梯 that `start` makes, so the code
  // of that group is put into the storage by hand. The inner quotes make the value a JSON string.
  prepare: (app) => app.page.evaluate(() => localStorage.setItem('corvane:evalTopAssignDataCode', '"DT"')),
  pages: [units, lifts, `${folder}/editLiftPage?type=add&code=DY0301&key=XC3001&title=3幢/1单元`],
  loads: [
    [units, '/eval/app/elevator/unit/tree', '1单元'],
    [lifts, '/eval/app/unit/elevator/list', '1号电梯'],
    [`${folder}/liftSubjectListPage?${lift}`, '/eval/app/point/assigndata/tree', '机房'],
  ],
})

habits('check items of a lift', {
  async prepare(app) {
    // Leaves one result pending on the phone, so that `liftLocalPage` has something to list.
    await walk(app, '机房')
    await network(app, 'none')
    await record(app, '控制柜', '柜门变形', '一.svg')
    // The network may come back only once the card says 离线; before that, the save could still go
    // to the server.
    await expect(item(app, '柜门变形')).toContainText('离线')
    await network(app, 'wifi')
    // The page with the form gets the item from the page below.
    await item(app, '曳引机').click()
  },
  pages: [
    `${folder}/liftSubjectListPage?${lift}&title=1单元/1号电梯`,
    items,
    `${folder}/liftLocalPage?${lift}`,
    `${folder}/liftPatPage?code=XC3001&pointCode=DT03011&type=add`,
  ],
  changes: {
    'a result': {
      below: items,
      make: (app) => record(app, '曳引机', '异响'),
      path: enter,
      shows: (app) => expect(item(app, '异响')).toBeVisible(),
    },
  },
})

/**
 * Finds a card by any text it contains, the name of the item as well as the description of a saved
 * result. A text that fits several cards makes a click fail, since Playwright then refuses to
 * choose.
 */
const item = (app: App, text: string) => app.top.locator('.result-card').filter({ hasText: text })
/**
 * Changes the state and returns without waiting for the app to notice. A step that depends on the
 * change has to wait for a title, a label or a notice first.
 */
const network = (app: App, type: string) => app.page.evaluate((state) => void (window.phone.network = state), type)

async function start(app: App) {
  await app.login()
  await app.open('/pages/workspace/eval/pat/modules/evalPreInit?code=XC3001&id=3001&title=承接查验&name=锦绣江南花园三期')
  await app.top.getByText('电梯', { exact: true }).click()
}

/** Opens the items of a group at the first lift of 3幢 1单元, from the tiles of a project. */
async function openGroup(app: App, group: string) {
  await start(app)
  await app.top.getByRole('button', { name: '1单元' }).click()
  await app.top.getByText('1号电梯').click()
  await app.top.getByText(group).click()
  await expect(app.top.locator('.result-card').first()).toBeVisible()
}

async function walk(app: App, group: string) {
  await openGroup(app, group)
  await app.allLoaded()
}

/**
 * Starts on the list of check items and ends with the tap that submits the form. It doesn't wait
 * for the outcome, which differs with the network and the server's answer, so the caller checks
 * the message or the card.
 */
async function record(app: App, name: string, text: string, ...names: string[]) {
  await item(app, name).click()
  if (names.length) {
    await choosePhotos(app, ...names)
    // This counts all photos of the form, so the form must have none before the call.
    await expect(photos(app)).toHaveCount(names.length)
    await expect(app.top.getByText('上传中')).toHaveCount(0)
  }
  await app.top.getByLabel('问题描述').fill(text)
  await app.tap('不合格')
}

/** Returns the results of the lift on the server: text and number of photos that can be opened. */
async function stored(app: App) {
  const address = '/eval/app/point/assigndata/tree?assignCode=XC3001&topAssignDataCode=DT&pointCode=DT03011'
  const { data } = await (await fetch(app.server + address, { headers: { 'X-Token': await app.stored('token') } })).json()
  const items: { check: boolean; content: string; imageLst: { url: string }[] | null }[] = data.flatMap(
    ({ subList }: { subList: object[] }) => subList,
  )
  // Unchecked items are left out, and the entries follow the order of the server's tree, not the
  // order of saving. An item with two photos of which one can't be opened gives `柜门变形 1`;
  // `imageLst: null` gives 0.
  return Promise.all(
    items
      .filter(({ check }) => check)
      .map(
        async ({ content, imageLst }) =>
          `${content} ${(await Promise.all((imageLst ?? []).map(({ url }) => fetch(url)))).filter(({ ok }) => ok).length}`,
      ),
  )
}

test('a lift is inspected with and without a network; of the pending results one is uploaded and one discarded', async ({ app, page }) => {
  await walk(app, '机房')
  // The way back doesn't ask about a verdict that was tapped by mistake and not sent.
  await item(app, '通风与照明').click()
  await app.tap('合格')
  await page.getByRole('dialog').getByText('取消').click()
  await app.pressBack()
  await record(app, '通风与照明', '风扇不转', '一.svg')
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(item(app, '风扇不转')).toContainText('不合格')

  await network(app, 'none')
  await expect(app.top.getByText('当前正处于离线模式')).toBeVisible()
  await record(app, '控制柜', '柜门变形', '二.svg', '三.svg')
  await expect(page.getByText('提交成功,数据已存至本地')).toBeVisible()
  await expect(item(app, '柜门变形')).toContainText('离线')
  await record(app, '曳引机', '异响')
  await expect(item(app, '异响')).toContainText('离线')

  await network(app, 'wifi')
  await expect(app.top.getByText('条离线数据待上传')).toContainText('2')
  await app.tap('立即上传')
  // Nothing is ticked yet, so this tap leads to a hint instead of an upload.
  await app.tap('上传')
  await expect(page.getByText('请先选中需要上传的数据')).toBeVisible()
  await app.top.getByLabel('选择控制柜').click()
  await app.tap('上传')
  await expect(page.getByText('本次上传成功1条,失败0条')).toBeVisible()
  await expect(item(app, '柜门变形')).toHaveCount(0)
  // One result is left after the upload, so this ticks just 异响.
  await app.top.getByText('全选').click()
  await app.tap('删除')
  await page.getByRole('dialog').getByText('删除', { exact: true }).click()
  // No step goes back here: the page closes by itself once its list is empty.
  await expect(app.title).toHaveText('1单元/1号电梯')
  await expect(app.top.getByText('条离线数据待上传')).toHaveCount(0)
  expect(await stored(app)).toEqual(['风扇不转 1', '柜门变形 2'])
})

test("a lift can be inspected while the files of the phone's database load, and its results then show offline, too", async ({
  app,
  page,
}) => {
  // The executor of a promise runs at once, so `arrive` is the real `resolve` before the route is
  // set up. Until `arrive()` is called, requests with `sqlite` in their address wait.
  let arrive = () => {}
  const held = new Promise<void>((resolve) => (arrive = resolve))
  await page.route(/sqlite/, (file) => held.then(() => file.continue()))
  await openGroup(app, '机房')
  await app.next({ path: enter, code: '9999', msg: '服务繁忙' })
  await record(app, '控制柜', '柜门变形', '一.svg')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  // The database hasn't loaded yet, so the app can't save on the phone, and doesn't offer to.
  await app.tap('不合格')
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(item(app, '柜门变形')).toContainText('不合格')
  arrive()
  await network(app, 'none')
  // 在线 marks a result that is on the server; a pending one would show 离线.
  await expect(item(app, '柜门变形')).toContainText('在线')
})

/** Uploads all pending results of the lift. */
async function uploadAll(app: App, count = 1) {
  // The page of pending results must be on top, and `count` must be the exact number of results on
  // it, as all of them get ticked.
  await app.top.getByText('全选').click()
  await app.tap('上传')
  await expect(app.page.getByText(`本次上传成功${count}条,失败0条`)).toBeVisible()
}

test('an upload continues after the user has left the page, and the next page shows its outcome', async ({ app, page }) => {
  await walk(app, '机房')
  await network(app, 'none')
  await record(app, '控制柜', '柜门变形')
  await expect(item(app, '柜门变形')).toContainText('离线')
  await network(app, 'wifi')
  // The first round remains on the page below after leaving; the second opens the page of pending
  // results again while the message still shows.
  for (const returns of [false, true]) {
    const before = (await app.requests(enter)).length
    await app.next({ path: enter, hold: true })
    await app.tap('立即上传')
    await app.top.getByText('全选').click()
    await app.tap('上传')
    await expect(app.top.getByText('正在上传第1条数据')).toBeVisible()
    await expect.poll(async () => (await app.requests(enter)).length).toBeGreaterThan(before)
    await app.pressBack()
    if (returns) {
      await page.clock.install()
      // With the clock paused, no timer can hide the message while the page opens. The time must
      // lie ahead, since `pauseAt` moves the clock forwards.
      await page.clock.pauseAt(Date.now() + 1000)
    }
    await app.release()
    await expect(page.getByText('本次上传成功1条,失败0条')).toBeVisible()
    if (returns) {
      // The user opens the page again while this message still shows: the message stays.
      await app.open(`${folder}/liftLocalPage?${lift}`)
      await expect(app.top.getByText('暂无数据')).toBeVisible()
      await expect(page.getByText('本次上传成功1条,失败0条')).toBeVisible()
      await page.clock.resume()
    }
    // After the first round the list of check items is on top, where the uploaded result keeps its
    // card. After the second it is the page of pending results, which is empty by then.
    await expect(item(app, '柜门变形')).toHaveCount(returns ? 0 : 1)
    await expect(app.top.getByText('条离线数据待上传')).toHaveCount(0)
    if (returns) continue
    await network(app, 'none')
    // An edit without a network makes the uploaded result pending again, which gives the second
    // round something to upload.
    await item(app, '柜门变形').getByLabel('编辑').click()
    await app.tap('合格')
    await expect(item(app, '柜门变形')).toContainText('离线')
    await network(app, 'wifi')
  }
})

test('a long press on a unit renames it', async ({ app, page }) => {
  await start(app)
  const unit = app.top.getByRole('button', { name: '1单元' })
  const { x, y } = (await unit.boundingBox())!
  const phone = await page.context().newCDPSession(page)
  // The finger goes down and stays down until the menu shows, so the press lasts as long as the
  // app needs. The point lies 20 pixels inside the corner of the button. Playwright offers such
  // DevTools sessions in Chromium only.
  await phone.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 20, y: y + 20 }] })
  await expect(page.getByText('编辑名称')).toBeVisible()
  await phone.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await page.getByText('编辑名称').click()
  await page.getByPlaceholder('请输入新单元名称').fill('东单元')
  await app.tap('确认')
  await expect(page.getByText('修改成功')).toBeVisible()
  await expect(app.top.getByRole('button', { name: '东单元' })).toBeVisible()
})

test('a new unit gets a new lift, and a lost response leads to no second lift', async ({ app, page }) => {
  await start(app)
  await app.tap('新增单元')
  await app.tap('确认')
  await expect(page.getByText('请输入单元名称')).toBeVisible()
  // The blanks around the name must be cut off, or the title below would read `3幢/ 3单元`.
  await page.getByRole('textbox', { name: '单元名称' }).fill(' 3单元 ')
  await app.tap('确认')
  await expect(page.getByText('添加成功')).toBeVisible()
  await app.top.getByRole('button', { name: '3单元' }).click()
  await expect(app.title).toHaveText('3幢/3单元')
  await app.tap('新增电梯')
  await app.tap('东梯')
  await app.top.getByPlaceholder('请输入电梯设备代码').fill('31103301052017')
  await app.top.getByPlaceholder('请输入电梯设备识别码').fill('浙A2017 ')
  for (const name of ['整体.svg', '合格证.svg']) {
    await choosePhotos(app, name)
    await expect(photos(app)).toHaveCount(name === '整体.svg' ? 1 : 2)
    await expect(app.top.getByText('上传中')).toHaveCount(0)
  }
  await app.next({ path: '/eval/point/elevator/create', drop: true })
  // The list fails, too, so the form can't find out there that the lift was created, and has to
  // report an error.
  await app.next({ path: '/eval/app/unit/elevator/list', status: 503, times: 2 })
  await app.tap('提交')
  await expect(page.getByText('网络异常，请检查网络后重试')).toBeVisible()
  // The device code changes between the two attempts, so the second must correct the lift of the
  // first. If it created another lift, both codes would show; if it just took the first for done,
  // the old code would remain.
  await app.top.getByPlaceholder('请输入电梯设备代码').fill('31103301052018')
  await app.tap('提交')
  await expect(page.getByText('新增成功')).toBeVisible()
  await expect(app.top.getByText('31103301052018')).toBeVisible()
  await expect(app.top.getByText('31103301052017')).toHaveCount(0)
  await app.top.getByText('东梯').click()
  await expect(app.title).toHaveText('3单元/东梯')
  await expect(app.top.getByText('0 / 3').first()).toBeVisible()
})

test('an open form saves its result on the server or on the phone, as the network allows', async ({ app, page }) => {
  await walk(app, '轿厢')
  await item(app, '紧急呼叫').click()
  // This upload is under way when the network goes, and fails once it is released. The photo has
  // to stay in the form all the same.
  await app.next({ path: '/oss/upload', hold: true, status: 503 })
  await choosePhotos(app, '一.svg')
  await expect.poll(() => app.requests('/oss/upload')).toHaveLength(1)
  await network(app, 'none')
  await expect(app.title).toHaveText('[离线]项目查验')
  await app.release()
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await choosePhotos(app, '二.svg')
  await expect(photos(app)).toHaveCount(2)
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await network(app, 'wifi')
  await expect(app.title).toHaveText('项目查验')
  await app.top.getByLabel('问题描述').fill('无人应答')
  await app.next({ path: enter, code: '9999', msg: '服务繁忙' })
  await app.tap('不合格')
  // The last button of the dialog switches offline, as the title then shows. It doesn't save the
  // result, so the verdict is tapped once more.
  await page.getByRole('dialog').getByRole('button').last().click()
  await expect(app.title).toHaveText('[离线]项目查验')
  await app.tap('不合格')
  await expect(page.getByText('提交成功,数据已存至本地')).toBeVisible()
  await app.tap('立即上传')
  await uploadAll(app)
  expect(await stored(app)).toEqual(['无人应答 2'])
})

test('a result that is edited during its upload is stored once, in its edited form', async ({ app, page }) => {
  await walk(app, '机房')
  await network(app, 'none')
  await record(app, '控制柜', '柜门变形', '一.svg')
  await expect(item(app, '柜门变形')).toContainText('离线')
  await network(app, 'wifi')
  await app.tap('立即上传')
  await app.top.getByText('全选').click()
  await app.next({ path: enter, hold: true })
  await app.tap('上传')
  // The upload must have reached the server before the edit begins, or the edited text might be
  // the one that is sent.
  await expect.poll(() => app.requests(enter)).toHaveLength(1)
  await item(app, '柜门变形').click()
  await app.top.getByLabel('问题描述').fill('柜门已更换')
  await app.release()
  await expect(page.getByText('本次上传成功1条,失败0条')).toBeVisible()
  await app.tap('合格')
  await expect(page.getByText('修改成功,数据已存至本地')).toBeVisible()
  await expect(item(app, '柜门已更换')).toBeVisible()
  // The result is still ticked.
  await app.tap('上传')
  await expect(page.getByText('本次上传成功1条,失败0条')).toBeVisible()
  expect(await stored(app)).toEqual(['柜门已更换 1'])
})

test('a corrected text keeps the score, also after a page reload', async ({ app, page }) => {
  await app.login()
  await app.open('/pages/workspace/good/detail/index?goodsCode=GO3004')
  for (const button of ['开始服务', '确定']) await app.tap(button)
  for (const text of ['进行中', '电梯', '1单元', '1号电梯', '机房', '控制柜']) await app.top.getByText(text, { exact: true }).click()
  const score = app.top.getByRole('textbox', { name: '分数' })
  await score.fill('3.5')
  await app.top.getByLabel('问题描述').fill('柜门变形')
  await app.tap('提交')
  await expect(item(app, '控制柜')).toContainText('3.5')
  await item(app, '控制柜').click()
  await expect(score).toHaveValue('3.5')
  // The reload clears what the pages held in memory, so the score can't come from there when the
  // text is corrected.
  await page.reload()
  await app.top.getByLabel('问题描述').fill('柜门轻微变形')
  await app.tap('提交')
  await expect(page.getByText('修改成功')).toBeVisible()
  // The score goes out as the number 3.5, not as the typed text. The code in the second request
  // ties it to the stored result, so it corrects that one.
  expect((await app.requests(enter)).map(({ body }) => [body.content, body.scoreValue, body.handleCode])).toEqual([
    ['柜门变形', 3.5, ''],
    ['柜门轻微变形', 3.5, expect.stringMatching(/^CY/)],
  ])
})

test('the check items of a group also show if codes arrive as numbers', async ({ app }) => {
  await app.login()
  const group = { code: 77, assignDataName: '机房', finish: 0, total: 1, subList: [{ code: 78, name: '控制柜' }] }
  await app.next({ path: '/eval/app/point/assigndata/tree', body: { code: '0000', data: [group] } })
  // The address carries `parentCode` as text, while the answer has the number 77; a strict
  // comparison of the two would find no group.
  await app.open(`${folder}/liftSubListPage?${lift}&title=机房&parentCode=77`)
  await expect(item(app, '控制柜')).toBeVisible()
})

test('a lift can be corrected if its codes arrive as numbers, and they are sent back unchanged', async ({ app, page }) => {
  await app.login()
  const device = { deviceCode: 31103301052017, deviceIdentificationCode: 2017, deviceImages: ['a.jpg'], deviceInnerImages: ['b.jpg'] }
  const body = { code: '0000', data: [{ code: 'DT03011', pointName: '1号电梯', ...device }] }
  await app.next({ path: '/eval/app/unit/elevator/list', times: 2, body })
  await app.open(lifts)
  await app.tap('编辑')
  await app.top.getByLabel('电梯名称').fill('东梯')
  await app.tap('提交')
  await expect(page.getByText('编辑成功')).toBeVisible()
  const [{ body: sent }] = await app.requests('/eval/point/elevator/update')
  // `toMatchObject` doesn't equate 2017 with '2017', so a code that came back from the form as
  // text would fail here.
  expect(sent).toMatchObject({ name: '东梯', deviceCode: 31103301052017, deviceIdentificationCode: 2017 })
})

test('a restart without a network leads back to the check items, and the inspection can continue', async ({ app, page }) => {
  await walk(app, '机房')
  const group = page.url()
  await app.pressBack()
  const groups = page.url()
  // The items come from this phone's database, which has stored them before the restart.
  await network(app, 'none')
  await app.top.getByText('机房').click()
  await expect(item(app, '曳引机')).toBeVisible()
  // This runs at every later page load before the app's own scripts, so the app starts without a
  // network. A value set by `network` would be gone with the old page.
  await page.addInitScript(() => Object.assign(window, { phone: { network: 'none' } }))
  // The lift DT03012 was not opened before, so the phone has no items for it and a hint shows
  // instead.
  for (const [address, shown] of [
    [groups.replace('DT03011', 'DT03012'), '未获取到检查项，请在联网状态下刷新重试'],
    [groups, '0 / 3'],
    [group, '曳引机'],
  ] as const) {
    await page.goto('about:blank')
    await page.goto(address)
    await expect(app.title).toHaveText('[离线]1单元/1号电梯')
    await expect(page.getByText(shown).first()).toBeVisible()
  }
  await record(app, '曳引机', '异响', '一.svg')
  await expect(item(app, '异响')).toContainText('离线')
  await network(app, 'wifi')
  await app.tap('立即上传')
  await uploadAll(app)
  expect(await stored(app)).toEqual(['异响 1'])
})

/**
 * With `lost` the server doesn't keep what was sent; with `late` it does, but the app is gone
 * before the answer comes.
 */
const lost = { hold: true, status: 503 }
const late = { hold: true }

for (const [step, order] of [
  ['has reached the server', lost],
  ['was answered', late],
] as const) {
  test(`a pending result never replaces a result saved after it, though the app is killed before the later save ${step}`, async ({
    app,
    page,
  }) => {
    await walk(app, '机房')
    await network(app, 'none')
    await record(app, '控制柜', '柜门变形', '一.svg')
    await expect(item(app, '柜门变形')).toContainText('离线')
    await network(app, 'wifi')
    await expect(app.top.getByText('条离线数据待上传')).toBeVisible()
    await app.next({ path: enter, ...order })
    await item(app, '控制柜').click()
    await expect(app.top.getByLabel('问题描述')).toHaveValue('柜门变形')
    await expect(photos(app)).toHaveCount(1)
    await choosePhotos(app, '二.svg')
    await expect(photos(app)).toHaveCount(2)
    await expect(app.top.getByText('上传中')).toHaveCount(0)
    await app.top.getByLabel('问题描述').fill('柜门已更换')
    await app.tap('不合格')
    await expect.poll(() => app.requests(enter)).toHaveLength(1)
    await page.goto('about:blank')
    await app.release()
    await walk(app, '机房')
    await app.tap('立即上传')
    await uploadAll(app)
    // With `lost` the later save never got to the server, so its text and second photo can only
    // have come from the phone.
    expect(await stored(app)).toEqual(['柜门已更换 2'])
  })
}

// After each restart the inspector uploads the pending results, and records the result if it is missing.
for (const [step, path, order] of [
  ['with a photo taken'],
  ['before the saved result has reached the server', enter, lost],
  ['before the server has answered', enter, late],
  ['after a save that failed, before the result is stored on the phone', enter, { drop: true }],
  ['after a save that failed, once the result is stored on the phone', enter, { drop: true }],
  ['once the result is saved on the phone'],
  ['while a photo is uploaded', '/oss/upload', lost],
  ['before the upload has reached the server', enter, lost],
  ['before the upload was answered', enter, late],
  ['once the upload was answered', enter, {}],
  ['once the upload was counted', enter, {}],
] as const) {
  test(`a lift's result is stored once on the server though the app is killed ${step}`, async ({ app, page }) => {
    test.slow()
    await walk(app, '机房')
    // True for the six rows that first save the result on the phone. `once the result is saved on
    // the phone` matches `phone$`; `after a save that failed, once the result is stored on the
    // phone` matches, too, but has to start online and is therefore excluded.
    const waits = /phone$|upload/.test(step) && !step.startsWith('after')
    if (waits) await network(app, 'none')
    await item(app, '控制柜').click()
    await choosePhotos(app, '一.svg', '二.svg')
    await expect(photos(app)).toHaveCount(2)
    await expect(app.top.getByText('上传中')).toHaveCount(0)
    await app.top.getByLabel('问题描述').fill('柜门变形')
    if (waits) {
      await app.tap('不合格')
      await expect(item(app, '柜门变形')).toContainText('离线')
      await network(app, 'wifi')
    }
    if (path) {
      const before = (await app.requests(path)).length
      await app.next({ path, ...order })
      // These requests look at the server right before the save and after the lost response.
      if (step.startsWith('after')) await app.next({ path: '/eval/app/point/assigndata/tree', status: 503, times: 4 })
      if (waits) {
        await app.tap('立即上传')
        await app.top.getByText('全选').click()
        await app.tap('上传')
      } else await app.tap('不合格')
      await expect.poll(async () => (await app.requests(path)).length).toBeGreaterThan(before)
      if (step.startsWith('after')) await expect(page.getByText('保存出错啦，是否切换至离线模式进行存储？')).toBeVisible()
      if (step.endsWith('counted')) await expect(page.getByText('本次上传成功1条,失败0条')).toBeVisible()
      if (step.endsWith('once the result is stored on the phone')) {
        await page.getByRole('dialog').getByRole('button').last().click()
        await app.tap('不合格')
        await expect(page.getByText('提交成功,数据已存至本地')).toBeVisible()
      }
    }

    await page.goto('about:blank')
    await app.release()
    await walk(app, '机房')
    const notice = app.top.getByText('条离线数据待上传')
    // Checked just where a result must be pending. In other rows, such as a kill right after the
    // upload was answered, the notice may be there or not, and the branches below handle both.
    if (waits ? !step.startsWith('once the upload') : step.endsWith('once the result is stored on the phone'))
      await expect(notice).toBeVisible()
    // `count()` doesn't wait, so it relies on `walk` having loaded everything.
    if (await notice.count()) {
      await app.tap('立即上传')
      await uploadAll(app)
      await expect(app.title).toHaveText('1单元/1号电梯')
    } else if (!(await item(app, '柜门变形').count())) {
      // Reached if the result is neither pending nor on the server, as after a kill with a photo
      // taken. The form must then open without the old photos, or `record` would count more than
      // 2.
      await record(app, '控制柜', '柜门变形', '一.svg', '二.svg')
      await expect(page.getByText('提交成功')).toBeVisible()
    }
    await expect(item(app, '柜门变形')).toBeVisible()
    await expect(notice).toHaveCount(0)
    expect(await stored(app)).toEqual(['柜门变形 2'])
  })
}

test("on a weak network a lift can be switched offline while it loads; its pending result opens merged with a colleague's result", async ({
  app,
  page,
}) => {
  await walk(app, '机房')
  await item(app, '曳引机').click()
  await expect(app.title).toHaveText('项目查验')
  // Going back loads the items again; the held answer keeps the page loading until the user
  // switches offline.
  await app.next({ path: '/eval/app/point/assigndata/tree', hold: true })
  await app.pressBack()
  await expect(app.top.getByText('加载中')).toBeVisible()
  await app.tap('切换离线')
  await expect(app.title).toHaveText('[离线]1单元/1号电梯')
  await expect(app.top.getByText('加载中')).toHaveCount(0)
  await record(app, '控制柜', '柜门变形', '一.svg')
  await expect(page.getByText('提交成功,数据已存至本地')).toBeVisible()
  expect(await app.requests('/oss/upload'), 'nothing goes out').toEqual([])
  await app.release()

  const { post: change } = await colleagueOf(app)
  // The colleague's result is for 控制柜, the same item that has the pending one.
  await change(enter, {
    assignCode: 'XC3001',
    pointCode: 'DT03011',
    assignDataCode: 'DT0102',
    content: '指示灯不亮',
    buttonValue: 2,
    scoreValue: 0,
    handleCode: '',
  })
  await app.tap('切换在线')
  await item(app, '指示灯不亮').click()
  // The server's text comes first, then the phone's on a new line.
  await expect(app.top.getByLabel('问题描述')).toHaveValue('指示灯不亮\n柜门变形')
  await expect(app.top.getByText('查验图片/问题描述已修改,请注意查看!')).toBeVisible()
  await app.tap('不合格')
  await expect(page.getByText('修改成功')).toBeVisible()
  await expect(item(app, '柜门变形')).toBeVisible()
  await expect(app.top.getByText('条离线数据待上传')).toHaveCount(0)
  expect(await stored(app)).toEqual(['指示灯不亮\n柜门变形 1'])
})

test('after the user has switched offline, a change of the network leads back online, and results go to the server', async ({
  app,
  page,
}) => {
  await walk(app, '机房')
  await app.tap('切换离线')
  await expect(app.title).toHaveText('[离线]1单元/1号电梯')
  await network(app, '4g')
  await expect(app.title).toHaveText('1单元/1号电梯')
  await record(app, '控制柜', '柜门变形')
  // `exact` rules out 提交成功,数据已存至本地, which would mean a save on the phone.
  await expect(page.getByText('提交成功', { exact: true })).toBeVisible()
  expect(await stored(app)).toEqual(['柜门变形 0'])
})

test("a colleague's result that is saved while the form is open shows before it is replaced", async ({ app, page }) => {
  await walk(app, '机房')
  await item(app, '控制柜').click()
  await app.top.getByLabel('问题描述').fill('柜门变形')
  const { post: change } = await colleagueOf(app)
  await change(enter, {
    assignCode: 'XC3001',
    pointCode: 'DT03011',
    assignDataCode: 'DT0102',
    content: '指示灯不亮',
    buttonValue: 2,
    scoreValue: 0,
    handleCode: '',
  })
  await app.tap('不合格')
  await expect(page.getByText('查验图片/问题描述已修改,请注意查看!')).toBeVisible()
  await expect(app.top.getByLabel('问题描述')).toHaveValue('指示灯不亮\n柜门变形')
  // The one request is the colleague's: the first tap merged the texts and sent nothing.
  expect(await app.requests(enter)).toHaveLength(1)
  await app.tap('不合格')
  await expect(page.getByText('提交成功')).toBeVisible()
  expect(await stored(app)).toEqual(['指示灯不亮\n柜门变形 0'])
})

test('a result that a colleague deletes while its form is open is saved as a new one', async ({ app, page }) => {
  await walk(app, '机房')
  await record(app, '控制柜', '柜门变形')
  // The card has this text only after the save, so the tap also waits until the server has the
  // result that the colleague looks for.
  await item(app, '柜门变形').click()
  const { get, post } = await colleagueOf(app)
  const tree = '/eval/app/point/assigndata/tree?assignCode=XC3001&topAssignDataCode=DT&pointCode=DT03011'
  const groups = await get<{ subList: { content: string; handleCode: string }[] }[]>(tree)
  const { handleCode } = groups.flatMap(({ subList }) => subList).find(({ content }) => content === '柜门变形')!
  await post('/eval/assign/result/delete', { assignCode: 'XC3001', code: handleCode })
  await app.top.getByLabel('问题描述').fill('柜门仍变形')
  await app.tap('不合格')
  // The page still speaks of a change, though the result is stored as a new one.
  await expect(page.getByText('修改成功')).toBeVisible()
  expect(await stored(app)).toEqual(['柜门仍变形 0'])
})
