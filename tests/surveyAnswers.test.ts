/*
 * Drives the staff's list of survey answers in a browser and checks both the screen and the bodies
 * of the requests behind it. Each test logs in for itself and reaches the list of one survey,
 * either through the survey's card or by the address that `answers` builds. `search` and `total`
 * then narrow the list and wait for its count, while `lastBody` reads the newest request to a
 * path. The steps of a test build on each other, because later ones look for the answers that
 * earlier ones entered or deleted.
 */
import { type App, expect, test } from './support'

const folder = '/pages/workspace/survey'
const answers = (surveyCode: string) => `/#${folder}/answer/index?surveyCode=${surveyCode}`
const house = '1幢1单元102室'

/**
 * `pop` takes the newest request. If nothing was sent to the path yet, reading `body` throws, so
 * the callers wait for a sign of the request first.
 */
const lastBody = async (app: App, path: string) => (await app.requests(path)).pop()!.body
const total = (app: App, count: number) => expect(app.top.getByText(`共 ${count} 条`)).toBeVisible()

async function search(app: App, placeholder: string, text: string) {
  await app.top.getByPlaceholder(placeholder).fill(text)
  await app.top.getByPlaceholder(placeholder).press('Enter')
}

test('answers entered by staff show in the list, the records and the rates, until they are deleted', async ({ app }) => {
  test.slow()
  await app.login(undefined, `/#${folder}/index`)
  const survey = app.card('[满意度调查] 翠湖雅集物业服务满意度调查')
  // The rate stays a string, so "填写率 12.5%" gives "12.5" and is compared without rounding. A card
  // without a rate makes the match null, and the call throws.
  const rate = async () => (await survey.innerText()).match(/填写率\s*([\d.]+)%/)![1]
  await expect(survey).toBeVisible()
  const before = await rate()
  await survey.getByText('填写情况').click()
  await search(app, '请输入房号/姓名/手机号码', house)
  // Waiting for the count of 1 keeps the next tap from acting on the list as it was before the
  // search.
  await total(app, 1)
  await app.tap('问卷录入/查看')
  await expect(app.top.locator('.app-page__person')).toHaveText(new RegExp(`.｜${house}$`))
  await expect(app.top.getByText('暂无选票')).toBeVisible()

  for (const button of ['新增选票', '已填写', '下一步']) await app.tap(button)
  await app.top.locator('.question-card').filter({ hasText: '总体是否满意' }).getByText('基本满意').click()
  await app.tap('下一步')
  await app.tap('提交')
  await app.tap('回到填写列表')
  await expect(app.title).toHaveText('共1张选票')
  await app.tap('查看结果')
  await expect(app.top.locator('.answer-content section').first()).toContainText('基本满意')
  await app.pressBack()
  // The rows are held back, because otherwise they could arrive before the overlay is checked.
  await app.next({ path: '/wj/answer/page', hold: true })
  await app.pressBack()
  // An overlay covers the rows while they load again, because they may still change.
  await expect(app.top.locator('.busy-layer__box')).toBeVisible()
  await app.release()
  // A locator is resolved at each use, so this one also finds the row after the list was left and
  // opened again further below.
  const household = app.top.locator('.card').filter({ hasText: house })
  await expect(household).toContainText('已填写')
  await app.pressBack()
  await expect.poll(rate).not.toBe(before)

  await survey.getByText('填写情况').click()
  await search(app, '请输入房号/姓名/手机号码', house)
  await total(app, 1)
  await app.tap('问卷录入/查看')
  await app.tap('删除问卷')
  await app.tap('确认')
  await expect(app.top.getByText('暂无选票')).toBeVisible()
  await app.pressBack()
  await expect(household).toContainText('未参与')
  await app.pressBack()
  // With the answers deleted, the rate has to return to exactly the string that was read at the
  // start.
  await expect.poll(rate).toBe(before)
})

