/*
 * Drives the app in a browser through assessments: results are recorded, scored, corrected and
 * deleted, and lists of places and months are walked up and down. A test logs in, reaches a list
 * of check items with start and walk, acts on the top page, and compares the screen with what
 * stored reads straight from the server. Disturbances are arranged with app.next, which has to
 * come before the tap that causes the request; held answers stay pending until app.release. The
 * recorded requests then show whether something was sent once, again or not at all.
 */
import { choosePhotos, photos } from './choosePhotos'
import { colleagueOf } from './colleague'
import { habits } from './habits'
import { inTheHand } from './inTheHand'
import { type App, expect, test } from './support'

// Granted in advance, so no browser prompt interrupts a test. The fixed position takes effect only
// together with the geolocation permission, and the camera permission is needed for the video of
// the photo page.
test.use({ permissions: ['camera', 'geolocation'], geolocation: { latitude: 30.2767, longitude: 120.1509 } })

/**
 * New results and corrections both go to this path, so a test that counts its requests must note
 * the number before its own step.
 */
const enter = '/eval/app/assign/layer/enter'
const items = '/eval/app/assigndata/bycycle/list'

const places = '/pages/workspace/eval/pat/modules/evalGovInit'
const cycles = '/pages/workspace/eval/pat/gov/cycleSelectPage?code=KH3001&id=3001&title=锦绣江南花园三期'

habits('assessments', {
  pages: [`${places}?code=KH3003&title=街道考核`, `${places}?itemid=7&code=XC3002`, cycles, 'tests/pages/inspection/lift'],
  loads: [
    [`${places}?code=KH3003`, '/eval/app/point/serviceaccess/layer/list', '湖墅街道'],
    [cycles, '/eval/app/point/timecycle/list', '进行中'],
  ],
})

/** Opens the check items of a month from the service task of a project. The default is the current month. */
async function start(app: App, order: string, month = '进行中') {
  // The month is picked by the text of its state, not by its name. Several months can share a
  // state, and a click on more than one match would fail, so `first()` takes the topmost.
  await app.open(`/pages/workspace/good/detail/index?goodsCode=${order}`)
  await app.tap('开始服务')
  await app.tap('确定')
  await app.top.getByText(month).first().click()
}

async function walk(app: App, ...names: string[]) {
  for (const name of names) {
    // The match is exact, so a longer text that merely contains the name isn't tapped.
    await app.top.getByText(name, { exact: true }).click()
    // Waiting for the title makes sure that the next name is looked up on the new level. Without
    // it, the click could land on the list that is just being left.
    await expect(app.title).toHaveText(name)
  }
}

/**
 * Matches any part of a card, so a description, a piece of it or an item's name will do: '已整改'
 * finds '夜班未着制服，已整改'. The locator is evaluated anew at each use and follows a list that reloads.
 */
const result = (app: App, text: string) => app.top.locator('.result-card').filter({ hasText: text })

/** Returns an item's results on the server: text, place, score and the number of photos that can be opened. */
async function stored(app: App, assignCode: string, assignDataCode: string) {
  // Community and page are fixed: at most the first 20 results of community 3001 are seen, which
  // limits the tests that can use this.
  const address = `/eval/assign/data/point/result/list?assignCode=${assignCode}&assignDataCode=${assignDataCode}&communityId=3001&pageNo=1&pageSize=20`
  // The token is the one the app has stored, so a login must come first.
  const reply = await fetch(app.server + address, { headers: { 'X-Token': await app.stored('token') } })
  const records: { content: string; pointCode: string; scoreValue: number; imageLst: { url: string }[] | null }[] = (await reply.json())
    .data.data
  return Promise.all(
    records.map(async ({ content, pointCode, scoreValue, imageLst }) => {
      // Each photo is really requested, and counts only if the answer is a success: three
      // addresses of which one gives 404 count as 2. An item without photos may have null here,
      // which counts as 0.
      const opened = await Promise.all((imageLst ?? []).map(({ url }) => fetch(url)))
      return { content, pointCode, scoreValue, photos: opened.filter(({ ok }) => ok).length }
    }),
  )
}

