/*
 * Checks the conversion between stars in the form and scores in the request, the merge with a
 * colleague's changes, and the words for stars. One star is worth 20 points throughout, so the
 * expected scores can be worked out from the stars.
 */
import { expect, it } from 'vitest'
import { wordOf } from '@/features/teamwork/stars'
import { mergeLoaded } from '@/mixins/saving/mergeLoaded'
import { newRating, blankRating, ratingToEdit, ratingToSend, sharedRating } from './ratingForm'

const tags = [
  { name: '迟到', value: '1' },
  { name: '态度冷淡', value: '2' },
]

it('rates a person once in each role, with suggestions up to four stars', () => {
  const members = [{ code: 'A', name: '沈嘉宁' }]
  const form = {
    ...blankRating(),
    ...newRating(
      [{ code: 'D1', name: '服务态度' }],
      ['1', '2', '3'].map((tagValue) => ({ tagName: '', tagValue, evaluationsTagList: tags, memberList: members })),
    ),
  }
  // These values lie around the limit for suggestions: 4 stars still send the chosen tag, 4.5
  // stars send an empty list although the form holds the tag, and 0.5 is a low rating that still
  // counts.
  const stars = [4, 4.5, 0.5]
  form.groups.forEach((group, place) => Object.assign(group.members[0], { stars: stars[place], tags: ['2'] }))
  expect(ratingToSend(form)).toMatchObject({
    dimensionsList: [{ dimensionsCode: 'D1', score: 100 }],
    memberScoreList: [
      { userCode: 'A', score: 80, tagList: ['2'], userTagValue: '1' },
      { userCode: 'A', score: 90, tagList: [], userTagValue: '2' },
      { userCode: 'A', score: 10, tagList: ['2'], userTagValue: '3' },
    ],
  })
})

// Scores 87 and 73 are no multiples of 10, so rounding to half stars while loading would change
// them on the way back.
it('sends an unchanged rating back as loaded, also a score between two half stars', () => {
  const form = ratingToEdit({
    evaluationsName: '傅清和',
    dimensionsList: [{ dimensionsCode: 'D1', dimensionsName: '服务态度', score: '87' }],
    memberList: [
      {
        userTagName: '现场执行',
        userTagValue: '2',
        memberScoreList: [
          { userCode: 'A', memberName: '沈嘉宁', score: 73, tagList: tags.map((tag, place) => ({ ...tag, checked: !place })) },
        ],
      },
    ],
  })
  // The offered suggestions come from the member's list without `checked`; the flag is used only
  // to find the chosen value "1".
  expect(form.groups[0].tags).toEqual(tags)
  expect(ratingToSend(form)).toEqual({
    evaluationName: '傅清和',
    evaluationPhone: '',
    voiceUrl: '',
    content: '',
    dimensionsList: [{ dimensionsCode: 'D1', score: 87 }],
    memberScoreList: [{ userCode: 'A', score: 73, tagList: ['1'], userTagValue: '2' }],
  })
})

it('keeps stars that a colleague has given meanwhile', () => {
  const rating = (service: string, ...scores: number[]) =>
    ratingToEdit({
      dimensionsList: [
        { dimensionsCode: 'D1', dimensionsName: '服务态度', score: service },
        { dimensionsCode: 'D2', dimensionsName: '响应速度', score: '60' },
      ],
      memberList: [
        {
          userTagName: '现场执行',
          userTagValue: '2',
          memberScoreList: scores.map((score, place) => ({ userCode: 'AB'[place], memberName: '', score })),
        },
      ],
    })
  const form = rating('80', 80, 80)
  form.dimensions[1].stars = 5
  form.groups[0].members[0].stars = 1
  // The arguments are the edited form, the state it was loaded with, the newer state and the
  // rules. D1 and member B are unchanged here, so they take the colleague's 40 and 20. D2 and
  // member A keep this user's 5 stars and 1 star, sent as 100 and 20.
  mergeLoaded(form, rating('80', 80, 80), rating('40', 80, 20), sharedRating)
  const { dimensionsList, memberScoreList } = ratingToSend(form)
  expect([...dimensionsList, ...memberScoreList].map(({ score }) => score)).toEqual([40, 100, 20, 20])
})

// Without rounding, a value between half stars such as 4.35 has no word. Zero has none either way.
it.each([
  [5, '非常好', '非常好'],
  [0.5, '非常差', '非常差'],
  [4.35, '', '很好'],
  [0, '', ''],
])('the word for %s stars', (stars, exact, rounded) => {
  expect([wordOf(stars), wordOf(stars, { rounds: true })]).toEqual([exact, rounded])
})
