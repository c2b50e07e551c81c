/*
 * Follows a company car through the schedule pages: taking it, returning it, registering a
 * violation and reading the statistics. The small locators at the top find fields, tabs and ranked
 * rows by their accessible names, and `sent` gives the bodies of the requests to a path. Many
 * tests make a reply fail, wait or get lost with `app.next` and then count the requests, because a
 * repeated return or violation would be wrong even where the screen looks right. Where someone
 * else has to act in between, `colleagueOf` calls the server directly, past the page under test.
 */
import { choosePhotos, photos } from './choosePhotos'
import { colleagueOf } from './colleague'
import { habits } from './habits'
import { type App, expect, test } from './support'

const folder = '/pages/workspace/teamwork/schedule'
const doorVisit = `${folder}/detail?code=RC1002`
const use = '/teamwork/tk/schedule/car/use'
const deal = '/teamwork/tk/schedule/car/illegally/deal'
const statistics = '/teamwork/tk/car/use/statistics'

/**
 * Matches only the start of the name, so that a field is found both when empty and when its chosen
 * value follows the label. The label goes into the pattern unescaped and must not contain special
 * characters.
 */
const field = (app: App, label: string) => app.top.getByRole('button', { name: new RegExp(`^${label}`) })
const tab = (app: App, name: string) => app.top.getByRole('tab', { name })
/**
 * A ranked row begins with its position, so "1 浙A·3D907" and "1浙A·3D907" both match the plate.
 * Buttons that merely contain the name don't.
 */
const ranked = (app: App, name: string) => app.top.getByRole('button', { name: new RegExp(`^\\d+ ?${name}`) })
const sent = async (app: App, path: string) => (await app.requests(path)).map(({ body }) => body)

habits('cars', {
  // The page with the details gets the person from the page below.
  async prepare(app) {
    await app.open(`${folder}/car-record`)
    await ranked(app, '沈嘉宁').click()
  },
  pages: [`${folder}/car-record`, `${folder}/car-detail`],
  loads: [[`${folder}/car-record`, statistics, '沈嘉宁']],
  changes: {
    'a car that was taken': {
      below: doorVisit,
      // Types the plate of the driver's own car instead of choosing one from the list, so this
      // change doesn't occupy a car that others could take.
      async make(app) {
        await app.tap('用车')
        await app.tap('自己车')
        await app.top.getByLabel('车牌号').fill('浙A12345')
        await app.tap('确认用车')
        await app.tap('确定')
      },
      path: use,
      shows: (app) => expect(app.top.getByText('沈嘉宁(浙A12345)')).toBeVisible(),
    },
  },
})

/** Uploads a notice, up to the question whether to register the violation. */
async function uploadNotice(app: App) {
  await app.tap('上传处罚单并登记')
  // The wait has to start before the click and is awaited only afterwards. If it started later,
  // the event could already have passed; if it were awaited here, the click would never happen.
  const chooser = app.page.waitForEvent('filechooser')
  await app.page.getByText('从相册选择').click()
  await (
    await chooser
  ).setFiles({
    name: '处罚单.svg',
    mimeType: 'image/svg+xml',
    buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>'),
  })
  // Stops while the question is open. The caller can then decide what happens to the request
  // before tapping "确定".
  await expect(app.page.getByText(/^已上传 1 张处罚单照片，确定为车牌号 浙A·\S+ 登记违章吗？/)).toBeVisible()
}

