// @vitest-environment jsdom
import { createApp, h } from 'vue'
import { describe, expect, test } from 'vitest'
import type { SentQuestion, SurveyAnswers } from '@/common/api/wjSheet'
import { buildAnswerResults, computeAnswerProgress } from './answerResults'
import { formatAnswerText } from './answerTexts'
import { filterVisibleQuestions } from './displayLogic'
import {
  formatNumberInput,
  getNumberInputType,
  getNumberRange,
  getNumberValidationError,
  normalizeNumberValue,
  sliderStep,
} from './numberAnswers'
import QuestionAnswer from './question-answer.vue'
import { staffRules, trialRules } from './sheetRules'
import { normalizeSurveyQuestion, normalizeSurveyTicket } from './surveySheet'

/**
 * Takes the path of a loaded question, so a case may give `expand` as an object or as JSON. The
 * default title comes back in the error texts as 【车位】.
 */
const question = (given: SentQuestion = {}) => normalizeSurveyQuestion({ code: 'Q', type: 26, title: '车位', ...given })

test('questions are read alike, in whatever form the server sends them', () => {
  // Parsing the JSON leaves its values as they were sent: `min` is still the text '2'.
  expect(question({ type: '26', expand: '{"min":"2","precision":2.7}' })).toMatchObject({ type: 26, expand: { min: '2' } })
  // Only the range turns the settings into numbers: '2' becomes 2, the precision 2.7 is cut to 2,
  // and the missing maximum becomes 100.
  expect(getNumberRange(question({ expand: '{"min":"2","precision":2.7}' }))).toEqual({ min: 2, max: 100, precision: 2 })
  // All four end as empty settings, a list included, so the range falls back to 0 to 100.
  for (const expand of ['{}', 'no json', '[1]', null]) expect(getNumberRange(question({ expand }))).toEqual({ min: 0, max: 100 })
  const { optionList } = question({
    optionList: [
      { code: 'b', sortOrder: '2' },
      { value: 1, label: '一' },
      { code: 'a', text: '甲' },
    ],
  })
  // The options without `sortOrder` count as 0 and keep their places, so 'b' with '2' moves from
  // first to last. A missing code is taken from the value, a missing value from the code, and 'b'
  // has only its code to show as text.
  expect(optionList.map(({ code, value, text }) => [code, value, text])).toEqual([
    ['1', '1', '一'],
    ['a', 'a', '甲'],
    ['b', 'b', 'b'],
  ])
})

