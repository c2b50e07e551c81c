import type { PhoneVote, UserVoteInfo, VoteActivityData, VoteChoice, VoteQuestion } from '@/common/api/phoneBallot'
import type { VoterAnswer, VoterBallot } from '@/common/api/vote'
import { alike } from '@/common/utils/copy'
import { isAbove } from '../ballot/ballotCheck'
import { choiceHint } from '../ballot/choiceHint'
import { isSameCode } from '../tickets/ticketForm'

/** Values of a choice's `choiceStatus`. */
export const AGREED = 1
export const OBJECTED = 2
export const ABSTAINED = 3
export const NOTHING = 4

/** `corporalWish` of a question that is answered choice by choice. */
const SINGLY = 1

export interface MarkedChoice extends VoteChoice {
  choiceStatus: number
}

/** Question of a ballot that staff fill in. */
export interface FilledQuestion extends VoteQuestion {
  choiceLst: MarkedChoice[]
  corporalWish: number
  /** Number of the question on the whole ballot. */
  subjectSerial: number
  showSelectTipMsg: string
}

export interface QuestionGroup {
  voteLst: FilledQuestion[]
}

export const isElection = ({ voteType }: Pick<VoteQuestion, 'voteType'>) => voteType === 2
const countOf = (choices: MarkedChoice[], status: number) => choices.filter(({ choiceStatus }) => choiceStatus === status).length
const membersOf = <Choice extends VoteChoice>(choices: Choice[]) => choices.filter(({ choiceType }) => choiceType === 1)

/** Prepares an empty ballot. */
export function prepareBallot({ kindLst }: VoteActivityData): QuestionGroup[] {
  let questions = 0
  return (kindLst ?? []).map(({ voteLst }) => ({ voteLst: (voteLst ?? []).map((question) => prepareQuestion(question, ++questions)) }))
}

export const questionsOf = (groups: QuestionGroup[]) => ([] as FilledQuestion[]).concat(...groups.map(({ voteLst }) => voteLst))

const prepareQuestion = (question: VoteQuestion, subjectSerial: number): FilledQuestion => ({
  ...question,
  choiceLst: (question.choiceLst ?? []).map((choice) => ({ ...choice, choiceStatus: NOTHING })),
  corporalWish: SINGLY,
  subjectSerial,
  showSelectTipMsg: hintOf(question),
})

function hintOf(question: VoteQuestion): string {
  const choices = question.choiceLst ?? []
  const { minSelectNum = 0, maxSelectNum = -1 } = question
  const { partyMembersMinSelect: min, partyMembersMaxSelect: max } = question.voteSetting ?? {}
  const party = isElection(question) && min != null && max != null ? { members: membersOf(choices).length, min, max } : undefined
  return choiceHint({ options: choices.length, min: minSelectNum, max: maxSelectNum, party }, '赞同/通过')
}

/** Answer to a whole question. */
export interface WholeAnswer {
  corporalWish: number
  /** Mark that each choice of the question gets. */
  choiceStatus: number
  /** Text of the button, unless the question has a text of its own at `textPlace` of its `buttonText`. */
  text: string
  textPlace: number
  /** Field that tells whether the question offers this answer. */
  shownBy: 'showVoteAgree' | 'showVoteDisAgree' | 'showVoteGiveUp' | 'showFromMost'
}

export const wholeAnswers: WholeAnswer[] = [
  { corporalWish: 4, choiceStatus: AGREED, text: '赞同', textPlace: 5, shownBy: 'showVoteAgree' },
  { corporalWish: 5, choiceStatus: OBJECTED, text: '反对', textPlace: 6, shownBy: 'showVoteDisAgree' },
  { corporalWish: 6, choiceStatus: ABSTAINED, text: '弃权', textPlace: 7, shownBy: 'showVoteGiveUp' },
  { corporalWish: 2, choiceStatus: NOTHING, text: '从多', textPlace: 3, shownBy: 'showFromMost' },
]

