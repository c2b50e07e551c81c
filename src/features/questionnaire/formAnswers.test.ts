/*
 * Sends saved answers through `formItems` and back through `answersToSend`, as the page does when
 * staff correct a form. An unchanged answer must keep its value, while its text may be dropped or
 * derived again. Other tests change the answer in between, match ids of different types, or hide
 * items from staff.
 */
import { expect, test } from 'vitest'
import type { WjAnswerValue, WjFormItem, WjItemAnswer } from '@/common/api/questionnaires'
import { type AnsweredItem, answersToSend, formItems, itemTypes } from './formAnswers'

const options = [
  { label: '满意', value: 1 },
  { label: '不满意', value: 2 },
  { label: '其他', value: 0 },
]
const item = (type: number, formItemId = 1): WjFormItem => ({ formItemId, type, label: '', expand: { options } })
/**
 * The old text is the default, so that a case shows whether the server's text is kept or dropped.
 */
const saved = (formItemValue: WjAnswerValue, formItemText: unknown = '旧的文字', formItemId = 1): WjItemAnswer => ({
  formItemId,
  formItemValue,
  formItemText,
})
const open = (type: number, answer: WjItemAnswer) => formItems([item(type)], [answer])
const files = '[{"fileName":"门口.jpg","url":"https://files/1.jpg"}]'

// The last column is the text that is sent. The number 2 matches an option, but the text "2"
// doesn't: it opens as "other" with "2" beside it, and is sent as "2" again. Likewise [2, 'xyz']
// opens as [2, 0] with the text 'xyz'.
test.each<[string, number, WjAnswerValue, unknown]>([
  ['a line', itemTypes.line, '许先生', null],
  ['a slider', itemTypes.slider, 2.5, 0],
  ['a slider that was left out', itemTypes.slider, null, null],
  ['stars', itemTypes.stars, 3.5, null],
  ['an option', itemTypes.choice, 2, ''],
  ['a free text that looks like an option', itemTypes.choice, '2', '2'],
  ['"other" without a text', itemTypes.choice, 0, ''],
  ['no option', itemTypes.choice, null, ''],
  ['several options', itemTypes.several, [2, 1], ''],
  ['several with a free text', itemTypes.several, [2, 'xyz'], 'xyz'],
  ['an option from a sheet', itemTypes.sheet, 1, '旧的文字'],
  ['files', itemTypes.files, files, [expect.objectContaining({ name: '门口.jpg', url: 'https://files/1.jpg' })]],
  ['no files', itemTypes.files, null, '旧的文字'],
])('%s is sent as it was saved if staff change nothing', (_name, type, value, text) => {
  expect(answersToSend(open(type, saved(value)))).toEqual([{ formItemId: 1, formItemValue: value, formItemText: text }])
})

// The third column is laid over a blank item, as if staff had entered it. From [2, 0, 1], the 0 of
// "other" is taken out and 'abc' is added at the end. Removed files give '[]', which isn't an
// empty text and so replaces the saved list.
test.each<[string, number, Partial<AnsweredItem>, WjAnswerValue]>([
  ['a free text', itemTypes.choice, { value: 0, text: 'abc' }, 'abc'],
  ['an option chosen after a free text', itemTypes.choice, { value: 1, text: 'abc' }, 1],
  ['several in the order of their ticks, the free text last', itemTypes.several, { value: [2, 0, 1], text: 'abc' }, [2, 1, 'abc']],
  ['a text beside an unticked "other"', itemTypes.several, { value: [2], text: 'abc' }, [2]],
  ['files that were all removed', itemTypes.files, { value: [], text: [] }, '[]'],
  ['an untouched slider', itemTypes.slider, {}, 0],
])('%s', (_name, type, answer, sent) => {
  // Without saved answers the form counts as new, so the slider begins at 0.
  const [blank] = formItems([item(type)])
  expect(answersToSend([{ ...blank!, ...answer }])[0].formItemValue).toEqual(sent)
})

test('an item without a saved answer stays without an answer, even a slider', () => {
  // The saved answer belongs to item 2. Passing a list at all makes this a correction, so the
  // slider of item 1 gets null instead of 0.
  const left = formItems([item(itemTypes.slider)], [saved('许先生', null, 2)])
  expect(answersToSend(left)).toEqual([saved(null, null)])
})

test("answers are found although the server sends their items' ids as text", () => {
  const writeData = [saved('许先生'), saved('xyz', null, 3)].map((one) => ({ ...one, formItemId: String(one.formItemId) as never }))
  const shown = formItems([item(itemTypes.line), item(itemTypes.line, 3)], writeData)
  // The ids are numbers again, because shown answers take them from the items.
  expect(answersToSend(shown, writeData)).toEqual([saved('许先生', null), saved('xyz', null, 3)])
})

test("answers to items that staff don't see are sent back unchanged, after the other answers", () => {
  const signature = saved('https://files/sign.png', 'https://files/sign.png', 3)
  const writeData = [signature, saved('许先生')]
  // Types 21 and 9 aren't in `itemTypes`, so both items are hidden. Item 2 has no saved answer, so
  // nothing is sent for it.
  const shown = formItems([item(21, 3), item(9, 2), item(itemTypes.line)], writeData)
  expect(answersToSend(shown, writeData)).toEqual([saved('许先生', null), signature])
})
