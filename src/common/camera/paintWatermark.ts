/*
 * Prepares a watermark once and returns a function that paints it on a photo of any size. The logo
 * is awaited first, so the painting itself runs without a pause. The painter fits the text into
 * the photo's lower part, then places the head with logo and title above it. Loaded logos are
 * shared between calls through a map of promises.
 */
import type { PaintMark } from './cameraDevice'
import { darkenFoot, drawBar, photoFont, wrapText } from './photoText'
import type { WatermarkText } from './watermark'

interface TextRow {
  text: string
  size: number
  weight: number
  /**
   * Distance from the top of the text block, not of the photo.
   */
  top: number
}

const logoPatience = 3000
const logoRetry = 60000

/** Returns the painter of a watermark: lines, logo and title at the lower left. Their size is relative to the size of the photo. */
export async function prepareWatermark(watermark: WatermarkText): Promise<PaintMark> {
  const logo = await findLogo(watermark.icon)
  const title = wordsOf(watermark.title)
  // Empty lines go first, so the large bold style falls on the first line that has words.
  const lines = watermark.content.map((line) => wordsOf(line)).filter(Boolean)
  if (!lines.length && !logo && !title) return () => {}

  return (context, width, height) => {
    // The short side decides, so that upright and landscape photos have letters of the same size.
    const side = Math.min(width, height)
    const margin = side / 24
    // Keeps the logo's share of the watermark's width: an icon of 60 in a watermark of 300 is 216
    // wide on a side of 1080.
    const logoSize = logo ? (side * (watermark.icon?.width || 0)) / (watermark.width || 1) : 0

    const layOut = (scale: number) => {
      const rows: TextRow[] = []
      let top = 0
      lines.forEach((line, index) => {
        const size = (side * scale) / (index ? 27 : 22)
        const weight = index ? 400 : 600
        context.font = photoFont(size, weight)
        // Text starts at 1.7 margins, which leaves 1.3 margins free at the right.
        wrapText(context, line, width - margin * 3).forEach((text) => {
          rows.push({ text, size, weight, top })
          top += size * 1.45
        })
      })
      return { rows, height: top }
    }
    const headHeight = logoSize || title ? Math.max(logoSize, side / 24) + margin * 0.6 : 0
    // Head and text together may take 60 % of the height.
    const room = height * 0.6 - headHeight
    let text = layOut(1)
    // Shrinks in steps of a tenth to about 0.4 and wraps anew each time, as smaller letters need
    // fewer rows. Text that is still too high is painted anyway.
    for (let scale = 0.9; text.height > room && scale > 0.4; scale -= 0.1) text = layOut(scale)

    const textTop = height - margin - text.height
    const headTop = textTop - headHeight
    darkenFoot(context, width, height, headTop, margin * 3)

    if (logo) {
      drawOnWhite(context, logo, margin, headTop, logoSize)
    }
    context.fillStyle = '#ffffff'
    context.textBaseline = 'middle'
    if (title) {
      context.font = photoFont(side / 25, 600)
      const left = logo ? margin * 1.5 + logoSize : margin
      context.fillText(title, left, headTop + (headHeight - margin * 0.6) / 2, width - left - margin)
    }
    if (!text.rows.length) return
    // On a side of 1080 the bar starts 9 below the top of the text and is 18 shorter, so it ends 9
    // above the bottom.
    drawBar(context, margin, textTop + side / 120, side / 130, text.height - side / 60, '#ffb547')
    text.rows.forEach((row) => {
      context.font = photoFont(row.size, row.weight)
      // 0.72 is about half the row height of 1.45, which puts the letters in the middle of their
      // row.
      context.fillText(row.text, margin * 1.7, textTop + row.top + row.size * 0.72)
    })
  }
}

/**
 * Accepts a plain value or an object with a `value`. A 0 is kept as "0"; null and undefined become
 * empty.
 */
function wordsOf(value: unknown): string {
  const text = typeof value === 'object' && value !== null ? (value as { value?: unknown }).value : value
  return text == null ? '' : String(text)
}

const logos = new Map<string, Promise<HTMLImageElement | null>>()

/** Returns the logo; null if there is none, or if the logo can't be loaded for a canvas within 3 s. The photo then shows no logo. */
function findLogo(icon: WatermarkText['icon']): Promise<HTMLImageElement | null> {
  const address = icon?.url
  if (typeof address !== 'string' || !address) return Promise.resolve(null)
  // The promise is stored, not the picture, so calls during loading share one request.
  if (!logos.has(address)) logos.set(address, loadLogo(address))
  return logos.get(address)!
}

function loadLogo(address: string): Promise<HTMLImageElement | null> {
  return new Promise((resolve) => {
    const logo = new Image()
    // Without this, a logo from another origin would taint the canvas, and the photo couldn't be
    // exported. It must be set before `src`.
    logo.crossOrigin = 'anonymous'
    const giveUp = () => {
      resolve(null)
      // The next photos don't wait for a host that is down. After `logoRetry` the logo is loaded again.
      setTimeout(() => logos.delete(address), logoRetry)
    }
    const patience = setTimeout(giveUp, logoPatience)
    // A logo that loads after the time limit changes nothing, since the promise has already
    // resolved with null.
    logo.onload = () => {
      clearTimeout(patience)
      resolve(logo)
    }
    logo.onerror = giveUp
    logo.src = address
  })
}

function drawOnWhite(context: CanvasRenderingContext2D, picture: HTMLImageElement, x: number, y: number, size: number) {
  const corner = size / 5
  // The clip below can only be undone by `restore`; otherwise it would cut off everything painted
  // later.
  context.save()
  context.beginPath()
  context.moveTo(x + corner, y)
  context.arcTo(x + size, y, x + size, y + size, corner)
  context.arcTo(x + size, y + size, x, y + size, corner)
  context.arcTo(x, y + size, x, y, corner)
  context.arcTo(x, y, x + size, y, corner)
  context.closePath()
  context.clip()
  context.fillStyle = '#ffffff'
  context.fillRect(x, y, size, size)
  // The longer side fills 84 % of the square: a 200 by 100 picture in a square of 100 becomes 84
  // by 42, at offsets 8 and 29. The 1 prevents a division by zero for a picture without a natural
  // size.
  const scale = (size * 0.84) / Math.max(picture.naturalWidth, picture.naturalHeight, 1)
  const [width, height] = [picture.naturalWidth, picture.naturalHeight].map((side) => side * scale)
  context.drawImage(picture, x + (size - width) / 2, y + (size - height) / 2, width, height)
  context.restore()
}
