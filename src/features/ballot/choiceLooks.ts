import type { BallotOption, BallotTopic, VoteButton } from '@/common/api/pollBallot'
import { decidesSingly, type FilledOption, type FilledTopic, NOTHING, wishOf } from './ballotTopic'

export interface ChoiceLook {
  text: string
  /** Left out: grey. */
  color?: string
}

/** Fields that are needed to show a filled topic. */
export type ReadTopic = Pick<BallotTopic, 'code' | 'title' | 'topicType' | 'corporalWish' | 'fastButtonList' | 'optionList'>

const lookOf = ({ text, statusColor }: VoteButton): ChoiceLook => ({ text, color: statusColor })
const decides =
  ({ corporalWish }: Pick<BallotTopic, 'corporalWish'>) =>
  (button: VoteButton) =>
    wishOf(button) === corporalWish

/** Returns text and colour of an option's result on a filled ballot. */
export function resultLook(topic: Pick<ReadTopic, 'corporalWish' | 'fastButtonList'>, option: BallotOption): ChoiceLook {
  const own = option.buttonList ?? []
  const button = decidesSingly(topic)
    ? own.find(({ status }) => status === option.result)
    : [...(topic.fastButtonList ?? []), ...own].find(decides(topic))
  return button ? lookOf(button) : { text: decidesSingly(topic) ? '未选' : '-' }
}

/** Returns the stamp on an option that is being filled in; undefined if nothing is chosen. */
export function stampLook(topic: FilledTopic, option: FilledOption): ChoiceLook | undefined {
  const button = decidesSingly(topic)
    ? [...topic.fastButtonList, ...option.buttonList].filter(({ status }) => option.result !== NOTHING && status === option.result).pop()
    : topic.fastButtonList.find(decides(topic))
  return button?.text ? lookOf(button) : undefined
}

export const isChosen = ({ result }: FilledOption, { status }: VoteButton) => result !== NOTHING && result === status

/** Returns whether the whole topic was decided by this button. */
export const isFastChosen = (topic: FilledTopic, button: VoteButton) => !decidesSingly(topic) && decides(topic)(button)

/**
 * Returns whether a button for the whole topic looks chosen in the row of the topic's only option. The button looks chosen if the
 * option has the button's result. A button for or against the majority also looks chosen if it has decided the topic.
 */
export const isFastChosenForOption = (topic: FilledTopic, option: FilledOption, button: VoteButton) =>
  isChosen(option, button) || ([4, 5].includes(button.type ?? 0) && isFastChosen(topic, button))

/** Returns the label of a button for all options, such as "全部赞同". */
export const nameForAll = ({ text, type = 0 }: VoteButton) => ([6, 7, 8].includes(type) ? `全部${text}` : text)
