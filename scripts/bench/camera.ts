import { readFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'

interface CameraFigures {
  /** From the tap on the shutter to the drawn thumbnail, at the largest resolution, CPU slowed four times: median and worst. */
  shutterToThumbnailMs: number
  slowestMs: number
  shots: number
  photoPixels: string
  photosMb: number
  /** Growth of the heap from the fifth shot to the last. The photos themselves are outside the heap. */
  heapGrowthMb: number
  /** Growth of the memory that all pages of the browser use; null if the system isn't Linux. */
  processGrowthMb: number | null
}

const megabytes = (bytes: number) => Math.round((bytes / 1024 / 1024) * 10) / 10

/**
 * Takes `shots` photos with the watermark camera. The page shows the app with a session, in a browser with a fake camera
 * ("--use-fake-device-for-media-stream", "--use-fake-ui-for-media-stream").
 */
export async function measureCamera(page: Page, shots = 30): Promise<CameraFigures> {
  await page.context().grantPermissions(['camera'])
  const devtools = await page.context().newCDPSession(page)
  await page.evaluate(() => {
    const layout = JSON.stringify({ content: [{ value: '{{param1}}' }, { value: '现场记录' }] })
    const settings = {
      cameraResolution: 4,
      cameraSaveToAlbum: 0,
      cameraWatermarkInfo: JSON.stringify([{ unionCode: 'eval.100', open: true, configContext: layout }]),
    }
    Object.entries(settings).forEach(([key, value]) => localStorage.setItem(`corvane:${key}`, JSON.stringify(value)))
    return window.phone.open('/pages/workspace/camera/camera?type=eval').then(() => undefined)
  })
  const screen = page.locator('.page-frame:not(.page-frame--hidden)')
  await page.waitForFunction(() => document.querySelector('video')?.videoWidth)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })

  const memory = async () => {
    await devtools.send('HeapProfiler.collectGarbage')
    const { usedSize } = await devtools.send('Runtime.getHeapUsage')
    return { heap: usedSize, process: await processMemory(page) }
  }
  const times: number[] = []
  let before = await memory()
  for (let count = 1; count <= shots; count++) {
    times.push(await screen.evaluate(timeShot))
    // The first shots load code and buffers that stay in memory.
    if (count === Math.min(5, shots - 1)) before = await memory()
  }
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  const after = await memory()

  await screen.getByRole('button', { name: '✓' }).click()
  await screen.locator('.camera-shutter').waitFor({ state: 'detached' })
  const photos = await page.evaluate(measurePhotos)
  times.sort((one, other) => one - other)
  return {
    shutterToThumbnailMs: Math.round(times[Math.floor(times.length / 2)]),
    slowestMs: Math.round(times[times.length - 1]),
    shots,
    photoPixels: photos.pixels,
    photosMb: megabytes(photos.bytes),
    heapGrowthMb: megabytes(after.heap - before.heap),
    processGrowthMb: after.process && before.process ? megabytes(after.process - before.process) : null,
  }
}

/** Takes a photo and returns the time until its thumbnail is drawn. Runs in the page. */
async function timeShot(screen: Element): Promise<number> {
  const thumbnails = () => screen.querySelectorAll<HTMLImageElement>('.camera-strip img')
  const frame = () => new Promise((resolve) => requestAnimationFrame(resolve))
  const before = thumbnails().length
  const start = performance.now()
  screen.querySelector<HTMLButtonElement>('.camera-shutter')!.click()
  while (thumbnails().length === before || !thumbnails()[before].complete) await frame()
  await frame()
  return performance.now() - start
}

/** Returns the resolution of the first photo and the size of all photos, after the camera has handed them back. Runs in the page. */
async function measurePhotos() {
  const paths: string[] = JSON.parse(JSON.parse(localStorage.getItem('corvane:CAMERA_IMAGE_LIST')!))
  const files = await Promise.all(paths.map((path) => fetch(path).then((answer) => answer.blob())))
  const { width, height } = await createImageBitmap(files[0])
  return { pixels: `${width} × ${height}`, bytes: files.reduce((sum, { size }) => sum + size, 0) }
}

/** Returns the memory that all pages of the browser use, in bytes; null if the system isn't Linux. */
async function processMemory(page: Page): Promise<number | null> {
  const devtools = await page.context().browser()!.newBrowserCDPSession()
  const { processInfo } = await devtools.send('SystemInfo.getProcessInfo')
  await devtools.detach()
  try {
    const texts = await Promise.all(
      processInfo.filter(({ type }) => type === 'renderer').map(({ id }) => readFile(`/proc/${id}/status`, 'utf8')),
    )
    return texts.reduce((sum, text) => sum + Number(/^RssAnon:\s+(\d+)/m.exec(text)![1]) * 1024, 0)
  } catch {
    return null
  }
}
