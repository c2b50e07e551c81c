// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { type BallotOption, type BallotTopic, getBallotContent, type VoteButton } from '@/common/api/pollBallot'
import { getPollSubjectConfig } from '@/common/api/pollSettings'
import { openPage, settle } from '@/runtime/testing/openPage'
import { checkBallot } from './ballotCheck'
import { doorRules, officeRules, trialRules } from './ballotRules'
import { type FilledTopic, prepareTopic, tapFastButton, tapOption } from './ballotTopic'
import { resultLook, stampLook } from './choiceLooks'
import { useBallot } from './useBallot'

vi.mock('@/common/api/pollBallot', () => ({ getBallotContent: vi.fn() }))
vi.mock('@/common/api/pollSettings', () => ({ getPollSubjectConfig: vi.fn() }))

/**
 * The position in the list gives the status: 1, 2 and 3. The first must stay equal to `AGREED`,
 * because limits and counts of approvals look only for that value.
 */
const [agree, object, abstain]: VoteButton[] = ['赞同', '反对', '弃权'].map((text, index) => ({
  text,
  status: index + 1,
  statusColor: `#00${index}`,
}))
/**
 * Keeps status 1 from `agree`, while type 6 makes `tapFastButton` set `corporalWish` to 4: agreed
 * to as a whole, so `checkBallot` still applies the limits.
 */
const all: VoteButton = { ...agree, type: 6 }
/**
 * Type 4 leads to `corporalWish` 2, for which limits aren't checked. Its status 4 has the same
 * value as `NOTHING`, so the options look untouched and only `corporalWish` shows that a choice
 * was made.
 */
const majority: VoteButton = { text: '从多', status: 4, statusColor: '#123', type: 4 }

/** Topic with one option for each letter; a capital letter is a party member. */
function topicOf(letters: string, given: Partial<BallotTopic> = {}): FilledTopic {
  const optionList: BallotOption[] = [...letters].map((code) => ({
    code,
    title: code,
    partyFlag: code === code.toUpperCase(),
    buttonList: [agree, object, abstain],
  }))
  // By default nothing is limited: -1 stands for no maximum, and a minimum of 0 can't be missed.
  // `given` comes last, so that a test can replace any of these values, even by undefined.
  return prepareTopic({
    code: 'T1',
    title: '议题',
    topicType: 1,
    pageNo: 1,
    optionStyleMode: 1,
    buttonStyleMode: 1,
    fastPosition: 1,
    optionList,
    fastButtonList: [all, majority],
    minAgreeNum: 0,
    maxAgreeNum: -1,
    minNum: 0,
    maxNum: -1,
    minPartySelect: -1,
    maxPartySelect: -1,
    ...given,
  })
}

const tap = (topic: FilledTopic, position: number, button = agree) => tapOption(topic, position, button, trialRules.decideSingly)
/**
 * Gives one digit for each option, in order: "114" means that the first two are agreed to and the
 * third is still open.
 */
const results = ({ optionList }: FilledTopic) => optionList.map(({ result }) => result).join('')

test('a second tap removes a choice; a choice is refused only at the limit', () => {
  let topic = topicOf('abc', { maxAgreeNum: 2 })
  topic = tap(tap(topic, 0).topic, 1).topic
  const third = tap(topic, 2)
  expect([results(third.topic), third.refusal]).toEqual(['114', '该议题您最多能投2票赞同票！'])
  // The limit counts only approvals, so an objection is still accepted when both approvals are
  // used up.
  expect(results(tap(topic, 2, object).topic)).toBe('112')
  expect(results(tap(topic, 0).topic)).toBe('414')
  // `tapOption` works on a copy, so the taps above have left `topic` as it was. Each expectation
  // therefore starts from "114".
  expect(results(topic)).toBe('114')
})

