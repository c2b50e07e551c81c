/*
 * Checks voting at the door, from the ballot through signature and sending to the printed
 * receipts. The helpers walk from the list over the visits and the form to the ballot, and the
 * tests compare the bodies that reach the voting address with what the pages show. A vote must
 * reach the server once and for the right house, even if a response is lost, a page is left or
 * another house is opened meanwhile. `basisFlag` carries the user's answer to the question which
 * vote counts when the house already has one.
 */
import { type App, expect, test } from './support'

const folder = 'pages/workspace/vote/offline'
const list = `/${folder}/index?code=VS1201`
const castPath = '/poll/vote/exec/offline'
const tickets = '/poll/elector/join/record/list'
const houseName = '1幢1单元102室'
const whichCounts = '检测到该业主已存在投票结果，是否以本次投票结果为准？'

const houseCard = (app: App) => app.top.locator('.house-card').filter({ hasText: houseName })

/** Opens the ballot of a house from the list, through the visits of the house and the visit form. */
async function openBallot(app: App, onTerminal = false) {
  await houseCard(app).getByRole('button', { name: '拜访记录' }).click()
  await app.tap('更新拜访记录')
  // A terminal asks whether to film the visit before it opens the form. Declining keeps the camera
  // out of these tests.
  if (onTerminal) await app.top.getByText('不开启').click()
  await app.tap('去投票')
}

/**
 * The choices repeat under each topic, so the click is limited to one topic and to the exact text.
 */
const choose = (app: App, choice: string) =>
  app.top.locator('.topic-item').filter({ hasText: '专项维修资金更换' }).getByText(choice, { exact: true }).click()

/**
 * Stops at the page that shows the filled ballot, with nothing sent yet, so that a test can
 * arrange a fault first.
 */
async function confirmBallot(app: App, onTerminal = false) {
  await openBallot(app, onTerminal)
  await choose(app, '赞同')
  await app.tap('下一步')
  await expect(app.title).toHaveText('确定提交')
}

test('a ballot is signed, sent once, and leads back past the visit form to its green house', async ({ app, page }) => {
  await app.login(undefined, `/#${list}`)
  await openBallot(app)
  // Ticked once, for the first ballot. The second ballot is sent with `smsAdvice` as well, so the
  // choice is kept.
  await app.top.getByText('发送投票码短信').click()
  const election = app.top.locator('.topic-item').filter({ hasText: '委员会委员' })
  // Following the majority isn't an approval of a candidate, so the count stays at 0 and the
  // ballot still goes on.
  await election.getByText('从多', { exact: true }).click()
  await expect(app.top.getByText('您当前在议题四，已选择0个赞同票')).toBeVisible()
  await app.tap('下一步')
  await expect(app.top.locator('.filled-ballot li').filter({ hasText: '沈嘉宁' })).toContainText('从多')

  await app.tap('去签名')
  await expect(app.top.getByText('赵梓萱')).toBeVisible()
  await app.sign()
  await app.tap('保存')
  await expect(app.top.getByAltText('签名')).toBeVisible()
  // The double click must result in one vote. The comparison at the end expects exactly two
  // bodies, one for each ballot.
  await app.top.getByRole('button', { name: '确定提交' }).dblclick()
  await expect(page.getByText('提交成功')).toBeVisible()
  // After the vote, "返回修改" leads past the filled ballot.
  await app.tap('返回修改')
  await expect.poll(() => app.route()).toBe(`${folder}/visit/record`)
  await app.top.getByLabel('返回').click()
  await expect(houseCard(app)).toHaveCSS('background-color', 'rgb(204, 245, 199)')

  // A second ballot replaces the first.
  await openBallot(app)
  // The house has a vote now, so the app asks before it opens the ballot. The answer shows as the
  // ticked box.
  await app.top.getByRole('dialog').getByText('是', { exact: true }).click()
  await expect(app.top.getByRole('checkbox')).toBeChecked()
  await app.tap('下一步')
  // Sent without signing. The first ballot's signature isn't carried over, so `signImage` is empty
  // in the second body.
  await app.tap('确定提交')
  await expect.poll(() => app.route()).toBe(`${folder}/visit/record`)
  const sent = await app.requests(castPath)
  expect(sent.map(({ body }) => body)).toMatchObject([
    { smsAdvice: true, basisFlag: false, content: { signImage: expect.stringContaining('/vote/VS1201/signImages/') } },
    { smsAdvice: true, basisFlag: true, content: { signImage: '' } },
  ])
})

