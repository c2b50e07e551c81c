import type { Ref } from 'vue'
import { type CallNumber, saveCallVisit } from '@/common/api/calls'
import { getCallVoteCode } from '@/common/api/phoneBallot'
import { canGoOn } from '@/common/utils/canGoOn'
import { useChange } from '@/mixins/useChange'
import { ask, toast, usePageTimer, withBusy } from '@/runtime'
import { type CallSummary, faultIn, visitFrom, wrongNumber } from './callSummary'

/** Saves what came of a call. After a wrong number the telephonist may try another one. */
export function useSummary({ projectKey, summary, called, loadVisits }: {
  projectKey: string
  summary: CallSummary
  called: Ref<CallNumber | undefined>
  loadVisits: () => Promise<unknown>
}) {
  const { change } = useChange()
  const wait = usePageTimer()

  function goOnCalling() {
    called.value = undefined
    wait(() => void toast('当前业主有多个号码，如无需拨打可以返回到拨打列表页面'), 1000)
  }

  async function save() {
    const stays = summary.visitResult === wrongNumber
    let voteCode = ''
    const isSent = await change({
      send: summary,
      async ask(sent) {
        if (!canGoOn(faultIn(sent, called.value))) return false
        if ((await ask({ title: '提示', content: `当前拨打结果为：${sent.resultText}，确认提交吗？` })) !== 'confirm') return false
        voteCode = (await withBusy('', () => getCallVoteCode(projectKey))).data?.voteCode ?? ''
        if (!voteCode) void toast('获取投票码失败')
        return !!voteCode
      },
      call: (sent) => saveCallVisit(visitFrom(sent, voteCode)),
      creates: true,
      changed: () => stays && goOnCalling(),
      done: '保存成功',
      doneToast: { duration: 1000 },
      leave: !stays,
      leaveIn: 1000,
    })
    // Where the answer got lost, they tell whether it was saved.
    if (isSent && stays) void loadVisits()
  }

  return save
}