test('the number of elected party members is limited; a single choice replaces the other', () => {
  const election = tap(topicOf('ABc', { topicType: 2, maxPartySelect: 1 }), 0).topic
  expect(tap(election, 1).refusal).toBe('该议题您最多能选择1个党员！')
  // The third option has a small letter and isn't a party member, so the limit of one member
  // doesn't stop it.
  expect(results(tap(election, 2).topic)).toBe('141')
  // `buttonStyleMode` 2 makes the topic a radio choice. There the other options are cleared before
  // the limit is checked, so the count is 0 again and the new choice replaces the old one instead
  // of being refused.
  const single = tap(topicOf('abc', { buttonStyleMode: 2, maxAgreeNum: 1 }), 0).topic
  expect(results(tap(single, 2).topic)).toBe('441')
})

test('a choice for the whole topic ends with the next choice for a single option', () => {
  const whole = tapFastButton(topicOf('abc'), all)
  expect([whole.corporalWish, results(whole)]).toEqual([4, '111'])
  expect(results(tapFastButton(whole, all))).toBe('444')
  // `trialRules` clears the other options first, because the topic was decided as a whole: "111"
  // becomes "414", and then the objection makes it "424".
  const one = tap(whole, 1, object).topic
  expect([one.corporalWish, results(one)]).toEqual([1, '424'])
  // This result came from the choice for the whole topic: a tap on it takes back the whole choice.
  expect(results(tap(whole, 1).topic)).toBe('444')
})

test('after a button of an unknown type for the whole topic, a tap changes only its own option', () => {
  // Type 99 isn't in `wishOfType`, so `corporalWish` becomes undefined, which counts as 1. The
  // next tap therefore finds a topic decided option by option and clears nothing.
  const whole = tapFastButton(topicOf('abc'), { ...agree, type: 99 })
  expect(results(tap(whole, 1, object).topic)).toBe('121')
})

test.each([
  // Title, options, button for the whole topic, [tapped option, its button], [expected results, expected `corporalWish`].
  ['a different choice for one option leaves the other results as they are', 'abc', all, [1, object], ['121', 1]],
  ['a result for which the options have no button is removed', 'abc', majority, [1, object], ['424', 1]],
  ['the only option decides for itself', 'a', all, [0, object], ['2', 1]],
  ['removing one choice leaves the others as they are', 'abc', all, [1, agree], ['141', 1]],
] as const)('filled in by staff: %s', (_name, letters, whole, [position, button], left) => {
  // Uses the staff's rule instead of the helper `tap`, which is bound to `trialRules`. With the
  // same taps, "111" becomes "121" here but "424" there.
  const { topic } = tapOption(tapFastButton(topicOf(letters), whole), position, button, doorRules.decideSingly)
  expect([results(topic), topic.corporalWish]).toEqual(left)
})

test('at the door only too many approvals are wrong, in the office everything is checked', () => {
  const open = { ...topicOf('abc', { minAgreeNum: 1, maxAgreeNum: 2, minNum: 1 }), config: { code: 'T1', notEnoughWarn: true } }
  // A button for the whole topic doesn't pass through the refusal in `tapOption`, so 3 approvals
  // can stand against a maximum of 2. `checkBallot` is what reports them.
  const full = tapFastButton(open, all)
  const said = (topic: FilledTopic, rules = doorRules) => {
    const { mistakes, warnings } = checkBallot([topic], rules)
    return [...mistakes, ...warnings].map(({ message }) => message)
  }
  expect([said(open), said(full)]).toEqual([[], ['超过了最大赞同数，请修改']])
  // The open topic breaks two minimums, 0 approvals of 1 and 0 choices of 1, which are joined into
  // one message. The warning follows separately, because 0 approvals are below the maximum of 2.
  expect(said(open, officeRules)).toEqual(['未达到最小赞同数，请选择<br>必须作出表态，请修改', '未选满2个，请选择'])
})

test('limits hold only for topics that are decided option by option, or agreed to as a whole', () => {
  const limits = { minAgreeNum: 1, maxAgreeNum: 2, minNum: 1 }
  const mistakes = (topic: FilledTopic) => checkBallot([topic], trialRules).mistakes.map(({ message }) => message)
  expect(mistakes(topicOf('abc', limits))).toEqual(['未达到最小赞同数，请选择<br>该议题必须作出表态，请返回修改'])
  expect(mistakes(tapFastButton(topicOf('abc', limits), all))).toEqual(['超过了最大赞同数，请修改'])
  expect(mistakes(tapFastButton(topicOf('abc', limits), majority))).toEqual([])
  expect(mistakes(topicOf('Ab', { topicType: 2, minPartySelect: 1 }))).toEqual(['最少选择1个党员，请修改'])
})

