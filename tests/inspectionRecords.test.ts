/*
 * Checks that inspection records made on the phone reach the server once and with their photos,
 * through broken connections and restarts. The helpers work one page by its buttons and read its
 * counters of waiting records. Since the page could be wrong about the outcome, `stored` asks the
 * server itself, and `keptPhotos` looks into the browser's private file system. A test calls
 * `open` first, and again for a restart; records wait there until 上传 is tapped.
 */
import { type App, expect, test } from './support'

const enterResult = '/eval/app/assign/layer/enter'
const enterFinding = '/eval/app/assign/waithandle/enter'
/**
 * The picture is 1600 pixels wide, so a small copy can be told from it: the last test expects 320,
 * a fifth.
 */
const picture = (name: string) => ({
  name,
  mimeType: 'image/svg+xml',
  buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="1600" height="1200"><rect width="900" height="900"/></svg>'),
})

/** Starts the app again, as if it had been killed. Its database and files stay. */
async function open(app: App) {
  await app.login()
  await app.open('tests/pages/inspection/records')
  // Recording relies on the database, so nothing goes on before the page reports that it has it.
  await expect(app.top.getByTestId('database')).toHaveText('true')
}

async function fetchItems(app: App) {
  await app.tap('取检查项')
  await expect(app.page.getByText('检查项已保存')).toBeVisible()
}

async function takePhotos(app: App, ...names: string[]) {
  await app.top.getByLabel('添加照片').click()
  // The wait starts before the tap, since the event could otherwise pass unnoticed; its result is
  // awaited after the tap.
  const chooser = app.page.waitForEvent('filechooser')
  await app.page.getByText('从相册选择').click()
  await (await chooser).setFiles(names.map(picture))
  await expect(app.top.getByAltText('照片')).toHaveCount(names.length)
  await expect(app.top.getByText('上传中')).toHaveCount(0)
}

const waiting = (app: App) => app.top.getByTestId('waiting')

interface Stored {
  content: string
  imageLst: { url: string }[] | null
}

/** Returns the results and findings on the server: text and number of photos that can be opened. */
async function stored(app: App): Promise<string[]> {
  const headers = { 'X-Token': await app.stored('token') }
  const get = async (address: string) => (await (await fetch(app.server + address, { headers })).json()).data
  const project = 'assignCode=XC3001&communityId=3001'
  const groups: { assignDataCode: string; dataLst: Stored[] }[] = await get(`/eval/app/assign/waithandle/list?${project}&waitHandle=false`)
  // Each string completes the query after `assignDataCode=` and so brings its own `pointCode`
  // along.
  const lists: { data: Stored[] }[] = await Promise.all(
    ['DT0101&pointCode=DT0101', 'FW0101&pointCode=FW030201'].map((item) =>
      get(`/eval/assign/data/point/result/list?${project}&pageNo=1&pageSize=20&assignDataCode=${item}`),
    ),
  )
  // The results come first, then the findings of group `HW`; `flat()` drops the empty lists that
  // the other groups give.
  const records = [
    ...lists.map(({ data }) => data),
    ...groups.map(({ assignDataCode, dataLst }) => (assignDataCode === 'HW' ? dataLst : [])),
  ].flat()
  return Promise.all(
    records.map(async ({ content, imageLst }) => {
      // A photo counts if its address answers with success, so a record that lists two photos of
      // which one is gone yields 1. `null` counts as no photos.
      const photos = await Promise.all((imageLst ?? []).map(({ url }) => fetch(url)))
      return `${content} ${photos.filter(({ ok }) => ok).length}`
    }),
  )
}

/** Returns the number of photos that are still kept on the phone. */
const keptPhotos = (app: App) =>
  app.page.evaluate(async () => {
    // Without `create` the call fails if the folder doesn't exist, so a missing folder isn't taken
    // for 0 photos.
    const folder = await (await navigator.storage.getDirectory()).getDirectoryHandle('kept')
    const names: string[] = []
    for await (const name of (folder as unknown as { keys(): AsyncIterable<string> }).keys()) names.push(name)
    return names.length
  })

