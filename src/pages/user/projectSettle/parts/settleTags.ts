type TagKind = 'info' | 'good' | 'warn' | 'plain'

const otherwise = { contract: 'plain', invoice: 'warn', payment: 'warn' } as const

/** How far the contract, the invoices or the payments of a project are. */
export function projectTag(kind: keyof typeof otherwise, status: number): TagKind {
  if (status === 2) return 'good'
  if (status === 1) return kind === 'contract' ? 'warn' : 'info'
  return otherwise[kind]
}

/** The state of all payments above their list; on the project's card it has the colours of `projectTag`. */
export const paymentsTag = (paymentStatus: number): TagKind => (paymentStatus === 2 ? 'good' : paymentStatus === 1 ? 'warn' : 'plain')

/** How far an order is settled. */
export const orderTag = (settleStatus: number): TagKind => (settleStatus === 3 ? 'good' : settleStatus === 2 ? 'info' : 'warn')
