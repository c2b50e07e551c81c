import type { BallotContent, BallotResult } from '@/common/api/pollBallot'
import type { BallotRules } from './ballotRules'
import { agreedCount, agreedMembers, type FilledTopic, isElection, NOTHING } from './ballotTopic'

export interface TopicMessage {
  code: string
  /** Position of the topic on the ballot, from 0. */
  index: number
  title: string
  /** Text with "<br>" between its lines. */
  message: string
}

/**
 * Returns whether the limits of a topic are checked. They apply only if the topic is decided option by option, or agreed to as a
 * whole.
 */
const isChecked = ({ corporalWish = 1 }: FilledTopic) => corporalWish === 1 || corporalWish === 4
/** Returns whether a count is above the limit. The server sends -1, or nothing, for "no limit". */
export const isAbove = (count: number, max: number | null = -1) => max !== null && max >= 0 && count > max

function mistakesOf(topic: FilledTopic, { checksOnlyMaximum, noStanceText }: BallotRules): string[] {
  const { agreeBtnText, maxPartySelect, minPartySelect } = topic
  const agreed = agreedCount(topic)
  const chosen = topic.optionList.filter(({ result }) => result !== NOTHING).length
  const members = agreedMembers(topic)
  const checks: [fails: boolean, message: string][] = [[isAbove(agreed, topic.maxAgreeNum), `超过了最大${agreeBtnText}数，请修改`]]
  if (!checksOnlyMaximum) {
    checks.push(
      [agreed < topic.minAgreeNum, `未达到最小${agreeBtnText}数，请选择`],
      [isAbove(chosen, topic.maxNum), '超过了最大选择数，请修改'],
      [chosen < topic.minNum, noStanceText],
      [isElection(topic) && isAbove(members, maxPartySelect), `最多选择${maxPartySelect}个党员，请修改`],
      [isElection(topic) && members < minPartySelect, `最少选择${minPartySelect}个党员，请修改`],
    )
  }
  return checks.filter(([fails]) => fails).map(([, message]) => message)
}

function warningOf(topic: FilledTopic, { checksOnlyMaximum }: BallotRules): string | undefined {
  const { config, maxAgreeNum } = topic
  if (checksOnlyMaximum || !config?.notEnoughWarn || maxAgreeNum === -1 || agreedCount(topic) >= maxAgreeNum) return
  return config.notEnoughWarnText || `未选满${maxAgreeNum}个，请选择`
}

/** Returns the mistakes with which a ballot can't be handed in, and the warnings that the user may ignore. */
export function checkBallot(topics: FilledTopic[], rules: BallotRules): { mistakes: TopicMessage[]; warnings: TopicMessage[] } {
  const told = (messageOf: (topic: FilledTopic) => string | undefined) =>
    topics
      .map((topic, index) => ({ code: topic.code, index, title: topic.title, message: (isChecked(topic) && messageOf(topic)) || '' }))
      .filter(({ message }) => message)
  return {
    mistakes: told((topic) => mistakesOf(topic, rules).join('<br>')),
    warnings: told((topic) => warningOf(topic, rules)),
  }
}

export function ballotResult(topics: FilledTopic[], { title }: Pick<BallotContent, 'title'>, electorCode: string): BallotResult {
  return {
    electorCode,
    title,
    topicList: topics,
    voteResults: topics.map(({ code, corporalWish = 1, optionList }) => ({
      code,
      corporalWish,
      optionLst: optionList.map((option) => ({ code: option.code, title: option.title, result: option.result })),
    })),
  }
}
