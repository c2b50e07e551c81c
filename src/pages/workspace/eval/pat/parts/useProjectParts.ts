import { shallowRef } from 'vue'
import { type EvalCheckItemNode, getEvalCheckItemTree, getEvalNoLeafCheckItemTree } from '@/common/api/evalItems'
import { getEvalRefPointTree } from '@/common/api/evalPlaces'
import { listEvalButtons } from '@/common/api/evalProjects'
import { outcomeOf, sayFailure } from '@/common/utils/requestFailures'
import { initCheckItemSettings, mergeCheckItemSettings } from '@/features/inspection/checkItemSettings'
import { askForIssues } from '@/features/inspection/loadVerdicts'
import type { ProjectPart } from '@/features/inspection/localTables'
import { getLocalEvalProjectInfo, keepProjectParts, type ProjectCopy } from '@/features/inspection/projectCopy'
import { keepProjectParts as keepForOfflineWork, readProjectParts } from '@/features/inspection/projectParts'
import { beginQuietly, toast, useLatest, useLatestBusy, useLeaveAfter, usePageTimer } from '@/runtime'

type Parts = Partial<Record<ProjectPart, unknown[]>>

/** All that a project's findings need, also where there is no network: from the server, or as this phone has it. */
export function useProjectParts(assignCode: string, communityId: string) {
  const points = (itemId: number) => getEvalRefPointTree({ code: assignCode, communityId, itemId })
  const parts: [part: ProjectPart, name: string, call: () => Promise<{ data: unknown[] | null }>][] = [
    ['checkItem', '检查项', () => getEvalCheckItemTree(assignCode)],
    ['noLeafcheckItem', '无子节点检查项', () => getEvalNoLeafCheckItemTree(assignCode)],
    ['issues', '问题库', () => askForIssues(assignCode)],
    ['button', '查验结果类型', () => listEvalButtons(assignCode)],
    ['floorPoint', '楼层参照物', () => points(1)],
    ['liftPoint', '电梯参照物', () => points(2)],
    ['publicPoint', '公区参照物', () => points(3)],
  ]

  const begin = useLatest()
  const busy = useLatestBusy()
  const wait = usePageTimer()
  const leaveAfter = useLeaveAfter()
  const stored = (part: 'checkItem' | 'noLeafcheckItem') => getLocalEvalProjectInfo(assignCode, part) ?? []
  const topItems = shallowRef(stored('checkItem').filter(Boolean))

  function keep(came: Parts) {
    keepProjectParts(assignCode, came as ProjectCopy)
    initCheckItemSettings(assignCode)
    topItems.value = stored('checkItem').filter(Boolean)
  }

  /** `groups` hears of the items that have others below them as soon as they are known. */
  async function loadOnline(groups: (items: EvalCheckItemNode[]) => void): Promise<void> {
    const isLatest = begin()
    const canWork = topItems.value.length > 0
    // Calls may hang that began while the network was back for a moment.
    const overlay = canWork ? busy('', { mask: false }) : busy()
    const came: Parts = {}
    try {
      await Promise.all(
        parts.map(async ([part, , call]) => {
          const answer = await beginQuietly(call)
            .catch((failure) => {
              const outcome = outcomeOf(failure)
              // One lost answer of seven is no reason to leave.
              if (outcome === 'unknown' && isLatest()) return call()
              if (outcome === 'refused') sayFailure(failure, '')
            })
            .catch(() => undefined)
          if (answer) came[part] = answer.data ?? []
          if (part === 'noLeafcheckItem' && isLatest()) groups((came[part] as EvalCheckItemNode[]) ?? stored(part))
        }),
      )
    } finally {
      overlay.end()
    }
    // By the tree as it was: what is new since is switched on with the next visit.
    mergeCheckItemSettings(assignCode)
    keep(came)
    keepForOfflineWork(assignCode, came).catch((failure) => console.warn('[eval] project not kept:', failure))
    const missing = parts.filter(([part]) => !came[part]).pop()
    if (!missing || !isLatest()) return
    void toast(`获取${missing[1]}失败，请尝试重新进入`, { duration: 3000 })
    // Without a network the page stays, as it does for whoever works on it already.
    if (!canWork) wait(() => isLatest() && leaveAfter(0), 3000)
  }

  async function loadOffline(): Promise<void> {
    const isLatest = begin()
    const overlay = busy('', { mask: false })
    const came = await readProjectParts(assignCode)
      .catch((): Parts => ({}))
      .finally(overlay.end)
    if (isLatest() && Object.keys(came).length) keep(came)
  }

  return { topItems, loadOnline, loadOffline }
}
