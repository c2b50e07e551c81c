import { expect, test } from 'vitest'
import { mergeEntries, mergeLoaded } from './mergeLoaded'

test('an answer that comes late leaves alone what was touched', () => {
  const form = { name: '', phones: [] as string[], floors: 0 }
  const inStep = { name: '', phones: [] as string[], floors: 0 }
  mergeLoaded(form, inStep, { name: '三期', phones: ['1'], floors: 6 })
  form.phones.push('2')
  mergeLoaded(form, inStep, { name: '四期', phones: ['3'], floors: 7 })
  expect(form).toEqual({ name: '四期', phones: ['1', '2'], floors: 7 })
})

test("of a list that several people fill each one's own entries stay", () => {
  const entry = (code: string, note = '') => ({ code, note })
  const before = [entry('甲'), entry('乙'), entry('丙'), entry('丁')]
  const mine = [entry('甲', '改'), entry('丙'), entry('丁'), entry('新')]
  const now = [entry('甲'), entry('乙'), entry('丙', '同事'), entry('同事的')]
  expect(mergeEntries(mine, before, now, ({ code }) => code)).toEqual([
    entry('甲', '改'),
    entry('丙', '同事'),
    entry('同事的'),
    entry('新'),
  ])
})

test('a text that lists entries is merged like a list; as long as nobody else has changed it, it stays as typed', () => {
  const merged = (typed: string, now: string) => {
    const form = { phones: typed }
    mergeLoaded(form, { phones: '1,2' }, { phones: now }, { phones: ',' })
    return form.phones
  }
  expect(merged('2, 3,', '1,2,4')).toBe('2,4,3')
  expect(merged('2, 3,', '1,2')).toBe('2, 3,')
  expect(merged('3', '')).toBe('3')
})

test('of a group only the fields that were touched stay, where it says so', () => {
  const [form, inStep] = [1, 2].map(() => ({ notice: { date: '5-1', place: '' } }))
  form!.notice.place = '东门'
  mergeLoaded(form!, inStep!, { notice: { date: '5-2', place: '西门' } }, { notice: 'fields' })
  expect(form).toEqual({ notice: { date: '5-2', place: '东门' } })
})
