/*
 * Manages the contents that people record at the nodes of a project, and work logs that belong to
 * no node. Reading depends on whether the user may see the content, while changing also requires
 * rights at its node or, without a node, being the author. Each changing call makes these checks
 * before it touches the records. Saving a content can complete its node in the same step.
 */
import type { NodeContent, NodeContentDetail, NodeContentList } from '@/common/api/nodeContents'
import { completedNode } from '@/common/api/teamworkCodes'
import { remove } from '../../collection'
import { communityById } from '../../records/communities/communities'
import {
  contentsOf,
  maySee,
  nodeContents,
  recordOf,
  scopeReply,
  seenContent,
  type StoredContent,
  storeContent,
} from '../../records/teamwork/nodeContents'
import { schedulesOf } from '../../records/teamwork/logRows'
import { changeableNode, mayChange, nodeByCode } from '../../records/teamwork/projects'
import { fail, service, type Call } from '../../service'

/**
 * Needs only the user of the call. The flag tells the client whether to offer changes and doesn't
 * replace the checks in the changing calls.
 */
function nodeDetail({ user }: Pick<Call, 'user'>, nodeCode: unknown): NodeContentDetail {
  const { project, node } = nodeByCode(nodeCode)
  return {
    nodeCode: node.code,
    nodeTitle: node.title,
    desc: node.desc,
    communityName: communityById(project.communityId).name,
    modifyAuthFlag: mayChange(project, user, node),
  }
}

/**
 * Returns a content. Fails if the user may not see or change the content. At a node, the people of the project may change contents,
 * unless the node is locked. Without a node, only the author may.
 */
function changeableContent({ user, body }: Call<{ code?: string }>): StoredContent {
  const content = seenContent(user, body.code)
  if (content.nodeCode) changeableNode(user, content.nodeCode)
  else if (content.authorCode !== user.opCode) fail('只有作者可以修改该日志')
  return content
}

export default service({
  'GET /teamwork/tk/node/detail/get': (call) => nodeDetail(call, call.query.nodeCode),

  'GET /teamwork/tk/content/get': (call): NodeContentDetail => {
    // Fails for a content the user may not see, before any detail of the node is gathered.
    const content = seenContent(call.user, call.query.contentCode)
    const { code, startDate, endDate, memberList, scope, nodeCode } = content
    // What was recorded is read according to the type of the node, so the node is looked up here
    // as well.
    return {
      ...nodeDetail(call, nodeCode),
      code,
      startDate,
      endDate,
      memberList,
      visibility: scopeReply(scope),
      content: recordOf(content, nodeByCode(nodeCode).node.type),
    }
  },

  'GET /teamwork/tk/node/content/list': ({ query, user }): NodeContentList => {
    const { project, node } = nodeByCode(query.nodeCode)
    // The status and the flag describe the node, but the contents are filtered one by one. Two
    // people can therefore get lists of different length for the same node.
    return {
      status: node.isCompleted ? completedNode : 1,
      nodeTitle: node.title,
      modifyAuthFlag: mayChange(project, user, node),
      nodeContentList: contentsOf(node.code)
        .filter((content) => maySee(content, user))
        .map((content) => {
          const { code, memberList, startDate, endDate, authorName: doneUserName } = content
          // Cuts the seconds: 16 characters reach up to the minutes.
          const doneDate = content.doneDate.slice(0, 16)
          return {
            code,
            type: node.type,
            memberList,
            startDate,
            endDate,
            doneUserName,
            doneDate,
            scheduleList: schedulesOf(content, user),
            content: recordOf(content, node.type),
          }
        }),
    }
  },

  'POST /teamwork/tk/node/content/create': (call: Call<NodeContent>) => {
    // A work log needs no node.
    const node = call.body.nodeCode ? changeableNode(call.user, call.body.nodeCode) : undefined
    // Saving can only complete a node. Another status leaves a completed node as it is, and
    // reopening it takes the separate status call.
    if (node && call.body.status === completedNode) node.isCompleted = true
    return storeContent(call.body, call.user).code
  },

  'POST /teamwork/tk/node/content/modify': (call: Call<NodeContent>) => {
    // Checks the right to change the content where it is now. The right at the target node is
    // checked separately below, so moving a content takes both.
    const content = changeableContent(call)
    // A log may be moved to a node, or to another node.
    const nodeCode = call.body.nodeCode ?? content.nodeCode
    // Without a node in the body, this is the node the content already has. A log that has none
    // and gets none skips the check.
    const node = nodeCode ? changeableNode(call.user, nodeCode) : undefined
    if (node && call.body.status === completedNode) node.isCompleted = true
    // Set only after both checks have passed, so a refused move leaves the content where it was.
    content.nodeCode = nodeCode
    // The existing content is passed as the third argument, which is the difference from the
    // create call.
    return storeContent(call.body, call.user, content).code
  },

  'POST /teamwork/tk/node/content/del': (call: Call<{ code: string; type?: 1 | 2 }>) => {
    const content = changeableContent(call)
    // Type 1 keeps the content as a draft and takes it off its node. From then on only its author
    // may change it, as it no longer has a node. Other types delete it.
    if (call.body.type === 1) Object.assign(content, { isDraft: true, nodeCode: undefined })
    else remove(nodeContents, (other) => other === content)
  },

  'POST /teamwork/tk/node/desc/modify': (call: Call<{ nodeCode: string; desc: string }>) =>
    void (changeableNode(call.user, call.body.nodeCode).desc = call.body.desc),
  'POST /teamwork/tk/node/status/modify': (call: Call<{ nodeCode: string; status: number }>) =>
    void (changeableNode(call.user, call.body.nodeCode).isCompleted = call.body.status === completedNode),
})