test('a code without a household joins, waits for the counting, and is deleted with a typed reason', async ({ app, page }) => {
  await app.login(undefined, answers('WJ2002'))
  await total(app, 46)
  for (const button of ['新增问卷', '下一步', '电话', '提交']) await app.tap(button)
  await expect(page.getByText('请输入参与码', { exact: true })).toBeVisible()
  const typedCode = app.top.getByRole('textbox', { name: '参与码', exact: true })
  await typedCode.fill('W9')
  // The unfinished code has to survive closing the sheet and stepping forward again.
  for (const button of ['关闭', '下一步']) await app.tap(button)
  await expect(typedCode).toHaveValue('W9')
  // The response is held while the back key is pressed. The flow still has to reach its last page
  // after the release.
  await app.next({ path: '/wj/participant/join/code/bind', hold: true })
  for (const button of ['自动生成', '提交']) await app.tap(button)
  await app.pressBack()
  await app.release()
  await app.tap('回到填写列表')
  await total(app, 47)
  // The code was generated, so the test can only read it from the screen. This relies on the new
  // answer standing first in the list.
  const joinCode = await app.top.getByRole('heading').first().innerText()
  await search(app, '请输入参与码', joinCode)
  await total(app, 1)
  for (const button of ['修改结果', '已投待唱', '下一步', '政府平台', '上门', '提交', '回到填写列表']) await app.tap(button)
  await expect(app.card(joinCode)).toContainText('已投待唱票')

  await app.tap('删除问卷')
  const reason = app.top.getByPlaceholder('请输入具体原因')
  await app.tap('其它原因')
  await reason.fill('业主要求重填')
  // Choosing another reason and coming back has to empty the typed text, so that confirming then
  // fails until a reason is typed again.
  await app.tap('清除重复填写')
  await app.tap('其它原因')
  await expect(reason).toHaveValue('')
  await app.tap('确认')
  await expect(page.getByText('请输入具体原因', { exact: true })).toBeVisible()
  await reason.fill('业主要求重填')
  await app.tap('确认')
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  expect(await lastBody(app, '/wj/participant/answer/clear')).toMatchObject({
    surveyCode: 'WJ2002',
    invalidType: 0,
    invalidReason: '业主要求重填',
    voucherImageUrlList: [],
  })
})

test('the filter applies once it is confirmed; a household is called from its detail, and its call gets a recording', async ({
  app,
  page,
}) => {
  const path = '/wj/answer/page'
  await app.login(undefined, answers('WJ2001'))
  await total(app, 45)
  // `toEqual` compares the whole body, so an additional field in the first request fails the test.
  // The later checks name just the fields that matter to them.
  expect(await lastBody(app, path)).toEqual({
    surveyCode: 'WJ2001',
    search: '',
    joinCode: '',
    startDate: '',
    endDate: '',
    repeatAnswer: false,
    pageNo: 1,
    pageSize: 20,
  })
  await app.tap('筛选')
  // The first two choices are undone by 重置. They have to leave no trace in the request, which is
  // why `rightStatus` must be missing below.
  for (const choice of ['待唱票', '异常', '重置', '已填写', '电话填写']) await app.tap(choice)
  // The blank at the end has to be trimmed: "Q " is typed, and "Q" is sent.
  await app.top.getByPlaceholder('请输入参与码').fill('Q ')
  await app.tap('确定')
  await expect.poll(() => lastBody(app, path)).toMatchObject({ status: 3, answerChannel: 3, joinCode: 'Q' })
  expect(await lastBody(app, path)).not.toHaveProperty('rightStatus')

  const household = app.top.locator('.card').filter({ hasText: '1幢1单元201室' })
  await household.getByText('详情').click()
  await app.tap('联系业主')
  // The button's name is the phone number itself: a 1 followed by ten more digits.
  await app.top
    .getByRole('button', { name: /^1\d{10}$/ })
    .first()
    .click()
  await expect.poll(async () => (await app.asked('dial')).length).toBe(1)
  await expect(app.top.getByRole('button', { name: '联系业主' })).toBeVisible()
  await app.pressBack()

  await household.getByText('拜访记录').click()
  // The listener is registered before the tap, because the chooser's event could otherwise be
  // missed. The file exists only in memory.
  page.once('filechooser', (chooser) => chooser.setFiles({ name: '回访.mp3', mimeType: 'audio/mpeg', buffer: Buffer.from('ID3') }))
  await app.tap('上传录音')
  await expect(page.getByText('录音上传成功')).toBeVisible()
  await expect(app.top.getByText('点击播放')).toBeVisible()
  expect(await lastBody(app, '/wj/visit/voice/url/add')).toMatchObject({ surveyCode: 'WJ2001', voiceUrl: expect.stringContaining('http') })
})