test('a vote counts for its own house, though a notification has opened the visit of another house', async ({ app, page }) => {
  await app.login(undefined, `/#${list}`)
  await openBallot(app)
  await choose(app, '赞同')
  // Noted before the other house is opened. The vote at the end has to carry this code, whichever
  // house was looked at last.
  const { custCode } = await app.stored('voterBaseInfo')
  await page.evaluate(() => {
    const payload = { url: '/pages/workspace/vote/offline/index', urlType: 'navigateTo', urlParams: 'code:VS1201' }
    // A tap on this notification opens a second list above the unfinished ballot, so two houses
    // are in work at the same time.
    window.phone.push({ type: 'click', data: { payload } })
  })
  const other = app.top.locator('.house-card').filter({ hasText: '1幢2单元102室' })
  await other.getByRole('button', { name: '拜访记录' }).click()
  await app.tap('更新拜访记录')
  await app.tap('非自住')
  await app.tap('确定更新')
  await expect(app.top.getByText('上门拜访-非自住')).toBeVisible()
  // Goes back page by page until the ballot is on top, however many pages the detour has left
  // open.
  while ((await app.route()) !== `${folder}/vote/vote`) await app.pressBack()

  await app.tap('下一步')
  await app.tap('去签名')
  await expect(app.top.getByText('赵梓萱')).toBeVisible()
  await app.sign()
  await app.tap('保存')
  await app.tap('确定提交')
  await expect(page.getByText('提交成功')).toBeVisible()
  expect((await app.requests(castPath)).map(({ body }) => body.custCode)).toEqual([custCode])
  await expect.poll(() => app.route()).toBe(`${folder}/visit/record`)
  await app.top.getByLabel('返回').click()
  // The list under the ballot was open the whole time. It has to show both results, the vote for
  // its house and the visit that was recorded through the other list.
  await expect(houseCard(app)).toHaveCSS('background-color', 'rgb(204, 245, 199)')
  await expect(other).toContainText('非自住')
})

test("a signature that arrives after its page was left isn't used", async ({ app }) => {
  await app.login(undefined, `/#${list}`)
  await confirmBallot(app)
  await app.tap('去签名')
  await app.sign()
  // Keeps the upload of the signature waiting, so the page can be left between saving and the
  // response.
  await app.next({ path: '/oss/upload', hold: true })
  await app.tap('保存')
  await expect.poll(() => app.requests('/oss/upload')).toHaveLength(1)
  await app.pressBack()
  await app.release()
  // By now the upload has been released. Opening and leaving the signature page again gives a late
  // signature another chance to turn up; the remaining `去签名` shows that none was taken over.
  await app.tap('去签名')
  await app.pressBack()
  await expect(app.top.getByText('去签名')).toBeVisible()
})

/** Loses the response to a vote that the server has stored, and blocks the requests that could tell the outcome. */
async function loseAnswer(app: App) {
  // The server stores the vote, while the app is left without a response.
  await app.next({ path: castPath, drop: true })
  // The first request is the look before the vote, the next requests ask for the outcome.
  await app.next({ path: tickets, wait: 1 })
  // The look before the vote passes, then two questions about the outcome fail. The app can't
  // decide and shows a network error; later requests work again.
  await app.next({ path: tickets, status: 500, times: 2 })
  await app.tap('确定提交')
  await expect(app.page.getByText(/网络异常/)).toBeVisible()
}

