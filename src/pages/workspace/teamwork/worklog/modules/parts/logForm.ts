import type { Draft, LogDetail, NodeContent } from '@/common/api/nodeContents'
import type { MemberRef, TeamworkNode, TeamworkProject } from '@/common/api/teamworkProjects'
import { blankContent, type ContentForm, contentOfLog, contentToSend } from '@/features/teamwork/contentForm'
import { type ChosenScope, everybody, scopeOfReply, scopeRequest } from '@/features/teamwork/visibility'

export interface LogForm extends ContentForm {
  visibilityRequest?: ChosenScope
}

/** Where a log is published, and what becomes of the node: 2 completes it. */
export interface LogNode {
  project: Pick<TeamworkProject, 'communityName'>
  node: Pick<TeamworkNode, 'code' | 'status'>
}

/** Whoever writes a log took part. */
export const blankLog = ({ phone, name }: Partial<MemberRef>): LogForm => ({
  ...blankContent(),
  memberList: phone ? [{ phone, name: name ?? '' }] : [],
  visibilityRequest: everybody,
})

export const logToEdit = (log: LogDetail): LogForm => ({
  ...contentOfLog(log),
  visibilityRequest: scopeOfReply(log.visibility ?? everybody),
})

const logToSend = ({ visibilityRequest, ...content }: LogForm, code: string | undefined): NodeContent => ({
  ...contentToSend(content),
  visibilityRequest: scopeRequest(visibilityRequest ?? everybody),
  ...(code && { code }),
})

export const draftToSend = (form: LogForm, code?: string): Draft => ({ ...logToSend(form, code), type: 1 })

/** Given to a node, a log without a place of its own was written at the community of the project. */
export function logToPublish(form: LogForm, { code, to, status }: { code?: string; to?: LogNode; status?: number }): NodeContent {
  const log = logToSend(form, code)
  return to ? { ...log, nodeCode: to.node.code, status, place: form.place || to.project.communityName || '' } : log
}
