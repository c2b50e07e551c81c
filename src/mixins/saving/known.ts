import { same } from './copy'

/**
 * By field, what the server knows of its value, or of each entry of its list: a form may have more to tell, as of a photo that
 * it has uploaded. It is asked anew each time, since what is known of a value may change.
 */
export type KnownParts<Form> = { [Field in keyof Form]?: (value: EntryOr<NonNullable<Form[Field]>>) => EntryOr<NonNullable<Form[Field]>> }
type EntryOr<Value> = Value extends (infer Entry)[] ? Entry : Value

type Fields = Record<string, unknown>
type Rule = (value: unknown) => unknown

const each = (value: unknown, change: Rule): unknown =>
  Array.isArray(value) ? value.map((entry) => change(entry)) : value && change(value)

/** A form, or some of its fields, as the server knows it. */
export function asKnown<Form extends object>(form: Form, parts: KnownParts<Form>): Form {
  const known = { ...form } as Fields
  for (const [field, rule] of Object.entries(parts)) if (known[field]) known[field] = each(known[field], rule as Rule)
  return known as Form
}

/** The way back: a field with all that those who have more to tell say of it. Of entries alike each is told once. */
export function asTold<Form extends object>(
  field: keyof Form,
  known: Form,
  parts: KnownParts<Form>,
  tellers: Partial<Form>[],
): Form[typeof field] {
  const rule = parts[field] as Rule | undefined
  if (!rule) return known[field]
  const told = ([] as unknown[]).concat(...tellers.map((form) => form[field] ?? []))
  return each(known[field], (part) => {
    const place = told.findIndex((value) => same(rule(value), part))
    return place < 0 ? part : told.splice(place, 1)[0]
  }) as Form[typeof field]
}