test('a vote whose response got lost is found again, and never sent twice', async ({ app, page }) => {
  await app.login(undefined, `/#${list}`)
  await confirmBallot(app)
  await loseAnswer(app)
  // The vote isn't sent again from the reloaded page either.
  await app.tap('返回修改')
  await app.tap('下一步')
  await expect(app.title).toHaveText('确定提交')
  // The reload discards what the page held in memory, so the app must still know from elsewhere
  // that a vote with an unknown outcome exists.
  await page.reload()
  await app.tap('确定提交')
  await expect(page.getByText('提交成功')).toBeVisible()
  // After another reload the page shows the stored ballot and no longer offers to send it. Just
  // one vote has reached the server in spite of two taps.
  await page.reload()
  await expect(app.top.locator('.filled-ballot')).toContainText('赞同')
  await expect(app.top.getByRole('button', { name: '确定提交' })).toHaveCount(0)
  expect(await app.requests(castPath)).toHaveLength(1)
})

test('after a lost response and a correction the user says which vote counts', async ({ app, page }) => {
  await app.login(undefined, `/#${list}`)
  await confirmBallot(app)
  await loseAnswer(app)
  await app.tap('返回修改')
  // The corrected ballot differs from the one that may have been stored, so finding that one isn't
  // enough to report success. The user has to decide.
  await choose(app, '反对')
  await app.tap('下一步')
  await app.tap('确定提交')
  // Closing the question without an answer sends nothing.
  await expect(app.top.getByText(whichCounts)).toBeVisible()
  // Clicks near the upper edge, outside the dialog.
  await page.mouse.click(195, 20)
  await expect(app.top.getByText(whichCounts)).toBeHidden()
  await app.tap('确定提交')
  await app.tap('是')
  await expect(page.getByText('提交成功')).toBeVisible()
  // The first vote had nothing to replace. The corrected one is sent with the user's yes, and the
  // closed question has added no request.
  expect((await app.requests(castPath)).map(({ body }) => body.basisFlag)).toEqual([false, true])
})

test('the app asks the server whether the house has voted when its ballot opens, and again before sending', async ({ app, page }) => {
  /** Records another ballot of the house on the server, as a colleague would. */
  const voteElsewhere = async () =>
    page.request.post(`${app.server}/poll/elector/join/code/bind`, {
      headers: { 'X-Token': await app.stored('token') },
      data: {
        subjectCode: 'VS1201',
        electorCode: (await app.stored('voterBaseInfo')).electorCode,
        basisFlag: true,
        joinCode: '',
        status: 4,
        voteType: 2,
      },
    })
  await app.login(undefined, `/#${list}`)
  await confirmBallot(app)
  // The ballot is already filled in, so the app can learn of this vote only by asking again before
  // it sends. The answer no is sent as `false`.
  await voteElsewhere()
  await app.tap('确定提交')
  await app.tap('否')
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect.poll(() => app.route()).toBe(`${folder}/visit/record`)

  await app.open(list)
  await app.top.locator('.house-card').filter({ hasText: '1幢2单元102室' }).getByRole('button', { name: '拜访记录' }).click()
  await app.tap('更新拜访记录')
  await expect(app.title).toHaveText('更新拜访记录')
  // This time the other vote arrives while the visit form is open. The form's older knowledge
  // isn't enough: the tap on `去投票` has to ask the server.
  await voteElsewhere()
  await app.tap('去投票')
  await app.tap('是')
  await app.tap('下一步')
  // The user has already answered the question for this vote.
  await app.tap('确定提交')
  // A second question would block the sending, and the second `true` wouldn't arrive.
  await expect.poll(async () => (await app.requests(castPath)).map(({ body }) => body.basisFlag)).toEqual([false, true])
})

