/** Returns name and house in one line, for the pages that record the ballots or answers of a household. */
export const householdLine = (name?: string, house?: string) => [name, house].filter(Boolean).join('｜')
