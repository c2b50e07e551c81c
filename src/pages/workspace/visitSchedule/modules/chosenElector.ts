import type { VoterHouse } from '@/common/api/pollElectors'
import { handBack } from '@/runtime'

/** The house whose owner is to be visited, from the page that lists them to the form of the appointment. */
export const chosenElector = handBack<VoterHouse>('AppointSelectElectorInfo')
