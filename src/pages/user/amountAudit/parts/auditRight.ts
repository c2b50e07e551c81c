/** Who may pay points out, or refuse to. */
export const auditRight: [code: string, funcCode: string] = ['cashOutCheck', 'update']