describe('display logic', () => {
  // Builds a group with one expression. It has no `condition` of its own, so normalizing makes it
  // 'and'. Without further arguments `valueList` is empty, which isn't the same as a list with one
  // empty text.
  const when = (relateCode: string, condition: string, ...valueList: string[]) => ({
    logicExpressionList: [{ relateCode, condition, valueList }],
  })
  // Returns the codes of the shown questions in one text: 'AC' means that B is hidden.
  const shows = (answers: SurveyAnswers, logicList: object[], rules?: typeof staffRules) => {
    const sheet = normalizeSurveyTicket({ questionList: ['A', 'B', 'C'].map((code) => ({ code, type: 1 })), logicList })
    return filterVisibleQuestions(sheet.questionList, sheet.logicList, answers, rules)
      .map(({ code }) => code)
      .join('')
  }
  // Names no `targetAction`, so it becomes a SHOW rule. Its 'equal' is turned into 'EQUAL' by
  // normalizing.
  const showB = { questionCode: 'B', expressionList: [when('A', 'equal', 'yes')] }

  // A question without rules is shown; one with SHOW rules needs at least one that holds, and a
  // HIDE rule that holds overrides them. A SHOW rule without groups never holds. In the case of
  // the hidden question, A is 'no' and hides B, yet the stored 'x' of B still shows C.
  test.each([
    ['a SHOW rule that holds', { A: 'yes' }, [showB], 'ABC'],
    ['a SHOW rule that fails', { A: 'no' }, [showB], 'AC'],
    [
      'a HIDE rule wins over a SHOW rule',
      { A: 'yes' },
      [showB, { targetCode: 'B', targetAction: 'hide', expressionList: [when('A', 'NOT_EMPTY')] }],
      'AC',
    ],
    ['a HIDE rule that fails', {}, [{ questionCode: 'B', targetAction: 'HIDE', expressionList: [when('A', 'NOT_EMPTY')] }], 'ABC'],
    ['one of several SHOW rules holds', { A: 'yes' }, [showB, { questionCode: 'B', expressionList: [when('A', 'equal', 'no')] }], 'ABC'],
    ['a rule without groups', { A: 'yes' }, [{ questionCode: 'B', expressionList: [] }], 'AC'],
    [
      'the answer of a hidden question still counts',
      { A: 'no', B: 'x' },
      [showB, { questionCode: 'C', expressionList: [when('B', 'NOT_EMPTY')] }],
      'AC',
    ],
    ['one of several choices', { A: ['x', 'yes'] }, [showB], 'ABC'],
    ['blanks are no answer', { A: '  ' }, [{ questionCode: 'B', expressionList: [when('A', 'IS_EMPTY')] }], 'ABC'],
    ['0 is an answer', { A: 0 }, [{ questionCode: 'B', expressionList: [when('A', 'NOT_EMPTY')] }], 'ABC'],
    [
      'or',
      { A: 'yes' },
      [
        {
          questionCode: 'B',
          expressionList: [
            { condition: 'OR', logicExpressionList: [], logicExpressionGroupList: [when('A', 'EQUAL', 'no'), when('A', 'EQUAL', 'yes')] },
          ],
        },
      ],
      'ABC',
    ],
  ])('%s', (_, answers, logicList, shown) => expect(shows(answers, logicList)).toBe(shown))

  test('numbers compare as the sheet says', () => {
    const above = (...values: string[]) => [{ questionCode: 'B', expressionList: [when('A', 'GREATER', ...values)] }]
    // The empty text counts as 0 here, and 5 is greater than 0.
    expect(shows({ A: 5 }, above(''))).toBe('ABC')
    // `staffRules` turn `emptyComparesAsZero` off, so the same comparison fails and B stays
    // hidden.
    expect(shows({ A: 5 }, above(''), staffRules)).toBe('AC')
    // With no value at all there is nothing to compare with, so the rule fails although an empty
    // text would count as 0.
    expect(shows({ A: 5 }, above())).toBe('AC')
    // A list isn't compared as a number, even if it holds a single answer. Only
    // `comparesSingleChoice`, which `trialRules` set, reads ['5'] as 5.
    expect(shows({ A: ['5'] }, above('4'))).toBe('AC')
    expect(shows({ A: ['5'] }, above('4'), trialRules)).toBe('ABC')
  })
})

describe('numbers', () => {
  // Without settings the range is 0 to 100, so a minus is dropped and 150 becomes 100. Decimals
  // are cut, not rounded: 3.7 gives 3. Typing is held to the maximum only: -12.34 stays although
  // the minimum is -10. A lone '-' is kept where negative numbers are allowed, or the user
  // couldn't begin one.
  test.each([
    ['12abc', {}, '12'],
    ['5-', {}, '5'],
    ['-5', {}, '5'],
    ['1.2.3', {}, '1.23'],
    ['150', {}, '100'],
    ['3.7', { precision: 0 }, '3'],
    ['12', { max: 10, precision: 2 }, '10.00'],
    ['-12.345', { min: -10, precision: 2 }, '-12.34'],
    ['-', { min: -1 }, '-'],
  ])('%s typed into %j shows %s', (typed, expand, shown) => expect(formatNumberInput(typed, question({ expand }))).toBe(shown))

  // Whole numbers get the 'numeric' keyboard, but a minimum below 0 calls for 'text', as a minus
  // must be typed too.
  test.each([
    [{}, 'decimal'],
    [{ precision: 2 }, 'decimal'],
    [{ precision: 0 }, 'numeric'],
    [{ precision: 0, min: -5 }, 'text'],
  ])('the keyboard for a number with %j is %s', (expand, keyboard) => expect(getNumberInputType(question({ expand }))).toBe(keyboard))

  // The last two columns differ only where the number is out of range or unfinished. The default
  // rules keep 120 for the validation to report; `trialRules`, which don't limit typing, bring it
  // to 100 when the user leaves the field.
  test.each([
    ['07', {}, '7', '7'],
    ['1.50', {}, '1.5', '1.5'],
    ['2', { precision: 1 }, '2.0', '2.0'],
    ['', {}, '', ''],
    ['-', { min: -1 }, '-', ''],
    ['120', {}, '120', '100'],
    ['-5', { min: -1 }, '-5', '-1'],
  ])('%s left in a field with %j is kept as %s, in a trial as %s', (typed, expand, kept, tried) => {
    expect(normalizeNumberValue(typed, question({ expand }))).toBe(kept)
    expect(normalizeNumberValue(typed, question({ expand }), trialRules)).toBe(tried)
  })

  // An empty text means that the answer has no fault. Both limits are reported with the title of
  // the question.
  test.each([
    ['-', { min: -1 }, '【车位】请输入有效数字'],
    ['1', { min: 2.5 }, '【车位】不能小于2.5'],
    ['101', {}, '【车位】不能大于100'],
    ['7', {}, ''],
  ])('%s within %j: %s', (answer, expand, error) => expect(getNumberValidationError(question({ expand }), answer)).toBe(error))
})

