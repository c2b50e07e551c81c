import type { FeePayment } from '@/common/api/settle'
import { getUserInfo } from '@/common/utils/auth'
import { alike, same } from '@/common/utils/copy'
import { lastingStorage } from '@/runtime'
import type { Settled } from './paidFees'

/** A pending payment: the user doesn't know whether it was made. */
interface DoubtfulPayment {
  fee: FeePayment
  /** Points that the paid people had received before this payment, if known. */
  before?: Settled[]
}

/**
 * Storage key for this user's pending payments. They stay stored when the form closes, the user logs out or the app ends. If the user
 * pays one of the same people for the same service again, the app first names the latest payment that may have been made. Colleagues
 * aren't told.
 */
const keyOfUser = () => `doubtfulPayments:${getUserInfo()?.opId}`
const read = (key = keyOfUser()) => lastingStorage.get<DoubtfulPayment[]>(key) || []

function write(payments: DoubtfulPayment[], key = keyOfUser()): void {
  if (payments.length) lastingStorage.set(key, payments)
  else lastingStorage.remove(key)
}

/** Tells whether a code is on a list. Codes are texts in page addresses, and may be numbers on the server. */
export const isAmong = (userCodes: string[], userCode: string) => userCodes.some((other) => alike(other, userCode))

/** Stores a payment as pending. Call right before the request. Call the returned function if the server hasn't made the payment. */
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

/** Returns the pending payments for the same service that include at least one of the same people, the latest first. */
export const doubtsAbout = (fee: FeePayment) =>
  read().filter(({ fee: other }) => isOfSameService(other, fee) && other.userCodes.some((userCode) => isAmong(fee.userCodes, userCode)))

/**
 * Removes the people who have just been paid from the pending payments for the same service. If such a payment may have been made, the
 * user was told before paying.
 */
export function endDoubt(fee: FeePayment): void {
  const isLeft = (userCode: string) => !isAmong(fee.userCodes, userCode)
  const rest = read().map(({ fee: other, before }) => ({
    fee: isOfSameService(other, fee) ? { ...other, userCodes: other.userCodes.filter(isLeft) } : other,
    before,
  }))
  write(rest.filter(({ fee: other }) => other.userCodes.length))
}
