import type { ContentLogRow, Draft, LogDetail, NodeContent } from '@/common/api/nodeContents'
import type { MemberRef } from '@/common/api/teamworkProjects'
import { alike } from '@/common/utils/copy'
import { blankContent, type ContentForm, contentOfLog, contentToSend } from '@/features/teamwork/contentForm'
import { tellsTheSame } from '@/features/teamwork/contentRecord'
import { type ChosenScope, everybody, scopeOfReply, scopeRequest } from '@/features/teamwork/visibility'

export interface LogForm extends ContentForm {
  visibilityRequest?: ChosenScope
  /** Node at which the log is published. */
  node?: LogNode
  /** Set if the log is saved as a draft. */
  isDraft?: true
}

/** Result of a save: the draft or the published log. */
export interface SentLog extends Pick<LogForm, 'isDraft'> {
  code: string
  nodeCode?: string | null
}

interface LogNode {
  code: string
  /** Status of the node after the publication. 2: completed. */
  status: number
  /** Community of the node's project. */
  communityName?: string
}

/** Returns a new log with the user as its first member. */
export const blankLog = ({ phone, name }: Partial<MemberRef>): LogForm => ({
  ...blankContent(),
  memberList: phone ? [{ phone, name: name ?? '' }] : [],
  visibilityRequest: everybody,
})

export const logToEdit = (log: LogDetail): LogForm => ({
  ...contentOfLog(log),
  visibilityRequest: scopeOfReply(log.visibility?.type ? log.visibility : everybody),
})

const logToSend = ({ visibilityRequest, node: _node, isDraft: _isDraft, ...content }: LogForm, code: string | undefined): NodeContent => ({
  ...contentToSend(content),
  visibilityRequest: scopeRequest(visibilityRequest ?? everybody),
  code: code || undefined,
})

export const draftToSend = (form: LogForm, code?: string): Draft => ({ ...logToSend(form, code), type: 1 })

/** Returns the log to publish. A log without a place gets the community of the node's project as its place. */
export function logToPublish(form: LogForm, code?: string): NodeContent {
  const log = logToSend(form, code)
  const { place, node } = form
  return node ? { ...log, nodeCode: node.code, status: node.status, place: place || node.communityName || '' } : log
}

/** Tells whether a log on the server is the one that was published, at the same node. */
export const isPublishedAs = (log: ContentLogRow, sent: LogForm): boolean => tellsTheSame(log, sent) && alike(log.nodeCode, sent.node?.code)
