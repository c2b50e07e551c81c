import { randomInt, randomUUID } from 'node:crypto'
import { collection } from '../../collection'
import { noteSms } from '../../control'
import { fail } from '../../service'

interface Sms {
  adviceCode: string
  phone: string
  validCode: string
}

const sms = collection<Sms>(() => [])

/** Check tokens of passed captchas; each is good for one SMS. */
export const checkTokens = collection<string>(() => [])

/** Sends a code of six digits and returns the id under which the code is checked. */
export function sendCode(phone: string): string {
  const sent = { adviceCode: `SMS${randomUUID().slice(0, 8)}`, phone, validCode: String(randomInt(100000, 1000000)) }
  sms.push(sent)
  noteSms(phone, sent.validCode)
  if (!process.env.VITEST) console.log(`短信 ${phone}：验证码 ${sent.validCode}`)
  return sent.adviceCode
}

/** Sends an owner the code of the owner's vote or survey answers. */
export function sendVoteCode(phone: string, joinCode: string): void {
  noteSms(phone, joinCode)
  if (!process.env.VITEST) console.log(`短信 ${phone}：投票码 ${joinCode}`)
}

export const isRightCode = (phone: unknown, adviceCode: unknown, validCode: unknown): boolean =>
  sms.some((sent) => sent.adviceCode === adviceCode && sent.phone === String(phone).trim() && sent.validCode === String(validCode).trim())

/** Checks the code from an SMS. A code stays valid, as several steps of one registration prove the number with the same code. */
export function checkCode(phone: unknown, adviceCode: unknown, validCode: unknown): void {
  if (!isRightCode(phone, adviceCode, validCode)) fail('验证码错误')
}
