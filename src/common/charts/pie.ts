import { colors } from '@/theme/theme'
import { type Chart, toneOf, value, words } from './chart'

interface Slice {
  name: string
  value: number
  color: string
  /** Text colour, if the usual colour for the name doesn't match the slice. */
  tone?: string
  /** Data that a tap on the slice reports beside the name. */
  data?: unknown
}

const smallestAngle = 2

/** Returns a ring or a pie with its largest slice at the bottom, and its labels on both edges. */
export function pie(slices: Slice[], radius: string | [string, string], height: number): Chart {
  return {
    height,
    option: {
      textStyle: words,
      series: [
        {
          type: 'pie',
          radius,
          center: ['50%', '50%'],
          startAngle: startAngle(slices.map((slice) => slice.value)),
          minAngle: smallestAngle,
          avoidLabelOverlap: true,
          itemStyle: { borderColor: colors.card, borderWidth: 2 },
          label: { alignTo: 'edge', edgeDistance: 0, formatter: '{name|{b}}\n{value|{c}票}' },
          labelLine: { length: 8, length2: 0, maxSurfaceAngle: 80 },
          data: slices.map(({ name, value: size, color, tone = toneOf(name), data }) => ({
            name,
            value: size,
            data,
            itemStyle: { color },
            label: { rich: { name: { ...words, color: tone }, value: { ...value, color: tone } } },
            labelLine: { lineStyle: { color } },
          })),
        },
      ],
    },
  }
}

/**
 * Returns the angle at which the first slice starts, in degrees anticlockwise from the right, so that the largest slice points down.
 */
function startAngle(sizes: number[]): number {
  const total = sizes.reduce((sum, size) => sum + size, 0)
  const isSmall = (size: number) => (size / total) * 360 < smallestAngle
  const small = sizes.filter(isSmall)
  const shared = total - small.reduce((sum, size) => sum + size, 0)
  const angleOf = (size: number) => {
    // Without any votes all slices have the same size.
    if (!total) return 360 / sizes.length
    return isSmall(size) ? smallestAngle : (size / shared) * (360 - small.length * smallestAngle)
  }
  const angles = sizes.map(angleOf)
  const middles = angles.map((angle, place) => angles.slice(0, place).reduce((sum, other) => sum + other, 0) + angle / 2)
  const lowest = middles[sizes.indexOf(Math.max(...sizes))]
  const atLeft = middles.filter((middle) => middle !== lowest && (middle - lowest + 360) % 360 < 180).length
  // A turn by one degree puts the label of the largest slice on the side with fewer labels.
  const turn = 2 * atLeft > sizes.length - 1 ? 1 : -1
  return (lowest + 270 + turn) % 360
}
