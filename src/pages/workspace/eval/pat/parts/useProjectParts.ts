import { shallowRef } from 'vue'
import { type EvalCheckItemNode, getEvalCheckItemTree, getEvalNoLeafCheckItemTree } from '@/common/api/evalItems'
import { getEvalRefPointTree } from '@/common/api/evalPlaces'
import { listEvalButtons } from '@/common/api/evalProjects'
import { outcomeOf, sayFailure } from '@/common/utils/requestFailures'
import { initCheckItemSettings, mergeCheckItemSettings } from '@/features/inspection/checkItemSettings'
import { askForIssues } from '@/features/inspection/loadVerdicts'
import type { ProjectPart } from '@/features/inspection/localTables'
import { getLocalEvalProjectInfo, keepProjectCopy, type ProjectCopy } from '@/features/inspection/projectCopy'
import { keepForOfflineWork, readProjectParts } from '@/features/inspection/projectParts'
import { beginQuietly, toast, useLatest, useLatestBusy, useLeaveAfter, usePageTimer } from '@/runtime'

type Parts = Partial<Record<ProjectPart, unknown[]>>

/** Loads all data that findings of a project need: from the server, or without a network from this phone. */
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
    keepProjectCopy(assignCode, came as ProjectCopy)
    initCheckItemSettings(assignCode)
    topItems.value = stored('checkItem').filter(Boolean)
  }

  /** Loads the data from the server. `groups` receives the tree of check items without its leaves, as soon as the tree arrives. */
  async function loadOnline(groups: (items: EvalCheckItemNode[]) => void): Promise<void> {
    const isLatest = begin()
    const canWork = topItems.value.length > 0
    // If this phone already has the items, the overlay doesn't block the page: requests may hang if the network was back only for a
    // moment.
    const overlay = canWork ? busy('', { mask: false }) : busy()
    const came: Parts = {}
    try {
      await Promise.all(
        parts.map(async ([part, , call]) => {
          const answer = await beginQuietly(call)
            .catch((failure) => {
              const outcome = outcomeOf(failure)
              // Requests the part once more after a lost response, since the page may close if a single part is missing.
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
    // Adapts the settings to the check items of the previous load, not to those that have just arrived. So a new check item gets its
    // setting, switched on, only when the project is loaded again.
    mergeCheckItemSettings(assignCode)
    keep(came)
    keepForOfflineWork(assignCode, came).catch((failure) => console.warn('[eval] failed to store the project:', failure))
    const missing = parts.filter(([part]) => !came[part]).pop()
    if (!missing || !isLatest()) return
    void toast(`获取${missing[1]}失败，请尝试重新进入`, { duration: 3000 })
    // Closes the page, unless the user can already work with the items on this phone.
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
