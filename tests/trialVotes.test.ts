/*
 * Drives a trial vote in the browser, from the notice through the ballot and the confirmation to
 * the signature. The first test walks the whole path, while the others log in directly at the
 * ballot or the confirmation page and examine one step: limits on choices, an abandoned signature,
 * a turned phone, a failed load. Prepared responses and a delayed picture are set up before the
 * action that meets them. The tests about turning measure pixels, in the stored picture or on the
 * live canvas, because a visible signature could still be cut off, sideways or doubled.
 */
import { inTheHand } from './inTheHand'
import { type App, expect, test } from './support'

const folder = 'pages/workspace/vote/experience'

/** Finds a topic with its options by its title. */
const topic = (app: App, title: string) => app.top.locator('.topic-item').filter({ hasText: title })
const next = (app: App, text = '下一页') => app.tap(text)

test('a trial leads from the card to its end, and stores nothing on the server', async ({ app, page }) => {
  test.slow()
  await app.login(undefined, `/#/${folder}/preIndex?subjectCode=S001&communityId=3001&backType=back`)
  await app.tap('知道了')
  await app.tap('领取选票并参与表决')
  await expect(page.getByText('请先阅读并同意《会议公告》')).toBeVisible()
  await app.top.getByRole('checkbox').click()
  await app.tap('领取选票并参与表决')
  await expect(page.getByText('您暂未填写”意见征询”，请先填写')).toBeVisible()
  await app.tap('意见征询')
  // Blanks alone don't count as an opinion, so the form has to refuse them before the real text is
  // entered.
  await app.top.getByPlaceholder('请输入内容').fill('   ')
  await app.tap('提交')
  await expect(page.getByText('请输入填写内容')).toBeVisible()
  await app.top.getByPlaceholder('请输入内容').fill('希望早日换好电梯')
  await app.tap('提交')
  await app.tap('领取选票并参与表决')

  await expect(app.title).toHaveText('表决事项')
  await topic(app, '电梯').getByText('赞同', { exact: true }).click()
  await next(app)
  await topic(app, '夜间关闭').getByText('不关闭').click()
  await topic(app, '委员会委员').getByText('沈嘉宁').click()
  await next(app)
  await next(app, '下一步')
  const question = app.top.getByRole('dialog').filter({ hasText: '温馨提示' })
  // Too few choices lead to a question rather than a refusal: one of 3 seats is filled here, and
  // the user may still go on.
  await expect(question).toContainText('未选满3个，请选择')
  await question.getByText('立即提交').click()

  await expect(app.title).toHaveText('确定提交')
  // Only the name was tapped on the ballot, and that counts as a vote in favour.
  await expect(app.top.locator('.filled-ballot li').filter({ hasText: '沈嘉宁' })).toContainText('赞同')
  await app.tap('确定提交')
  await app.top.getByRole('dialog').getByText('去签名').click()
  await expect(app.title).toHaveText('开始签名')
  // Saving the empty pad comes first, to show that it is refused and that signing removes the
  // message.
  await app.tap('保存')
  await expect(app.top.getByText('您本次签名不规范，请重新签名')).toBeVisible()
  await app.sign()
  await expect(app.top.getByText('您本次签名不规范，请重新签名')).toBeHidden()
  await app.tap('保存')
  await expect(app.top.getByAltText('签名')).toBeVisible()
  // Some servers send only the keys of the questionnaires.
  await app.next({ path: '/poll/manage/subject/config/get', code: '0000', body: { relateWjs: ['WQ2001', 'WQ2002'] } })
  // The two keys in the prepared response have to be enough for the count of 2 questionnaires in
  // the closing dialog.
  await app.tap('确定提交')

  await expect(app.top.getByText('B12345')).toBeVisible()
  await expect(app.top.getByText('您还有2份问卷待填写')).toBeVisible()
  await app.top.getByRole('dialog').getByText('稍后填写').click()
  await app.tap('重新体验')
  // Starting again must leave the first page as the sole entry, or the back button would lead into
  // the finished trial.
  await expect.poll(() => app.pages()).toEqual([`${folder}/preIndex`])
  // Other POST requests are allowed. Only uploads, votes and opinions would leave traces of the
  // trial.
  const sent = (await app.requests('')).filter(({ method, path }) => method === 'POST' && /\/oss\/|vote\/exec|opinion/.test(path))
  expect(sent).toEqual([])
})

