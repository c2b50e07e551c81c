/*
 * Checks that inspection work survives a missing network, a process that ends and a database that
 * fails. The records tests load the check items online, cut the network, save a record and upload
 * it later; the phone's files and database outlive `kill`, while the web view doesn't. The page's
 * counters show what still waits on the phone, and `app.requests` shows what was sent. The
 * remaining tests switch real pages to offline mode and check that results, lists and the mode
 * itself stay as they were.
 */
import { type PackagedApp, expect, test } from './support'

const records = '/tests/pages/inspection/records'
const waiting = (app: PackagedApp) => app.top.getByTestId('waiting')

// Each row names the button that saves the record, the counters expected afterwards and the end of
// the address that receives it. Lifts and houses share one address, so only the counters tell them
// apart.
for (const [kind, save, count, path] of [
  ['lift', '存电梯', '电梯1 房屋0 随手拍0', '/eval/app/assign/layer/enter'],
  ['house', '存房屋', '电梯0 房屋1 随手拍0', '/eval/app/assign/layer/enter'],
  ['finding', '存随手拍', '电梯0 房屋0 随手拍1', '/eval/app/assign/waithandle/enter'],
]) {
  test(`a ${kind} recorded without a network arrives once with its photos, though the process ends twice and a colleague continues`, async ({
    install,
  }) => {
    const app = await install()
    const { page, phone } = app
    await app.login()
    await app.showsHome()
    await app.open(records)
    await app.tap('取检查项')
    await expect(page.getByText('检查项已保存')).toBeVisible()
    // Cut only after the check items have been saved, as they can't be fetched from here on.
    await phone.setNetwork('none')
    // The single quotes would end an SQL text early if the description were put into a statement
    // unescaped.
    await app.top.getByLabel('描述').fill("轿厢'异响'")
    phone.picks = 2
    await app.top.getByLabel('添加照片').click()
    await page.getByText('从相册选择').click()
    await expect(app.top.getByAltText('照片')).toHaveCount(2)
    // Saving waits until no photo is still being processed.
    await expect(app.top.getByText('上传中')).toHaveCount(0)
    await app.tap(save)
    await expect(waiting(app)).toHaveText(count)

    await phone.kill()
    await phone.setNetwork('wifi')
    await app.start()
    await app.showsHome()
    await app.open(records)
    // The web view has started anew, so this count can only come from what the phone has stored.
    await expect(waiting(app)).toHaveText(count)
    // The server has stored the record, but the phone never gets the response.
    phone.accident = (_call, { url }) => (String(url).endsWith(path) ? 'ends after' : undefined)
    await app.tap('上传')
    // `kill` sets `ended` as its last step, so the process is completely gone once this holds.
    await expect.poll(() => phone.ended).toBe('killed')
    phone.accident = undefined

    // Another user logs in on the same phone and must find the record that the first one left.
    await app.login('13800000002')
    await app.allLoaded()
    await app.open(records)
    await expect(waiting(app)).toHaveText(count)
    await app.tap('上传')
    await expect(page.getByText('上传结束，成功1条，失败0条')).toBeVisible()
    await expect(waiting(app)).toHaveText('电梯0 房屋0 随手拍0')
    // Counts both attempts together. The second one reports a success without sending the record
    // again, so the app has noticed that it had already arrived.
    expect(await app.requests(path)).toHaveLength(1)
    // Two photos, two uploads: the second attempt doesn't repeat them.
    expect(await app.requests('/oss/upload')).toHaveLength(2)
    await expect.poll(() => phone.files.names('kept', 'DATA')).toEqual([])
  })
}

test('on an iPhone a new result keeps the earlier ones, also at a house whose code the server sends as a number', async ({ install }) => {
  const app = await install({ ios: true })
  await app.login()
  await app.showsHome()
  const row = (name: string) => app.top.getByRole('heading', { name, exact: true })
  await app.open('/pages/workspace/eval/pat/modules/evalPreInit?code=XC3001&id=3001&title=承接查验&name=锦绣江南花园三期')
  await app.top.getByText('房屋', { exact: true }).click()
  await app.top.getByRole('button', { name: '2单元' }).click()
  await expect(row('302室')).toBeVisible()
  await app.allLoaded()
  // Switched only when everything has loaded, because the steps below rely on data that is already
  // there.
  await app.tap('切换离线')
  for (const name of ['302室', '墙地面', '地面空鼓']) await row(name).click()
  for (const text of ['客厅两块空鼓', '卧室一块空鼓']) {
    await app.tap('新增查验结果')
    await app.top.getByLabel('问题描述').fill(text)
    await app.tap('不合格')
    // Waits for each card, so the second result is added to a list that already holds the first.
    await expect(app.top.locator('.result-card').filter({ hasText: text })).toBeVisible()
  }
  await expect(app.top.locator('.result-card')).toHaveCount(2)
})

test('a database that fails to open once opens at the second attempt', async ({ install }) => {
  const app = await install()
  let failures = 0
  // Only calls that open the database are counted. The first finds 0 and fails, the second finds 1
  // and passes, which leaves `failures` at 2.
  app.phone.accident = (call) => (call === 'CapacitorSQLite.open' && !failures++ ? 'fails' : undefined)
  await app.login()
  await app.showsHome()
  await app.open(records)
  await expect(app.top.getByTestId('database')).toHaveText('true')
  // Exactly two attempts: after the successful one the database isn't opened again.
  expect(failures).toBe(2)
})

test('without a database the houses stay online', async ({ install }) => {
  // The plugin is left out of the headers that the bridge announces, so the page sees it as absent
  // instead of getting an error from a call.
  const app = await install({ missing: ['CapacitorSQLite'] })
  await app.login()
  await app.showsHome()
  await app.open('/pages/workspace/eval/pat/house/preIndex?code=XC3001&id=3001&pointCode=DY0302&title=3幢/2单元')
  await expect(app.top.getByText('101室').first()).toBeVisible()
  await app.tap('切换离线')
  await expect(app.page.getByText('暂不支持切换')).toBeVisible()
  // The refused switch must leave the loaded houses on the page.
  await expect(app.top.getByText('101室').first()).toBeVisible()
})

test('the chosen offline mode stays after photos and permission questions', async ({ install }) => {
  const app = await install()
  await app.login()
  await app.showsHome()
  // The value is stored as JSON, hence the quotes inside the quotes.
  await app.page.evaluate(() => localStorage.setItem('corvane:evalTopAssignDataCode', '"DT"'))
  await app.open('/pages/workspace/eval/pat/lift/liftSubListPage?key=XC3001&code=DT03011&parentCode=DT01&title=1号电梯')
  await expect(app.top.getByText('曳引机')).toBeVisible()
  await app.allLoaded()
  await app.tap('切换离线')
  await app.top.getByText('曳引机').click()
  await app.top.getByLabel('添加照片').click()
  await app.page.getByText('从相册选择').click()
  await expect(app.top.getByAltText('照片')).toHaveCount(1)
  await app.leaveUnsaved()
  // The prefix in the title shows the mode, which must still be offline on return from the form.
  await expect(app.title).toHaveText('[离线]1号电梯')
})
