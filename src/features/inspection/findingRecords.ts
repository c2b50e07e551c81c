import { randomId } from '@/device/randomId'
import { alterRecord, putRecord, type RecordList } from './listedRecords'
import { type RowTransaction, changeRows, readRows } from './localStore'
import { type EvalWaitHandleRecord, findings, type FindingsRow } from './localTables'
import { whileIdle } from './uploadQueue'

/** Key of a check item's findings, in a project and community. */
interface FindingItem {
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

/** Reads the findings that wait for their upload, one row for each check item. */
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

/** Removes findings from this phone, unless an upload is running; see `whileIdle`. */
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

/** Changes one finding, or removes it if `alter` returns undefined. `also` writes further rows in the same transaction. */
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
