/*
 * Fills in ballots on behalf of voters, pairs the printer for their receipts and manages the
 * numbers from which calls are made. The tests act through the page and then compare the requests
 * that the backend received, above all those at `castPath`, whose count shows whether a ballot was
 * sent twice. `app.next` prepares failures and lost responses, and has to run before the step that
 * triggers the request. `window.phone` plays the device: its scanner, its kind and the answers of
 * its printer plugin.
 */
import { habits } from './habits'
import { type App, expect, test } from './support'

const castPath = '/vote/party/userVoiceOffLineVote.do'
const codePath = '/vote/base/getRandOffLineCode.do'
/**
 * `phoneNum` holds a mobile and a landline number, separated by a slash. The first test expects
 * the text message to go to the mobile number alone.
 */
const entry =
  '/pages/workspace/vote/result/vote/vote?subjectCode=VS1001&subjectInsId=1001&voterId=8103&title=傅清和&phoneNum=13800007712/0571-88000268'

const question = (app: App, name: string) => app.top.locator('.vote-question').filter({ hasText: name })
/**
 * The exact name matters, because Playwright otherwise also accepts buttons that merely contain
 * the text.
 */
const say = (app: App, name: string, text: string) => question(app, name).getByRole('button', { name: text, exact: true })

/** Answers each question with a valid choice. */
async function fillIn(app: App) {
  // `first()` picks one of several buttons with this name; without it Playwright would refuse an
  // ambiguous click.
  await say(app, '选聘物业服务企业', '赞同').first().click()
  await say(app, '专项维修资金', '赞同').click()
  await say(app, '业主委员会委员', '从多').click()
}

test('a ballot is checked, submitted once under a typed code, and assigned to its voter', async ({ app, page }) => {
  await app.login()
  await app.open(entry)
  await say(app, '选聘物业服务企业', '赞同').first().click()
  // Without `first()` this click needs exactly one button named '赞同' to be left in the question.
  // It would be a second vote in favour, which is refused right at the click.
  await say(app, '选聘物业服务企业', '赞同').click()
  await expect(page.getByText('该议题您最多能投1票赞同票！')).toBeVisible()
  // The first '赞同' of this question applies to all of its candidates, so one click exceeds the
  // maximum. Here the limit is checked when the ballot is submitted, not at the click.
  await say(app, '业主委员会委员', '赞同').first().click()
  await app.tap('提交')
  await expect(app.top.getByText('《选举第四届业主委员会委员》超过了最大赞同数，请修改')).toBeVisible()
  await app.tap('知道了')
  await say(app, '业主委员会委员', '从多').click()
  await app.tap('提交')
  await expect(app.top.getByText(/必须全部作出表态，请修改/)).toBeVisible()
  await app.tap('返回修改')
  // Answers the last open question. Its missing answer caused the refusal above.
  await say(app, '专项维修资金', '赞同').click()

  await app.top.getByText('发送投票码短信').click()
  await app.tap('提交')
  // The page has a button with the same name, so the locator is limited to the dialog. A locator
  // is evaluated at each use and can therefore be defined once for several attempts.
  const submit = app.top.getByRole('dialog').getByRole('button', { name: '提交', exact: true })
  await submit.click()
  await expect(page.getByText('请先输入投票码')).toBeVisible()
  // Sets what the simulated scanner will read. The server already counts this code as used, so the
  // next attempt must fail.
  await page.evaluate(() => void (window.phone.scan = 'K20317'))
  await app.tap('扫码')
  await expect(app.top.getByPlaceholder('请输入投票码')).toHaveValue('K20317')
  await submit.click()
  await expect(page.getByText('投票码K20317已被使用')).toBeVisible()
  await app.top.getByPlaceholder('请输入投票码').fill('C70001')
  // The second click of the pair must not cast the ballot again; the single element expected in
  // `cast` proves it.
  await submit.dblclick()
  await expect(page.getByText('录入成功')).toBeVisible()
  await expect.poll(() => app.route()).toBe('pages/main/tabbar/index/index')

  const cast = await app.requests(castPath)
  // The array must have exactly one element, so the attempts with no code and with the used code
  // K20317 sent nothing to this path.
  expect(cast.map(({ body }) => body)).toMatchObject([
    { subjectId: '1001', voterId: '8103', voteCode: 'C70001', voteChannel: 2, attachment: 'APP', voiceUrl: '' },
  ])
  // `userVoteInfos` is a JSON string within the body. Index 1 is the question answered with '从多'.
  // An empty object matches any choice, so this checks that there are four choices and that the
  // first has status 4.
  expect(JSON.parse(String(cast[0].body.userVoteInfos))[1]).toMatchObject({
    corporalWish: 2,
    chioceLst: [{ choiceStatus: 4 }, {}, {}, {}],
  })
  // Polls, because the text message may be requested after the success has been shown.
  await expect
    .poll(async () => (await app.requests('/ballot/voter/code/send')).map(({ body }) => body))
    .toMatchObject([{ billId: '13800007712', voteCode: 'C70001' }])
  await app.open('/pages/workspace/vote/result/detail/detail?id=1001&voterId=8103&voterInfo=傅清和')
  await expect(app.card('C70001(上门)')).toContainText('1、杭州和润物业服务有限公司赞同')
})

