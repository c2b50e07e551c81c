/*
 * Counts the three kinds of votes for each option of a topic and passes them to `horizontalBars`,
 * with a grey placeholder if nothing is left to show.
 */
import { horizontalBars, type BarSeries } from './bars'
import type { Chart } from './chart'

interface Tally {
  count?: number
}
interface TopicResults {
  resultReport?: { optionResults?: ({ optionName?: string; agree?: Tally; disagree?: Tally; abandon?: Tally } | null)[] | null } | null
}

export const voteBarColors = { 赞成: 'rgba(67,140,5,1)', 反对: '#ff0000', 弃权: '#bbbbbb' }

/** Draws the votes for and against each option of a topic, and the abstentions. */
export const optionBarChartModule = {
  createEcharts(topic: TopicResults, hideZeroData = false): Chart {
    // Labels are given before empty entries are removed, so an option without a name keeps its
    // original position in its label.
    const named = (topic.resultReport?.optionResults ?? []).map((option, position) => ({
      option,
      label: option?.optionName || `选项${position + 1}`,
    }))
    const options = named.filter(({ option }) => option)
    // A missing or unreadable count becomes 0, which keeps each list as long as `options`.
    const counts = (key: 'agree' | 'disagree' | 'abandon') => options.map(({ option }) => Number(option![key]?.count) || 0)
    const series: BarSeries[] = [
      { name: '赞成', color: voteBarColors.赞成, values: counts('agree') },
      { name: '反对', color: voteBarColors.反对, values: counts('disagree') },
      { name: '弃权', color: voteBarColors.弃权, values: counts('abandon') },
    ].filter(({ values }) => options.length && (!hideZeroData || values.some((count) => count > 0)))
    const categories = options.length ? options.map(({ label }) => label) : ['无数据']
    // The placeholder also appears if options exist but all their counts are 0 and `hideZeroData`
    // is set; the options then keep their labels.
    return horizontalBars(categories, series.length ? series : [{ name: '无数据', color: '#CCCCCC', values: categories.map(() => 0) }])
  },
}
