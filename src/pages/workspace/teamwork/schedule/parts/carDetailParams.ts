import dayjs from 'dayjs'
import { chooseDays, type Days } from '@/components/days-picker/chooseDays'
import { handOver } from '@/runtime'

/** Whose car uses the next page lists. */
export interface CarDetailParams {
  /** 0 a person, 1 a car, 2 a project. */
  type: number
  name: string
  code: string
  /** Both days count in full. */
  startDate: string
  endDate: string
}

export const carDetailParams = handOver<CarDetailParams>('car_detail_params')

/** Days within the twelve months that end with this one. */
export function chooseDaysOfUse(days: Days, words?: [first: string, last: string]): Promise<Days | undefined> {
  const [from, until] = [dayjs().subtract(11, 'month'), dayjs().endOf('month')].map((day) => day.format('YYYY-MM-DD'))
  return chooseDays(days, from, { until, words })
}
