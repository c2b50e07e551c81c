/*
 * Tests photo uploads, charts and the picture viewer on small pages made for testing. The photo
 * tests choose files held in memory, hold or count the uploads, and compare them with what the
 * page reports. The viewer test uses real mouse movements and repeats them until the viewer
 * reacts.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './support'

/**
 * The content is the same tiny drawing for any name, so tests can tell pictures apart by name
 * alone.
 */
const picture = (name: string) => ({
  name,
  mimeType: 'image/svg+xml',
  buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><rect width="9" height="9"/></svg>'),
})

async function choose(page: Page, open: () => Promise<void>, ...names: string[]) {
  // Listening starts before the chooser opens, since an event that fires earlier would be missed.
  const chooser = page.waitForEvent('filechooser')
  await open()
  await (await chooser).setFiles(names.map(picture))
}

test('photos are uploaded with their own names, and a form waits for the upload', async ({ app, page }) => {
  await app.login()
  await app.open('tests/pages/files/photos')
  // Keeps the uploads pending, so that the first attempt to save meets an unfinished one.
  await app.next({ path: '/oss/upload', hold: true })
  await app.top.getByLabel('添加照片').click()
  await choose(page, () => page.getByText('从相册选择').click(), '门厅.svg', '电梯.svg?x=1#y')
  await app.top.getByText('保存').click()
  await expect(page.getByText('图片正在上传中，请稍后')).toBeVisible()
  await app.release()
  await expect(app.top.getByTestId('log')).toHaveText('uploading ok')
  await app.top.getByText('保存').click()
  // The page starts with 2 photos, and 2 were added.
  await expect(page.getByText('已保存4张')).toBeVisible()
  const uploads = await app.requests('/oss/upload')
  // The second name ends in "svg?x=1#y", yet the uploaded name must end in plain "svg".
  expect(uploads.map(({ body }) => String(body.filename).split('.').pop())).toEqual(['svg', 'svg'])
  expect(uploads[0].body.path).toMatch(/^\/date\/\d{6}\/a\/b$/)
})

test('photos taken without a network are uploaded before the record is saved', async ({ app, page }) => {
  await app.login()
  await app.open('tests/pages/files/photos')
  await app.top.getByRole('switch').click()
  await app.top.getByLabel('添加照片').click()
  await choose(page, () => page.getByText('从相册选择').click(), '门厅.svg')
  // The log reads the same as after a real upload, so only the recorded requests show the
  // difference.
  await expect(app.top.getByTestId('log')).toHaveText('uploading ok')
  expect(await app.requests('/oss/upload')).toHaveLength(0)
  await app.top.getByText('保存').click()
  await expect(page.getByText('已保存3张')).toBeVisible()
  expect(await app.requests('/oss/upload')).toHaveLength(1)
})

test('a chart reports the tapped slice, and appears when its tab opens', async ({ app, page }) => {
  await app.login()
  await app.open('tests/pages/files/charts')
  await app.top.getByText('34票').click()
  await expect(app.top.getByTestId('chosen')).toHaveText('反对 #F52F3E')
  await page.getByText('雷达').click()
  // The chart sits in a tab that was hidden at first, and must still get drawn.
  await expect(app.top.getByText('响应')).toBeVisible()
})

test('a mouse saves, turns and closes pictures in the same way as a finger', async ({ app, page }) => {
  await app.login()
  await app.open('tests/pages/files/photos')
  const pictures = page.locator('.van-image-preview')
  const open = async () => {
    await app.top.getByAltText('照片').first().click()
    await expect(pictures).toContainText('1 / 2')
  }
  await open()
  // Pictures ignore presses while they fade in: repeat the press until the menu shows.
  const save = page.getByText('保存图片到相册')
  await expect(async () => {
    // Holding the button for 700 ms makes this a long press.
    await page.mouse.click(300, 420, { delay: 700 })
    await expect(save).toBeVisible({ timeout: 700 })
  }).toPass()
  const saved = page.waitForEvent('download')
  await save.click()
  expect((await saved).suggestedFilename()).toMatch(/^IMG_\d+\.jpg$/)
  await expect(page.getByText('保存成功')).toBeVisible()

  // The photo can be clicked again only if saving has closed the viewer.
  await open()
  await expect(async () => {
    await page.mouse.move(300, 420)
    await page.mouse.down()
    // Moves 240 pixels to the left in several steps, so that the viewer sees a swipe and not a
    // jump.
    await page.mouse.move(60, 420, { steps: 6 })
    await page.mouse.up()
    await expect(pictures).toContainText('2 / 2', { timeout: 700 })
  }).toPass()
  await page.mouse.click(195, 420)
  await expect(pictures).toBeHidden()
})
