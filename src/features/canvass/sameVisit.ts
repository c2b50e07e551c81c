import { same } from '@/common/utils/copy'

/** Visit as sent, or as returned by the server. Each kind of canvass has names of its own for these fields. */
interface NotedVisit {
  result: unknown
  remark?: string | null
  code?: string | null
  photos?: string[] | null
}

/**
 * Returns whether a visit of the server is the sent one. Photos only count if the server returns them. The server may store codes in
 * capitals, or assign a code if the user typed none.
 */
export const isSameVisit = (kept: NotedVisit, sent: NotedVisit): boolean =>
  String(kept.result) === String(sent.result) &&
  (kept.remark ?? '') === (sent.remark ?? '') &&
  (kept.photos === undefined || same(kept.photos ?? [], sent.photos ?? [])) &&
  (!kept.code || !sent.code || String(kept.code).toUpperCase() === String(sent.code).toUpperCase())
