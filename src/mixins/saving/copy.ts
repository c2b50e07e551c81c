/** Records travel as JSON: what JSON can't say is no part of them. */
export const copy = <Value>(value: Value): Value => (value === undefined ? value : JSON.parse(JSON.stringify(value)))
export const same = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)
