/** Returns the number in front of a dimension's name, by its position among the visible dimensions. */
export const numberOf = (position: number) => `${String(position + 1).padStart(2, '0')}、`
