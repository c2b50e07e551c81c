/*
 * Counts and lists a project's applications by status, and sets a new status on the chosen ones.
 */
import type { ReportApply } from '@/common/api/reportApplies'
import { applyStates } from '@/common/api/teamworkCodes'
import { reportApplies } from '../../records/teamwork/reportApplies'
import { fail, service, type Call } from '../../service'

/**
 * Both comparisons are strict, so a status from the query has to be a number first: "1" would
 * match nothing.
 */
const appliesFor = (projectCode: unknown, status: number) =>
  reportApplies.filter((apply) => apply.projectCode === projectCode && apply.status === status)

export default service({
  'GET /teamwork/tk/project/auth/nocheck/count': ({ query }) => appliesFor(query.code, applyStates.waiting).length,
  'GET /teamwork/tk/project/report/auth/list': ({ query }): ReportApply[] =>
    appliesFor(query.projectCode, Number(query.status)).map(({ code, phone, applyMsg }) => ({ code, phone, applyMsg })),
  'POST /teamwork/tk/project/report/auth/modify': ({ body }: Call<{ codeList: string[]; status: number }>) => {
    // Every code is looked up before the first change, so one unknown code leaves all the
    // applications untouched.
    const audited = body.codeList.map((code) => reportApplies.find((apply) => apply.code === code) ?? fail('申请不存在'))
    for (const apply of audited) apply.status = body.status
  },
})
