import { computed } from 'vue'
import { canGoOn } from '@/common/utils/canGoOn'
import { resultsIn } from '@/features/inspection/askServer'
import { uploadHouseResults } from '@/features/inspection/houseUploads'
import type { EvalOfflineHouseRecord, HouseResultsRow } from '@/features/inspection/localTables'
import { questionWithAuthors } from '@/features/inspection/team'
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
  /** Reads the waiting results of the ticked rows from this phone. May also return results of other rows, which `isTicked` removes. */
  rows: (ticked: Row[]) => Promise<HouseResultsRow[]>
  /** Tells whether a record belongs to the ticked rows. Without this function all records do. */
  isTicked?: (record: EvalOfflineHouseRecord, ticked: Row[]) => boolean
  /** Deletes the results of the ticked rows. Returns true if this succeeded. */
  remove: (ticked: Row[]) => Promise<boolean>
  load: () => Promise<unknown>
}

/** Uploads or deletes the waiting results of ticked houses, check items or single records. */
export function useWaitingResults<Row>({ communityId, ticks, rows, isTicked = () => true, remove, load }: Level<Row>) {
  const isOnTop = useOnTop()

  /**
   * Loads this page again. If the user has left it during an upload, the page on top loads instead, because it may show how many
   * results still wait.
   */
  async function loadAnew() {
    ticks.clear()
    if (isOnTop()) await load()
    else refreshTopPage()
  }

  /** Returns the waiting records of the ticked rows. undefined: `rows` has found nothing, or has failed. */
  async function recordsOf(ticked: Row[]) {
    const waiting = await rows(ticked).catch((failure) => void console.error('[eval] failed to read the waiting records:', failure))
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
    if (!waiting) return
    const isAgreed = await agreesToUpload(
      waiting.map(({ record }) => record),
      resultsIn(communityId),
    )
    if (!isAgreed) return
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
    const content = questionWithAuthors(authors, '是否确定删除选中的本地数据')
    if ((await ask({ title: '删除确认', content, confirmText: '删除', danger: true })) !== 'confirm') return
    const isDone = await remove(ticked).catch((failure) => console.error('[eval] failed to delete the waiting records:', failure))
    void toast(isDone ? '删除成功' : '删除失败')
    if (isDone) await loadAnew()
  }

  return {
    upload,
    discard,
    /** Text for the running upload. */
    progress: computed(() => uploadProgress.value && `正在上传第${uploadProgress.value.number}条数据`),
  }
}
