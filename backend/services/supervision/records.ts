import type { SupervisionRecord } from '@/common/api/supervision'
import { supervisionVisits } from '../../records/supervision/visits'
import { service } from '../../service'

export default service({
  'POST /eval/supervision/records': ({ body }): SupervisionRecord[] => supervisionVisits
    .filter(({ itemCode, cycleCode }) => itemCode === body.itemCode && cycleCode === (body.cycleCode ?? ''))
    .map(({ batchCode, time, operName }) => ({ date: time.slice(0, 10), batchCode, operNameList: [operName] })),
})
