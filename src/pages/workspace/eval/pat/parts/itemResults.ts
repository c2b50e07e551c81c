/*
 * Leads from a check item to its results or to the form for a new one, within one project that is
 * fixed when `itemResults` is called. Both ways first put the item's description into
 * `evalAssignDataItemDesc` and then navigate, with the remaining values as page parameters. The
 * form also gets the item's name, code and score limit through `evalCurrentAddCheckItemInfo`.
 */
import type { EvalPointItemNode } from '@/common/api/evalResults'
import { canGoOn } from '@/common/utils/canGoOn'
import { evalAssignDataItemDesc, evalCurrentAddCheckItemInfo } from '@/features/inspection/flowKeys'
import { pickOne } from '@/components/multiple-picker/pick'
import { navigateTo } from '@/runtime'

export interface FindingProject {
  assignCode: string
  communityId: string
  communityName?: string
}

/** Returns functions that open the results of a check item, and the form for a new result. */
export function itemResults({ assignCode, communityId, communityName }: FindingProject) {
  // A missing code or name becomes an empty string.
  const named = ({ assignDataCode = '', assignDataName = '' }: EvalPointItemNode) => ({ assignDataCode, assignDataName })

  function open(item: EvalPointItemNode, dataType = item.dataType) {
    const { assignDataCode, assignDataName: title } = named(item)
    evalAssignDataItemDesc.put(item.assignDataDesc)
    return navigateTo('/pages/workspace/eval/pat/checkItemDetail', {
      code: assignCode,
      id: communityId,
      name: communityName,
      assignDataCode,
      title,
      dataType,
      scorelimit: item.score ?? undefined,
    })
  }

  /** Opens the form for a new result. If there are several items, the user chooses one first. */
  async function add(items: EvalPointItemNode[], dataType?: number | string) {
    // `canGoOn` gets the message if the list is empty, otherwise `false`.
    if (!canGoOn(!items.length && '暂无检查项目，无法添加')) return
    const code =
      items.length === 1
        ? items[0].assignDataCode
        : await pickOne({ title: '选择查验项目', columns: items, labelKey: { label: 'assignDataName', value: 'assignDataCode' } })
    // A code that matches no item ends the function here, before anything is stored or opened.
    const item = items.find(({ assignDataCode }) => assignDataCode === code)
    if (!item) return
    // A score of "5" becomes the number 5, while 0 or a missing score becomes `undefined`, meaning
    // no limit is passed. `open` differs: its `??` lets 0 through.
    evalCurrentAddCheckItemInfo.put({ ...named(item), communityName, scoreLimit: item.score ? Number(item.score) : undefined })
    evalAssignDataItemDesc.put(item.assignDataDesc)
    await navigateTo('/pages/workspace/eval/pat/patEdit', {
      type: 'add',
      code: assignCode,
      id: communityId,
      dataType: dataType ?? item.dataType,
    })
  }

  return { open, add }
}
