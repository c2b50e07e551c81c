// Teamwork: the contents that people record at the nodes of a project, and the work logs, which are contents, too.
import { type PageOfRows, requestClient, silentRequestConfig } from '@/common/utils/request'
import type { MemberRef } from './teamworkProjects'

// --- Visibility of contents

/** `type` 1: visible to everybody; 2: only to the author; 3: to the people in `userList` and the members of the tags. */
export interface VisibilityScope<Tag> {
  type: number
  tagCodeList?: Tag[] | null
  userList?: MemberRef[] | null
}

export interface StaffTag {
  code: string
  name: string
  relateUserCount?: number
  /** Some servers return the number of members under this name. */
  count?: number
  /** The names of its members. */
  relateUserText?: string
}

/** Visibility as responses contain it. */
export interface VisibilityReply extends Omit<VisibilityScope<never>, 'tagCodeList'> {
  tagList?: StaffTag[] | null
}

// --- Contents of a node

export const teamworkTkNodeDetailGetPath = '/teamwork/tk/node/detail/get'
export const teamworkTkContentGetPath = '/teamwork/tk/content/get'
export const teamworkTkNodeContentListPath = '/teamwork/tk/node/content/list'
export const teamworkTkNodeContentCreatePath = '/teamwork/tk/node/content/create'
export const teamworkTkNodeContentModifyPath = '/teamwork/tk/node/content/modify'
export const teamworkTkNodeContentDelPath = '/teamwork/tk/node/content/del'
export const teamworkTkNodeDescModifyPath = '/teamwork/tk/node/desc/modify'
export const teamworkTkNodeStatusModifyPath = '/teamwork/tk/node/status/modify'

export interface ContentFile {
  name: string
  url: string
}

/** Recorded content. At a file node, `name` and `url` are the document's. At a vote node, `subjectCode` names an owners' meeting. */
export interface RecordedContent extends Partial<ContentFile> {
  describe?: string | null
  place?: string | null
  imageList?: string[] | null
  /** Small copies, in the same order. */
  thumbImageList?: string[] | null
  fileList?: ContentFile[] | null
  subjectCode?: string | null
  subjectTitle?: string
  /** Cover and dates of the meeting. */
  image?: string
  startDate?: string
  endDate?: string
}

export interface NodeContentEntry {
  code: string
  /** Type of its node. */
  type?: number
  memberList?: MemberRef[] | null
  /** "2026-12-31 08:30", without seconds. */
  startDate?: string | null
  endDate?: string | null
  doneUserName?: string
  doneDate?: string
  scheduleList?: { code: string; title: string }[] | null
  content?: RecordedContent | null
}

export interface NodeContentList {
  status?: number
  nodeTitle?: string
  /** The user may change the node and what is recorded there. */
  modifyAuthFlag?: boolean
  nodeContentList?: NodeContentEntry[] | null
}

/** A node, or a content with its node, to be edited. */
export interface NodeContentDetail {
  /** Code of the content. */
  code?: string
  nodeCode?: string
  nodeTitle?: string
  /** Requirements of the node. */
  desc?: string | null
  modifyAuthFlag?: boolean
  visibility?: VisibilityReply | null
  communityName?: string | null
  /** "2026-12-31 08:30", without seconds. */
  startDate?: string | null
  endDate?: string | null
  memberList?: MemberRef[] | null
  content?: RecordedContent | null
}

/** Content on its way to the server. Fields that a change leaves out stay as they are. */
export interface NodeContent extends Partial<ContentFile> {
  /** Code of the content that is changed; missing for new content. */
  code?: string
  nodeCode?: string
  describe?: string
  place?: string
  memberList?: MemberRef[]
  /** "2026-12-31 08:30:00", with seconds; empty: no time. */
  startDate?: string
  endDate?: string
  imageList?: string[]
  fileList?: ContentFile[]
  /** 2 completes the node, 1 leaves it as it is. */
  status?: number
  /** Visibility with the codes of the tags. May also contain the `tagList` of a response. */
  visibilityRequest?: VisibilityScope<string> & Pick<VisibilityReply, 'tagList'>
  /** The meeting that a vote node stands for. */
  subjectCode?: string
}

export const getNodeDetail = (query: { nodeCode: string }) => requestClient.get<NodeContentDetail>(teamworkTkNodeDetailGetPath, query)
export const getNodeContent = (query: { contentCode: string }) => requestClient.get<NodeContentDetail>(teamworkTkContentGetPath, query)
export const fetchNodeContents = (query: { nodeCode: string }) =>
  requestClient.get<NodeContentList | null>(teamworkTkNodeContentListPath, query)
