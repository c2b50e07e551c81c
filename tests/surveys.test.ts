/*
 * Drives the survey pages of the running app like a user: the list that loads page by page, the
 * trial of a questionnaire, its detail and the filter by state. Every test logs in, mostly
 * straight onto the page it needs, acts on the topmost page through `app.top`, and then checks the
 * screen, the stack of pages or the recorded requests. A reply that is to come late or fail has to
 * be arranged with `app.next` before the step that sends its request. The call of `habits` at the
 * end hands over addresses, loading requests and a way to fill in the sheet.
 */
import { habits } from './habits'
import { type App, expect, test } from './support'

/**
 * Without a slash in front, as `app.pages()` and `app.route()` report addresses in this form.
 * Addresses to open add the slash themselves.
 */
const folder = 'pages/workspace/survey'

/** Finds a question on the sheet by a part of its title. */
const question = (app: App, title: string) => app.top.locator('.question-card').filter({ hasText: title })

test('a long list that loads again on return keeps its scroll position', async ({ app }) => {
  await app.login()
  await app.open('/pages/workspace/survey/index')
  await app.allLoaded()
  const area = app.top.locator('[data-page-scroll]')
  // Returns the value of the assignment, which is the requested position and not the one that the
  // browser settles on. For part 1 that is the full height, which the browser limits to the lowest
  // possible position.
  const scrollTo = (part: number) => area.evaluate((element, to) => (element.scrollTop = element.scrollHeight * to), part)
  const height = () => area.evaluate((element) => element.scrollHeight)
  for (let page = 2; page <= 4; page++) {
    // The height has to be read before scrolling. Afterwards the new items could already be
    // included, and the poll below would wait in vain for further growth.
    const before = await height()
    await scrollTo(1)
    await expect.poll(height).toBeGreaterThan(before + 1000)
    await app.allLoaded()
  }
  const place = await scrollTo(0.7)
  await app.open('/pages/user/settings/settings')
  await app.pressBack()
  await app.allLoaded()
  // Proves that the list was long enough for the test to mean something: 0.7 of a height of 8000
  // is 5600 and passes, but 0.7 of 7000 is 4900 and fails.
  expect(place).toBeGreaterThan(5000)
  // With a precision of 0 the positions may differ by less than half a pixel, because `place` is a
  // computed fraction.
  expect(await area.evaluate(({ scrollTop }) => scrollTop)).toBeCloseTo(place, 0)
})

