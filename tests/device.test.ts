/*
 * Runs the app in a browser that plays the part of a phone, and checks what its device services
 * answer, how going back behaves, and how files, copying, position and the privacy prompt work.
 * Many tests open the services page, press a button named after a service and read the JSON that
 * the page prints as its result. The simulated phone lives in `window.phone`: tests put answers in
 * before a call and can read the recorded calls afterwards. Each test gets its own `app`, so a
 * preset has to be made again wherever it's needed.
 */
import type { Page } from '@playwright/test'
import { type App, expect, test } from './support'

const services = '/tests/pages/device/services'

/**
 * `act` runs between the click and the reading, for services that need the user before they can
 * answer. The wait accepts whatever text is there, so this relies on the page emptying the former
 * result when a service starts.
 */
async function answerOf(app: App, service: string, act?: () => Promise<unknown>) {
  await app.top.getByRole('button', { name: service, exact: true }).click()
  await act?.()
  await expect(app.top.getByTestId('result')).not.toBeEmpty()
  return JSON.parse(await app.top.getByTestId('result').innerText())
}

/**
 * `Object.assign` returns its target. `void` drops it, so that Playwright doesn't try to send the
 * whole phone object back to the test.
 */
const setPhone = (page: Page, members: object) => page.evaluate((given) => void Object.assign(window.phone, given), members)

test('the browser simulates the phone that the address names', async ({ app, page }) => {
  // An init script runs before the page's own scripts, so the first scan already finds its answer.
  await page.addInitScript(() => Object.assign(window, { phone: { scan: 'A-1' } }))
  await app.login('13800000001', '/?phone=harmonyos')
  await app.open(services)
  expect(await answerOf(app, 'kind')).toEqual(['harmonyos', false, false])
  expect(await answerOf(app, 'scan')).toBe('A-1')
  expect(
    await answerOf(app, 'scan', async () => {
      // The preset code has served one scan. This one finds none, so the page shows a field and
      // the typed code becomes the answer.
      await page.getByPlaceholder('请输入码的内容').fill('B-2')
      await page.getByRole('button', { name: '确定' }).click()
    }),
  ).toBe('B-2')
  await setPhone(page, { scan: null })
  expect(await answerOf(app, 'scan')).toBeNull()
  expect(await answerOf(app, 'copy')).toBe('复制的内容')
  expect(await answerOf(app, 'wechat')).toEqual({ code: 'known' })
  await setPhone(page, { apple: { answer: { errCode: 1001 } } })
  expect(await answerOf(app, 'apple')).toEqual({ failure: { errCode: 1001 } })

  expect(await answerOf(app, 'expired')).toMatchObject({ statusCode: 302 })
  // The same request that has just returned 302 must now fail, because the network state applies
  // to requests too.
  await setPhone(page, { network: 'none' })
  expect(await answerOf(app, 'network')).toBe('none')
  expect(await answerOf(app, 'expired')).toEqual({ failure: { errMsg: 'request:fail no network' } })

  await setPhone(page, { away: true })
  await setPhone(page, { away: false })
  // One trip to the background and back must leave exactly one `front` after the `first` showing.
  await expect(app.top.getByTestId('shown')).toHaveText('first,front')
  await app.pressBack()
  await expect.poll(() => app.pages()).toEqual(['pages/main/tabbar/index/index'])
})

test('without a clipboard the browser copies in the older way, or shows a message if copying fails', async ({ app, page }) => {
  // As on a page without HTTPS.
  await page.addInitScript(() => Object.defineProperty(navigator, 'clipboard', { value: undefined }))
  await app.login()
  await app.open(services)
  expect(await answerOf(app, 'copy')).toBe('复制的内容')
  // The assignment evaluates to a function, which can't be passed back to the test, so `void`
  // discards it here too. From now on the older way of copying reports failure.
  await page.evaluate(() => void (document.execCommand = () => false))
  expect(await answerOf(app, 'copy')).toHaveProperty('failure')
  await app.open('/pages/user/amountAudit/applyAuditPage?type=audit&payNo=PO7002')
  await app.tap('复制收款账户')
  await expect(page.getByText('复制失败')).toBeVisible()

  await app.open('/tests/pages/inspection/records')
  await app.top.getByLabel('描述').focus()
  // Pastes what the copy before the `execCommand` stub left behind. The two failed attempts since
  // then mustn't have replaced it.
  await page.keyboard.press('Control+V')
  await expect(app.top.getByLabel('描述')).toHaveValue('复制的内容')
})

