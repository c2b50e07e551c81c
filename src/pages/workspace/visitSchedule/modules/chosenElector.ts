import type { VoterHouse } from '@/common/api/pollElectors'
import { handBack } from '@/runtime'

/** House whose owner is to be visited. The list of houses returns it to the form of the appointment. */
export const chosenElector = handBack<VoterHouse>('AppointSelectElectorInfo')
