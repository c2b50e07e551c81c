/*
 * Supplies ready-made contacts of today, both phone calls and visits at the door, for the houses
 * named in the plans. The plan's length tells the two apart: with a fourth element it becomes a
 * call, without one a visit. `timeOf` turns either form of time into a date of today, and `nameOf`
 * finds the person behind the code. Houses without a plan get an empty list.
 */
import { day, earlierToday, minutesAgo } from '../../time'
import { users } from '../account/users'
import { ownerPhones, type Household } from '../communities/households'
import { telephonists } from './telephonists'

/**
 * `minutes` and `calledPhone` are set only for calls, which have `visitType` 1; visits at the door
 * have 3. A call of 0 minutes is still a call, because only a missing value makes it a visit.
 */
interface DemoContact {
  visitType: number
  visitDate: string
  opCode: string
  opName: string
  calledPhone?: string
  result: number
  minutes?: number
}

/** Plan of a contact. `time` is a time of day, or the number of minutes since the contact. A visit at the door has no `minutes`. */
type Plan = [time: string | number, opCode: string, result: number, minutes?: number]

const [dilnur, nameless, taoRan, shen] = ['OP1101', 'OP1102', 'OP1103', 'OP1001']
const [zhou, aynur, fu] = ['OP1002', 'OP1201', 'OP1202']
/**
 * Names for the two codes that `nameOf` looks up here when no user account has them.
 */
const canvassers = [
  { userCode: aynur, nick: '阿依努尔·艾力' },
  { userCode: fu, nick: '傅清和' },
]

/** Plans by activity, then by house. */
const plans: Record<string, Record<string, Plan[]>> = {
  VS1201: {
    '2幢2单元101室': [['08:20', aynur, 100]],
    '2幢2单元102室': [[12, aynur, 104]],
    '2幢2单元202室': [
      ['08:40', dilnur, 303, 0],
      ['13:30', dilnur, 305, 4],
    ],
    '2幢2单元301室': [['09:12', nameless, 318, 2]],
    '2幢2单元302室': [['08:35', aynur, 105]],
    '5幢1单元102室': [['09:10', zhou, 100]],
    '5幢1单元202室': [['09:25', zhou, 108]],
    '5幢1单元301室': [['09:40', aynur, 100]],
    '5幢1单元302室': [[25, zhou, 104]],
    '5幢2单元102室': [
      ['09:05', dilnur, 318, 6],
      ['14:10', taoRan, 303, 0],
    ],
    '5幢2单元201室': [
      ['09:30', dilnur, 303, 0],
      ['10:02', shen, 318, 3],
    ],
    '5幢2单元301室': [
      ['09:48', dilnur, 303, 0],
      ['11:20', nameless, 314, 5],
    ],
    '5幢2单元202室': [[100, fu, 105]],
    '5幢2单元302室': [['10:30', shen, 100]],
    '6幢1单元902室': [['10:50', shen, 109]],
    '6幢1单元1001室': [['11:05', aynur, 100]],
    '6幢1单元1002室': [[40, shen, 104]],
    '6幢1单元1101室': [['10:15', shen, 316, 2]],
    '6幢1单元1102室': [['11:15', aynur, 101]],
    商铺C: [['11:40', zhou, 105]],
    '商铺D（转角）': [
      ['10:40', shen, 303, 0],
      ['13:55', shen, 305, 8],
    ],
  },
  WJ2001: {
    '2幢2单元302室': [['08:30', aynur, 101]],
    '5幢1单元202室': [['09:15', aynur, 100]],
    '5幢1单元302室': [['09:45', fu, 104]],
    '5幢2单元301室': [['10:05', zhou, 108]],
    '6幢1单元902室': [['10:35', shen, 101]],
    '6幢1单元1002室': [['10:55', aynur, 104]],
    '6幢1单元1102室': [['11:20', zhou, 100]],
    '2幢1单元302室': [['09:20', dilnur, 305, 3]],
    '2幢1单元201室': [['09:35', dilnur, 305, 5]],
    '2幢2单元101室': [['09:50', dilnur, 318, 2]],
    '5幢1单元102室': [['10:10', nameless, 318, 2]],
    '5幢1单元301室': [['10:25', nameless, 305, 4]],
    '5幢2单元202室': [['11:00', shen, 318, 3]],
    '6幢1单元901室': [['11:10', taoRan, 305, 1]],
    '6幢1单元1001室': [['11:30', shen, 318, 6]],
  },
}

/**
 * Accounts come first, so OP1001 and OP1002 get the nick of their user. A new code in the plans
 * must be in one of the three lists, or reading `nick` throws.
 */
const nameOf = (code: string) =>
  users.find(({ opCode }) => opCode === code)?.nick ?? [...telephonists, ...canvassers].find(({ userCode }) => userCode === code)!.nick

const timeOf = (time: Plan[0]) => {
  if (typeof time === 'string') return earlierToday(time)
  // Keeps recent contacts within today. At 01:10, a contact 100 minutes ago would fall on
  // yesterday at 23:30, so it is set to 00:00 instead.
  const midnight = day(0, '00:00')
  // This compares text, which works only while `minutesAgo` and `day` write dates in the same
  // format.
  return minutesAgo(time) > midnight ? minutesAgo(time) : midnight
}

/** Returns the calls and visits of today. */
export const contactsOfToday = (activityCode: string, household: Household): DemoContact[] =>
  (plans[activityCode]?.[household.houseName] ?? []).map(([time, opCode, result, minutes]) => ({
    visitDate: timeOf(time),
    opCode,
    opName: nameOf(opCode),
    result,
    ...(minutes === undefined ? { visitType: 3 } : { visitType: 1, minutes, calledPhone: ownerPhones(household).split('/')[0] }),
  }))
