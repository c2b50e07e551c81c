/*
 * Changes the nodes in the tree of a project: their state, their dates, their texts, and which
 * nodes exist. Each function asks the user first and then sends through `changeTree`, which loads
 * the tree again afterwards. What the page shows may be old, so the checks and merges read the
 * tree anew with `treeNow`. Adding and deleting also say how to find out from the tree whether the
 * change has already taken effect.
 */
import dayjs from 'dayjs'
import {
  addStageNode,
  changeStageNode,
  deleteStageNode,
  listNodeTemplates,
  type NewStageNode,
  type StageNode,
  type StageSection,
} from '@/common/api/processes'
import { $authFunc } from '@/common/apps/rights'
import { chooseDays } from '@/components/days-picker/chooseDays'
import { createReopenedForm } from '@/mixins/saving/createReopenedForm'
import { createOwnWork } from '@/mixins/saving/ownWork'
import type { Renewal } from '@/mixins/saving/renewal'
import { unlessRefused } from '@/mixins/loading/unlessRefused'
import { useLoadAndOpen } from '@/mixins/loading/useLoadAndOpen'
import { useLookUp } from '@/mixins/saving/useLookUp'
import { chooseAction, openPopup } from '@/runtime'
import { changeOf, nodesOf, nodeStates, sectionsOf } from './nodeRules'
import type { Process } from './useProcess'

/**
 * The keys are also the names of the fields of a node: the key that selects the wording is the
 * field that gets read and saved.
 */
const texts = {
  remark: { title: '修改节点描述', placeholder: '请输入节点描述' },
  nodeDescribe: { title: '修改节点记录', placeholder: '请输入节点记录' },
}

/** Returns the functions that change the nodes of a project. */
export function useNodeEdits({ projectCode, tree, treeNow, changeTree }: Process) {
  // Asks the server instead of using `tree`, which holds the state of the last load. The result is
  // undefined if the node is no longer in the tree.
  const nodeNow = async (node: StageNode) => nodesOf(await treeNow()).find(({ code }) => code === node.code)

  /** Changes fields of a node. Nodes are sent as a whole, so all other fields take the server's present values. */
  const changeNode = (
    node: StageNode,
    fields: Partial<StageNode>,
    renew: Renewal<StageNode> = async (sent) => ({ ...sent, ...(await nodeNow(node)), ...fields }),
  ) =>
    changeTree({
      recordKey: node.code,
      send: { ...node, ...fields },
      renew,
      // Builds the request from `sent` and not from the `node` captured above, which would leave
      // out the changed fields and anything that `renew` has brought in.
      call: (sent) => changeStageNode(changeOf(projectCode, sent)),
    })

  // Sends nothing if the user picks the state that the node already has.
  async function handleSelectStatus(node: StageNode) {
    // An index outside the list, as after cancelling, gives undefined.
    const chosen =
      nodeStates[
        await chooseAction(
          nodeStates.map(({ text }) => text),
          { cancelText: '取消' },
        )
      ]
    if (chosen && chosen.status !== node.status) await changeNode(node, { status: chosen.status })
  }

  async function handleSelectDates(node: StageNode) {
    const days = await chooseDays([node.startDate, node.finishDate], dayjs().subtract(1, 'year').format('YYYY-MM-DD'))
    if (days) await changeNode(node, { startDate: days[0], finishDate: days[1] })
  }

  // Fetches the node before the popup opens, so that the user starts from the stored text and not
  // from the one on the page.
  const handleShowEditModal = useLoadAndOpen(
    (node: StageNode, _field: keyof typeof texts) => unlessRefused(() => nodeNow(node)),
    (stored, shown, field) => {
      // Falls back to the node on the page if loading gave none, for instance because the node is
      // gone from the tree.
      const node = stored ?? shown
      // Takes the same node whose text the popup presents, so that the user's own edits are
      // measured against what they saw. Both texts merge by lines.
      const own = createOwnWork(node, { mergeRules: { remark: 'lines', nodeDescribe: 'lines' } })
      return openPopup(
        () => import('./node-text.vue'),
        {
          ...texts[field],
          present: node[field] ?? '',
          // Passes its own `renew`, since the default of `changeNode` would put the user's text
          // over the server's, and a colleague's lines in the same field would be lost.
          save: (text: string) =>
            changeNode(
              node,
              { [field]: text },
              own.renew(() => nodeNow(node)),
            ),
        },
        undefined,
      )
    },
  )

  // The entry with the id -1 is appended to whatever the server returns, so there is something to
  // choose even without templates.
  const openNewNode = useLoadAndOpen(
    (section: StageSection) => listNodeTemplates({ processId: tree.value?.processId, parentId: section.nodeId }),
    ({ data }, section) =>
      openPopup(
        () => import('./add-node.vue'),
        {
          templates: [...(data ?? []), { name: '自定义', id: -1 }],
          save: addNodeTo(section),
        },
        undefined,
      ),
  )

  // Created once, outside `addNodeTo`, so that it outlives a single popup.
  const reopenedForm = createReopenedForm<NewStageNode, StageNode>(changeTree)

  // Prepares the form for a section and returns its save function. Runs when the popup opens, so
  // `last` is the last node of the section at that time; in an empty section `preStageCode` is
  // undefined.
  function addNodeTo({ nodeId, childNodes }: StageSection) {
    const last = childNodes?.[childNodes.length - 1]
    const nodesNow = async () => sectionsOf(await treeNow()).find((section) => section.nodeId === nodeId)?.childNodes ?? []
    // Tells nodes apart by their code and recognises the added one by its title, which must equal
    // the name that was sent.
    const findAdded = useLookUp(
      nodesNow,
      ({ code }) => code,
      ({ nodeTitle }, { name }: NewStageNode) => nodeTitle === name,
    )
    // Must come before `send`: it hands over the nodes that the section had at the start, against
    // which an added node can be told from an older one with the same title.
    reopenedForm.begin({ findOutcome: findAdded }, childNodes ?? [])
    return (name: string, templateNodeId: number) =>
      reopenedForm.send({
        send: { name, projectCode, parentNodeId: nodeId, templateNodeId, preStageCode: last?.code },
        call: addStageNode,
        done: '添加成功',
      })
  }

  // Without the right to delete, the popup doesn't open.
  function showDeleteNode(node: StageNode) {
    if (!$authFunc('process', 'delete')) return
    void openPopup(
      () => import('./delete-node.vue'),
      {
        title: node.nodeTitle,
        remove: () =>
          changeTree({
            send: node.code,
            call: deleteStageNode,
            // The deletion counts as done once no node of the fresh tree has this code.
            findOutcome: async (code) => !nodesOf(await treeNow()).some((other) => other.code === code),
            recordKey: `without ${node.code}`,
            done: '删除成功',
          }),
      },
      undefined,
    )
  }

  return {
    handleSelectStatus,
    handleSelectDates,
    handleShowEditModal,
    showDeleteNode,
    queryNodeTemplate: (section: StageSection) => void ($authFunc('process', 'add') && openNewNode(section)),
  }
}