const wordsOf = ({ buttonText }: VoteQuestion, place: number, usual: string) => buttonText?.[place] || usual
export const isAnsweredAs = (question: FilledQuestion, answer: WholeAnswer) => question.corporalWish === answer.corporalWish

export function wholeButtonText(question: FilledQuestion, answer: WholeAnswer): string {
  const text = wordsOf(question, answer.textPlace, answer.text)
  return isAnsweredAs(question, answer) ? `取消${text}` : text
}

/** Returns the buttons of a choice: the mark that each button sets or removes, and the button's text. */
export function choiceButtons(question: FilledQuestion, { choiceStatus: marked }: MarkedChoice): { choiceStatus: number; text: string }[] {
  const { buttonType } = question
  if (isElection(question) && buttonType === 3) {
    return [{ choiceStatus: AGREED, text: marked === AGREED ? '撤销' : wordsOf(question, 5, '投票') }]
  }
  const offered: [choiceStatus: number, usual: string][] = [[AGREED, '赞同']]
  if (buttonType === 1 || buttonType === 2) offered.push([OBJECTED, '反对'])
  if (buttonType === 1 || buttonType === 4) offered.push([ABSTAINED, '弃权'])
  return offered.map(([choiceStatus, usual]) => ({
    choiceStatus,
    text: marked === choiceStatus ? '取消' : wordsOf(question, choiceStatus - 1, usual),
  }))
}

function markAll(question: FilledQuestion, choiceStatus: number): void {
  for (const choice of question.choiceLst) choice.choiceStatus = choiceStatus
}

/** Handles a tap on a button for the whole question; a second tap removes the answer. */
export function answerAsWhole(question: FilledQuestion, answer: WholeAnswer): void {
  if (!question.choiceLst.length) return
  const takesBack = isAnsweredAs(question, answer)
  question.corporalWish = takesBack ? SINGLY : answer.corporalWish
  markAll(question, takesBack ? NOTHING : answer.choiceStatus)
}

interface MarkingRules {
  /** Refuses more approvals than the question allows. */
  needValid: boolean
  /**
   * After an answer to the whole question, a tap on one choice leaves the marks of the others. Without this option, the tap removes
   * them.
   */
  isSupportReverseSelection: boolean
}

/** Handles a tap on a button of one choice; a second tap removes the mark. Returns the reason if the mark is refused. */
export function markChoice(question: FilledQuestion, choice: MarkedChoice, choiceStatus: number, rules: MarkingRules): string | undefined {
  const whole = wholeAnswers.find((answer) => isAnsweredAs(question, answer))
  question.corporalWish = SINGLY
  if (whole && !rules.isSupportReverseSelection) {
    markAll(question, NOTHING)
    if (whole.choiceStatus === choiceStatus) return
  }
  const takesBack = choice.choiceStatus === choiceStatus
  const { maxSelectNum } = question
  if (rules.needValid && choiceStatus === AGREED && !takesBack && isAbove(countOf(question.choiceLst, AGREED) + 1, maxSelectNum)) {
    return `该议题您最多能投${maxSelectNum}票赞同票！`
  }
  choice.choiceStatus = takesBack ? NOTHING : choiceStatus
}

