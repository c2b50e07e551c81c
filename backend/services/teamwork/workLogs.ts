/*
 * Serves work logs and their drafts, which share the `nodeContents` array and differ by `isDraft`.
 * Lists are filtered, sorted by `doneDate`, turned into rows, searched and then paged. Releasing a
 * draft stores a new log from the request and then removes the draft.
 */
import type { ContentLogQuery, ContentLogRow, Draft, DraftRow, LogDetail, NodeContent } from '@/common/api/nodeContents'
import { completedNode } from '@/common/api/teamworkCodes'
import type { PageOfRows } from '@/common/utils/request'
import { remove } from '../../collection'
import type { User } from '../../records/account/users'
import { logRow, wordedTime } from '../../records/teamwork/logRows'
import {
  lastScopeOf,
  maySee,
  nodeContents,
  recordOf,
  scopeReply,
  seenContent,
  type StoredContent,
  storeContent,
} from '../../records/teamwork/nodeContents'
import { changeableNode } from '../../records/teamwork/projects'
import { fail, pageOf, service, type Call } from '../../service'
import { now } from '../../time'

/**
 * Null words never match. An empty or blank search matches as soon as one word is a string, even
 * an empty one.
 */
const holds = (search: string, ...words: (string | null | undefined)[]) => words.some((word) => word?.includes(search.trim()))
/**
 * Sorts in place, so callers pass the fresh array that `filter` returns; `nodeContents` itself
 * keeps its order.
 */
const newest = (logs: StoredContent[]) => logs.sort((one, other) => other.doneDate.localeCompare(one.doneDate))
const draftsOf = ({ opCode }: User) => nodeContents.filter(({ isDraft, authorCode }) => isDraft && authorCode === opCode)
/**
 * Searches the user's own drafts only, so another author's code fails just like an unknown one.
 */
const draftOf = (user: User, code: unknown) => draftsOf(user).find((draft) => draft.code === code) ?? fail('草稿不存在或已发布')

function draftRow(draft: StoredContent): DraftRow {
  // `doneDate` loses its seconds below: "2025-03-08 14:30:00" becomes "2025-03-08 14:30".
  const { code, memberList, startDate, endDate, doneDate } = draft
  return {
    ...recordOf(draft),
    code,
    memberList,
    doneDate: doneDate.slice(0, 16),
    startDateMsg: wordedTime(startDate),
    endDateMsg: wordedTime(endDate),
  }
}

const detail = ({ code, memberList, startDate, endDate, scope }: StoredContent): LogDetail => ({
  code,
  type: 1,
  memberList,
  startDate,
  endDate,
  visibility: scopeReply(scope),
})

export default service({
  'POST /teamwork/tk/node/content/page': ({ body, user }: Call<ContentLogQuery>): PageOfRows<ContentLogRow> => {
    // Scope 3 narrows the list to the user's own logs; any other scope leaves the choice to
    // `maySee`.
    const seen = nodeContents.filter(
      (log) => !log.isDraft && !log.subjectCode && (body.scope === 3 ? log.authorCode === user.opCode : maySee(log, user)),
    )
    // Rows are built before the search because it also covers the project and node titles, which
    // are read from the row.
    const rows = newest(seen).map((log) => logRow(log, user))
    return pageOf(
      rows.filter(({ content, memberList, projectTitle, nodeTitle }) =>
        holds(body.search, content!.describe, content!.place, projectTitle, nodeTitle, ...memberList!.map(({ name }) => name)),
      ),
      body,
      10,
    )
  },

  'GET /teamwork/tk/user/content/detail/get': ({ query, user }): LogDetail => {
    const log = seenContent(user, query.code)
    // The record is nested under `content` here, whereas the draft detail spreads it into the top
    // level.
    return { ...detail(log), content: recordOf(log) }
  },

  'GET /teamwork/tk/content/visibility/get': ({ query, user }) => scopeReply(seenContent(user, query.code).scope),
  'GET /teamwork/tk/user/last/visibility/get': ({ user }) => {
    const scope = lastScopeOf(user)
    return scope ? scopeReply(scope) : null
  },

  'POST /teamwork/tk/user/draft/page': ({ body, user }: Call<{ search: string; pageNo: number; pageSize: number }>): PageOfRows<DraftRow> =>
    pageOf(
      newest(draftsOf(user))
        .map(draftRow)
        .filter(({ describe, place, memberList }) => holds(body.search, describe, place, ...memberList!.map(({ name }) => name))),
      body,
      10,
    ),

  'GET /teamwork/tk/user/draft/detail': ({ query, user }): LogDetail => {
    const draft = draftOf(user, query.code)
    return { ...detail(draft), ...recordOf(draft) }
  },

  'POST /teamwork/tk/user/draft/create': ({ body, user }: Call<Draft>) => void (storeContent(body, user).isDraft = true),
  'POST /teamwork/tk/user/draft/modify': ({ body, user }: Call<Draft>) => void storeContent(body, user, draftOf(user, body.code)),

  'POST /teamwork/tk/user/draft/release': ({ body, user }: Call<NodeContent>) => {
    // The draft is looked up first, so an unknown code stops the release before a node or log
    // changes.
    const draft = draftOf(user, body.code)
    const node = body.nodeCode ? changeableNode(user, body.nodeCode) : undefined
    if (node && body.status === completedNode) node.isCompleted = true
    // The published log gets a new code.
    const log = storeContent({ ...body, code: undefined }, user)
    // The log is dated at its release, and the schedule codes come from the stored draft, not from
    // the request.
    Object.assign(log, { doneDate: now(), scheduleCodes: draft.scheduleCodes })
    remove(nodeContents, (content) => content === draft)
    return log.code
  },

  'POST /teamwork/tk/user/draft/del': ({ body, user }: Call<{ code: string }>) => {
    // This lookup limits deletion to the user's own drafts.
    const draft = draftOf(user, body.code)
    remove(nodeContents, (content) => content === draft)
  },
})