/**
 * Both orders hold a request while the app is killed. Under `never` the server ends up without the
 * record, under `late` it has stored it and just the answer is outstanding.
 */
const never = { hold: true, status: 503 }
const late = { hold: true }

for (const [kind, save, count, step, path, order] of [
  ['lift', '存电梯', '电梯1 房屋0 随手拍0', 'while the second photo is uploaded', '/oss/upload', never],
  ['house', '存房屋', '电梯0 房屋1 随手拍0', 'after a request that never arrived', enterResult, never],
  ['house', '存房屋', '电梯0 房屋1 随手拍0', 'after the server has stored the record, but before the response', enterResult, late],
  ['finding', '存随手拍', '电梯0 房屋0 随手拍1', 'after the server has stored the record, but before the response', enterFinding, late],
] as const) {
  test(`a ${kind} recorded without a network arrives once with its photos, though the app is killed ${step}`, async ({ app, page }) => {
    await open(app)
    await fetchItems(app)
    await page.evaluate(() => void (window.phone.network = 'none'))
    await app.top.getByLabel('描述').fill('轿厢异响')
    await takePhotos(app, '一.svg', '二.svg')
    await app.tap(save)
    await expect(waiting(app)).toHaveText(count)

    await open(app)
    await expect(waiting(app)).toHaveText(count)
    // This order is spent on the first photo, so that the next one holds the second.
    if (path === '/oss/upload') await app.next({ path, wait: 1 })
    await app.next({ path, ...order })
    const before = (await app.requests(path)).length
    await app.tap('上传')
    await expect.poll(async () => (await app.requests(path)).length).toBe(before + (path === '/oss/upload' ? 2 : 1))

    // The page has to be gone before the held request is released, or it would still get the
    // answer.
    await page.goto('about:blank')
    await app.release()
    await open(app)
    await expect(waiting(app)).toHaveText(count)
    await app.tap('上传')
    await expect(page.getByText('上传结束，成功1条，失败0条')).toBeVisible()
    await expect(waiting(app)).toHaveText('电梯0 房屋0 随手拍0')
    // There is one entry, although with `late` the server had the record before the second upload.
    expect(await stored(app)).toEqual(['轿厢异响 2'])
    await expect.poll(() => keptPhotos(app)).toBe(0)
  })
}

test('a form whose response got lost asks the server whether the result was saved', async ({ app, page }) => {
  await open(app)
  await app.top.getByLabel('描述').fill('墙面开裂')
  await app.next({ path: enterResult, drop: true })
  await app.tap('在线保存')
  await expect(page.getByText('操作成功')).toBeVisible()
  expect(await stored(app)).toEqual(['墙面开裂 0'])
})

test('photos kept on the phone show after a restart, as small copies; a second tab works without the database', async ({
  app,
  page,
  context,
}) => {
  // As on an iPhone, where only a worker may write files.
  await context.addInitScript(() => Reflect.deleteProperty(FileSystemFileHandle.prototype, 'createWritable'))
  await open(app)
  await fetchItems(app)
  await takePhotos(app, '一.svg')
  await app.tap('存房屋')
  await expect(waiting(app)).toHaveText('电梯0 房屋1 随手拍0')
  await open(app)
  const photo = app.top.locator('.card img').first()
  // The width is 0 until the picture has loaded, hence the poll.
  await expect.poll(() => photo.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(320)

  // A page of the same context shares its storage with the first page, which has the database
  // open.
  const second = await context.newPage()
  await second.goto(app.server)
  await second.evaluate(() => window.phone.open('tests/pages/inspection/records').then(() => undefined))
  await expect(second.getByTestId('database')).toHaveText('false')
  await page.bringToFront()
  await app.tap('存房屋')
  await expect(waiting(app)).toHaveText('电梯0 房屋2 随手拍0')
  // Leaving the page closes the database, and the next page opens it again.
  await app.pressBack()
  await app.open('tests/pages/inspection/records')
  await expect(waiting(app)).toHaveText('电梯0 房屋2 随手拍0')
})
