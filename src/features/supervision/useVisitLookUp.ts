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

/** What a visit holds, an entry for each of its dimensions. */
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

/** Those of this inspector. */
async function listOwn(question: Visited): Promise<SupervisionRecord[]> {
  const visits = question.itemCode ? (await listSupervisionRecords(question)).data : []
  const name = getUserInfo()?.name
  return listOf<SupervisionRecord>(visits).filter(({ operNameList }) => listOf(operNameList).includes(name))
}
const codeOf = ({ batchCode }: SupervisionRecord) => batchCode

/** For the look-up after a lost answer: the visits that this inspector has begun since the page opened, and what they hold. */
export function useVisitLookUp(question: Visited) {
  const newVisits = useNewRecords(() => listOwn(question), codeOf)

  async function read(batchCode: string) {
    const stored = await dimensionsIn(question.itemCode, batchCode)
    return {
      batchCode,
      /** Whether it holds this dimension as it was sent. */
      holds(sent: DimensionFormData): boolean {
        const own = stored.find(({ dimensionCode }) => dimensionCode === sent.dimensionCode)
        return own !== undefined && holdsAnswers(own.answers, [sent])
      },
    }
  }

  return {
    /** A visit, as the server holds it now. */
    read,
    /** The one that was begun with this dimension. */
    async findBegun(sent: DimensionFormData, attempt: Begun) {
      for (const { batchCode } of await newVisits(attempt)) {
        const visit = await read(batchCode)
        if (visit.holds(sent)) return visit
      }
    },
  }
}

/** The same for visits whose form goes out at once: `write` gives what is sent of it. */
export function useWholeVisitLookUp<Sent>(question: Visited, write: (sent: Sent) => Promise<DimensionFormData[]>) {
  const read = async ({ batchCode }: SupervisionRecord) =>
    flatten((await dimensionsIn(question.itemCode, batchCode)).map(({ answers }) => answers))
  return {
    find: useAnswersLookUp({ list: () => listOwn(question), codeOf, read, write, isSame: holdsAnswers }),
    /** Whether a visit holds all of this, and nothing else. */
    holds: async (visit: SupervisionRecord, sent: Sent): Promise<boolean> => holdsAnswers(await read(visit), await write(sent)),
  }
}
