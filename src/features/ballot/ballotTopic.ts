import type { BallotOption, BallotTopic, VoteButton } from '@/common/api/pollBallot'
import { choiceHint } from './choiceHint'

/** `result` of an option: nothing chosen, agreed; any other value is the `status` of the chosen button. */
export const NOTHING = 4
export const AGREED = 1

export interface FilledOption extends BallotOption {
  result: number
  buttonList: VoteButton[]
}

/** A topic of the ballot as one fills it in. Each tap puts a copy in its place. */
export interface FilledTopic extends BallotTopic {
  optionList: FilledOption[]
  fastButtonList: VoteButton[]
  /** What agreeing is called. */
  agreeBtnText: string
  /** 1: decided option by option; undefined after a button of an unknown type, which counts as 1. */
  corporalWish?: number
  /** Touched, also where the choice was taken back. */
  isChange: boolean
  showType: 'default' | 'card'
  selectType: 'button' | 'radio' | 'checkbox'
  fastPosition: 1 | 2
  showSelectTipMsg: string
}

/** The mode of a topic by the type of the button that decides it as a whole. */
const wishOfType: Partial<Record<number, number>> = { 4: 2, 5: 3, 6: 4, 7: 5, 8: 6, 10: 7 }
export const wishOf = ({ type }: VoteButton): number | undefined => wishOfType[type ?? 0]
export const decidesSingly = ({ corporalWish = 1 }: Pick<BallotTopic, 'corporalWish'>) => corporalWish === 1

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

/** An empty topic to fill in. `plain`: as rows with buttons, whatever look the topic asks for. */
export function prepareTopic(topic: BallotTopic, plain = false): FilledTopic {
  const optionList = (topic.optionList ?? []).map((option) => ({ ...option, buttonList: option.buttonList ?? [], result: NOTHING }))
  const agreeBtnText = agreeTextOf(optionList)
  const members = optionList.filter(({ partyFlag }) => partyFlag).length
  // What a server leaves empty is no limit.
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

/** Carries out a tap on one option by `choose`, and says what it leaves of a choice for the whole topic. */
export type DecideSingly = (topic: FilledTopic, option: FilledOption, choose: () => void, button: VoteButton) => void

/** A tap on a button of one option; a second tap takes the choice back. `refusal`: why nothing was chosen. */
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

/** Only a count that has just reached its limit refuses: a ballot beyond it is corrected at the end. */
function refusalOf(topic: FilledTopic, option: FilledOption): string | undefined {
  const { maxAgreeNum, maxPartySelect, agreeBtnText } = topic
  const agreed = agreedCount(topic)
  if (agreed > 0 && agreed === maxAgreeNum) return `该议题您最多能投${maxAgreeNum}票${agreeBtnText}票！`
  const members = agreedMembers(topic)
  if (isElection(topic) && option.partyFlag && members > 0 && members === maxPartySelect)
    return `该议题您最多能选择${maxPartySelect}个党员！`
}

/** A tap on a button for the whole topic; a second tap takes that choice back. */
export function tapFastButton(before: FilledTopic, button: VoteButton): FilledTopic {
  const topic = copyOf(before)
  const wish = wishOf(button)
  const takesBack = wish !== undefined && topic.corporalWish === wish
  topic.corporalWish = takesBack ? 1 : wish
  topic.optionList.forEach((option) => (option.result = takesBack ? NOTHING : button.status))
  return topic
}
