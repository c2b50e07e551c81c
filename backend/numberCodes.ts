/** Codes that some servers keep as numbers. Replies contain the number; in calls the number is turned back into the text. */
const numberCodes: Record<string, number> = {
  OP1002: 91001002,
  'WJ2001-C303100016': 91000016,
  C303100016: 92000016,
  FW030206: 3001030206,
  KH3004: 91003004,
}

const texts = new Map(Object.entries(numberCodes).map(([code, number]) => [String(number), code]))

export const codeAsNumber = (value: unknown) => (typeof value === 'string' && numberCodes[value]) || value
export const codeAsText = (_key: string, value: unknown) => (typeof value === 'object' ? value : (texts.get(String(value)) ?? value))
