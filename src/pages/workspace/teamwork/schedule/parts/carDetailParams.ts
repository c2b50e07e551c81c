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

/** Returns the first day that the user can choose: eleven months ago. */
export const earliestDay = () => dayjs().subtract(11, 'month').format('YYYY-MM-DD')

/** Lets the user choose days up to the end of the present month. */
export const chooseDaysOfUse = (days: Days, words?: [first: string, last: string]): Promise<Days | undefined> =>
  chooseDays(days, earliestDay(), { until: dayjs().endOf('month').format('YYYY-MM-DD'), words })
