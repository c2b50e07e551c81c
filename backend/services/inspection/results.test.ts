/*
 * Checks what is left when results are entered more than once for the same item and place, changed
 * by code, or deleted. The tests go through the service calls for both writing and reading, so
 * they check what a later request would see. Records are reset before each test, so no test builds
 * on the results of another.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import { codeOf, get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const entered = { assignCode: 'XC3001', content: '', scoreValue: 0 }
const listed = { assignCode: 'XC3001', communityId: 3001, pageNo: 1, pageSize: 20 }
/**
 * Fields of `result` are spread last and override the common ones.
 */
const enter = (result: object) => post('/eval/app/assign/layer/enter', { ...entered, ...result })
/**
 * Returns only the contents, in the order of the list. The tests below expect the newest first.
 */
const stored = async (assignDataCode: string, pointCode: string) =>
  (await get('/eval/assign/data/point/result/list', { ...listed, assignDataCode, pointCode })).data.map(
    ({ content }: { content: string }) => content,
  )

/**
 * The two places follow different rules: by default a house keeps several results for one item and
 * a lift keeps one.
 */
const house = { assignDataCode: 'FW0101', pointCode: 'FW030201' }
const lift = { assignDataCode: 'DT0102', pointCode: 'DT0101' }

// Each row gives the place, the extra fields of the second entry and the contents expected
// afterwards. An empty `handleCode` and a missing one are different cases: for the house the first
// adds a result, the second replaces the old one.
it.each([
  ['a house keeps several', house, { handleCode: '' }, ['new', 'old']],
  ['a form that knows no codes replaces', house, {}, ['new']],
  ['a lift has one', lift, { handleCode: '' }, ['new']],
  ['unless it may have several', lift, { handleCode: '', isMultiData: true }, ['new', 'old']],
  ['a finding is merged into what is there', house, { handleCode: '', waitHandleCodes: ['SSP1'] }, ['new']],
])('results of one item at one place: %s', async (_rule, at, given, contents) => {
  await enter({ ...at, handleCode: '', content: 'old' })
  await enter({ ...at, ...given, content: 'new' })
  expect(await stored(at.assignDataCode, at.pointCode)).toEqual(contents)
})

it('a result is changed by its code, until it is deleted', async () => {
  const handleCode = await enter({ ...house, handleCode: '', content: 'old' })
  await enter({ ...house, handleCode, content: 'new' })
  expect(await stored(house.assignDataCode, house.pointCode)).toEqual(['new'])
  // Once the result is deleted, entering with its code has to fail; it must not create a new
  // result.
  await post('/eval/assign/result/delete', { assignCode: 'XC3001', code: handleCode })
  expect(await codeOf('/eval/app/assign/layer/enter', { ...entered, ...house, handleCode })).toBe('9999')
})

it('a form that knows no files keeps the files of the result that it changes', async () => {
  const files = [{ url: 'https://oss.example.com/plan.pdf', title: '竣工图.pdf' }]
  const handleCode = await enter({ ...house, handleCode: '', files })
  // This entry has no `files` field, which must not be taken for an empty list. Files are sent as
  // `files` and read back as `fileLst`.
  await enter({ ...house, handleCode, content: 'new' })
  const { data } = await get('/eval/assign/data/point/result/list', { ...listed, ...house })
  expect(data[0]).toMatchObject({ content: 'new', fileLst: files })
})