test('a finding is recorded with photos at a new place, corrected there, and deleted', async ({ app, page }) => {
  await app.login()
  await start(app, 'GO3003')
  await walk(app, '秩序维护', '门岗', '着装与礼仪')
  await app.tap('添加查验结果')

  await app.top.getByText('请选择类型').click()
  await page.getByText('公区结构').click()
  await app.tap('确定')
  await app.top.getByText('请选择参照物').click()
  await page.getByText('地下车库').click()
  // The place doesn't exist yet. It is created below 地下车库, and from then on is known by its whole
  // path, 地下车库/岗亭.
  await app.tap('添加节点')
  await page.getByText('加到地下车库下').click()
  await page.getByPlaceholder('请输入参照物名称').fill('岗亭')
  await app.tap('确认')
  // Without its slash the path would read 地下车库岗亭, which contains this text. Finding nothing shows
  // that the search doesn't join the levels of a path.
  await page.getByPlaceholder('请输入搜索').fill('车库岗亭')
  await expect(page.getByRole('button', { name: '地下车库/岗亭' })).toHaveCount(0)
  // A space inside the search text must not matter: '岗 亭' still finds 岗亭.
  await page.getByPlaceholder('请输入搜索').fill('岗 亭')
  await page.getByRole('button', { name: '地下车库/岗亭' }).click()
  await expect(app.title).toHaveText('地下车库/岗亭')
  await app.tap('东边')

  await app.top.getByText('请选择常见问题').click()
  await page.getByText('污渍、锈蚀').click()
  // Leaving with the back key discards the choice. Only 文字脱落, confirmed below, may end up in the
  // form, which the check for 污渍、锈蚀 proves.
  await app.pressBack()
  await app.top.getByText('请选择常见问题').click()
  await page.getByText('文字脱落').click()
  await app.tap('确定')
  await expect(app.top.getByText('污渍、锈蚀')).toHaveCount(0)

  await app.top.getByLabel('添加照片').click()
  await page.getByText('拍摄').click()
  await expect(app.top.getByRole('list', { name: '水印' })).toContainText('地下车库/岗亭')
  await expect(app.top.getByRole('list', { name: '水印' })).toContainText('门岗')
  // The width of a video is 0 until its first data has arrived, so a photo taken earlier would
  // have no picture.
  await expect.poll(() => app.top.locator('video').evaluate((video: HTMLVideoElement) => video.videoWidth)).toBeGreaterThan(0)
  await app.tap('拍照')
  await app.top.getByRole('button', { name: '✓' }).click()
  await expect(photos(app)).toHaveCount(1)
  // A photo is listed while its upload is still running, so the count alone doesn't show that it
  // has reached the server. The upload text must be gone too.
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await choosePhotos(app, '一.svg')
  await expect(photos(app)).toHaveCount(2)
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await app.top.getByLabel('问题描述').fill('夜班未着制服')
  await app.tap('不合格')
  await expect(page.getByText('提交成功')).toBeVisible()

  const card = result(app, '夜班未着制服')
  await expect(card).toContainText('地下车库/岗亭')
  await expect(card).toContainText('不合格')
  await expect(card).toContainText('文字脱落')
  // Kept for the comparison after the correction, which must carry the same pointCode. If nothing
  // was stored, the destructuring throws and the test ends here.
  const [{ pointCode }] = await stored(app, 'KH3001', 'ZX0101')

  await card.getByLabel('编辑').click()
  await expect(app.top.getByLabel('问题描述')).toHaveValue('夜班未着制服')
  await expect(photos(app)).toHaveCount(2)
  // After a page reload the form still edits the same result.
  await page.reload()
  await app.top.getByLabel('问题描述').fill('夜班未着制服，已整改')
  await choosePhotos(app, '三.svg')
  await expect(photos(app)).toHaveCount(3)
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  // The earlier save has already been recorded under this path, so only a number above this one
  // proves that the correction went out.
  const sent = (await app.requests(enter)).length
  await app.next({ path: enter, hold: true, drop: true })
  await app.tap('合格')
  // Reloading sooner could cut the request off before it reaches the server, and the case of a
  // change with an unknown outcome would not arise.
  await expect.poll(async () => (await app.requests(enter)).length).toBeGreaterThan(sent)
  // The app is killed before the response: the next save must not restore the earlier result.
  await page.reload()
  await app.release()
  // The third photo was added after the first reload and its save was never confirmed, yet the
  // form still has it after the second.
  await expect(photos(app)).toHaveCount(3)
  await app.tap('合格')
  await expect(page.getByText('修改成功')).toBeVisible()
  // Comparing the whole list also rules out a second record: two saves, one of them unanswered,
  // have changed the one result with its old pointCode.
  expect(await stored(app, 'KH3001', 'ZX0101')).toEqual([{ content: '夜班未着制服，已整改', pointCode, scoreValue: 0, photos: 3 }])

  await start(app, 'GO3003')
  await walk(app, '秩序维护', '门岗', '着装与礼仪')
  await result(app, '已整改').getByLabel('删除').click()
  await page.getByRole('dialog').getByText('删除', { exact: true }).click()
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  expect(await stored(app, 'KH3001', 'ZX0101')).toEqual([])
})

