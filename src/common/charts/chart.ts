import type { EChartsCoreOption } from 'echarts/core'
import { colors, fonts } from '@/theme/theme'

/** Chart for `chart-box`. */
export interface Chart {
  option: EChartsCoreOption
  /** Height in pixels. */
  height: number
  /** Entries of the legend above the chart. */
  legend?: { name: string; color: string }[]
}

/** Default text style of charts: 13 px in the colour of labels. */
export const words = { fontFamily: fonts, fontSize: 13, lineHeight: 18, color: colors['ink-2'] }
export const value = { ...words, fontWeight: 600 }

export const tooltip = {
  backgroundColor: '#262B38',
  borderWidth: 0,
  padding: [8, 12],
  textStyle: { ...words, color: colors.card },
  confine: true,
}

// Colours for the labels of the slices, by kind of vote. Text in the bright colour of its slice would be hard to read.
const darkTones: Record<string, string> = {
  赞成: '#0B7A4B',
  反对: '#C8222F',
  弃权: '#8A5000',
  单项未选: '#2E4BF7',
  单项无效: '#5F6675',
  全部未选: '#652EF7',
  从多: '#0A7A72',
  不从多: '#B8326A',
  未回收: '#A5492B',
}
export const toneOf = (name: string) => darkTones[name] ?? colors['ink-2']