test('a trial leads from the card through all steps back to the list, and sends nothing', async ({ app, page }) => {
  test.slow()
  await app.login(undefined, `/#/${folder}/index`)
  const card = app.card('[满意度调查] 翠湖雅集物业服务满意度调查')
  await card.getByText('更多').click()
  await card.getByText('体验网投').click()

  await app.tap('领取问卷并参与填写')
  await expect(page.getByText('请先阅读并同意《会议公告》')).toBeVisible()
  await app.top.getByText('《翠湖雅集会议公告》').click()
  await expect(app.title).toHaveText('小区公告')
  await app.pressBack()
  // Opening the announcement must not count as agreeing to it, so the box is still empty after the
  // return.
  await expect(app.top.getByRole('checkbox')).not.toBeChecked()
  await app.top.getByRole('checkbox').click()
  await app.tap('领取问卷并参与填写')

  await expect(app.title).toHaveText('翠湖雅集物业服务满意度调查')
  await app.tap('下一步')
  await expect(page.getByText('【您对目前的物业服务总体是否满意？】为必填')).toBeVisible()
  // This question belongs to the answer "不满意" and stays hidden until the next line chooses it.
  await expect(question(app, '请说说不满意的地方')).toBeHidden()
  await question(app, '总体是否满意').getByText('不满意', { exact: true }).click()
  await question(app, '请说说不满意的地方').getByRole('textbox').fill('报修三天没有回音')
  await question(app, '打分').getByRole('radio').nth(3).click()
  const people = question(app, '家中常住人口').getByRole('textbox')
  await people.fill('40')
  // The limit applies when the field loses focus, and `fill` leaves the focus inside. Here 40
  // becomes 12.
  await people.blur()
  await expect(people).toHaveValue('12')
  await app.tap('下一步')

  await expect(app.title).toHaveText('确认提交')
  await expect(app.top.getByText('报修三天没有回音')).toBeVisible()
  await app.tap('返回修改')
  // `people` is a locator that searches again at each use, so it also finds the field after the
  // way back from the confirmation.
  await people.fill('3')
  await app.tap('下一步')
  await app.tap('确定提交')
  await app.top.getByRole('dialog').getByText('去签名').click()
  await app.sign()
  await app.tap('保存')
  await expect(app.top.getByAltText('签名')).toBeVisible()
  await app.tap('确定提交')
  await expect(app.top.getByText('AG2331')).toBeVisible()

  await app.tap('返回列表')
  // The list is the only page left, so going back can't lead into the finished trial.
  await expect.poll(() => app.pages()).toEqual([`${folder}/index`])
  await expect(card).toBeVisible()
  expect((await app.requests('')).filter(({ path }) => /submit|\/oss\//.test(path))).toEqual([])
})

test('with one question at a time, settings that load late keep the question that the user is answering', async ({ app, page }) => {
  // Has to stand before the login, which opens the sheet at once and thereby requests the
  // settings.
  await app.next({ path: '/wj/survey/config/get', hold: true })
  await app.login(undefined, `/#/${folder}/experience/ticket?surveyCode=WJ2002`)
  const cars = question(app, '您家有几辆汽车')
  const remark = question(app, '意见或建议').getByRole('textbox')
  await remark.fill('多划几个访客车位')
  // Until the settings arrive, the sheet shows its questions together. Afterwards only the one
  // with the focus may remain, although it isn't the first.
  await expect(cars).toBeVisible()
  await app.release()
  await expect(cars).toBeHidden()
  await expect(remark).toBeFocused()

  // Three steps lead back from the remark to the cars. The way forward takes four, two single ones
  // and the loop of two below, because the question about the parking place joins in once the
  // number of cars is 2.
  for (let count = 0; count < 3; count++) await app.tap('上一题')
  await app.tap('下一题')
  await expect(page.getByText('【您家有几辆汽车？】为必填')).toBeVisible()
  await cars.getByRole('textbox').fill('2')
  await app.tap('下一题')
  await question(app, '平时停在哪里').getByText('月租车位').click()
  await app.tap('下一题')
  // The slider starts at its lower end. This value counts as an answer only once the user has touched the slider.
  const rent = question(app, '您能接受的月租')
  await expect(rent).toContainText('未选择')
  await rent.getByRole('slider').click()
  await expect(rent).not.toContainText('未选择')
  for (let count = 0; count < 2; count++) await app.tap('下一题')
  await expect(remark).toHaveValue('多划几个访客车位')
  await app.tap('下一步')
  await app.tap('确定提交')
  await app.tap('重新体验')
  await expect.poll(() => app.pages()).toEqual([`${folder}/experience/confirmJoin`])
})

test("a survey's detail that fails to reload can be loaded again, and keeps the trial answers", async ({ app }) => {
  await app.login(undefined, `/#/${folder}/detail/index?code=WJ2001`)
  const choice = question(app, '座谈会').getByRole('radio', { name: '看时间' })
  await choice.click()
  await app.top.getByText('查看', { exact: true }).click()
  await expect(choice).toBeHidden()
  // Arranged only after the detail has loaded once, so that the failure hits the reload on return.
  await app.next({ path: '/wj/survey/detail', status: 500 })
  await app.pressBack()
  await app.tap('重新加载')
  await expect(choice).toBeChecked()
  await app.top.getByText('沈嘉宁、方志平').click()
  await app.top.getByText('方志平(13800000006)').click()
  await expect.poll(async () => (await app.asked('dial')).length).toBe(1)
})

test('the list is filtered by state, and a card opens only with the right', async ({ app, page }) => {
  await app.login('13800000006', `/#/${folder}/index?communityId=3001`)
  await app.top.getByRole('tab', { name: '进行中' }).click()
  await expect(app.top.locator('.card')).toHaveCount(3)
  // Polls the last request, since choosing the tab sends a new one. It has to start again at page
  // 1 and keep the community from the address, as a number.
  await expect
    .poll(async () => (await app.requests('/wj/survey/page')).pop()!.body)
    .toEqual({ title: '', communityId: 3001, status: 6, pageNo: 1, pageSize: 10 })
  await app.card('[需求摸底] 小区停车需求调查').getByRole('heading').click()
  await expect(page.getByText('无权限', { exact: true })).toBeVisible()
  expect(await app.route()).toBe(`${folder}/index`)
})

habits('surveys', {
  // The preview gets the answers from the page below.
  async prepare(app) {
    await app.open(`/${folder}/experience/ticket?surveyCode=WJ2001`)
    await question(app, '总体是否满意').getByText('不满意', { exact: true }).click()
    await question(app, '请说说不满意的地方').getByRole('textbox').fill('报修三天没有回音')
    await question(app, '打分').getByRole('radio').nth(3).click()
    await question(app, '家中常住人口').getByRole('textbox').fill('3')
    await app.tap('下一步')
    // Waits until the preview is really on top of the sheet, since it takes its answers from
    // there.
    await expect(app.title).toHaveText('确认提交')
  },
  pages: [
    `/${folder}/index`,
    `/${folder}/detail/index?surveyCode=WJ2001`,
    `/${folder}/experience/confirmJoin?surveyCode=WJ2001`,
    `/${folder}/experience/ticket?surveyCode=WJ2001`,
    `/${folder}/experience/preview?surveyCode=WJ2001`,
    `/${folder}/experience/finish`,
  ],
  loads: [
    [`/${folder}/index`, '/wj/survey/page', '项目服务'],
    [`/${folder}/detail/index?surveyCode=WJ2001`, '/wj/survey/detail', '活动负责人'],
    [`/${folder}/experience/ticket?surveyCode=WJ2001`, '/wj/answer/ticket/get', '家中常住人口'],
  ],
})
