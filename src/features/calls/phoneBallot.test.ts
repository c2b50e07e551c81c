/*
 * Checks how a phone ballot is filled in, validated and compared with a ballot from the server.
 * Raw questions first go through prepareBallot, which gives every choice a status; markChoice and
 * answerAsWhole then change the question in place, and the tests read its marks and its
 * corporalWish. Validation sorts its messages into mistakes and warnings, and userVoteInfos turns
 * the questions into the data that isCastAs compares.
 */
import { expect, test } from 'vitest'
import type { VoteQuestion } from '@/common/api/phoneBallot'
import {
  answerAsWhole,
  checkPhoneBallot,
  choiceButtons,
  isCastAs,
  markChoice,
  prepareBallot,
  questionsOf,
  userVoteInfos,
  wholeAnswers,
  wholeButtonText,
} from './phoneBallot'

/**
 * The answers are taken by position, so a new order in wholeAnswers would silently swap the
 * meaning of these names.
 */
const [agreeToAll, objectToAll, abstainFromAll, withMajority] = wholeAnswers
/**
 * The two sets of rules differ in both flags: the strict one refuses approvals above the limit,
 * and a mark after an answer to the whole question starts afresh; the reverse one accepts them and
 * changes only the tapped choice.
 */
const strict = { needValid: true, isSupportReverseSelection: false }
const reverse = { needValid: false, isSupportReverseSelection: true }

/** Returns a question with the given number of choices, the first `members` of which are party members. */
function questionWith(choices: number, given: Partial<VoteQuestion> = {}, members = 0) {
  // By default, approvals and marks may range from 0 to the number of choices, so a test sets only
  // the limit it is about. Because `given` is spread last, even an explicit undefined replaces a
  // default, which the table of hints uses for a missing limit.
  const question: VoteQuestion = {
    voteId: 1,
    voteName: '选举',
    voteType: 2,
    buttonType: 1,
    minSelectNum: 0,
    maxSelectNum: choices,
    minNum: 0,
    maxNum: choices,
    choiceLst: Array.from({ length: choices }, (_, index) => ({
      choiceId: index,
      choiceValue: `${index}`,
      choiceType: index < members ? 1 : 0,
    })),
    ...given,
  }
  return questionsOf(prepareBallot({ kindLst: [{ voteLst: [question] }] }))[0]
}

/**
 * One digit for each choice, in order: "112" means that the first two are approved and the third
 * is objected to; 4 stands for no mark.
 */
const marks = (question: ReturnType<typeof questionWith>) => question.choiceLst.map(({ choiceStatus }) => choiceStatus).join('')

test('questions are numbered through all groups, also past empty ones', () => {
  // The same object is listed three times, so the serials 1, 2, 3 also require a copy of each
  // question: numbering in place would leave the last serial on all of them.
  const { choiceLst: _, ...bare } = questionWith(1)
  const ballot = prepareBallot({ kindLst: [{ voteLst: [bare, bare] }, { voteLst: null }, { voteLst: [bare] }] })
  expect(questionsOf(ballot).map(({ subjectSerial }) => subjectSerial)).toEqual([1, 2, 3])
  expect(questionsOf(prepareBallot({}))).toEqual([])
})

test.each([
  [3, 2, 3, '您至少选择2个（赞同/通过票）'],
  [5, 2, 3, '您选择2-3个（赞同/通过票）'],
  [5, 0, 3, '您最多可选择3个（赞同/通过票）'],
  [5, 0, 6, ''],
  [5, undefined, 3, '您最多可选择3个（赞同/通过票）'],
  [5, 2, undefined, '您至少选择2个（赞同/通过票）'],
])('of %i choices, %s to %s are wanted: %s', (choices, minSelectNum, maxSelectNum, hint) => {
  // A leading 请 is stripped, so the table holds whether or not the hint begins with it.
  expect(questionWith(choices, { minSelectNum, maxSelectNum }).showSelectTipMsg.replace(/^请/, '')).toBe(hint)
})

test('limits of party members count also when they are 0, and in elections only', () => {
  const voteSetting = { partyMembersMinSelect: 0, partyMembersMaxSelect: 0 }
  // A maximum of 6 for 5 choices gives no hint of its own, so any text here comes from the party
  // limits alone.
  expect(questionWith(5, { maxSelectNum: 6, voteSetting }, 2).showSelectTipMsg).toBe('党员至多可选0个')
  expect(questionWith(5, { maxSelectNum: 6, voteSetting, voteType: 1 }, 2).showSelectTipMsg).toBe('')
  expect(questionWith(5, { maxSelectNum: 6, voteSetting: { partyMembersMinSelect: 1 } }, 2).showSelectTipMsg).toBe('')
})