// One long story whose parts build on each other: the return needs the car taken before, the
// violation needs the finished trip, and the statistics count both.
test('a car is taken, returned and reported for a violation, and shows in the statistics', async ({ app, page }) => {
  test.slow()
  await app.login()
  await app.open(doorVisit)
  await app.tap('用车')
  await app.tap('确认用车')
  await expect(page.getByText('请输入或选择车牌号')).toBeVisible()
  await field(app, '车牌号').click()
  // The list names the user of a car in use, and this car can't be chosen.
  await expect(app.top.getByRole('button', { name: '浙A·Q5563(沈嘉宁)' })).toBeDisabled()
  // `exact` leaves out entries in which the name of a user follows the plate.
  await app.top.getByText('浙A·3D907', { exact: true }).click()
  await expect(field(app, '车牌号')).toContainText('浙A·3D907')

  // The form isn't sent while a photo is being uploaded.
  await app.next({ path: '/oss/upload', hold: true })
  await choosePhotos(app, '车头.svg')
  await app.tap('确认用车')
  await expect(page.getByText('图片正在上传中，请稍后')).toBeVisible()
  await app.release()
  // Sending is possible only after the upload has ended, so the next attempt must not start
  // earlier.
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  // Refuses the first attempt only. The form has to keep the plate and the photo, since the second
  // attempt below sends them without any new input.
  await app.next({ path: use, code: '1001', msg: '该车辆刚刚被他人使用' })
  await app.tap('确认用车')
  await app.tap('确定')
  await expect(page.getByText('该车辆刚刚被他人使用')).toBeVisible()
  await app.tap('确认用车')
  await expect(page.getByText('确定要使用车牌为 浙A·3D907 的车辆吗？')).toBeVisible()
  await app.tap('确定')
  await expect(page.getByText('用车成功')).toBeVisible()
  // The refused attempt was recorded too, so only the last body is compared. The list of images
  // must have exactly one entry, filed under the code of the schedule.
  expect((await sent(app, use)).pop()).toEqual({
    plateCode: '浙A·3D907',
    scheduleCode: 'RC1002',
    carType: 1,
    imageList: [expect.stringContaining('/teamwork/RC1002/userCarImages/')],
  })

  await app.tap('还车')
  await app.tap('确认还车')
  await expect(page.getByText('请先上传还车图片')).toBeVisible()
  await choosePhotos(app, '仪表盘.svg')
  // The photo from taking the car is shown as well, hence 2 after adding one. In a later test the
  // car was taken without images, and the same step gives 1.
  await expect(photos(app)).toHaveCount(2)
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await app.tap('确认还车')
  await app.tap('确定')
  await expect(page.getByText('请输入本次行程的公里数', { exact: true }).last()).toBeVisible()
  // Zero kilometres is a valid entry and must not be treated like the empty field that was refused
  // just before.
  await app.top.getByLabel('公里数').fill('0')
  // The response gets lost, but the server has stored the return.
  await app.next({ path: '/teamwork/tk/schedule/car/return', drop: true })
  await app.tap('确认还车')
  await app.tap('确定')
  await expect(page.getByText('还车成功')).toBeVisible()
  // An expected array also fixes the length, so a second request would fail here. The page has to
  // find out that the return is stored instead of sending it again.
  expect(await sent(app, '/teamwork/tk/schedule/car/return')).toMatchObject([{ scheduleCode: 'RC1002', useKilometers: 0 }])
  await expect(app.top.getByText('已还')).toBeVisible()

  await app.tap('违章登记')
  await app.tap('直接登记')
  await expect(page.getByText('请先选择用车记录')).toBeVisible()
  await field(app, '浙A·3D907').click()
  await app.tap('直接登记')
  await app.tap('取消')
  // The sheet shows again, with nothing chosen.
  await field(app, '浙A·3D907').click()
  await expect(field(app, '违章时间')).toBeVisible()
  await uploadNotice(app)
  await app.next({ path: deal, drop: true })
  await app.tap('确定')
  await expect(page.getByText('登记违章成功')).toBeVisible()
  // Here, too, the lost response must not lead to a second registration, and the tab with the
  // violations opens as after any success.
  expect(await sent(app, deal)).toHaveLength(1)
  await expect(tab(app, '违章记录')).toHaveAttribute('aria-selected', 'true')
  await app.pressBack()
  await expect(app.top.getByAltText('违章')).toBeVisible()

  await app.open(`${folder}/car-record`)
  await expect(ranked(app, '沈嘉宁')).toContainText('2次')
  await tab(app, '车辆统计').click()
  // On a small phone, too, a plate fits into a single line.
  const { width, height } = page.viewportSize()!
  await page.setViewportSize({ width: 360, height: 640 })
  // A plate broken into two lines would be higher than 30 pixels.
  expect((await app.top.getByText('浙A·3D907').boundingBox())!.height).toBeLessThan(30)
  await page.setViewportSize({ width, height })
  await ranked(app, '浙A·3D907').click()
  await expect(app.title).toHaveText('浙A·3D907(1)')
  await app.tap('详情')
  await expect(tab(app, '违章记录')).toHaveAttribute('aria-selected', 'true')
  await expect(photos(app)).not.toHaveCount(0)
  await field(app, '浙A·3D907').click()
  await app.tap('取消违章')
  await app.tap('确定')
  await expect(page.getByText('取消违章成功')).toBeVisible()
  await expect(app.top.getByText('暂无违章记录')).toBeVisible()
  await app.pressBack()
  // The page below was loaded before the violation was cancelled. It has to drop the mark on
  // return instead of showing its old state.
  await expect(app.top.getByAltText('违章')).toHaveCount(0)

  // The detail of a project counts the same car uses as the list, not those of today alone.
  await app.pressBack()
  await tab(app, '项目统计').click()
  const project = app.top.locator('.project-uses__row').nth(1)
  // Has to be read before the click, which leaves the list. The detail must then show the same
  // number of hours.
  const hours = await project.locator('b').first().textContent()
  await project.click()
  await expect(app.top.locator('.car-overview')).toContainText(`用车时长：${hours}小时`)
  // Its old figures don't stay above the uses of other days.
  await app.next({ path: '/teamwork/tk/project/car/overview', status: 500, times: 2 })
  await app.tap('选择日期')
  const firstDay = app.top.getByRole('gridcell', { name: '开始' })
  await firstDay.click()
  // The same cell is clicked twice, for the start and for the end, which gives a period of a
  // single day.
  await firstDay.click()
  await app.tap('确认')
  await expect(app.top.locator('.car-overview')).toHaveCount(0)
})

