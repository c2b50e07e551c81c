/** Stands before the name of a dimension, by its place among those that are shown. */
export const numberOf = (position: number) => `${String(position + 1).padStart(2, '0')}、`
