import { listSupervisionRecords, type SupervisionRecord } from '@/common/api/supervision'
import { getUserInfo } from '@/common/utils/auth'
import { useNewRecords } from '@/mixins/useNewRecords'
import { listOf } from './storedText'

/** The visits that this inspector has begun since the page opened. */
export const useNewVisits = (question: { itemCode: string, cycleCode?: string }) => useNewRecords(async () => {
  const visits = question.itemCode ? (await listSupervisionRecords(question)).data : []
  const name = getUserInfo()?.name
  return listOf<SupervisionRecord>(visits).filter(({ operNameList }) => listOf(operNameList).includes(name))
}, ({ batchCode }) => batchCode)