test("on a weak network a score's failed requests are repeated, and a lost response leads to no second result", async ({ app, page }) => {
  await app.login()
  // Both failures are arranged before the page opens, because its first requests may already use
  // them up. The list of months fails once, so a single tap on 重新加载 brings it back.
  await app.next({ path: '/eval/app/point/timecycle/list', status: 503 })
  await app.next({ path: '/eval/issues/assign/tree', status: 503, times: 9 })
  await app.open('/pages/workspace/good/detail/index?goodsCode=GO3004')
  await app.tap('开始服务')
  await app.tap('确定')
  await app.tap('重新加载')
  // Arranged only now, so that the failure meets the items of the month opened next.
  await app.next({ path: items, status: 503 })
  await app.top.getByText('进行中').click()
  await app.tap('重新加载')
  await walk(app, '设施设备', '消防')
  await app.top.getByText('灭火器').click()
  await expect(app.top.getByText('满分：10')).toBeVisible()

  const score = app.top.getByRole('textbox', { name: '分数' })
  await expect(score).toHaveValue('10.00')
  await score.tap()
  // The field starts with the full score, 10.00. Typing must replace it, and the Chinese full stop
  // must count as a decimal point: '8。5' becomes 8.5, as the card shows below.
  await page.keyboard.type('8。5')
  await app.top.getByLabel('问题描述').fill('压力不足')
  await app.next({ path: enter, drop: true })
  await app.tap('提交')
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(result(app, '灭火器')).toContainText('分数: 8.5/10')
  // The item gives 8.5 of its 10 points, and the whole check can give 15. The total of 8.5 shows
  // that nothing else has added points.
  await expect(app.top.getByText('本考核项总得分')).toContainText('8.5/15')
  // The answer was lost, yet the app reported success after a single request. It must have learned
  // the outcome without sending the score again.
  expect(await app.requests(enter)).toHaveLength(1)
  expect((await stored(app, 'KH3002', 'SS0201')).filter(({ content }) => content === '压力不足')).toHaveLength(1)
})

// After each restart the inspector looks for the result, and records it if it is missing.
for (const [step, path, order] of [
  ['with the form open'],
  ['with a photo taken'],
  ['while a photo is uploaded', '/oss/upload', { hold: true, status: 503 }],
  ['before the result has reached the server', enter, { hold: true, status: 503 }],
  ['before the server has answered', enter, { hold: true, drop: true }],
  ['after the server has answered', enter, {}],
] as const) {
  test(`the server has one complete result though the app is killed ${step}`, async ({ app, page }) => {
    const look = async () => {
      await app.login()
      await start(app, 'GO3003')
      await walk(app, '环境卫生', '楼道', '公告栏')
      // Waits until the list has loaded, whichever way it turns out. The later `count()` doesn't
      // wait, and on a list still loading it would give 0 and lead to a second result.
      await expect(app.top.getByText('暂无数据').or(result(app, '公告过期'))).toBeVisible()
    }
    const fill = async () => {
      await app.tap('添加查验结果')
      await choosePhotos(app, '一.svg', '二.svg')
      // Exactly two, also after a restart: photos chosen in the form that was killed must not turn
      // up in the new one, or there would be four.
      await expect(photos(app)).toHaveCount(2)
    }
    const save = async () => {
      await expect(app.top.getByText('上传中')).toHaveCount(0)
      await app.top.getByLabel('问题描述').fill('公告过期')
      await app.tap('不合格')
    }
    await look()
    const before = path ? (await app.requests(path)).length : 0
    // Uploads start as soon as photos are chosen, so their disturbance has to be in place before
    // `fill`. The one for saving is arranged after it, right before `save`.
    if (path === '/oss/upload') await app.next({ path, ...order })
    if (step === 'with the form open') {
      await app.tap('添加查验结果')
      await expect(app.top.getByLabel('问题描述')).toBeVisible()
    } else await fill()
    if (path === enter) {
      await app.next({ path, ...order })
      await save()
    }
    // The app may be killed only once the request is out; otherwise this row would test the same
    // as the one with a photo taken.
    if (path) await expect.poll(async () => (await app.requests(path)).length).toBeGreaterThan(before)
    if (step === 'after the server has answered') await expect(page.getByText('提交成功')).toBeVisible()

    // Leaving the page ends the running app, and only then are held answers released. In the
    // opposite order the app could still receive the answer and the kill would have no effect.
    await page.goto('about:blank')
    await app.release()
    await look()
    // Does what an inspector would do: record again only if the list lacks the result. If the
    // server already had it, filling the form here would double it.
    if (!(await result(app, '公告过期').count())) {
      await fill()
      await save()
      await expect(page.getByText('提交成功')).toBeVisible()
    }
    await expect(result(app, '公告过期')).toHaveCount(1)
    expect(await stored(app, 'KH3001', 'HJ0102')).toEqual([{ content: '公告过期', pointCode: 'HJ0102', scoreValue: 0, photos: 2 }])
  })
}

