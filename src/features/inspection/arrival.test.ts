// @vitest-environment jsdom
import { expect, it } from 'vitest'
import type { EvalLayerResult, EvalResultRecord } from '@/common/api/evalResults'
import { findArrived, traitsOfResult, traitsOfSent } from './arrival'

const photo = (name: string) => ({ url: `https://oss/group1/date/202503/${name}` })
/**
 * The issues are in another order than in `stored`, and still match because both sides are sorted.
 */
const sent = (given: Partial<EvalLayerResult>) =>
  ({ content: '漏水', buttonValue: 2, scoreValue: 0, issueLst: ['7', '3'], suffix: '客厅', ...given }) as EvalLayerResult
/**
 * Has no `scoreValue`, which counts as 0, and gives the button only as an object, whose `value` is
 * used instead of `buttonValue`.
 */
const stored: Partial<EvalResultRecord> = {
  content: '漏水',
  button: { value: 2, label: '', color: '' },
  selectedIssueIds: ['3', '7'],
  suffix: '客厅',
  doneTime: '2025-03-08 14:27:00',
  doneUserName: '沈嘉宁',
}
const two = [photo('a.jpg'), photo('b.jpg')]

// Each row gives a description, whether the record should be recognised, and the fields that
// differ in the sent and the stored record. In the first row, `/other/host/a.jpg!200!200` is
// reduced to `a.jpg`, and the order of the photos doesn't matter. The score 5 is ignored there,
// since entered values count only without photos.
it.each<[string, boolean, Partial<EvalLayerResult>, Partial<EvalResultRecord>]>([
  [
    'the same photos and text, though a colleague has edited other fields,',
    true,
    { images: two },
    { imageLst: [two[1], { url: '/other/host/a.jpg!200!200' }], scoreValue: 5, doneUserName: '周启航', doneTime: '2025-03-01 08:00:00' },
  ],
  ['the same photos beside one without an address', true, { images: two }, { imageLst: [...two, { url: undefined! }] }],
  ['only one of the photos', false, { images: two }, { imageLst: [two[0]] }],
  ['the same photos but another text', false, { images: two }, { imageLst: two, content: '已修' }],
  ['the same content, without photos,', true, {}, {}],
  ['another button', false, { buttonValue: 1 }, {}],
  ['another issue', false, { issueLst: ['3'] }, {}],
  ['the same content but another author', false, {}, { doneUserName: '周启航' }],
  ['the same content that is older than the request', false, {}, { code: 'BEFORE' }],
  ['the same content that belongs to another record of this phone', false, {}, { code: 'TAKEN' }],
])('a stored record with %s counts as the sent one: %s', (_what, isIt, sentFields, storedFields) => {
  // `storedFields` comes last so that a row can replace the code `C1`.
  const record = { code: 'C1', ...stored, ...storedFields }
  // The name equals the stored author. Without photos, a match needs this and a code outside
  // `codesBefore`.
  const note = { name: '沈嘉宁', codesBefore: ['BEFORE'] }
  const found = findArrived(traitsOfSent(sent(sentFields)), [traitsOfResult(record, record.code)], note, (code) => code === 'TAKEN')
  expect(found?.code).toBe(isIt ? 'C1' : undefined)
})
