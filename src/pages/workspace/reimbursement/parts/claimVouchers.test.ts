// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { getFileExt, isImageVoucher, sentVouchers } from './claimVouchers'

/**
 * Has no ending, so that in each row only the field under test can reveal the kind.
 */
const file = '/oss/group1/8f2c'

// The last column is "picture", the label of a document, or undefined if the voucher is dropped.
// "markdown" shows the cut to four letters: "MARK".
test.each([
  ['a picture by its address, in capitals', { url: `${file}.PNG` }, 'picture'],
  ['a picture by its ending alone', { url: file, ext: 'jpg' }, 'picture'],
  ['a picture by its name alone', { url: file, name: 'scan.jpeg' }, 'picture'],
  ['a document by its name', { url: file, name: 'budget.xlsx' }, 'XLSX'],
  ['a long ending', { url: file, name: 'notes.markdown' }, 'MARK'],
  ['an ending told beside another name', { url: file, name: '送货单', ext: 'pdf' }, 'PDF'],
  ['nothing that tells', { url: file, ext: null }, '文件'],
  ['no address', { name: 'lost.pdf' }, undefined],
])('%s', (_what, voucher, kind) => {
  // A voucher without an address is filtered out, so `sent` is undefined and passes through the
  // `&&` below as the expected value.
  const [sent] = sentVouchers([voucher])
  expect(sent && (isImageVoucher(sent) ? 'picture' : getFileExt(sent))).toBe(kind)
})
