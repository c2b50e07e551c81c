import type { ResultKind, ResultTallies } from '@/common/api/pollResults'
import type { Chart } from './chart'
import { pie } from './pie'

/** The nine kinds of votes in a result, in the order of the slices. */
export const resultKinds = [
  { name: '赞成', key: 'agree', color: '#00B42A' },
  { name: '反对', key: 'disagree', color: '#F52F3E' },
  { name: '弃权', key: 'abandon', color: '#FFB65D' },
  { name: '单项未选', key: 'noSelect', color: '#2E4BF7' },
  { name: '单项无效', key: 'invalid', color: '#A9AEB8' },
  { name: '全部未选', key: 'allNoSelect', color: '#652EF7' },
  { name: '从多', key: 'most', color: '#12E1CF' },
  { name: '不从多', key: 'noMost', color: '#FF5F9C' },
  { name: '未回收', key: 'noRecycle', color: '#FDAB93' },
] as const satisfies { name: string; key: ResultKind; color: string }[]

/** Kind of votes whose slice is chosen, in the form in which the chart reports a tap. */
interface ChosenKind {
  name: string
  data: unknown
  color: string
  seriesName: string
}

const nothing: ChosenKind = { name: '无数据', data: { count: 0, area: 0 }, color: '#CCCCCC', seriesName: '' }

/** Draws the result of an option as a ring with a slice for each kind of votes. `hideZeroData` leaves out kinds without votes. */
export const optionResultPieModule = {
  /** Returns null if a kind is missing in the result. */
  createEcharts(option: ResultTallies, hideZeroData = false): Chart | null {
    if (resultKinds.some(({ key }) => option[key]?.count == null)) return null
    const slices = resultKinds
      .map(({ name, key, color }) => ({ name, color, value: Number(option[key]!.count), data: option[key] }))
      .filter(({ value }) => !hideZeroData || value > 0)
    return pie(slices.length ? slices : [{ name: nothing.name, color: nothing.color, value: 0, data: nothing.data }], ['45%', '70%'], 270)
  },

  /** Returns the kind that is described under the ring before the first tap. */
  firstKind(option: ResultTallies, hideZeroData = false): ChosenKind {
    const kind = hideZeroData ? resultKinds.find(({ key }) => Number(option[key]?.count) > 0) : resultKinds[0]
    return kind ? { name: kind.name, data: option[kind.key], color: kind.color, seriesName: '' } : nothing
  },
}
