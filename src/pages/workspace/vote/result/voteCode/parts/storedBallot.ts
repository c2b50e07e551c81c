import type { BallotTopicResult } from '@/common/api/pollTickets'
import type { ReadTopic } from '@/features/ballot/choiceLooks'

/** Decided option by option; else for the topic as a whole. */
const singleChoices = [1, 4]

/** The content of a ticket in the shape of a ballot that has just been filled in: of its buttons only the chosen ones are left. */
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
