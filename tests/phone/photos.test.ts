/*
 * Tests how forms take photos from the camera and the album, on simulated Android phones and
 * iPhones. Each test installs the app, sets values on `app.phone` that decide how the plugins
 * answer, taps through the form and then checks both the page and the phone's own state, such as
 * leftover files or questions asked. Phone values have to be set before the tap that triggers the
 * plugin, since the answers read them during the call.
 */
import { join } from 'node:path'
import { photosOfCamera } from './phoneFiles'
import { type PackagedApp, expect, test } from './support'

/** Opens the form of the test page, with the system's camera. Returns a function that adds photos from a given source. */
async function openForm(app: PackagedApp) {
  await app.login()
  await app.showsHome()
  // The value is JSON, hence the quotes inside the string. It is stored before the form's page is
  // opened.
  await app.page.evaluate(() => localStorage.setItem('corvane:cameraType', '"native"'))
  await app.open('/tests/pages/inspection/records')
  return async (source: string) => {
    await app.top.getByLabel('添加照片').click()
    await app.page.getByText(source).click()
  }
}

// Android 10 is SDK 29, where even the app's own files need the storage permissions; from SDK 30
// on, they need none. The names are in alphabetical order to match the sorted result below.
for (const [android, asked] of [
  [10, ['READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE']],
  [12, []],
  [14, []],
] as const) {
  test(`Android ${android}: photos of camera and album leave no files behind, and need no further permissions`, async ({ install }) => {
    const app = await install({ android, build: 'plain' })
    const { files, questions } = app.phone
    const add = await openForm(app)
    await add('拍照')
    await expect(app.top.getByAltText('照片')).toHaveCount(1)
    app.phone.picks = 2
    await add('从相册选择')
    await expect(app.top.getByAltText('照片')).toHaveCount(3)
    // Camera photos land in the first folder and album photos in the cache, so both are checked.
    // Polling allows for files being deleted after the photos show.
    await expect.poll(() => [...files.names(photosOfCamera), ...files.names('', 'CACHE')]).toEqual([])
    // The set drops repeated questions: a request for all names of Filesystem lists
    // READ_EXTERNAL_STORAGE twice, as two of its names need it.
    expect([...new Set(questions)].sort()).toEqual(['CAMERA', ...asked])
  })
}

test('the form waits while the phone writes the photos of the album, and a form that was left gets none', async ({ install }) => {
  const app = await install({ build: 'plain' })
  const { page, phone } = app
  await app.login()
  await app.showsHome()
  const processing = page.getByText('图片处理中')
  /** Chooses a photo. Returns a function that ends the writing. */
  async function pick() {
    let end = () => {}
    // The album's reply waits for this promise, so no photo exists until `end` is called. The
    // executor runs at once, so `end` is already the real function when it is returned.
    phone.writesPhotos = new Promise<void>((resolve) => (end = resolve))
    await app.open('/pages/workspace/teamwork/worklog/modules/LogEdit')
    await app.top.getByLabel('添加照片').click()
    await page.getByText('从相册选择').click()
    await expect(processing).toBeVisible()
    return end
  }

  const endFirst = await pick()
  // A trial click only checks whether the button could be clicked, without publishing. It has to
  // time out here, while the photo is still being written.
  await expect(app.top.getByRole('button', { name: '发布' }).click({ trial: true, timeout: 1000 })).rejects.toThrow()
  endFirst()
  await expect(app.top.getByAltText('照片')).toHaveCount(1)
  await expect(processing).toBeHidden()
  await app.top.getByRole('button', { name: '发布' }).click({ trial: true })
  await app.leaveUnsaved()
  await app.showsHome()

  for (const goBack of [() => app.top.getByLabel('返回').click(), () => app.pressBack()]) {
    const end = await pick()
    await goBack()
    await app.showsHome()
    // The photo is finished only now, after the form was left, which is the case under test.
    end()
    await app.allLoaded()
  }
  // Three photos were picked in all, but only the first one, whose form was still open, may be
  // uploaded.
  expect(await app.requests('/oss/upload')).toHaveLength(1)
})

// In the first case `Camera.pickImages` answers with an empty object, in the second it throws;
// both have to lead to the file chooser.
for (const [reason, state] of [
  ["can't return the chosen photos", { picksOdd: true }],
  ['may not read the photos', { refuses: { PHOTOS: 'for ever' } }],
] as const) {
  test(`on an iPhone that ${reason} the app opens the web view's file chooser`, async ({ install }) => {
    const app = await install({ ios: true })
    Object.assign(app.phone, state)
    const add = await openForm(app)
    // Listening starts before the tap, as the event could otherwise pass unnoticed.
    const chooser = app.page.waitForEvent('filechooser')
    await add('从相册选择')
    await (await chooser).setFiles(join(import.meta.dirname, '../../public/static/images/photos/zzzs.jpeg'))
    await expect(app.top.getByAltText('照片')).toHaveCount(1)
  })
}

test('if a form asks for the source itself, the album returns smaller photos', async ({ install }) => {
  const app = await install({ build: 'plain' })
  await app.login()
  await app.showsHome()
  await app.open('/pages/workspace/teamwork/worklog/modules/LogEdit')
  await app.top.getByLabel('添加照片').click()
  await app.page.getByText('从相册选择').click()
  await expect(app.top.getByAltText('照片')).toHaveCount(1)
  // The phone records the quality before it returns the photos, so it is set once a photo shows.
  expect(app.phone.pickedQuality).toBe(80)
})

test('a user who has refused the camera permanently is led to the settings at each tap, and can then take photos', async ({ install }) => {
  const app = await install()
  const { page, phone } = app
  // This stays set for the whole test. The last shot still works because opening the settings
  // marks the camera as granted, and granted permissions are not asked for again.
  phone.refuses = { CAMERA: 'for ever' }
  const add = await openForm(app)
  const answer = (button: string) => page.getByRole('dialog').getByRole('button', { name: button }).click()
  await add('拍照')
  await expect(page.getByText('相机/相册权限已被拒绝，请手动前往开启')).toBeVisible()
  await answer('取消')
  // The permission is now `denied`, so the system shows no question this time, and the app's
  // message differs from the first one.
  await add('拍照')
  await expect(page.getByText('相机/相册权限已被拒绝，请手动前往设置')).toBeVisible()
  await answer('立即设置')
  await expect.poll(() => phone.calls).toContain('NativeSettings.open')
  await add('拍照')
  await expect(app.top.getByAltText('照片')).toHaveCount(1)
})

test('a photo left behind because Android ended the app during the shot is deleted with the next photo', async ({ install }) => {
  const app = await install({ build: 'plain' })
  const { phone } = app
  let add = await openForm(app)
  // The process ends after the camera has answered, so the photo is already on disk but the app
  // can't delete it.
  phone.accident = (call) => (call === 'Camera.getPhoto' ? 'ends after' : undefined)
  await add('拍照')
  await expect.poll(() => phone.ended).toBe('killed')
  // Without this reset the next shot would end the app as well.
  phone.accident = undefined
  expect(phone.files.names(photosOfCamera)).toHaveLength(1)
  add = await openForm(app)
  await add('拍照')
  await expect(app.top.getByAltText('照片')).toHaveCount(1)
  // Both the leftover photo and the new one have to be gone.
  await expect.poll(() => phone.files.names(photosOfCamera)).toEqual([])
})
