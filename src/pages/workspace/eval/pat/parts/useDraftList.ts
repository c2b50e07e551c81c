import { watch } from 'vue'
import { deleteWaitHandleRecords, listWaitHandleRecords } from '@/common/api/evalResults'
import { canGoOn } from '@/common/utils/canGoOn'
import { evalPatCurrentTidyContent } from '@/features/inspection/flowKeys'
import { uploadProgress } from '@/features/inspection/uploadQueue'
import { useChange } from '@/mixins/saving/useChange'
import { navigateTo, onEvent } from '@/runtime'
import { deletion, useFindingList } from './useFindingList'

/** Findings on the server that still have to be turned into results. */
export function useDraftList({ assignCode, communityId, name }: { assignCode: string; communityId: string; name?: string }) {
  const load = async () => (await listWaitHandleRecords({ waitHandle: false, communityId, assignCode })).data ?? []
  const { reload, drop, ...shown } = useFindingList(load)
  const { ticks } = shown
  const { change } = useChange()
  // Loads again at the end of an upload, which may have added findings to this list.
  watch(uploadProgress, (progress) => progress || void reload())
  onEvent('findingsTidied', drop)

  function go() {
    const chosen = ticks.ticked.value
    if (!canGoOn(!chosen.length && '请先选择需要整理的内容')) return
    evalPatCurrentTidyContent.put(
      chosen.map(({ finding, group: { assignDataName, assignDataCode: code } }) => ({
        ...finding,
        checkItemInfo: { assignDataName, code },
      })),
    )
    ticks.clear()
    return navigateTo('/pages/workspace/eval/pat/patEdit', { type: 'tidy', code: assignCode, id: communityId, name })
  }

  function remove() {
    const chosen = () => ticks.ticked.value.map(({ finding }) => finding.code)
    const codes = chosen()
    if (!canGoOn(!codes.length && '请先选择需要删除的内容')) return
    return change({
      send: codes,
      ask: deletion,
      // Sends only findings that are still on the list: some may have been deleted right before.
      renew: async () => chosen().length > 0 && chosen(),
      call: deleteWaitHandleRecords,
      findOutcome: async (gone) => !(await load()).some(({ dataLst }) => dataLst.some(({ code }) => gone.includes(code))),
      changed(_answer, gone) {
        ticks.clear()
        drop(gone)
      },
      done: '删除成功',
      doneToast: { icon: 'none' },
      reload,
      reloadIn: 1000,
    })
  }

  return { ...shown, remove, go }
}
