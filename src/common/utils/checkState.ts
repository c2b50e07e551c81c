/** What an auditor may decide. */
export const auditResults: { text: string; value: 2 | 3 }[] = [
  { text: '审核通过', value: 2 },
  { text: '审核拒绝', value: 3 },
]

/** What an auditor's list is narrowed by. */
export const auditStates = [{ text: '未审核/审核中', value: 1 }, ...auditResults]

/** Where an audit stands, as cards show it: 1 waits, 2 has passed, anything else was refused. */
export function checkState(checkStatus: number | string | null | undefined) {
  if (Number(checkStatus) === 1) return { text: '未审核', kind: 'info' } as const
  if (Number(checkStatus) === 2) return { text: '审核通过', kind: 'good' } as const
  return { text: '审核未通过', kind: 'bad' } as const
}