/** Returns the code of the new content. */
export const createNodeContent = (body: NodeContent) => requestClient.post<string>(teamworkTkNodeContentCreatePath, body)
export const modifyNodeContent = (body: NodeContent) => requestClient.post<string | null>(teamworkTkNodeContentModifyPath, body)
/** Deletes a content. With `type` 1, the content becomes a draft instead. */
export const deleteNodeContent = (body: { code: string; type?: 1 | 2 }) => requestClient.post(teamworkTkNodeContentDelPath, body)
export const modifyNodeDescription = (body: { nodeCode: string; desc: string }) => requestClient.post(teamworkTkNodeDescModifyPath, body)
export const completeNode = (nodeCode: string) => requestClient.post(teamworkTkNodeStatusModifyPath, { nodeCode, status: 2 })

// --- Work logs and their drafts

export const teamworkTkNodeContentPagePath = '/teamwork/tk/node/content/page'
export const teamworkTkUserContentDetailGetPath = '/teamwork/tk/user/content/detail/get'
export const teamworkTkUserDraftPagePath = '/teamwork/tk/user/draft/page'
export const teamworkTkUserDraftDetailPath = '/teamwork/tk/user/draft/detail'
export const teamworkTkUserDraftCreatePath = '/teamwork/tk/user/draft/create'
export const teamworkTkUserDraftModifyPath = '/teamwork/tk/user/draft/modify'
export const teamworkTkUserDraftReleasePath = '/teamwork/tk/user/draft/release'
export const teamworkTkUserDraftDelPath = '/teamwork/tk/user/draft/del'

/** A work log, recorded at a node of a project or without a project. */
export interface ContentLogRow extends Pick<
  NodeContentEntry,
  'code' | 'type' | 'memberList' | 'doneUserName' | 'scheduleList' | 'content'
> {
  title?: string
  nodeCode?: string | null
  nodeTitle?: string | null
  leafFlag?: boolean
  projectCode?: string | null
  projectTitle?: string | null
  projectStatus?: number
  communityId?: number
  processTitle?: string | null
  processIndex?: number
  startDateMsg?: string | null
  endDateMsg?: string | null
  doneDateMsg?: string
  /** The user may change who sees it. */
  visibilityFlag?: boolean
}

export interface ContentLogQuery {
  search: string
  startDate: string
  endDate: string
  orgFlag: boolean
  /** 3: only the user's own contents. */
  scope?: 3
  pageNo: number
  pageSize: number
}

/** A log that only its author sees. */
export interface DraftRow extends Pick<RecordedContent, 'describe' | 'place' | 'imageList' | 'thumbImageList' | 'fileList'> {
  code: string
  memberList?: MemberRef[] | null
  startDateMsg?: string | null
  endDateMsg?: string | null
  doneDate?: string
}

/** A draft has text, photos and documents at the top, a published log within `content`. */
export interface LogDetail extends Pick<RecordedContent, 'describe' | 'place' | 'imageList' | 'thumbImageList' | 'fileList'> {
  code: string
  type?: number
  memberList?: MemberRef[] | null
  /** "2026-12-31 08:30", without seconds. */
  startDate?: string | null
  endDate?: string | null
  visibility?: VisibilityReply | null
  content?: RecordedContent | null
}

/** `type` is always 1. */
export type Draft = Omit<NodeContent, 'nodeCode' | 'status'> & { type: number }

export const listNodeContents = (body: ContentLogQuery) =>
  requestClient.post<PageOfRows<ContentLogRow>>(teamworkTkNodeContentPagePath, body)
export const fetchUserContentDetail = (query: { code: string }) => requestClient.get<LogDetail>(teamworkTkUserContentDetailGetPath, query)
export const listWorklogDrafts = (body: { search: string; pageNo: number; pageSize: number }) =>
  requestClient.post<PageOfRows<DraftRow>>(teamworkTkUserDraftPagePath, body)
export const fetchWorklogDraftDetail = (query: { code: string }) => requestClient.get<LogDetail>(teamworkTkUserDraftDetailPath, query)
export const createWorklogDraft = (body: Draft) => requestClient.post(teamworkTkUserDraftCreatePath, body)
export const modifyWorklogDraft = (body: Draft) => requestClient.post(teamworkTkUserDraftModifyPath, body)
/** Publishes the draft. May return the code of the published log. */
export const releaseWorklogDraft = (body: NodeContent) => requestClient.post<string | null>(teamworkTkUserDraftReleasePath, body)
export const deleteWorklogDraft = (body: { code: string }) => requestClient.post(teamworkTkUserDraftDelPath, body)

// --- Who may see what

export const teamworkTkContentVisibilityGetPath = '/teamwork/tk/content/visibility/get'
export const teamworkTkUserLastVisibilityGetPath = '/teamwork/tk/user/last/visibility/get'

export const fetchLogVisibility = (query: { code: string }) =>
  requestClient.get<VisibilityReply | null>(teamworkTkContentVisibilityGetPath, query)
/** Returns the visibility that the user last chose, for a log or a schedule. A failure shows no toast: this is only a preset. */
export const fetchLastVisibility = () =>
  requestClient.get<VisibilityReply | null>(teamworkTkUserLastVisibilityGetPath, {}, silentRequestConfig)
