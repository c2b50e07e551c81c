/*
 * Records who takes which car for a schedule and when it comes back. No separate state is kept per
 * car: a use without `returnDate` is a car that is still out, and `holderOf`, `companyCars` and
 * `takeCar` work from that. `giveBackCars` closes the uses of deleted schedules, after which their
 * cars can be taken again.
 */
import dayjs from 'dayjs'
import type { CarUseOfSchedule, CompanyCar } from '@/common/api/schedules'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { fail } from '../../service'
import { date, day, now } from '../../time'
import type { User } from '../account/users'
import { type Schedule, schedules } from './schedules'

/** The use of a car for a schedule. */
export interface CarUseRecorded {
  code: string
  scheduleCode: string
  phone: string
  userName: string
  plateCode: string
  /** 1: a car of the company; 2: a private car. */
  carType: number
  useDate: string
  returnDate?: string
  useKilometers?: number
  useImageList: string[]
  returnImageList: string[]
  violation?: { date: string; images: string[] }
}

const plates = ['浙A·8K216', '浙A·3D907', '浙A·F1280', '浙A·Q5563']

export const carUses = collection<CarUseRecorded>(() => {
  const photos = (...names: string[]) => names.map((name) => demoFile(`demo-${name}.svg`))
  // The newest comes first, so YC1001 is the latest past use.
  const past = schedules
    .filter(({ type, startDate }) => type !== 1 && startDate < date(0))
    .sort((one, other) => other.startDate.localeCompare(one.startDate))
  // Taken by position, so `schedules` needs at least four entries. The fourth gets `plates[3]`
  // without a return; the first gets `plates[2]`, back at 00:45 with a violation at 00:20.
  const [first, , , out] = schedules
  return [
    ...past.map(({ code, memberList, startDate, endDate }, index): CarUseRecorded => {
      // The shift halves the index, so two neighbouring uses take the same place: 4 and 5 both
      // give 2, which wraps to the first of two members. A schedule without members would throw
      // here.
      const { phone, name } = memberList[(index >> 1) % memberList.length]
      const isOwn = index % 9 === 5
      // Use 14 has no return, but 14 % 9 is 5, so it is a private car and blocks no company car.
      // Past company uses take the first three plates, which leaves the fourth to the car that is
      // still out. Up to 100 past uses fit before the codes reach YC1101, which is taken below.
      return {
        code: `YC${1001 + index}`,
        scheduleCode: code,
        phone,
        userName: name,
        plateCode: isOwn ? '浙A·D36917' : plates[[0, 1, 0, 2][index % 4]],
        carType: isOwn ? 2 : 1,
        useDate: startDate,
        returnDate: index === 14 ? undefined : endDate,
        useKilometers: index % 10 === 4 ? undefined : 12 + (index % 7) * 9,
        useImageList: isOwn ? [] : photos('lift-panel', 'wall-1').slice(index % 2),
        returnImageList: photos('wall-2', 'lift-door', 'wall-4').slice(index % 3),
        violation: index % 13 === 3 ? { date: startDate, images: photos('paper-2', 'paper-3') } : undefined,
      }
    }),
    // A car that is still out, and a car that has come back today with a violation.
    ...[out!, first!].map((schedule, index): CarUseRecorded => ({
      code: `YC${1101 + index}`,
      scheduleCode: schedule.code,
      phone: '13800000001',
      userName: '沈嘉宁',
      plateCode: plates[3 - index],
      carType: 1,
      useDate: `${day(0, '00:05').slice(0, 16)}`,
      returnDate: index ? day(0, '00:45').slice(0, 16) : undefined,
      useKilometers: index ? 26 : undefined,
      useImageList: photos('wall-3'),
      returnImageList: [],
      violation: index ? { date: day(0, '00:20').slice(0, 16), images: [] } : undefined,
    })),
  ]
})

export const usesOfSchedule = (scheduleCode: string) => carUses.filter((use) => use.scheduleCode === scheduleCode)
export const carUseByCode = (code: unknown) => carUses.find((use) => use.code === code) ?? fail('用车记录不存在')

/** Returns the car that a user has taken for a schedule and not yet given back. */
export const carOut = (scheduleCode: string, { phone }: Pick<User, 'phone'>) =>
  usesOfSchedule(scheduleCode).find((use) => use.phone === phone && !use.returnDate)

const holderOf = (plateCode: string) => carUses.find((use) => use.plateCode === plateCode && use.carType === 1 && !use.returnDate)

export const companyCars = (): CompanyCar[] =>
  plates.map((plateCode) => {
    const holder = holderOf(plateCode)
    // `useFlag` is true when the car is free to take, not when it is in use.
    return { plateCode, useFlag: !holder, userName: holder?.userName }
  })

/** Returns the hours of use with one decimal; 0 while the car is out. */
export const hoursOf = ({ useDate, returnDate }: CarUseRecorded) =>
  returnDate ? Math.round(dayjs(returnDate).diff(useDate, 'minute') / 6) / 10 : 0

const thumbs = (urls: string[]) => urls.map((url) => `${url}!200!200`)

/**
 * The hours stay undefined while the car is out, where `hoursOf` alone would give 0. From 00:05 to
 * 00:45 are 40 minutes: 40 / 6 rounds to 7, so the row says 0.7. In `status` 2 means returned, and
 * in `illegallyStatus` it means that there is a violation.
 */
export function carUseRow(use: CarUseRecorded): CarUseOfSchedule {
  const { userName, plateCode, carType, useDate, returnDate, useKilometers, useImageList, returnImageList, violation } = use
  return {
    userName,
    plateCode,
    carType,
    useDate,
    returnDate,
    useKilometers,
    useImageList,
    returnImageList,
    dayTime: dayjs(useDate).format('M月D日'),
    useHour: returnDate ? hoursOf(use) : undefined,
    status: returnDate ? 2 : 1,
    statusText: returnDate ? '已还' : '未还',
    useThumbImageList: thumbs(useImageList),
    returnThumbImageList: thumbs(returnImageList),
    illegallyStatus: violation ? 2 : 1,
    illegallyDate: violation?.date,
  }
}

/**
 * Starts above the codes of the built-in uses; the first new use becomes YC5001.
 */
let lastUse = 5000

export function takeCar(use: Omit<CarUseRecorded, 'code' | 'returnImageList'>): void {
  // A private car skips both tests. An unknown company plate has no holder, so it passes the first
  // test and fails at the second.
  const holder = use.carType === 1 ? holderOf(use.plateCode) : undefined
  if (holder) fail(`该车辆正由${holder.userName}使用`)
  if (use.carType === 1 && !plates.includes(use.plateCode)) fail('车辆不存在')
  carUses.push({ ...use, code: `YC${++lastUse}`, returnImageList: [] })
}

/** Gives back the cars of deleted schedules, because no user can return them any more. */
export function giveBackCars(deleted: Schedule[]): void {
  // Private cars are closed as well, since `carType` isn't asked here.
  const out = carUses.filter(({ scheduleCode, returnDate }) => !returnDate && deleted.some(({ code }) => code === scheduleCode))
  for (const use of out) use.returnDate = now().slice(0, 16)
}
