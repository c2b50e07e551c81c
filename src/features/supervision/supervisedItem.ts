import type { SupervisionItem } from '@/common/api/supervision'

/** The form that supervises an asset or point; empty: none is linked to it. */
export const formCodeOf = ({ formCode, supervisionFormCode, supervisionForm }: SupervisionItem) =>
  formCode || supervisionFormCode || supervisionForm?.code || ''

/** What lists count, in the colours that belong to it. */
export const countedStates = [
  { label: '未检查', field: 'notResultNum', color: '#d54941' },
  { label: '正常', field: 'normallyNum', color: '#2ba471' },
  { label: '需整改', field: 'needRectifyNum', color: '#e37318' },
  { label: '待复查', field: 'recheckNum', color: '#0052d9' },
] as const

export const countAll = (item: SupervisionItem) => countedStates.reduce((sum, { field }) => sum + (Number(item[field]) || 0), 0)
