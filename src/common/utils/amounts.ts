/** Servers send amounts as numbers and as texts, such as "1,234.50". */
export type Amount = number | string | null | undefined

/**
 * Returns an amount as a whole number of ten-thousandths, such as 125000 for 12.5, because fractions can't be added exactly. Returns
 * undefined if the text isn't a number.
 */
function unitsOf(sent: Amount): number | undefined {
  // Removes the error of binary fractions: 2.5 × 19.99 is slightly less than 49.975.
  const amount = typeof sent === 'number' ? Number(sent.toPrecision(15)) : sent
  // Numbers between -0.0001 and 0.0001 count as 0. As text, some of them have an exponent, which the pattern below refuses.
  const text = typeof amount === 'number' && Math.abs(amount) < 0.0001 ? '0' : String(amount ?? '').replace(/[,\s]/g, '')
  const [, sign, whole = '', decimals = ''] = /^([+-]?)(\d*)\.?(\d*)$/.exec(text) ?? []
  if (!whole && !decimals) return undefined
  const units = Number(whole) * 10000 + Number((decimals + '0000').slice(0, 4))
  return sign === '-' && units ? -units : units
}

/** Returns an amount as a number. Returns undefined if there is no number, as for "-" or an empty field. */
export function amountOf(amount: Amount): number | undefined {
  const units = unitsOf(amount)
  return units === undefined ? undefined : units / 10000
}

/** Adds amounts, and leaves out texts that aren't numbers. The sum is exact to four decimals: only `amountText` rounds. */
export const sumOfAmounts = (amounts: Amount[]): number => amounts.reduce<number>((sum, amount) => sum + (unitsOf(amount) ?? 0), 0) / 10000

interface AmountLook {
  /** Keeps the amount as the server sent it. Otherwise the amount has two decimals. */
  asSent?: boolean
  /** Separates the thousands by commas. */
  grouped?: boolean
  /** Text for a value that isn't a number; by default the value itself. */
  noNumber?: string
}

/** Returns the text of an amount. Halves are rounded away from zero, and a missing amount is "0.00". */
export function amountText(amount: Amount, { asSent, grouped, noNumber }: AmountLook = {}): string {
  if (amount === undefined || amount === null || Number.isNaN(amount) || !String(amount).trim()) return '0.00'
  const units = unitsOf(amount)
  if (units === undefined) return noNumber ?? String(amount)
  if (asSent) return String(amount)
  const hundredths = Math.round(Math.abs(units) / 100)
  const whole = String(Math.floor(hundredths / 100))
  const decimals = String(hundredths % 100).padStart(2, '0')
  return `${units < 0 && hundredths ? '-' : ''}${grouped ? whole.replace(/\B(?=(\d{3})+$)/g, ',') : whole}.${decimals}`
}