test('buttons use the texts of the question, and name the answer that a second tap removes', () => {
  // The texts belong to the buttons by position. The empty and the null one fall back to 反对 and
  // 弃权, and the fourth names the answer with the majority.
  const question = questionWith(1, { voteType: 1, buttonText: ['同意', '', null, '随大家'] })
  expect(choiceButtons(question, question.choiceLst[0]).map(({ text }) => text)).toEqual(['同意', '反对', '弃权'])
  markChoice(question, question.choiceLst[0], 2, strict)
  expect(choiceButtons(question, question.choiceLst[0]).map(({ text }) => text)).toEqual(['同意', '取消', '弃权'])
  answerAsWhole(question, withMajority)
  expect(wholeButtonText(question, withMajority)).toBe('取消随大家')

  // This button type offers a single button, whose text changes once the choice is marked.
  const election = questionWith(1, { buttonType: 3 })
  expect(choiceButtons(election, election.choiceLst[0])).toEqual([{ choiceStatus: 1, text: '投票' }])
  markChoice(election, election.choiceLst[0], 1, strict)
  expect(choiceButtons(election, election.choiceLst[0])[0].text).toBe('撤销')
})

test('one approval too many is refused if the ballot is checked, and accepted otherwise', () => {
  const question = questionWith(3, { maxSelectNum: 2 })
  const [first, second, third] = question.choiceLst
  for (const choice of [first, second]) expect(markChoice(question, choice, 1, strict)).toBeUndefined()
  expect(markChoice(question, third, 1, strict)).toBe('该议题您最多能投2票赞同票！')
  // The limit of 2 counts approvals only, so an objection still fits after the refused third
  // approval.
  expect(markChoice(question, third, 2, strict)).toBeUndefined()
  expect(marks(question)).toBe('112')
  markChoice(question, third, 1, reverse)
  expect(marks(question)).toBe('111')
})

// The assertion only satisfies the type checker; at run time the limit really is null.
test.each([-1, null!])('a limit of %s refuses no approval', (maxSelectNum) => {
  const question = questionWith(2, { maxSelectNum })
  for (const choice of question.choiceLst) expect(markChoice(question, choice, 1, strict)).toBeUndefined()
  expect(marks(question)).toBe('11')
})

// The third of three choices is tapped each time. After approval of all, the marks are 111: a
// strict tap on the same mark gives 444, while reverse selection removes just the third and gives
// 114. In each case corporalWish returns to 1, the value of a question without an answer as a
// whole.
test.each([
  ['a button with the same mark clears the question', agreeToAll, 1, strict, '444'],
  ['a button with another mark clears the question and marks the choice', agreeToAll, 2, strict, '442'],
  ['with the majority, a mark begins anew', withMajority, 1, strict, '441'],
  ['reverse selection changes one choice', agreeToAll, 1, reverse, '114'],
  ['reverse selection may give the choice another mark', abstainFromAll, 2, reverse, '332'],
])('a tap on a choice after an answer to the whole question: %s', (_, answer, status, rules, after) => {
  const question = questionWith(3)
  answerAsWhole(question, answer)
  markChoice(question, question.choiceLst[2], status, rules)
  expect([marks(question), question.corporalWish]).toEqual([after, 1])
})

test('a second tap removes an answer to the whole question; a question without choices takes no answer', () => {
  const question = questionWith(2)
  answerAsWhole(question, objectToAll)
  expect([marks(question), question.corporalWish]).toEqual(['22', 5])
  answerAsWhole(question, objectToAll)
  expect([marks(question), question.corporalWish]).toEqual(['44', 1])
  // Without choices there is nothing to mark, so corporalWish has to stay at 1 as well.
  const empty = questionWith(0)
  answerAsWhole(empty, agreeToAll)
  expect(empty.corporalWish).toBe(1)
})

