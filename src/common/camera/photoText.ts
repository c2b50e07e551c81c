/** Text on photos: white on a ground that darkens towards the lower edge, readable on snow and in a cellar alike. */
export const photoFont = (size: number, weight = 400) => `${weight} ${size}px "PingFang SC", "HarmonyOS Sans SC", "Noto Sans CJK SC", "Microsoft YaHei", sans-serif`

/** Breaks a text where the photo ends: every character must be on it. */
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

export function darkenFoot(context: CanvasRenderingContext2D, width: number, height: number, foot: number) {
  const top = Math.max(0, height - foot)
  const shade = context.createLinearGradient(0, top, 0, height)
  shade.addColorStop(0, 'rgba(12, 16, 28, 0)')
  shade.addColorStop(0.4, 'rgba(12, 16, 28, 0.42)')
  shade.addColorStop(1, 'rgba(12, 16, 28, 0.72)')
  context.fillStyle = shade
  context.fillRect(0, top, width, height - top)
}

/** A bar with round ends. */
export function drawBar(context: CanvasRenderingContext2D, x: number, y: number, width: number, height: number, color: string) {
  context.strokeStyle = color
  context.lineWidth = width
  context.lineCap = 'round'
  context.beginPath()
  context.moveTo(x + width / 2, y + width / 2)
  context.lineTo(x + width / 2, y + height - width / 2)
  context.stroke()
}
