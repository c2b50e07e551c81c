/*
 * Checks which household a page shows when it gets both a stored list and the codes of its own
 * address. The list is kept only if it belongs to the survey and contains the household.
 */
import { expect, test } from 'vitest'
import { normalizeSurveyParticipant } from '@/features/survey/participant'
import { handedHouses } from './handedHouses'

const houses = [1, 2].map((number) =>
  normalizeSurveyParticipant({ participantCode: `P${number}`, custCode: `C${number}`, houseName: `${number}幢` }),
)
/**
 * The current row is the first household, so a result of 2幢 shows that the address has decided.
 */
const list = { data: houses, currentIndex: 0, surveyContext: { surveyCode: 'WJ1' } }

// The count tells the cases apart: 2 means that the stored list was kept, 1 that a list with only
// the asked household was made, whose name is still empty.
test.each([
  ['the page address decides which household shows, not the tapped row', { surveyCode: 'WJ1', participantCode: 'P2' }, '2幢', 2],
  ['the address may contain the custCode instead', { surveyCode: 'WJ1', custCode: 'C2' }, '2幢', 2],
  ['a list of another survey is ignored', { surveyCode: 'WJ2', participantCode: 'P2', custCode: 'C2' }, '', 1],
  ['a list without the household is ignored', { surveyCode: 'WJ1', participantCode: 'P3', custCode: 'C3' }, '', 1],
])('%s', (_case, asked, houseName, count) => {
  const { data, currentIndex } = handedHouses(list, asked)!
  expect(data).toHaveLength(count)
  // The later surveyCode replaces the one from the address, because the stored houses were built
  // without a survey code.
  expect(data[currentIndex]).toMatchObject({ ...asked, surveyCode: expect.any(String), houseName })
})

test.each([{ participantCode: '91000016' }, { custCode: '92000016' }])('codes may be numbers on the server: %o', (asked) => {
  // After normalizing, participantCode has to equal the text of the address, while custCode stays
  // a number and is matched by a looser comparison.
  const house = normalizeSurveyParticipant(JSON.parse('{ "participantCode": 91000016, "custCode": 92000016 }'))
  const handed = handedHouses({ ...list, data: [...houses, house] }, { surveyCode: 'WJ1', ...asked })
  expect(handed).toMatchObject({ currentIndex: 2, data: [{}, {}, { custCode: 92000016 }] })
})

test('an address without a household gives no list', () => expect(handedHouses(list, { surveyCode: 'WJ1' })).toBeUndefined())