test("a car that a colleague has taken first is refused, and can't be chosen any more", async ({ app, page }) => {
  await app.login()
  await app.open(doorVisit)
  await app.tap('用车')
  await field(app, '车牌号').click()
  await app.top.getByText('浙A·3D907', { exact: true }).click()
  // The colleague acts only after the car has been chosen in the form. The list on the screen
  // still offered it as free, so the refusal has to come on confirming.
  const colleague = await colleagueOf(app, '13800000005')
  const schedule = { title: '巡查', place: '东门', type: 2, desc: '', startDate: '2027-01-05 09:00:00', endDate: '2027-01-05 10:00:00' }
  const memberList = [{ phone: '13800000005', name: '顾明远' }]
  // The new schedule's code is returned, and the colleague needs it to take the car for a trip of
  // their own.
  const scheduleCode = await colleague.post('/teamwork/tk/work/schedule/add', { ...schedule, memberList, visibilityRequest: { type: 1 } })
  await colleague.post(use, { scheduleCode, plateCode: '浙A·3D907', carType: 1, imageList: [] })
  await app.tap('确认用车')
  await app.tap('确定')
  await expect(page.getByText('该车辆正由顾明远使用')).toBeVisible()
  await field(app, '车牌号').click()
  await expect(app.top.getByRole('button', { name: '浙A·3D907(顾明远)' })).toBeDisabled()
})

test("the typed kilometres of a trip aren't preset for the next trip", async ({ app }) => {
  await app.login()
  await app.open(doorVisit)
  await app.tap('用车')
  await app.top.getByLabel('公里数').fill('35')
  // Leaves the form without sending it. What was typed must be gone when the form opens again.
  await app.pressBack()
  await app.tap('用车')
  await expect(app.top.getByLabel('公里数')).toHaveValue('')
})

