/*
 * Checks when a record read back from the server counts as the one that was sent. Both tables of
 * cases run `holdsAnswers` on stored items and sent dimensions: the first varies names, statuses
 * and absent values against one fixed submission, the second varies how a number is written.
 */
import { expect, test } from 'vitest'
import { holdsAnswers } from './holdsAnswers'

/**
 * `hidden` is absent from the stored records below; that is no difference, because '[]' compares
 * as an empty value.
 */
const sent = [
  {
    dimensionCode: 'A',
    formItemDataList: [
      { formItemCode: 'remark', fieldValue: '漏水', status: 3 as const },
      { formItemCode: 'hidden', fieldValue: '[]', status: 2 as const },
    ],
  },
  { dimensionCode: 'B', formItemDataList: [{ formItemCode: 'tools', fieldValue: '["1","2"]', status: 2 as const }] },
]
const remark = { formItemCode: 'remark', fieldValue: '漏水', status: 3 }
const tools = { formItemCode: 'tools', fieldValue: '["1","2"]' }

// A `fieldValue` that is present but undefined tells of an empty value and differs from 漏水.
// Without that member, or with table rows beside it, the item tells nothing about its value and
// passes.
test.each([
  ['as it was sent', [remark, tools], true],
  [
    'with parsed values, under another name',
    [
      { ...remark, status: '3' },
      { code: 'tools', fieldValueParsed: ['1', '2'] },
    ],
    true,
  ],
  ["with empty values that weren't sent", [remark, tools, { formItemCode: 'other', fieldValue: '' }], true],
  ['with another value', [{ ...remark, fieldValue: '渗水' }, tools], false],
  ['found to be in order', [{ ...remark, status: 2 }, tools], false],
  ['with a value that the user has removed since', [remark, tools, { formItemCode: 'other', fieldValue: '甲' }], false],
  ['with only half of the values', [remark], false],
  ['with a value that came as null', [{ ...remark, fieldValue: undefined }, tools], false],
  ['with the rows of a table beside its empty value', [{ ...remark, fieldValue: undefined, children: [[{}]] }, tools], true],
  ['without any values', [{ formItemCode: 'remark', status: 3 }, tools], true],
])('a record %s', (_name, stored, isSame) => {
  expect(holdsAnswers(stored, sent)).toBe(isSame)
})

// Zeros are cut only after a decimal point: '100.00' becomes '100', whereas '10' keeps its zero
// and differs from '1.0', which becomes '1'.
test.each([
  ['12.50', { fieldValue: '12.50', fieldValueParsed: 12.5 }, true],
  ['3.5', { fieldValue: '3.50' }, true],
  ['100', { fieldValue: '100.00' }, true],
  ['10', { fieldValue: '1.0' }, false],
])('the number %s is compared with the stored %o', (fieldValue, stored, isSame) => {
  const area = { formItemCode: 'area', fieldValue, status: 2 as const }
  expect(holdsAnswers([{ ...area, ...stored }], [{ dimensionCode: 'A', formItemDataList: [area] }])).toBe(isSame)
})