test('a result is sent once, and shows in the list even if the inspector left before the response', async ({ app }) => {
  await app.login()
  await start(app, 'GO3003')
  await walk(app, '环境卫生', '楼道', '公告栏')
  await app.tap('添加查验结果')
  await app.top.getByLabel('问题描述').fill('玻璃破损')
  await app.next({ path: enter, hold: true })
  // Both clicks happen within one script call, before the page can draw a disabled button. Two
  // clicks by Playwright would leave time for that, so this checks that the app itself refuses the
  // second.
  await app.top.getByRole('button', { name: '不合格' }).evaluate((button: HTMLElement) => [1, 2].forEach(() => button.click()))
  await expect.poll(() => app.requests(enter)).toHaveLength(1)
  // The answer is still held, so the form is gone when it arrives. The list must take up the
  // result nevertheless, and only once.
  await app.pressBack()
  await expect(app.title).toHaveText('公告栏')
  await app.release()
  await expect(result(app, '玻璃破损')).toHaveCount(1)
  expect(await app.requests(enter)).toHaveLength(1)
})

test('a correction is saved as a new result if a colleague has deleted the old one meanwhile', async ({ app, page }) => {
  await app.login()
  await start(app, 'GO3003')
  await walk(app, '环境卫生', '楼道', '公告栏')
  await app.tap('添加查验结果')
  await app.top.getByLabel('问题描述').fill('玻璃破损')
  await app.tap('不合格')
  await result(app, '玻璃破损').getByLabel('编辑').click()
  await app.top.getByLabel('问题描述').fill('玻璃破损，有划伤风险')
  const { post } = await colleagueOf(app)
  await post('/eval/assign/result/delete', { assignCode: 'KH3001', assignDataCode: 'HJ0102', pointCode: 'HJ0102' })
  // Makes sure the deletion is done before the open form is saved, since the save would otherwise
  // simply correct the old result.
  expect(await stored(app, 'KH3001', 'HJ0102')).toEqual([])
  await app.tap('不合格')
  await expect(page.getByText('修改成功')).toBeVisible()
  // `toMatchObject` also compares the length of an array, so exactly one result must exist.
  expect(await stored(app, 'KH3001', 'HJ0102')).toMatchObject([{ content: '玻璃破损，有划伤风险' }])
})

