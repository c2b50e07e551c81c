/*
 * Checks how standards are cleaned, joined to options and chosen when a tap opens them. `fieldOf`
 * sends an item through `normalizeTicketDimensions`, so the fields under test carry standards
 * already taken from `standardConfig`. The tap tests pass such a field on together with a list
 * from `getRelateStandardList`, which takes precedence over the field's own standards.
 */
import { expect, test } from 'vitest'
import type { SupervisionFormItem } from '@/common/api/supervision'
import { normalizeTicketDimensions } from './formFields'
import { assetTask, type FormProfile, pointTask } from './formProfiles'
import { getRelateStandardList, normalizeStandard, standardsOfItem, standardsOfOption } from './standards'

const options = {
  options: [
    { value: 'a', label: '完好', desc: '自述' },
    { value: 'b', label: '开裂' },
  ],
}
/**
 * `item` is spread last, so a test can replace the type or options of this picture choice.
 */
const fieldOf = (item: SupervisionFormItem, profile: FormProfile = assetTask) =>
  normalizeTicketDimensions(
    { dimensionFormItemList: [{ code: 'D', formItemList: [{ code: 'F', title: '面层', type: 'en-select', options, ...item }] }] },
    profile,
  )[0].fields[0]

test("a standard shows its cover once, as the first picture if the cover isn't among the pictures", () => {
  // The cover '2' is already listed, so the order stays; the picture without an address is
  // dropped.
  expect(normalizeStandard({ coverImage: '2', images: ['1', { url: '2' }, {}] })?.images).toEqual(['1', '2'])
  expect(normalizeStandard({ summary: null, coverImage: '3', images: ['1'] })).toMatchObject({ summary: '', images: ['3', '1'] })
  expect([normalizeStandard({}), normalizeStandard('文本'), normalizeStandard([])]).toEqual([undefined, undefined, undefined])
})

// An option without a standard keeps its own text: in the third case only 'b' has one under 'F',
// so 'a' stays '自述'. In the fourth, the unknown name is the only key, so its content is used.
test.each<[name: string, config: unknown, descriptions: string[]]>([
  ['a single standard for all options', { summary: '同一标准' }, ['同一标准', '同一标准']],
  ['a standard for each option', { a: { summary: '甲' }, b: { summary: '乙' } }, ['甲', '乙']],
  ["under the item's code, as JSON", '{"F":{"b":{"summary":"乙"}},"G":{"a":{"summary":"别项"}}}', ['自述', '乙']],
  ['under an unknown name', { 某项: { a: { summary: '甲' } } }, ['甲', '']],
  ['none', '不是配置', ['自述', '']],
])('standards of options: %s', (_name, standardConfig, descriptions) => {
  expect(fieldOf({ standardConfig }).options.map(({ desc }) => desc)).toEqual(descriptions)
})

test('a tap on a picture opens the standards of all options, at the tapped option', () => {
  // The code is trimmed before the lookup and the empty entry is dropped, which leaves three
  // standards: 'b', 'a' and the one for the whole item 'F'.
  const related = getRelateStandardList(
    { D: [{ relateCode: 'b', summary: '二' }, { relateCode: 'a', summary: '一' }, { relateCode: 'F', summary: '整项' }, {}] },
    ' D ',
  )
  const own = { a: { summary: '甲' }, b: { summary: '乙' } }
  const behind = (profile: FormProfile, item: SupervisionFormItem, standards = related) => {
    const field = fieldOf(item, profile)
    const { list, start } = standardsOfOption(field, field.options[1], standards, profile)
    return [start, ...list.map(({ summary, relateTitle }) => `${relateTitle}：${summary}`)]
  }
  // The list follows the options, not the order sent, so the tapped 'b' moves from place 0 to 1.
  expect(behind(assetTask, { standardConfig: own })).toEqual([1, '完好：一', '开裂：二'])
  expect(behind(assetTask, { standardConfig: own }, [])).toEqual([1, '完好：甲', '开裂：乙'])
  expect(behind(pointTask, { standardConfig: own }, [])).toEqual([0, '开裂：乙'])
  // `slice(2)` leaves only the standard of 'F', which here comes before the option's own.
  expect(behind(pointTask, { standardConfig: own }, related.slice(2))).toEqual([0, '面层：整项'])
  // With no standards the search gives -1, which is raised to 0.
  expect(behind(assetTask, {}, [])).toEqual([0])
})

test("a tap on an item's description always opens a text", () => {
  const item = { type: 'input', options: { desc: '看阳角', detail: '靠尺两米' } }
  const summaryOf = (given: SupervisionFormItem, code?: string) => {
    const field = fieldOf(given, pointTask)
    return standardsOfItem(field, '', code ? getRelateStandardList({ D: [{ relateCode: code, summary: '列出的' }] }, 'D') : []).list[0]
  }
  // The three expectations follow the fallback order: listed standard, the item's own, then its
  // label as summary with its detail.
  expect(summaryOf(item, 'F')).toMatchObject({ summary: '列出的', relateTitle: '面层' })
  expect(summaryOf({ ...item, standardConfig: { summary: '自带的' } })).toMatchObject({ summary: '自带的' })
  expect(summaryOf(item)).toMatchObject({ summary: '面层', detail: '靠尺两米' })
})
