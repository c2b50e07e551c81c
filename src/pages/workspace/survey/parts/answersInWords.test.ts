/*
 * Checks how answers become titles, texts and files, with the mixed forms in which they may be
 * sent: numbers or text, single values or lists, records or JSON. Two helpers reduce the result to
 * its texts or to the files of one upload.
 */
import { expect, test } from 'vitest'
import type { SurveyAnswerContent } from '@/common/api/wjAnswers'
import { answersInWords } from './answersInWords'

const textsOf = (content: SurveyAnswerContent[]) => answersInWords(content).map(({ text }) => text)
/**
 * The type is given as text, so this also relies on its conversion to a number before it is
 * compared with 8.
 */
const filesOf = (answer: Partial<SurveyAnswerContent>) => answersInWords([{ type: '8', ...answer }])[0].files

test('only questions are read, in the order of the sheet', () => {
  // 'first' has no sortOrder and counts as 0. 'second' and 'third' share 2 and keep the order in
  // which they were sent.
  const content = [
    ...[
      { title: 'last', type: 1, sortOrder: '10' },
      { title: 'second', type: '3', sortOrder: 2 },
      { title: 'first', type: 4 },
      { title: 'third', type: 5, sortOrder: 2 },
    ],
    ...[20, '22', 24].map((type) => ({ title: 'a picture', type })),
  ]
  expect(answersInWords(content).map(({ title }) => title)).toEqual(['first', 'second', 'third', 'last'])
  expect(answersInWords(null)).toEqual([])
})

test('0 counts as an answer; an answer without a text shows its value', () => {
  // The number 0 becomes the text '0', which is truthy and passes the filter, while null and ''
  // drop out.
  expect(textsOf([{ text: 0 }, { text: ['门禁', null, '', 0] }, { text: '', value: ['绿化'] }, { text: null, value: 3 }, {}])).toEqual([
    '0',
    '门禁\n0',
    '绿化',
    '3',
    '',
  ])
})

// '12' is valid JSON but parses to a number, so the text itself becomes the url. An empty record
// has neither url nor name and is left out.
test.each<[string, unknown, { fileName?: string; url: string }[]]>([
  ['a record', { fileUrl: ' https://a/1.pdf ', originName: '合同.pdf' }, [{ fileName: '合同.pdf', url: 'https://a/1.pdf' }]],
  ['JSON', ['{"url":"https://a/2.png","name":"门口.png"}'], [{ fileName: '门口.png', url: 'https://a/2.png' }]],
  ['an address', ' https://a/3.png ', [{ url: 'https://a/3.png' }]],
  ['a number, which is no record', '12', [{ url: '12' }]],
  ['nothing', ['', ' ', {}, null], []],
])('a file is read from %s', (_kind, sent, files) => {
  expect(filesOf({ text: sent })).toEqual(files)
  // An empty text yields no files, so the same input must be read from the value.
  expect(filesOf({ text: '', value: sent })).toEqual(files)
})
