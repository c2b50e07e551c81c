// Plans of property supervision: periods in which the points of a project are supervised. The server calls them time cycles.
import { requestClient } from '@/common/utils/request'

export const supervisionTimeCycleListPath = '/eval/supervision/time/cycle/list'
export const supervisionTimeCycleCreatePath = '/eval/supervision/time/cycle/create'
export const supervisionTimeCycleEditPath = '/eval/supervision/time/cycle/edit'
export const supervisionTimeCycleDeletePath = '/eval/supervision/time/cycle/delete'

export interface SupervisionTimeCycle {
  code?: string
  title?: string | null
  /** "2024-06-01 08:30". Older plans have their times in other formats. */
  startTime?: string | number | null
  endTime?: string | number | null
  /** 1 a month, 2 a quarter, 4 a year, 99 any period. All plans that the app creates have type 99. */
  type?: number
}

interface SupervisionTimeCycleMonth {
  monthTitle?: string | null
  month?: string | number | null
  cycles?: SupervisionTimeCycle[] | null
}

export interface SupervisionTimeCycleYear {
  year?: string | number | null
  groups?: SupervisionTimeCycleMonth[] | null
}

export interface SupervisionTimeCycleEdit {
  code: string
  title: string
  startTime: string
  endTime: string
}

export const listSupervisionTimeCycles = (projectCode: string) =>
  requestClient.get<SupervisionTimeCycleYear[] | null>(supervisionTimeCycleListPath, { projectCode })
export const createSupervisionTimeCycle = (body: Omit<SupervisionTimeCycleEdit, 'code'> & { projectCode: string; type: 99 }) =>
  requestClient.post(supervisionTimeCycleCreatePath, body)
export const editSupervisionTimeCycle = (body: SupervisionTimeCycleEdit) => requestClient.post(supervisionTimeCycleEditPath, body)
export const deleteSupervisionTimeCycle = (code: string) => requestClient.post(supervisionTimeCycleDeletePath, { code })
