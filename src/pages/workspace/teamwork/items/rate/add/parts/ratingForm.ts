/*
 * Converts ratings between the server's shape and the form's. The server counts in scores and the
 * form in stars, so `starsOf` is applied on the way in and `scoreOf` on the way out. A form is
 * either a blank one with the lists of `newRating` laid over it, or a stored rating read by
 * `ratingToEdit`; `ratingToSend` takes both. `sharedRating` tells a merge which entries belong
 * together, and `isSent` finds the form's rating on a list by its texts, names and scores.
 */
import type {
  EvaluationDimension,
  EvaluationMemberGroup,
  ImprovementTag,
  MemberEvaluation,
  ProjectEvaluation,
  ProjectEvaluationDetail,
  SentEvaluation,
} from '@/common/api/projectRatings'
import { same } from '@/common/utils/copy'
import { scoreOf, starsOf } from '@/features/teamwork/stars'
import type { Merging } from '@/mixins/saving/mergeLoaded'

interface RatedMember {
  userCode: string
  name: string
  image?: string | null
  /**
   * 0 means not rated. Values between half stars occur, because a loaded score must go back
   * unchanged.
   */
  stars: number
  /** Values of the chosen suggestions for improvement. */
  tags: string[]
}

export interface RatedGroup {
  label: string
  tagValue: string
  /**
   * Suggestions to choose from; the members' own `tags` hold just the chosen values.
   */
  tags: ImprovementTag[]
  /** Members with this role. A person with two roles is rated in each of them. */
  members: RatedMember[]
}

export interface RatingForm {
  name: string
  phone: string
  voiceUrl: string
  /**
   * Isn't part of the request, and is empty after loading a stored rating even if that has a
   * `voiceUrl`.
   */
  voiceName: string
  content: string
  dimensions: (EvaluationDimension & { stars: number })[]
  groups: RatedGroup[]
}

export const blankRating = (): RatingForm => ({ name: '', phone: '', voiceUrl: '', voiceName: '', content: '', dimensions: [], groups: [] })

const best = 5

/**
 * Returns just the two lists, so that spreading them over a form keeps its texts. Everything
 * starts at the best value, so a form sent untouched gives 100 points for each entry. A null list
 * counts as empty.
 */
export const newRating = (dimensions: EvaluationDimension[] | null, groups: EvaluationMemberGroup[] | null): Partial<RatingForm> => ({
  dimensions: (dimensions ?? []).map(({ code, name }) => ({ code, name, stars: best })),
  groups: (groups ?? []).map(({ tagName, tagValue, evaluationsTagList, memberList }) => ({
    label: tagName,
    tagValue,
    tags: evaluationsTagList ?? [],
    members: (memberList ?? []).map(({ code, name }) => ({ userCode: code, name, stars: best, tags: [] })),
  })),
})

/**
 * The server repeats the suggestions for each member and marks the chosen ones with `checked`. The
 * list on offer is therefore read from the first member, and a group without members has none.
 */
export const ratingToEdit = (detail: ProjectEvaluationDetail): RatingForm => ({
  name: detail.evaluationsName ?? '',
  phone: detail.evaluationsPhone ?? '',
  voiceUrl: detail.voiceUrl ?? '',
  voiceName: '',
  content: detail.content ?? '',
  dimensions: (detail.dimensionsList ?? []).map(({ dimensionsCode, dimensionsName, score }) => ({
    code: dimensionsCode,
    name: dimensionsName,
    stars: starsOf(score),
  })),
  groups: (detail.memberList ?? []).map(({ userTagName, userTagValue, memberScoreList }) => ({
    label: userTagName,
    tagValue: userTagValue,
    tags: (memberScoreList?.[0]?.tagList ?? []).map(({ name, sort, value }) => ({ name, sort, value })),
    members: (memberScoreList ?? []).map(({ userCode, memberName, image, score, tagList }) => ({
      userCode,
      name: memberName,
      image,
      stars: starsOf(score),
      tags: (tagList ?? []).filter(({ checked }) => checked).map(({ value }) => value),
    })),
  })),
})

/** Merge rules: fields that this user hasn't changed, such as the stars of a member, take the values of colleagues. */
export const sharedRating: Merging<RatingForm> = {
  mergeRules: {
    content: 'lines',
    // Dimensions are matched by code, groups by role and members by user within their group, so a
    // person with two roles is merged separately in each.
    dimensions: ({ code }) => code,
    groups: { keyOf: ({ tagValue }) => tagValue, fields: { members: ({ userCode }) => userCode }, given: true },
  },
  together: [
    ['name', 'phone'],
    ['voiceUrl', 'voiceName'],
  ],
}

/**
 * Sorting makes the order of the lists irrelevant, and `Number` makes "80" equal to 80. A missing
 * or unreadable score counts as 0. Duplicates stay, so a person rated in two roles gives two
 * entries.
 */
const scores = (rated: { name: string; score: unknown }[]) => rated.map(({ name, score }) => `${name} ${Number(score) || 0}`).sort()

/** Tells whether a rating on the list is the one that was sent. */
export function isSent(rating: ProjectEvaluation, { name, phone, voiceUrl, content, dimensions, groups }: RatingForm): boolean {
  const members = ([] as MemberEvaluation[]).concat(
    ...(rating.memberEvaluationsList ?? []).map(({ memberScoreList }) => memberScoreList ?? []),
  )
  const rated = ([] as RatedMember[]).concat(...groups.map((group) => group.members))
  // Entries without stars are left out, because `ratingToSend` doesn't send them either.
  const given = (list: { name: string; stars: number }[]) =>
    scores(list.filter(({ stars }) => stars > 0).map((one) => ({ name: one.name, score: scoreOf(one.stars) })))
  // Fields that the server leaves out are compared as '', which is how the form holds an empty
  // field.
  return same(
    [
      rating.evaluationsName,
      rating.evaluationsPhone ?? '',
      rating.voiceUrl ?? '',
      rating.content ?? '',
      scores((rating.dimensionsList ?? []).map(({ dimensionsName, score }) => ({ name: dimensionsName, score }))),
      scores(members.map(({ memberName, score }) => ({ name: memberName, score }))),
    ],
    [name, phone, voiceUrl, content, given(dimensions), given(rated)],
  )
}

/** Tells whether the form asks what a member should improve. Excellent members and members without stars are left out. */
export const couldBeBetter = ({ stars }: Pick<RatedMember, 'stars'>) => stars > 0 && stars <= 4

/**
 * Entries with 0 stars are omitted instead of being sent with score 0. Suggestions stay in the
 * form when a member's stars rise above 4, but they aren't sent: 4.5 stars give score 90 and an
 * empty `tagList`. The groups become one flat list, in which `userTagValue` keeps the role.
 */
export const ratingToSend = ({ name, phone, voiceUrl, content, dimensions, groups }: RatingForm): SentEvaluation => ({
  evaluationName: name,
  evaluationPhone: phone,
  voiceUrl,
  content,
  dimensionsList: dimensions.filter(({ stars }) => stars > 0).map(({ code, stars }) => ({ dimensionsCode: code, score: scoreOf(stars) })),
  memberScoreList: ([] as SentEvaluation['memberScoreList']).concat(
    ...groups.map(({ tagValue, members }) =>
      members
        .filter(({ stars }) => stars > 0)
        .map((member) => ({
          userCode: member.userCode,
          score: scoreOf(member.stars),
          tagList: couldBeBetter(member) ? member.tags : [],
          userTagValue: tagValue,
        })),
    ),
  ),
})