test('a ballot refuses choices beyond its limits, and lists the mistakes at the end', async ({ app, page }) => {
  await app.login(undefined, `/#/${folder}/index?code=S001`)
  const whole = topic(app, '选聘物业服务企业')
  await whole.getByText('全部反对').click()
  await expect(whole.locator('.choice-stamp')).toHaveText(['反对', '反对', '反对'])
  const agree = whole.getByRole('button', { name: '同意', exact: true })
  await agree.first().click()
  // The list must match in full, so one agreement has to clear all three objections, not just the
  // stamp of its own row.
  await expect(whole.locator('.choice-stamp')).toHaveText(['同意'])
  await agree.nth(1).click()
  await expect(page.getByText('该议题您最多能投1票赞同/同意票！')).toBeVisible()
  // The refused second agreement leaves the count at 1.
  await expect(app.top.getByText('您当前在议题二，已选择1个赞同/同意票')).toBeVisible()

  await next(app)
  expect(await inTheHand(app)).toEqual([])
  // Moving on is allowed despite the missing choice. The minimum is checked only at the last step.
  await next(app)
  await next(app, '下一步')
  const mistakes = app.top.getByRole('dialog').filter({ hasText: '选项校验未通过' })
  await expect(mistakes).toContainText('最少选择1个党员，请修改')
  await mistakes.getByRole('button', { name: '返回修改' }).click()

  // The ballot was opened by its address, so the back button leads to the home tab.
  await app.top.getByLabel('返回').click()
  await expect.poll(() => app.pages()).toEqual(['pages/main/tabbar/index/index'])
})

test("a signature that the user has given up isn't used", async ({ app, page }) => {
  await app.login(undefined, `/#/${folder}/confirmCandidate?subjectCode=S001`)
  await app.tap('去签名')
  await app.sign()
  await app.pressBack()
  await expect(app.top.getByText('去签名')).toBeVisible()
  expect(await app.stored('signaureUrlInfo')).toBeNull()

  // The signature's picture is ready only after the user has gone back.
  await page.evaluate(() => {
    // Lets the browser make the picture but keeps it back: the app's callback runs only when the
    // test calls finish on the window. The replacement is a plain function because it needs the
    // canvas as its "this".
    const { toBlob } = HTMLCanvasElement.prototype
    HTMLCanvasElement.prototype.toBlob = function (done, ...form) {
      toBlob.call(this, (picture) => Object.assign(window, { finish: () => done(picture) }), ...form)
    }
  })
  await app.tap('去签名')
  await app.sign()
  await app.tap('保存')
  // Going back any earlier could precede the request for the picture, and finish wouldn't exist
  // yet.
  await page.waitForFunction(() => 'finish' in window)
  await app.pressBack()
  await expect(app.title).toHaveText('确定提交')
  await page.evaluate(() => (window as never as { finish(): void }).finish())
  await expect(app.top.getByText('去签名')).toBeVisible()
  // The late picture must neither be stored nor trigger another step back from the confirmation
  // page.
  expect([await app.stored('signaureUrlInfo'), await app.route()]).toEqual([null, `${folder}/confirmCandidate`])
})

/** Empties the canvas, as iPhones do while the app is in the background. */
const emptyCanvas = (app: App) => app.top.locator('canvas').evaluate((pad: HTMLCanvasElement) => void (pad.width = Number(pad.width)))

