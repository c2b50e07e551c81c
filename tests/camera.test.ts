/*
 * Runs the camera pages in a browser and checks which photos come out of them. A test opens a
 * camera from the form or by its address, taps the shutter, then reads the result from the form or
 * from the stored entry CAMERA_IMAGE_LIST. Small functions build the locators afresh from
 * `app.top` at every use, and `shoot` relies on a shutter that `openCamera` or the test has
 * already brought up. Tests that depend on timers install the simulated clock before the camera
 * opens, so that the page's timers obey it.
 */
import { type App, expect, test } from './support'

// Applies to every test in this file. The sign-in test later finds this position in the watermark,
// where it matches the whole degrees 120 and 30.
test.use({
  permissions: ['camera', 'geolocation'],
  geolocation: { latitude: 30.2767, longitude: 120.1509 },
})

/**
 * The exact match keeps the shutter apart from the button 定时拍照, whose name contains the same
 * characters.
 */
const shutter = (app: App) => app.top.getByRole('button', { name: '拍照', exact: true })
/**
 * The name matches as a part, so the button is still found when its text also holds the number of
 * photos.
 */
const confirm = (app: App) => app.top.getByRole('button', { name: '✓' })
/**
 * The anchors leave out the buttons for deletion, such as 删除第2张照片.
 */
const shots = (app: App) => app.top.getByRole('button', { name: /^第\d+张照片$/ })
const answers = (app: App) => app.top.getByRole('list', { name: '结果' })
const picture = (app: App) => app.top.locator('video')

/** Opens the camera from a form. `fake` names the behaviour of a simulated camera. */
async function openCamera(app: App, { fake = '', ...options }: Record<string, unknown> = {}) {
  await app.login()
  await app.open(`/tests/pages/camera/takePhoto?fake=${fake}`)
  const field = app.top.getByRole('textbox', { name: '选项' })
  // The options are laid over the form's own JSON. An option that is `undefined` removes the key,
  // because `JSON.stringify` drops it.
  await field.fill(JSON.stringify({ ...JSON.parse(await field.inputValue()), ...options }))
  await app.top.getByRole('button', { name: '打开相机' }).click()
  await expect(shutter(app)).toBeVisible()
  // `videoWidth` stays 0 until the stream delivers its size, which can be later than the shutter
  // appears.
  if (!fake) await expect.poll(() => picture(app).evaluate((video: HTMLVideoElement) => video.videoWidth)).toBeGreaterThan(0)
}

/**
 * Counts before the tap and waits for exactly one more photo. A tap that should add nothing must
 * therefore use `shutter` directly.
 */
async function shoot(app: App) {
  const before = await shots(app).count()
  await shutter(app).click()
  await expect(shots(app)).toHaveCount(before + 1)
}

test('the form that opened the camera gets the photos in the order of the shots', async ({ app }) => {
  await openCamera(app)
  await expect(app.top.getByRole('list', { name: '水印' })).toContainText('锦绣江南花园三期 3幢2单元大堂')
  for (let count = 0; count < 3; count++) await shoot(app)
  await shutter(app).click()
  await expect(app.page.getByText('最多拍摄3张照片')).toBeVisible()

  await app.top.getByRole('button', { name: '删除第2张照片' }).click()
  await expect(confirm(app)).toContainText('2')
  // The user taps twice before the page has closed.
  await confirm(app).evaluate((button: HTMLElement) => [1, 2].forEach(() => button.click()))
  await expect(answers(app)).toContainText('photos: 2')
  await expect(app.top.getByAltText('照片')).toHaveCount(2)
  // The form and the page below it remain. If the second tap also went back, the form would be
  // closed too.
  expect(await app.pages()).toHaveLength(2)
  expect(await app.stored('CAMERA_IMAGE_LIST')).toBeNull()
})

/** Taps the button for the camera, which waits for its watermark to load. */
async function openWaitingCamera(app: App) {
  await app.login()
  await expect.poll(() => app.stored('cameraWatermarkInfo')).not.toBeNull()
  await app.open('/tests/pages/camera/takePhoto')
  const field = app.top.getByRole('textbox', { name: '选项' })
  // `replace` changes the first match and leaves other text as it is, so the form's default
  // options must contain eval.100.
  await field.fill((await field.inputValue()).replace('eval.100', 'eval.199'))
  // The hold has to be in place before the tap that sends the request.
  await app.next({ path: '/material/watermark/config/list', hold: true })
  await app.tap('打开相机')
  await expect(app.page.locator('.busy-layer--mask')).toBeVisible()
}

