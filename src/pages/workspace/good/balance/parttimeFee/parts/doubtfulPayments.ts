import type { FeePayment } from '@/common/api/settle'
import { getUserInfo } from '@/common/utils/auth'
import { alike, same } from '@/mixins/saving/copy'
import { lastingStorage } from '@/runtime'
import type { Settled } from './paidFees'

/** A payment of which this user hasn't heard whether it was made. */
interface DoubtfulPayment {
  fee: FeePayment
  /** What was settled to its people before it, where that was known. */
  before?: Settled[]
}

/** They outlive form, login and app: whoever is about to pay the same people is told of them, and nobody else is. */
const keyOfUser = () => `doubtfulPayments:${getUserInfo()?.opId}`
const read = (key = keyOfUser()) => lastingStorage.get<DoubtfulPayment[]>(key) || []

function write(payments: DoubtfulPayment[], key = keyOfUser()): void {
  if (payments.length) lastingStorage.set(key, payments)
  else lastingStorage.remove(key)
}

/** The code of a single person comes from an address, those of several from the server. */
export const isAmong = (userCodes: string[], userCode: string) => userCodes.some((other) => alike(other, userCode))

/** To be called right before it is sent. What this gives takes that back: the server hasn't made it. */
export function noteDoubt({ fee, before }: DoubtfulPayment): () => void {
  const key = keyOfUser()
  const isThis = (other: DoubtfulPayment) => same(other.fee, fee)
  if (read(key).some(isThis)) return () => undefined
  write([{ fee, before: before?.filter(({ userCode }) => isAmong(fee.userCodes, userCode)) }, ...read(key)], key)
  return () =>
    write(
      read(key).filter((other) => !isThis(other)),
      key,
    )
}

const isOfSameService = (one: FeePayment, other: FeePayment) => one.activityCode === other.activityCode && one.channel === other.channel

/** Of the same people and the same service, the latest first. */
export const doubtsAbout = (fee: FeePayment) =>
  read().filter(({ fee: other }) => isOfSameService(other, fee) && other.userCodes.some((userCode) => isAmong(fee.userCodes, userCode)))

/** This payment was made, and the user knows what its people may have got before it. */
export function endDoubt(fee: FeePayment): void {
  const isLeft = (userCode: string) => !isAmong(fee.userCodes, userCode)
  const rest = read().map(({ fee: other, before }) => ({
    fee: isOfSameService(other, fee) ? { ...other, userCodes: other.userCodes.filter(isLeft) } : other,
    before,
  }))
  write(rest.filter(({ fee: other }) => other.userCodes.length))
}
