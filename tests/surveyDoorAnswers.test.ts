/*
 * Plays a visit at the door in which a household's answers are filled in, confirmed and submitted,
 * and checks that they are sent once and for the right house. `openSheet` brings a test to the
 * questions with the first one answered, and `confirm` goes on to the confirmation page. Held,
 * dropped and failed responses are prepared before the step that sends the request they are meant
 * for. `submissions` shows what was really sent, so a repeated submit is noticed even if the
 * screen looks right.
 */
import { inTheHand } from './inTheHand'
import { type App, expect, test } from './support'

const folder = '/pages/workspace/survey/server/offline'
/**
 * Routes are compared without the leading slash, so it is cut off here.
 */
const card = `${folder}/participant/detail`.slice(1)
const submitPath = '/wj/answer/offline/submit'
const houseName = '1幢2单元301室'

const question = (app: App, title: string) => app.top.locator('.question-card').filter({ hasText: title })
const submissions = (app: App) => app.requests(submitPath)

/** Opens the list, the card of a house without answers, its visit form and the questions. Answers the first question. */
async function openSheet(app: App, onTerminal = false) {
  await app.login()
  // `void` keeps `evaluate` from handing the whole phone object back to the test.
  if (onTerminal) await app.page.evaluate(() => void Object.assign(window.phone, { kind: 'pda' }))
  await app.open(`${folder}/index?code=WJ2001`)
  await app.top.locator('.house-card').filter({ hasText: houseName }).click()
  await app.top.getByText('我已知晓').click()
  // The missing 参与码 is a precondition: several tests take its later appearance as the sign that
  // the answers have reached the card.
  await expect(app.top.locator('.house-facts')).not.toContainText('参与码')
  await app.tap('更新拜访记录')
  if (onTerminal) await app.tap('不开启')
  await expect(app.title).toHaveText('更新拜访记录')
  // The page's own parameters stand behind the last `?` of the address, in its hash part, so
  // `URL.searchParams` wouldn't find them.
  const participantCode = new URLSearchParams(app.page.url().split('?').pop()).get('participantCode')
  await app.open(`${folder}/visit/answer?surveyCode=WJ2001&participantCode=${participantCode}`)
  // `exact` keeps longer texts that contain 不满意 from matching too.
  await question(app, '总体是否满意').getByText('不满意', { exact: true }).click()
}

/**
 * Waiting for the title makes sure that the next steps meet the confirmation page and not the
 * questions. It also fails the test if the answers were refused.
 */
async function confirm(app: App) {
  await app.tap('下一步')
  await expect(app.title).toHaveText('确认提交')
}

