// Teamwork: the files that a project offers to its community.
import { requestClient } from '@/common/utils/request'

export const teamworkTkProjectFileListPath = '/teamwork/tk/project/file/list'
export const teamworkTkProjectFileTagListPath = '/teamwork/tk/project/file/tag/list'
export const teamworkTkProjectFileAddPath = '/teamwork/tk/project/file/add'
export const teamworkTkProjectFileModifyPath = '/teamwork/tk/project/file/modify'
export const teamworkTkProjectFileDelPath = '/teamwork/tk/project/file/del'

export interface FileTag {
  name: string
  value: string
  sort?: number
}

export interface ProjectFile {
  code: string
  /** With its ending. */
  name: string
  /** 1 picture, 2 PDF, 3 text document, 4 spreadsheet, 5 slides, 6 plain text, 7 CSV, 8 video, 9 sound, 10 archive. */
  type?: number | string | null
  url: string
  createDate?: string | null
  tagList?: FileTag[] | null
}

interface OfProject {
  projectCode: string
}

export const listProjectFiles = (query: OfProject) =>
  requestClient.get<{ fileList?: ProjectFile[] | null } | null>(teamworkTkProjectFileListPath, query)
export const listFileTags = () => requestClient.get<FileTag[] | null>(teamworkTkProjectFileTagListPath)
/** Adds files. They have no tags yet. */
export const addProjectFiles = (body: OfProject & { fileList: { url: string; name: string; tagList: never[] }[] }) =>
  requestClient.post(teamworkTkProjectFileAddPath, body)
/** Changes the names and tags of files. `tagList` holds the values of the tags. */
export const modifyProjectFiles = (body: OfProject & { fileList: { code: string; name: string; tagList: string[] }[] }) =>
  requestClient.post(teamworkTkProjectFileModifyPath, body)
export const deleteProjectFiles = (body: OfProject & { fileCodeList: string[] }) => requestClient.post(teamworkTkProjectFileDelPath, body)
