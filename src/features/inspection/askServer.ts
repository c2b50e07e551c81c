import {
  type EvalFinding, type EvalLayerResult, type EvalResultRecord, getPointItemTree, listPointItemResults, listWaitHandleRecords,
} from '@/common/api/evalResults'
import { getUserInfo } from '@/common/utils/auth'
import { silentRequestConfig } from '@/common/utils/request'
import { findArrived, type StoredTraits, traitsOfFinding, traitsOfPending, traitsOfResult, traitsOfSent } from './arrival'
import { itemOf } from './liftCopy'
import { readRows } from './localStore'
import { type SendingNote, sentRecords } from './localTables'

// Has it arrived? All of these give the code under which the server has a record, and reject when the server can't be asked.

const userName = () => getUserInfo()?.name ?? ''

/** Results that other records of this phone stand for. */
async function takenByOthers(uid: string): Promise<(code: string) => boolean> {
  const others = (await readRows(sentRecords, {}).catch(() => [])).filter((sent) => sent.uid !== uid).map(({ code }) => code)
  return (code) => others.includes(code)
}

async function storedResults({ assignCode, assignDataCode, pointCode }: EvalLayerResult, communityId: string): Promise<EvalResultRecord[]> {
  const found: EvalResultRecord[] = []
  const query = { assignCode, assignDataCode, communityId, ...(pointCode && { pointCode }), pageSize: 100 }
  for (let pageNo = 1, pages = 1; pageNo <= pages; pageNo++) {
    const { data } = await listPointItemResults({ ...query, pageNo }, silentRequestConfig)
    found.push(...(data?.data ?? []))
    pages = data?.totalPage ?? 0
  }
  return found
}

export async function askForResult({ at, body }: SendingNote<EvalLayerResult>, communityId: string, isTaken: (code: string) => boolean): Promise<string | undefined> {
  const stored = (await storedResults(body, communityId)).map((result) => traitsOfResult(result, result.code))
  return findArrived(traitsOfSent(body), stored, { at, name: userName(), isTaken })?.code
}

/** For a record that waits on this phone. */
export const askForWaitingResult = async (note: SendingNote<EvalLayerResult>, communityId: string, uid: string): Promise<string | undefined> =>
  askForResult(note, communityId, await takenByOthers(uid))

/** The item of a lift as the server has it. */
export async function storedLiftItem(lift: { assignCode: string; pointCode: string }, topAssignDataCode: string, code: string) {
  const { data } = await getPointItemTree({ ...lift, topAssignDataCode }, silentRequestConfig)
  return itemOf(data ?? [], code)
}

/** A lift has one result of an item, which stands for no other record. */
export async function askForLiftResult({ at, body }: SendingNote<EvalLayerResult>, topAssignDataCode: string): Promise<string | undefined> {
  const { assignCode, pointCode, assignDataCode } = body
  const item = await storedLiftItem({ assignCode, pointCode: pointCode! }, topAssignDataCode, assignDataCode)
  const stored = item?.check && item.handleCode ? [traitsOfResult(item, item.handleCode)] : []
  return findArrived(traitsOfSent(body), stored, { at, name: userName(), isTaken: () => false })?.code
}

/** Also among those that somebody has put in order already. */
export async function askForFinding({ at, body }: SendingNote<EvalFinding>, uid: string): Promise<string | undefined> {
  const { assignCode, communityId, assignDataCode } = body
  const stored: StoredTraits[] = []
  for (const waitHandle of [false, true]) {
    const { data } = await listWaitHandleRecords({ waitHandle, assignCode, communityId }, silentRequestConfig)
    stored.push(...(data?.find((group) => group.assignDataCode === assignDataCode)?.dataLst ?? []).map(traitsOfPending))
  }
  return findArrived(traitsOfFinding(body), stored, { at, name: userName(), isTaken: await takenByOthers(uid) })?.code
}
