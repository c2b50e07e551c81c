/*
 * Turns the topics of a meeting into the questions of a phone ballot. The topics are first grouped
 * by page, then each one is mapped on its own, with its buttons looked up by number and its limits
 * resolved against its number of options. Nothing is stored, so each call reads the topics afresh.
 */
import type { VoteQuestion } from '@/common/api/phoneBallot'
import { optionPage, topicsOf, type Topic } from '../meetings/topics'

/** Returns the topics of a meeting as the ballot for phone votes needs them: a group for each page. */
export function questionGroups(subjectCode: string, origin: string): { voteLst: VoteQuestion[] }[] {
  const topics = topicsOf(subjectCode)
  // A Set keeps the order of first appearance, so pages follow the topics and are not sorted: page
  // numbers 2, 1, 2 give the groups 2 and 1.
  const pages = [...new Set(topics.map(({ pageNo }) => pageNo))]
  return pages.map((page) => ({ voteLst: topics.filter(({ pageNo }) => pageNo === page).map((topic) => questionOf(topic, origin)) }))
}

/** Returns the limit as the ballot needs it: a number below 0 means no limit, and becomes the number of all options. */
const limit = (number: number, { optionList }: Topic) => (number < 0 ? optionList.length : number)

function questionOf(topic: Topic, origin: string): VoteQuestion {
  const { code, title, topicType, buttonList, fastButtonList, optionList, minPartySelect, maxPartySelect } = topic
  // A button that the topic doesn't offer becomes null instead of being dropped, because
  // `buttonText` is read by position: number n stands at index n - 1. The fixed null at index 4
  // keeps 6, 7 and 8 in their places.
  const button = (status: number) => buttonList.find((one) => one.status === status)?.text ?? null
  const wholeButton = (type: number) => fastButtonList.find((one) => one.type === type)?.text ?? null
  return {
    voteId: code,
    voteName: title,
    voteType: topicType,
    buttonType: buttonTypeOf(topic),
    buttonText: [button(1), button(2), button(3), wholeButton(4), null, wholeButton(6), wholeButton(7), wholeButton(8)],
    minSelectNum: topic.minAgreeNum,
    maxSelectNum: limit(topic.maxAgreeNum, topic),
    minNum: topic.minNum,
    maxNum: limit(topic.maxNum, topic),
    voteSetting: maxPartySelect < 0 ? null : { partyMembersMinSelect: minPartySelect, partyMembersMaxSelect: maxPartySelect },
    showFromMost: !!wholeButton(4),
    showVoteAgree: !!wholeButton(6),
    showVoteDisAgree: !!wholeButton(7),
    showVoteGiveUp: !!wholeButton(8),
    choiceLst: optionList.map((option) => ({
      choiceId: option.code,
      id: option.code,
      choiceValue: option.title,
      choiceDesc: option.description,
      choiceImgUrl: option.image,
      choiceType: option.partyFlag ? 1 : 0,
      fraction: option.fraction,
      choiceHyperlink: option.explained ? optionPage(origin, option.code) : null,
    })),
  }
}

/**
 * Derives one number from whether the topic has buttons with status 2 and 3: both give 1, just 2
 * gives 2, just 3 gives 4, and neither gives 3. Status 1 plays no part.
 */
function buttonTypeOf({ buttonList }: Topic): number {
  const offers = (status: number) => buttonList.some((button) => button.status === status)
  if (offers(2)) return offers(3) ? 1 : 2
  return offers(3) ? 4 : 3
}
