const refused = '#f5364b'
const colours: Partial<Record<string, string>> = { 2: '#f0a818', 3: '#27d355', 4: refused, 5: refused, 6: '#f0a818' }

/** Returns the colour for the state of an exchange of points; undefined if the state has no colour. */
export const flowColour = (status: number | string) => colours[status]

/** Returns whether an exchange was refused: its points can then be exchanged again. */
export const isRefused = (status: number | string) => flowColour(status) === refused
