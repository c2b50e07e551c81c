import type { BallotOption, BallotTopic, VoteButton } from '@/common/api/pollBallot'
import { decidesSingly, type FilledOption, type FilledTopic, NOTHING, wishOf } from './ballotTopic'

/** How a choice is named. */
export interface ChoiceLook {
  text: string
  /** None: grey. */
  color?: string
}

/** What is needed to read a filled topic. */
export type ReadTopic = Pick<BallotTopic, 'code' | 'title' | 'topicType' | 'corporalWish' | 'fastButtonList' | 'optionList'>

const lookOf = ({ text, statusColor }: VoteButton): ChoiceLook => ({ text, color: statusColor })
const decides =
  ({ corporalWish }: Pick<BallotTopic, 'corporalWish'>) =>
  (button: VoteButton) =>
    wishOf(button) === corporalWish

/** What a filled ballot says of an option. */
export function resultLook(topic: Pick<ReadTopic, 'corporalWish' | 'fastButtonList'>, option: BallotOption): ChoiceLook {
  const own = option.buttonList ?? []
  const button = decidesSingly(topic)
    ? own.find(({ status }) => status === option.result)
    : [...(topic.fastButtonList ?? []), ...own].find(decides(topic))
  return button ? lookOf(button) : { text: decidesSingly(topic) ? '未选' : '-' }
}

/** The stamp on an option that is being filled in; none where nothing is chosen. */
export function stampLook(topic: FilledTopic, option: FilledOption): ChoiceLook | undefined {
  const button = decidesSingly(topic)
    ? [...topic.fastButtonList, ...option.buttonList].filter(({ status }) => option.result !== NOTHING && status === option.result).pop()
    : topic.fastButtonList.find(decides(topic))
  return button?.text ? lookOf(button) : undefined
}

export const isChosen = ({ result }: FilledOption, { status }: VoteButton) => result !== NOTHING && result === status

/** Whether the whole topic is decided by this button. */
export const isFastChosen = (topic: FilledTopic, button: VoteButton) => !decidesSingly(topic) && decides(topic)(button)

/** Beside the buttons of a topic's only option, a button for the whole topic also shows that the option has its result. */
export const isFastChosenForOption = (topic: FilledTopic, option: FilledOption, button: VoteButton) =>
  isChosen(option, button) || ([4, 5].includes(button.type ?? 0) && isFastChosen(topic, button))

/** "全部赞同" on a topic of several options. */
export const nameForAll = ({ text, type = 0 }: VoteButton) => ([6, 7, 8].includes(type) ? `全部${text}` : text)