test("an owner's card gets its code from the server; without a code nothing is sent", async ({ app, page }) => {
  await app.login()
  await app.open(entry)
  await fillIn(app)
  // Both answers without a code are needed: one for the choice of the tab, one for the opening of
  // the dialog.
  await app.next({ path: codePath, times: 2, body: { code: '0000', data: null } })
  await app.top.getByRole('tab', { name: '业主卡' }).click()
  await expect(page.getByText('获取投票码失败')).toBeVisible()
  await app.tap('提交')
  const dialog = app.top.getByRole('dialog')
  await expect(dialog.getByText('自动生成')).toHaveAttribute('aria-pressed', 'true')
  // Waits until both prepared answers are used up. Otherwise the click below could still receive
  // an empty one and show no code.
  await expect.poll(() => app.requests(codePath)).toHaveLength(2)
  // With no code yet, this click only fetches one. The ballot is sent by the next click, once the
  // user has seen the code.
  await dialog.getByRole('button', { name: '提交', exact: true }).click()
  await expect(dialog.getByText(/^[A-Z]\d{5}$/)).toBeVisible()
  expect(await app.requests(castPath)).toEqual([])
  await dialog.getByRole('button', { name: '提交', exact: true }).click()
  await expect(page.getByText('录入成功')).toBeVisible()
  // Channel 5 belongs to the owner's card, while the typed code in the test above went out with
  // channel 2.
  expect((await app.requests(castPath)).map(({ body }) => body)).toMatchObject([
    { voteChannel: 5, voteCode: expect.stringMatching(/^[A-Z]\d{5}$/) },
  ])

  // The next ballot of this vote starts with the channel that the user chose last.
  await app.open(entry)
  await expect(app.top.getByRole('tab', { name: '业主卡' })).toHaveAttribute('aria-selected', 'true')
})

test("a ballot that failed to load can't be submitted, and a ballot corrected after a lost response replaces the first", async ({
  app,
  page,
}) => {
  await app.login()
  await app.next({ path: '/vote/base/getActivityData.do', status: 500 })
  await app.open(entry)
  await expect(app.top.getByText('重新加载')).toBeVisible()
  // A ballot submitted without its questions would be incomplete, so the button must be missing
  // until the reload succeeds.
  await expect(app.top.getByText('提交')).toHaveCount(0)
  await app.tap('重新加载')
  await fillIn(app)
  await app.tap('提交')
  await app.top.getByPlaceholder('请输入投票码').fill('c70002')
  // The request gets through, but its response is lost, so the app can't tell whether the ballot
  // was stored.
  await app.next({ path: castPath, drop: true })
  // The voter's result, which could settle that question, can't be loaded either. With both
  // attempts failing, the user sees the network error.
  await app.next({ path: '/vote/party/getVoterVoteResult.do', status: 500, times: 2 })
  const submit = app.top.getByRole('dialog').getByRole('button', { name: '提交', exact: true })
  await submit.click()
  await expect(page.getByText(/网络异常/)).toBeVisible()
  await app.top.getByRole('dialog').getByRole('button', { name: '取消' }).click()
  await expect(app.top.getByRole('dialog')).toHaveCount(0)
  await say(app, '专项维修资金', '反对').click()
  await app.tap('提交')
  await app.top.getByPlaceholder('请输入投票码').fill('C70003')
  await submit.click()
  await expect(page.getByText('录入成功')).toBeVisible()
  // The corrected ballot differs from the first, so it has to be sent, too. The checks below show
  // that the server kept just the second one.
  expect(await app.requests(castPath)).toHaveLength(2)
  await app.open('/pages/workspace/vote/result/detail/detail?id=1001&voterId=8103&voterInfo=傅清和')
  await expect(app.card('C70003(上门)')).toContainText('反对')
  await expect(app.card('C70002(上门)')).toHaveCount(0)
})

