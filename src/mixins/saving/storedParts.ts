import { same } from '@/common/utils/copy'

/**
 * For fields that hold more than the server stores, such as a photo with its size: functions that return the stored part, here the
 * photo's address. For a list, the function gets each entry. The functions run at each comparison, since their results may change: an
 * uploaded photo gets another address.
 */
export type StoredParts<Form> = { [Field in keyof Form]?: (value: EntryOr<NonNullable<Form[Field]>>) => EntryOr<NonNullable<Form[Field]>> }
type EntryOr<Value> = Value extends (infer Entry)[] ? Entry : Value

type Fields = Record<string, unknown>
type Rule = (value: unknown) => unknown

const each = (value: unknown, change: Rule): unknown =>
  Array.isArray(value) ? value.map((entry) => change(entry)) : value && change(value)

/** Returns a form, or some of its fields, as the server stores them. */
export function toStored<Form extends object>(form: Form, parts: StoredParts<Form>): Form {
  const stored = { ...form } as Fields
  for (const [field, rule] of Object.entries(parts)) if (stored[field]) stored[field] = each(stored[field], rule as Rule)
  return stored as Form
}

/**
 * Reverses `toStored` for one field: replaces each stored value by the form's own value, such as a photo with its size, of which the
 * server stores only the address. The forms in `sources` have these values. Each value is used once. If none fits, the stored value
 * stays.
 */
export function fromStored<Form extends object>(
  field: keyof Form,
  stored: Form,
  parts: StoredParts<Form>,
  sources: Partial<Form>[],
): Form[typeof field] {
  const rule = parts[field] as Rule | undefined
  if (!rule) return stored[field]
  const formValues = ([] as unknown[]).concat(...sources.map((form) => form[field] ?? []))
  return each(stored[field], (part) => {
    const place = formValues.findIndex((value) => same(rule(value), part))
    return place < 0 ? part : formValues.splice(place, 1)[0]
  }) as Form[typeof field]
}
