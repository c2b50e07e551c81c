// Teamwork: what has been done at the nodes of a project, which is also what work logs tell.
import { requestClient } from '@/common/utils/request'
import type { MemberRef } from './teamworkProjects'

// --- Who may see it

/** 1: everybody; 2: its author; 3: the members of these tags, and these people. */
export interface VisibilityScope<Tag> {
  type: number
  tagCodeList?: Tag[] | null
  userList?: MemberRef[] | null
}

export interface StaffTag {
  code: string
  name: string
  relateUserCount?: number
  /** The names of its members. */
  relateUserText?: string
}

/** As replies write it. */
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

/** What was recorded. Content of a file node names its document itself, that of a vote node a meeting. */
export interface RecordedContent extends Partial<ContentFile> {
  describe?: string | null
  place?: string | null
  imageList?: string[] | null
  /** Small copies, in the same order. */
  thumbImageList?: string[] | null
  fileList?: ContentFile[] | null
  subjectCode?: string | null
  subjectTitle?: string
  /** Of the meeting. */
  image?: string
  startDate?: string
  endDate?: string
}

/** An entry of a node's list. */
export interface NodeContentEntry {
  code: string
  /** That of its node. */
  type?: number
  memberList?: MemberRef[] | null
  /** To the minute. */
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
  /** Of the content. */
  code?: string
  nodeCode?: string
  nodeTitle?: string
  /** What the node asks for. */
  desc?: string | null
  modifyAuthFlag?: boolean
  visibility?: VisibilityReply | null
  communityName?: string | null
  /** To the minute. */
  startDate?: string | null
  endDate?: string | null
  memberList?: MemberRef[] | null
  content?: RecordedContent | null
}

/** What a change leaves out stays as it was. */
export interface NodeContent extends Partial<ContentFile> {
  /** Of the content that is changed. */
  code?: string
  nodeCode?: string
  describe?: string
  place?: string
  memberList?: MemberRef[]
  /** To the second; empty: none. */
  startDate?: string
  endDate?: string
  imageList?: string[]
  fileList?: ContentFile[]
  /** 2 completes the node, 1 leaves it as it is. */
  status?: number
  /** The tags as their codes; what a reply said may go along. */
  visibilityRequest?: VisibilityScope<string> & Pick<VisibilityReply, 'tagList'>
  /** The meeting that a vote node stands for. */
  subjectCode?: string
}

export const getNodeDetail = (query: { nodeCode: string }) => requestClient.get<NodeContentDetail>(teamworkTkNodeDetailGetPath, query)
export const getNodeContent = (query: { contentCode: string }) => requestClient.get<NodeContentDetail>(teamworkTkContentGetPath, query)
export const fetchNodeContents = (query: { nodeCode: string }) => requestClient.get<NodeContentList | null>(teamworkTkNodeContentListPath, query)
/** Answers the code of the new content. */
export const createNodeContent = (body: NodeContent) => requestClient.post<string>(teamworkTkNodeContentCreatePath, body)
export const modifyNodeContent = (body: NodeContent) => requestClient.post<string | null>(teamworkTkNodeContentModifyPath, body)
export const deleteNodeContent = (body: { code: string }) => requestClient.post(teamworkTkNodeContentDelPath, body)
export const modifyNodeDescription = (body: { nodeCode: string; desc: string }) => requestClient.post(teamworkTkNodeDescModifyPath, body)
export const completeNode = (nodeCode: string) => requestClient.post(teamworkTkNodeStatusModifyPath, { nodeCode, status: 2 })

// --- Work logs and their drafts

export const teamworkTkNodeContentPagePath = '/teamwork/tk/node/content/page'
export const teamworkTkUserDraftCreatePath = '/teamwork/tk/user/draft/create'
export const teamworkTkUserDraftPagePath = '/teamwork/tk/user/draft/page'
export const teamworkTkUserDraftDelPath = '/teamwork/tk/user/draft/del'
export const teamworkTkUserDraftModifyPath = '/teamwork/tk/user/draft/modify'
export const teamworkTkUserDraftReleasePath = '/teamwork/tk/user/draft/release'
export const teamworkTkUserDraftDetailPath = '/teamwork/tk/user/draft/detail'
export const teamworkTkUserContentDetailGetPath = '/teamwork/tk/user/content/detail/get'
export const teamworkTkContentVisibilityGetPath = '/teamwork/tk/content/visibility/get'
export const teamworkTkUserLastVisibilityGetPath = '/teamwork/tk/user/last/visibility/get'
