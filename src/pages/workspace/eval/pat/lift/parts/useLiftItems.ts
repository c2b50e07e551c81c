import { ref, shallowRef, watch } from 'vue'
import { getPointItemTree, type LiftGroup } from '@/common/api/evalResults'
import { evalLiftButtonList, evalTopAssignDataCode } from '@/features/inspection/flowKeys'
import { countLiftChanges, countOfChanges, keepLiftTree, readLiftTrees } from '@/features/inspection/liftRecords'
import type { LiftCopyItem } from '@/features/inspection/localTables'
import { countHere, waitBriefly } from '@/features/inspection/localStore'
import { isUploading } from '@/features/inspection/uploadQueue'
import { useNetworkWatch } from '@/features/inspection/useNetworkWatch'
import { failedLoad, type RecordState } from '@/mixins/loading/recordState'
import { usePageLock } from '@/mixins/saving/usePageLock'
import { onPullDownRefresh, onReturn, pageQuery, toast, useLatest, useLatestBusy } from '@/runtime'

/** Loads the check items of a lift: from the server, or in offline mode from the copy on this phone. */
export function useLiftItems() {
  const { key = '', code = '' } = pageQuery()
  const lift = { assignCode: key, pointCode: code }
  const topAssignDataCode = evalTopAssignDataCode.read() ?? ''
  const { online, known } = useNetworkWatch({ byConnection: true })

  const groups = shallowRef<LiftGroup<LiftCopyItem>[]>([])
  const state = ref<RecordState>('loading')
  const waiting = ref<number | null>(0)
  const buttons = shallowRef(evalLiftButtonList.read() ?? [])
  const begin = useLatest()
  const busy = useLatestBusy()
  const lock = usePageLock()

  /** `true` if the shown items are the server's version, without the changes that wait on this phone. */
  let isFromServer = false

  function show(shown: LiftGroup<LiftCopyItem>[], fromServer: boolean) {
    groups.value = shown
    isFromServer = fromServer
    state.value = 'ready'
  }

  /**
   * Shows the overlay. If items are already visible, the overlay doesn't block the page, and the user can still switch to offline
   * mode.
   */
  const cover = () => busy(undefined, { mask: state.value !== 'ready' })
  const uncover = () => busy().end()

  const countWaiting = (isLatest: () => boolean) => countHere(countLiftChanges(lift), (count) => isLatest() && (waiting.value = count))

  /**
   * Shows the server's items as stored on this phone until the new ones arrive. Counts the waiting changes first: the notice about
   * them would otherwise appear later and move the list.
   */
  async function showStored(isLatest: () => boolean) {
    await countWaiting(isLatest)
    if (isFromServer) return
    const stored = (await readLiftTrees(lift, topAssignDataCode).catch(() => undefined))?.online
    if (isLatest() && !isFromServer && stored?.length) show(stored, true)
  }

  async function loadOnline(isLatest: () => boolean): Promise<boolean> {
    let isUnderWay = true
    cover()
    const standIn = showStored(isLatest).then(() => void (isLatest() && isUnderWay && cover()))
    try {
      for (;;) {
        const askedAt = countOfChanges()
        const { data } = await getPointItemTree({ ...lift, topAssignDataCode })
        if (!isLatest()) return false
        const isCurrent = askedAt === countOfChanges()
        // Asks again if the items were changed during the request. An upload changes them at each step, so during an upload the page
        // shows the response at once, but doesn't replace the stored copy. The list loads again at the end of the upload.
        if (!isCurrent && !isUploading()) continue
        const kept = isCurrent ? undefined : await waitBriefly(readLiftTrees(lift, topAssignDataCode))
        if (!kept?.online?.length) await waitBriefly(keepLiftTree(lift, topAssignDataCode, data ?? []))
        if (!isLatest()) return false
        show(data ?? [], true)
        return true
      }
    } catch (failure) {
      await waitBriefly(standIn)
      if (isLatest() && state.value !== 'ready') state.value = failedLoad(failure)
      return false
    } finally {
      isUnderWay = false
      if (isLatest()) uncover()
      await countWaiting(isLatest)
    }
  }

  async function loadOffline(isLatest: () => boolean): Promise<boolean> {
    const stored = await readLiftTrees(lift, topAssignDataCode).catch(() => ({ offline: undefined, online: undefined }))
    if (!isLatest()) return false
    const copy = stored.offline ?? stored.online
    if (!copy?.length) void toast('未获取到检查项，请在联网状态下刷新重试')
    show(copy ?? [], false)
    return true
  }

  /** Loads the items. Returns whether this succeeded. */
  async function load(): Promise<boolean> {
    const isLatest = begin()
    const loaded = lock.beginLoad()
    uncover()
    await known
    buttons.value = evalLiftButtonList.read() ?? []
    const came = await (online.value ? loadOnline(isLatest) : loadOffline(isLatest))
    if (came) loaded()
    return came
  }

  void load()
  void known.then(() => watch(online, load))
  onReturn(load)
  onPullDownRefresh(load)

  return { lift, topAssignDataCode, groups, state, waiting, buttons, online, load }
}
