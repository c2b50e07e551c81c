import type { SupervisionItem } from '@/common/api/supervision'
import { readItem } from './sentRecords'
import { recordsIn } from './storedText'

/** An asset group, an asset or a point. */
export type SupervisedItem = SupervisionItem & ReturnType<typeof readItem>

export const readItems = (sent: SupervisionItem[] | null | undefined): SupervisedItem[] =>
  recordsIn(sent).map((item) => ({ ...item, ...readItem(item) }))

/** States that lists count, with their colours. */
export const countedStates = [
  { label: '未检查', field: 'notResultNum', color: '#d54941' },
  { label: '正常', field: 'normallyNum', color: '#2ba471' },
  { label: '需整改', field: 'needRectifyNum', color: '#e37318' },
  { label: '待复查', field: 'recheckNum', color: '#0052d9' },
] as const

export const countAll = (item: SupervisedItem) => countedStates.reduce((sum, { field }) => sum + (Number(item[field]) || 0), 0)