test('on an iPhone a swipe from the left edge goes back', async ({ app, page }) => {
  await app.login('13800000001', '/?phone=ios')
  await app.open('/pages/user/issue/issue')
  const swipe = async (from: number, to: number) => {
    await page.mouse.move(from, 400)
    await page.mouse.down()
    await page.mouse.move(to, 420, { steps: 3 })
    await page.mouse.up()
  }
  // The first swipe is long but starts 100 pixels from the edge. The second starts at the edge but
  // covers only 45 pixels. Neither may go back, whereas 195 pixels from the edge do.
  await swipe(100, 300)
  await swipe(5, 50)
  expect(await app.pages()).toHaveLength(2)
  await swipe(5, 200)
  await expect.poll(() => app.pages()).toEqual(['pages/main/tabbar/index/index'])

  await app.open('/tests/pages/components/buttons')
  const button = app.top.getByRole('button', { name: '蓝牙' })
  const drag = async (to: number) => {
    // The button moves with each drag, so its position is measured anew every time.
    const { x, y } = (await button.boundingBox())!
    await page.mouse.move(x + 10, y + 20)
    await page.mouse.down()
    await page.mouse.move(to, 300, { steps: 3 })
    await page.mouse.up()
  }
  await drag(20)
  await expect(button).toHaveCSS('left', '0px')
  // The button now sits at the left edge, so this drag starts at x = 10 and runs far to the right,
  // much like a swipe back. It must move the button to the other side and leave the page open.
  await drag(300)
  await expect(button).toHaveCSS('left', '340px')
  expect(await app.pages()).toHaveLength(2)
})

test('picked files are uploaded unchanged and can be downloaded again', async ({ app, page }) => {
  await app.login()
  await app.open(services)
  const answerAfterPicking = (service: string, name: string, mimeType: string, buffer: Buffer) => {
    // The listener has to be in place before the click that opens the file chooser.
    page.once('filechooser', (chooser) => chooser.setFiles({ name, mimeType, buffer }))
    return answerOf(app, service)
  }
  const picture = Buffer.from(
    await page.evaluate(() => {
      const canvas = document.createElement('canvas')
      canvas.width = 400
      canvas.height = 300
      // A data URL has its Base64 data after the comma, so the second part decodes to the bytes of
      // a real PNG.
      return canvas.toDataURL('image/png').split(',')[1]
    }),
    'base64',
  )
  // The smaller size keeps the proportions: 400 × 300 divided by four gives 100 × 75.
  expect(await answerAfterPicking('photoSizes', '外墙.png', 'image/png', picture)).toEqual([
    '外墙.png',
    { width: 400, height: 300 },
    { width: 100, height: 75 },
  ])
  expect(await answerAfterPicking('upload', '记录.txt', 'text/plain', Buffer.from('三幢漏水'))).toEqual([200, '三幢漏水'])
})

test('the position uses the coordinates of Chinese maps, and has an address', async ({ app, context }) => {
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ longitude: 120.1551, latitude: 30.2741 })
  await app.login()
  await app.open(services)
  const position = await answerOf(app, 'position')
  // Four digits allow a deviation of 0.00005. The browser's own longitude, 120.1551, is about
  // 0.0047 away, so an unconverted position would fail.
  expect(position.longitude).toBeCloseTo(120.15979, 4)
  expect(position.address).toMatchObject({ city: '杭州市' })
})

test("the app can't be used after a refused privacy prompt", async ({ app, page }) => {
  await page.goto(`${app.server}/?privacy=ask`)
  await page.getByRole('button', { name: '不同意', exact: true }).click()
  await expect(page.getByText('温馨提示')).toBeVisible()
  await page.getByRole('button', { name: '不同意并退出应用' }).click()
  // The first refusal leads to a second prompt, and refusing there asks the phone to quit. No page
  // may have opened behind the prompts.
  await expect.poll(() => page.evaluate(() => window.phone.calls)).toEqual([{ service: 'app', operation: 'quit', data: {} }])
  expect(await app.pages()).toEqual([])

  // A refusal isn't remembered: the reload asks again, and agreeing leads to the login page.
  await page.reload()
  await page.getByRole('button', { name: '同意', exact: true }).click()
  await expect.poll(() => app.pages()).toEqual(['pages/main/login/login'])
})