// The step must lead from the minimum exactly to the maximum. Steps of 1 from 1.5 reach 3.5 but
// miss 4, so that slider moves by 0.1; from 0.25 to 1 it takes 0.01.
test.each([
  [0, 100, 1],
  [1.5, 3.5, 1],
  [1.5, 4, 0.1],
  [0.25, 1, 0.01],
])('a slider from %d to %d moves by %d', (min, max, step) => expect(sliderStep(min, max)).toBe(step))

test('a cascade answer shows the texts of its path, in whatever form the server sends the options', () => {
  const nested = question({ type: 7, optionList: [{ code: '1', text: '东苑', childOptionList: [{ code: '11', text: '1幢' }] }] })
  // The child stands before its parent, so the tree can't depend on the order of the list. 'ROOT'
  // is no option, so '1' is at the top.
  const flat = question({
    type: 7,
    optionList: [
      { code: '11', text: '1幢', parentCode: '1' },
      { code: '1', text: '东苑', parentCode: 'ROOT' },
    ],
  })
  for (const cascade of [nested, flat]) {
    expect(formatAnswerText(cascade, ['1', '11'])).toBe('东苑 / 1幢')
    // A path that stops at an option with children shows the bare code, not 东苑.
    expect(formatAnswerText(cascade, ['1'])).toBe('1')
  }
})

test('a cascade option that several parents share belongs to the first of them', () => {
  // The same option hangs under both parents, so its code alone doesn't tell which one is meant.
  const office = { code: '9', text: '物业用房' }
  const cascade = question({
    type: 7,
    optionList: [
      { code: '1', text: '东苑', childOptionList: [office] },
      { code: '2', text: '西苑', childOptionList: [office] },
    ],
  })
  expect(formatAnswerText(cascade, ['1', '9'])).toBe('东苑 / 物业用房')
  // 西苑 has lost its only child to 东苑 and so ends a path itself. That is why its text is shown
  // here, unlike the code of a parent that still has children.
  expect(formatAnswerText(cascade, ['2'])).toBe('西苑')
})

test('every shown question is sent, files as text; only questions that ask for an answer count in the progress', () => {
  const sheet = [
    question({ code: 'A', type: 1 }),
    question({ code: 'B', type: 8 }),
    question({ code: 'C', type: 20 }),
    question({ code: 'D' }),
  ]
  const answers = { A: ' 好 ', B: [{ fileName: '现场.JPG', name: '', url: '/a' }] }
  // Texts are trimmed. A file becomes JSON without its empty `name`, and its `type` is the file
  // ending in lower case. Questions without an answer are sent with an empty list.
  expect(buildAnswerResults(sheet, answers)).toEqual([
    { questionCode: 'A', values: ['好'] },
    { questionCode: 'B', values: ['{"fileName":"现场.JPG","url":"/a","type":"jpg"}'] },
    { questionCode: 'C', values: [] },
    { questionCode: 'D', values: [] },
  ])
  // C doesn't ask for an answer, so two of three questions are answered: 2 / 3 gives 66.67.
  expect(computeAnswerProgress(sheet, answers)).toBe(66.67)
  expect(computeAnswerProgress([question({ type: 3 })], {})).toBe(0)
})

test('a phone number pasted into a text question is stored without its blanks and invisible marks', () => {
  let answer: unknown
  const field = document.createElement('div')
  // Mounting renders at once, so the input can be looked up in `field` without waiting, even
  // though `field` isn't part of the document.
  createApp(() => h(QuestionAnswer, { question: question({ type: 1 }), rules: staffRules, onAnswer: (given) => (answer = given) })).mount(
    field,
  )
  const input = field.querySelector('input')!
  // The two escapes are invisible marks for the writing direction, which can come along when a
  // number is copied.
  input.value = '\u202d138 0013 8000\u202c'
  // Setting `value` from code fires no event, so the component would never learn of the text
  // without this one.
  input.dispatchEvent(new Event('input'))
  expect(answer).toBe('13800138000')
})
