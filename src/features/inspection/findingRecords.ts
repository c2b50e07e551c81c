import { randomId } from '@/device/randomId'
import { alterRecord, putRecord, type RecordList } from './listedRecords'
import { type RowTransaction, changeRows, readRows } from './localStore'
import { type EvalWaitHandleRecord, findings, type FindingsRow } from './localTables'
import { whileIdle } from './uploadQueue'

/** The findings of a check item, in a project and community. */
export interface FindingItem {
  assignCode: string
  communityId: string
  assignDataCode: string
}

const keyOf = ({ assignCode, communityId, assignDataCode }: FindingItem) => ({
  assignCode,
  communityId: String(communityId),
  assignDataCode,
})
const list: RecordList<FindingsRow, EvalWaitHandleRecord> = { table: findings, id: 'code' }

/** Those that wait, by check item. */
export const listFindings = ({ assignCode, communityId }: Omit<FindingItem, 'assignDataCode'>): Promise<FindingsRow[]> =>
  readRows(findings, { assignCode, communityId: String(communityId) })

export const saveFinding = (finding: Omit<EvalWaitHandleRecord, 'code'>, assignDataName = ''): Promise<void> =>
  changeRows(async (rows) => {
    const row = await rows.find(findings, keyOf(finding))
    const code = finding.assignDataCode + (row ? randomId() : '0')
    putRecord(
      rows,
      list,
      { ...keyOf(finding), dataLst: [], ...row, assignDataName: assignDataName || row?.assignDataName || '' },
      { ...finding, code },
    )
  })

/** See `whileIdle`. */
export const removeFindings = (item: FindingItem, codes: string[]): Promise<boolean> =>
  whileIdle(() =>
    changeRows(async (rows) => {
      const row = await rows.find(findings, keyOf(item))
      if (!row) return
      const dataLst = row.dataLst.filter(({ code }) => !codes.includes(code))
      if (dataLst.length) rows.put(findings, { ...row, dataLst })
      else rows.remove(findings, row)
    }),
  )

export async function readFinding(item: FindingItem, code: string): Promise<EvalWaitHandleRecord | undefined> {
  const [row] = await readRows(findings, keyOf(item))
  return row?.dataLst.find((finding) => finding.code === code)
}

/** As `alterHouseResult` does. */
export const alterFinding = (
  item: FindingItem,
  code: string,
  alter: (finding: EvalWaitHandleRecord) => EvalWaitHandleRecord | undefined,
  also?: (rows: RowTransaction) => void,
): Promise<EvalWaitHandleRecord | undefined> =>
  changeRows(async (rows) => {
    const altered = await alterRecord(rows, list, keyOf(item), code, alter)
    if (altered) also?.(rows)
    return altered?.record
  })