test('a car is returned once, even if the response got lost and the schedule has become private meanwhile', async ({ app, page }) => {
  const path = '/teamwork/tk/schedule/car/return'
  const { post } = await colleagueOf(app)
  const schedule = {
    title: '体检',
    place: '市一医院',
    type: 2,
    desc: '',
    startDate: '2027-01-05 09:00:00',
    endDate: '2027-01-05 10:00:00',
    visibilityRequest: { type: 2 },
  }
  const [owner, driver] = [
    { phone: '13800000002', name: '周启航' },
    { phone: '13800000001', name: '沈嘉宁' },
  ]
  const code = await post<string>('/teamwork/tk/work/schedule/add', { ...schedule, memberList: [owner, driver] })
  await (await colleagueOf(app, driver.phone)).post(use, { scheduleCode: code, plateCode: '浙A·3D907', carType: 1, imageList: [] })
  // Runs after the car was taken. The new list of members leaves out the driver, who still has the
  // car and must be able to return it, although the schedule is private by now.
  await post('/teamwork/tk/work/schedule/modify', { ...schedule, code, memberList: [owner] })

  await app.login(driver.phone)
  await app.open(`${folder}/detail?code=${code}`)
  await app.tap('还车')
  await choosePhotos(app, '仪表盘.svg')
  await expect(photos(app)).toHaveCount(1)
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await app.top.getByLabel('公里数').fill('5')
  // After the refusal the page below fails to load, without replacing the message.
  await app.next({ path, code: '1001', msg: '还车服务繁忙' })
  await app.next({ path: '/teamwork/tk/work/schedule/detail', code: '1001', msg: '日程服务繁忙' })
  await app.tap('确认还车')
  await app.tap('确定')
  await expect(page.getByText('还车服务繁忙')).toBeVisible()
  // Gives the failing reload time to finish. The check is then repeated, because a later message
  // could have replaced the refusal.
  await app.allLoaded()
  await expect(page.getByText('还车服务繁忙')).toBeVisible()
  await app.next({ path, drop: true })
  await app.tap('确认还车')
  await app.tap('确定')
  await expect(page.getByText('还车成功')).toBeVisible()
  // One request was refused and one lost its response. A third would mean that the return was sent
  // again although the server had stored it.
  expect(await sent(app, path)).toHaveLength(2)
})

test('a car is returned once, also if codes arrive as numbers', async ({ app, page }) => {
  const path = '/teamwork/tk/schedule/car/return'
  const times = { startDate: '2027-01-05 09:00', endDate: '2027-01-05 10:00' }
  const schedule = { title: '巡查', ...times, returnCarBtnFlag: true, usePlateCode: '浙A·3D907' }
  await app.login()
  // The same detail answers up to nine requests, as the page may load it again along the way. It
  // still offers the return every time, so it can't prove that the car is back.
  await app.next({ path: '/teamwork/tk/work/schedule/detail', body: { code: '0000', data: schedule }, times: 9 })
  await app.open(`${folder}/detail?code=5001`)
  await app.tap('还车')
  await choosePhotos(app, '仪表盘.svg')
  await expect(photos(app)).toHaveCount(1)
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await app.top.getByLabel('公里数').fill('5')
  // This status leaves open whether the return was stored. The list of uses below settles it, with
  // the code as the number 5001 while the address holds the text "5001". A strict comparison of
  // the two would miss the entry.
  await app.next({ path, status: 502 })
  const uses = [{ scheduleCode: 5001, returnFlag: true, useKilometers: 5 }]
  await app.next({ path: '/teamwork/tk/car/use/page', body: { code: '0000', data: { data: uses, totalCount: 1 } } })
  await app.tap('确认还车')
  await app.tap('确定')
  await expect(page.getByText('还车成功')).toBeVisible()
})

test("a notice that never arrived doesn't count as sent, although its violation is registered", async ({ app, page }) => {
  await app.login()
  await app.open(`${folder}/detail?code=RC1001`)
  await app.tap('违章登记')
  const entry = app.top.locator('.illegally-popup__entry button').first()
  await entry.click()
  // Registers the violation without a notice, so the record already has one when the notice is
  // sent later.
  await app.tap('直接登记')
  await app.tap('确定')
  await expect(page.getByText('登记违章成功')).toBeVisible()
  await tab(app, '用车记录').click()
  await entry.click()
  await uploadNotice(app)
  // Cuts off every request before it reaches the server, unlike a dropped response, where the
  // change is stored. The violation from the first part must not be taken as proof that the notice
  // arrived.
  await page.route(`**${deal}`, (call) => call.abort())
  await app.tap('确定')
  await expect(page.getByText(/网络异常/)).toBeVisible()
  // After a success the page changes to the tab with the violations. Staying here shows that the
  // failure was recognised.
  await expect(tab(app, '用车记录')).toHaveAttribute('aria-selected', 'true')
})

