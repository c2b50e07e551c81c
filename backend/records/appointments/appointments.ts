/*
 * Holds the agreed visits, seeded with the demo ones, and numbers them by their position in the
 * list.
 */
import { collection } from '../../collection'
import { newAppointment, type AgreedVisit, type Appointment } from './appointment'
import { demoAppointments } from './demoAppointments'
import { leadersOf } from './leaders'

export const appointments = collection<Appointment>(() =>
  demoAppointments().map((appointment, index) => ({ ...appointment, code: codeAt(index) })),
)

/** Adds an appointment. `sourceMsg` names its source: a visit at the door, or an entry by hand. */
export function addAppointment(agreed: AgreedVisit, sourceMsg: string, createUserName: string): void {
  // Empty for a survey or a meeting that isn't running.
  const targetName = leadersOf(agreed.activityCode, agreed.type)
    .map(({ name }) => name)
    .join('、')
  appointments.push(newAppointment(agreed, { code: codeAt(appointments.length), sourceMsg, createUserName, targetName }))
}

/**
 * Index 0 gives AP1001. Codes stay unique only while no appointment is removed.
 */
const codeAt = (index: number) => `AP${1001 + index}`

/**
 * Status 1 is what `newAppointment` sets by default.
 */
export const countWaiting = (activity: string) =>
  appointments.filter(({ activityCode, status }) => activityCode === activity && status === 1).length
