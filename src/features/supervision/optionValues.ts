import { isRecord, type Members, textOf } from './storedText'

/** Returns the value of an option, which is the option itself or a member with one of these names. */
export function extractOptionValue(option: unknown, valueIn: string[]): string {
  if (!isRecord(option)) return typeof option === 'object' ? '' : textOf(option)
  const member = valueIn.find((name) => (option as Members)[name] !== undefined && (option as Members)[name] !== null)
  return member ? textOf((option as Members)[member]) : ''
}

export const optionValues = (options: unknown[], valueIn: string[]) =>
  options.map((option) => extractOptionValue(option, valueIn)).filter(Boolean)
