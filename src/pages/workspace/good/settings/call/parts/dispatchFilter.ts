import type { CallAllocationSearch } from '@/common/api/callAllocation'
import { copiedNumber } from '@/common/utils/phoneNumber'

/** Conditions as the user types and chooses them. */
interface DispatchFilter extends Required<
  Omit<CallAllocationSearch, 'assignCode' | 'projectCode' | 'projectType' | 'addressList' | 'targetType' | 'callTime'>
> {
  callTime: string
}

const notPassed = 2

export const voterStatuses = [
  { label: '未参会', value: 1 },
  { label: '已参会未投票', value: 2 },
  { label: '已投票', value: 3 },
]

/** Returns the household states that can be chosen. Only votes are checked, so "监票未通过" leaves only "已投票". */
export const statusesUnder = (overseeStatus: number) => (overseeStatus === notPassed ? [3] : [1, 2, 3])

export const usualFilter = (): DispatchFilter => ({
  search: '',
  remarks: '',
  minBuildArea: '',
  maxBuildArea: '',
  visitResultList: [],
  voterStatus: statusesUnder(0),
  assignFlag: 0,
  overseeStatus: 0,
  mistakePhoneFlag: 1,
  callLimit: 0,
  allocationFlag: 2,
  telUserCodeList: [],
  callType: 0,
  callTime: '',
})

export function voterStatusText(chosen: number[]): string {
  if (!chosen.length) return ''
  if (chosen.length === voterStatuses.length) return '全部'
  return chosen.length === 1 ? voterStatuses.find(({ value }) => value === chosen[0])!.label : `已选${chosen.length}项`
}

/** Formats an area with two decimals. Returns an empty text if the input is negative or isn't a number. */
export function areaText(typed: string): string {
  const area = Number(typed)
  return typed && area >= 0 ? area.toFixed(2) : ''
}

type Place = Pick<CallAllocationSearch, 'assignCode' | 'projectCode' | 'projectType' | 'addressList'>

export function searchFor(
  { minBuildArea, maxBuildArea, overseeStatus, callTime, ...filter }: DispatchFilter,
  place: Place,
): CallAllocationSearch {
  return {
    ...place,
    ...filter,
    search: copiedNumber(filter.search).trim(),
    remarks: filter.remarks.trim(),
    callTime: callTime || null,
    overseeStatus: overseeStatus || undefined,
    minBuildArea: minBuildArea || undefined,
    maxBuildArea: maxBuildArea || undefined,
    targetType: 1,
  }
}