const upright = { width: 390, height: 844 }
const across = { width: 844, height: 390 }
for (const [name, begun, saved] of [
  ['that is turned during the signature', upright, across],
  ['that is turned back', across, upright],
] as const) {
  test(`a signature is stored complete and upright on a phone ${name}`, async ({ app, page }) => {
    await page.setViewportSize(begun)
    await app.login(undefined, `/#/${folder}/confirmCandidate?subjectCode=S001`)
    await app.tap('去签名')
    // In the stored picture the drawn line runs along the lower edge.
    const pad = (await app.top.locator('canvas').boundingBox())!
    const [left, right, top, bottom] = [pad.x + 20, pad.x + pad.width - 20, pad.y + 20, pad.y + pad.height - 20]
    // Held across, the line runs from left to right along the bottom. Held upright, it runs down
    // the left edge, which becomes the lower edge once the picture is turned a quarter
    // anticlockwise; the top left corner then becomes the lower left one.
    const [start, end] = begun === across ? [bottom, right] : [top, left]
    await page.mouse.move(left, start)
    await page.mouse.down()
    await page.mouse.move(end, bottom, { steps: 40 })
    await page.mouse.up()
    await page.setViewportSize(saved)
    // Assigning a canvas its own width already clears it, so the saved picture can't come from the
    // pixels that were on the screen.
    await emptyCanvas(app)
    await app.tap('保存')

    const signature = app.top.getByAltText('签名')
    await expect(signature).toBeVisible()
    const line = await signature.evaluate(async (picture: HTMLImageElement) => {
      await picture.decode()
      const { naturalWidth: width, naturalHeight: height } = picture
      const canvas = Object.assign(document.createElement('canvas'), { width, height })
      const brush = canvas.getContext('2d')!
      brush.drawImage(picture, 0, 0)
      const { data } = brush.getImageData(0, 0, width, height)
      // Each pixel has four bytes and the first is red. A transparent pixel would read 0 and count
      // as dark, so the check needs a light, opaque background.
      const dark = Array.from({ length: width * height }, (_, pixel) => pixel).filter((pixel) => data[pixel * 4] < 128)
      // Pixels are numbered row by row: at a width of 400, pixel 1210 is in column 10 of row 3.
      // The first dark pixel is therefore also in the topmost dark row.
      const columns = dark.map((pixel) => pixel % width)
      // Shares of the size make the limits independent of the resolution. An empty picture fails
      // here, as reduce without a start value throws on an empty list.
      return {
        start: columns.reduce((one, other) => Math.min(one, other)) / width,
        end: columns.reduce((one, other) => Math.max(one, other)) / width,
        top: Math.floor(dark[0] / width) / height,
      }
    })
    expect(line.start).toBeLessThan(0.1)
    expect(line.end).toBeGreaterThan(0.75)
    // Even the highest dark pixel lies in the lowest fifth. A picture stored sideways would have
    // the line reach far up.
    expect(line.top).toBeGreaterThan(0.8)
  })
}

test('a signature stays unchanged however often the screen turns or the app leaves the front, even during a stroke', async ({
  app,
  page,
}) => {
  await app.login(undefined, `/#/${folder}/confirmCandidate?subjectCode=S001`)
  await app.tap('去签名')
  const canvas = app.top.locator('canvas')
  /** Returns the number of drawn pixels. */
  const ink = () =>
    canvas.evaluate((pad: HTMLCanvasElement) => {
      // Counts the alpha bytes, every fourth one, so ink is whatever is more than half opaque,
      // regardless of its colour.
      const { data } = pad.getContext('2d')!.getImageData(0, 0, pad.width, pad.height)
      return data.filter((value, index) => index % 4 === 3 && value > 128).length
    })
  const { x, y, width, height } = (await canvas.boundingBox())!
  await page.mouse.move(x + width - 20, y + 20)
  await page.mouse.down()
  await page.mouse.move(x + 20, y + height - 20, { steps: 40 })
  const written = await ink()

  await page.setViewportSize(across)
  // Waits until the canvas has its new size, a width from 1000 to 1999, so that the next movement
  // really happens after the turn.
  await expect(canvas).toHaveAttribute('width', /^1\d{3}$/)
  // The mouse button is still down, but this movement must add no ink to the stroke that the turn
  // interrupted.
  await page.mouse.move(100, 280, { steps: 5 })
  await page.mouse.up()
  await page.setViewportSize(upright)
  // The ratio may differ from 1 by less than 0.005, which is under 10 pixels for 2000 drawn ones.
  await expect.poll(async () => (await ink()) / written).toBeCloseTo(1)

  await page.evaluate(() => void (window.phone.away = true))
  await emptyCanvas(app)
  await page.evaluate(() => void (window.phone.away = false))
  // Read once without polling: the strokes must be back as soon as the app is in front again.
  expect((await ink()) / written).toBeCloseTo(1)
})

test('a ballot that failed to load can be loaded again', async ({ app }) => {
  // Has to be prepared before the login, which opens the ballot and so sends the request.
  await app.next({ path: '/poll/vote/ticket/content/get', status: 500 })
  await app.login(undefined, `/#/${folder}/index?code=S001`)
  await app.top.getByText('重新加载').click()
  await expect(topic(app, '电梯')).toBeVisible()
})
