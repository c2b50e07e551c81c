/** How a status is drawn: these are properties of a `state-tag`. */
export interface StatusLook {
  text: string
  /** Its colour. */
  dot: string
}

export const statusColours = { waiting: '#e37318', passed: '#2ba471', refused: '#d54941', other: 'rgba(0, 0, 0, .6)' }

/** What each status is called and looks like; what is left out is told by the server, or grey. */
export type StatusTable = Partial<Record<number, Partial<StatusLook>>>

/** Word and colour of a status, which may come as a number or as text. The server's own word for it comes first. */
export function statusLook(table: StatusTable, status: number | string | null | undefined, word?: string | null): StatusLook {
  const known = status === null || status === '' ? undefined : table[Number(status)]
  return { text: word || known?.text || '-', dot: known?.dot ?? statusColours.other }
}
