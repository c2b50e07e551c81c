import { useTemplateRef } from 'vue'
import type { EvalPointItemNode } from '@/common/api/evalResults'
import { evalAssignDataItemDesc, evalCurrentUnitCode, evalTopAssignDataCode, watermarkTexts } from '@/features/inspection/flowKeys'
import type { House } from '@/features/inspection/houseRecords'
import { useItemTree } from '@/features/inspection/useItemTree'
import { useRecord } from '@/mixins/loading/useRecord'
import { navigateTo, onPullDownRefresh, onReturn, pageQuery } from '@/runtime'

type ResultsPage =
  | '/pages/workspace/eval/pat/house/default/checkHouseDetail'
  | '/pages/workspace/eval/pat/house/offline/offlineHouseDetail'
  | '/pages/workspace/eval/pat/house/upload/uploadHouseDetail'

/**
 * Loads the check items of a house and lets the user walk down to the results of an item. The page marks the element around its items
 * with `ref="items"`.
 */
export function useHouseItems<Node extends EvalPointItemNode>(read: (house: House) => Promise<Node[] | null>, results: ResultsPage) {
  const { key: assignCode = '', code: pointCode = '', title = '检查项列表', communityId = '' } = pageQuery()
  const house: House = {
    assignCode,
    pointCode,
    unitCode: evalCurrentUnitCode.read() ?? '',
    topAssignDataCode: evalTopAssignDataCode.read() ?? '',
  }

  const { tree, shown, open, watermarkName } = useItemTree<Node>(useTemplateRef<HTMLElement>('items'))
  const { state, load } = useRecord(async () => ({ data: await read(house) }), { take: (nodes) => (tree.value = nodes ?? []) })
  onReturn(load)
  onPullDownRefresh(load)

  function choose(node: Node) {
    if (!node.leaf) return open(node)
    const { assignDataCode, assignDataName: name, assignDataDesc, dataType, score } = node
    evalAssignDataItemDesc.put(assignDataDesc)
    watermarkTexts.put({ itemName: watermarkName(node) })
    return navigateTo(results, { code: assignCode, id: communityId, assignDataCode, title: name, dataType, scorelimit: score || undefined })
  }

  return { house, communityId, title, tree, shown, state, load, choose }
}
