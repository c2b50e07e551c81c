/*
 * Keeps the ratings of projects and works out the scores shown for them. A rating holds scores of
 * dimensions and of members, where a member is one person in one role. `membersFrom` turns sent
 * member ratings into stored ones, while `ratingRow` and `overviewOf` turn stored ratings into
 * responses. Means aren't stored but computed at each call, so a changed score or `isIgnored`
 * shows at the next read.
 */
import type { EvaluationDimension, ImprovementTag, ProjectEvaluation, ProjectEvaluationOverview } from '@/common/api/projectRatings'
import { enteredByStaff, notCounted } from '@/common/api/teamworkCodes'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { fail } from '../../service'
import { day } from '../../time'
import { mainProject, memberCode, type Project, projectByCode, projectRoles, projects } from './projects'

/**
 * A person rated in two roles has two of these, so it takes `userCode` and `role` together to find
 * one.
 */
interface MemberRating {
  code: string
  userCode: string
  name: string
  /** Value of the role in which the person is rated. */
  role: string
  score: number
  /** Values of the improvements that the rating names. */
  tags: string[]
  /**
   * If true, the score still appears in the rows but is left out of `scoreOf`. The first demo
   * rating leaves out its 40: 755 / 8 gives 94, where 795 / 9 would give 88.
   */
  isIgnored?: boolean
}

export interface Rating extends Pick<ProjectEvaluation, 'code' | 'source' | 'createDate'> {
  projectCode: string
  name: string
  phone: string
  visitorName: string
  voiceUrl: string
  content: string
  /** Scores by the codes of the dimensions. Dimensions without a rating are missing. */
  scores: Record<string, number>
  members: MemberRating[]
}

/**
 * Ratings store their scores under these codes, which follow the position. A name inserted in the
 * middle would move stored scores to another dimension.
 */
export const ratedDimensions: EvaluationDimension[] = ['服务态度', '响应速度', '专业能力', '沟通协调', '完成质量', '现场秩序'].map(
  (name, index) => ({ code: `WD0${index + 1}`, name }),
)

/** Possible improvements, by the roles that residents meet. */
const improvements: Record<string, string[]> = {
  1: ['讲解不够清楚', '回复不及时', '缺少耐心', '流程不熟悉'],
  2: ['迟到', '没有提前预约', '态度冷淡', '未佩戴工作证', '现场秩序混乱'],
}

/**
 * The value carries the role, so the third improvement of role 2 is `2-3`. A role without
 * improvements gets an empty list.
 */
export const improvementTags = (role: string): ImprovementTag[] =>
  (improvements[role] ?? []).map((name, index) => ({ name, sort: index + 1, value: `${role}-${index + 1}` }))

/** Returns the people who are rated, by role. A person with two of these roles is listed twice. */
export const ratedMembers = ({ administrators }: Project) =>
  projectRoles
    .filter(({ value }) => value in improvements)
    .map((role) => ({
      role,
      people: administrators
        .filter(({ tags }) => tags.includes(role.value))
        .map((person) => ({ code: memberCode(person), name: person.name })),
    }))
    .filter(({ people }) => people.length)

let lastMemberRating = 0
const newMemberCode = () => `RP${++lastMemberRating}`

/** A demo rating: scores of the dimensions in order, then of the members in the order of `ratedMembers`. A missing member gets 90. */
type Demo = [
  given: Pick<Rating, 'name' | 'phone' | 'content' | 'createDate'> & Partial<Rating>,
  scores: number[],
  members: (number | Partial<MemberRating>)[],
]

/**
 * A function, so that the relative dates are worked out when it is called.
 */
const demoRatings = (): Demo[] => [
  [
    {
      name: '陈慕华',
      phone: '13800007301',
      createDate: day(-1, '20:15'),
      content: '上门两次都提前约好时间，议题讲得很清楚，老人也听得明白。',
    },
    [98, 90, 94, 96, 92, 95],
    [96, 94, { score: 40, tags: ['2-1'], isIgnored: true }],
  ],
  [
    {
      name: '傅清和',
      phone: '13800007316',
      source: enteredByStaff,
      visitorName: '欧阳文博',
      voiceUrl: demoFile('上门回访录音（陈慕华）.wav'),
      createDate: day(-2, '16:40'),
      content: '唱票现场秩序好，结果公示比约定晚了一天。',
    },
    [90, 80, 90, 90, 87, 90],
    [87, { score: 80, tags: ['2-2'] }, 90],
  ],
  [{ name: '阿依努尔·买买提', phone: '', createDate: day(-4, '08:05'), content: '' }, [100, 90, 90, 100, 90, 100], [100, 100, 90]],
  [
    {
      name: '顾怀远',
      phone: '13800007342',
      source: enteredByStaff,
      visitorName: '许若溪',
      createDate: day(-9, '10:30'),
      content:
        '宣传阶段群里的问题回复有些慢，周末基本没人答复。\n后来项目负责人专门打电话来解释，态度很好，也把补充材料送到了家里。建议下次提前一周把议题说明贴在单元门口，上班的人也能看到。',
    },
    [80, 60, 90, 80, 80, 90],
    [{ score: 70, tags: ['1-2', '1-1'] }, 80, 90],
  ],
]

