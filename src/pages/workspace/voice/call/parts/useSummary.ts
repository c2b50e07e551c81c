import type { Ref } from 'vue'
import { type CallNumber, type CallVoterInfo, saveCallVisit } from '@/common/api/calls'
import { getCallVoteCode } from '@/common/api/phoneBallot'
import { listVoterBallots } from '@/common/api/vote'
import { canGoOn } from '@/common/utils/canGoOn'
import { isRefusedLook, outcomeOf } from '@/common/utils/requestFailures'
import { releaseBallot } from '@/features/calls/releaseBallot'
import { createAttempts } from '@/mixins/saving/attempts'
import { useChange } from '@/mixins/saving/useChange'
import { ask, toast, usePageTimer, withBusy } from '@/runtime'
import { beginAnew, type CallSummary, faultIn, isNoted, visitFrom, wrongNumber } from './callSummary'
import { createVisitLookUp, type VisitList } from './visitLookUp'

/** Saves the result of a call. After a wrong number the page stays open, so that the telephonist can call another number. */
export function useSummary({
  projectKey,
  listVisits,
  owner,
  summary,
  called,
  loadVisits,
}: {
  projectKey: string
  listVisits: VisitList
  owner: Readonly<Ref<CallVoterInfo | undefined>>
  summary: CallSummary
  called: Ref<CallNumber | undefined>
  loadVisits: () => Promise<unknown>
}) {
  const { change } = useChange()
  const wait = usePageTimer()
  const attempts = createAttempts<CallSummary>()
  const noted = createVisitLookUp(listVisits, isNoted)
  /** Code for the ballot. The code stays the same as long as a pending ballot may be stored under it. */
  let voteCode = ''
  /** Codes sent since the last successful save. A refusal keeps these codes, because an earlier attempt may still be pending. */
  const sentCodes = new Set<string>()

  /**
   * Withdraws the ballots of pending attempts, even if the list of visits doesn't show them. Returns true if the server refuses to
   * list the ballots.
   */
  async function releaseEarlier(): Promise<boolean> {
    if (!attempts.pending().some(({ sent }) => sent.ballot)) return false
    const { voterId, subjectInsId } = owner.value!
    const reply = await listVoterBallots(voterId).catch((failure: unknown) => {
      if (!isRefusedLook(failure)) throw failure
    })
    for (const ballot of reply?.data ?? []) if (sentCodes.has(String(ballot.voteCode))) await releaseBallot(subjectInsId, ballot.voteCode)
    return !reply
  }

  function goOnCalling() {
    called.value = undefined
    beginAnew(summary)
    wait(() => void toast('当前业主有多个号码，如无需拨打可以返回到拨打列表页面'), 1000)
  }

  function save() {
    const stays = summary.visitResult === wrongNumber
    return change({
      send: summary,
      check: (sent) => faultIn(sent, called.value),
      async ask({ resultText }) {
        if ((await ask({ title: '提示', content: `当前拨打结果为：${resultText}，确认提交吗？` })) !== 'confirm') return false
        voteCode ||= (await withBusy('', () => getCallVoteCode(projectKey))).data?.voteCode ?? ''
        return canGoOn(!voteCode && '获取投票码失败')
      },
      async call(sent) {
        const mayLieThere = await releaseEarlier()
        sentCodes.add(String(voteCode))
        return saveCallVisit(visitFrom(sent, voteCode)).catch((failure: unknown) => {
          // Requests a new code after a refusal, since the code may be the reason. The code stays if a pending ballot may be stored
          // under it: a new code would create a second ballot.
          if (outcomeOf(failure) === 'refused' && !mayLieThere) voteCode = ''
          throw failure
        })
      },
      attempts,
      findOutcome: noted.find,
      latestCounts: true,
      changed() {
        voteCode = ''
        sentCodes.clear()
        noted.answered()
        if (stays) goOnCalling()
      },
      done: '保存成功',
      doneToast: { duration: 1000 },
      reload: loadVisits,
      leave: !stays,
      leaveIn: 1000,
    })
  }

  return save
}
