import { type App, expect } from './support'

const picture = (name: string) => ({
  name,
  mimeType: 'image/svg+xml',
  buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><rect width="9" height="9"/></svg>'),
})

export const photos = (app: App) => app.top.getByAltText('照片')

/** Chooses photos from the album for the first photo field on the page. */
export async function choosePhotos(app: App, ...names: string[]) {
  await app.top.getByLabel('添加照片').first().click()
  const chooser = app.page.waitForEvent('filechooser')
  await app.page.getByText('从相册选择').click()
  await (await chooser).setFiles(names.map(picture))
}

/** Adds photos to an empty field, and waits until they are ready to be saved. */
export async function addPhotos(app: App, ...names: string[]) {
  await choosePhotos(app, ...names)
  await expect(photos(app)).toHaveCount(names.length)
  await expect(app.top.getByText('上传中')).toHaveCount(0)
}