test('a vote that is accepted late marks its own house, not the house shown by then', async ({ app, page }) => {
  await app.login(undefined, `/#${list}`)
  await app.top.getByText('1幢2单元102室').click()
  await app.top.getByText('我已知晓').click()
  await app.tap('更新拜访记录')
  await app.tap('去投票')
  await app.tap('下一步')
  // Holds back the response, so the vote is accepted only after the user has moved on to another
  // house.
  await app.next({ path: castPath, hold: true })
  await app.tap('确定提交')
  await expect.poll(() => app.requests(castPath)).toHaveLength(1)
  // The vote is still on its way when the user returns to the details, from which a swipe leads to
  // the next house.
  while ((await app.route()) !== `${folder}/voter/detail`) await app.pressBack()

  const house = app.top.locator('.house-facts')
  await app.swipe(-200)
  await expect(house).toContainText('顾淑兰')
  // The accepted vote makes the app load details again, and that request fails. The house on the
  // screen must stay white, since the vote belongs to the one before it.
  await app.next({ path: '/poll/vote/elector/detail', status: 500 })
  await app.release()
  await expect(page.getByText('服务调用失败')).toBeVisible()
  await expect(house).toHaveCSS('background-color', 'rgb(255, 255, 255)')
  // Back at the house that has voted, its own page is green.
  await app.swipe(200)
  await expect(house).toHaveCSS('background-color', 'rgb(204, 245, 199)')
})

test("a ballot that failed to load can't be sent as a vote", async ({ app }) => {
  await app.login(undefined, `/#${list}`)
  await app.next({ path: '/poll/vote/ticket/content/get', status: 500 })
  await openBallot(app)
  // Waits for the failure to show before counting, as the button is absent during loading too. It
  // appears once the ballot has really arrived.
  await expect(app.top.getByText('重新加载')).toBeVisible()
  await expect(app.top.getByText('下一步')).toHaveCount(0)
  await app.top.getByText('重新加载').click()
  await expect(app.top.getByText('下一步')).toBeVisible()
})

test('a terminal prints both receipts once its printer is connected', async ({ app, page }) => {
  await app.login()
  await page.evaluate(() => void Object.assign(window.phone, { kind: 'pda' }))
  await app.open(list)
  await expect(app.top.getByText('检测到该设备未连接打印机')).toBeVisible()
  // Declines to connect a printer, so the first attempt to print finds none.
  await app.tap('取消')
  await confirmBallot(app, true)
  await app.tap('确定提交')
  await expect(app.title).toHaveText('提交成功')
  await app.tap('打印存根联')
  await expect(page.getByText('请先连接打印机')).toBeVisible()

  await app.tap('蓝牙未连接')
  await expect.poll(() => app.route()).toBe('pages/workspace/devices/bluetooth/list')
  await app.top.getByRole('button', { name: 'HMA300-0421' }).first().click()
  await expect(app.top.getByText('已连接')).toBeVisible()
  await app.pressBack()
  await expect(app.top.getByText('蓝牙已连接')).toBeVisible()
  await app.tap('打印存根联')
  await expect(page.getByText('打印成功')).toBeVisible()
  // Replaces the answer of one printing operation. The other receipt has already been printed, and
  // this one has to show the printer's own message.
  await page.evaluate(() => void (window.phone.answers['Vexa-Print.startPrintRetention'] = { result: '1', message: '缺纸' }))
  await app.tap('打印留存联')
  await expect(page.getByText('缺纸')).toBeVisible()

  // Keeps the data of the printing operations and drops other calls to the printer. The attempt
  // without a printer isn't among them, because it ended in the app with a message.
  const printed = (await app.asked('Vexa-Print')).filter(({ operation }) => operation.startsWith('startPrint')).map(({ data }) => data)
  // The fields that both receipts share. The code and the time come from the vote, so just their
  // form is checked: the time must consist of a full date and a time with seconds.
  const receipt = {
    subjectName: '翠湖雅集第二次业主大会',
    houseName,
    voteCode: expect.stringMatching(/\w+/),
    voteTime: expect.stringMatching(/^\d{4}(-\d\d){2} \d\d(:\d\d){2}$/),
  }
  // The first receipt also lists the topics. The second was handed to the printer as well,
  // although it was then refused.
  expect(printed).toMatchObject([
    { bluetoothAddress: '00:15:83:04:21:A0', data: { ...receipt, topicList: expect.any(Array) } },
    { data: receipt },
  ])
  // Going back from the success page skips the ballot and the form, so a vote that was sent can't
  // be reached again this way.
  await app.pressBack()
  await expect.poll(() => app.route()).toBe(`${folder}/visit/record`)
})
