import { computed } from 'vue'
import { canGoOn } from '@/common/utils/canGoOn'
import { uploadHouseResults } from '@/features/inspection/houseUploads'
import type { EvalOfflineHouseRecord, HouseResultsRow } from '@/features/inspection/localTables'
import { namingOthers } from '@/features/inspection/team'
import { agreesToUpload, uploadProgress } from '@/features/inspection/uploadQueue'
import type { Ticks } from '@/features/inspection/useTicks'
import { ask, refreshTopPage, toast, useOnTop } from '@/runtime'

interface WaitingRecord {
  at: Omit<HouseResultsRow, 'data'>
  record: EvalOfflineHouseRecord
}

interface Level<Row> {
  communityId: string
  ticks: Pick<Ticks<Row>, 'ticked' | 'clear'>
  /** What waits on this level. */
  rows: (ticked: Row[]) => Promise<HouseResultsRow[]>
  /** Whether a record of these rows is meant; without it all are. */
  isTicked?: (record: EvalOfflineHouseRecord, ticked: Row[]) => boolean
  /** Answers whether it was done. */
  remove: (ticked: Row[]) => Promise<boolean>
  load: () => Promise<unknown>
}

/** Houses, check items or single records are ticked; what waits for them is uploaded or given up. */
export function useWaitingResults<Row>({ communityId, ticks, rows, isTicked = () => true, remove, load }: Level<Row>) {
  const isOnTop = useOnTop()

  /** What is uploaded goes on when its page is left: the one that shows by then may count it. */
  async function loadAnew() {
    ticks.clear()
    if (isOnTop()) await load()
    else refreshTopPage()
  }

  /** Undefined: nothing waits there. */
  async function recordsOf(ticked: Row[]) {
    const waiting = await rows(ticked).catch((failure) => void console.error('[eval] records not read:', failure))
    return waiting?.length
      ? waiting.reduce<WaitingRecord[]>(
          (all, { data, ...at }) => all.concat(data.filter((record) => isTicked(record, ticked)).map((record) => ({ at, record }))),
          [],
        )
      : undefined
  }

  async function upload() {
    const ticked = ticks.ticked.value
    if (uploadProgress.value || !canGoOn(!ticked.length && '请选中需上传内容')) return
    const waiting = await recordsOf(ticked)
    if (!waiting || !(await agreesToUpload(waiting.map(({ record }) => record)))) return
    const count = await uploadHouseResults(
      waiting.map(({ at, record: { uid } }) => ({ ...at, uid })),
      communityId,
    )
    if (!count) return
    void toast(`上传结束，成功${count.succeeded}条，失败${count.failed}条`)
    if (count.succeeded) await loadAnew()
  }

  async function discard() {
    const ticked = ticks.ticked.value
    if (uploadProgress.value || !canGoOn(!ticked.length && '请选中需删除内容')) return
    const authors = (await recordsOf(ticked))?.map(({ record }) => record.doneUserName) ?? []
    const content = namingOthers(authors, '是否确定删除选中的本地数据')
    if ((await ask({ title: '删除确认', content, confirmText: '删除', danger: true })) !== 'confirm') return
    const isDone = await remove(ticked).catch((failure) => console.error('[eval] records not deleted:', failure))
    void toast(isDone ? '删除成功' : '删除失败')
    if (isDone) await loadAnew()
  }

  return {
    upload,
    discard,
    /** What is on its way. */ progress: computed(() => uploadProgress.value && `正在上传第${uploadProgress.value.number}条数据`),
  }
}
