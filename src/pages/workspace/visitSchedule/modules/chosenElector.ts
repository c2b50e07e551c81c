import type { VoterHouse } from '@/common/api/pollElectors'
import { handBack } from '@/runtime'

/** House whose owner is to be visited or called. The list of houses returns the house to the form of the appointment. */
export const chosenElector = handBack<VoterHouse>('AppointSelectElectorInfo')
