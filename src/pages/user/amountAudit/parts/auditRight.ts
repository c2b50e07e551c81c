/** Right to pay points out, or to refuse the payment. */
export const auditRight: [code: string, funcCode: string] = ['cashOutCheck', 'update']
