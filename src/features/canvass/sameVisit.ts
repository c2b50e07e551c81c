import { same } from '@/mixins/saving/copy'

/** A visit as it is sent, or as the server tells of it; each kind of canvass has names of its own. */
interface NotedVisit {
  result: unknown
  remark?: string | null
  code?: string | null
  photos?: string[] | null
}

/** Whether the server has this visit, as far as it tells. It may keep codes in capitals, or give one where none was typed. */
export const isSameVisit = (kept: NotedVisit, sent: NotedVisit): boolean =>
  String(kept.result) === String(sent.result) &&
  (kept.remark ?? '') === (sent.remark ?? '') &&
  (kept.photos === undefined || same(kept.photos ?? [], sent.photos ?? [])) &&
  (!kept.code || !sent.code || String(kept.code).toUpperCase() === String(sent.code).toUpperCase())
