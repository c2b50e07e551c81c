import type { StatusMembers } from '@/common/api/supervision'
import { textOf } from './storedText'

export type StatusWord = 'rectify' | 'review' | 'normal' | 'pending'

interface StatusLook {
  text: string
  color: string
  ground: string
}

export const statusLooks: Record<StatusWord, StatusLook> = {
  rectify: { text: '需整改', color: '#d54941', ground: '#ffece8' },
  review: { text: '待复检', color: '#e37318', ground: '#fff4e5' },
  normal: { text: '正常', color: '#2ba471', ground: '#e6f4ee' },
  pending: { text: '未选择', color: 'rgba(0,0,0,.45)', ground: '#f2f3f5' },
}

const words: Record<string, StatusWord> = {
  3: 'rectify',
  needRectify: 'rectify',
  NEED_RECTIFY: 'rectify',
  rectify: 'rectify',
  4: 'review',
  recheck: 'review',
  RECHECK: 'review',
  review: 'review',
  2: 'normal',
  normally: 'normal',
  NORMAL: 'normal',
  normal: 'normal',
  0: 'pending',
  1: 'pending',
  unhandled: 'pending',
  UNHANDLED: 'pending',
  notResult: 'pending',
  NOT_RESULT: 'pending',
  pending: 'pending',
}

const statusWordOf = (code: unknown): StatusWord | undefined => words[textOf(code)]

/** Returns the state of a dimension or item. The number 0 means that the state is unknown, the text "0" means "not checked yet". */
export const normalizeDimensionStatus = (record?: StatusMembers | null): StatusWord | undefined =>
  statusWordOf(record?.status || record?.statusKey || record?.statusValue || record?.resultStatus || record?.checkStatus)