/** Returns the mistakes with which a ballot can't be handed in, and the warnings that the user may ignore. */
export function checkPhoneBallot(questions: FilledQuestion[]): { mistakes: string[]; warnings: string[] } {
  const mistakes: string[] = []
  const warnings: string[] = []
  // Limits hold only for questions that are answered choice by choice, or agreed to as a whole.
  for (const question of questions.filter(({ corporalWish }) => [SINGLY, 4].includes(corporalWish))) {
    const { voteName, voteType, voteSetting, choiceLst, minSelectNum, maxSelectNum, minNum, maxNum } = question
    const agreed = countOf(choiceLst, AGREED)
    const marked = choiceLst.length - countOf(choiceLst, NOTHING)
    const tell = (messages: string[], message: string) => messages.push(`《${voteName}》${message}`)

    if (isAbove(agreed, maxSelectNum)) tell(mistakes, '超过了最大赞同数，请修改')
    else if (agreed < minSelectNum) tell(warnings, '未达到最小赞同数，请选择')
    else if (agreed < maxSelectNum && ![1, 10].includes(voteType)) tell(warnings, `未选满${maxSelectNum}个！`)

    if (isAbove(marked, maxNum)) tell(mistakes, '超过了最大选择数，请修改')
    else if (marked < minNum) tell(warnings, '必须全部作出表态，请修改')

    if (!isElection(question) || !choiceLst.length) continue
    const { partyMembersMinSelect: minMembers, partyMembersMaxSelect: maxMembers } = voteSetting ?? {}
    const members = countOf(membersOf(choiceLst), AGREED)
    if (minMembers != null && members < minMembers) tell(warnings, `最少选择${minMembers}个党员，请修改`)
    if (maxMembers != null && isAbove(members, maxMembers)) tell(mistakes, `最多选择${maxMembers}个党员，请修改`)
  }
  return { mistakes, warnings }
}

const isOpen = ({ corporalWish, choiceLst }: FilledQuestion) => corporalWish === SINGLY && countOf(choiceLst, NOTHING) === choiceLst.length

/** Returns the questions without any answer, except questions without choices: nobody can answer those. */
export const openQuestions = (questions: FilledQuestion[]) => questions.filter((question) => question.choiceLst.length && isOpen(question))

/** Tells whether at least one question has an answer. */
export const isBegun = (questions: FilledQuestion[]) => !questions.every(isOpen)

export const userVoteInfos = (questions: FilledQuestion[]): UserVoteInfo[] =>
  questions.map(({ voteId, corporalWish, choiceLst }) => ({
    voteId,
    corporalWish,
    chioceLst: choiceLst.map(({ choiceId, choiceStatus }) => ({ choiceId, choiceStatus })),
  }))

const [withMajority, againstMajority] = [2, 3]

/**
 * Returns whether an answer on the server agrees with the sent answer. Choices without a status are skipped: the server hasn't counted
 * them yet.
 */
function isAnswer({ fromMostCode = 0, voterChoiceList }: VoterAnswer, { corporalWish, chioceLst }: UserVoteInfo): boolean {
  const isWhole = [withMajority, againstMajority].includes(fromMostCode)
  if (isWhole && (fromMostCode === withMajority) !== (corporalWish === withMajority)) return false
  const marked = new Map(chioceLst.map(({ choiceId, choiceStatus }) => [String(choiceId), choiceStatus]))
  return (voterChoiceList ?? []).every(({ choiceId, status }) => !status || status === marked.get(String(choiceId)))
}

/** Returns whether a ballot of the voter is the sent one. The code isn't enough: a corrected ballot may have the same code. */
export function isCastAs({ voteCode, state, dataList }: VoterBallot, vote: Pick<PhoneVote, 'voteCode' | 'userVoteInfos'>): boolean {
  const answers = new Map((JSON.parse(vote.userVoteInfos) as UserVoteInfo[]).map((answer) => [String(answer.voteId), answer]))
  const isSent = (answer: VoterAnswer) => answers.has(String(answer.voteId)) && isAnswer(answer, answers.get(String(answer.voteId))!)
  // A ballot without choices (`state` 0) isn't the sent one: the owner may have had the code before.
  return !alike(state, 0) && isSameCode(voteCode, vote.voteCode) && (dataList ?? []).every(isSent)
}

/** Adds the fields from which the receipt printer reads the marks. */
export const printedGroups = (groups: QuestionGroup[]) =>
  groups.map(({ voteLst }) => ({
    voteLst: voteLst.map((question) => ({
      ...question,
      choiceLst: question.choiceLst.map((choice) => ({
        ...choice,
        isAgree: choice.choiceStatus === AGREED,
        isDisagree: choice.choiceStatus === OBJECTED,
        isGiveup: choice.choiceStatus === ABSTAINED,
      })),
    })),
  }))
