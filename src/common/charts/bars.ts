/*
 * Turns categories and their series into the options of a horizontal bar chart, reversing both
 * lists alike so that each value stays beside its category.
 */
import { colors } from '@/theme/theme'
import { type Chart, tooltip, words } from './chart'

export interface BarSeries {
  name: string
  color: string
  /**
   * One value for each category, in the order of the categories.
   */
  values: number[]
}

/** Returns a chart with horizontal bars. The first category is at the top. */
export function horizontalBars(categories: string[], series: BarSeries[]): Chart {
  const count = categories.length
  // The axis begins at the bottom, so the first category has to come last.
  const fromBottom = <Entry>(list: Entry[]) => [...list].reverse()
  // The height is 20 pixels for each category plus 40, but at least 200, 300 or 400, depending on
  // the count: 12 categories get 300 (not 280), and 30 get 640.
  return {
    height: Math.max(count <= 6 ? 200 : count <= 12 ? 300 : 400, count * 20 + 40),
    legend: series.map(({ name, color }) => ({ name, color })),
    option: {
      textStyle: words,
      tooltip: { ...tooltip, trigger: 'axis', axisPointer: { type: 'shadow' } },
      grid: { top: 4, left: 0, right: 16, bottom: 0, outerBoundsMode: 'same', outerBoundsContain: 'axisLabel' },
      xAxis: {
        type: 'value',
        boundaryGap: [0, 0.01],
        minInterval: 1,
        axisLabel: words,
        splitLine: { lineStyle: { color: colors.line } },
      },
      yAxis: {
        type: 'category',
        data: fromBottom(categories),
        axisLine: { show: false },
        axisTick: { show: false },
        axisLabel: { ...words, interval: 0, formatter: (name: string) => name.slice(0, 5) },
      },
      series: series.map(({ name, color, values }) => ({
        type: 'bar',
        name,
        data: fromBottom(values),
        barMaxWidth: 8,
        barGap: '12%',
        barCategoryGap: '24%',
        itemStyle: { color, borderRadius: 4 },
      })),
    },
  }
}
