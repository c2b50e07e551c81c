import { listSupervisionRecords, type SupervisionRecord } from '@/common/api/supervision'
import { getUserInfo } from '@/common/utils/auth'
import { listOf } from './storedText'

/**
 * Where the answer to a submit got lost, this tells whether it has arrived: gives the codes of the visits that this
 * inspector has begun since the page opened. In doubt there are none: a visit that stands there twice does less harm than
 * a lost one.
 */
export function useNewVisits(question: { itemCode: string, cycleCode?: string }): () => Promise<string[]> {
  async function ownVisits(): Promise<string[]> {
    const { data } = await listSupervisionRecords(question)
    const name = getUserInfo()?.name
    return listOf<SupervisionRecord>(data).filter(({ operNameList }) => listOf(operNameList).includes(name)).map(({ batchCode }) => batchCode)
  }

  const atFirst = question.itemCode ? ownVisits().catch(() => undefined) : undefined
  return async () => {
    const before = await atFirst
    return before ? (await ownVisits()).filter((code) => !before.includes(code)) : []
  }
}