test('fewer approvals than allowed cause only a warning, with the text of the meeting', () => {
  const topic = { ...topicOf('abc', { maxAgreeNum: 3 }), config: { code: 'T1', notEnoughWarn: true, notEnoughWarnText: '' } }
  const warnings = (given: FilledTopic) => checkBallot([given], trialRules).warnings.map(({ message }) => message)
  expect(warnings(topic)).toEqual(['未选满3个，请选择'])
  expect(warnings({ ...topic, config: { ...topic.config, notEnoughWarnText: '名额未用完' } })).toEqual(['名额未用完'])
  expect(warnings({ ...topic, maxAgreeNum: -1 })).toEqual([])
})

test.each([
  [{ minAgreeNum: 2 }, '请您至少选择2个（赞同票）', ['未达到最小赞同数，请选择']],
  [{ maxAgreeNum: 3 }, '您最多可选择3个（赞同票）', ['未选满3个，请选择']],
  [{ minPartySelect: 1 }, '党员至少选择1个', ['最少选择1个党员，请修改']],
  [{ maxPartySelect: 1 }, '党员至多可选1个', []],
])('limits that the server leaves empty are no limits: only %o counts', (given, hint, said) => {
  // Keys that are set to undefined overwrite the -1 and 0 of `topicOf`, so the defaults inside
  // `prepareTopic` have to take effect. `given` is spread after them and brings back the one limit
  // under test.
  const empty = { minAgreeNum: undefined, maxAgreeNum: undefined, minPartySelect: undefined, maxPartySelect: undefined }
  const topic = { ...topicOf('ABcde', { topicType: 2, ...empty, ...given }), config: { code: 'T1', notEnoughWarn: true } }
  expect(topic.showSelectTipMsg).toBe(hint)
  const { mistakes, warnings } = checkBallot([topic], trialRules)
  expect([...mistakes, ...warnings].map(({ message }) => message)).toEqual(said)
})

test('a topic finds its settings, though its code comes as a number in one reply and as text in the other', async () => {
  const reply = { code: '0000', msg: '' }
  vi.mocked(getBallotContent).mockResolvedValue({ ...reply, data: { title: '', topicList: [{ ...topicOf('a'), code: '7' }] } })
  vi.mocked(getPollSubjectConfig).mockResolvedValue({
    ...reply,
    data: JSON.parse('{ "topicOnlineConfigs": [{ "code": 7, "notEnoughWarn": true }] }'),
  })
  const ballot = await openPage(() => useBallot({ subjectCode: 'S1', rules: officeRules, ok: () => undefined }))
  await settle()
  expect(ballot.topicList[0].config?.notEnoughWarn).toBe(true)
})

test('a filled ballot names each choice, also one for the whole topic', () => {
  const topic = topicOf('ab')
  const said = (given: FilledTopic) => [resultLook(given, given.optionList[0]).text, stampLook(given, given.optionList[0])?.text]
  expect(said(topic)).toEqual(['未选', undefined])
  expect(said(tap(topic, 0, abstain).topic)).toEqual(['弃权', '弃权'])
  // Both options have result 4, just as in the untouched topic, so the text has to come from the
  // choice for the whole topic. Without its button in `fastButtonList`, as in the next line, no
  // name can be found.
  expect(said(tapFastButton(topic, majority))).toEqual(['从多', '从多'])
  expect(said({ ...tapFastButton(topic, majority), fastButtonList: [] })).toEqual(['-', undefined])
})

test('the hint names agreement like the last button for it', () => {
  // These options replace the ones made from the letters, which is why the letters are left empty.
  // `agreeTextOf` takes the last text with status 1 and, as it differs from "赞同", puts "赞同/"
  // before it.
  const optionList = [{ code: 'a', title: 'a', buttonList: [{ ...agree, text: '同意' }] }]
  expect(topicOf('', { optionList, minAgreeNum: 1, maxAgreeNum: 1 }).showSelectTipMsg).toBe('请您选择1个（赞同/同意票）')
})
