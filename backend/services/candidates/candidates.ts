/*
 * Manages the sign-up of candidates: the projects people sign up for, and the search, audit and
 * removal of the sign-ups. Both project routes share `find` and differ only in the declared type
 * of their rows. Projects and sign-ups are separate records joined by `projectCode`, and the
 * number of sign-ups is counted anew for each answer, so a deleted one is gone from it at once.
 */
import type {
  CandidateActivity,
  CandidateAudit,
  CandidateProjectSearch,
  CandidateSignUp,
  CandidateSignUpDetail,
  CandidateSignUpSearch,
  CandidateSignupProject,
} from '@/common/api/candidates'
import type { PageOfRows } from '@/common/utils/request'
import { remove } from '../../collection'
import { candidateProjects, candidateStates, type CandidateProject } from '../../records/candidates/projects'
import { signUpByCode, signUps, signUpStates, type SignUp } from '../../records/candidates/signUps'
import { fail, pageOf, service, type Call } from '../../service'

/**
 * Taking `communityId` out as `_` keeps it from the answer, while the other fields pass through
 * unchanged.
 */
function activityOf({ communityId: _, ...project }: CandidateProject): CandidateActivity {
  const signNum = signUps.filter(({ projectCode }) => projectCode === project.projectCode).length
  return { ...project, statusMsg: candidateStates[project.status], signNum }
}

/**
 * A missing community or status sets no condition. What remains in `page` after the search fields
 * are taken out goes to `pageOf`.
 */
function find({ communityId, title, status, ...page }: CandidateProjectSearch): PageOfRows<CandidateActivity> {
  const found = candidateProjects
    .filter((project) => !communityId || project.communityId === Number(communityId))
    .filter((project) => !status || project.status === status)
    .filter((project) => project.title.includes((title ?? '').trim()))
  return pageOf(found.map(activityOf), page)
}

/**
 * Picks the fields of the list one by one, so a new field of the record shows up only when it is
 * added here. The detail route returns the record whole.
 */
function rowOf(signUp: SignUp): CandidateSignUp {
  const { code, name, sexMsg, status, houseName, buildArea, certCode, phoneNum, politicalText, remark, createDate } = signUp
  return {
    code,
    name,
    sexMsg,
    status,
    statusMsg: signUpStates[status],
    houseName,
    buildArea,
    certCode,
    phoneNum,
    politicalMsg: politicalText,
    remark,
    createDate,
  }
}

export default service({
  'POST /wj/app/candidate/project/home': ({ body }: Call<CandidateProjectSearch>): PageOfRows<CandidateSignupProject> => find(body),
  'POST /wj/app/candidate/project/page': ({ body }: Call<CandidateProjectSearch>) => find(body),

  'POST /wj/candidate/sign/page': ({ body }: Call<CandidateSignUpSearch>): PageOfRows<CandidateSignUp> => {
    const search = (body.search ?? '').trim()
    // `text?.` skips fields the candidate left empty. One matching field is enough, and an empty
    // search fits any field that is filled in.
    const found = signUps
      .filter(({ projectCode, status }) => projectCode === body.projectCode && (!body.status || status === body.status))
      .filter(({ houseName, name, phoneNum }) => [houseName, name, phoneNum].some((text) => text?.includes(search)))
    return pageOf(found.map(rowOf), body)
  },

  'POST /wj/candidate/sign/status/modify': ({ body: { code, status, remark } }: Call<CandidateAudit>) => {
    // The list of texts doubles as the check: a status without a text is refused before the record
    // is changed.
    if (!signUpStates[status]) fail('请选择候选人状态')
    Object.assign(signUpByCode(code), { status, remark })
  },

  'POST /wj/candidate/sign/delete': ({ body }) => {
    const signUp = signUpByCode(body.code)
    // Compares with the record found above, so exactly that one is removed.
    remove(signUps, (other) => other === signUp)
  },

  'POST /wj/candidate/sign/detail': ({ body }): CandidateSignUpDetail => signUpByCode(body.code),
})
