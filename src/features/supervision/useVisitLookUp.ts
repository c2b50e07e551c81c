import {
  type DimensionFormData,
  getSupervisionDetailByDate,
  listSupervisionRecords,
  type SupervisionRecord,
} from '@/common/api/supervision'
import { getUserInfo } from '@/common/utils/auth'
import type { Begun } from '@/mixins/saving/attempts'
import { useNewRecords } from '@/mixins/saving/useNewRecords'
import { holdsAnswers } from './holdsAnswers'
import { readDimension } from './sentRecords'
import { flatten, listOf, recordsIn } from './storedText'
import { useAnswersLookUp } from './useAnswersLookUp'

/** Loads the values of a visit, with an entry for each dimension. */
async function dimensionsIn(itemCode: string, batchCode: string) {
  const { data } = await getSupervisionDetailByDate({ itemCode, batchCode })
  return recordsIn(data?.dimensionDetails).map((dimension) => ({
    dimensionCode: readDimension(dimension).code,
    answers: listOf(dimension.formItemResults),
  }))
}

interface Visited {
  itemCode: string
  cycleCode?: string
}

/** Loads the visits of this inspector. */
async function listOwn(question: Visited): Promise<SupervisionRecord[]> {
  const visits = question.itemCode ? (await listSupervisionRecords(question)).data : []
  const name = getUserInfo()?.name
  return listOf<SupervisionRecord>(visits).filter(({ operNameList }) => listOf(operNameList).includes(name))
}
const codeOf = ({ batchCode }: SupervisionRecord) => batchCode

/**
 * Finds out after a lost response whether a visit was stored. `findBegun` searches the visits that this inspector has begun since the
 * page opened; `read` loads the values of a visit that is already known.
 */
export function useVisitLookUp(question: Visited) {
  const newVisits = useNewRecords(() => listOwn(question), codeOf)

  async function read(batchCode: string) {
    const stored = await dimensionsIn(question.itemCode, batchCode)
    return {
      batchCode,
      /** Tells whether the visit holds this dimension exactly as it was sent. */
      holds(sent: DimensionFormData): boolean {
        const own = stored.find(({ dimensionCode }) => dimensionCode === sent.dimensionCode)
        return own !== undefined && holdsAnswers(own.answers, [sent])
      },
    }
  }

  return {
    /** Loads the present values of a visit. */
    read,
    /** Returns the new visit that holds this dimension exactly as it was sent; undefined if there is none. */
    async findBegun(sent: DimensionFormData, attempt: Begun) {
      for (const { batchCode } of await newVisits(attempt)) {
        const visit = await read(batchCode)
        if (visit.holds(sent)) return visit
      }
    },
  }
}

/** Works like `useVisitLookUp`, for visits whose whole form is sent in one request. `write` returns the data that is sent. */
export function useWholeVisitLookUp<Sent>(question: Visited, write: (sent: Sent) => Promise<DimensionFormData[]>) {
  const read = async ({ batchCode }: SupervisionRecord) =>
    flatten((await dimensionsIn(question.itemCode, batchCode)).map(({ answers }) => answers))
  return {
    find: useAnswersLookUp({ list: () => listOwn(question), codeOf, read, write, isSame: holdsAnswers }),
    /** Tells whether a visit holds exactly this data. */
    holds: async (visit: SupervisionRecord, sent: Sent): Promise<boolean> => holdsAnswers(await read(visit), await write(sent)),
  }
}
