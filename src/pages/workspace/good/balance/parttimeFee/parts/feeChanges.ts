import type { FeePayment, ParttimeFeeItem } from '@/common/api/settle'
import { samePerson } from '@/common/utils/session'

/** Payments and refunds whose answer is still to come, also when their page has been left. */
const underWay = new Set<Promise<unknown>>()

export function noteFeeChange<Answer>(call: Promise<Answer>): Promise<Answer> {
  const end = () => void underWay.delete(call)
  underWay.add(call)
  call.then(end, end)
  return call
}

export const feeAnswers = () => Promise.all([...underWay].map((call) => call.catch(() => undefined)))

/** A payment that got no answer. */
interface DoubtfulPayment {
  fee: FeePayment
  /** What was settled before it, where that was known. */
  before: ParttimeFeeItem[] | undefined
  isOwn: () => boolean
}

let doubtful: DoubtfulPayment[] = []

/** It outlives its form: whoever opens another one to pay the same people is told of it. */
export function noteDoubt(fee: FeePayment, before: ParttimeFeeItem[] | undefined): void {
  endDoubt(fee)
  doubtful.push({ fee, before, isOwn: samePerson() })
}

const sharesPeople = (one: FeePayment, other: FeePayment) =>
  one.activityCode === other.activityCode &&
  one.channel === other.channel &&
  one.userCodes.some((userCode) => other.userCodes.includes(userCode))

export const endDoubt = (fee: FeePayment) => void (doubtful = doubtful.filter((other) => !sharesPeople(other.fee, fee)))
export const doubtAbout = (fee: FeePayment) => doubtful.find((other) => other.isOwn() && sharesPeople(other.fee, fee))
