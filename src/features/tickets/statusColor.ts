import { joined, voted, waiting } from './ticketForm'

const colors: Partial<Record<number, string>> = { [joined]: '#ff7c10', [voted]: '#52c41a', [waiting]: '#52c41a' }

/** Returns the colour for the state of a household, or of one of its tickets. */
export const getStatusColor = (status?: number) => colors[status ?? 0] ?? '#6d7278'
