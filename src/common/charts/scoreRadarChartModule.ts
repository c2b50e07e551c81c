import { colors } from '@/theme/theme'
import { type Chart, value, words } from './chart'

interface ScoreRadar {
  ok: boolean
  data?: { totalScore?: number; dimensions?: { name: string; value: number }[] | null } | null
}

/** Returns the lines of a dimension's name. Beside the rings there is room for two lines of four characters. */
function linesAside(name: string): string[] {
  if (name.length <= 4) return [name]
  const shown = name.length > 8 ? `${name.slice(0, 7)}…` : name
  const half = Math.ceil(shown.length / 2)
  return [shown.slice(0, half), shown.slice(half)]
}

/** Draws a project's score in each dimension, out of 100. */
export const scoreRadarChartModule = {
  createEcharts({ ok, data }: ScoreRadar): Chart | null {
    const dimensions = data?.dimensions
    if (!ok || !dimensions) return null
    // With an even number of dimensions, the label of one dimension is below the rings.
    const hasFoot = dimensions.length % 2 === 0
    const secondLine = dimensions.some(({ name }) => linesAside(name).length > 1) ? 18 : 0
    return {
      height: hasFoot ? 268 : 226 + secondLine,
      option: {
        radar: {
          center: ['50%', 132],
          radius: 79,
          shape: 'polygon',
          splitNumber: 4,
          splitArea: { areaStyle: { color: [colors.card, colors.sunk] } },
          splitLine: { lineStyle: { color: colors.line } },
          axisLine: { lineStyle: { color: colors.line } },
          axisName: {
            formatter: '{value}',
            rich: { score: { ...value, fontSize: 15, color: colors.ink }, name: { ...words, color: colors['ink-3'] } },
          },
          indicator: dimensions.map(({ name, value: score }, index) => {
            const isAside = index % (dimensions.length / 2) !== 0
            return {
              name: [`{score|${score}}`, ...(isAside ? linesAside(name) : [name]).map((line) => `{name|${line}}`)].join('\n'),
              max: 100,
            }
          }),
        },
        series: [
          {
            type: 'radar',
            symbolSize: 6,
            itemStyle: { color: colors.primary },
            lineStyle: { color: colors.primary, width: 2 },
            areaStyle: { color: colors.primary, opacity: 0.16 },
            data: [{ value: dimensions.map(({ value: score }) => score) }],
          },
        ],
      },
    }
  },
}
