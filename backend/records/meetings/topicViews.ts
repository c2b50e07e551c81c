/*
 * Turns a stored topic into the two shapes that are sent out, one for the detail of a meeting and
 * one for the ballot. Both leave out the rules and, through `optionView`, the counts of votes.
 */
import type { BallotTopic, SubjectTopic } from '@/common/api/pollBallot'
import { optionPage, type Topic, type TopicOption } from './topics'

/** Returns a topic as the detail of its meeting shows it. */
export function subjectTopic({ subjectCode, rules, buttonList, optionList, topicType, ...topic }: Topic, origin: string): SubjectTopic {
  return {
    ...topic,
    type: topicType,
    typeDesc: topicType === 2 ? '选举议题' : '普通议题',
    proclaimFlag: topic.minNum > 0,
    optionButtonList: buttonList,
    optionList: optionList.map(({ description: desc, ...option }) => ({ ...optionView(option, origin), desc })),
  }
}

/**
 * Unlike `subjectTopic`, repeats the buttons in each option and keeps `topicType` under its own
 * name.
 */
export const ballotTopic = ({ subjectCode, rules, buttonList, optionList, ...topic }: Topic, origin: string): BallotTopic => ({
  ...topic,
  optionList: optionList.map((option) => ({ ...optionView(option, origin), buttonList })),
})

/**
 * Encodes the whole address, so that it can itself be a parameter of another address.
 */
const optionView = <Option extends Omit<TopicOption, 'description'>>({ counts, explained, ...option }: Option, origin: string) => ({
  ...option,
  expandLink: explained ? encodeURIComponent(optionPage(origin, option.code)) : undefined,
})