// Exceeding a maximum is a mistake, falling short is a warning. The first two choices are party
// members: in "441" the only approval goes to the third, so the minimum of one member is missed.
// "123" holds one approval but three marks, which breaks a maxNum of 2 and not a maxSelectNum of
// 1.
test.each([
  ['too many approvals', { maxSelectNum: 1 }, '114', ['超过了最大赞同数，请修改'], []],
  ['too few approvals', { minSelectNum: 2 }, '144', [], ['未达到最小赞同数，请选择']],
  ['room for more', { maxSelectNum: 2 }, '144', [], ['未选满2个！']],
  ['room for more in a plain question', { maxSelectNum: 2, voteType: 10 }, '144', [], []],
  ['too many marks', { maxSelectNum: 1, maxNum: 2 }, '123', ['超过了最大选择数，请修改'], []],
  ['too few marks', { maxSelectNum: 1, minNum: 3 }, '124', [], ['必须全部作出表态，请修改']],
  ['too few party members', { maxSelectNum: 1, voteSetting: { partyMembersMinSelect: 1 } }, '441', [], ['最少选择1个党员，请修改']],
  ['no limits', { maxSelectNum: -1, maxNum: -1, voteSetting: { partyMembersMaxSelect: -1 } }, '112', [], []],
  ['too many party members', { maxSelectNum: 2, voteSetting: { partyMembersMaxSelect: 1 } }, '114', ['最多选择1个党员，请修改'], []],
])('a ballot is checked: %s', (_, given, marked, mistakes, warnings) => {
  const question = questionWith(3, given, 2)
  // The marks are set directly, because markChoice under strict rules would refuse some of these
  // combinations.
  question.choiceLst.forEach((choice, index) => (choice.choiceStatus = Number(marked[index])))
  const named = (messages: string[]) => messages.map((message) => `《选举》${message}`)
  expect(checkPhoneBallot([question])).toEqual({ mistakes: named(mistakes), warnings: named(warnings) })
})

test('limits hold for approval of all choices, and for no other answer to the whole question', () => {
  const question = questionWith(5, { maxSelectNum: 3, minSelectNum: 1 })
  answerAsWhole(question, agreeToAll)
  expect(checkPhoneBallot([question]).mistakes).toEqual(['《选举》超过了最大赞同数，请修改'])
  // None of these answers approves a choice, yet the minimum of 1 brings no warning.
  for (const answer of [objectToAll, abstainFromAll, withMajority]) {
    answerAsWhole(question, answer)
    expect(checkPhoneBallot([question])).toEqual({ mistakes: [], warnings: [] })
  }
})

test('a ballot without marks can be sent, too', () => {
  expect(userVoteInfos([questionWith(1)])).toEqual([{ voteId: 1, corporalWish: 1, chioceLst: [{ choiceId: 0, choiceStatus: 4 }] }])
})

// The ballot that was sent has the marks 1 and 2 and no answer as a whole. Marks of 0 still match
// while fromMostCode is undefined, but not when it is 2; letter case in the code makes no
// difference.
test.each([
  ['as it was sent', 'C1', [1, 2], 1, true],
  ['under its code in other letters', 'c1', [1, 2], 1, true],
  ['not counted yet', 'C1', [0, 0], undefined, true],
  ['under another code', 'C2', [1, 2], 1, false],
  ['with the marks of an earlier attempt', 'C1', [1, 1], 1, false],
  ['that went with the majority', 'C1', [0, 0], 2, false],
])('a ballot of the server %s', (_, voteCode, statuses, fromMostCode, isSent) => {
  const question = questionWith(2)
  question.choiceLst.forEach((choice, index) => (choice.choiceStatus = index + 1))
  // The ids are strings here but numbers in the sent data, so the comparison has to bridge the two
  // types.
  const voterChoiceList = statuses.map((status, index) => ({ choiceId: String(index), status, choiceStatus: '' }))
  const stored = { voteCode, channel: '电话', state: 1, dataList: [{ voteId: '1', voteCode, fromMostCode, voterChoiceList }] }
  expect(isCastAs(stored, { voteCode: 'C1', userVoteInfos: JSON.stringify(userVoteInfos([question])) })).toBe(isSent)
})

test('a ballot without choices is never the sent one, though it has the typed code', () => {
  expect(isCastAs({ voteCode: 'C1', channel: '', state: 0, dataList: [] }, { voteCode: 'C1', userVoteInfos: '[]' })).toBe(false)
})

test('a ballot of the server may have a number for its code', () => {
  const stored = JSON.parse('{ "voteCode": 70001, "dataList": [] }')
  expect(isCastAs(stored, { voteCode: '70001', userVoteInfos: '[]' })).toBe(true)
})
