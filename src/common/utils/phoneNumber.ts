/**
 * Removes the invisible marks that a phone puts around a number copied from its list of calls, and the country code "+86" that an iPhone
 * puts before a mobile number.
 */
export const withoutMarks = (text: string) =>
  text.replace(/[\u200e\u200f\u202a-\u202e]/g, '').replace(/\+86[\s-]*(?=1[3-9](?:[\s-]?\d){9}(?!\d))/g, '')

/** Returns true for a mobile number of the mainland, to which a code can be sent. */
export const isMobileNumber = (text: string) => /^1[3-9]\d{9}$/.test(text.trim())

/** Returns the fault of a phone number that the user has typed; empty if there is none. */
export function phoneFault(phone: string): string {
  if (!phone.trim()) return '请输入您的手机号'
  return isMobileNumber(phone) ? '' : '请输入正确手机号'
}

/** Separates the numbers in a field that holds several. The hints ask for "/", but users also type commas. */
export const betweenNumbers = /[/,，、]/

export const splitNumbers = (text: string) => text.split(betweenNumbers).filter((number) => number.trim())

/** Removes the blanks from a single phone number. A text with 14 or more digits holds two numbers, and stays as it is. */
export const withoutBlanks = (text: string) =>
  /^[+\d()\s-]+$/.test(text) && text.replace(/\D/g, '').length < 14 ? text.replace(/\s/g, '') : text

/** Removes the invisible marks of a copied number from a text. A mobile number also loses its blanks; other texts keep them. */
export function copiedNumber(text: string): string {
  const plain = withoutMarks(text)
  const number = plain.replace(/\s/g, '')
  return isMobileNumber(number) ? number : plain
}

const joinedNumbers = /^[\d *():-]+([/～~至][\d *():-]+)+(\.{3})?$/

/**
 * Splits phone numbers, times or other numbers that are joined by "/", "～", "~" or "至", so that a line breaks only between them.
 * Returns null for any other text.
 */
export const numberPieces = (text: unknown): string[] | null =>
  joinedNumbers.test(String(text)) ? String(text).match(/[^/～~至]+[/～~至]? */g) : null
