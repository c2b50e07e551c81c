import { expect, test } from 'vitest'
import { mergeLoaded } from './mergeLoaded'

test('an answer that comes late leaves alone what was touched', () => {
  const form = { name: '', phones: [] as string[], floors: 0 }
  const inStep = { name: '', phones: [] as string[], floors: 0 }
  mergeLoaded(form, inStep, { name: '三期', phones: ['1'], floors: 6 })
  form.phones.push('2')
  mergeLoaded(form, inStep, { name: '四期', phones: ['3'], floors: 7 })
  expect(form).toEqual({ name: '四期', phones: ['1', '2'], floors: 7 })
})
