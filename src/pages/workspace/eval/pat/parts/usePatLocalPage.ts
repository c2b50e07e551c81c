/*
 * Lists the findings of a project that are stored on this phone, and deletes or uploads the ticked
 * ones. Both actions stop at once if `uploadProgress` shows a running upload, and both ask for
 * consent before they change anything. Afterwards they clear the ticks and then reload the list.
 */
import { canGoOn } from '@/common/utils/canGoOn'
import { isGoodNetwork, networkType } from '@/device/network'
import { findingsOfProject } from '@/features/inspection/askServer'
import { listFindings, removeFindings } from '@/features/inspection/findingRecords'
import { uploadFindings } from '@/features/inspection/findingUploads'
import type { EvalWaitHandleRecord } from '@/features/inspection/localTables'
import { questionWithAuthors } from '@/features/inspection/team'
import { agreesToUpload, uploadProgress } from '@/features/inspection/uploadQueue'
import { ask, toast } from '@/runtime'
import { readHere } from './readHere'
import { deletion, useFindingList } from './useFindingList'

/** Findings that wait on this phone. */
export function usePatLocalPage(project: { assignCode: string; communityId: string }) {
  const { reload, ...shown } = useFindingList(() => readHere(listFindings(project)))
  const { ticks } = shown

  async function remove() {
    if (uploadProgress.value) return
    const content = questionWithAuthors(
      ticks.ticked.value.map(({ finding }) => finding.recordedBy),
      deletion.content,
    )
    if ((await ask({ ...deletion, content })) !== 'confirm') return
    let failed = false
    let emptied = false
    // Rows of the same check item share one group object, so the set holds each group once. Three
    // ticked rows from two check items lead to two calls of `removeFindings`.
    for (const group of new Set(ticks.ticked.value.map((row) => row.group))) {
      const codes = ticks.ticked.value.filter((row) => row.group === group).map(({ finding }) => finding.code)
      // Removes nothing if an upload has begun while the question was open.
      if (!(await removeFindings({ ...project, assignDataCode: group.assignDataCode }, codes).catch(() => false))) failed = true
      else if (codes.length === group.dataLst.length) emptied = true
    }
    // A failure outweighs successes: if one of three groups fails, only the failure message
    // appears, although the other two are gone.
    if (failed) void toast('删除失败')
    else if (emptied) void toast('删除成功')
    ticks.clear()
    await reload()
  }

  async function go() {
    if (uploadProgress.value) return
    const isGood = isGoodNetwork({ networkType: await networkType() })
    // Taken once, before the question and the upload, so the total in the final message matches
    // what was sent.
    const chosen = ticks.ticked.value.map(({ finding }) => finding as EvalWaitHandleRecord)
    // If the network is poor and nothing is ticked, the network message wins, because `||` takes
    // the first text.
    if (!canGoOn((!isGood && '请等待联网后进行上传同步') || (!chosen.length && '请先选择上传的内容'))) return
    if (!(await agreesToUpload(chosen, findingsOfProject()))) return
    const count = await uploadFindings(chosen)
    // Without a result, the ticks and the list stay as they are, and the user can try again.
    if (!count) return
    void toast(`共上传${chosen.length}条数据,成功${count.succeeded}条,失败${count.failed}条`, { duration: 3000 })
    ticks.clear()
    await reload()
  }

  return { ...shown, remove, go }
}
