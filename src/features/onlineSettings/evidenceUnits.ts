export interface EvidenceUnit {
  value: string
  label: string
}

const keyFields = ['chainChannel', 'channel', 'code', 'value', 'id', 'orgCode']
const nameFields = ['name', 'channelName', 'orgName', 'label', 'text']

const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null

/** Returns the first of these fields that has a value, as text. */
function textOf(record: unknown, fields: string[]): string {
  const field = isRecord(record) && fields.find((name) => record[name] != null && record[name] !== '')
  return field ? String((record as Record<string, unknown>)[field]) : ''
}

/**
 * Returns the organisations that can keep the evidence. For surveys, an entry with the value "0" means "no evidence". The response may
 * have one of several formats.
 */
export function evidenceUnits(answer: unknown): EvidenceUnit[] {
  const lists = isRecord(answer) ? [answer, answer.data, answer.list, answer.channels] : []
  const entries: unknown[] = lists.find(Array.isArray) ?? []
  return entries
    .map((entry, index) => ({ value: textOf(entry, keyFields), label: textOf(entry, nameFields) || `存证单位${index + 1}` }))
    .filter(({ value }) => value)
}
