/*
 * Decides from the recorded visits whether one more call to a number or a house is allowed. The
 * limits are found in two steps, from the vote to its order and from the order to its voice
 * settings.
 */
import { date } from '../../time'
import type { Elector } from '../electors/electors'
import { visits } from '../electors/visits'
import { orders } from '../market/orders'
import { voiceSettings } from '../orders/voiceSettings'

const byPhone = 1

/**
 * Returns why this number of a house can't be called again, or undefined if a call is allowed. The limits belong to the service order
 * of the vote.
 */
export function limitReached({ code, subjectCode }: Elector, calledPhone: string): string | undefined {
  const order = orders.find(({ superCode }) => superCode === subjectCode)
  const limits = voiceSettings.find(({ goodsCode }) => goodsCode === order?.code)
  // Without an order or settings for it, calls are unlimited.
  if (!limits) return
  const calls = visits.filter((visit) => visit.subjectCode === subjectCode && visit.visitType === byPhone)
  // Compares text: a date with a time sorts after the same bare date, so calls since midnight
  // count.
  const callsToday = calls.filter(({ visitDate }) => visitDate >= date(0))
  const toNumber = (visit: { calledPhone?: string }) => visit.calledPhone === calledPhone
  const toHouse = ({ electorCode }: { electorCode: string }) => electorCode === code
  // `null` means no limit. With a limit of 3, the third recorded call blocks the fourth.
  const reached = (made: unknown[], limit: number | null) => limit !== null && made.length >= limit
  // The first limit reached gives the message, today's limits before those of the whole vote.
  if (reached(callsToday.filter(toNumber), limits.dayCalledCount)) return `该号码今日已拨打${limits.dayCalledCount}次，请明日再拨`
  if (reached(callsToday.filter(toHouse), limits.dayVoterCount)) return `该票权今日已拨打${limits.dayVoterCount}次，请明日再拨`
  if (reached(calls.filter(toNumber), limits.projectCalledCount)) return '该号码已达到本次任务的拨打次数限制'
  if (reached(calls.filter(toHouse), limits.projectVoterCount)) return '该票权已达到本次任务的拨打次数限制'
}