test("a resident's answers are signed, sent once, and shown on the card and in the records", async ({ app, page }) => {
  await openSheet(app)
  await question(app, '不满意的地方').getByRole('textbox').fill('报修三天没有回音')
  await question(app, '优先改善').getByText('夜间照明').click()
  // 0 lies just below the minimum of 1, so the next step has to stop with a message that names the
  // question.
  await question(app, '常住人口').getByRole('textbox').fill('0')
  await app.top.getByText('发送投票码短信').click()
  await app.tap('下一步')
  await expect(page.getByText('【家中常住人口】不能小于1')).toBeVisible()
  await question(app, '常住人口').getByRole('textbox').tap()
  // The field still holds 0 when the full-width ３ is typed. The request has to contain the plain
  // "3" for S16, neither "03" nor the full-width digit.
  await page.keyboard.type('３')
  await question(app, '哪天入住').getByRole('button').click()
  await app.turnWheels('1988年')
  await confirm(app)
  await expect(app.top.locator('.filled-answers__chosen')).toHaveText(['不满意', '夜间照明与门禁'])
  expect(await inTheHand(app)).toEqual([])

  await app.tap('点击签名')
  await app.sign()
  await app.tap('保存')
  await expect(app.top.getByAltText('签名')).toBeVisible()
  // The double click tries to submit twice. The list of sent bodies below has one entry, and
  // `toMatchObject` also compares the length of an array, so a second request would fail the test.
  await app.top.getByRole('button', { name: '确定提交' }).dblclick()
  await expect(page.getByText('提交成功')).toBeVisible()
  // The filled sheet isn't shown again, even if the user goes back at once.
  await app.tap('返回修改')
  await expect.poll(() => app.route()).toBe(card)
  const sent = await submissions(app)
  expect(sent.map(({ body }) => body)).toMatchObject([
    { smsAdvice: true, content: { signImage: expect.stringContaining('/vote/WJ2001/signImages/') } },
  ])
  // The request contains all visible questions, even the paragraph S07, which takes no answer.
  expect(sent[0].body.answerResults).toEqual(
    expect.arrayContaining([
      { questionCode: 'S01', values: ['S01-3'] },
      { questionCode: 'S07', values: [] },
      { questionCode: 'S15', values: [expect.stringMatching(/^1988-/)] },
      { questionCode: 'S16', values: ['3'] },
    ]),
  )
  await expect(app.top.locator('.house-facts')).toContainText(/参与码\s*[Q-X]\d{5}/)

  await app.open('/pages/workspace/survey/answer/index?surveyCode=WJ2001')
  const household = app.top.locator('.card').filter({ hasText: houseName })
  await expect(household).toContainText('已填写')
  await household.getByText('问卷录入/查看').click()
  await app.tap('查看结果')
  await expect(app.top.locator('.answer-content')).toContainText('报修三天没有回音')
})

test('answers whose response got lost are found again and not sent again, also after a page reload', async ({ app, page }) => {
  await openSheet(app)
  await confirm(app)
  // The response of the submit gets lost, so the app can't learn from it whether the answers were
  // accepted.
  await app.next({ path: submitPath, drop: true })
  // The first request is the look before the submit, the next requests ask for the outcome.
  await app.next({ path: '/wj/participant/answer/list', wait: 1 })
  // Both lookups after the submit fail, so the outcome stays open and the user sees a network
  // error.
  await app.next({ path: '/wj/participant/answer/list', status: 500, times: 2 })
  await app.tap('确定提交')
  await expect(page.getByText(/网络异常/)).toBeVisible()
  await app.tap('返回修改')
  await confirm(app)
  // The reload discards the page's memory, so the chosen answer checked next has to be restored
  // from outside it.
  await page.reload()
  await expect(app.top.locator('.filled-answers__chosen')).toHaveText('不满意')
  await app.tap('确定提交')
  // After the reload only the home tab is below the confirmation, so the card replaces the confirmation.
  await expect.poll(() => app.pages()).toEqual(['pages/main/tabbar/index/index', card])
  await expect(app.top.locator('.house-facts')).toContainText(/参与码\s*[Q-X]\d{5}/)
  // 确定提交 was tapped twice, but the second tap has to find the accepted answers instead of sending
  // them again.
  expect(await submissions(app)).toHaveLength(1)
})

test("answers accepted while a notification's page is open keep this page open, and show on the card", async ({ app, page }) => {
  await openSheet(app)
  await confirm(app)
  await app.next({ path: submitPath, hold: true })
  await app.tap('确定提交')
  // The submit has to be on its way before the notification is opened. Otherwise the response
  // wouldn't arrive while the other page is on top.
  await expect.poll(() => submissions(app)).toHaveLength(1)
  await page.evaluate(() => {
    const payload = { url: '/pages/user/settings/settings', urlType: 'navigateTo' }
    window.phone.push({ type: 'click', data: { payload } })
  })
  await expect(app.title).toHaveText('通用设置')
  await app.release()
  await expect(page.getByText('提交成功')).toBeVisible()
  // The title is checked again after the success message, because handling the response is the
  // moment at which this page could be closed by mistake.
  await expect(app.title).toHaveText('通用设置')
  await app.pressBack()
  // One step back leads straight to the card, so the submitted pages must no longer lie in
  // between.
  await expect.poll(() => app.route()).toBe(card)
  await expect(app.top.locator('.house-facts')).toContainText(/参与码\s*[Q-X]\d{5}/)
  // A draft that stayed behind could be offered again although its answers were accepted.
  expect(await app.stored('surveyOfflineAnswerDraft')).toBeNull()
})

