import { resultNow } from '@/features/inspection/askServer'
import { evalAssignDataItemDesc, evalCurrentProjectAssignType, evalHousePatInfo, watermarkTexts } from '@/features/inspection/flowKeys'
import { houseVerdicts, useVerdicts } from '@/features/inspection/loadVerdicts'
import { asSent, blankEntry, entryOf, issuesOfItem, seenOf } from '@/features/inspection/resultRules'
import { type ResultFormSettings, useResultForm } from '@/features/inspection/useResultForm'
import { pageQuery } from '@/runtime'
import { useHouseItem } from './useHouseResults'

export type HouseForm = ReturnType<typeof useHouseForm>

/** Form for a result of the house that the user has opened. */
export function useHouseForm({ online, saving }: { online: () => boolean; saving: ResultFormSettings['saving'] }) {
  const { type, assignDataName, scorelimit } = pageQuery()
  const { at, communityId, house } = useHouseItem()
  const record = evalHousePatInfo.take()
  const stored = type === 'edit' ? record : undefined
  const limit = (stored && 'scoreLimit' in stored && stored.scoreLimit) || Number(scorelimit)

  const { buttons, library, load } = useVerdicts(at.assignCode, houseVerdicts)
  const issues = () => issuesOfItem(library.value, at.assignDataCode)

  const place = house?.pointFullName
  const itemName = watermarkTexts.read()?.itemName || assignDataName || '未知'
  const entryAt = (result: NonNullable<typeof stored>) =>
    entryOf({ ...result, handleCode: 'code' in result ? result.code : result.handleCode })
  const entry = stored ? entryAt(stored) : blankEntry()
  const form = useResultForm({
    entry,
    seen: stored && entryAt(seenOf(stored)),
    stored: stored && resultNow({ ...at, communityId }, entry.handleCode),
    target: () => ({ assignCode: at.assignCode, pointCode: at.pointCode, assignDataCode: at.assignDataCode }),
    byButton: evalCurrentProjectAssignType.read() === 1,
    buttons: () => buttons.value,
    scoreLimit: limit || undefined,
    issues,
    storedIssues: stored?.issues,
    watermark: () => ({ pointName: [place || '未知', form.entry.suffix].filter(Boolean).join('/'), itemName }),
    online,
    noteSent: (result) => stored && evalHousePatInfo.update(asSent(stored, result)),
    saving,
  })

  return {
    at,
    communityId,
    place,
    stored,
    buttons,
    issues,
    form,
    load,
    name: assignDataName,
    description: evalAssignDataItemDesc.read(),
    /** `false` if the house, or the result to edit, is missing. Nothing can be saved then. */
    isComplete: Boolean(house && at.assignDataCode && (type !== 'edit' || stored)),
  }
}
