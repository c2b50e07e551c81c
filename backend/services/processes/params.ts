/*
 * Stores and returns the common parameters of a project or a meeting, one entry for each pair of
 * code and type. Reading takes the type from the query, while writing derives it from the code.
 */
import type { ProjectCommonParams } from '@/common/api/processes'
import { processProjects } from '../../records/processes/projects'
import { projectParams } from '../../records/processes/params'
import { fail, service, type Call } from '../../service'

/**
 * The type is compared strictly, so the text from a query must be turned into a number first.
 */
const find = (projectCode: unknown, type: number) => projectParams.find((known) => known.projectCode === projectCode && known.type === type)

export default service({
  'GET /teamwork/template/common/params': ({ query }): ProjectCommonParams | null => {
    const known = find(query.projectCode, Number(query.type))
    if (!known) return null
    const { type: _type, ...params } = known
    return params
  },

  // The sent data doesn't say whether it belongs to a project or a meeting, so the code decides.
  'POST /teamwork/template/common/params/modify': ({ body }: Call<ProjectCommonParams & { projectType: number }>) => {
    // `projectType` is taken out so that it isn't stored among the sections.
    const { projectType: _projectType, projectCode, ...sections } = body
    if (!projectCode) return fail('项目编号不能为空')
    // A code found among the process projects gives type 0, and any other code gives type 1.
    const type = processProjects.some(({ code }) => code === projectCode) ? 0 : 1
    const known = find(projectCode, type)
    // Overwrites only the sections that were sent; the others keep their values.
    if (known) Object.assign(known, sections)
    else projectParams.push({ type, projectCode, ...sections })
  },
})
