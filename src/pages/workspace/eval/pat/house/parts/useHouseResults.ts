import type { EvalResultRecord } from '@/common/api/evalResults'
import { evalCurrentHouse, evalCurrentUnitCode, evalHousePatInfo, watermarkTexts } from '@/features/inspection/flowKeys'
import type { HouseItem, ListedHouseRecord } from '@/features/inspection/houseRecords'
import { navigateTo, pageQuery } from '@/runtime'

/** Returns the open house and the check item of this page. */
export function useHouseItem() {
  const { code: assignCode = '', id: communityId = '', assignDataCode = '' } = pageQuery()
  const house = evalCurrentHouse.read()
  const at: HouseItem = { assignCode, unitCode: evalCurrentUnitCode.read() ?? '', pointCode: house?.code ?? '', assignDataCode }
  return { at, communityId, house }
}

type FormPage = '/pages/workspace/eval/pat/house/default/housePatPage' | '/pages/workspace/eval/pat/house/offline/offlineHousePatPage'

/** Returns place, check item and title for a page that lists results, and a function that opens the form for a result. */
export function useHouseResults(form: FormPage) {
  const { title = '检查项详情', scorelimit } = pageQuery()
  const { at, communityId } = useHouseItem()
  const itemName = watermarkTexts.read()?.itemName || title

  /** Opens the form for a stored result. Without `result`: for a new result. */
  function edit(result?: EvalResultRecord | ListedHouseRecord) {
    evalHousePatInfo.put(result)
    watermarkTexts.put({ itemName })
    const { assignDataCode = at.assignDataCode } = result ?? {}
    return navigateTo(form, {
      type: result ? 'edit' : 'add',
      code: at.assignCode,
      id: communityId,
      assignDataName: title,
      assignDataCode,
      scorelimit,
    })
  }

  return { at, communityId, title, edit }
}
