/*
 * Reads and saves the written summaries of an inspection, for a point, a whole project or a check
 * item. The handlers hand the fields of the request on as the key, so the codes sent with it
 * decide which summary is meant. Summaries are sent in one common shape, whether one has been
 * saved or not.
 */
import type { GatherDetail, ItemSummaryRow } from '@/common/api/evalSummaries'
import { itemsBelow } from '../../records/inspection/checkItems'
import { generatedSummary, type InspectionSummary, keepSummary, summaryOf } from '../../records/inspection/summaries'
import { service } from '../../service'

/**
 * `hasUpdate` tells whether a summary was saved. If not, the texts are empty and the request still
 * succeeds.
 */
const detail = (summary?: InspectionSummary): GatherDetail =>
  summary
    ? { gatherContent: summary.content, gatherUserName: summary.userName, gatherDoneTime: summary.doneTime, hasUpdate: true }
    : { gatherContent: '', gatherUserName: '', gatherDoneTime: '', hasUpdate: false }

/**
 * The update calls differ in where the finished mark comes from. For a point it is the text "true"
 * in the query, for a project it is taken from the body as sent, and for a check item it is set
 * each time.
 */
export default service({
  'GET /eval/assign/point/gathercontent/detail': ({ query }): GatherDetail => detail(summaryOf(query)),
  // This call changes the summary, though it is a GET.
  'GET /eval/assign/point/gathercontent/update': ({ query, user }) =>
    keepSummary(query, { content: query.content ?? '', isFinish: query.isFinish === 'true' }, user),

  'GET /eval/assign/gathercontent/detail': ({ query }): GatherDetail => detail(summaryOf(query)),
  'POST /eval/assign/gathercontent/update': ({ body, user }) => keepSummary(body, body as InspectionSummary, user),

  'GET /eval/assign/data/gathercontent/list': ({ query }): ItemSummaryRow[] =>
    itemsBelow({ assignCode: query.assignCode!, code: '' }).map(({ assignCode, code: assignDataCode, name: assignDataName }) => ({
      assignDataCode,
      assignDataName,
      hasUpdate: Boolean(summaryOf({ assignCode, assignDataCode })),
    })),
  'GET /eval/assign/data/gathercontent/detail': ({ query }): GatherDetail => detail(summaryOf(query)),
  'POST /eval/assign/data/gathercontent/update': ({ body, user }) => keepSummary(body, { content: body.content, isFinish: true }, user),
  'GET /eval/assign/data/gathercontent/system/get': ({ query }): string => generatedSummary(query),
})
