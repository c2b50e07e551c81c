import type { PhoneVote, UserVoteInfo, VoteActivityData, VoteChoice, VoteQuestion } from '@/common/api/phoneBallot'
import type { VoterAnswer, VoterBallot } from '@/common/api/vote'
import { alike } from '@/mixins/saving/copy'
import { choiceHint } from '../ballot/choiceHint'

/** `choiceStatus` of a choice. */
export const AGREED = 1
export const OBJECTED = 2
export const ABSTAINED = 3
export const NOTHING = 4

/** `corporalWish` of a question that is answered choice by choice. */
const SINGLY = 1

export interface MarkedChoice extends VoteChoice {
  choiceStatus: number
}

/** A question as staff fill it in. */
export interface FilledQuestion extends VoteQuestion {
  choiceLst: MarkedChoice[]
  corporalWish: number
  /** Its number on the whole ballot. */
  subjectSerial: number
  showSelectTipMsg: string
}

export interface QuestionGroup {
  voteLst: FilledQuestion[]
}

export const isElection = ({ voteType }: Pick<VoteQuestion, 'voteType'>) => voteType === 2
const countOf = (choices: MarkedChoice[], status: number) => choices.filter(({ choiceStatus }) => choiceStatus === status).length
const membersOf = <Choice extends VoteChoice>(choices: Choice[]) => choices.filter(({ choiceType }) => choiceType === 1)

/** An empty ballot. */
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

/** An answer to a question as a whole. */
export interface WholeAnswer {
  corporalWish: number
  /** What each of its choices gets. */
  choiceStatus: number
  /** What its button says, unless the question has words of its own at this place of `buttonText`. */
  text: string
  textPlace: number
  /** Tells whether the question offers it. */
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

/** The buttons of a choice: the mark that each gives or takes back, and what it says. */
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

/** A tap on a button for the whole question; a second tap takes the answer back. */
export function answerAsWhole(question: FilledQuestion, answer: WholeAnswer): void {
  if (!question.choiceLst.length) return
  const takesBack = isAnsweredAs(question, answer)
  question.corporalWish = takesBack ? SINGLY : answer.corporalWish
  markAll(question, takesBack ? NOTHING : answer.choiceStatus)
}

export interface MarkingRules {
  /** No more choices may be agreed to than the question allows. */
  needValid: boolean
  /** After an answer to the whole question, a tap changes only the tapped choice. */
  isSupportReverseSelection: boolean
}

/** A tap on a button of one choice; a second tap takes the mark back. Answers why nothing was marked. */
export function markChoice(question: FilledQuestion, choice: MarkedChoice, choiceStatus: number, rules: MarkingRules): string | undefined {
  const whole = wholeAnswers.find((answer) => isAnsweredAs(question, answer))
  question.corporalWish = SINGLY
  if (whole && !rules.isSupportReverseSelection) {
    markAll(question, NOTHING)
    if (whole.choiceStatus === choiceStatus) return
  }
  const takesBack = choice.choiceStatus === choiceStatus
  const { maxSelectNum } = question
  if (rules.needValid && choiceStatus === AGREED && !takesBack && countOf(question.choiceLst, AGREED) >= maxSelectNum) {
    return `该议题您最多能投${maxSelectNum}票赞同票！`
  }
  choice.choiceStatus = takesBack ? NOTHING : choiceStatus
}

/** What keeps a ballot from being handed in, and what only deserves a second look. */
export function checkPhoneBallot(questions: FilledQuestion[]): { mistakes: string[]; warnings: string[] } {
  const mistakes: string[] = []
  const warnings: string[] = []
  // Limits hold for what is agreed to, choice by choice or as a whole.
  for (const question of questions.filter(({ corporalWish }) => [SINGLY, 4].includes(corporalWish))) {
    const { voteName, voteType, voteSetting, choiceLst, minSelectNum, maxSelectNum, minNum, maxNum } = question
    const agreed = countOf(choiceLst, AGREED)
    const marked = choiceLst.length - countOf(choiceLst, NOTHING)
    const tell = (messages: string[], message: string) => messages.push(`《${voteName}》${message}`)

    if (agreed > maxSelectNum) tell(mistakes, '超过了最大赞同数，请修改')
    else if (agreed < minSelectNum) tell(warnings, '未达到最小赞同数，请选择')
    else if (agreed < maxSelectNum && ![1, 10].includes(voteType)) tell(warnings, `未选满${maxSelectNum}个！`)

    if (marked > maxNum) tell(mistakes, '超过了最大选择数，请修改')
    else if (marked < minNum) tell(warnings, '必须全部作出表态，请修改')

    if (!isElection(question) || !choiceLst.length) continue
    const { partyMembersMinSelect: minMembers, partyMembersMaxSelect: maxMembers } = voteSetting ?? {}
    const members = countOf(membersOf(choiceLst), AGREED)
    if (minMembers != null && members < minMembers) tell(warnings, `最少选择${minMembers}个党员，请修改`)
    if (maxMembers != null && members > maxMembers) tell(mistakes, `最多选择${maxMembers}个党员，请修改`)
  }
  return { mistakes, warnings }
}

export const userVoteInfos = (questions: FilledQuestion[]): UserVoteInfo[] =>
  questions.map(({ voteId, corporalWish, choiceLst }) => ({
    voteId,
    corporalWish,
    chioceLst: choiceLst.map(({ choiceId, choiceStatus }) => ({ choiceId, choiceStatus })),
  }))

const [withMajority, againstMajority] = [2, 3]

/** Whether the server has this very answer, as far as it tells: a choice that isn't counted yet has no status. */
function isAnswer({ fromMostCode = 0, voterChoiceList }: VoterAnswer, { corporalWish, chioceLst }: UserVoteInfo): boolean {
  const isWhole = [withMajority, againstMajority].includes(fromMostCode)
  if (isWhole && (fromMostCode === withMajority) !== (corporalWish === withMajority)) return false
  const marked = new Map(chioceLst.map(({ choiceId, choiceStatus }) => [String(choiceId), choiceStatus]))
  return (voterChoiceList ?? []).every(({ choiceId, status }) => !status || status === marked.get(String(choiceId)))
}

/** Whether a ballot of the voter is the one that was sent: a corrected one may lie under the same code. */
export function isCastAs({ voteCode, dataList }: VoterBallot, vote: Pick<PhoneVote, 'voteCode' | 'userVoteInfos'>): boolean {
  const answers = new Map((JSON.parse(vote.userVoteInfos) as UserVoteInfo[]).map((answer) => [String(answer.voteId), answer]))
  const isSent = (answer: VoterAnswer) => answers.has(String(answer.voteId)) && isAnswer(answer, answers.get(String(answer.voteId))!)
  return alike(voteCode, vote.voteCode) && (dataList ?? []).every(isSent)
}

/** The ballot as the receipt printer reads its marks. */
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
