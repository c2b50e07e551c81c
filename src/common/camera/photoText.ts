export const photoFont = (size: number, weight = 400) =>
  `${weight} ${size}px "PingFang SC", "HarmonyOS Sans SC", "Noto Sans CJK SC", "Microsoft YaHei", sans-serif`

/** Breaks a text into lines that fit into `width`, so that every character is on the photo. */
export function wrapText(context: Pick<CanvasRenderingContext2D, 'measureText'>, text: string, width: number): string[] {
  const lines: string[] = []
  let line = ''
  for (const character of Array.from(text)) {
    if (line && context.measureText(line + character).width > width) {
      lines.push(line)
      line = ''
    }
    line += character
  }
  return [...lines, line]
}

/** Darkens the photo from `top` down, so that white text is readable, with a soft edge above. */
export function darkenFoot(context: CanvasRenderingContext2D, width: number, height: number, top: number, edge: number) {
  const start = Math.max(0, top - edge)
  const shade = context.createLinearGradient(0, start, 0, height)
  shade.addColorStop(0, 'rgba(12, 16, 28, 0)')
  const words = Math.max(0, top - start) / (height - start)
  shade.addColorStop(words / 2, 'rgba(12, 16, 28, 0.2)')
  shade.addColorStop(words, 'rgba(12, 16, 28, 0.54)')
  shade.addColorStop(1, 'rgba(12, 16, 28, 0.74)')
  context.fillStyle = shade
  context.fillRect(0, start, width, height - start)
}

/** Draws a vertical bar with round ends. */
export function drawBar(context: CanvasRenderingContext2D, x: number, y: number, width: number, height: number, color: string) {
  context.strokeStyle = color
  context.lineWidth = width
  context.lineCap = 'round'
  context.beginPath()
  context.moveTo(x + width / 2, y + width / 2)
  context.lineTo(x + width / 2, y + height - width / 2)
  context.stroke()
}