// The trailing names are what must be tapped to reach the items: a community and then its month in
// the first row, only the month in the second.
for (const [where, order, score, pointCode, ...way] of [
  ['at a point that is a community of its own', 'GO3005', 4.5, 'KH3003-KD301', '仓基新村一期', '进行中'],
  ['of a month that is over', 'GO3004', 4, null, '已结束'],
] as const) {
  test(`a result ${where} keeps its score and place, and isn't doubled, when its text changes`, async ({ app, page }) => {
    await app.login()
    await app.open(`/pages/workspace/good/detail/index?goodsCode=${order}`)
    await app.tap('开始服务')
    await app.tap('确定')
    for (const name of way) await app.top.getByText(name).first().click()
    await walk(app, '秩序维护', '门岗')
    await result(app, '访客登记').click()
    await app.top.getByLabel('问题描述').fill('夜间无登记')
    await app.tap('提交')
    await expect(page.getByText('修改成功')).toBeVisible()
    const [sent] = await app.requests(enter)
    // Only the text was edited, so the score must go out as it was, 4.5 or 4. The pattern /./
    // needs at least one character, so an empty or absent handleCode fails.
    expect(sent!.body).toMatchObject({ handleCode: expect.stringMatching(/./), scoreValue: score, pointCode, content: '夜间无登记' })
  })
}

for (const state of ['已结束', '未开始']) {
  test(`in a month that is ${state} the user reads once where new results are recorded`, async ({ app, page }) => {
    await app.login()
    await start(app, 'GO3003', state)
    await expect(app.top.getByText('秩序维护')).toBeVisible()
    // Read once the items are visible, so it is the title of the opened month. The dialog must
    // name that month together with its state.
    const month = (await app.title.textContent())!
    const question = page.getByText('新的查验结果将计入当前周期，是否继续？')
    await app.top.getByText('电梯').click()
    await expect(page.getByRole('dialog')).toContainText(month + state)
    await page.getByRole('dialog').getByText('取消').click()
    // Cancelling keeps the user on the page and doesn't count as having read the notice: it
    // appears again below, at the next attempt to record something.
    await expect(question).toHaveCount(0)
    await expect(app.title).toHaveText(month)

    await walk(app, '秩序维护', '门岗', '着装与礼仪')
    await app.tap('添加查验结果')
    await expect(question).toBeVisible()
    // The last button agrees. From here on the notice must stay away, so 房屋 below has to open its
    // page directly.
    await page.getByRole('dialog').getByRole('button').last().click()
    await expect(app.top.getByLabel('问题描述')).toBeVisible()
    // Goes back until the month's title appears, so the number of levels and pages in between
    // doesn't matter.
    while ((await app.title.textContent()) !== month) await app.pressBack()
    await app.top.getByText('房屋').click()
    await expect.poll(() => app.route()).toBe('pages/workspace/eval/pat/house/addrBasicPage')
  })
}

test('lifts of an assessment offer its verdicts; without the reference points the assessment closes', async ({ app, page }) => {
  await app.login()
  await start(app, 'GO3003')
  await app.top.getByText('电梯').click()
  await expect.poll(() => app.route()).toBe('pages/workspace/eval/pat/lift/addrSelectPage')
  const keys = [
    'evalCurrentProjectAssignType',
    'evalCurrentProjectEvalType',
    'evalCurrentProjectSelectItemDataType',
    'evalTopAssignDataCode',
  ]
  // `Promise.all` keeps the order of the keys, so 'DT' belongs to evalTopAssignDataCode. The
  // values must be in place by the time the lift page is open.
  expect(await Promise.all(keys.map((key) => app.stored(key)))).toEqual([1, 20, 1, 'DT'])

  await app.pressBack()
  await app.pressBack()
  // Arranged after the first visit succeeded, so only the next entry into the month fails. The two
  // dots in the pattern below accept any two characters.
  await app.next({ path: '/eval/assign/point/selected/tree', status: 503 })
  await app.top.getByText('进行中').click()
  await expect(page.getByText(/^获取..参照物失败，请尝试重新进入$/)).toBeVisible()
  await expect.poll(() => app.route()).toBe('pages/workspace/eval/pat/gov/cycleSelectPage')
})

