import dayjs from 'dayjs'
import { addStageNode, changeStageNode, deleteStageNode, listNodeTemplates, type StageNode, type StageSection } from '@/common/api/processes'
import { $authFunc } from '@/common/apps/rights'
import { chooseDays } from '@/components/days-picker/chooseDays'
import { useLoadAndOpen } from '@/mixins/useLoadAndOpen'
import { chooseAction, openPopup, withBusy } from '@/runtime'
import { changeOf, nodesOf, nodeStates, sectionsOf } from './nodeRules'
import type { Process } from './useProcess'

const texts = {
  remark: { title: '修改节点描述', placeholder: '请输入节点描述' },
  nodeDescribe: { title: '修改节点记录', placeholder: '请输入节点记录' },
}

/** What can be changed at the nodes of a project. */
export function useNodeEdits({ projectCode, tree, treeNow, nodeNow, changeTree }: Process) {
  const changeNode = (node: StageNode, fields: Partial<StageNode>) => changeTree({
    send: fields,
    call: async (sent) => changeStageNode(changeOf(projectCode, { ...await nodeNow(node), ...sent })),
  })

  async function handleSelectStatus(node: StageNode) {
    const chosen = nodeStates[await chooseAction(nodeStates.map(({ text }) => text), { cancelText: '取消' })]
    if (chosen && chosen.status !== node.status) await changeNode(node, { status: chosen.status })
  }

  async function handleSelectDates(node: StageNode) {
    const days = await chooseDays([node.startDate, node.finishDate], dayjs().subtract(1, 'year').format('YYYY-MM-DD'))
    if (days) await changeNode(node, { startDate: days[0], finishDate: days[1] })
  }

  const handleShowEditModal = (node: StageNode, field: keyof typeof texts) => openPopup(() => import('./node-text.vue'), {
    ...texts[field],
    present: node[field] ?? '',
    save: (text: string) => changeNode(node, { [field]: text }),
  }, undefined)

  const openNewNode = useLoadAndOpen(
    (section: StageSection) => withBusy('', () => listNodeTemplates({ processId: tree.value?.processId, parentId: section.nodeId })),
    ({ data }, section) => openPopup(() => import('./add-node.vue'), {
      templates: [...data ?? [], { name: '自定义', id: -1 }],
      save: (name: string, templateNodeId: number) => handleAddNewNode(section, name, templateNodeId),
    }, undefined),
  )

  function handleAddNewNode({ nodeId, childNodes }: StageSection, name: string, templateNodeId: number) {
    const known = (childNodes ?? []).map(({ code }) => code)
    const last = known[known.length - 1]
    return changeTree({
      send: { name, projectCode, parentNodeId: nodeId, templateNodeId, ...(last && { preStageCode: last }) },
      call: addStageNode,
      async creates() {
        const section = sectionsOf(await treeNow()).find((other) => other.nodeId === nodeId)
        return !!section?.childNodes?.some(({ code, nodeTitle }) => nodeTitle === name && !known.includes(code))
      },
      done: '添加成功',
    })
  }

  function showDeleteNode(node: StageNode) {
    if (!$authFunc('process', 'delete')) return
    void openPopup(() => import('./delete-node.vue'), {
      title: node.nodeTitle,
      remove: () => changeTree({
        send: node.code,
        call: deleteStageNode,
        creates: async (code) => !nodesOf(await treeNow()).some((other) => other.code === code),
        done: '删除成功',
      }),
    }, undefined)
  }

  return {
    handleSelectStatus,
    handleSelectDates,
    handleShowEditModal,
    showDeleteNode,
    queryNodeTemplate: (section: StageSection) => void ($authFunc('process', 'add') && openNewNode(section)),
  }
}
