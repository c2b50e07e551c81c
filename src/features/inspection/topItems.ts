import type { EvalCheckItemNode } from '@/common/api/evalItems'
import { pickOne } from '@/components/multiple-picker/pick'
import { getStorage, setStorage } from '@/runtime'

/** Top item that the user has chosen last in a project. New findings belong to this item. */
interface TopItemChoice {
  assignCode: string
  selectCheckItem?: EvalCheckItemNode
}

const storageKey = 'LOCAL_EVAL_CHECKITEM_INIT'

function readChoices(): TopItemChoice[] {
  const stored = getStorage<TopItemChoice[]>(storageKey)
  return Array.isArray(stored) ? stored : []
}

export const chosenTopItem = (assignCode: string): EvalCheckItemNode | undefined =>
  readChoices().find((choice) => choice.assignCode === assignCode)?.selectCheckItem

export const keepTopItem = (assignCode: string, selectCheckItem: EvalCheckItemNode): void =>
  void setStorage(storageKey, [...readChoices().filter((choice) => choice.assignCode !== assignCode), { assignCode, selectCheckItem }])

/** Lets the user choose a top item. Undefined: none was chosen. */
export async function chooseTopItem(items: EvalCheckItemNode[], chosen?: string): Promise<EvalCheckItemNode | undefined> {
  const code = await pickOne({ title: '选择查验子系统', columns: items, labelKey: { label: 'assignDataName', value: 'code' } }, chosen)
  return items.find((item) => item.code === code)
}
