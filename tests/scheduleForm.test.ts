/*
 * Tests the form that creates and changes schedules, from the entered fields to the requests and
 * the pages that show the result. Most tests log in, let `fill` enter the basic fields, add a car
 * or a repetition, and compare the bodies from `sent` with what was entered. Several of them drop
 * the response to a request that the server has carried out; the app must then find the stored
 * schedule instead of adding a second one. The table at the end runs one such case with different
 * corrections between the two attempts.
 */
import { addPhotos, choosePhotos, photos } from './choosePhotos'
import { habits } from './habits'
import { type App, expect, test } from './support'

const pages = '/pages/workspace/teamwork/schedule'
const work = '/teamwork/tk/work/schedule'
/**
 * The accessible name of a field goes on with its value, so the pattern is tied to the start only.
 * This also keeps 频率 from matching 重复频率. The label goes into the pattern unescaped and must not
 * contain special characters.
 */
const field = (app: App, label: string) => app.top.getByRole('button', { name: new RegExp(`^${label}`) })
/**
 * Gives one body per request, so comparing the whole array also shows that nothing was sent twice.
 */
const sent = async (app: App, path: string) => (await app.requests(path)).map(({ body }) => body)

/** Confirms the time that the wheels show. */
async function chooseTime(app: App, label: string) {
  await field(app, label).click()
  await app.tap('确定')
}

/**
 * Leaves the participants, the car and the repetition alone; a test that needs them sets them
 * afterwards. Both times are accepted as the wheels offer them.
 */
async function fill(app: App, title: string) {
  await app.top.getByLabel('日程标题').fill(title)
  await field(app, '日程类型').click()
  await app.tap('外勤')
  await app.top.getByLabel('地点').fill('北门岗亭')
  await chooseTime(app, '开始时间')
  await chooseTime(app, '结束时间')
}

habits('schedule form', {
  pages: [`${pages}/create`, `${pages}/create?mode=edit&code=RC1005`, `${pages}/detail?code=RC1001`],
  loads: [[`${pages}/create?mode=edit&code=RC1005`, `${work}/detail`, '沈嘉宁等5人']],
  changes: {
    'a schedule that was changed': {
      below: `${pages}/detail?code=RC1001`,
      async make(app) {
        await app.tap('编辑')
        await app.top.getByRole('textbox', { name: '地点' }).fill('南门岗亭')
        await app.tap('发布')
      },
      path: `${work}/modify`,
      shows: (app) => expect(app.top.getByText('南门岗亭')).toBeVisible(),
    },
  },
})

test('a schedule is created with a car, shown and changed', async ({ app, page }) => {
  await app.login()
  await app.open(`${pages}/index`)
  await app.open(`${pages}/create`)
  await expect(field(app, '参与者')).toContainText('沈嘉宁')
  await app.tap('发布')
  await expect(page.getByText('请输入日程标题')).toBeVisible()
  await fill(app, '夜间巡查')

  // Switching the car on makes the plate required, so the form that was complete a moment ago is
  // refused again.
  await app.top.getByRole('switch').click()
  await app.tap('发布')
  await expect(page.getByText('请选择车牌号')).toBeVisible()
  await field(app, '车牌号').click()
  // The plate of a car in use shows with the name of the car's user.
  await expect(app.top.getByRole('button', { name: '浙A·Q5563(沈嘉宁)' })).toBeDisabled()
  await app.tap('浙A·3D907')
  await addPhotos(app, '车头.svg')
  // Holding the upload keeps the second photo unfinished while 发布 is tapped. The form must refuse,
  // because the photo has no address yet that could be sent, and no request may go out before
  // `release`.
  await app.next({ path: '/oss/upload', hold: true })
  await choosePhotos(app, '车尾.svg')
  await app.tap('发布')
  await expect(page.getByText('图片正在上传中，请稍后')).toBeVisible()
  expect(await app.requests(`${work}/add`)).toHaveLength(0)
  await app.release()
  await expect(app.top.getByText('上传中')).toHaveCount(0)

  // With a company car the photos return, but not the plate.
  await app.tap('自己车')
  await expect(photos(app)).toHaveCount(0)
  await app.tap('公司车')
  await expect(photos(app)).toHaveCount(2)
  await field(app, '车牌号').click()
  await app.tap('浙A·3D907')
  await app.top.getByLabel('公里数').fill('12')

  // The response gets lost, but the schedule is stored once.
  await app.next({ path: `${work}/add`, drop: true })
  await app.tap('发布')
  await expect(app.title).toHaveText('创建成功')
  const [added, ...others] = await sent(app, `${work}/add`)
  expect(others).toEqual([])
  const urls = [expect.stringMatching(/^http/), expect.stringMatching(/^http/)]
  // The date pattern accepts minutes in steps of ten: 14:30:00 fits, 14:35:00 doesn't. The
  // kilometres are sent as the typed text, not as a number.
  expect(added).toMatchObject({
    startDate: expect.stringMatching(/:\d0:00$/),
    type: 2,
    visibilityRequest: { type: 1 },
    carUseRequest: { plateCode: '浙A·3D907', carType: 1, useKilometers: '12', useImage: urls },
  })
  // `toMatchObject` ignores additional properties, so the absence of a repetition needs a check of
  // its own.
  expect(added).not.toHaveProperty('repeatRequest')
  await app.tap('返回')
  await app.top.getByText('夜间巡查').click()

  await expect(app.top.getByText('沈嘉宁(浙A·3D907)')).toBeVisible()
  await app.tap('编辑')
  await expect(field(app, '日程类型')).toContainText('外勤')
  await app.top.getByLabel('日程标题').fill('清晨巡查')
  await app.tap('发布')
  await expect(app.title).toHaveText('修改成功')
  // Only the title was changed. The plate and the photo addresses must come back from the loaded
  // schedule, or saving a new title would lose the car.
  expect(await sent(app, `${work}/modify`)).toMatchObject([{ modifyType: 1, carUseRequest: { plateCode: '浙A·3D907', useImage: urls } }])
  await app.tap('返回')
  await expect(app.top.getByRole('heading', { name: '清晨巡查' })).toBeVisible()
})