test('a user who goes back while the watermarks load gets no camera', async ({ app }) => {
  await openWaitingCamera(app)
  await app.pressBack()
  await expect(app.top.getByText('更多应用')).toBeVisible()
  // The answer arrives after the user has left. `allLoaded` gives it time to take effect before
  // the pages are counted.
  await app.release()
  await app.allLoaded()
  expect(await app.pages()).toHaveLength(1)
})

test("if the watermark doesn't load, the camera opens without it after a moment, and only once", async ({ app }) => {
  await openWaitingCamera(app)
  await expect(shutter(app)).toBeVisible()
  await app.pressBack()
  await expect(answers(app).getByRole('listitem')).toHaveText(['custom, watermark false', 'no photos'])
  // The same request is still open: the second tap doesn't wait for it again.
  await app.tap('打开相机')
  // The short limit tells a prompt opening from another full wait for the held request.
  await expect(shutter(app)).toBeVisible({ timeout: 2500 })
})

test('a session without photos ends without a message, also by the back key', async ({ app, page }) => {
  await openCamera(app)
  await shoot(app)
  await app.pressBack()
  await expect(answers(app)).toContainText('no photos')
  // `count()` looks once and doesn't retry, so everything must have loaded before it.
  await app.allLoaded()
  expect(await page.getByRole('status').count()).toBe(0)
})

/** Returns the size of a photo, and the position of the bar beside the watermark's text as fractions of this size. */
async function findBar(image: HTMLImageElement) {
  // `evaluate` runs this function inside the page, so it can't use constants or helpers from this
  // file.
  await image.decode()
  const { naturalWidth: width, naturalHeight: height } = image
  // Reads just the left sixteenth of the photo: 75 columns for a width of 1200. The narrow canvas
  // cuts off the rest.
  const edge = Math.round(width / 16)
  const context = Object.assign(document.createElement('canvas'), { width: edge, height }).getContext('2d')!
  context.drawImage(image, 0, 0)
  const { data } = context.getImageData(0, 0, edge, height)
  const found: number[] = []
  for (let at = 0; at < data.length; at += 4) {
    // Accepts strong red with medium green and little blue: 255, 180, 60 counts, white doesn't.
    // Four bytes make a pixel, so `at / 4` is its number, counted row by row from the top.
    if (data[at] > 230 && data[at + 1] > 150 && data[at + 1] < 210 && data[at + 2] < 120) found.push(at / 4)
  }
  // With 75 columns and a height of 1600, pixel 67503 lies in row 900 and column 3, which gives
  // 900 / 1600 = 0.5625 from the top. If no pixel matched, the results are NaN and the comparisons
  // in the test fail.
  const row = (pixel: number) => Math.floor(pixel / edge) / height
  return { width, height, left: (found[0] % edge) / width, top: row(found[0]), bottom: row(found[found.length - 1]) }
}

