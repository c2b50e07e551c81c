import { type DimensionFormData, getSupervisionDetailByDate, listSupervisionRecords, type SupervisionRecord } from '@/common/api/supervision'
import { getUserInfo } from '@/common/utils/auth'
import { useNewRecords } from '@/mixins/useNewRecords'
import { holdsAnswers } from './holdsAnswers'
import { firstSet, flatten, isRecord, listOf, type Members, textOf } from './storedText'

const codeOf = (dimension: Members) => textOf(firstSet(dimension, ['dimensionCode', 'code', 'id']))

/** What a visit holds of some dimensions, or of all. */
async function answersIn(itemCode: string, batchCode: string, codes?: string[]): Promise<unknown[]> {
  const { data } = await getSupervisionDetailByDate({ itemCode, batchCode })
  const dimensions = listOf<Members>(data?.dimensionDetails).filter(isRecord)
  return flatten(dimensions.filter((dimension) => !codes || codes.includes(codeOf(dimension))).map(({ formItemResults }) => listOf(formItemResults)))
}

/** For the look-up after a lost answer: the visits that this inspector has begun since the page opened, and what they hold. */
export function useVisitLookUp(question: { itemCode: string, cycleCode?: string }) {
  const newVisits = useNewRecords(async () => {
    const visits = question.itemCode ? (await listSupervisionRecords(question)).data : []
    const name = getUserInfo()?.name
    return listOf<SupervisionRecord>(visits).filter(({ operNameList }) => listOf(operNameList).includes(name))
  }, ({ batchCode }) => batchCode)

  const holds = async (batchCode: string, sent: DimensionFormData) => holdsAnswers(await answersIn(question.itemCode, batchCode, [sent.dimensionCode]), [sent])

  return {
    /** Whether a visit holds this dimension as it was sent. */
    holds,
    /** The visit that was begun with this dimension. */
    async findBegun(sent: DimensionFormData): Promise<string | undefined> {
      for (const { batchCode } of await newVisits()) if (await holds(batchCode, sent)) return batchCode
    },
    /** The visit that holds all of this, and nothing else. */
    async findWhole(sent: DimensionFormData[]): Promise<string | undefined> {
      for (const { batchCode } of await newVisits()) if (holdsAnswers(await answersIn(question.itemCode, batchCode), sent)) return batchCode
    },
  }
}
