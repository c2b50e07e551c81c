const joinedNumbers = /^[\d *()-]+(\/[\d *()-]+)+(\.{3})?$/

/** Phone numbers and the like, joined by "/": a line may end between two of them, never inside one. Null for any other text. */
export const numberPieces = (text: unknown): string[] | null => (joinedNumbers.test(String(text)) ? String(text).match(/[^/]+\/?/g) : null)