for (const [name, viewport, shape] of [
  ['upright', { width: 390, height: 844 }, 3 / 4],
  ['across', { width: 844, height: 480 }, 4 / 3],
] as const) {
  test(`the watermark has its correct place at every resolution, with the phone held ${name}`, async ({ app, page }) => {
    test.slow()
    await page.setViewportSize(viewport)
    // One shot for each of the five levels needs a higher limit than the form's default of 3.
    await openCamera(app, { maxCount: 5 })
    const { width, height } = (await picture(app).boundingBox())!
    // The picture keeps its shape, so one direction is enough: 390 × 520 on a screen of 390 × 844
    // gives 1 and 0.62, and the larger value counts.
    expect(Math.max(width / viewport.width, height / viewport.height), 'it fills the screen').toBeGreaterThan(0.9)
    for (const label of ['流畅', '标清', '高清', '超清', '原画']) {
      // The button carries the name of the current level, which changes with each round, so the
      // pattern accepts all five.
      await app.top.getByRole('button', { name: /^(流畅|标清|高清|超清|原画)$/ }).click()
      await app.top.getByText(label, { exact: true }).last().click()
      await app.top.getByText('确认', { exact: true }).click()
      await expect(page.getByText(`分辨率已切换至${label}`)).toBeVisible()
      await expect.poll(() => picture(app).evaluate((video: HTMLVideoElement) => video.videoWidth)).toBeGreaterThan(0)
      await shoot(app)
    }
    await confirm(app).click()
    await expect(app.top.getByAltText('照片')).toHaveCount(5)
    const widths: number[] = []
    for (const image of await app.top.getByAltText('照片').all()) {
      const photo = await image.evaluate(findBar)
      widths.push(photo.width)
      expect(photo.width / photo.height).toBeCloseTo(shape, 2)
      expect(photo.left).toBeLessThan(0.06)
      expect(photo.top).toBeGreaterThan(0.6)
      expect(photo.bottom).toBeGreaterThan(0.9)
      expect(photo.bottom).toBeLessThan(0.98)
    }
    // Equal neighbours pass, as in 720, 720, 1080. `slice` makes a copy, because `sort` would
    // reorder `widths` itself and the comparison would prove nothing.
    expect(widths, 'each level gives at least the size of the one before').toEqual(widths.slice().sort((one, other) => one - other))
    expect(widths[4]).toBeGreaterThan(widths[0] * 1.5)
  })
}

for (const [fake, text] of [
  ['silent', '拍照未响应，请重试'],
  ['failing', '拍照失败，请重试'],
  ['unopened', '相机未初始化，请稍后重试'],
]) {
  test(`a camera that is ${fake} shows a message, and the user can try again`, async ({ app, page }) => {
    await page.clock.install()
    await openCamera(app, { fake })
    // The second round shows that a failed shot doesn't leave the shutter blocked.
    for (const _ of [1, 2]) {
      await shutter(app).click()
      if (fake === 'silent') await page.clock.fastForward(8000)
      await expect(page.getByText(text)).toBeVisible()
      // The first message has to disappear, or it would satisfy the check in the second round.
      await page.clock.fastForward(2000)
      await expect(page.getByText(text)).toBeHidden()
    }
  })
}

test('a slow camera takes one photo at a time, and the form also gets the photo that is taken during the tap on ✓', async ({
  app,
  page,
}) => {
  await openCamera(app, { fake: 'slow', maxCount: undefined })
  await shoot(app)
  // The first tap starts a shot that is still in progress at the second tap, which gets the
  // message. ✓ then follows during that shot, and the form must receive the finished photo and the
  // pending one: 2.
  await shutter(app).click()
  await shutter(app).click()
  await expect(page.getByText('正在处理上一张照片，请稍候')).toBeVisible()
  await confirm(app).click()
  await expect(answers(app)).toContainText('photos: 2')
})

test('a hidden page releases the camera, and a timer that ends meanwhile adds no black photo', async ({ app, page }) => {
  const isRunning = () => picture(app).evaluate((video: HTMLVideoElement) => !!video.srcObject)
  await page.clock.install()
  await openCamera(app)
  await app.top.getByRole('button', { name: '定时拍照' }).click()
  await expect(app.top.getByText('5', { exact: true })).toBeVisible()
  await page.evaluate(() => {
    window.phone.away = true
  })
  await expect.poll(isRunning).toBe(false)
  // Six seconds outlast the countdown of 5, so the timer would end while the camera is released.
  await page.clock.runFor(6000)
  await page.evaluate(() => {
    window.phone.away = false
  })
  await expect.poll(isRunning).toBe(true)
  await expect(shots(app)).toHaveCount(0)

  await app.top.getByRole('button', { name: '定时拍照' }).click()
  await page.clock.runFor(5000)
  await expect(shots(app)).toHaveCount(1)
})

test('after another app has taken the camera, the next tap restores the picture', async ({ app }) => {
  await openCamera(app)
  // The event is sent by hand because a script that calls `stop()` on a track doesn't cause
  // `ended`.
  await picture(app).evaluate((video: HTMLVideoElement) =>
    (video.srcObject as MediaStream).getTracks()[0].dispatchEvent(new Event('ended')),
  )
  await expect(app.top.getByText('相机不可用')).toBeVisible()
  await shoot(app)
  await expect(app.top.getByText('相机不可用')).toBeHidden()
})

