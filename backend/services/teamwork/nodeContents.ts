import type { NodeContent, NodeContentDetail, NodeContentList } from '@/common/api/nodeContents'
import { completedNode } from '@/common/api/teamworkCodes'
import { remove } from '../../collection'
import { communityById } from '../../records/communities/communities'
import { contentByCode, contentsOf, maySee, nodeContents, recordOf, scopeReply, storeContent } from '../../records/teamwork/nodeContents'
import { findNode, mayChange, nodeByCode } from '../../records/teamwork/projects'
import { fail, service, type Call } from '../../service'

type Asked = Pick<Call, 'user'>

/** The node, unless the user may not change it. */
function changeable({ user }: Asked, nodeCode: unknown) {
  const found = nodeByCode(nodeCode)
  if (!mayChange(found.project, user, found.node)) fail('您没有权限修改该节点')
  return found.node
}

function nodeDetail({ user }: Asked, nodeCode: unknown): NodeContentDetail {
  const { project, node } = nodeByCode(nodeCode)
  return {
    ...{ nodeCode: node.code, nodeTitle: node.title, desc: node.desc, communityName: communityById(project.communityId).name },
    modifyAuthFlag: mayChange(project, user, node),
  }
}

export default service({
  'GET /teamwork/tk/node/detail/get': (call) => nodeDetail(call, call.query.nodeCode),

  'GET /teamwork/tk/content/get': (call): NodeContentDetail => {
    const content = contentByCode(call.query.contentCode)
    const { code, startDate, endDate, memberList, scope, nodeCode } = content
    return {
      ...nodeDetail(call, nodeCode),
      ...{ code, startDate, endDate, memberList, visibility: scopeReply(scope), content: recordOf(content, nodeByCode(nodeCode).node.type) },
    }
  },

  'GET /teamwork/tk/node/content/list': ({ query, user }): NodeContentList => {
    const { project, node } = nodeByCode(query.nodeCode)
    return {
      ...{ status: node.isCompleted ? completedNode : 1, nodeTitle: node.title, modifyAuthFlag: mayChange(project, user, node) },
      nodeContentList: contentsOf(node.code)
        .filter((content) => maySee(content, user))
        .map((content) => {
          const { code, memberList, startDate, endDate, authorName: doneUserName, scheduleList } = content
          const doneDate = content.doneDate.slice(0, 16)
          return { code, type: node.type, memberList, startDate, endDate, doneUserName, doneDate, scheduleList, content: recordOf(content, node.type) }
        }),
    }
  },

  'POST /teamwork/tk/node/content/create': (call: Call<NodeContent>) => {
    const node = changeable(call, call.body.nodeCode)
    if (call.body.status === completedNode) node.isCompleted = true
    return storeContent(call.body, call.user).code
  },

  'POST /teamwork/tk/node/content/modify': (call: Call<NodeContent>) => {
    const content = contentByCode(call.body.code)
    const node = findNode(content.nodeCode) && changeable(call, content.nodeCode)
    if (node && call.body.status === completedNode) node.isCompleted = true
    return storeContent(call.body, call.user, content).code
  },

  'POST /teamwork/tk/node/content/del': (call: Call<{ code: string }>) => {
    const { code, nodeCode } = contentByCode(call.body.code)
    if (nodeCode) changeable(call, nodeCode)
    remove(nodeContents, (content) => content.code === code)
  },

  'POST /teamwork/tk/node/desc/modify': (call: Call<{ nodeCode: string; desc: string }>) => void (changeable(call, call.body.nodeCode).desc = call.body.desc),
  'POST /teamwork/tk/node/status/modify': (call: Call<{ nodeCode: string; status: number }>) =>
    void (changeable(call, call.body.nodeCode).isCompleted = call.body.status === completedNode),
})
