import type { BallotOption, BallotTopic, VoteButton } from '@/common/api/pollBallot'
import { choiceHint } from './choiceHint'

/** Values of an option's `result`: nothing chosen, and agreed. Any other value is the `status` of the chosen button. */
export const NOTHING = 4
export const AGREED = 1

export interface FilledOption extends BallotOption {
  result: number
  buttonList: VoteButton[]
}

/** Topic of a ballot that is being filled in. Each tap replaces the topic by a changed copy. */
export interface FilledTopic extends BallotTopic {
  optionList: FilledOption[]
  fastButtonList: VoteButton[]
  /** Label for agreement, such as "赞同". */
  agreeBtnText: string
  /**
   * Way in which the topic is decided. 1: option by option; 2 to 7: as a whole, by one of the buttons in `wishOfType`. undefined
   * (after a button of an unknown type) counts as 1.
   */
  corporalWish?: number
  /** The user has touched the topic, even if only to remove a choice. */
  isChange: boolean
  showType: 'default' | 'card'
  selectType: 'button' | 'radio' | 'checkbox'
  fastPosition: 1 | 2
  showSelectTipMsg: string
}

/** Value of `corporalWish` after a tap on a button for the whole topic, by the type of this button. */
const wishOfType: Partial<Record<number, number>> = { 4: 2, 5: 3, 6: 4, 7: 5, 8: 6, 10: 7 }
export const wishOf = ({ type }: VoteButton): number | undefined => wishOfType[type ?? 0]
export const decidesSingly = ({ corporalWish = 1 }: Pick<BallotTopic, 'corporalWish'>) => corporalWish === 1

/** Tells whether the topic has no vote: neither for one of its options nor as a whole. */
export const isOpen = (topic: FilledTopic) => decidesSingly(topic) && countOf(topic.optionList, NOTHING) === topic.optionList.length

export const isElection = ({ topicType }: Pick<BallotTopic, 'topicType'>) => topicType === 2
const countOf = (options: FilledOption[], result: number) => options.filter((option) => option.result === result).length
export const agreedCount = ({ optionList }: FilledTopic) => countOf(optionList, AGREED)
export const agreedMembers = ({ optionList }: FilledTopic) =>
  countOf(
    optionList.filter(({ partyFlag }) => partyFlag),
    AGREED,
  )

export const clearOthers = ({ optionList }: FilledTopic, kept: FilledOption) =>
  optionList.forEach((option) => option !== kept && (option.result = NOTHING))

function agreeTextOf(options: FilledOption[]): string {
  const texts = options.map(({ buttonList }) => buttonList.filter(({ status }) => status === AGREED).map(({ text }) => text))
  const last = ([] as string[]).concat(...texts).pop() ?? '赞同'
  return last === '赞同' ? last : `赞同/${last}`
}

/**
 * Prepares an empty topic that the user can fill in. `plain`: shows the options as rows with buttons, never as cards or with ticks.
 */
export function prepareTopic(topic: BallotTopic, plain = false): FilledTopic {
  const optionList = (topic.optionList ?? []).map((option) => ({ ...option, buttonList: option.buttonList ?? [], result: NOTHING }))
  const agreeBtnText = agreeTextOf(optionList)
  const members = optionList.filter(({ partyFlag }) => partyFlag).length
  // A limit that the server leaves empty is no limit.
  const { minAgreeNum = 0, maxAgreeNum = -1, minPartySelect = -1, maxPartySelect = -1 } = topic
  const limits = {
    options: optionList.length,
    min: minAgreeNum,
    max: maxAgreeNum,
    party: isElection(topic) ? { members, min: minPartySelect, max: maxPartySelect } : undefined,
  }
  return {
    ...topic,
    minAgreeNum,
    maxAgreeNum,
    minPartySelect,
    maxPartySelect,
    optionList,
    fastButtonList: topic.fastButtonList ?? [],
    agreeBtnText,
    corporalWish: 1,
    isChange: false,
    showType: plain || topic.optionStyleMode === 1 ? 'default' : 'card',
    selectType: plain ? 'button' : (({ 2: 'radio', 3: 'checkbox' } as const)[topic.buttonStyleMode as 2] ?? 'button'),
    fastPosition: topic.fastPosition === 2 ? 2 : 1,
    showSelectTipMsg: choiceHint(limits, agreeBtnText),
  }
}

const copyOf = (topic: FilledTopic): FilledTopic => ({
  ...topic,
  isChange: true,
  optionList: topic.optionList.map((option) => ({ ...option })),
})

/** Handles a tap on one option: calls `choose`, and decides what remains of an earlier choice for the whole topic. */
export type DecideSingly = (topic: FilledTopic, option: FilledOption, choose: () => void, button: VoteButton) => void

/** Handles a tap on a button of one option; a second tap removes the choice. `refusal`: the reason why nothing was chosen. */
export function tapOption(
  before: FilledTopic,
  position: number,
  button: VoteButton,
  decideSingly: DecideSingly,
): { topic: FilledTopic; refusal?: string } {
  const topic = copyOf(before)
  const option = topic.optionList[position]
  let refusal: string | undefined
  decideSingly(
    topic,
    option,
    () => {
      if (option.result === button.status) return void (option.result = NOTHING)
      if (button.status === AGREED) {
        if (topic.selectType === 'radio') clearOthers(topic, option)
        refusal = refusalOf(topic, option)
      }
      if (!refusal) option.result = button.status
    },
    button,
  )
  return { topic, refusal }
}

/**
 * Returns why a further approval is refused: the topic has reached its limit or, for a party member, the limit of party members. A
 * limit that a button for the whole topic has already exceeded refuses nothing here: `checkBallot` reports the mistake at the end.
 */
function refusalOf(topic: FilledTopic, option: FilledOption): string | undefined {
  const { maxAgreeNum, maxPartySelect, agreeBtnText } = topic
  const agreed = agreedCount(topic)
  if (agreed > 0 && agreed === maxAgreeNum) return `该议题您最多能投${maxAgreeNum}票${agreeBtnText}票！`
  const members = agreedMembers(topic)
  if (isElection(topic) && option.partyFlag && members > 0 && members === maxPartySelect)
    return `该议题您最多能选择${maxPartySelect}个党员！`
}

/** Handles a tap on a button for the whole topic; a second tap removes this choice. */
export function tapFastButton(before: FilledTopic, button: VoteButton): FilledTopic {
  const topic = copyOf(before)
  const wish = wishOf(button)
  const takesBack = wish !== undefined && topic.corporalWish === wish
  topic.corporalWish = takesBack ? 1 : wish
  topic.optionList.forEach((option) => (option.result = takesBack ? NOTHING : button.status))
  return topic
}
