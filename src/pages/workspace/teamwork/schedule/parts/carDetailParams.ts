import dayjs from 'dayjs'
import { chooseDays, type Days } from '@/components/days-picker/chooseDays'
import { handOver } from '@/runtime'

/** Person, car or project for the next page, which lists the car uses. */
export interface CarDetailParams {
  /** 0: a person, 1: a car, 2: a project. */
  type: number
  name: string
  code: string
  /** First day. Both days are included. */
  startDate: string
  endDate: string
}

export const carDetailParams = handOver<CarDetailParams>('car_detail_params')

/** Lets the user choose days from eleven months ago to the end of the present month. */
export function chooseDaysOfUse(days: Days, words?: [first: string, last: string]): Promise<Days | undefined> {
  const [from, until] = [dayjs().subtract(11, 'month'), dayjs().endOf('month')].map((day) => day.format('YYYY-MM-DD'))
  return chooseDays(days, from, { until, words })
}
