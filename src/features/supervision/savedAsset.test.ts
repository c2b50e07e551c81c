/*
 * Stores the same entries in two formats, reads each with readSavedAsset, and passes the resulting
 * readStored to normalizeTicketDimensions, as a form would. The expectations are shared, so a
 * change to one format must not alter the field values that come out of the other.
 */
import { expect, test } from 'vitest'
import type { SupervisionAssetResult, SupervisionFormItem } from '@/common/api/supervision'
import { normalizeTicketDimensions } from './formFields'
import { assetForm } from './formProfiles'
import { readSavedAsset } from './savedAsset'

const items: SupervisionFormItem[] = [
  { code: 'A', type: 'input', options: { key: 'name' } },
  { code: 'B', type: 'checkbox', options: { options: [{ value: '1' }, { value: '2' }] } },
  { code: 'C', type: 'detail', children: [{ code: 'X', type: 'input' }] },
  { code: 'D', type: 'file' },
  { code: 'E', type: 'radio' },
]

/**
 * Two rows in different notations: the first is a plain list of cells, the second a record that
 * holds its cells. Both must end up as records keyed by the cell code "X".
 */
const cells = [[{ formItemCode: 'X', fieldValue: '一' }], { formItemResults: [{ code: 'X', fieldValue: '二' }] }]

// In the second case the text in `formResults` holds no records, so the values must come from the
// other set of list names.
test.each<[shape: string, sent: SupervisionAssetResult]>([
  [
    'groups of results',
    {
      formCode: 'F',
      supervisionFormCode: 'S',
      formResultList: [
        {
          formItemResults: [
            { formItemCode: 'other', options: { key: 'name' }, fieldValue: '山墙' },
            { formItemCode: 'B', fieldValue: '1, 2' },
          ],
        },
        {
          formItemResults: [
            { formItemCode: 'C', formItemType: 'detail', fieldValue: '', children: cells as never },
            { formItemCode: 'D', fieldValue: '/a/说明.pdf?v=1,/b/图.pdf' },
            { formItemCode: 'E', fieldValue: 'null', fieldValueParsed: 2 },
          ],
        },
      ],
    },
  ],
  [
    'lists as text, below "data"',
    {
      data: {
        code: 'F',
        supervisionFormCode: 'S',
        formResults: '没有',
        dimensionFormDataVos: JSON.stringify([
          {
            itemDataList: [
              { tmpFormItemCode: 'A', value: '山墙' },
              { itemCode: 'B', fieldValue: '["1","2"]' },
              { code: 'C', fieldValue: JSON.stringify(cells) },
              { formItemId: 'D', fieldValueParsed: [{ url: '/a/说明.pdf', title: '说明.pdf' }, { url: '' }, { url: '/b/图.pdf' }] },
              { code: 'E', fieldValueDisplay: 2 },
            ],
          },
        ]),
      },
    },
  ],
])('an asset is read from %s', (_shape, sent) => {
  const asset = readSavedAsset(sent)
  expect([asset.formCode, asset.supervisionFormCode]).toEqual(['F', 'S'])
  const [{ fields }] = normalizeTicketDimensions(
    { dimensionFormItemList: [{ code: 'Z', formItemList: items }] },
    assetForm,
    asset.readStored,
  )
  // Fields come out in the order of `items`. In the first case nothing is stored under "A", so the
  // name is found through the key "name" instead.
  const [name, standards, rows, files, kind] = fields.map(({ value }) => value)
  expect([name, standards, kind]).toEqual(['山墙', ['1', '2'], '2'])
  expect(rows).toMatchObject([{ X: '一' }, { X: '二' }])
  // The names come from the addresses in the first case, without "?v=1", and from `title` in the
  // second, where the entry with an empty address is dropped.
  expect(files).toMatchObject([{ name: '说明.pdf' }, { name: '图.pdf' }])
})