test('a project never shows the verdict buttons of another project', async ({ app, page }) => {
  await app.login()
  await start(app, 'GO3006')
  await walk(app, '秩序维护', '门岗', '着装与礼仪')
  await app.tap('添加查验结果')
  await expect(app.top.getByText('较差，立即整改')).toBeVisible()

  // The small screen applies to the rest of the test, not only to the check on the next line.
  await page.setViewportSize({ width: 360, height: 640 })
  expect(await inTheHand(app)).toEqual([])
  await app.top.getByText('请选择类型').click()
  await page.getByText('公区结构').click()
  await app.tap('确定')
  await app.top.getByText('请选择参照物').click()
  await page.getByText('小区东门').click()
  await expect(app.title).toHaveText('小区东门')

  // The verdicts of GO3006 have been loaded by now. When those of GO3003 fail to load, buttons
  // kept from the first project would show up.
  await app.next({ path: '/eval/button/assign', status: 503, times: 2 })
  await start(app, 'GO3003')
  await walk(app, '秩序维护', '门岗', '着装与礼仪')
  await app.tap('添加查验结果')
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  // Checked after the reload button is visible; on a page that is still loading, the absence of
  // the text would prove nothing.
  await expect(app.top.getByText('较差，立即整改')).toHaveCount(0)
  await app.tap('重新加载')
  await app.tap('合格')
  await expect(page.getByText('您尚未提交图片/填写问题描述，是否确认提交？')).toBeVisible()
})

test('a point that moves to the end after its score hides no other point of the list', async ({ app }) => {
  await app.login()
  await app.open(`${places}?itemid=6&code=KH3003&title=街道考核`)
  const points = app.top.locator('.result-card')
  await app.tap('按得分排序')
  await expect(points.first()).toContainText('长乐苑')
  await points.first().click()
  await expect(app.top.getByText('进行中')).toBeVisible()
  const { pointCode } = await app.stored('evalGovCurrentPoint')
  const inspector = await colleagueOf(app, '13800000001')
  // The high score moves the opened point from the start of the list to its end, so all the others
  // move up by one place while the list is only partly loaded.
  await inspector.post(enter, { assignCode: 'KH3003', assignDataCode: 'ZX0103', pointCode, scoreValue: 99, content: '' })
  await app.pressBack()
  await points.last().scrollIntoViewIfNeeded()
  await expect(points).toHaveCount(35)
  const names = await points.getByRole('heading').allTextContents()
  // If pages were simply appended after the move, the point that slipped across a page border
  // would be skipped and the moved one could appear twice. A repeated name makes the set shorter:
  // 35 names with one double give 34.
  expect(names).toEqual([...new Set(names)])
})

for (const [what, address, path, first] of [
  ['points', `${places}?code=KH3003&title=街道考核`, '/eval/app/point/serviceaccess/layer/list', '长乐苑'],
  ['cycles', cycles, '/eval/app/point/timecycle/list', '进行中'],
  ['projects', '/pages/workspace/eval/manage/index', '/eval/assign/list', '项目服务'],
]) {
  test(`the list of ${what} loads again when the user returns`, async ({ app }) => {
    await app.login()
    await app.open(address!)
    const list = await app.route()
    await app.top.getByText(first!).first().click()
    await expect.poll(() => app.route()).not.toBe(list)
    // Requests still running could use up the answer prepared next, and the list would then get
    // its usual data on return.
    await app.allLoaded()
    // The prepared answer is empty, so the empty text can appear only if the list is requested
    // again. Cycles come as a bare array, the other two lists within an object that has a page
    // count.
    await app.next({ path: path!, body: { code: '0000', data: what === 'cycles' ? [] : { data: [], totalPage: 1 } } })
    await app.pressBack()
    await expect(app.top.getByText(/^(暂无数据|项目列表为空)$/)).toBeVisible()
  })
}

test('places are sorted by score, and the arrow, the back key and a swipe lead one level up', async ({ app }) => {
  await app.login()
  await app.open('/pages/workspace/eval/pat/modules/evalGovInit?itemid=6&code=KH3003&title=街道考核')
  await expect(app.top.getByText('湖墅街道')).toBeVisible()
  await app.tap('按得分排序')
  await app.tap('得分从低到高')
  await expect(app.top.getByRole('heading', { level: 2 }).first()).toHaveText('大关街道')
  // Each way is used twice per round, from the community to the street and from there to the top.
  // Every round must end at the top, because the next walk starts there.
  for (const up of [() => app.swipe(200), () => app.pressBack(), () => app.tap('返回')]) {
    await walk(app, '湖墅街道', '仓基新村社区')
    await up()
    await expect(app.title).toHaveText('湖墅街道')
    await expect(app.top.getByText('霞湾社区')).toBeVisible()
    await up()
    await expect(app.title).toHaveText('街道考核')
  }
  await app.pressBack()
  // A single page is left, so the levels visited in three rounds have left no pages behind.
  expect(await app.pages()).toHaveLength(1)
})