test("a schedule repeats by the user's own rule, and a part of its series is changed", async ({ app, page }) => {
  await app.login()
  await app.open(`${pages}/create`)
  await fill(app, '电梯巡检')
  await app.top.getByRole('switch').click()
  await app.tap('自己车')
  await app.top.getByLabel('车牌号').fill('浙A12345')
  await app.tap('更多信息')

  // Sheets can lie above one another. The locator is resolved at each use and takes the last one,
  // so the same name serves for the outer and the inner sheet.
  const sheet = app.top.locator('.bottom-sheet').last()
  await field(app, '重复频率').click()
  await app.tap('自定义')
  // Leaves the user's own rule without having set it; confirming the choice 自定义 must then be
  // refused.
  await sheet.getByRole('button', { name: '返回' }).click()
  await app.tap('确定')
  await expect(page.getByText('请先设置自定义重复内容')).toBeVisible()
  await field(app, '频率').click()
  await app.top.getByText('按周重复').click()
  await sheet.getByRole('button', { name: '确定' }).click()
  const days = app.top.getByRole('button', { name: /^周.$/ })
  // One weekday is already pressed when the sheet opens. Clicking it releases it, so that 完成 meets
  // an empty choice.
  await days.and(app.top.locator('[aria-pressed=true]')).click()
  await app.tap('完成')
  await expect(page.getByText('请选择重复日期')).toBeVisible()
  // Wednesday is tapped before Monday, but the sentence and the sent list [1, 3] have the days in
  // the order of the week.
  await app.tap('周三')
  await app.tap('周一')
  await app.tap('完成')
  await field(app, '自定义').click()
  // Confirming the unchanged wheel keeps the chosen days.
  await field(app, '频率').click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await app.top.getByLabel('每', { exact: true }).tap()
  // Unlike `fill`, real typing doesn't clear a field. The result must be 6, not 6 attached to a
  // number that was there before.
  await page.keyboard.type('6')
  await expect(app.top.getByRole('status')).toHaveText('该日程将每6周的周一、周三重复一次')
  await app.tap('完成')
  await expect(field(app, '自定义')).toContainText('每6周的周一、周三重复')
  // 完成 has already taken over the rule, so 取消 in the outer sheet closes it without dropping the
  // rule.
  await app.tap('取消')
  await expect(field(app, '重复频率')).toContainText('每6周的周一、周三重复')
  // A repeated schedule can't book a car.
  await expect(app.top.getByRole('switch')).toHaveCount(0)

  await app.tap('发布')
  await expect(page.getByText('请选择结束重复时间')).toBeVisible()
  await field(app, '结束重复').click()
  // In the last minutes of a year the series begins in the next year.
  await app.top
    .locator('.van-picker-column')
    .nth(0)
    .getByText(`${new Date().getFullYear() + 2}年`)
    .click()
  await app.tap('确定')
  await app.next({ path: `${work}/add`, code: '9999', msg: '日程已满' })
  await app.tap('发布')
  await expect(page.getByText('日程已满')).toBeVisible()
  // A refused schedule must not put the typed plate into the history. The accepted one does so
  // further down, although a series is sent without a car.
  expect(await app.stored('history_plates')).toBeNull()
  // The response gets lost. The app finds the new series, even if it begins only in six weeks.
  await app.next({ path: `${work}/add`, drop: true })
  await app.tap('发布')
  await expect(app.title).toHaveText('创建成功')
  // The first request is the refused one, the second the one whose response got lost. An empty
  // rest proves that the app sent no third.
  const [first, second, ...others] = await sent(app, `${work}/add`)
  expect(others).toEqual([])
  expect(second).toEqual(first)
  expect(second).toMatchObject({
    repeatRequest: { repeatType: 2, repeatFrequency: 6, repeatValueList: [1, 3], endRepeatDate: expect.stringMatching(/:\d0:00$/) },
  })
  expect(second).not.toHaveProperty('carUseRequest')
  expect(await app.stored('history_plates')).toEqual(['浙A12345'])

  await app.open(`${pages}/create?mode=edit&code=RC1005`)
  await app.top.getByLabel('日程标题').fill('')
  // The question about the part of the series comes before the check of the title, so it has to be
  // answered again on the second attempt.
  await app.tap('发布')
  await app.tap('修改此日程及后续日程')
  await expect(page.getByText('请输入日程标题')).toBeVisible()
  await app.top.getByLabel('日程标题').fill('礼仪培训')
  await app.tap('发布')
  await app.tap('修改此日程及后续日程')
  await expect(app.title).toHaveText('修改成功')
  // This and the following schedules are sent as `modifyType` 2, while the single schedule in the
  // test above was sent as 1.
  expect(await sent(app, `${work}/modify`)).toMatchObject([{ code: 'RC1005', modifyType: 2 }])
})

