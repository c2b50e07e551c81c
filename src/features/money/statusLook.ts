/** Look of a status, with the properties of a `state-tag`. */
export interface StatusLook {
  text: string
  /** Colour of the dot. */
  dot: string
}

export const statusColours = { waiting: '#e37318', passed: '#2ba471', refused: '#d54941', other: 'rgba(0, 0, 0, .6)' }

/** Text and colour of each status. A missing text comes from the server; a missing colour is grey. */
export type StatusTable = Partial<Record<number, Partial<StatusLook>>>

/**
 * Returns text and colour of a status, which may be a number or a text. If the server sends its own text for the status (`word`), this
 * text is shown instead of the table's.
 */
export function statusLook(table: StatusTable, status: number | string | null | undefined, word?: string | null): StatusLook {
  const known = status === null || status === '' ? undefined : table[Number(status)]
  return { text: word || known?.text || '-', dot: known?.dot ?? statusColours.other }
}
