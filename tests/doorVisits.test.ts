/*
 * Checks how a visit to a house is recorded: the form with its code, remark, photo and return
 * visit, the page of earlier visits, and the filming on terminals. Most tests go from the list to
 * the visits of one house and on to the form, then compare the page with the bodies that reached
 * the save address. Held, dropped or refused responses show that the form waits for what it needs,
 * keeps its entries and sends a visit once. The last tests cover where a visit is offered and how
 * the office handles recordings of calls.
 */
import { inTheHand } from './inTheHand'
import { type App, expect, test } from './support'

const houses = '/pages/workspace/vote/offline/index?code=VS1201'
const records = '/pages/workspace/vote/offline/visit/record'
const save = '/poll/visit/goHouse/save'

const houseCard = (app: App, house: string) => app.top.locator('.card').filter({ hasText: house })

/**
 * Goes through the list as a user would, so the page of visits has the list below it. Waiting for
 * the title ensures that later taps hit the new page, since both pages have a `拜访记录`.
 */
async function openVisits(app: App, house: string) {
  await app.open(houses)
  await houseCard(app, house).getByRole('button', { name: '拜访记录' }).click()
  await expect(app.title).toHaveText('拜访记录')
}

async function addPhoto(app: App) {
  // The listener must be there before the tap that opens the chooser. The path is relative to the
  // directory in which the tests are run.
  app.page.once('filechooser', (chooser) => chooser.setFiles('public/static/images/photos/vote-success.png'))
  await app.tap('添加照片')
  await app.top.getByText('从相册选择').click()
}

test('a visit is recorded at the door, with its code, photo and return visit', async ({ app, page }) => {
  await app.login()
  await openVisits(app, '1幢1单元102室')
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  await app.tap('更新拜访记录')
  await expect(app.title).toHaveText('更新拜访记录')
  // Waits for the rule that says whether a visit needs a code.
  await app.allLoaded()

  // This result needs a code, so sending without one only shows a message.
  await app.tap('已领已投')
  await app.tap('确定更新')
  await expect(page.getByText('请输入投票码')).toBeVisible()
  const code = app.top.getByRole('textbox', { name: '投票码' })
  // The form trims the scanned code but keeps its lower case; the saved body below holds `k9001`
  // as well.
  await page.evaluate(() => (window.phone.scan = ' k9001 '))
  await app.tap('点击扫码')
  await expect(code).toHaveValue('k9001')
  // A scan that yields nothing shows a message and mustn't clear the code that is already there.
  await page.evaluate(() => (window.phone.scan = ''))
  await app.tap('点击扫码')
  await expect(page.getByText('扫码失败')).toBeVisible()
  await expect(code).toHaveValue('k9001')

  // The typed remark itself contains `出租`. Tapping that tag a second time removes the tag, and
  // mustn't cut the same characters out of the typed text. What remains is the text and the other
  // tag, joined by a semicolon.
  await app.top.getByLabel('拜访备注').fill('已出租给亲戚')
  await app.tap('出租')
  await app.tap('周末在家')
  await app.tap('出租')
  await expect(app.top.getByLabel('拜访备注')).toHaveValue('已出租给亲戚;周末在家')

  await app.tap('预约回访')
  await app.top.getByRole('switch', { name: '需要回访' }).click()
  await app.top.getByLabel('预约内容').fill('补签授权委托书')
  await app.tap('保存')
  // The return visit could be saved without a time, but the visit can't be sent until a time is
  // chosen.
  await app.tap('确定更新')
  await expect(page.getByText('请选择预约回访时间')).toBeVisible()
  await app.tap('预约回访')
  await app.top.getByText('请选择回访时间').click()
  await app.tap('确认')
  await app.tap('保存')

  // The form sends nothing while the photo is uploaded, and keeps all entries after a refusal.
  await app.next({ path: '/oss/upload', hold: true })
  await addPhoto(app)
  await expect(app.top.getByText('上传中')).toBeVisible()
  // This tap comes while the upload is held, so it mustn't reach the server with a visit whose
  // photo isn't stored yet.
  await app.tap('确定更新')
  expect(await app.requests(save)).toHaveLength(0)
  await app.release()
  await expect(app.top.getByText('上传中')).toBeHidden()
  // The server answers, but with a refusal. Its message is shown, and the next attempt sends the
  // same entries.
  await app.next({ path: save, code: '2001', msg: '服务繁忙' })
  await app.tap('确定更新')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  // The second click of the double click mustn't send another visit. The two bodies counted below
  // are the refused one and the accepted one.
  await app.top.getByRole('button', { name: '确定更新' }).dblclick()
  await expect(page.getByText('提交成功')).toBeVisible()

  await expect(app.top.getByText('上门拜访-已领已投')).toBeVisible()
  await expect(app.top.getByText('已出租给亲戚;周末在家')).toBeVisible()
  const sent = (await app.requests(save)).map(({ body }) => body)
  expect(sent).toHaveLength(2)
  // `tagList` holds only the tag that is still chosen, and `visitImage` the address under which
  // the upload was stored.
  expect(sent[1]).toMatchObject({
    visitResult: 100,
    joinCode: 'k9001',
    basisFlag: false,
    visitImage: [expect.stringContaining('/3031/vote/VS1201/visitImages/')],
    tagList: [{ text: '周末在家' }],
    appointFlag: true,
    appointType: 2,
    appointContent: '补签授权委托书',
  })
  await app.pressBack()
  await expect(houseCard(app, '1幢1单元102室')).toContainText('已领已投')
})

