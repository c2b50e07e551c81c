import type { SupervisionItem, SupervisionItemQuery, SupervisionRecord } from '@/common/api/supervision'
import { supervisedItems } from '../../records/supervision/items'
import { supervisionVisits } from '../../records/supervision/visits'
import { type Call, service } from '../../service'

export default service({
  'POST /eval/supervision/item/list': ({ body }: Call<SupervisionItemQuery>): { itemList: SupervisionItem[] } => ({
    itemList: supervisedItems
      .filter((item) => item.projectCode === body.projectCode && item.parentCode === body.parentCode && item.cycleCode === body.cycleCode)
      .map(({ code, title, categoryCode, formCode }) => ({ code, title, categoryCode, formCode })),
  }),

  'POST /eval/supervision/records': ({ body }): SupervisionRecord[] => supervisionVisits
    .filter(({ itemCode, cycleCode }) => itemCode === body.itemCode && cycleCode === (body.cycleCode ?? ''))
    .map(({ batchCode, time, operName }) => ({ date: time.slice(0, 10), batchCode, operNameList: [operName] })),
})