test('people never show in the list of cars, and each period requests its own days', async ({ app, page }) => {
  const asked = async () => (await sent(app, statistics)).pop()
  await app.login()
  await app.open(`${folder}/car-record`)
  await expect(ranked(app, '沈嘉宁')).toBeVisible()
  await app.next({ path: statistics, code: '1001', msg: '统计服务繁忙' })
  await tab(app, '车辆统计').click()
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  // The people loaded before must go even though the cars failed to load, or they would stand
  // under the wrong tab.
  await expect(ranked(app, '沈嘉宁')).toHaveCount(0)
  await app.tap('重新加载')
  await expect(ranked(app, '浙A·F1280')).toBeVisible()

  // A shorter period can be chosen while a slow period loads. A car without hours has a row like any other car.
  await app.next({ path: statistics, hold: true })
  await app.tap('月')
  const cars = [{ name: '浙A·F1280', useHour: 6 }, { name: '浙A·3D907' }].map((car) => ({ ...car, kilometerCount: 9, illegallyCount: 0 }))
  await app.next({ path: statistics, body: { code: '0000', data: cars } })
  await app.tap('周')
  await expect(ranked(app, '浙A·3D907')).toBeVisible()
  await app.release()
  // The width is the share of the longest use: 6 of 6 hours gives 100%, and the car without
  // `useHour` gives 0% and not an invalid width.
  const bar = (name: string) => ranked(app, name).locator('.use-ranking__bar > span')
  await expect(bar('浙A·F1280')).toHaveAttribute('style', /width: 100%/)
  await expect(bar('浙A·3D907')).toHaveAttribute('style', /width: 0%/)

  // A month back from 31 March would be 31 February. The start has to be the last day of February,
  // the 28th, and not run over into March.
  await page.clock.setSystemTime(new Date('2027-03-31T10:00:00+08:00'))
  await app.next({ path: statistics, status: 503 })
  await app.tap('月')
  await expect(ranked(app, '浙A·3D907')).toHaveCount(0)
  await app.tap('重新加载')
  await expect.poll(asked).toEqual({ type: 2, startDate: '2027-02-28 00:00:00', endDate: '2027-03-31 23:59:59' })
  await app.tap('周')
  // The same day of the week before counts as the start, so the period from the 24th to the 31st
  // covers eight calendar days.
  await expect.poll(asked).toEqual({ type: 2, startDate: '2027-03-24 00:00:00', endDate: '2027-03-31 23:59:59' })

  // The period "今天" moves on overnight.
  await app.tap('今天')
  // Nothing is tapped after midnight. The page has to notice the new day by itself and request it.
  await app.sleepUntil('2027-04-01T08:00')
  await expect.poll(asked).toEqual({ type: 2, startDate: '2027-04-01 00:00:00', endDate: '2027-04-01 23:59:59' })

  // The labels of a chosen day fit into a single line, and the button keeps its distance from the screen's edge.
  await app.tap('自定义')
  await expect(app.top.getByRole('gridcell', { name: '开始日期' })).toBeInViewport()
  for (const word of ['开始日期', '结束日期']) expect((await app.top.getByText(word).boundingBox())!.height).toBeLessThan(20)
  // Distance from the lower edge of the button to that of the window: in a window of 640 pixels, a
  // button that ends at 628 gives 12. It is polled below, as the sheet may still be moving.
  const room = () =>
    app.top.getByRole('button', { name: '确认' }).evaluate((button) => innerHeight - Math.round(button.getBoundingClientRect().bottom))
  await expect.poll(room).toBe(12)
})
