/*
 * Sets up one demo summary of the main project, with a text for the project and one for each of
 * two administrators.
 */
import type { SentSummary } from '@/common/api/projectSummary'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { mainProject, memberCode, projectRoles, projects } from './projects'

/** Summaries of projects, and of the people who worked on them. */
export const projectSummaries = collection<SentSummary>(() => {
  // The order matters: `projects` gives role 1 to the first administrator and role 2 to the
  // fourth, here `others[2]`.
  const [chief, ...others] = projects.find(({ code }) => code === mainProject)!.administrators
  // `role` must be a value in `projectRoles`, as its name is read straight from the match.
  const of = (person: typeof chief, role: string, summarize: string) => ({
    userCode: memberCode(person!),
    tagName: projectRoles.find(({ value }) => value === role)!.name,
    tagValue: role,
    summarize,
  })
  return [
    {
      projectCode: mainProject,
      summarize:
        '业主大会筹备和宣传按计划完成，两轮上门共走访 412 户，回收率 78%。\n公告张贴提前了三天，为业主留出了更多时间了解议题；物业费标准的补充表决还需与社区确认。',
      imageList: [demoFile('demo-notice.svg'), demoFile('demo-banner-gate.svg'), demoFile('demo-community.svg')],
      memberSummarizeList: [of(chief, '1', '统筹到位，遇到分歧能及时协调社区和业主代表。'), of(others[2], '2', '上门耐心细致，记录完整。')],
    },
  ]
})