test('a user who has refused the camera is led to the settings, and can then take photos', async ({ app, page }) => {
  // An init script takes effect when a page loads, so it comes before the login. The assignment
  // covers the browser's own method, and deleting the property further down uncovers it again.
  await page.addInitScript(() => {
    const reason = 'The request is not allowed by the user agent, possibly because the user denied permission.'
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException(reason, 'NotAllowedError'))
  })
  await app.login()
  await app.open('/tests/pages/camera/takePhoto')
  await app.tap('打开相机')
  const question = app.top.getByRole('dialog').filter({ hasText: '相机/相册权限已被拒绝，请手动前往设置' })
  await expect(question).toBeVisible()
  // The camera is refused once more when the app returns.
  await page.evaluate(() => {
    window.phone.away = true
    window.phone.away = false
  })
  await expect(app.top.getByText('相机不可用')).toBeVisible()
  // The second refusal must not put another dialog on top of the first.
  await expect(question).toHaveCount(1)
  await app.tap('立即设置')
  expect(await app.asked('permission')).toContainEqual(expect.objectContaining({ operation: 'settings' }))

  await page.evaluate(() => {
    window.phone.away = true
    Reflect.deleteProperty(navigator.mediaDevices, 'getUserMedia')
    window.phone.away = false
  })
  await shoot(app)
})

test('the HarmonyOS page returns its photos to the form, too', async ({ app }) => {
  await app.login()
  const context = encodeURIComponent(JSON.stringify({ source: 'eval' }))
  await app.open(`/pages/workspace/camera-harmony/camera?sessionId=s1&context=${context}`)
  await expect.poll(() => picture(app).evaluate((video: HTMLVideoElement) => video.videoWidth)).toBeGreaterThan(0)
  await shoot(app)
  await confirm(app).click()
  await expect(shutter(app)).toHaveCount(0)
  // No form opened this page, so the entry is still stored. It holds the context from the address
  // next to the photos.
  const stored = JSON.parse(await app.stored('CAMERA_IMAGE_LIST'))
  expect(stored).toEqual({ context: { source: 'eval' }, images: [expect.stringMatching(/^blob:/)] })
})

test('the sign-in photo waits for the position and is sent with it', async ({ app, page }) => {
  await app.login()
  // The missing street number must not appear as the text "null" behind the street.
  const place = { city: '杭州市', district: '拱墅区', street: '湖墅南路', streetNum: null }
  await app.next({ path: '/res/location/address', hold: true, body: { code: '0000', msg: '', data: place } })
  await app.open('/pages/workspace/eval/sign/signCamera?width=390&height=844&num=1')
  const stamp = app.top.getByRole('list', { name: '水印' })
  await expect(stamp).toContainText('位置：正在定位中~')
  await shutter(app).click()
  await expect(page.getByText('请先等待定位完成')).toBeVisible()
  await app.release()

  await expect(stamp).toContainText(/位置：杭州市拱墅区 · 湖墅南路(?!null)/)
  await expect(stamp).toContainText(/经度：120\.\d{4} 纬度： 30\.\d{4}/)
  await shoot(app)
  // `num=1` allows a single photo, so this tap adds none.
  await shutter(app).click()
  await expect(shots(app)).toHaveCount(1)
  await app.top.getByRole('button', { name: '确定' }).click()
  await expect(shutter(app)).toHaveCount(0)
  expect(JSON.parse(await app.stored('CAMERA_IMAGE_LIST'))).toHaveLength(1)
})

test('without a position the sign-in camera closes, and never a page opened after it', async ({ app, page }) => {
  await app.login()
  await page.clock.install()
  const failed = page.getByText('获取位置信息失败')
  const open = () => app.open('/pages/workspace/eval/sign/signCamera?num=1')
  // One failure for each of the two openings below.
  await app.next({ path: '/res/location/address', status: 500, times: 2 })
  await open()
  await expect(failed).toBeVisible()
  await page.clock.runFor(1500)
  await expect(shutter(app)).toHaveCount(0)

  await open()
  await expect(failed).toBeVisible()
  await app.top.getByRole('button', { name: '返回' }).click()
  await app.open('/tests/pages/camera/takePhoto')
  // The user has left by hand before the delayed closing was due. Once its time has passed, the
  // page opened since then must still be there.
  await page.clock.runFor(3000)
  expect(await app.route()).toBe('tests/pages/camera/takePhoto')
})
