import { collection } from '../../collection'

/** Whether who takes a vote code at the door must name it. */
export const doorRules = collection<{ activityCode: string; checkJoinCode: boolean }>(() => [{ activityCode: 'VS1201', checkJoinCode: true }])
