/*
 * Checks how survey visits become records for display. Each visit passes through `normalized`,
 * which wraps it in a list and takes the first record, while the type and the pictures are also
 * tested on their own.
 */
import { expect, test } from 'vitest'
import type { SentSurveyVisit } from '@/common/api/wjAnswers'
import { normalizeSurveyVisitRecord, parseVisitImageList, resolveVisitType } from './visitRecords'

const normalized = (visit: SentSurveyVisit) => normalizeSurveyVisitRecord([visit])[0]

// `remark` prefers the field beside the content, `joinName` and `houseName` prefer the content.
// The empty `visitImage` of the content still wins over `own.png`, because an empty list is
// truthy.
test('the notes of a visit are read from its content, or from the fields beside it', () => {
  const visit = { remark: '家里没人', joinName: '陈慕华', visitImage: ['own.png'], houseName: '1幢' }
  const content = { remark: '改天再来', joinName: '许知远', visitImage: [], houseName: '2幢' }
  const expected = { remark: '家里没人', joinName: '许知远', visitImage: [], houseName: '2幢' }
  expect(normalized({ ...visit, content })).toMatchObject(expected)
  expect(normalized({ ...visit, content: ` ${JSON.stringify(content)}` })).toMatchObject(expected)
  for (const broken of ['{', '[1]', null]) expect(normalized({ ...visit, content: broken })).toMatchObject(visit)
  expect(normalizeSurveyVisitRecord(null)).toEqual([])
})

// The result may be text, since it is converted to a number before the comparison.
test('a visit shows a change of data only with some results, and only if the former house is known', () => {
  const content = { originTotalHouse: '1幢', totalHouse: '2幢' }
  expect(normalized({ visitResult: '935', content })?.rightVisit).toEqual(content)
  expect(normalized({ visitResult: 935, content: {} })?.rightVisit).toBeUndefined()
  expect(normalized({ visitResult: 100, content })?.rightVisit).toBeUndefined()
})

// A usable `visitType` wins over the text. 上门前电话 matches types 3 and 1, and gives 1 because that
// pattern is tried first.
test.each<[SentSurveyVisit, number | undefined]>([
  [{ visitType: '3', visitTypeText: '电话' }, 3],
  [{ visitType: '', visitTypeText: '上门前电话' }, 1],
  [{ visitTypeText: '线上' }, 5],
  [{}, undefined],
])('the type of %o is %s', (visit, type) => expect(resolveVisitType(visit)).toBe(type))

// `[a.png]` has the brackets of a list but isn't JSON, so it stays one address.
test.each<[unknown, string[]]>([
  [' ["a.png", "", "b.png"] ', ['a.png', 'b.png']],
  ['a.png', ['a.png']],
  ['[a.png]', ['[a.png]']],
  [['a.png', null], ['a.png']],
  [undefined, []],
])('pictures in %o', (images, list) => expect(parseVisitImageList(images)).toEqual(list))
