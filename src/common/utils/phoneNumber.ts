import { withoutMarks } from './typedNumbers'

/** Whether a code could be sent to it: a mobile number of the mainland. */
export const isMobileNumber = (text: string) => /^1[3-9]\d{9}$/.test(text.trim())

/** What is wrong with a number that someone typed; empty when nothing is. */
export function phoneFault(phone: string): string {
  if (!phone.trim()) return '请输入您的手机号'
  return isMobileNumber(phone) ? '' : '请输入正确手机号'
}

/** Several numbers in one field are written with "/" between them. */
export const splitNumbers = (text: string) => text.split('/').filter((number) => number.trim())

/** A single number as it is dialled. Two of them have more digits, and stay apart. */
export const withoutBlanks = (text: string) =>
  /^[+\d()\s-]+$/.test(text) && text.replace(/\D/g, '').length < 14 ? text.replace(/\s/g, '') : text

/** For fields that take other texts, too: a mobile number as it is dialled, though it was copied from the phone's list of calls. */
export function copiedNumber(text: string): string {
  const plain = withoutMarks(text)
  const number = plain.replace(/\s/g, '')
  return isMobileNumber(number) ? number : plain
}

const joinedNumbers = /^[\d *():-]+([/～~至][\d *():-]+)+(\.{3})?$/

/** Phone numbers joined by "/", or times by "～", "~" or "至": a line may end between two of them, never inside one. Null for any other text. */
export const numberPieces = (text: unknown): string[] | null =>
  joinedNumbers.test(String(text)) ? String(text).match(/[^/～~至]+[/～~至]? */g) : null
