/** Servers send amounts as numbers and as texts, such as "1,234.50". */
export type Amount = number | string | null | undefined

/** In whole ten-thousandths: fractions can't be added exactly. Undefined for what is no number. */
function unitsOf(sent: Amount): number | undefined {
  // 2.5 × 19.99 falls short of 49.975 by what binary fractions can't say.
  const amount = typeof sent === 'number' ? Number(sent.toPrecision(15)) : sent
  // Smaller numbers would be written with an exponent.
  const text = typeof amount === 'number' && Math.abs(amount) < 0.0001 ? '0' : String(amount ?? '').replace(/[,\s]/g, '')
  const [, sign, whole = '', decimals = ''] = /^([+-]?)(\d*)\.?(\d*)$/.exec(text) ?? []
  if (!whole && !decimals) return undefined
  const units = Number(whole) * 10000 + Number((decimals + '0000').slice(0, 4))
  return sign === '-' && units ? -units : units
}

/** As a number to compare with; undefined for what is none, such as "-" or an empty field. */
export function amountOf(amount: Amount): number | undefined {
  const units = unitsOf(amount)
  return units === undefined ? undefined : units / 10000
}

/** What is no number doesn't count. The sum is exact, and rounded by `amountText` alone. */
export const sumOfAmounts = (amounts: Amount[]): number => amounts.reduce<number>((sum, amount) => sum + (unitsOf(amount) ?? 0), 0) / 10000

interface AmountLook {
  /** With as many decimals as it came; otherwise with two. */
  asSent?: boolean
  /** With a comma after the thousands. */
  grouped?: boolean
  /** In place of what is no number; unless said, that stands as it came. */
  noNumber?: string
}

/** How an amount is read: halves are rounded away from zero, and where there is none it is "0.00". */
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
