/*
 * Serves what the app shows about inspection projects as a whole, from the filtered project list
 * to the time cycles with their scores, and works out quotes. The project handlers look records up
 * and reshape them for the app. The quote is different: it is computed from the submitted form
 * alone, with fixed rates, and nothing is stored.
 */
import type {
  EvalAssignInfo,
  EvalDegreeLevel,
  EvalIssueGroup,
  EvalProjectQuery,
  EvalProjectRow,
  EvalQuoteForm,
  EvalQuoteResult,
  EvalTimeCycle,
} from '@/common/api/evalProjects'
import type { EvalResultButton } from '@/common/api/evalResults'
import type { PageOfRows } from '@/common/utils/request'
import { checkItems } from '../../records/inspection/checkItems'
import { cycles } from '../../records/inspection/cycles'
import { degreeLevels } from '../../records/inspection/degreeLevels'
import { issueLibrary } from '../../records/inspection/issues'
import { type InspectionProject, inspectionProjects, passCountOf, projectByCode } from '../../records/inspection/projects'
import { scoresIn } from '../../records/inspection/results'
import { pageOf, service, type Call } from '../../service'

function projectRow(row: InspectionProject): EvalProjectRow {
  // The buttons are taken out of the row, as they have a request of their own. The community's
  // name moves into a list with one entry.
  const { buttons: _buttons, communityName, ...project } = row
  // A pass count of 0 leaves `spec` undefined, just like a missing one.
  const passCount = passCountOf(row)
  return { ...project, communityInfo: [{ name: communityName }], spec: passCount ? { passCount } : undefined }
}

/**
 * Returns whether a project has the requested status; 0 asks for all projects. Every project that is neither unpublished nor paused
 * counts as published.
 */
const hasStatus = ({ status }: InspectionProject, asked: number) =>
  !asked || (asked === 2 ? status !== 1 && status !== 3 : status === asked)

/**
 * The keys are the signs of a cycle's `months`: negative is over, 0 is running, positive has yet
 * to start.
 */
const cycleTimes: Record<string, [text: string, status: number]> = { '-1': ['已结束', 2], 0: ['进行中', 1], 1: ['未开始', 0] }

export default service({
  'POST /eval/assign/info': ({ body }): EvalAssignInfo => {
    const { assignCode, assignName, assignType, evalType, btnType, communityId, communityName } = projectByCode(body.code)
    return { assignCode, assignName, assignType, evalType, btnType, communityId, communityName }
  },

  'POST /eval/assign/list': ({ body, user }: Call<EvalProjectQuery>): PageOfRows<EvalProjectRow> => {
    // An empty title is contained in every name, so it filters nothing out.
    const found = inspectionProjects.filter((project) => hasStatus(project, body.status) && project.assignName.includes(body.title))
    // An account with the role `empty` gets an empty page whatever projects exist.
    return pageOf(user.role === 'empty' ? [] : found.map(projectRow), body)
  },

  'GET /eval/button/assign': ({ query }): EvalResultButton[] => projectByCode(query.assignCode).buttons,

  'GET /eval/issues/assign/tree': ({ query }): EvalIssueGroup[] => issueLibrary(query.assignCode),

  'GET /eval/degree/level/list': (): EvalDegreeLevel[] => degreeLevels,

  'GET /eval/app/point/timecycle/list': ({ query }): EvalTimeCycle[] => {
    // Only items without a parent are passed on for scoring, so the percentage covers the project
    // as a whole.
    const top = checkItems.filter(({ assignCode, parentCode }) => assignCode === query.assignCode && !parentCode)
    return cycles
      .filter(({ assignCode }) => assignCode === query.assignCode)
      .map(({ code, title, months }) => {
        // `Math.sign` reduces any distance to one of the three keys: -3 becomes -1 and gives 已结束
        // with status 2.
        const [timeText, timeStatus] = cycleTimes[Math.sign(months)]
        return { cycleCode: code, cycleTitle: title, timeText, timeStatus, percent100: scoresIn(top, code, query.communityId).percent100 }
      })
  },

  'POST /eval/app/item/fee/caculate': ({ body }: Call<EvalQuoteForm>): EvalQuoteResult => {
    // An area of 2, three lifts and one control room give 6000, 1350 and 1200, together 8550.
    // Lines with a fee of 0 are dropped, and so is an area that is not a number, since `NaN` is
    // falsy too.
    const items = [
      { title: '公共区域查验', fee: Number(body.area) * 3000 },
      { title: '电梯查验', fee: body.elevatorCount * 450 },
      { title: '消控室查验', fee: body.fireControlRoom * 1200 },
    ].filter(({ fee }) => fee)
    const originAmount = items.reduce((sum, { fee }) => sum + fee, 0)
    // The discount percentage is the share that is still paid: 8550 at 90 gives 769500 / 100 =
    // 7695. Rounding before the division keeps the amount to two decimals.
    return {
      items,
      originAmount,
      discountPercent: body.discountPercent,
      amount: Math.round(originAmount * Number(body.discountPercent)) / 100,
    }
  },
})
