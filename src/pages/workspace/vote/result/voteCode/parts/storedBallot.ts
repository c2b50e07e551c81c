import type { BallotTopicResult } from '@/common/api/pollTickets'
import type { ReadTopic } from '@/features/ballot/choiceLooks'

/** Types of results with a decision for each option. In all other types one decision applies to the whole topic. */
const singleChoices = [1, 4]

/** Turns a stored ticket into a ballot that `filled-ballot` can show. Each option keeps only the button with the voter's decision. */
export function asFilledBallot(topics: BallotTopicResult[]): { title: string; topicList: ReadTopic[] } {
  return {
    title: '',
    topicList: topics.map(({ topicCode, topicTitle, topicType, resultType, resultTypeText, resultTypeColor, optionsResult }) => ({
      code: topicCode,
      title: topicTitle,
      topicType,
      optionList: (optionsResult ?? []).map(({ optionCode, optionTitle, btnStr, btnColor, ...picture }) => {
        const [text, statusColor] = singleChoices.includes(resultType) ? [btnStr, btnColor] : [resultTypeText, resultTypeColor]
        return { ...picture, code: optionCode, title: optionTitle, result: 1, buttonList: [{ status: 1, text, statusColor }] }
      }),
    })),
  }
}
