/*
 * Checks the steps from the visit form to the data that is sent: reading the tags, changing the
 * remark, and finding what is missing.
 */
import { expect, test } from 'vitest'
import { blankForm, faultIn, houseVisitTags, remarkAfter, surveyVisit } from './surveyVisit'

/**
 * Starts from a blank form and a complete survey, so each test names only what differs.
 */
const visit = (form = {}, about = {}) => surveyVisit({ ...blankForm(), ...form }, { surveyCode: 'WJ1', custCode: 'C1', tags: [], ...about })

test('tags are found under each of their field names; ticked tags are sent, also the tag that only the server sets', () => {
  // The second tag has an empty text, so its label is used. The last one is ticked but has no text
  // and must not be sent.
  const tags = houseVisitTags([
    { name: ' 出租 ', id: 3, type: 2, checked: true },
    { text: '', label: '晚上在家', value: '4', laterFlag: true },
    { text: '特殊住户', code: 10, earlierFlag: true },
    { text: '周末在家', code: '5' },
    { code: '6', checked: true },
  ])
  // Only the tag with earlierFlag is locked, yet it is sent like the ticked ones.
  expect(tags.map(({ locked }) => locked)).toEqual([false, false, true, false, false])
  expect(visit({}, { tags }).tagList).toEqual([
    { code: '3', text: '出租', type: 2 },
    { code: '4', text: '晚上在家' },
    { code: '10', text: '特殊住户' },
  ])
})

// Whole phrases are compared: removing 出租 leaves 已出租 alone. Adding a phrase that is already there
// changes nothing, and a tag without text leaves even untidy remarks as they are.
test.each([
  ['女儿代填; ;出租;女儿代填', '周末在家', false, '女儿代填;出租;周末在家'],
  ['已出租;出租', '出租', true, '已出租'],
  ['出租;周末在家', '出租', false, '出租;周末在家'],
  ['随便; ', '', false, '随便; '],
])('the remark %j, once %j was tapped (ticked: %s), is %j', (remark, text, checked, after) => {
  expect(remarkAfter(remark, { code: '1', text, checked })).toBe(after)
})

// The blank code is trimmed to '' and therefore missing. Result 104 takes no code, so Z1 is
// dropped without a fault.
test.each([
  ['the code where one was taken', visit({ visitResult: 100, joinCode: ' ' }), '请输入参与码'],
  ['no code elsewhere', visit({ visitResult: 104, joinCode: 'Z1' }), undefined],
  ['a survey', visit({ joinCode: 'Z1' }, { surveyCode: '' }), '缺少问卷编号'],
])('a visit needs %s', (_what, sent, fault) => expect(faultIn(sent)).toBe(fault))
