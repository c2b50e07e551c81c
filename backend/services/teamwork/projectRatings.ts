/*
 * Collects ratings of projects and their members and returns them as overview, list or detail.
 * Adding and modifying share one function that checks what was sent and converts it into the
 * stored form, so the same rules hold for both. The ratings of all projects lie in one array.
 * Ratings can be switched on and off per project, and single member ratings can be ignored without
 * deleting them.
 */
import type { EvaluationMemberGroup, ProjectEvaluationDetail, SentEvaluation } from '@/common/api/projectRatings'
import { remove } from '../../collection'
import { projectByCode } from '../../records/teamwork/projects'
import {
  dimensionScores,
  improvementTags,
  membersByRole,
  membersFrom,
  offeredTags,
  overviewOf,
  ratedDimensions,
  ratedMembers,
  type Rating,
  ratingByCode,
  ratingRow,
  ratings,
  ratingsOf,
} from '../../records/teamwork/projectRatings'
import { fail, service, type Call } from '../../service'
import { now } from '../../time'

/**
 * Raised before use, so the first rating added gets PJ2001.
 */
let lastRating = 2000

/**
 * Checks the input and returns only the fields that a sender may set. The earlier rating is passed
 * on modifying, so that membersFrom can refer to its members.
 */
function written(
  sent: SentEvaluation,
  projectCode: string,
  before?: Rating,
): Pick<Rating, 'name' | 'phone' | 'voiceUrl' | 'content' | 'scores' | 'members'> {
  // Checks only that both fields contain more than blanks, not the form of the phone number.
  if (!sent.evaluationName.trim() || !sent.evaluationPhone.trim()) fail('请填写被访人员的姓名和手机号码')
  if (!sent.dimensionsList.length) fail('请完成项目评价')
  // The list of scores becomes an object keyed by dimension: A with 4 and B with 5 give { A: 4, B:
  // 5 }. If a code is sent twice, the last score counts.
  return {
    name: sent.evaluationName,
    phone: sent.evaluationPhone,
    voiceUrl: sent.voiceUrl,
    content: sent.content,
    scores: Object.fromEntries(sent.dimensionsList.map(({ dimensionsCode, score }) => [dimensionsCode, score])),
    members: membersFrom(projectByCode(projectCode), sent.memberScoreList, before?.members),
  }
}

export default service({
  'GET /teamwork/tk/project/evaluation/detail': ({ query }) => overviewOf(query.projectCode),
  'GET /teamwork/tk/project/evaluation/switch/change': ({ query }) => {
    const project = projectByCode(query.projectCode)
    // Flips the present state, so calling it twice changes nothing in the end.
    project.isRated = !project.isRated
  },
  'GET /teamwork/tk/project/user/evaluation/list': ({ query }) =>
    ratingsOf(query.projectCode)
      .sort((one, other) => other.createDate.localeCompare(one.createDate))
      .map(ratingRow),

  'POST /teamwork/tk/member/evaluation/status/change': ({ body }: Call<{ code: string }>) => {
    // The search covers the members of all ratings in all projects, so the code has to identify
    // one member within one rating, not just a person.
    const member = ratings.flatMap(({ members }) => members).find(({ code }) => code === body.code) ?? fail('评价不存在')
    member.isIgnored = !member.isIgnored
  },

  'GET /teamwork/tk/project/evaluation/dimensions': () => ratedDimensions,
  'GET /teamwork/tk/project/evaluation/member': ({ query }): EvaluationMemberGroup[] =>
    ratedMembers(projectByCode(query.projectCode)).map(({ role, people }) => ({
      tagName: role.name,
      tagValue: role.value,
      evaluationsTagList: improvementTags(role.value),
      memberList: people,
    })),

  'GET /teamwork/tk/user/evaluation/detail': ({ query }): ProjectEvaluationDetail => {
    const rating = ratingByCode(query.code)
    return {
      evaluationsName: rating.name,
      evaluationsPhone: rating.phone,
      voiceUrl: rating.voiceUrl,
      content: rating.content,
      dimensionsList: dimensionScores(rating),
      memberList: membersByRole(rating, (member) => ({
        userCode: member.userCode,
        memberName: member.name,
        score: member.score,
        tagList: offeredTags(member),
      })),
    }
  },

  'POST /teamwork/tk/project/evaluation/add': ({ body, user }: Call<SentEvaluation & Pick<Rating, 'projectCode' | 'source'>>) => {
    const { projectCode, source } = body
    // Runs before the push, so a refused rating is neither stored nor uses up a number.
    const saved = written(body, projectCode)
    ratings.push({ code: `PJ${++lastRating}`, projectCode, source, createDate: now(), visitorName: user.name, ...saved })
  },
  'POST /teamwork/tk/project/evaluation/modify': ({ body }: Call<SentEvaluation & { code: string }>) => {
    const rating = ratingByCode(body.code)
    // Code, project, source, creation date and visitor are kept, as the checked fields don't
    // include them.
    Object.assign(rating, written(body, rating.projectCode, rating))
  },
  'POST /teamwork/tk/user/evaluation/del': ({ body }: Call<{ code: string }>) => {
    const { code } = ratingByCode(body.code)
    // Deletes the whole rating together with its member scores.
    remove(ratings, (rating) => rating.code === code)
  },
})
