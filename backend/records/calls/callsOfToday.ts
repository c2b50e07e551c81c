/*
 * Supplies ready-made phone calls for certain houses, all dated today. A house is looked up by
 * activity code and then by its exact name; without a plan it gets an empty list. Each plan
 * becomes one record, in the order written, with the telephonist's nick and the first of the
 * owners' phone numbers.
 */
import { earlierToday } from '../../time'
import { ownerPhones, type Household } from '../communities/households'
import { telephonists } from './telephonists'

interface DemoCall {
  visitType: number
  visitDate: string
  opCode: string
  opName: string
  calledPhone: string
  result: number
  minutes: number
}

/**
 * For example, `['14:10', taoRan, 303, 0]` is a call at 14:10 by OP1103 with result 303 that
 * lasted 0 minutes.
 */
type Plan = [time: string, opCode: string, result: number, minutes: number]

/**
 * Each code used in a plan must belong to an entry of `telephonists`, OP1001 included; otherwise
 * reading `nick` throws when the house's calls are built.
 */
const [dilnur, nameless, taoRan, shen] = ['OP1101', 'OP1102', 'OP1103', 'OP1001']

/** By the activity and the house that was called. */
const plans: Record<string, Record<string, Plan[]>> = {
  VS1201: {
    '2幢2单元202室': [
      ['08:40', dilnur, 303, 0],
      ['13:30', dilnur, 305, 4],
    ],
    '2幢2单元301室': [['09:12', nameless, 318, 2]],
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
    '6幢1单元1101室': [['10:15', shen, 316, 2]],
    '商铺D（转角）': [
      ['10:40', shen, 303, 0],
      ['13:55', shen, 305, 8],
    ],
  },
  WJ2001: {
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

/** The calls that telephonists have made since this morning. */
export const callsOfToday = (activityCode: string, household: Household): DemoCall[] =>
  (plans[activityCode]?.[household.houseName] ?? []).map(([time, opCode, result, minutes]) => ({
    ...{ visitType: 1, visitDate: earlierToday(time), opCode, result, minutes },
    opName: telephonists.find(({ userCode }) => userCode === opCode)!.nick,
    calledPhone: ownerPhones(household).split('/')[0]!,
  }))
