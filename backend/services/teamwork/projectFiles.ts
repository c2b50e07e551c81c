/*
 * Keeps the list of files of each project, with names and tags. All projects share the one array
 * projectFiles, so listing filters by project, while renaming and deleting find files by their
 * code alone. A file stores only the values of its tags, and listing looks up the full tags in
 * fileTags.
 */
import type { ProjectFile } from '@/common/api/projectFiles'
import { remove } from '../../collection'
import { fileTags, kindOf, projectFiles } from '../../records/teamwork/projectFiles'
import { projectByCode } from '../../records/teamwork/projects'
import { fail, service, type Call } from '../../service'
import { now } from '../../time'

/**
 * Raised before use, so the first file added gets XW2001. Codes must stay unique across projects.
 */
let lastFile = 2000

export default service({
  'GET /teamwork/tk/project/file/list': ({ query }): { fileList: ProjectFile[] } => ({
    fileList: projectFiles
      .filter(({ projectCode }) => projectCode === query.projectCode)
      .map(({ code, name, type, url, createDate, tags }) => ({
        code,
        name,
        type,
        url,
        createDate,
        tagList: fileTags.filter(({ value }) => tags.includes(value)),
      })),
  }),
  'GET /teamwork/tk/project/file/tag/list': () => fileTags,

  'POST /teamwork/tk/project/file/add': ({ body }: Call<{ projectCode: string; fileList: Pick<ProjectFile, 'url' | 'name'>[] }>) => {
    const { code: projectCode } = projectByCode(body.projectCode)
    // New files go to the front and keep the order in which they were sent. The kind is derived
    // from the name on adding.
    projectFiles.unshift(
      ...body.fileList.map(({ url, name }) => ({
        code: `XW${++lastFile}`,
        projectCode,
        name,
        url,
        type: kindOf(name),
        createDate: now().slice(0, 16),
        tags: [],
      })),
    )
  },
  'POST /teamwork/tk/project/file/modify': ({ body }: Call<{ fileList: { code: string; name: string; tagList: string[] }[] }>) => {
    for (const { code, name, tagList } of body.fileList) {
      const file = projectFiles.find((one) => one.code === code) ?? fail('文件不存在或已删除')
      // A name of blanks only is refused, but an accepted name is stored as sent, with any blanks
      // around it.
      if (!name.trim()) fail('文件名不能为空')
      // The tags are replaced, not merged, so an empty tagList removes them all.
      Object.assign(file, { name, tags: tagList })
    }
  },
  'POST /teamwork/tk/project/file/del': ({ body }: Call<{ fileCodeList: string[] }>) =>
    remove(projectFiles, ({ code }) => body.fileCodeList.includes(code)),
})
