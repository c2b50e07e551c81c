type TagKind = 'info' | 'good' | 'warn' | 'plain'

const otherwise = { contract: 'plain', invoice: 'warn', payment: 'warn' } as const

/** Returns the tag colour for the progress of a project's contract, invoices or payments. */
export function projectTag(kind: keyof typeof otherwise, status: number): TagKind {
  if (status === 2) return 'good'
  if (status === 1) return kind === 'contract' ? 'warn' : 'info'
  return otherwise[kind]
}

/** Returns the colour of the payment state above the list of payments. The project's card has other colours: see `projectTag`. */
export const paymentsTag = (paymentStatus: number): TagKind => (paymentStatus === 2 ? 'good' : paymentStatus === 1 ? 'warn' : 'plain')

/** Returns the tag colour for the progress of an order. */
export const orderTag = (settleStatus: number): TagKind => (settleStatus === 3 ? 'good' : settleStatus === 2 ? 'info' : 'warn')
