import {
  type DimensionFormData,
  getSupervisionDetailByDate,
  listSupervisionRecords,
  type SupervisionRecord,
} from '@/common/api/supervision'
import { getUserInfo } from '@/common/utils/auth'
import type { Begun } from '@/mixins/attempts'
import { useNewRecords } from '@/mixins/useNewRecords'
import { holdsAnswers } from './holdsAnswers'
import { readDimension } from './sentRecords'
import { flatten, listOf, recordsIn } from './storedText'

/** What a visit holds, an entry for each of its dimensions. */
async function dimensionsIn(itemCode: string, batchCode: string) {
  const { data } = await getSupervisionDetailByDate({ itemCode, batchCode })
  return recordsIn(data?.dimensionDetails).map((dimension) => ({
    dimensionCode: readDimension(dimension).code,
    answers: listOf(dimension.formItemResults),
  }))
}

/** For the look-up after a lost answer: the visits that this inspector has begun since the page opened, and what they hold. */
export function useVisitLookUp(question: { itemCode: string; cycleCode?: string }) {
  const newVisits = useNewRecords(
    async () => {
      const visits = question.itemCode ? (await listSupervisionRecords(question)).data : []
      const name = getUserInfo()?.name
      return listOf<SupervisionRecord>(visits).filter(({ operNameList }) => listOf(operNameList).includes(name))
    },
    ({ batchCode }) => batchCode,
  )

  async function holds(batchCode: string, sent: DimensionFormData): Promise<boolean> {
    const own = (await dimensionsIn(question.itemCode, batchCode)).find(({ dimensionCode }) => dimensionCode === sent.dimensionCode)
    return own !== undefined && holdsAnswers(own.answers, [sent])
  }

  return {
    /** Whether a visit holds this dimension as it was sent. */
    holds,
    /** The visit that was begun with this dimension. */
    async findBegun(sent: DimensionFormData, attempt: Begun): Promise<string | undefined> {
      for (const { batchCode } of await newVisits(attempt)) if (await holds(batchCode, sent)) return batchCode
    },
    /** The visit that holds all of this, and nothing else. */
    async findWhole(sent: DimensionFormData[], attempt: Begun): Promise<string | undefined> {
      for (const { batchCode } of await newVisits(attempt)) {
        const dimensions = await dimensionsIn(question.itemCode, batchCode)
        if (holdsAnswers(flatten(dimensions.map(({ answers }) => answers)), sent)) return batchCode
      }
    },
  }
}