test('a ballot with a code from the server is stored once, though each attempt gets a new code', async ({ app, page }) => {
  await app.login()
  await app.open(entry)
  await fillIn(app)
  await app.top.getByRole('tab', { name: '业主卡' }).click()
  const dialog = app.top.getByRole('dialog')
  // Submits through the dialog. It first waits until an earlier dialog is gone, and then until the
  // code is displayed, because a click before that would fetch a code instead of casting the
  // ballot.
  const submit = async () => {
    await expect(dialog).toHaveCount(0)
    await app.tap('提交')
    await expect(dialog.getByText(/^[A-Z]\d{5}$/)).toBeVisible()
    await dialog.getByRole('button', { name: '提交', exact: true }).click()
  }
  await app.next({ path: castPath, drop: true })
  await app.next({ path: '/vote/party/getVoterVoteResult.do', status: 500, times: 2 })
  await submit()
  await expect(page.getByText(/网络异常/)).toBeVisible()
  await app.top.getByRole('dialog').getByRole('button', { name: '取消' }).click()
  await submit()
  await expect(page.getByText('录入成功')).toBeVisible()
  // The choices are unchanged, so the second attempt must recognise the stored ballot and report
  // success without sending it again, although the dialog showed a new code. In the test above, a
  // changed answer led to two requests.
  expect(await app.requests(castPath)).toHaveLength(1)
})

const pairing = '/pages/workspace/devices/bluetooth/list'
/**
 * The value is stored as JSON, so the tests read and write the address with its quotation marks.
 */
const printerKey = 'corvane-device:HMA300-bluetoothAddress'
const savedPrinter = (app: App) => app.page.evaluate((key) => localStorage.getItem(key), printerKey)
const ofPrinter = async (app: App, operation: string) => (await app.asked('Vexa-Print')).filter((call) => call.operation === operation)

test('a printer is paired on a terminal, then prints the receipts of a ballot', async ({ app, page }) => {
  await app.login()
  await page.evaluate(() => void Object.assign(window.phone, { kind: 'pda' }))
  // The ballot takes the house from this entry, so it must exist before the page opens. It returns
  // as `voterHouseId` in the request and as `houseName` on the receipt.
  await page.evaluate(() => localStorage.setItem('corvane:voterBaseInfo', JSON.stringify({ houseId: 77, addrName: '1幢1单元101室' })))
  await app.open('/tests/pages/components/phoneBallot')
  await say(app, '业主委员会委员', '反对').first().click()
  // The first '反对' rejected all candidates. `nth(1)` skips the '赞同' for the whole question and
  // approves the first candidate, so the receipt must show one approval followed by rejections.
  await say(app, '业主委员会委员', '赞同').nth(1).click()
  await app.tap('提交')
  await app.top.getByRole('dialog').getByRole('button', { name: '提交', exact: true }).click()
  await app.tap('打印存根联')
  await expect(page.getByText('请先连接打印机')).toBeVisible()

  await app.tap('蓝牙未连接')
  await app.top.getByRole('button', { name: 'HMA300-0977' }).click()
  await expect.poll(() => savedPrinter(app)).toBe('"00:15:83:09:77:B2"')
  await app.pressBack()
  await expect(app.top.getByText('蓝牙已连接')).toBeVisible()
  await app.tap('打印存根联')
  await expect(page.getByText('打印成功')).toBeVisible()

  // The server made up the code, so the receipt is compared with the code in this request instead
  // of a fixed one.
  const [{ body }] = await app.requests(castPath)
  expect(body).toMatchObject({ voterHouseId: 77 })
  const [printed] = await ofPrinter(app, 'startPrintContent')
  expect(printed!.data).toMatchObject({
    bluetoothAddress: '00:15:83:09:77:B2',
    data: { houseName: '1幢1单元101室', voteCode: body.voteCode },
  })
  const { kindLst } = (printed!.data as { data: { kindLst: { voteLst: { choiceLst: object[] }[] }[] } }).data
  // A reverse selection: all candidates are rejected, except one.
  expect(kindLst[0].voteLst[1].choiceLst.slice(0, 3)).toMatchObject([{ isAgree: true }, { isDisagree: true }, { isDisagree: true }])
})

test('the saved printer connects by itself; a failed printer is forgotten; the search ends when the page closes', async ({ app, page }) => {
  await app.login()
  await app.open(pairing)
  // A phone can't use a printer, so the page closes.
  await expect.poll(() => app.route()).toBe('pages/main/tabbar/index/index')

  await page.evaluate(() => void Object.assign(window.phone, { kind: 'pda' }))
  // Saves the printer before the page opens, because the page connects to it without a tap.
  await page.evaluate((key) => localStorage.setItem(key, '"00:15:83:04:21:A0"'), printerKey)
  await app.open(pairing)
  // The first card lists the known printer. The other one turns up through the search, so the test
  // waits for it separately.
  const known = app.top.locator('.card').first().getByRole('button', { name: 'HMA300-0421' })
  await expect(known).toContainText('已连接')
  await expect(app.top.getByRole('button', { name: 'HMA300-0977' })).toBeVisible()

  await page.evaluate(() => void (window.phone.answers['Vexa-Print.connectDevice'] = { result: '-1' }))
  await app.top.getByRole('button', { name: 'HMA300-0977' }).click()
  await expect(page.getByText('连接蓝牙失败')).toBeVisible()
  // `getItem` returns `null` only for a missing key, so the entry has to be removed, not emptied.
  expect(await savedPrinter(app)).toBeNull()

  // Earlier steps may have cancelled searches already, so only the difference counts: leaving the
  // page must add exactly one.
  const cancelled = (await ofPrinter(app, 'cancelDiscoveryDevices')).length
  await app.tap('搜索设备')
  await app.pressBack()
  await expect.poll(async () => (await ofPrinter(app, 'cancelDiscoveryDevices')).length).toBe(cancelled + 1)
})

