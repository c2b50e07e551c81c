import type { ChoiceReport, VoteResultReport } from '@/common/api/vote'
import { horizontalBars } from './bars'
import type { Chart } from './chart'
import { voteBarColors } from './optionBarChartModule'
import { pie } from './pie'

/** Report of a vote. Any field may be missing: a missing count is 0. */
type ChartedReport = Partial<Omit<VoteResultReport, 'choiceReportLst'>> & { choiceReportLst?: Partial<ChoiceReport>[] | null }

/** Draws the result of a vote: one bar chart of all choices if `voteType` is 2, otherwise a pie for each choice. */
export const voteResultChartModule = {
  createEcharts({ voteType, takeVoteNum = 0, choiceReportLst }: ChartedReport): Chart[] {
    const choices = choiceReportLst ?? []
    const { 赞成, 反对, 弃权 } = voteBarColors
    if (voteType === 2) {
      return [
        horizontalBars(
          choices.map(({ choiceName = '' }) => choiceName),
          [
            { name: '赞成', color: 赞成, values: choices.map(({ agreeNum = 0 }) => agreeNum) },
            { name: '反对', color: 反对, values: choices.map(({ disAgreeNum = 0 }) => disAgreeNum) },
            { name: '弃权', color: 弃权, values: choices.map(({ abandonNum = 0 }) => abandonNum) },
          ],
        ),
      ]
    }
    return choices.map(({ noChoiceNum = 0, agreeNum = 0, disAgreeNum = 0, abandonNum = 0 }) =>
      pie(
        [
          { name: '未选', value: noChoiceNum, color: '#ff7c10', tone: '#A9490B' },
          { name: '赞成', value: agreeNum, color: 赞成 },
          { name: '反对', value: disAgreeNum, color: 反对 },
          { name: '弃权', value: abandonNum, color: 弃权 },
          { name: '从多', value: takeVoteNum, color: '#a96bdd', tone: '#7A3DB8' },
        ],
        '50%',
        240,
      ),
    )
  },
}
