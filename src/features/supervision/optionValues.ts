import { isRecord, type Members, textOf } from './storedText'

/**
 * Returns the value of an option. The option is either the value itself, or a record that has the value under one of the names in
 * `valueIn`.
 */
export function extractOptionValue(option: unknown, valueIn: string[]): string {
  if (!isRecord(option)) return typeof option === 'object' ? '' : textOf(option)
  const member = valueIn.find((name) => (option as Members)[name] !== undefined && (option as Members)[name] !== null)
  return member ? textOf((option as Members)[member]) : ''
}

export const optionValues = (options: unknown[], valueIn: string[]) =>
  options.map((option) => extractOptionValue(option, valueIn)).filter(Boolean)
