import { computed, ref, shallowRef } from 'vue'
import type { EvalCheckItemNode } from '@/common/api/evalItems'
import { type EvalLayerResult, getPointItemResult } from '@/common/api/evalResults'
import { same } from '@/common/utils/copy'
import { alikeOf, type Traits, traitsOfResult, traitsOfSent } from '@/features/inspection/arrival'
import { findCheckItemSetting } from '@/features/inspection/checkItemSettings'
import { findEvalTreePath } from '@/features/inspection/evalTree'
import type { TidyEntry } from '@/features/inspection/flowKeys'
import { type CheckItemSetting, getLocalEvalProjectInfo } from '@/features/inspection/projectCopy'
import { type Structure, structureOf } from '@/features/inspection/referencePoints'
import type { ResultEntry } from '@/features/inspection/resultRules'
import { joinedText } from '@/features/inspection/useResultForm'
import { needed } from '@/mixins/saving/renewal'
import { toast, useBusy, useLatest } from '@/runtime'
import { mergeStored, useBrought } from '../../parts/storedMerge'

export type ChosenItem = Pick<EvalCheckItemNode, 'code' | 'assignDataName' | 'assignDataDesc' | 'score'> &
  Partial<Pick<EvalCheckItemNode, 'dataType'>>
interface ChosenPoint {
  code: string | null
  fullName: string
}

interface Settings {
  assignCode: string
  entry: ResultEntry
  byButton: boolean
  withFiles: boolean
  /** Stored result that is being edited. Its check item and its place can't be changed. */
  stored?: TidyEntry
}

/**
 * Check item and place of a result. Whenever the user changes one of them, the result that the server has there is merged into the
 * form, and the merged parts from the former place are removed.
 */
export function useItemAtPlace({ assignCode, entry, byButton, withFiles, stored }: Settings) {
  const topItems = getLocalEvalProjectInfo(assignCode, 'checkItem') ?? []
  const top = shallowRef<ChosenItem>()
  const item = shallowRef<ChosenItem | undefined>(
    stored && { code: stored.assignDataCode ?? '', assignDataName: stored.assignDataName ?? '' },
  )
  const point = shallowRef<ChosenPoint>({ code: stored?.pointCode ?? '', fullName: stored?.pointFullName ?? '' })
  const itemsBelow = computed(() => findEvalTreePath(topItems, top.value?.code).pop()?.subNodes ?? [])
  const scoreLimit = ref(stored?.scoreLimit || undefined)

  const busy = useBusy()
  const begin = useLatest()
  const { brought, takeBack, knownText, noteSent, leave: takeOut } = useBrought(entry)
  const wasMerged = ref(false)

  /** Latest result that the server has returned for this item and place, apart from results that this form has sent. */
  let seen: Traits | undefined
  /** Results that this form has sent for the current item and place. They aren't merged into the form. */
  let sent: Traits[] = []

  const at = () => `${item.value?.code}/${point.value.code}`
  function leave() {
    wasMerged.value = false
    sent = []
    takeOut(at())
  }

  /** Merges the stored result into the form, in place of a result merged earlier. Returns false if nothing was merged or removed. */
  async function merge(): Promise<boolean> {
    const isLatest = begin()
    const [assignDataCode, pointCode] = [item.value?.code, point.value.code]
    if (!assignDataCode || !pointCode) return false
    const { data: result } = await getPointItemResult({ assignCode, pointCode, assignDataCode })
    if (!result || !isLatest()) return false
    const now = traitsOfResult(result, result.code)
    if (same(seen, now) || sent.some((known) => alikeOf(known, [now]).length)) return false
    seen = now
    const known = knownText(at(), result.content ?? '')
    const hadOther = takeBack()
    brought.value = mergeStored(entry, result, withFiles, known)
    wasMerged.value = Boolean(brought.value) || hadOther
    if (wasMerged.value) void toast(joinedText, { duration: 1500 })
    return wasMerged.value
  }

  /** Merges the stored result of a newly chosen item or place. */
  function mergeThere() {
    seen = undefined
    const overlay = busy()
    // Failed requests show their own toast.
    void merge()
      .catch(() => undefined)
      .finally(overlay.end)
  }

  /**
   * Merges the stored result of this item and place, right before a new result is sent. After a merge, nothing is sent until the next
   * tap. The user's verdict stays.
   */
  const renew = needed(async (body: EvalLayerResult) => {
    const { scoreValue, degreeCode, degreeCount } = entry
    if (!(await merge())) {
      sent.push(traitsOfSent(body))
      noteSent(at(), body.content)
      return body
    }
    Object.assign(entry, { scoreValue }, degreeCode && { degreeCode, degreeCount })
    return false
  })

  const setting = shallowRef<CheckItemSetting | null>(null)
  const chosenStructure = shallowRef<Structure>()

  function chooseItem(chosen?: ChosenItem) {
    leave()
    item.value = chosen
    entry.issueIds = []
    if (!byButton) {
      scoreLimit.value = chosen?.score || undefined
      entry.scoreValue = chosen?.score || 0
    }
    const code = chosen?.code || top.value?.code
    setting.value = code ? findCheckItemSetting(assignCode, code) : null
    chosenStructure.value = setting.value?.open ? structureOf(setting.value) : undefined
    mergeThere()
  }

  /** Chooses a top item. A top item without items below is itself the check item. */
  function chooseTop(chosen: ChosenItem) {
    top.value = chosen
    chooseItem(itemsBelow.value.length ? undefined : chosen)
  }

  return {
    topItems,
    top,
    item,
    itemsBelow,
    scoreLimit,
    wasMerged,
    hasStoredDegree: () => Boolean(brought.value?.hasDegree),
    chooseTop,
    chooseItem,
    renew,
    point: computed({
      get: () => point.value,
      set(chosen) {
        leave()
        point.value = chosen
        mergeThere()
      },
    }),
    /** Kind of reference point. Items without a setting have none. */
    structure: computed({
      get: () => chosenStructure.value,
      set: (chosen) => (chosenStructure.value = setting.value ? chosen : undefined),
    }),
  }
}
