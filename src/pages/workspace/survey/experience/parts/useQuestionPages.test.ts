/*
 * Checks which question stays on screen when the list of questions changes, and that paging stays
 * within the list. A helper builds a reactive list from letters and hands back the pages together
 * with a function that replaces the list.
 */
import { expect, test } from 'vitest'
import { shallowRef } from 'vue'
import { normalizeSurveyQuestion } from '@/features/survey/surveySheet'
import { useQuestionPages } from './useQuestionPages'

/** Shows the questions named by the letters, beginning at `current`. */
function pagesAt(letters: string, current: string) {
  const sheet = [...'abcde'].map((code) => normalizeSurveyQuestion({ code, type: 1 }))
  // Filters the full sheet, so the questions keep the order a to e however the letters are given.
  const shown = (codes: string) => sheet.filter(({ code }) => codes.includes(code))
  const questions = shallowRef(shown(letters))
  const pages = useQuestionPages(() => questions.value)
  pages.stayAt(questions.value.find(({ code }) => code === current))
  return { pages, show: (codes: string) => (questions.value = shown(codes)) }
}

// In the second row b is at index 1 of a, b, c. Once it is gone, c is at index 1. With no
// questions left the index is held at 0, where nothing is found.
test.each([
  ['an earlier question appears', 'ce', 'c', 'ace', 'c'],
  ['the question disappears, and the next replaces it', 'abc', 'b', 'ac', 'c'],
  ['the last question disappears', 'abc', 'c', 'ab', 'b'],
  ['all questions disappear', 'abc', 'c', '', undefined],
])('the question on screen: %s', (_, before, current, after, left) => {
  const { pages, show } = pagesAt(before, current)
  // The list is watched with flush 'sync', so the index is already right when this call returns
  // and the test needn't wait for a tick.
  show(after)
  expect(pages.current.value?.code).toBe(left)
})

test('paging stops at the first and the last question', () => {
  const { pages } = pagesAt('ab', 'a')
  pages.turn(-1)
  expect([pages.isFirst.value, pages.isLast.value]).toEqual([true, false])
  pages.turn(1)
  // From b at index 1 this turn asks for index 2, which is cut back to 1.
  pages.turn(1)
  expect([pages.current.value?.code, pages.isLast.value]).toEqual(['b', true])
})
