// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { shownAnswer } from './shownAnswer'

const paper = { fileName: '联名意见.pdf', url: 'http://files/a1.pdf' }
const value = JSON.stringify([paper])

test.each([
  [
    'photos, whatever the ending looks like',
    8,
    ['http://files/1.JPG!400!400', 'http://files/2.pdf'],
    value,
    { photos: ['http://files/1.JPG!400!400', 'http://files/2.pdf'] },
  ],
  ['videos', 8, ['http://files/1.MP4'], value, { videos: ['http://files/1.MP4'] }],
  ['other files by their names', 8, ['http://files/a1.pdf'], value, { files: [paper] }],
  ["files whose names can't be read", 8, ['http://files/a1.pdf'], '[{', { files: [] }],
  ['no files', 8, [], '[]', {}],
  ['a signature', 21, 'http://files/sign.png', 'http://files/sign.png', { signature: 'http://files/sign.png' }],
  ['no signature', 21, null, null, {}],
  ['a text that names a picture', 2, '见 1.jpg', '见 1.jpg', { text: '见 1.jpg' }],
  ['a zero', 10, 0, 0, { text: '0' }],
])('an answer shows %s', (_name, formItemType, formItemText, formItemValue, shown) => {
  expect(shownAnswer({ formItemType, formItemText, formItemValue })).toEqual(shown)
})
