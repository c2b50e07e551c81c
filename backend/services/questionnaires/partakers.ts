/*
 * Lists the households that take part in a questionnaire, page by page. Each partaker becomes a
 * finished row first, and the filters then work on the texts of the row, so a search sees what the
 * list shows. The phones travel beside the row because the search uses `allPhones`, while the row
 * shows `ownerPhones`.
 */
import type { WjPartaker, WjPartakerSearch } from '@/common/api/questionnaires'
import type { PageWithTotal } from '@/common/utils/request'
import { allPhones, ownerNames, ownerPhones } from '../../records/communities/households'
import { partakersOf, type Partaker } from '../../records/questionnaires/partakers'
import { questionnaireByKey } from '../../records/questionnaires/projects'
import { fillStatusOf, fillTexts, resultChannels, resultsOf } from '../../records/questionnaires/results'
import { pageOf, service, type Call } from '../../service'

/**
 * Joins the codes of all results, but takes channels just from results with a status above 2, such
 * as the 3 that a recording stores. The set names a channel once, even if several results came
 * through it.
 */
function rowOf(partaker: Partaker): WjPartaker {
  const { id, household } = partaker
  const own = resultsOf(partaker)
  const voteStatus = fillStatusOf(own)
  return {
    id,
    partakerName: ownerNames(household),
    voteStatus,
    voteStatusMsg: fillTexts[voteStatus],
    totalHouseName: household.houseName,
    phoneNum: ownerPhones(household),
    totalVoteCode: own.map(({ voteCode }) => voteCode).join('、'),
    totalVoteChannel: [...new Set(own.filter(({ status }) => status > 2).map(({ channel }) => resultChannels[channel]))].join('、'),
  }
}

export default service({
  'POST /wj/partaker/page': ({ body }: Call<WjPartakerSearch>): PageWithTotal<WjPartaker> => {
    // An empty search keeps every row, since each text includes `''`.
    const search = (body.search ?? '').trim().toLowerCase()
    // `== null` lets both null and undefined mean "no status filter", while a status of 0 would
    // still filter.
    const found = partakersOf(questionnaireByKey(body.projectKey))
      .map((partaker) => ({ row: rowOf(partaker), phones: allPhones(partaker.household) }))
      .filter(({ row }) => body.voteStatus == null || row.voteStatus === body.voteStatus)
      .filter(({ row: { partakerName, totalHouseName, totalVoteCode }, phones }) =>
        [partakerName, totalHouseName, phones, totalVoteCode!].some((text) => text.toLowerCase().includes(search)),
      )
    const { data, totalCount: total } = pageOf(found, body)
    return { data: data.map(({ row }) => row), total }
  },
})
