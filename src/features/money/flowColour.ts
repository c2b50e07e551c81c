const refused = '#f5364b'
const colours: Partial<Record<string, string>> = { 2: '#f0a818', 3: '#27d355', 4: refused, 5: refused, 6: '#f0a818' }

/** The named colour of an exchange's state; some states have none. */
export const flowColour = (status: number | string) => colours[status]

/** Its points can be exchanged again. */
export const isRefused = (status: number | string) => flowColour(status) === refused
