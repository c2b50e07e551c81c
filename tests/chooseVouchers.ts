import type { App } from './support'

export const receipts = (count: number) =>
  Array.from({ length: count }, (_, index) => ({
    name: `票据${index + 1}.png`,
    mimeType: 'image/png',
    buffer: Buffer.from(`picture ${index}`),
  }))

/** Adds vouchers to a form for costs: taps `action`, and takes the files from `source`. */
export async function chooseVouchers(app: App, action: string, source: string, files: ReturnType<typeof receipts>) {
  await app.tap(action)
  const chooser = app.page.waitForEvent('filechooser')
  await app.top.getByText(source).click()
  await (await chooser).setFiles(files)
}