test("a schedule that failed to load can't be changed, and a schedule created from a work log is linked to the log", async ({
  app,
  page,
}) => {
  await app.login()
  await app.next({ path: `${work}/detail`, status: 500 })
  await app.open(`${pages}/create?mode=edit&code=RC1001`)
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  // Without the loaded data the form has no button to publish, so empty fields can't overwrite the
  // stored schedule.
  await expect(app.top.getByRole('button', { name: '发布' })).toHaveCount(0)
  await app.tap('重新加载')
  await expect(app.top.getByLabel('日程标题')).toHaveValue('公告张贴情况复查')
  await app.tap('重置')
  await app.tap('确定')
  await expect(page.getByText('已重置')).toBeVisible()
  // Resetting empties the participants, too; it doesn't return to the loaded values.
  await expect(field(app, '参与者')).toContainText('请选择')

  await app.open(`${pages}/create?type=worklog&contentCode=NR3001`)
  await fill(app, '复查公告')
  await app.tap('发布')
  await expect(app.title).toHaveText('创建成功')
  expect(await sent(app, `${work}/add`)).toMatchObject([{ nodeContentCode: 'NR3001' }])
})

/**
 * `before` completes the form for the first attempt, and `correct` changes it for the second.
 * `title` and `cars` are what the details must show in the end; an empty list demands that no car
 * is shown.
 */
const corrections: [
  what: string,
  before: (app: App) => Promise<unknown>,
  correct: (app: App) => Promise<unknown>,
  title: string,
  cars: string[],
][] = [
  [
    'with another car',
    async (app) => {
      await app.top.getByRole('switch').click()
      await app.tap('自己车')
      await app.top.getByLabel('车牌号').fill('浙A11111')
    },
    (app) => app.top.getByLabel('车牌号').fill('浙A22222'),
    '夜间巡查',
    ['沈嘉宁(浙A22222)非公司车'],
  ],
  [
    'as a series, under another title',
    async (app) => {
      await app.tap('更多信息')
      await field(app, '重复频率').click()
      await app.tap('每天')
      await app.tap('确定')
      await chooseTime(app, '结束重复')
    },
    (app) => app.top.getByLabel('日程标题').fill('夜间巡查（北区）'),
    '夜间巡查（北区）',
    [],
  ],
]
for (const [what, before, correct, title, cars] of corrections) {
  test(`a schedule sent again after a lost response, ${what}, is stored once, in its corrected form`, async ({ app, page }) => {
    await app.login()
    await app.open(`${pages}/index`)
    await app.open(`${pages}/create`)
    await fill(app, '夜间巡查')
    await before(app)
    // Calls that are still running must finish first, so that the blocked list affects nothing but
    // the app's search for the stored schedule. As that search fails, the app can't tell whether
    // the schedule exists, and reports a network error.
    await app.allLoaded()
    await page.route(`**${work}/list*`, (call) => call.abort())
    await app.next({ path: `${work}/add`, drop: true })
    await app.tap('发布')
    await expect(page.getByText('网络异常，请检查网络后重试')).toBeVisible()
    await page.unroute(`**${work}/list*`)
    await correct(app)
    await app.tap('发布')
    await expect(app.title).toHaveText('创建成功')
    await app.tap('返回')
    // The corrected title 夜间巡查（北区） contains 夜间巡查 as well. The filter therefore finds the first
    // form and the corrected one, and a count of one rules out that both are stored.
    const made = app.top.locator('.schedule-card').filter({ hasText: '夜间巡查' })
    await expect(made).toHaveCount(1)
    await made.click()
    await expect(app.top.getByText(title, { exact: true })).toBeVisible()
    await expect(app.top.getByRole('heading', { name: /浙A/ })).toHaveText(cars)
  })
}
