const colours: Partial<Record<string, string>> = { 2: '#f0a818', 3: '#27d355', 4: '#f5364b', 5: '#f5364b', 6: '#f0a818' }

/** The named colour of an exchange's state; some states have none. */
export const flowColour = (status: number | string) => colours[status]
