/*
 * Checks files on their way to the phone and from it: documents and pictures that the app saves,
 * and chosen files that it uploads. The simulated phone keeps its files on the disk, so the tests
 * list folders and read contents directly. Saving and cleaning up may go on after the page has
 * reacted, which is why folders and shown files are polled. `openInvoice` leads to the document
 * that the download and preview tests use.
 */
import { readFileSync, truncateSync, writeFileSync } from 'node:fs'
import { basename } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { albums } from './phoneFiles'
import { type PackagedApp, expect, test } from './support'

/**
 * Returns a locator, which is looked up anew at each use. The login at its start makes it usable
 * after `kill` too.
 */
async function openInvoice(app: PackagedApp) {
  await app.login()
  await app.showsHome()
  await app.open('/pages/user/projectSettle/projectDetail?code=JS1001')
  await app.top.getByRole('tab', { name: '项目文件' }).click()
  return app.top.getByRole('listitem').filter({ hasText: '增值税' })
}

test("documents are saved in the user's documents folder, also two with the same name, and another program shows them", async ({
  install,
}) => {
  const app = await install()
  const { files, shown } = app.phone
  const invoice = await openInvoice(app)
  for (const count of [1, 2]) {
    await invoice.getByText('下载').click()
    // Waits for each document to be shown, so the second download meets the first file already
    // saved.
    await expect.poll(() => shown.length).toBe(count)
  }
  const name = '增值税专用发票 0086.pdf'
  // Only the first dot is replaced, which gives "增值税专用发票 0086(1).pdf". It sorts first because "("
  // precedes "." in character order.
  expect(files.names('', 'DOCUMENTS').sort()).toEqual([name.replace('.', '(1).'), name])
  expect(new Set(shown).size).toBe(2)
  // The other program sees the plain name both times, without "(1)", although the two paths
  // differ.
  for (const file of shown) expect([basename(file), readFileSync(file, 'latin1').slice(0, 4)]).toEqual([name, '%PDF'])

  await app.phone.kill()
  const again = await openInvoice(app)
  await again.getByText('下载').click()
  await expect.poll(() => shown.length).toBe(3)
  // Of the three files shown, only the one opened after the restart is left in the cache.
  expect(files.names('opened', 'CACHE')).toHaveLength(1)
})

test('the preview of a document is loaded from the preview service', async ({ install }) => {
  const app = await install()
  const invoice = await openInvoice(app)
  await invoice.getByText('预览').click()
  await expect.poll(() => app.phone.pageAbove).toContain('/onlinePreview?')
  // The preview service gets the document's address in Base64, and it must be the server's
  // address, not one inside the package.
  expect(atob(new URL(app.phone.pageAbove!).searchParams.get('url')!)).toContain('api.example.com/oss/')
})

test('a file that would need more memory than the phone has is refused', async ({ install }, run) => {
  const app = await install()
  await app.login()
  await app.showsHome()
  await app.open('/tests/pages/files/photos')
  const [file, film] = ['公告.pdf', '现场录像.zip'].map((name) => run.outputPath(name))
  writeFileSync(file, '%PDF')
  writeFileSync(film, '')
  // Extends the empty file to 104857601 bytes, one more than 100 MiB, without writing that
  // content.
  truncateSync(film, 100 * 1024 * 1024 + 1)
  const chooser = app.page.waitForEvent('filechooser')
  await app.tap('选择文件')
  // The large file comes first, so its refusal must not stop the small one after it.
  await (await chooser).setFiles([film, file])
  await expect(app.page.getByText('文件大小超出限制')).toBeVisible()
  await expect(app.top.getByText('公告.pdf')).toHaveCount(2)
  // One request for two chosen files: nothing was sent for the refused one.
  expect(await app.requests('/oss/upload')).toHaveLength(1)
})

test('a long press on a picture saves it to the album, also twice', async ({ install }) => {
  const app = await install()
  const { page, phone } = app
  await app.login()
  await app.showsHome()
  await app.open('/pages/workspace/process/process?code=LC1001')
  // A long press needs a touch that stays down for a while, so raw touch events are sent through
  // the DevTools protocol.
  const finger = await page.context().newCDPSession(page)
  for (const count of [1, 2]) {
    await app.top.locator('.stage-node img').first().click()
    await expect(page.getByText('1 / 3')).toBeVisible()
    // The preview may miss a touch while it opens: repeat the long press until the menu shows.
    await expect(async () => {
      await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 195, y: 420 }] })
      await wait(600)
      await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
      // The short timeout lets a missed press be repeated soon.
      await expect(page.getByText('保存图片到相册')).toBeVisible({ timeout: 700 })
    }).toPass()
    await page.getByText('保存图片到相册').click()
    await expect.poll(() => phone.files.names(`${albums}/Corvane`)).toHaveLength(count)
    await expect(page.getByText('保存成功')).toBeVisible()
    // The message must be gone before the next round, which would otherwise take it for its own.
    await expect(page.getByText('保存成功')).toBeHidden()
  }
  // The plugin got copies, which have been deleted.
  await expect.poll(() => phone.files.names('', 'CACHE')).toEqual([])
})