test('the answers of a house are never sent for another house', async ({ app, page }) => {
  await openSheet(app)
  await confirm(app)
  // The address names another household than the one whose answers were just filled in. Those
  // answers must be neither shown nor sent here.
  await app.login(undefined, `/#${folder}/visit/confirm?surveyCode=WJ2001&participantCode=WJ2001-C303100014`)
  await app.tap('确定提交')
  await expect(page.getByText('请选择房屋')).toBeVisible()
  await expect(app.top.getByText('不满意')).toHaveCount(0)
  expect(await submissions(app)).toHaveLength(0)
})

test("nobody signs answers that can't be sent: without the household's data no confirmation opens", async ({ app, page }) => {
  const household = '**/wj/participant/info/get*'
  // `abort` lets the request fail without any response, unlike the case below, where a successful
  // response carries no data.
  await page.route(household, (call) => call.abort())
  await app.login(undefined, `/#${folder}/visit/answer?surveyCode=WJ2001&participantCode=WJ2001-C303100014`)
  await question(app, '总体是否满意').getByText('不满意', { exact: true }).click()
  await app.tap('下一步')
  await app.saidUnanswered()
  await expect(app.title).toHaveText('问卷填写')
  await page.unroute(household)
  // A success code with `data: null` is no failed call, yet it names no household. The page has to
  // stay on the questions for this case too, with a different message.
  await app.next({ path: '/wj/participant/info/get', body: { code: '0000', data: null } })
  await app.tap('下一步')
  await expect(page.getByText('请选择房屋')).toBeVisible()
  await expect(app.title).toHaveText('问卷填写')
  // Neither fault is in place any more, so the answer given at the start leads to the confirmation
  // without being entered again.
  await confirm(app)
})

test('a terminal prints the receipt, and the back key skips the submitted pages', async ({ app, page }) => {
  await openSheet(app, true)
  await confirm(app)
  // On a terminal the submit opens a page of its own, from which the receipt is printed.
  await app.tap('确定提交')
  await expect(app.title).toHaveText('提交成功')
  await app.tap('蓝牙未连接')
  await app.top.getByRole('button', { name: 'HMA300-0421' }).first().click()
  await expect(app.top.getByText('已连接')).toBeVisible()
  await app.pressBack()
  await expect(app.top.getByText('蓝牙已连接')).toBeVisible()
  await app.tap('打印留存联')
  await expect(page.getByText('打印成功')).toBeVisible()
  // Calls for other operations are left out. The comparison with an array of one entry then also
  // proves that a single receipt was printed.
  const printed = (await app.asked('Vexa-Print')).filter(({ operation }) => operation === 'startPrintRetention').map(({ data }) => data)
  expect(printed).toMatchObject([
    {
      data: {
        subjectName: '翠湖雅集物业服务满意度调查',
        communityName: '翠湖雅集',
        houseName,
        projectType: 2,
        voteCode: expect.stringMatching(/^[Q-X]\d{5}$/),
        voteTime: expect.stringMatching(/^\d{4}(-\d\d){2} \d\d(:\d\d){2}$/),
      },
    },
  ])
  // The first step back reaches the card and the second the list, so neither the questions nor the
  // confirmation can be opened again on the way.
  await app.pressBack()
  await expect.poll(() => app.route()).toBe(card)
  await app.pressBack()
  await expect.poll(() => app.route()).toBe(`${folder}/index`.slice(1))
  expect(await submissions(app)).toHaveLength(1)
})
