import { joined, voted, waiting } from './ticketForm'

const colors: Partial<Record<number, string>> = { [joined]: '#ff7c10', [voted]: '#52c41a', [waiting]: '#52c41a' }

/** Of a household that has joined or answered, and of its tickets. */
export const getStatusColor = (status?: number) => colors[status ?? 0] ?? '#6d7278'