export const ratings = collection<Rating>(() => {
  // This order decides who gets which demo score: by role first, then by administrator. The first
  // administrator has roles 1 and 2 and so takes the first two places.
  const members = ratedMembers(projects.find(({ code }) => code === mainProject)!).flatMap(({ role, people }) =>
    people.map((person) => ({ role: role.value, ...person })),
  )
  // `given` comes after the defaults and replaces them, so a demo names its source, visitor or
  // recording only where they differ.
  return demoRatings().map(([given, scores, rated], index) => ({
    code: `PJ100${index + 1}`,
    projectCode: mainProject,
    source: 1,
    visitorName: '',
    voiceUrl: '',
    ...given,
    scores: Object.fromEntries(ratedDimensions.map(({ code }, place) => [code, scores[place]])),
    members: members.map(({ role, code, name }, place): MemberRating => {
      // `??` replaces only a missing entry, so a score of 0 would stay 0.
      const own = rated[place] ?? 90
      // A plain number sets just the score. An object can also set tags or `isIgnored`, and keeps
      // the 90 if it names no score.
      return { code: newMemberCode(), userCode: code, name, role, tags: [], score: 90, ...(typeof own === 'number' ? { score: own } : own) }
    }),
  }))
})

export const ratingByCode = (code: unknown) => ratings.find((rating) => rating.code === code) ?? fail('评价不存在')
export const ratingsOf = (projectCode: unknown) => ratings.filter((rating) => rating.projectCode === projectCode)

/** Returns the ratings of the members as they were sent. A rating that didn't count before still doesn't count. */
export const membersFrom = (
  project: Project,
  sent: { userCode: string; score: number; tagList: string[]; userTagValue: string }[],
  before: MemberRating[] = [],
): MemberRating[] =>
  sent.map(({ userCode, score, tagList, userTagValue }) => {
    // The role must match too, or a person with two roles would get the code and `isIgnored` of
    // the wrong entry.
    const former = before.find((one) => one.userCode === userCode && one.role === userTagValue)
    // The former name comes first, so a person who has since left the administrators can still be
    // saved again.
    const name = former?.name ?? project.administrators.find((person) => memberCode(person) === userCode)?.name ?? fail('成员不存在')
    // The order of the spread matters: `former` keeps its code and `isIgnored`, and the sent score
    // and tags then replace the old ones. The counter moves on even when the former code is kept,
    // so codes can have gaps.
    return { code: newMemberCode(), ...former, userCode, name, role: userTagValue, score, tags: tagList }
  })

// --- Computed from the records

const mean = (scores: number[]) => (scores.length ? Math.round(scores.reduce((sum, score) => sum + score, 0) / scores.length) : 0)

/** Returns the mean of all scores in a rating: of the dimensions, and of the members whose score counts. */
export const scoreOf = ({ scores, members }: Rating) =>
  mean([...Object.values(scores), ...members.filter(({ isIgnored }) => !isIgnored).map(({ score }) => score)])

/**
 * Follows the order of `ratedDimensions`, not that of the stored keys. A score of 0 is kept,
 * because only the key is checked.
 */
export const dimensionScores = ({ scores }: Rating) =>
  ratedDimensions
    .filter(({ code }) => code in scores)
    .map(({ code, name }) => ({ dimensionsCode: code, dimensionsName: name, score: scores[code] }))

/**
 * Lists all improvements of the role, ticked or not. A stored tag that the role doesn't offer is
 * dropped.
 */
export const offeredTags = ({ role, tags }: MemberRating) =>
  improvementTags(role).map((tag) => ({ ...tag, checked: tags.includes(tag.value) }))

/**
 * `row` shapes each member, so callers can share the grouping. Roles without a rated member are
 * left out.
 */
export const membersByRole = <Row>({ members }: Rating, row: (member: MemberRating) => Row) =>
  projectRoles
    .map(({ name, value }) => ({
      userTagName: name,
      userTagValue: value,
      memberScoreList: members.filter(({ role }) => role === value).map(row),
    }))
    .filter(({ memberScoreList }) => memberScoreList.length)

export const ratingRow = (rating: Rating): ProjectEvaluation => ({
  code: rating.code,
  source: rating.source,
  evaluationsName: rating.name,
  evaluationsPhone: rating.phone,
  visitorName: rating.visitorName,
  voiceUrl: rating.voiceUrl,
  score: scoreOf(rating),
  createDate: rating.createDate.slice(0, 16),
  content: rating.content,
  dimensionsList: dimensionScores(rating),
  memberEvaluationsList: membersByRole(rating, (member) => ({
    code: member.code,
    memberName: member.name,
    score: member.score,
    status: member.isIgnored ? notCounted : 1,
    tagList: offeredTags(member),
  })),
})

/** Returns the mean scores of a project, or null if the project has no ratings and doesn't take any. */
export function overviewOf(projectCode: unknown): ProjectEvaluationOverview | null {
  const given = ratingsOf(projectCode)
  const status = !!projectByCode(projectCode).isRated
  // Earlier ratings stay visible after a project stops taking new ones.
  if (!status && !given.length) return null
  const dimensionsResponse = ratedDimensions
    .map(({ code, name }) => ({ dimensionsName: name, scores: given.flatMap(({ scores }) => (code in scores ? [scores[code]] : [])) }))
    .filter(({ scores }) => scores.length)
    .map(({ dimensionsName, scores }) => ({ dimensionsName, score: mean(scores) }))
  // Averages the rounded score of each rating, so ratings weigh the same however many members they
  // name. The demo ratings give 94, 87, 96 and 80, so 89. A project that takes ratings but has
  // none gets 0.
  return { status, score: mean(given.map(scoreOf)), dimensionsResponse }
}
