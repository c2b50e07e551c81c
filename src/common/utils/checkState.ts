/** Decisions that an auditor can make. */
export const auditResults: { text: string; value: 2 | 3 }[] = [
  { text: '审核通过', value: 2 },
  { text: '审核拒绝', value: 3 },
]

/** Filters for an auditor's list. */
export const auditStates = [{ text: '未审核/审核中', value: 1 }, ...auditResults]

/** Returns the state of an audit for a card: 1 is waiting, 2 has passed, any other value was refused. */
export function checkState(checkStatus: number | string | null | undefined) {
  if (Number(checkStatus) === 1) return { text: '未审核', kind: 'info' } as const
  if (Number(checkStatus) === 2) return { text: '审核通过', kind: 'good' } as const
  return { text: '审核未通过', kind: 'bad' } as const
}
