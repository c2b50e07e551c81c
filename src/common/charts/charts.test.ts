/*
 * Checks the chart modules through the options that they return, without drawing anything. Small
 * helpers build results from a few counts and reduce a chart to its series or to short texts such
 * as "反对5". The cases cover the order of slices and bars, the replacements for empty results, and
 * the rotation of the ring.
 */
import { describe, expect, it } from 'vitest'
import type { ResultTallies } from '@/common/api/pollResults'
import type { Chart } from './chart'
import { optionBarChartModule } from './optionBarChartModule'
import { optionResultPieModule, resultKinds } from './optionResultPieModule'
import { voteResultChartModule } from './voteResultChartModule'

interface Series {
  name?: string
  startAngle?: number
  data: (number | { name: string; value: number })[]
}
const seriesOf = (chart: Chart | null) => (chart?.option.series ?? []) as Series[]
/**
 * Reads only the first series, which is enough for a pie; plain numbers, as in bar charts, become
 * empty texts.
 */
const slices = (chart: Chart | null) =>
  seriesOf(chart)[0].data.map((slice) => (typeof slice === 'object' ? `${slice.name}${slice.value}` : ''))

/**
 * The counts follow the order of `resultKinds`, and those left out are 0: `option(0, 5, 0, 2)` has
 * 5 for 反对 and 2 for 单项未选.
 */
const option = (...counts: number[]) =>
  Object.fromEntries(resultKinds.map(({ key }, position) => [key, { count: counts[position] ?? 0, area: 1 }])) as ResultTallies

describe('the ring of an option', () => {
  it('shows all nine kinds, or only kinds with votes, or "无数据"', () => {
    expect(slices(optionResultPieModule.createEcharts(option(5)))).toHaveLength(9)
    expect(slices(optionResultPieModule.createEcharts(option(0, 5, 0, 2), true))).toEqual(['反对5', '单项未选2'])
    expect(slices(optionResultPieModule.createEcharts(option(), true))).toEqual(['无数据0'])
    // A missing kind gives no chart at all, unlike a kind with the count 0.
    expect(optionResultPieModule.createEcharts({ ...option(5), noRecycle: undefined })).toBeNull()
  })

  it.each([
    // The largest slice is half of the ring, with one slice at each side.
    [option(1, 2, 1), 180, -1],
    // First line: one slice is at the left of the largest slice, and two are at its right. Second line: two left, one right.
    [option(6, 3, 1, 1), (6 / 11) * 180, -1],
    [option(6, 1, 1, 3), (6 / 11) * 180, 1],
  ])('turns its largest slice to the bottom, and a little to the side with fewer labels', (tallies, middle, side) => {
    const { startAngle } = seriesOf(optionResultPieModule.createEcharts(tallies, true))[0]
    // The start angle minus the middle of the largest slice is the direction of that slice, and
    // 270 points down. For the counts 1, 2, 1 the start is 89, and 89 - 180 + 360 = 269, which is
    // one degree to the side.
    expect((startAngle! - middle + 360) % 360).toBeCloseTo(270 + side)
  })

  it.each([
    [option(0, 5), false, '赞成'],
    [option(0, 5), true, '反对'],
    [option(), true, '无数据'],
  ])('begins with the first kind that it shows', (tallies, hideZero, name) => {
    expect(optionResultPieModule.firstKind(tallies, hideZero).name).toBe(name)
  })
})

describe('the bars of a topic', () => {
  // The empty entry in the middle is dropped, but the third option keeps its number.
  const topic = { resultReport: { optionResults: [{ optionName: '甲', agree: { count: 3 } }, null, { disagree: { count: 0 } }] } }

  it('label options without a name by their position, with the first option at the top', () => {
    const { option: drawn } = optionBarChartModule.createEcharts(topic)
    expect((drawn.yAxis as { data: string[] }).data).toEqual(['选项3', '甲'])
    // The values are reversed like the names, so the 3 votes of 甲 come last.
    expect(seriesOf(optionBarChartModule.createEcharts(topic)).map(({ name, data }) => [name, data])).toEqual([
      ['赞成', [0, 3]],
      ['反对', [0, 0]],
      ['弃权', [0, 0]],
    ])
  })

  it('leave out kinds without votes', () => {
    expect(seriesOf(optionBarChartModule.createEcharts(topic, true)).map(({ name }) => name)).toEqual(['赞成'])
    expect(seriesOf(optionBarChartModule.createEcharts({})).map(({ name, data }) => [name, data])).toEqual([['无数据', [0]]])
  })
})

it('a vote has one chart of bars, or a pie for each choice', () => {
  const choiceReportLst = [{ choiceName: '甲', agreeNum: 2 }, { choiceName: '乙' }, { choiceName: '丙' }]
  // Three choices share one bar chart here; without `voteType`, each choice gets its own pie, and
  // the 7 of `takeVoteNum` appears in it.
  expect(voteResultChartModule.createEcharts({ voteType: 2, choiceReportLst })).toHaveLength(1)
  expect(voteResultChartModule.createEcharts({ takeVoteNum: 7, choiceReportLst }).map(slices)[0]).toEqual([
    '未选0',
    '赞成2',
    '反对0',
    '弃权0',
    '从多7',
  ])
})
