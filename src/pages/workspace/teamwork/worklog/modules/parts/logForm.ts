import type { ContentLogRow, Draft, LogDetail, NodeContent } from '@/common/api/nodeContents'
import type { MemberRef } from '@/common/api/teamworkProjects'
import { blankContent, type ContentForm, contentOfLog, contentToSend } from '@/features/teamwork/contentForm'
import { tellsTheSame } from '@/features/teamwork/contentRecord'
import { type ChosenScope, everybody, scopeOfReply, scopeRequest } from '@/features/teamwork/visibility'

export interface LogForm extends ContentForm {
  visibilityRequest?: ChosenScope
  /** Where it is published. */
  node?: LogNode
  /** It is kept for later. */
  isDraft?: true
}

/** What came of it. */
export interface SentLog extends Pick<LogForm, 'isDraft'> {
  code: string
  nodeCode?: string | null
}

export interface LogNode {
  code: string
  /** What becomes of it: 2 completes it. */
  status: number
  /** Of its project. */
  communityName?: string
}

/** Whoever writes a log took part. */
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

/** Given to a node, a log without a place of its own was written at the community of the project. */
export function logToPublish(form: LogForm, code?: string): NodeContent {
  const log = logToSend(form, code)
  const { place, node } = form
  return node ? { ...log, nodeCode: node.code, status: node.status, place: place || node.communityName || '' } : log
}

/** Whether a log of the server is the one that was published, and at the same node. */
export const isPublishedAs = (log: ContentLogRow, sent: LogForm): boolean =>
  tellsTheSame(log, sent) && (log.nodeCode ?? '') === (sent.node?.code ?? '')
