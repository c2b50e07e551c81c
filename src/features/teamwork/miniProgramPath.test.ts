/*
 * Checks that values in a page address keep Chinese text and spaces, while `%` itself becomes
 * `%25`.
 */
import { expect, it } from 'vitest'
import { miniProgramPath } from './miniProgramPath'

it('escapes only the signs that would end a value', () => {
  expect(miniProgramPath('pages/report/subjectReport/index', { code: '', reportCode: 5001, projectName: '湖墅 A&B #3（80%）=?' })).toBe(
    'pages/report/subjectReport/index?code=&reportCode=5001&projectName=湖墅 A%26B %233（80%25）%3D%3F',
  )
})
