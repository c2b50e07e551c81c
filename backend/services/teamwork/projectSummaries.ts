/*
 * Serves the summary of a project and replaces it as a whole. A reply is joined from the project's
 * present administrators, the project roles and the saved record, so it follows the current people
 * and adds their saved texts. Saving removes the project's earlier record before it adds the sent
 * one.
 */
import type { ProjectSummary, SentSummary } from '@/common/api/projectSummary'
import { remove } from '../../collection'
import { memberCode, projectByCode, projectRoles } from '../../records/teamwork/projects'
import { projectSummaries } from '../../records/teamwork/projectSummaries'
import { service, type Call } from '../../service'

export default service({
  'GET /teamwork/tk/project/summarize/detail': ({ query }): ProjectSummary => {
    const { code, administrators } = projectByCode(query.projectCode)
    const saved = projectSummaries.find(({ projectCode }) => projectCode === code)
    // A text belongs to a person and a role together, so someone with two roles has two texts. A
    // missing text is read as an empty one.
    const summaryOf = (userCode: string, role: string) =>
      saved?.memberSummarizeList.find((one) => one.userCode === userCode && one.tagValue === role)?.summarize ?? ''
    const memberList = projectRoles.map(({ name: tagName, value: tagValue, sort }) => ({
      tagName,
      tagValue,
      sort,
      memberSummarizeList: administrators
        .filter(({ tags }) => tags.includes(tagValue))
        .map((person) => ({
          userCode: memberCode(person),
          userName: person.name,
          tagName,
          tagValue,
          summarize: summaryOf(memberCode(person), tagValue),
        })),
    }))
    // Without a saved record, the reply still lists the people, with empty texts. Roles that
    // nobody holds are left out.
    return {
      summarize: saved?.summarize ?? '',
      imageList: saved?.imageList ?? [],
      memberList: memberList.filter(({ memberSummarizeList }) => memberSummarizeList.length),
    }
  },
  'POST /teamwork/tk/project/summarize/modify': ({ body }: Call<SentSummary>) => {
    const { code } = projectByCode(body.projectCode)
    remove(projectSummaries, ({ projectCode }) => projectCode === code)
    projectSummaries.push(body)
  },
})