test('a visit whose response got lost is sent once', async ({ app, page }) => {
  await app.login()
  await openVisits(app, '1幢1单元102室')
  await app.tap('更新拜访记录')
  await app.tap('非自住')
  // The server stores the visit and the response is dropped. The app has to find out that the
  // visit exists instead of sending it again, so one entry appears.
  await app.next({ path: save, drop: true })
  await app.tap('确定更新')
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(app.top.getByText('上门拜访-非自住')).toHaveCount(1)
})

test('a visit waits for the tags noted before and for the rule about codes', async ({ app, page }) => {
  const enter = () => app.tap('确定更新')
  await app.login()
  await openVisits(app, '1幢1单元102室')
  await app.tap('更新拜访记录')
  // This first visit leaves a tag on the house, which the next form has to load before it can
  // send.
  await app.tap('周末在家')
  await app.tap('非自住')
  await enter()
  await expect(app.top.getByText('上门拜访-非自住')).toBeVisible()

  await app.next({ path: '/poll/elector/house/tag/list', hold: true })
  await app.tap('更新拜访记录')
  await app.tap('没找到业主')
  // The tap is remembered behind the busy layer. The count of 1 is the first visit; the second
  // goes out by itself once the tags arrive.
  await enter()
  await expect(app.top.locator('.busy-layer--mask')).toBeVisible()
  expect(await app.requests(save)).toHaveLength(1)
  await app.release()
  await expect(app.top.getByText('上门拜访-没找到业主')).toBeVisible()
  // The tag wasn't tapped in this form. It comes from the earlier visit, and sending without
  // waiting would have lost it.
  expect((await app.requests(save))[1].body).toMatchObject({ visitRemark: '周末在家', tagList: [{ text: '周末在家' }] })

  // The rule about codes fails to load at first. The tap loads the rule again, and the form asks for a code.
  await app.next({ path: '/order/content/config/advanced/offline/byactivitycode/get', drop: true })
  await app.tap('更新拜访记录')
  await enter()
  await expect(page.getByText('请输入投票码')).toBeVisible()
  // Both requests are from the visits above. The attempt without a code has sent nothing.
  expect(await app.requests(save)).toHaveLength(2)
})

test('a visit is sent although the user goes back while it waits for the tags', async ({ app }) => {
  await app.login()
  await openVisits(app, '1幢1单元102室')
  await app.next({ path: '/poll/elector/house/tag/list', hold: true })
  await app.tap('更新拜访记录')
  await app.tap('非自住')
  await app.tap('确定更新')
  // Leaves the form while its visit is still waiting for the tags. Nothing in this test releases
  // the held request.
  await app.pressBack()
  await expect(app.top.getByText('上门拜访-非自住')).toBeVisible()
  // The start page, the list and the visits remain. The form is already gone when the visit
  // succeeds, so the success mustn't close one page more.
  expect(await app.pages()).toHaveLength(3)
})

test('a terminal films the visit until the page closes, and reads codes with its scan keys', async ({ app, page }) => {
  await app.login()
  await page.evaluate(() => {
    Object.assign(window.phone, { kind: 'pda' })
    // With a connected printer, the list doesn't ask for a printer.
    localStorage.setItem('corvane-device:HMA300-bluetoothAddress', '"00:15:83:04:21:A0"')
  })
  await openVisits(app, '1幢1单元201室')
  // A scan on a page of the house leaves the list's search alone, and fills in the house's own code.
  const scan = (code: string) =>
    page.evaluate((text) => {
      // The text is passed in as an argument because the callback runs in the browser, where the
      // test's variables don't exist.
      window.phone.scan = text
      window.phone.pressKey(134)
    }, code)
  // Scanned on the page of visits, before the form exists. The form opened later must start with
  // this code.
  await scan('k10322')
  const operations = async () => (await app.asked('Vexa-Camera')).map(({ operation }) => operation)
  await app.tap('更新拜访记录')
  // Closing the question without an answer opens neither the form nor the camera.
  await expect(app.top.getByText('是否开启录像？')).toBeVisible()
  await app.pressBack()
  await expect(app.title).toHaveText('拜访记录')
  await app.tap('更新拜访记录')
  await app.tap('开启')
  // The label includes the running time, so this waits until the recording has counted two
  // seconds.
  await expect(app.top.getByRole('button', { name: '关闭录像 00:02' })).toBeVisible()
  expect((await app.asked('Vexa-Camera'))[0]).toMatchObject({ operation: 'open', data: { communityId: 3031, addrName: '1幢1单元201室' } })

  const code = app.top.getByRole('textbox', { name: '投票码' })
  // The scanned `k10322` appears in upper case, as the house's own code. The single request for
  // houses proves that the list below didn't start a search with it.
  await expect(code).toHaveValue('K10322')
  expect(await app.requests('/poll/visit/house/page')).toHaveLength(1)
  // While the form is open, a scan replaces the code in its field.
  await scan('K9002')
  await expect(code).toHaveValue('K9002')

  await app.top.getByRole('button', { name: '关闭录像' }).click()
  await expect(app.top.getByText('是否关闭录像？')).toBeVisible()
  await app.tap('取消')
  // Lets the camera answer the closing with an error, whose message must still be shown although
  // the page is being left.
  await page.evaluate(() => (window.phone.answers['Vexa-Camera.close'] = { result: '7', message: '存储空间不足' }))
  await app.pressBack()
  await expect(page.getByText('存储空间不足')).toBeVisible()
  // Declining the question sent no `close`. Leaving the page sent exactly one.
  expect(await operations()).toEqual(['open', 'close'])
})