test('each search for printers lasts half a minute, also after a search that ended early', async ({ app, page }) => {
  // Playwright's clock has to replace the timers before the page sets them; otherwise `runFor`
  // wouldn't move them.
  await page.clock.install()
  await app.login()
  await page.evaluate(() => void Object.assign(window.phone, { kind: 'pda', answers: { 'Vexa-Print.connectDevice': { result: '-1' } } }))
  await app.open(pairing)
  const searches = app.top.locator('.van-loading')
  await page.clock.runFor(20_000)
  // The failing connection ends the first search after 20 of its 30 seconds.
  await app.top.locator('.card').first().getByRole('button', { name: 'HMA300-0421' }).click()
  await expect(searches).toHaveCount(0)
  await app.tap('搜索设备')
  await expect(searches).toBeVisible()
  // If the timer of the first search were still running, it would fire 10 seconds into this second
  // search. After 20 seconds the search must still be visible.
  await page.clock.runFor(20_000)
  await expect(searches).toBeVisible()
  // Brings the second search to 31 seconds, just past its limit.
  await page.clock.runFor(11_000)
  await expect(searches).toHaveCount(0)
  // One cancellation for each search: the first through the tap on a printer, the second through
  // the timer.
  expect(await ofPrinter(app, 'cancelDiscoveryDevices')).toHaveLength(2)
})

const callersFolder = '/pages/workspace/voice/setting'
const callers = `${callersFolder}/index`

/**
 * Requests a code for the number and enters it. The countdown appears once the request went
 * through, and only then does the backend have a code for `smsCode` to return.
 */
async function bindNumber(app: App, number: string) {
  await app.top.getByLabel('手机号码').fill(number)
  await app.tap('获取验证码')
  await expect(app.top.getByText(/秒重新获取/)).toBeVisible()
  await app.top.getByLabel('验证码').fill(await app.smsCode(number))
  await app.tap('确定')
}

test('a caller number is added with its code and chosen for calls, and the previous number removed', async ({ app, page }) => {
  await app.login()
  await app.open(callers)
  await expect(app.top.getByLabel('当前号码')).toBeVisible()
  expect(await app.stored('voice_syh_caller')).toBe('13800000001')
  await app.tap('添加号码')
  await app.top.getByLabel('手机号码').fill('13912345678')
  // A code that was never requested must be refused with a hint, whatever its digits are.
  await app.top.getByLabel('验证码').fill('123456')
  await app.tap('确定')
  await expect(page.getByText('请先获取短信验证码')).toBeVisible()
  await bindNumber(app, '13912345678')
  await expect(page.getByText('添加成功')).toBeVisible()
  await expect(app.top.getByLabel('手机号码')).toHaveValue('')

  await app.pressBack()
  await app.tap('切换13912345678')
  expect(await app.stored('voice_syh_caller')).toBe('13912345678')
  // The other number was chosen before, so the one removed here is no longer in use for calls.
  await app.tap('解绑13800000001')
  await expect(app.top.getByText('是否解绑13800000001?')).toBeVisible()
  await app.tap('确定')
  await expect(app.top.getByText('13800000001', { exact: true })).toHaveCount(0)
  await expect(app.top.getByText('13912345678', { exact: true })).toBeVisible()
})

// Each entry of `loads` names a page, the path it loads from and a text that proves the data has
// arrived. The entry in `changes` describes a change by how it is made and how its success shows.
habits('phone ballots', {
  pages: [entry, callers, `${callersFolder}/bindSyhCaller`],
  loads: [
    [entry, '/vote/base/getActivityData.do', /选聘物业服务企业/],
    [callers, '/cs/oper/caller/get', '13800000001'],
  ],
  changes: {
    'a number to call from': {
      below: callers,
      path: '/cs/oper/caller/add',
      async make(app) {
        await app.tap('添加号码')
        await bindNumber(app, '13912345678')
      },
      shows: (app) => expect(app.top.getByText('13912345678', { exact: true })).toBeVisible(),
    },
  },
})
