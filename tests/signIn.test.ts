/*
 * Checks attendance at a project, where the position, an optional photo and the earlier records
 * decide what the user can do. The browser supplies a fixed position, and the project's setting is
 * put into local storage before the page opens. The tests then cover lost responses, records that
 * fail to load, and a position that is missing, new or out of date. The recorded requests show
 * what was sent, or that nothing was.
 */
import { expect, test } from './support'

test.use({ permissions: ['camera', 'geolocation'], geolocation: { latitude: 30.2767, longitude: 120.1509 } })

const page = '/pages/workspace/eval/sign/sign'
const records = '/sec/eval/worker/attendance/record'
const sign = '/sec/eval/attendance'
/**
 * The position holds longitude before latitude. The browser's position lies about 290 metres north
 * and 400 metres west of it, so roughly 500 metres away and within the limit of 1000.
 */
const setting = { position: [120.1551, 30.2741], distanceLimits: 1000, address: '湖墅南路 268 号', takePhotosFlag: true }

test('a worker signs in with a photo and the place, and can later sign out; a lost response leads to no second sign-in', async ({
  app,
  page: view,
}) => {
  await app.login()
  await view.evaluate((value) => localStorage.setItem('corvane:evalProjectSignInfo', JSON.stringify(value)), setting)
  await app.open(`${page}?code=XC3001`)
  await expect(app.top.getByText('500米')).toBeVisible()
  await app.top.getByRole('button', { name: /上班打卡/ }).click()
  await expect(view.getByText('请先拍照')).toBeVisible()

  await app.top.getByLabel('备注').fill('东门集合')
  await app.top.getByLabel('添加照片').click()
  const shutter = app.top.getByRole('button', { name: '拍照', exact: true })
  await expect(app.top.getByRole('list', { name: '水印' })).toContainText('湖墅南路')
  // Taps the shutter again until a photo shows up within a second. Exactly one photo must be left
  // after the camera closes.
  await expect(async () => {
    await shutter.click()
    await expect(app.top.getByRole('button', { name: '第1张照片', exact: true })).toBeVisible({ timeout: 1000 })
  }).toPass()
  await app.tap('确定')
  await expect(app.top.getByAltText('照片')).toHaveCount(1)
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  // The remark was typed before the camera opened and must still be there afterwards.
  await expect(app.top.getByLabel('备注')).toHaveValue('东门集合')

  await app.next({ path: sign, drop: true })
  await app.top.getByRole('button', { name: /上班打卡/ }).click()
  await expect(view.getByText('打卡成功')).toBeVisible()
  const [sent] = await app.requests(sign)
  expect(sent!.body).toMatchObject({
    projectCode: 'XC3001',
    attendanceType: 1,
    remark: '东门集合',
    photo: expect.stringMatching(/^http.*\/signImages\//),
  })
  // Longitude comes first here too. Two decimals are fixed and further digits are left open:
  // 120.1509,30.2767 matches.
  expect(sent!.body.coordinate).toMatch(/^120\.15\d+,30\.27\d+$/)
  await expect.poll(() => app.route()).not.toContain('sign/sign')

  await app.open(`${page}?code=XC3001`)
  // The reopened page shows a single record, although the response to the sign-in was lost.
  await expect(app.top.getByText('已打卡')).toHaveCount(1)
  await expect(app.top.getByRole('button', { name: /下班打卡/ })).toBeVisible()
})

test("the user can't sign in before the earlier records have loaded, nor a third time", async ({ app }) => {
  await app.login()
  await app.next({ path: records, status: 500 })
  await app.open(`${page}?code=KH3001`)
  await expect(app.top.getByText('服务调用失败')).toBeVisible()
  // Without the records the page can't tell whether signing in or signing out is next, so it
  // offers neither.
  await expect(app.top.getByRole('button', { name: /打卡/ })).toHaveCount(0)
  await app.tap('重新加载')
  await expect(app.top.getByRole('button', { name: /下班打卡/ })).toBeVisible()

  await app.open(`${page}?code=KH3002`)
  await expect(app.top.getByText('已打卡')).toHaveCount(2)
  // With two records the button is still there, but a tap must not send anything; the last line of
  // the test checks this.
  await app.top.getByRole('button', { name: /打卡$/ }).click()
  await app.open(`${page}?code=KH3003`)
  await expect(app.top.getByText('08:31')).toBeVisible()
  expect(await app.requests(sign)).toEqual([])
})

test('after a failed search for the position the next tap searches again', async ({ app, page: view, context }) => {
  // Takes back the permissions granted at the top, so the first search for the position fails.
  await context.clearPermissions()
  await app.login()
  await app.open(`${page}?code=XC3001`)
  await expect(view.getByText('获取位置信息失败')).toBeVisible()
  await context.grantPermissions(['geolocation'])
  // This tap only starts a new search. The taps in the loop below sign in as soon as a position
  // has been found.
  await app.top.getByRole('button', { name: /上班打卡/ }).click()
  await expect(view.getByText('正在获取定位，请稍等')).toBeVisible()
  await expect(async () => {
    await app.top.getByRole('button', { name: /上班打卡/ }).click()
    await expect(view.getByText('打卡成功')).toBeVisible({ timeout: 500 })
  }).toPass()
})

// The latitude tells the cases apart: 30.2967 is the new position, 30.2767 the one from before the
// user left.
for (const [found, coordinate] of [
  [true, /^120\.15\d+,30\.29\d+$/],
  [false, /^120\.15\d+,30\.27\d+$/],
] as const) {
  test(`after a return to the app the user signs in at the ${found ? 'new position' : 'last known position'}`, async ({
    app,
    page: view,
  }) => {
    await app.login()
    await view.evaluate((value) => localStorage.setItem('corvane:evalProjectSignInfo', JSON.stringify(value)), {
      ...setting,
      takePhotosFlag: false,
    })
    await app.open(`${page}?code=XC3001`)
    await expect(app.top.locator('.plain-map__marker')).toBeVisible()
    await view.evaluate((isFound) => {
      // Replaced before the return, so the search made on return meets this version. The delay of
      // a second lets the tap come while that search is still running.
      navigator.geolocation.getCurrentPosition = (take, refuse) =>
        void setTimeout(() => {
          if (isFound) take({ coords: { latitude: 30.2967, longitude: 120.1509, accuracy: 5 } } as GeolocationPosition)
          else refuse!({ message: 'timeout' } as GeolocationPositionError)
        }, 1000)
      // Leaves the app and returns to it at once.
      window.phone.away = true
      window.phone.away = false
    }, found)
    await app.top.getByRole('button', { name: /上班打卡/ }).click()
    await expect(view.getByText('打卡成功')).toBeVisible()
    expect((await app.requests(sign))[0].body.coordinate).toMatch(coordinate)
  })
}