test('for a house that has voted the app asks which vote counts', async ({ app, page }) => {
  await page.setViewportSize({ width: 360, height: 640 })
  await app.login()
  await openVisits(app, '1幢1单元201室')
  await app.tap('更新拜访记录')
  await app.tap('已领已投')
  expect(await inTheHand(app)).toEqual([])
  await app.tap('去投票')
  await expect(app.top.getByText('检测到该业主已存在投票结果，是否以本次投票结果为准？')).toBeVisible()
  // Going back closes the question without an answer and keeps the form open.
  await app.pressBack()
  await expect(app.title).toHaveText('更新拜访记录')
  await app.tap('去投票')
  await app.tap('是')
  // The answer travels to the ballot in its address.
  await expect.poll(() => app.page.url()).toContain('basisFlag=true')

  // The app also asks if the user goes back from the ballot, fills in the code instead and ticks "以此票为准".
  await app.pressBack()
  await app.top.getByText('以此票为准').click()
  await app.top.getByRole('textbox', { name: '投票码' }).fill('K90018')
  await app.tap('确定更新')
  // The tick alone doesn't settle it: the question comes again, and the one saved visit carries
  // the confirmed answer.
  await app.tap('是')
  await expect(page.getByText('提交成功')).toBeVisible()
  expect((await app.requests(save)).map(({ body }) => body.basisFlag)).toEqual([true])
})

test('the record page offers a visit only where a visit is allowed', async ({ app, page }) => {
  await app.login()
  await openVisits(app, '1幢1单元302室')
  await app.tap('更新拜访记录')
  await expect(page.getByText('该选民票权被限制，无法拜访')).toBeVisible()
  // The refusal leaves the user where they were. `slice(1)` removes the leading slash, which
  // `app.route()` doesn't return.
  expect(await app.route()).toBe(records.slice(1))

  await app.open('/pages/workspace/vote/offline/index?code=VS1202')
  await app.top.getByRole('button', { name: '拜访记录' }).first().click()
  await expect(app.title).toHaveText('拜访记录')
  // Waits for an entry first. A count of 0 would also hold on a page that is still loading, and so
  // prove nothing.
  await expect(app.top.getByText('操作员：').first()).toBeVisible()
  await expect(app.top.getByRole('button', { name: '更新拜访记录' })).toHaveCount(0)
})

test('each kind of visit shows its own data, and the office adds the recording of a call', async ({ app, page }) => {
  await app.login()
  await openVisits(app, '1幢2单元201室')
  await app.tap('变更信息')
  await expect(app.top.getByText('变更后姓名:')).toBeVisible()
  await app.pressBack()
  await expect(app.top.getByText('微信昵称：')).toBeVisible()

  // The test doesn't know the server's code for a house. It opens the visits as a canvasser and
  // takes the code from the request that the page has just sent.
  const electorOf = async (house: string) => {
    await openVisits(app, house)
    return (await app.requests('/poll/elector/visit/record')).pop()!.body.electorCode
  }
  // The address is put together after `electorOf` has finished, so the page opened from here is
  // the one on top. It shows the same visits, without the button for a new visit.
  const openFromOffice = async (house: string) =>
    app.open(`${records}?electorCode=${await electorOf(house)}&subjectCode=VS1201&showBtn=false&can=true`)

  // Neither of the two calls needs an upload: one has its recording, and the recording of an automatic call arrives by itself.
  await openFromOffice('1幢2单元201室')
  await expect(app.top.getByText('点击播放')).toHaveCount(1)
  await expect(app.top.getByText('上传录音')).toHaveCount(0)

  await openFromOffice('1幢1单元101室')
  // This call has no recording yet. After the upload the entry can be played without opening the
  // page again.
  page.once('filechooser', (chooser) => chooser.setFiles({ name: '回访.mp3', mimeType: 'audio/mpeg', buffer: Buffer.from('ID3') }))
  await app.tap('上传录音')
  await expect(page.getByText('录音上传成功')).toBeVisible()
  await app.tap('点击播放')
  await expect(app.title).toHaveText('录音播放')
})
